using Engine;

/// <summary>Makes the light of a grade below an icon's frame when an item needs one.</summary>
public class ItemHeroEffectAutoLoad : Component
{
    /// <summary>Every call makes another one.</summary>
    public Component? LoadEff(bool isItemEff, SceneObject frame)
    {
        var path = isItemEff ? "GradeEffect/ItemEffect" : "GradeEffect/HeroGradeEff";
        if (UResources.Load<SceneObject>(path) is not { } template)
        {
            Log.Error($"The effect {path} is missing");
            return null;
        }
        var made = Templates.CopyInto(template, frame);
        made.SiblingIndex = 0;
        made.AddRect().Stretch();
        return isItemEff ? made.Get<ItemEffect>() : made.Get<HeroIconGradeEffect>();
    }
}
