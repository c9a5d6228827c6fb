/*
 * Turns the server's arena records into objects: players on the ladder, entries of the battle log,
 * and the damage in a logged fight. ModArena creates them from its replies. Most values are read
 * once, but CanBeWorship and IsWatched are changed later, as the player worships someone or opens
 * a full log.
 */
namespace GameClient;

using Game;
using NorPlugin.Data.Json;

/// <summary>A player on the arena's ladder.</summary>
public class ArenaEnemy : Opponent
{
    public int Ranking { get; private set; }
    public int WinCount { get; private set; }
    public int HoldChampionTimes { get; private set; }
    public bool CanBeWorship { get; set; }

    /// <summary>
    /// Gives the number of wins, not the place, despite its name.
    /// </summary>
    public string RankingText => $"胜场：{WinCount}";

    /// <summary>The title of the local player's place; null for others.</summary>
    public ItemData? OwnTitle => IsMe ? ModLeaderboard.TitleOf(TitleRobType.Arena, Ranking) : null;
    /// <summary>
    /// True only on the local player's own row, when his place has a title that he doesn't own yet.
    /// Without a title the pattern fails on null.
    /// </summary>
    public bool HasNewTitle => OwnTitle is { NowAmount: < 1 };

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Ranking = json["Ranking"].AsInt();
        WinCount = json["WinCount"].AsInt();
        HoldChampionTimes = json["Hold"].OptInt();
        CanBeWorship = json["IsWorship"].OptBool();
    }
}

public class ArenaBattleLog(JToken json) : LadderLog(json, "RankingChange")
{
    /// <summary>
    /// Either flag from the server is enough. ModArena sets it too once the full log has been
    /// fetched, so CanGet then holds without the unlocked function.
    /// </summary>
    public bool IsWatched { get; set; } = json["Watched"].OptBool() || json["Pay"].OptBool();

    /// <summary>The full log costs nothing.</summary>
    public bool CanGet => IsWatched || Client.Arena.GetLogFunc() is { Unlocked: true };
}

/// <summary>What each hero has dealt in a logged fight.</summary>
public class ArenaFullBattleLog(JToken json)
{
    public List<HeroDamageStatis> myDmg { get; } = Read(json["Heros"]);
    public List<HeroDamageStatis> enemyDmg { get; } = Read(json["Enemys"]);

    /// <summary>
    /// Shared by both sides; a side's list keeps the order in which the server sent its heroes.
    /// </summary>
    private static List<HeroDamageStatis> Read(JToken side) =>
        side.OptArray().ToList(line => new HeroDamageStatis(new HeroInfo(line["Hero"].AsObject()), line["Damage"].OptInt()));
}
