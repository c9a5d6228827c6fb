/*
 * Runs the fate tree: a fixed set of slots in which an item is planted and then watered until it
 * has had enough. InitInfo fills the slots from the server's state, and AddFateTreeItem, WaterItem
 * and WaterFriendItem change them when a reply arrives. Whether watering is possible now is worked
 * out by NowWaterState from the day's record in HomeToday, which belongs to the player and not to
 * a tree, and the slots use that answer for their own marks.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The tree, on which items grow by being watered. The server mails what is grown and frees its slot.</summary>
public class FateTreeInfo : BaseBuildingInfo
{
    public enum WaterState { Can, CD, MyWaterMax, NeedItem, FriendWaterMax, FriendWatered }

    public List<FateTreeItemInfo> items { get; }

    public FateTreeData LevelData => Client.Home.FateTreeData[Level];
    /// <summary>
    /// Row 0 describes the tree before it is built, so the highest level is one less than the
    /// number of rows.
    /// </summary>
    public override int MaxLevel => Client.Home.FateTreeData.Count - 1;

    public static int MyTodayWaterNum => HomeToday.Count("WaterNum");
    public static long MyLastWaterTime => HomeToday.Time("LastWaterTime");
    public static List<string> WaterFriends => HomeToday.Players("WaterFriends");

    /// <summary>The price of the next own watering; null when the day's are used up.</summary>
    public static ItemAmount? WaterMyCost => Client.Home.WaterDatas.GetValueOrDefault(MyTodayWaterNum + 1)?.CostItem;

    /// <summary>
    /// The wait belongs to the watering just done, so its row is found by the count itself, not by
    /// the count plus one. With 600 to wait after a watering at 5000, 400 are left at 5200. A count
    /// without a row means no wait.
    /// </summary>
    public static long LeftCDTime =>
        Client.Home.WaterDatas.TryGetValue(MyTodayWaterNum, out var last) ? Math.Max(0, last.NextCD + MyLastWaterTime - Client.System.NowTimeStamp) : 0;

    public WaterState NowWaterState => IsMy ? OwnWaterState : FriendWaterState;

    /// <summary>
    /// The wait is checked before the day's limit, so after the last watering CD is shown until it
    /// runs out, and MyWaterMax from then on.
    /// </summary>
    private static WaterState OwnWaterState =>
        LeftCDTime > 0 ? WaterState.CD
        : WaterMyCost is not { } cost ? WaterState.MyWaterMax
        : cost.IsHeld() ? WaterState.Can : WaterState.NeedItem;

    /// <summary>
    /// A friend already watered is reported as such even when the daily number of friends is
    /// reached too.
    /// </summary>
    private WaterState FriendWaterState =>
        WaterFriends.Contains(Home.playerID) ? WaterState.FriendWatered
        : WaterFriends.Count < Client.System.GetMiscValue<int>("Home.MaxWaterFriendNum") ? WaterState.Can : WaterState.FriendWaterMax;

    protected override bool HasWork => items.Exists(slot => slot.IsNotify);

    /// <summary>
    /// Slots are made once for the greatest possible number, with IDs from 0. The tree's level
    /// decides through IsUnlock how many of them are open.
    /// </summary>
    public FateTreeInfo(HomeInfo home) : base(home, 4, "UpgradeFateTree", "FinishFateTreeUp") =>
        items = [.. Enumerable.Range(0, Client.System.GetMiscValue<int>("Home.FateTree.MaxWish")).Select(index => new FateTreeItemInfo(index, this))];

    protected override HomeBuildingLvlData RowOf(int level) => Client.Home.FateTreeData[level];

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Level = json["Level"].OptInt();
        // The server keys its entries by slot number written as text. The slot objects stay, so
        // whoever holds one sees the new state.
        foreach (var slot in items) slot.InitInfo(json["GrowItems"].OptObject()[$"{slot.ID}"].OptObject());
    }

    public static string GetTipByState(WaterState state) => state switch
    {
        WaterState.Can => "可以浇水",
        WaterState.CD => "浇水CD中",
        WaterState.MyWaterMax => "今日浇水次数已达最大",
        WaterState.NeedItem => $"需要物品{WaterMyCost?.Data?.Name}",
        WaterState.FriendWaterMax => "今日给好友浇水次数已达最大",
        WaterState.FriendWatered => "每日只能给每位好友浇一次水",
        _ => "",
    };

    /// <summary>
    /// The level is the one chosen for planting, from 1 to 5, as it picks the yield in a list that
    /// starts at level 1.
    /// </summary>
    public void AddFateTreeItem(int treeID, int itemID, int level, Action<bool>? onDone)
    {
        // An occupied slot ends the call silently: nothing is sent and onDone is not called.
        if (items[treeID].HaveItem) return;
        Client.DataPack.Request("Home", "GrowItem", [treeID, itemID, level], reply =>
        {
            items[treeID].Item = Client.Home.FateTreeItemData[itemID].GetItemAmountByLevel(level);
            // The need follows the planting level, not the tree's. WaterValue is left alone here,
            // as InitInfo sets it to 0 when it empties a slot.
            items[treeID].NeedWaterNum = Client.Home.FateTreeData[level].GrowValue;
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
        }, onDone);
    }

    public void WaterItem(FateTreeItemInfo slot, Action<bool>? onDone)
    {
        if (!IsMy) return;
        Client.DataPack.Request("Home", "WaterMyItem", [slot.ID], reply =>
        {
            slot.WaterValue++;
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
            // Count and time go together, because LeftCDTime finds the wait by the one and starts
            // it at the other. Both are in place before the event.
            HomeToday.Set("WaterNum", MyTodayWaterNum + 1);
            HomeToday.Set("LastWaterTime", reply[1].AsLong());
            Client.EventMgr.SendEvent(EventEnum.Home_Water_Tree, slot.ID);
        }, onDone);
    }

    public void WaterFriendItem(FateTreeItemInfo slot, Action<bool, List<ItemAmount>?> onDone) =>
        Client.DataPack.RequestValue("Home", "WaterFriendItem", [Home.playerID, slot.ID], reply =>
        {
            // The reply brings no time, so the log entry takes the client's clock. The player's
            // own count and wait are untouched by helping a friend.
            var thanks = Home.TakeThanks(HomeLogType.Watering, Client.System.NowTimeStamp, reply[0], reply[1]);
            slot.WaterValue++;
            HomeToday.Note("WaterFriends", Home.playerID);
            Client.EventMgr.SendEvent(EventEnum.Home_Water_Friend_Tree, Home.playerID, slot.ID);
            return thanks;
        }, onDone);
}

/// <summary>A slot of the tree.</summary>
public class FateTreeItemInfo(int id, FateTreeInfo tree)
{
    public int ID => id;
    public FateTreeInfo Tree => tree;

    /// <summary>What it will yield.</summary>
    public ItemAmount? Item { get; internal set; }
    public int WaterValue { get; internal set; }
    public int NeedWaterNum { get; internal set; }

    public bool HaveItem => Item is not null;
    /// <summary>
    /// IDs start at 0: a GridAmount of 3 opens slots 0, 1 and 2.
    /// </summary>
    public bool IsUnlock => id < tree.LevelData.GridAmount;
    /// <summary>
    /// Also true for an empty slot, where 0 meets 0, so ask HaveItem first, as the members below
    /// do.
    /// </summary>
    public bool IsGrown => WaterValue >= NeedWaterNum;
    public bool isCanWater => HaveItem && !IsGrown && tree.NowWaterState == FateTreeInfo.WaterState.Can;
    /// <summary>
    /// An open empty slot counts as work too, since something can be planted there.
    /// </summary>
    public bool IsNotify => tree.IsMy && (HaveItem ? IsGrown || isCanWater : IsUnlock);

    /// <summary>
    /// Without an item ID, or with one the item table doesn't know, the slot is emptied and both
    /// counts return to 0. A refresh thus clears a slot the server has freed.
    /// </summary>
    public void InitInfo(JObject json) =>
        (Item, WaterValue, NeedWaterNum) = json["ItemID"].GetInt() is { } itemID && Client.Item.Item(itemID) is { } item
            ? (new ItemAmount(item, json["Amount"].AsInt()), json["WaterNum"].AsInt(), json["NeedNum"].AsInt())
            : (null, 0, 0);
}
