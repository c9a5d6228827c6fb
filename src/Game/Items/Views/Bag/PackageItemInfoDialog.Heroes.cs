namespace GameUI;

using GameClient;

/// <summary>Items that heroes grow by lead to the first hero who has a use for them.</summary>
public partial class PackageItemInfoDialog
{
    // Pages of the hero's screen.
    private const int SkillPage = 1, MeridianPage = 2, RatingPage = 3, TalentPage = 4;

    private const int AnySkill = 8020000, TopSkillRating = 4, FirstStory = 60175, Stories = 6;

    public void SelectHeroShowTalent()
    {
        if (Client.Me.GetMyHeros() is not [var first, ..] heroes) TellNobody();
        else CharacterBoard.Show(heroes.Find(hero => !hero.IsTalentAllMax()) ?? first, TalentPage, false);
    }

    public void SelectHeroShowSkill()
    {
        var item = info!.Data;
        SelectHero(SkillPage,
            hero => item.ID == AnySkill ? hero.Skills.Exists(skill => skill.Rating < TopSkillRating) : hero.GetSkill(item.ItemParam) is not null);
    }

    /// <summary>Each of the six scrolls tells another part of a hero's story.</summary>
    public void SelectHeroShowHistory()
    {
        if (info!.Data.ID - FirstStory is >= 0 and < Stories and var index) SelectOneHero(index);
    }

    public void SelectOneHero(int index) => SelectHero(SkillPage, hero => hero.Historys[index] is { Equiped: false });
    public void SelectHeroShowSoul() => SelectHero(MeridianPage, hero => hero.Meridian is { IsMaxMeridianRank: false });
    public void SelectHeroShowBreakRate() => SelectHero(RatingPage, hero => !hero.Rating.IsMaxRating);

    private static void SelectHero(int page, Predicate<HeroInfo> fits)
    {
        if (Client.Me.GetMyHeros().Find(fits) is { } hero) CharacterBoard.Show(hero, page, false);
        else TellNobody();
    }

    private static void TellNobody() => TextTip.Show("暂无可使用的英雄");
}
