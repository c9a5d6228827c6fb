/*
 * Turns spare heroes, potions and spirit stones into a stronger squad. Play runs in a deliberate
 * order: fusing comes first because stars change the ranking in Squad.Choice, from which the team
 * is then picked, and only then are the leftovers given up and the potions spent. Feed and Advance
 * share one pattern: Squad.Evenly asks again after each step who is furthest behind, so a step
 * must change what its condition reads, or the loop wouldn't end.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Chooses his team, and raises stars, levels and ratings: the team's first, then those of the bench.</summary>
public sealed class HeroHabit : Habit
{
    /// <summary>The bench stays so many levels behind.</summary>
    private const int BenchLag = 5;

    public override Stage When => Stage.Grow;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        if (Visit.IsOpen("Hero.UpRank")) Fuse(visit);
        ChooseTeam(visit);
        if (Visit.IsOpen("Hero.Defuse")) GiveUpSpares(visit);
        Feed(visit, Squad.Team, Client.Me.MaxHeroLevel);
        // The bench gets potions only once the whole team is at its maximum level; with a limit of
        // 40 it is fed up to 35.
        if (Squad.Team.TrueForAll(hero => hero.Level.IsMaxLevel)) Feed(visit, Squad.Bench, Client.Me.MaxHeroLevel - BenchLag);
        if (!Visit.IsOpen("Hero.Rating")) return;
        Advance(visit, Squad.Team, Client.Hero.MaxRating);
        // Read after the team has advanced: if its lowest rating is now 7, the bench stops at 5.
        Advance(visit, Squad.Bench, Squad.Team.Min(hero => hero.Rating.Rating) - 2);
    }

    private static void ChooseTeam(Visit visit)
    {
        var team = new TeamInfo();
        var chosen = Squad.Choice.Where(hero => hero is { IsWorking: false, isPractic: false }).Take(team.HerosLimit).ToList();
        // Nothing is saved when the chosen heroes already stand in the team, whatever their order.
        if (chosen.TrueForAll(hero => hero.IsInHook)) return;
        // Gear is taken off while the old team still stands, since Squad.Team reads the saved one
        // and would no longer name those who leave.
        foreach (var dropped in Squad.Team.Except(chosen).Where(hero => hero.HasEquip))
            visit.Do(done => dropped.OnekeyUnEquip([.. dropped.Equips.OfType<EquipInfo>()], null, done));
        foreach (var hero in chosen) team.SetHero(hero);
        visit.Do(done => Client.Campaign.SaveTeam(team, done));
        visit.Do(Client.Campaign.EnterDefaultHook);
        visit.GoHome();
    }

    /// <summary>
    /// Guards both fusing and defusing, so that no hero who is busy, in defence or the default one
    /// is used up.
    /// </summary>
    private static bool IsSpare(HeroInfo hero) => hero is { IsIdle: true, IsInDefence: false, IsDefaultHero: false };

    /// <summary>Copies of the team's heroes become stars; common soul stones stand in only for a member himself.</summary>
    private static void Fuse(Visit visit)
    {
        var kinds = Squad.Choice.Take(7).Select(hero => hero.Data.Data).ToList();
        List<HeroInfo> Material(HeroInfo hero) =>
            [.. Client.Hero.GetCanFuseList(hero).Where(other => IsSpare(other) && other.BattlePoint <= hero.BattlePoint)
                .TakeLast(hero.Rank.Data.NeedHeroCount)];
        // With two heroes needed and one spare copy, a member of the team can rise if a soul stone
        // fills the gap; a hero outside it can't.
        bool CanRise(HeroInfo hero) => kinds.Contains(hero.Data.Data) && hero.Rank.GetUpgradeState() == HeroRankUpgradeState.CanUpgrade
            && Material(hero).Count + (hero.IsInHook ? Client.Hero.GetFuseSoulStoneList(hero).Count : 0) >= hero.Rank.Data.NeedHeroCount;
        while (Client.Me.GetMyHeros().Find(CanRise) is { } next)
            visit.Do(done => next.Rank.UpRank(Material(next), (success, _, _) => done(success), null));
    }

    private static void GiveUpSpares(Visit visit)
    {
        // Two rules protect a hero here: the best copy of each kind stays, and so does every copy
        // of a kind in the team or on the bench.
        var (best, wanted) = (Squad.Choice, Squad.Team.Concat(Squad.Bench).Select(hero => hero.Data.Data).ToList());
        var spares = Client.Me.UnSortMyHeros.FindAll(hero => IsSpare(hero) && !best.Contains(hero) && !wanted.Contains(hero.Data.Data));
        if (spares.Count > 0) visit.Do(done => Client.Hero.Defuse(spares, (success, _, _) => done(success)));
    }

    /// <summary>A few levels at a time, with the smallest potions first.</summary>
    private static void Feed(Visit visit, List<HeroInfo> heroes, int level)
    {
        static BagItemInfo? Potion() => Client.Bag.GetItems(ItemType.ExpPotion).MinBy(potions => potions.Data!.ItemParam);
        Squad.Evenly(heroes, hero => hero.Level < level && Potion() is not null, hero => hero.Level, hero =>
        {
            var potions = Potion()!;
            // Aims at most three levels up: from level 10 with a limit of 40 it looks up the
            // experience for 13 - 1 = 12 and subtracts what he has.
            int missing = hero.Level.GetExpByLevel(Math.Min(hero.Level + 3, level) - 1) - hero.Level.Exp;
            // The division rounds up: 250 missing at 100 a potion makes 249 / 100 + 1 = 3, and 200
            // makes 2. The clamp keeps it between one potion and the whole pile.
            visit.Do(done => potions.Use(Math.Clamp((missing - 1) / potions.Data!.ItemParam + 1, 1, potions.Amount), [hero], done));
        });
    }

    private static void Advance(Visit visit, List<HeroInfo> heroes, int rating)
    {
        // Stones that can be set now count as progress even when the rank's maximum rating is
        // reached; the upgrade itself must stay below it.
        bool CanGoOn(HeroInfo hero) => hero.Rating < rating
            && (hero.CanEquipSpiritStones.Count > 0 || hero.Rating.CanUpgradeRating && hero.Rating < hero.Rank.Data.MaxRating);
        Squad.Evenly(heroes, CanGoOn, hero => hero.Rating, hero =>
        {
            if (hero.CanEquipSpiritStones is [_, ..] stones) visit.Do(done => hero.EquipSpirit(stones, done));
            else visit.Do(done => hero.Rating.UpgradeRating((success, _, _) => done(success)));
        });
    }
}
