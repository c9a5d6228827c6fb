namespace Tests.Month;

using GameClient;

/// <summary>What makes the game worth playing. Each target says what it has found, and whether that is good enough.</summary>
public sealed record Target(bool Holds, string Finding)
{
    public override string ToString() => $"{(Holds ? "holds " : "MISSED")} {Finding}";
}

internal static class Targets
{
    public const int Days = 30;

    private const int QuarterHour = 15 * 60, FewMinutes = 4 * 60, TwoWeeks = 14, ThreeWeeks = 21, FourWeeks = 28;

    /// <summary>Besides gold. That the tables have a source for every other price is a test of its own.</summary>
    private static readonly ItemType[] Currencies =
    [
        ItemType.Gem, ItemType.ArenaCoin, ItemType.ConquestCoin, ItemType.GuildCoin, ItemType.GloryCoin, ItemType.MineCoin, ItemType.Score,
        ItemType.DefuseValue, ItemType.ArtifactBreachMat, ItemType.SoulStuff, ItemType.HolyDew, ItemType.JadeSpring, ItemType.ChestKey,
    ];

    /// <summary>Those that can be judged after the first day.</summary>
    public static IEnumerable<Target> OfTheStart(Chronicle chronicle)
    {
        int wins = chronicle.Fights.Count(fight => fight is { IsWon: true, Seconds: <= QuarterHour });
        int heroes = chronicle.Heroes.Count(seconds => seconds <= QuarterHour);
        float[] times = [0, .. chronicle.Openings.Select(opening => opening.Seconds).Where(seconds => seconds <= QuarterHour), QuarterHour];
        float gap = times.Zip(times.Skip(1), (earlier, later) => later - earlier).Max();
        yield return new(wins >= 5, $"in the first quarter of an hour he wins {wins} boss fights (at least 5)");
        yield return new(heroes >= 5, $"and owns {heroes} different heroes (at least 5)");
        yield return new(gap <= FewMinutes, $"and {times.Length - 2} functions open, at most {gap:0} s apart (at most {FewMinutes})");
    }

    /// <summary>Asked while he is still logged in.</summary>
    public static IEnumerable<Target> OfTheMonth(Chronicle chronicle)
    {
        var evenings = chronicle.Evenings;
        var late = evenings[TwoWeeks - 1].Closed;
        yield return new(late.Count == 0, late.Count == 0
            ? $"every function that isn't sold is open on day {evenings.Find(evening => evening.Closed.Count == 0)!.Day} (by {TwoWeeks})"
            : $"still closed on day {TwoWeeks}: {string.Join(' ', late)}");

        int last = Client.Campaign.GetAllChapters(CampaignType.Normal)[^1].LastCampaign!.Data.MapID;
        int? end = evenings.Find(evening => evening.ClearLevel == last)?.Day;
        yield return new(end is > ThreeWeeks and <= FourWeeks, $"the last chapter falls on day {end} (in the fourth week)");
        yield return new(Client.MainTask.CurTaskInfo!.State == TaskState.Rewarded, $"the story stands at {Client.MainTask.CurTaskID} (its end)");

        // Progress is a new boss. Only when none is left does a new level count.
        var still = evenings.Skip(1).Zip(evenings)
            .Where(pair => pair.Second.ClearLevel == last ? pair.First.Level == pair.Second.Level : pair.First.ClearLevel == pair.Second.ClearLevel)
            .Select(pair => pair.First.Day).ToList();
        int row = still.Select(day => Enumerable.Range(day, Days).TakeWhile(still.Contains).Count()).DefaultIfEmpty().Max();
        yield return new(still.TrueForAll(day => day >= TwoWeeks) && row <= 3,
            $"days without progress: [{string.Join(' ', still)}] (none before day {TwoWeeks}, at most 3 in a row)");

        var losses = chronicle.Fights.Where(fight => !fight.IsWon).DistinctBy(fight => fight.Map).ToList();
        int outgrown = losses.Count(loss => chronicle.Fights.Exists(fight => fight.Map == loss.Map && fight.IsWon && fight.Power > loss.Power));
        int standing = losses.Count(loss => loss.Map > Client.Campaign.ClearLevel);
        yield return new(outgrown >= 15 && standing == 0, $"{losses.Count} bosses beat him, and {outgrown} fall after he has grown (at least 15)");

        var missing = Currencies.Select(kind => Client.Item.FindItemByType(kind)!).Where(item => !chronicle.Earned.ContainsKey(item.ID)).ToList();
        yield return new(missing.Count == 0, $"of {Currencies.Length} currencies he has never earned [{string.Join(' ', missing.Select(item => item.Name))}]");
    }
}
