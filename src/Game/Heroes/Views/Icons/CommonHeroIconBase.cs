namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero as a small picture with his stars and what else its screen has room for. Every part may be missing.</summary>
[UiElement]
public class CommonHeroIconBase : Component
{
    public SceneObject? goThis, goWorking, goStarPos;
    public Image? sprIcon, sprFrame, sprCareer;
    public Text? labLevel, labName, labBattlePower;
    public Slider? barHP;
    public bool showHP;

    [State] private HeroIconGradeEffect? effect;
    [State] public HeroInfo? info { get; private set; }

    /// <summary>Null hides the icon.</summary>
    public void SetData(HeroInfo? _info)
    {
        info = _info;
        if (info is not null)
        {
            var icon = info.GetIcon();
            sprIcon.Show(icon.Content);
            sprFrame.Show(icon.Frame);
            SetStars(info.Rank);
            if (sprCareer.Exists()) sprCareer.Show(info.Data.Data.Career?.Icon);
            labName.SetText(info.Data.Data.Name + icon.RatingSuffix);
            labLevel.SetText(icon.Level?.ToString() ?? "");
            labBattlePower.SetText(info.BattlePoint.ToString());
            if (showHP) SetHP(info.ConquestLife);
            else barHP.SetShown(false);
        }
        (goThis ?? Host).Active = info is not null;
        SetgGradeEffect();
    }

    public void SetStars(int _rank)
    {
        if (goStarPos.Exists()) goStarPos.GetOrAdd<RankStars>().Show(_rank);
    }

    public void SetgGradeEffect()
    {
        if (info is null || !sprFrame.Exists() || !sprIcon.Exists()) return;
        var grade = info.Data.Data.InitRank;
        if (!effect.Exists() && HeroIconGradeEffect.Shows(grade))
            effect = Host.GetOrAdd<ItemHeroEffectAutoLoad>().LoadEff(false, sprFrame.Host) as HeroIconGradeEffect;
        if (effect.Exists()) effect.SetHeroData(grade, sprIcon);
        HeroIconGradeEffect.SetNameColor(grade, labName);
    }

    /// <param name="originMaterial">What the portrait shows when it isn't grey.</param>
    public void SetGrey(bool isGrey, Material? originMaterial = null)
    {
        UIGrey.SetGreyMaterailAll(sprFrame, isGrey);
        UIGrey.SetGreyMaterailAll(labName, isGrey);
        UIGrey.SetGreyMaterailAll(sprIcon, isGrey, originMaterial);
    }

    public void SetHP(float hp)
    {
        if (!barHP.Exists()) return;
        barHP.Host.Active = true;
        barHP.Value = hp;
    }
}

/// <summary>A hero whose details a tap opens.</summary>
[UiElement]
public class CommonHeroIconClick : CommonHeroIconBase, IPointerClick
{
    public void OnPointerClick(PointerEvent e)
    {
        if (info is not null) HeroInfoDetailsDialog.Show(info);
    }
}

/// <summary>A hero of whom a tip tells for as long as a finger rests on him.</summary>
[UiElement]
public class CommonHeroIcon : CommonHeroIconBase, IPointerDown, IPointerUp
{
    /// <summary>Where the tip opens. Without it the icon doesn't answer.</summary>
    public SceneObject? infoPos;
    [State] private bool isTipOpen;

    public void OnPointerDown(PointerEvent e)
    {
        if (info is null || !infoPos.Exists()) return;
        isTipOpen = true;
        HeroInfoTipDialog.Show(new EnemyDef(info), infoPos);
    }

    public void OnPointerUp(PointerEvent e) => CloseTip();

    protected override void OnDisabled() => CloseTip();

    private void CloseTip()
    {
        if (isTipOpen) HeroInfoTipDialog.Close();
        isTipOpen = false;
    }
}
