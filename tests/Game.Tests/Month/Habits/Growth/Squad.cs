namespace Tests.Month;

using GameClient;

/// <summary>The heroes on whom he spends.</summary>
internal static class Squad
{
    private const int Size = 9;

    public static List<HeroInfo> Team => [.. Client.Campaign.Team.Members];

    /// <summary>The best copy of each hero, the most promising first.</summary>
    public static List<HeroInfo> Choice => [.. Client.Me.UnSortMyHeros.OrderByDescending(Promise).DistinctBy(hero => hero.Data.Data)];

    /// <summary>Those who stand in where a mode wants more than a team, or other heroes.</summary>
    public static List<HeroInfo> Bench => [.. Choice.Where(hero => !hero.IsInHook).Take(Size - Team.Count)];

    /// <summary>What a level is worth to him at his stars. What has been spent on him counts, too.</summary>
    private static float Promise(HeroInfo hero)
    {
        var row = hero.Data.Data;
        float growth = row.Life_b * (1 + row.Life_c * (hero.Rank - 1)) + 16 * row.Attack_b * (1 + row.Attack_c * (hero.Rank - 1));
        return growth * (1 + 0.03f * hero.Rating + (hero.IsInHook ? 0.1f : 0)) + hero.Level * 0.01f;
    }

    /// <summary>Takes a step for whoever is furthest behind, again and again, until nobody can.</summary>
    public static void Evenly<T>(IEnumerable<T> all, Func<T, bool> can, Func<T, int> progress, Action<T> step) where T : class
    {
        while (all.Where(can).MinBy(progress) is { } next) step(next);
    }

    /// <summary>No single step may take more than a share of his gold, so that some is left for everything.</summary>
    public static bool Affords(long gold, int share = 3) => gold * share <= Client.Me.Gold.NowValue;
}
