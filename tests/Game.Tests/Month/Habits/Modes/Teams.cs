namespace Tests.Month;

using GameClient;

internal static class Teams
{
    /// <summary>The strongest of those who aren't away.</summary>
    public static TeamInfo Best(IEnumerable<HeroInfo>? heroes = null)
    {
        TeamInfo team = new();
        team.SetHeros((heroes ?? Client.Me.GetMyHeros()).Where(hero => !hero.IsWorking).OrderByDescending(hero => hero.BattlePoint).Take(team.HerosLimit));
        team.SortHeros();
        return team;
    }

    /// <summary>Those whom no fight will miss, the weakest first.</summary>
    public static IEnumerable<HeroInfo> Reserve() =>
        Client.Me.GetMyHeros().Except(Best().Members).Where(hero => hero.IsIdle).OrderBy(hero => hero.BattlePoint);
}
