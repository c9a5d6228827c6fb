/*
 * Adds stars and a light effect to the icon, both chosen from the item in data. SetStars runs
 * while the picture is drawn, SetEffect at the end of SetItemIconData. Of the two effects, one for
 * heroes and one for other items, SetEffect shows at most one; each is loaded on first need and
 * reused until RemoveEffect destroys it.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The stars of a hero and the light of high grades, made when an item first needs them and kept.</summary>
public partial class CommonItemIcon
{
    [State] private ItemEffect? item;
    [State] private HeroIconGradeEffect? hero;

    public void SetStars()
    {
        var reward = (data as RewardHero)?.Hero;
        goStarBG.SetShown(reward is not null);
        if (!goStarPos.Exists()) return;
        if (reward is not null) goStarPos.GetOrAdd<RankStars>().Show(reward.InitRank);
        else goStarPos.Get<RankStars>()?.Hide();
    }

    public void SetEffect()
    {
        if (!sprFrame.Exists() || !sprIcon.Exists() || data is null) return;
        // Clears what an effect for the previous item may have left on the picture.
        sprIcon.Material = null;
        bool isHero = data.ItemType == ItemType.RewardHero;
        item.SetShown(!isHero);
        hero.SetShown(isHero);
        if (isHero)
        {
            var grade = (data as RewardHero)?.Hero?.InitRank ?? 0;
            if (!hero.Exists() && HeroIconGradeEffect.Shows(grade)) hero = Loader.LoadEff(false, sprFrame.Host) as HeroIconGradeEffect;
            if (hero.Exists()) hero.SetHeroData(grade, sprIcon);
        }
        else
        {
            // Shows decides only about loading: an effect that already exists is handed each later
            // item that is no hero, whatever its grade.
            if (!item.Exists() && ItemEffect.Shows(data)) item = Loader.LoadEff(true, sprFrame.Host) as ItemEffect;
            if (item.Exists()) item.SetItemData(data, sprIcon);
        }
    }

    private ItemHeroEffectAutoLoad Loader => Host.GetOrAdd<ItemHeroEffectAutoLoad>();

    public void RemoveEffect()
    {
        if (sprIcon.Exists()) sprIcon.Material = null;
        if (item.Exists()) item.Host.Destroy();
        if (hero.Exists()) hero.Host.Destroy();
        // Lets the next SetEffect load afresh.
        item = null;
        hero = null;
    }

    /// <summary>Hides the running frame and leaves the light on the picture.</summary>
    public void HideEff()
    {
        if (item.Exists() && item.RunEff.Exists()) item.RunEff.Active = false;
    }
}
