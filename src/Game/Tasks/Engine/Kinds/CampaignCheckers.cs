/*
 * Task conditions of two sorts. Some work out TaskProgress from the present state of the campaign
 * and use their events only as the moments to look again. The others are counters, whose Count
 * tells how much one event is worth, with 0 for an event that doesn't concern them. Where a
 * counter depends on its parameter, SetTaskParam puts that parameter into the Key, so it has to
 * run before the Key is used.
 */
namespace GameClient;

// Conditions about the campaign and the trials.

/// <summary>Won fights; lost ones don't count.</summary>
public class PlayCampaignChecker() : CountChecker("PlayCampaign", EventEnum.Game_Campaign_Win);
public class LoseCampaignChecker() : CountChecker("LoseCampaign", EventEnum.Game_Campaign_Fail);

/// <summary>Every win of one level.</summary>
public class FinishCampaignChecker() : NumberCountChecker("FinishCampaign", EventEnum.Game_Campaign_Win);
public class GetHookBoxChecker() : CountChecker("GetHookBox", EventEnum.Game_Campaign_GetHookBoxReward);

public class UseSpeedUpChecker() : CountChecker("UseSpeedUp", EventEnum.Game_SpeedUp)
{
    /// <summary>
    /// One event can stand for several uses; without a number in second place it is worth nothing.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args) => args is [_, int times, ..] ? times : 0;
}

/// <summary>The stars of all levels.</summary>
public class TotalCampaignRankChecker : TaskChecker
{
    public override int TaskProgress => Client.Campaign.TotalRank;
    public override EventEnum[] EventEnums => [EventEnum.Game_Campaign_Win];
}

/// <summary>The boss of a level is beaten.</summary>
public class WinCampaignChecker : TaskChecker
{
    private int mapID;

    public override void SetTaskParam(string? paramStr) => mapID = Number(paramStr);
    /// <summary>
    /// Progress is only 0 or 1, and a level that isn't found gives 0.
    /// </summary>
    public override int TaskProgress => Client.Campaign.Item(mapID) is { IsKillBoss: true } ? 1 : 0;
    public override EventEnum[] EventEnums => [EventEnum.Game_Campaign_Win];
    public override string ProgressStr => TaskProgress < TaskGoal ? "未完成" : "已完成";
}

public class UnlockChapterChecker : TaskChecker
{
    private int chapterID;

    public override void SetTaskParam(string? paramStr) => chapterID = Number(paramStr);
    public override int TaskProgress => Client.Campaign.GetChapter(chapterID) is { Unlocked: true } ? 1 : 0;
    /// <summary>
    /// Both a level-up and a won fight are moments at which the chapter is looked at again.
    /// </summary>
    public override EventEnum[] EventEnums => [EventEnum.Player_LevelUp, EventEnum.Game_Campaign_Win];
    public override string ProgressStr => TaskProgress < TaskGoal ? "未完成" : "已完成";
}

/// <summary>Enemies in levels that were won with a hero in the team. Written "hero|enemy", with 0 for any enemy.</summary>
public class UseHeroKillEnemyChecker() : CountChecker("", EventEnum.Game_Campaign_Win)
{
    private int heroID, enemyID;

    public override void SetTaskParam(string? paramStr)
    {
        // "5|0" gives hero 5 and any enemy, with the key "5_KillEnemy_0".
        var ids = Numbers(paramStr, 2);
        heroID = ids[0];
        enemyID = ids[1];
        Key = $"{heroID}_KillEnemy_{enemyID}";
    }

    protected override long Count(EventEnum type, object?[] args)
    {
        // Worth nothing without a level id, without a team, without the hero in it, or when the
        // level is unknown.
        if (args is not [int mapID, ..] || Client.Campaign.Team?.IsInTeam(heroID) != true || Client.Campaign.Item(mapID) is not { } level) return 0;
        // Counts the enemies listed for the level. With three of enemy 7 and two others, the
        // parameter 7 gives 3 and 0 gives 5.
        return level.LevelData?.Enemies.Count(enemy => enemyID == 0 || enemy.ID == enemyID) ?? 0;
    }
}

/// <summary>Wins of one level with a hero in the team, written "hero|level".</summary>
public class UseHeroWinCampaignChecker() : CountChecker("", EventEnum.Game_Campaign_Win)
{
    private int heroID, campaignID;

