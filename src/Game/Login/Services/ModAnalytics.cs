/*
 * Receives every client event in OnAllEvent and passes it to Analytics, which drops those caused
 * by GM requests, handles the login itself and looks up the others in Reports. The reports go out
 * through AnalyticsMgr, whose start, frame and end calls are tied here to the module's life and to
 * pausing and quitting. Param builds their arguments from pairs, while GetAction and GetNumSection
 * name the cause and the size of a change. Both depend on nothing stored here: the cause is read
 * from PackItem.NowInvokingPack whenever it is asked for.
 */
namespace GameClient;

using System.Globalization;
using Engine;
using GameUI;
using NorPlugin.Pack;

/// <summary>
/// Turns what happens in the client into analytics reports. It only listens: no feature knows of it. What a report names as
/// the cause is the request or push that was being handled.
/// </summary>
public partial class ModAnalytics : ClientModule
{
    private const string Unknown = "未知", GMPrefix = "GM_", RewardRoute = "Pay.GetReward";

    /// <summary>
    /// The first band whose Max is not exceeded wins, so they must stay in ascending order; 10 is
    /// in "(4-10)", 11 in "(11-100)". The last Max takes whatever is left, so a search always finds
    /// a band.
    /// </summary>
    private static readonly (long Max, string Band)[] Bands =
    [
        (3, "(1-3)"), (10, "(4-10)"), (100, "(11-100)"), (1000, "(101-1k)"), (5000, "(1k-5k)"), (10000, "(5k-1w)"), (50000, "(1w-5w)"),
        (100000, "(5w-10w)"), (500000, "(10w-50w)"), (long.MaxValue, "(50w+)"),
    ];

    protected override void OnCreated()
    {
        this.ListenAcrossLogouts(OnAllEvent, EventEnum.AllEvent);
        // Both handlers are taken off in OnDestroyed; a new one here needs its counterpart there.
        World.Paused += OnPaused;
        World.Quitting += AnalyticsMgr.OnEnd;
        AnalyticsMgr.OnStart();
    }

    /// <summary>
    /// Called each frame, though the journal itself decides when its interval has passed.
    /// </summary>
    protected override void OnFrame() => AnalyticsMgr.OnUpdate();

    protected override void OnDestroyed()
    {
        World.Paused -= OnPaused;
        World.Quitting -= AnalyticsMgr.OnEnd;
        AnalyticsMgr.OnEnd();
    }

    private static void OnPaused(bool isPaused)
    {
        // A pause counts as an end because that writes the waiting reports at once, and the client
        // may not come back from it.
        if (isPaused) AnalyticsMgr.OnEnd();
        else AnalyticsMgr.OnStart();
    }

    public void OnAllEvent(EventEnum eventType, object?[] param)
    {
        if (IsEnabled) Analytics(eventType, param);
    }

    public void Analytics(EventEnum eventType, object?[] param)
    {
        // Comes first, so that not even a login is reported while a GM request is being handled.
        if (IsGMAction()) return;
        // Handled ahead of the check for Client.Inited, so the account is reported even when the
        // client isn't initialised yet.
        if (eventType == EventEnum.System_Login)
        {
            AnalyticsMgr.SetAccountID(Client.Login.Info.UserID.ToString(CultureInfo.InvariantCulture));
            AnalyticsMgr.SetAccountName(Client.Login.Info.Account);
            return;
        }
        if (!Client.Inited || !Reports.TryGetValue(eventType, out var report)) return;
        // A report that fails must not disturb the sender of the event. Calls made before the
        // failure stay reported.
        try
        {
            report(param);
        }
        catch (Exception e)
        {
            Log.Error($"[Analytics] Error! Event={eventType}, param={(param.Length == 0 ? "null" : string.Join(',', param))}");
            Log.Exception(e);
            AnalyticsMgr.Event("Syetem_AnalyticsException", Param("Exception", e.GetType().Name, "EventType", eventType.ToString()));
        }
    }

    public static void OnEvent(string eventID) => AnalyticsMgr.Event(eventID, null);

    private static void Event(string eventID, params object?[] pairs) => AnalyticsMgr.Event(eventID, Param(pairs));

