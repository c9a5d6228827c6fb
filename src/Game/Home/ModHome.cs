/*
 * Loads the mansion tables, holds the red dots and connects the player's own mansion to the rest
 * of the game. InitData comes first, since buildings look up their rows here. MoveIn then sets the
 * mansion up, either at login through InitInfo or after CreateHome, and starts the timer, the
 * server's pushes and the reconnect listener. Pushes and reconnects refresh that same record,
 * whereas VisitFriend hands a new HomeInfo to its caller and keeps none.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The mansion's tables and red dots, its founding, and visits in both directions.</summary>
public class ModHome : ClientModule
{
    /// <summary>The player may sweep for one friend more than this a day.</summary>
    public const int MaxHelpClear = 2;

    private const float CheckSeconds = 2;

    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark AdmireNotifyMark { get; } = new();
    public NotifyMark FamilyNotifyMark { get; } = new();
    public NotifyMark PracticePondNotify { get; } = new();
    public NotifyMark FateTreeNotify { get; } = new();

    public SortedList<int, HomeBuildingData> Buildings { get; } = [];
    public SortedList<int, FamilyData> FamilyDatas { get; } = [];
    public SortedList<int, CleanCostData> CleanCosts { get; } = [];
    public SortedList<int, WaterData> WaterDatas { get; } = [];
    public SortedList<int, AdmireStarData> AdmireStarData { get; } = [];
    public SortedList<int, PracticePondData> PracticePondData { get; } = [];
    public Dictionary<int, PracticeItem> PracticeItem { get; } = [];
    public Dictionary<int, PracticeGridData> PracticeGrid { get; } = [];
    public SortedList<int, FateTreeData> FateTreeData { get; } = [];
    public SortedList<int, FateTreeItemData> FateTreeItemData { get; } = [];

    /// <summary>The player's own mansion. It is one record from login to logout, so screens and pending requests may hold on to it.</summary>
    public HomeInfo? Info => Client.Me.Home;
    public bool IsOpen => Info is not null;
    /// <summary>
    /// An empty table gives 0; without DefaultIfEmpty, Max would throw.
    /// </summary>
    public int MaxHomeChest => AdmireStarData.Values.Select(row => row.chestFieldNum).DefaultIfEmpty().Max();

    private NotifyMark[] BuildingMarks => [FamilyNotifyMark, AdmireNotifyMark, PracticePondNotify, FateTreeNotify];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Home");
    public SystemFunc? GetAdmirStarFunc() => Client.FuncMgr.GetFunc("Home.AdmireStar");
    public SystemFunc? GetFateTreeFunc() => Client.FuncMgr.GetFunc("Home.FateTree");
    public SystemFunc? GetPracticeFunc() => Client.FuncMgr.GetFunc("Home.PracticePond");

    public override void InitData(DbAccess db)
    {
        // Buildings must be read before the level tables. Their rows look up the required building
        // while they are constructed, and one not found leaves no limit, so in another order
        // upgrades would seem free of it.
        db.Read("Home", "ID", Buildings, row => new(row));
        db.Read("Family", "Level", FamilyDatas, row => new(row));
        db.Read("CleanCost", "Times", CleanCosts, row => new(row));
        db.Read("AdmireStar", "Level", AdmireStarData, row => new(row));
        db.Read("PracticePond", "Level", PracticePondData, row => new(row));
        db.Read("PracticeItem", "ID", PracticeItem, row => new(row));
        db.Read("PracticeGrid", "ID", PracticeGrid, row => new(row));
        db.Read("FateTree", "Level", FateTreeData, row => new(row));
        db.Read("FateItemData", "ItemID", FateTreeItemData, row => new(row));
        db.Read("WaterData", "Num", WaterDatas, row => new(row));
        foreach (int plant in FateTreeItemData.Keys) Client.Item.Item(plant)?.GetWayInfo.DroppedInFateTree = true;
        foreach (var thanks in new[] { ItemType.JadeSpring, ItemType.HolyDew }) Client.Item.FindItemByType(thanks)?.GetWayInfo.DroppedInHome = true;
    }

    public override void InitInfo(JObject json)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        // A player who has not founded a mansion has no such object; Info then stays null until
        // CreateHome.
        if (json["Home"] is JObject mansion) MoveIn(mansion);
    }

    public override void ResetInfo()
    {
        foreach (var mark in BuildingMarks) mark.Reset();
        NotifyMark.Reset();
    }

    public override void ResetData()
    {
        // The tables differ in key order and row type, so they are cleared through the non-generic
        // interface they share. A new table has to be added to this list as well.
        System.Collections.IDictionary[] tables =
            [Buildings, FamilyDatas, CleanCosts, WaterDatas, AdmireStarData, PracticePondData, PracticeItem, PracticeGrid, FateTreeData, FateTreeItemData];
        foreach (var table in tables) table.Clear();
    }

    public void CreateHome(string name, Action<bool>? onDone)
    {
        // While the function is locked, nothing is sent and onDone is not called.
        if (GetFunc() is { Unlocked: false }) return;
        Client.DataPack.Request("Home", "CreateHome", [name], reply =>
        {
            // The mansion has to be in place before the events, whose listeners may read Info.
            MoveIn(reply[0].AsObject());
            Client.EventMgr.SendEvent(EventEnum.Home_Create);
            Client.EventMgr.SendEvent(EventEnum.AdmireStar_LevelUp);
        }, onDone);
    }

    /// <param name="onDone">Gets nothing after a failure.</param>
    public void VisitFriend(string playerID, Action<HomeInfo?> onDone) => Client.DataPack.RequestValue("Home", "VisitFriend", [playerID], reply =>
    {
        Client.EventMgr.SendEvent(EventEnum.Home_Visit, playerID);
        return new HomeInfo(reply[0].AsObject(), playerID);
    }, (_, mansion) => onDone(mansion));

    /// <summary>Without a mansion nothing is sent, and nobody called.</summary>
    public void VisitMyself(Action? onDone)
    {
        // The result is ignored: onDone is called after a failure too.
        if (IsOpen) Client.DataPack.AddPack("Home", "VisitMyself", [], onDone: _ => onDone?.Invoke());
    }

    /// <param name="onDone">Gets the own mansion as the server keeps it; nothing after a failure.</param>
    public void GetAllInfo(Action<JObject?> onDone) =>
        Client.DataPack.RequestValue("Home", "GetAllInfo", [], reply => reply[0] as JObject, (_, json) => onDone(json));

    /// <summary>
    /// Asks the mansion the building stands in, so it works for a friend's as well. With a need of
    /// 40, 40 lets the player in and 39 doesn't.
    /// </summary>
    public bool CheckCleanValue(BaseBuildingInfo building) => building.Home.CleanValue >= building.Building.NeedClean;

    /// <summary>The dots follow the clock, the bag and the gold, so they are looked after every few seconds, and by whoever is about to show them.</summary>
    public void CheckNotify()
    {
        // Without a mansion there is nothing to mark, and callers needn't check for one.
        if (Info is not { } home) return;
        FamilyNotifyMark.ChangeNotify(home.Family.IsNotify);
        AdmireNotifyMark.ChangeNotify(home.AdmireStar.IsNotify);
        PracticePondNotify.ChangeNotify(home.PracticePond.IsNotify);
        FateTreeNotify.ChangeNotify(home.FateTreeInfo.IsNotify);
    }

    private void MoveIn(JObject json)
    {
        // Comes first, because the timer and both listeners below work on Info. Call this once per
        // login: a second call would replace the record that screens hold.
        Client.Me.Home = new HomeInfo(json, Client.Me.PlayerID);
        Client.Me.HaveHome = true;
        // The building dots feed the mansion's dot, which InitInfo has tied to the main one.
        foreach (var mark in BuildingMarks) mark.SetParentNotify(NotifyMark);
        Client.Timer.AddUpdateTimer(CheckSeconds, CheckNotify);
        Client.DataPack.RegisterRPC("Home.OnChange", OnChange);
        Listen(CatchUp, EventEnum.System_WsClientConnected);
    }

    /// <summary>What friends did while the connection was down has not been pushed.</summary>
    private void CatchUp() => Info?.GetMyHomeInfo(Completion.OnSuccess(() => Client.EventMgr.SendEvent(EventEnum.Home_ChangeByFriend)));

    /// <summary>
    /// Takes a pushed change: who came, what he did, the mansion's new state and, for a mere visit,
    /// its time.
    /// </summary>
    private void OnChange(JArray args)
    {
        if (Info is not { } home) return;
        var (visitor, kind) = (args[0].AsString(), args[1].AsInt());
        // Must run before the visit is logged, as it replaces the log with the list sent and would
        // drop an entry added earlier.
        home.InitInfo(args[2].AsObject());
        if ((HomeLogType)kind == HomeLogType.Pass)
        {
            // A visitor is counted once a day however often he comes, while the log below gets an
            // entry for every visit.
            HomeToday.Note("VisitorNum", visitor);
            home.Family.HomeLogs.Add(new HomeLog(visitor, HomeLogType.Pass, args[3].AsLong()));
        }
        Client.EventMgr.SendEvent(EventEnum.Home_ChangeByFriend, visitor, kind);
    }
}
