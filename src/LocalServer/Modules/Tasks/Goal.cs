namespace LocalServer.Modules;

using System.Collections.Frozen;
using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// The condition of a task of any line. What a module can measure is judged by the server's own state. The rest are deeds that the client
/// counts, and are judged by the counter that it has reported ahead of the claim.
/// </summary>
internal sealed record Goal(string Kind, string Parameter, int Amount)
{
    /// <summary>The client keeps no counter for these, so a module must measure them.</summary>
    private static readonly FrozenSet<string> Measured =
    [
        "SignInCount", "FriendOwn", "GuildPosition", "Office", "TotalImmortalHonour", "AdmireStarLevel", "MazeTower",
        "WinCampaign", "TaskCampaign", "UnlockChapter", "TotalCampaignRank", "WorldBossFloor",
    ];

    /// <summary>These have a counter for 0 where the parameter is left out.</summary>
    private static readonly FrozenSet<string> Numbered = ["AltarCallID", "BuildEquip", "IntensifyEquip", "ResetTalent", "DevoteItem", "SendChatMsg"];

    public static Goal Of(Row task) => new(task.Text("TaskType"), task.Text("TaskParam"), task.Int("TaskGoal"));

    /// <summary>The name of the counter: the kind, and its parameter if it has one.</summary>
    public string Key => Kind switch
    {
        "TaskTalk" => "IsTalked",
        "GetDailyReward" => "GetGuildDailyReward",
        "ArtifactBreach" => $"{Kind}_{Parameter != "0"}",
        "FinishTask" => $"Finish{(Parameter == "" ? "OpenServer" : Parameter)}Task",
        "UseHeroKillEnemy" => Parameter.Replace("|", "_KillEnemy_"),
        "HeroUpgradeMeridian" => $"{Kind}_{Parameter.Replace('|', '_')}",
        _ when Parameter != "" => $"{Kind}_{Parameter}",
        _ => Numbered.Contains(Kind) ? $"{Kind}_0" : Kind,
    };

    /// <param name="counters">The "Stat" object that the task reports to.</param>
    public bool IsMet(Player me, JsonObject counters) => Progress(me, counters) >= Amount;

    public long Progress(Player me, JsonObject counters) => Kind switch
    {
        "NotOpen" => 0,
        "AtVIPLevel" => me.VipLevel == Amount ? Amount : 0,
        "AtMazeTower" => (this with { Kind = "MazeTower" }).Progress(me, counters) == Amount ? Amount : 0,
        "TotalDay" => Enumerable.Range(1, Math.Max(0, int.Parse(Parameter))).Count(day => counters.Long($"DaySinceEnter_{day}") > 0),

        // A digit for each grade.
        "OwnArtifact" => counters.Long(Key).ToString().Count(digit => digit == '1'),
        _ => me.Progress(Kind, Parameter) ?? (Measured.Contains(Kind) ? throw new NotSupportedException($"No module measures {Kind}.") : counters.Long(Key)),
    };
}

internal static class Statistics
{
    private const int MaxKeys = 500, LongestKey = 50;
    private const long MostCounted = 1_000_000_000_000;

    /// <summary>Keeps a counter that the client reports.</summary>
    public static void SetStat(this JsonObject stat, string key, long value)
    {
        Check.That(value is >= 0 and <= MostCounted && key.Length is > 0 and <= LongestKey && (stat.Count < MaxKeys || stat.ContainsKey(key)));
        stat[key] = value;
    }
}
