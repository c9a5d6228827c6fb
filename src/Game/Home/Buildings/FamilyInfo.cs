/*
 * Adds to the main house what concerns the mansion as a whole: the owner's notice, the log of
 * deeds and the sweeping. GetSweepState picks the rules for the owner or for a visitor, and
 * ClearMySelf and ClearFriend send nothing unless it answers CanDo. Cleanliness itself lives in
 * HomeInfo and the day's counts in HomeToday, so a reply has to be written to both before the
 * event goes out.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum OperateState { CanDo, ItemNotEnough, AlreadyDo, CountNotEnough, ByDoMax, AlreadyMax }

/// <summary>The main house, with what belongs to the whole mansion: notice, log and sweeping.</summary>
public class FamilyInfo(HomeInfo home) : BaseBuildingInfo(home, 1, "UpgradeFamily", "FinishFamilyUp")
{
    private const int Spotless = 100;

    public string Message { get => field.Length > 0 ? field : "还没有留言"; private set; } = "";

    /// <summary>The oldest first.</summary>
    public List<HomeLog> HomeLogs { get; private set; } = [];

    public FamilyData LevelData => Client.Home.FamilyDatas[Level];
    /// <summary>
    /// Levels start at 1 here, so the number of rows is also the highest level. The pond and the
    /// tree start at 0 and take one off.
    /// </summary>
    public override int MaxLevel => Client.Home.FamilyDatas.Count;
    public int Cleaness => Home.CleanValue;

    public static int VisitorCount => HomeToday.Players("VisitorNum").Count;
    public static List<string> ClearFriends => HomeToday.Players("CleanedFriends");
    public static int SweepCount => HomeToday.Count("CleanedByMyselfNum");
    public static int HelpSweepCount => HomeToday.Count("CleanedByFriendNum");

    /// <summary>The price of today's next own sweep; null when they are used up. The table's last row only marks that end.</summary>
    public ItemAmount? ItemCost => SweepCount + 1 < Client.Home.CleanCosts.Count ? Client.Home.CleanCosts[SweepCount + 1].Item : null;
    public bool IsSweepCost => ItemCost is { Amount: > 0 };

    public OperateState GetSweepState => IsMy ? OwnSweepState : FriendSweepState;

    private OperateState OwnSweepState =>
        ItemCost is not { } cost ? OperateState.ByDoMax
        : Cleaness >= Spotless ? OperateState.AlreadyMax
        : cost.IsHeld() ? OperateState.CanDo : OperateState.ItemNotEnough;

    private OperateState FriendSweepState =>
        Cleaness >= Spotless ? OperateState.AlreadyMax
        : HelpSweepCount > ModHome.MaxHelpClear ? OperateState.ByDoMax
        : ClearFriends.Contains(Home.playerID) ? OperateState.AlreadyDo : OperateState.CanDo;

    protected override bool HasWork => false;

    protected override HomeBuildingLvlData RowOf(int level) => Client.Home.FamilyDatas[level];

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Level = json["Level"].OptInt(1);
        Message = json["Notice"].OptString();
        HomeLogs = json["Logs"].OptArray().ToList(line => new HomeLog(line.OptObject()));
    }

    /// <summary>
    /// Needs the instance, as the text for ByDoMax depends on whose house it is and the item's name
    /// on today's price.
    /// </summary>
    public string GetTipByState(OperateState state) => state switch
    {
        OperateState.CanDo => "",
        OperateState.ItemNotEnough => $"{ItemCost?.Data?.Name}数量不足",
        OperateState.AlreadyDo => "已经为他清扫过了",
        OperateState.CountNotEnough => "今日清扫次数不足",
        OperateState.ByDoMax => IsMy ? "今日清扫次数已达上限" : "好友今日被清扫已达上限",
        OperateState.AlreadyMax => "已达最大清洁度",
        _ => "未知错误",
    };

    /// <param name="onDone">With the rise in cleanliness.</param>
    public void ClearMySelf(Action<bool, int> onDone)
    {
        if (GetSweepState != OperateState.CanDo)
        {
            onDone(false, 0);
            return;
        }
        Client.DataPack.RequestValue("Home", "ClearMySelf", [], reply =>
        {
            // Must be read before SyncClean replaces the values it is computed from. If it was 60
            // and the reply says 85, onDone gets 25.
            int before = Cleaness;
            Home.SyncClean(reply[0].AsInt(), reply[1].AsLong());
            // The server's count replaces the local one and so moves ItemCost on to the next row.
            HomeToday.Set("CleanedByMyselfNum", reply[2].AsInt());
            Client.Bag.ApplyItemAmount(reply[3].GetArray());
            Client.EventMgr.SendEvent(EventEnum.Home_Clean_Self);
            return reply[0].AsInt() - before;
        }, onDone);
    }

    public void ClearFriend(Action<bool, List<ItemAmount>?> onDone)
    {
        if (GetSweepState != OperateState.CanDo)
        {
            onDone(false, null);
            return;
        }
        Client.DataPack.RequestValue("Home", "ClearFriend", [Home.playerID], reply =>
        {
            var thanks = Home.TakeThanks(HomeLogType.Sweep, reply[1].AsLong(), reply[2], reply[3]);
            Home.SyncClean(reply[0].AsInt(), reply[1].AsLong());
            // Enters the friend in the list that FriendSweepState checks, before listeners of the
            // event can ask for the state again.
            HomeToday.Note("CleanedFriends", Home.playerID);
            Client.EventMgr.SendEvent(EventEnum.Home_Clean_Friend, Home.playerID);
            return thanks;
        }, onDone);
    }

    /// <summary>
    /// Message changes when the reply comes, not on sending. A text of blanks is trimmed to
    /// nothing, and Message then shows its placeholder.
    /// </summary>
    public void SetNotice(string text, Action<bool>? onDone) => Client.DataPack.Request("Home", "SetNotice", [text], _ => Message = text.Trim(), onDone);
}