    public override void SetTaskParam(string? paramStr)
    {
        var ids = Numbers(paramStr, 2);
        heroID = ids[0];
        campaignID = ids[1];
        // Hero and level both go into the key, so the same hero has separate keys for separate
        // levels.
        Key = $"UseHeroWinCampaign_{heroID}|{campaignID}";
    }

    /// <summary>
    /// Besides the level and the hero, the event must have at least five arguments, with an int of
    /// 1 or more in third place and false in fourth.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args) =>
        Once(args is [int mapID, _, >= 1, false, _, ..] && mapID == campaignID && Client.Campaign.Team?.IsInTeam(heroID) == true);
}

/// <summary>Every rise of the gold. What the idle level brings is looked at with each tick of the online clock.</summary>
public class GatherGoldChecker() : CountChecker("GatherGold", EventEnum.System_ClientInited, EventEnum.Player_GoldSet, EventEnum.System_OnlineTime)
{
    // 0 until an amount has been seen.
    private long lastValue;

    protected override long Count(EventEnum type, object?[] args)
    {
        long gold = Client.Me.Gold.NowValue;
        // The first event sets the starting point, so gold the player already had isn't taken for
        // a gain: with 500 at the first tick, the gain is 500 - 500 = 0.
        if (lastValue == 0) lastValue = gold;
        long gain = type switch
        {
            EventEnum.System_OnlineTime => gold - lastValue,
            EventEnum.Player_GoldSet when args is [long before, long after, ..] => after - before,
            _ => 0,
        };
        // Moves the mark up so that the next tick doesn't count the same rise again: a set from
        // 100 to 150 gives 50, and a tick at 150 then gives 0.
        if (gain > 0) lastValue = gold;
        return gain;
    }
}

/// <summary>Trials of some sort: one for each entry, and one for each sweep.</summary>
public abstract class TrialCountChecker(string key) : CountChecker(key, EventEnum.Game_Trial_Enter, EventEnum.Game_Trial_Sweep)
{
    public override string FuncName => "Trial";

    /// <param name="args">The level, then its <see cref="TrialType"/>.</param>
    protected abstract bool Concerns(object?[] args);

    /// <summary>
    /// Entering is worth 1 and a sweep the number in third place, so a sweep of five gives 5.
    /// Concerns is asked first, and a subclass only has to decide which trials matter.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args)
    {
        if (!Concerns(args)) return 0;
        if (type == EventEnum.Game_Trial_Enter) return 1;
        return args is [_, _, int sweeps, ..] ? sweeps : 0;
    }
}

public class PlayTrialChecker() : TrialCountChecker("PlayTrial")
{
    /// <summary>
    /// Any trial will do, as long as the event has an argument.
    /// </summary>
    protected override bool Concerns(object?[] args) => args.Length > 0;
}

/// <summary>
/// Entries and sweeps of one level. The constructor passes an empty key because the level is known
/// only in SetTaskParam.
/// </summary>
public class TrialsEnterChecker() : TrialCountChecker("")
{
    private int mapID;

    public override void SetTaskParam(string? paramStr)
    {
        mapID = Number(paramStr);
        Key = $"TrialsEnter_{mapID}";
    }

    protected override bool Concerns(object?[] args) => args is [int level, ..] && level == mapID;
}

public class TrialsChapterEnterChecker() : TrialCountChecker("")
{
    private int chapterID;

    public override void SetTaskParam(string? paramStr)
    {
        chapterID = Number(paramStr);
        Key = $"TrialsChapterEnter_{chapterID}";
    }

    /// <summary>
    /// The event brings only the level, so its chapter is looked up. An unknown level has none and
    /// doesn't match, even for chapter 0.
    /// </summary>
    protected override bool Concerns(object?[] args) => args is [int level, ..] && Client.Trial.Item(level)?.Data.Chapter.ID == chapterID;
}

public class TrialsTheFirstThreeChecker() : TrialCountChecker("TrialsTheFirstThree")
{
    /// <summary>
    /// Decided by the type that comes with the event, not by the level's id.
    /// </summary>
    protected override bool Concerns(object?[] args) => args is [_, TrialType.Supply, ..];
}

public class TrialsTheLastThreeChecker() : TrialCountChecker("TrialsTheLastThree")
{
    protected override bool Concerns(object?[] args) => args is [_, TrialType.Equipment, ..];
}