    /// <summary>Parameters from key, value, key, value …</summary>
    public static Dictionary<string, object?> Param(params object?[] p)
    {
        // An odd count is only logged and the last key is dropped: "a", 1, "b" gives just a = 1. A
        // key that comes twice raises in Add.
        if (p.Length % 2 != 0) Log.Error("Param should be pair!");
        var param = new Dictionary<string, object?>();
        for (int i = 0; i + 1 < p.Length; i += 2) param.Add($"{p[i]}", p[i + 1]);
        return param;
    }

    /// <summary>
    /// Null and an empty list are both logged and give an empty dictionary, never null.
    /// </summary>
    public static Dictionary<string, object?> Param(List<string>? p)
    {
        if (p is { Count: > 0 }) return Param([.. p]);
        Log.Error("Param should be pair!");
        return [];
    }

    /// <summary>The request or push that is being handled, such as "Bag.SellItem".</summary>
    public static string GetNowPackMethod() => PackItem.NowInvokingPack is { } pack ? $"{pack.M}.{pack.A}" : Unknown;

    /// <summary>The same in words, when there are any.</summary>
    public static string GetAction() => GetNowPackMethod() is var method && ActDict.TryGetValue(method, out var label) ? label : method;

    /// <summary>
    /// Looks at the action alone, not the module, and minds the case. Without a pack being handled
    /// it is false.
    /// </summary>
    public static bool IsGMAction() => PackItem.NowInvokingPack is { } pack && pack.A.StartsWith(GMPrefix, StringComparison.Ordinal);

    /// <summary>A cause with the size of what it moved, so that reports can be counted by both.</summary>
    public static string GetNumSection(long num, string prefix) => prefix + Array.Find(Bands, band => num <= band.Max).Band;

    public static string GetCampaignLevelID(CampaignInfo campaignInfo)
    {
        var (level, chapter) = (campaignInfo.Data, campaignInfo.Data.Chapter);
        // Indices count from 0 and are shown from 1: chapter 0, level 4 on map 1005 of a normal
        // campaign gives "战役_01-05(1005)". Without a chapter its number stays blank and the
        // campaign counts as unknown.
        return $"{(chapter?.CampaignType == CampaignType.Normal ? "战役" : "未知战役")}_{chapter?.Index + 1:00}-{level.Index + 1:00}({level.MapID})";
    }

    /// <summary>The word for a screen, or null.</summary>
    public static string? GetDialog(UIType type)
    {
        // Screens are looked up by the name of their enum value, so renaming one loses its word.
        // The activity screen is told apart by what its board shows, and has no word while there
        // is no board.
        if (type != UIType.Menu_Activity) return DialogDict.GetValueOrDefault(type.ToString());
        if (!ActivityBoard.instance.Exists()) return null;
        return ActivityBoard.instance.ShowType switch
        {
            ActivityShowType.Festival => "节日活动",
            ActivityShowType.Welfare => "限时活动",
            _ => "普通活动",
        };
    }

    /// <summary>Each bag with its rooms.</summary>
    public static string[] GetBagInfoStr() =>
        [.. Client.Bag.BagDatas.Select(bag => bag.NowInfo).OfType<BagInfo>().SelectMany(bag => new[] { bag.Data.Name, $"{bag.AllRoom}" })];

    public static void SetTeamEvent(FightPrepareClass fightType, TeamInfo? teamInfo)
    {
        var label = fightType switch
        {
            FightPrepareClass.Adventure => "主线",
            FightPrepareClass.ArenaDefence => "练武台防守",
            FightPrepareClass.ArenaBattle => "练武台",
            FightPrepareClass.Trials => "试炼",
            FightPrepareClass.WorldBoss => "世界Boss",
            FightPrepareClass.Conquest => "登仙台",
            FightPrepareClass.ImmortalTask => "勤务殿",
            FightPrepareClass.Mine => "矿场",
            FightPrepareClass.MineDefence => "矿场防守",
            FightPrepareClass.GuildAcross => "跨服战",
            _ => "其他",
        };
        // One report for each hero; empty places are skipped, and without a team nothing is
        // reported.
        foreach (var hero in teamInfo?.Heros ?? [])
            if (hero is not null) Event("英雄-上阵", label, HeroText(hero));
    }
}
