namespace Tests.Month;

using GameClient;

/// <param name="Seconds">Of play, over all visits.</param>
public sealed record BossFight(int Day, float Seconds, int Map, int Power, bool IsWon);

public sealed record Opening(int Day, float Seconds, SystemFunc Function);

/// <summary>How he stands at the end of a day.</summary>
/// <param name="Closed">The functions that playing has yet to open.</param>
public sealed record Evening(int Day, int Level, int ClearLevel, List<string> Closed);

/// <summary>What has happened in a playthrough, for the lines that it prints and for its <see cref="Targets"/>.</summary>
public sealed class Chronicle
{
    private readonly SortedDictionary<string, Means> gained = new(StringComparer.Ordinal), spent = new(StringComparer.Ordinal);

    public List<BossFight> Fights { get; } = [];
    public List<Opening> Openings { get; } = [];
    public List<Evening> Evenings { get; } = [];

    /// <summary>The seconds of play after which he had his first hero, his second, and so on. Copies don't count.</summary>
    public List<float> Heroes { get; } = [];

    /// <summary>How many of each item he has gained.</summary>
    public Dictionary<int, long> Earned { get; } = [];

    /// <summary>Of the visits that are over.</summary>
    public float SecondsPlayed { get; set; }

    /// <summary>Notes what is new since the last look.</summary>
    public void Look(Visit visit)
    {
        foreach (var function in Client.FuncMgr.GetAllUnlockFuncs())
            if (!Openings.Exists(opening => opening.Function.FuncName == function.FuncName)) Openings.Add(new Opening(visit.Day, visit.Seconds, function));
        while (Heroes.Count < Squad.Choice.Count) Heroes.Add(visit.Seconds);
    }

    /// <summary>Counts the items that come in, until the program ends.</summary>
    public void WatchBag() => Client.EventMgr.AddListener(EventEnum.Item_AmountChange, (_, args) =>
    {
        var (item, gain) = ((int)args[0]!, (int)args[2]! - (int)args[1]!);
        if (gain > 0) Earned[item] = Earned.GetValueOrDefault(item) + gain;
    });

    public void Book(string source, Means before)
    {
        var (now, plus, minus) = (Means.Now, gained.GetValueOrDefault(source), spent.GetValueOrDefault(source));
        gained[source] = plus.With(before, now);
        spent[source] = minus.With(now, before);
    }

    /// <summary>Where his means came from and went to.</summary>
    public IEnumerable<string> Ledger => gained.Where(entry => entry.Value != default || spent[entry.Key] != default).Select(entry =>
        $"{entry.Key,-12} gold +{entry.Value.Gold,9} -{spent[entry.Key].Gold,9}, gems +{entry.Value.Gems,5} -{spent[entry.Key].Gems,5}, "
        + $"experience +{entry.Value.Experience,8}");
}

public readonly record struct Means(long Gold, long Gems, long Experience)
{
    public static Means Now => new(Client.Me.Gold.NowValue, Client.Me.Gem.Amount, Client.Me.Level.NowValue);

    /// <summary>With what has grown from one to the other.</summary>
    public Means With(Means from, Means to) =>
        new(Gold + Math.Max(0, to.Gold - from.Gold), Gems + Math.Max(0, to.Gems - from.Gems), Experience + Math.Max(0, to.Experience - from.Experience));
}
