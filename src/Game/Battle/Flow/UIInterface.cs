using Engine;

/// <summary>What fights offer to screens.</summary>
public static class UIInterface
{
    /// <summary>The model of a hero or monster, made for showing. Null when there is none of that name.</summary>
    public static CharacterUIShow? ShowUIHero(string name, bool showWeaponPartical)
    {
        if ((UResources.Load<SceneObject>("npc/" + name) ?? UResources.Load<SceneObject>("hero/" + name)) is not { } template) return null;
        var model = Make(template);
        if (model?.characterRenderer is { } looks) looks.ShowWeaponPartical = showWeaponPartical;
        return model;
    }

    /// <summary>Loads the model in the background and answers in a later frame.</summary>
    public static void ShowUIHeroAsync(string name, Action<CharacterUIShow?> onDone) =>
        UResources.LoadAsync<SceneObject>("hero/" + name, template => onDone(template is null ? null : Make(template)));

    private static CharacterUIShow? Make(SceneObject template) => CharacterUIShow.SetPrefabToUIShow(World.Enter(Templates.Copy(template)));
}
