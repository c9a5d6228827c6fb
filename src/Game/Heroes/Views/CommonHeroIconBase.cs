/*
 * Paints a hero's picture, frame, stars and optional texts into whatever parts the icon has.
 * SetData is the entry: it stores the hero, fills the parts, shows or hides the icon and lastly
 * refreshes the grade effect, which reads the stored hero. SetStars and SetHP can also be called
 * alone to change one part.
 */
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

    /// <summary>None hides the icon.</summary>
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
            if (labName.Exists()) labName.Value = info.Data.Data.Name + icon.RatingSuffix;
            if (labLevel.Exists()) labLevel.Value = icon.Level?.ToString() ?? "";
            if (labBattlePower.Exists()) labBattlePower.Value = info.BattlePoint.ToString();
            if (showHP) SetHP(info.ConquestLife);
            else if (barHP.Exists()) barHP.Host.Active = false;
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
        // The effect is loaded only for a grade that shows one, but once loaded it is told the
        // grade of later heroes too, so that an icon used again follows its new hero.
        var grade = info.Data.Data.InitRank;
        if (!effect.Exists() && HeroIconGradeEffect.Shows(grade))
            effect = Host.GetOrAdd<ItemHeroEffectAutoLoad>().LoadEff(false, sprFrame.Host) as HeroIconGradeEffect;
        if (effect.Exists()) effect.SetHeroData(grade, sprIcon);
    }

    /// <summary>
    /// Also switches the bar on, which SetData hides when showHP is off.
    /// </summary>
    public void SetHP(float hp)
    {
        if (!barHP.Exists()) return;
        barHP.Host.Active = true;
        barHP.Value = hp;
    }
}
