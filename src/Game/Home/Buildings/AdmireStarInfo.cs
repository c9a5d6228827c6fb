/*
 * Keeps the chests that wait on a home's terrace and sends the requests to fill, open and speed
 * them up. The terrace builds its places once, and InitInfo fills them from the server's data.
 * From then on a place changes its own state when a reply arrives, and then sends events. What
 * depends on the clock or the terrace's level is worked out at each reading, so nothing here has
 * to tick.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>The terrace, on which chests wait until they open. Friends shorten the wait.</summary>
public class AdmireStarInfo : BaseBuildingInfo
{
    /// <summary>
    /// A place's index is its ID, and locked places are in the list too. InitInfo refills the same
    /// objects and does not replace them.
    /// </summary>
    public List<HomeChestFieldInfo> HomeChestList { get; }

    public AdmireStarData LevelData => Client.Home.AdmireStarData[Level];
    public override int MaxLevel => Client.Home.AdmireStarData.Count - 1;

    public static int Max_Accelerate => Client.System.GetMiscValue<int>("Home.MaxAccelerateFriendNum");
    public static int HelpSpeedCount => HomeToday.Count("AccelerateNum");
    public static List<string> AccelerateFriends => HomeToday.Players("AccelerateFriends");

    /// <summary>
    /// A locked place is left out here because its own IsNotify doesn't look at the lock.
    /// </summary>
    protected override bool HasWork => HomeChestList.Exists(place => place.IsUnLock && place.IsNotify);

    public AdmireStarInfo(HomeInfo home) : base(home, 2, "AdmireStar", "FinishAdmireStarUp") =>
        HomeChestList = [.. Enumerable.Range(0, Client.Home.MaxHomeChest).Select(index => new HomeChestFieldInfo(index, this))];

    protected override HomeBuildingLvlData RowOf(int level) => Client.Home.AdmireStarData[level];

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Level = json["level"].OptInt(1);
        foreach (var place in HomeChestList) place.InitInfo(json["Chest"].OptObject()[$"{place.ID}"].OptObject());
    }

    protected override void OnSuccess()
    {
        base.OnSuccess();
        Client.EventMgr.SendEvent(EventEnum.AdmireStar_LevelUp);
    }
}

/// <summary>A place on the terrace and the chest in it.</summary>
public class HomeChestFieldInfo(int id, AdmireStarInfo terrace)
{
    public int ID => id;
    public AdmireStarInfo Terrace => terrace;
    public ChestData? Chest { get; private set; }
    public long StartTime { get; private set; }

    /// <summary>Seconds that friends have taken off the wait.</summary>
    public long Accelerate { get; private set; }

    public bool IsMy => terrace.IsMy;
    public bool HasChest => Chest is not null;
    /// <summary>
    /// IDs start at 0: with a chestFieldNum of 3, the places 0, 1 and 2 are open.
    /// </summary>
    public bool IsUnLock => id < terrace.LevelData.chestFieldNum;
    /// <summary>
    /// Takes the first row that opens this place, so the rows must come in rising order. 0 means
    /// that no level opens it.
    /// </summary>
    public int NeedLvl => Client.Home.AdmireStarData.Values.FirstOrDefault(row => row.chestFieldNum > id)?.Level ?? 0;
    /// <summary>
    /// Started at 1000 with an UnlockTime of 3600 and 600 taken off, a chest has 2000 seconds left
    /// at 2000. It stays at 0 once the time is over.
    /// </summary>
    public int LeftOpenSeconds => Chest is null ? 0 : (int)Math.Max(0, StartTime + Chest.UnlockTime - Accelerate - Client.System.NowTimeStamp);
    public string OpenTimeDesc => !HasChest ? "" : LeftOpenSeconds < 1 ? "解锁完毕" : CommonUtil.GetFullFormatTime(LeftOpenSeconds);

    /// <summary>In single precision, as the server has it.</summary>
    public int OpenNowCost => Chest is null ? 0 : (int)MathF.Ceiling((float)LeftOpenSeconds / Chest.UnlockTime * Chest.Cost);
    public bool IsNotify => HasChest ? LeftOpenSeconds < 1 : Client.Chest.IsChestNotify;

    public void InitInfo(JObject json)
    {
        Chest = Client.Chest.GetChest(json["ChestID"].OptInt());
        StartTime = json["StartTime"].OptLong();
        Accelerate = json["Accelerate"].OptLong();
    }

    /// <summary>
    /// Accelerate isn't touched here; it is 0 already because TakeIn cleared it with the last
    /// chest.
    /// </summary>
    public void PutIn(ChestData chest, Action<bool>? onDone) => Client.DataPack.Request("Home", "PutInChest", [id, chest.ID], reply =>
    {
        chest.Item.SetAmount(reply[0].AsInt(), null);
        Chest = chest;
        StartTime = reply[1].AsLong();
        Client.EventMgr.SendEvent(EventEnum.Home_Chest_PutIn, id, chest.ID);
    }, onDone);

    public void Open(ChestOpened onDone) => Unpack("OpenChest", onDone, (_, reply) =>
    {
        var rewards = TakeIn(reply[0], reply[1], reply[2]);
        foreach (var news in new[] { EventEnum.Home_Chest_Open, EventEnum.Chest_Open, EventEnum.Task_ChestCall }) Client.EventMgr.SendEvent(news, id, 0);
        return rewards;
    });

    /// <summary>
    /// The price is what the balance really lost, not OpenNowCost: from 50 to 38 makes 12. It is
    /// taken before TakeIn, so that rewards can't distort it.
    /// </summary>
    public void OpenNow(ChestOpened onDone) => Unpack("OpenChestNow", onDone, (chest, reply) =>
    {
        int before = chest.Currency.NowAmount;
        chest.Currency.SetBalance(reply[0]);
        int spent = before - chest.Currency.NowAmount;
        var rewards = TakeIn(reply[1], reply[2], reply[3]);
        Client.EventMgr.SendEvent(EventEnum.Home_Chest_OpenNow, id, chest.ID, spent);
        Client.EventMgr.SendEvent(EventEnum.Chest_OpenNow, id, chest.ID, spent);
        Client.EventMgr.SendEvent(EventEnum.Task_ChestCall, id, chest.ID);
        return rewards;
    });

    public void AccelerateFriend(Action<bool, List<ItemAmount>?> onDone) =>
        Client.DataPack.RequestValue("Home", "AccelerateFriend", [terrace.Home.playerID, id], reply =>
        {
            var thanks = terrace.Home.TakeThanks(HomeLogType.ChestSpeed, Client.System.NowTimeStamp, reply[0], reply[1]);
            // HelpSpeedCount and AccelerateFriends read these same two keys, so the names must
            // stay alike.
            HomeToday.Set("AccelerateNum", AdmireStarInfo.HelpSpeedCount + 1);
            HomeToday.Note("AccelerateFriends", terrace.Home.playerID);
            Accelerate += Client.System.GetMiscValue<long>("Home.AdmireStarAddTime");
            Client.EventMgr.SendEvent(EventEnum.Home_SpeedUp_Friend_Chest, terrace.Home.playerID, id, Chest?.ID ?? 0);
            return thanks;
        }, onDone);

    /// <summary>
    /// The chest is held from before the request, since TakeIn clears the field before the events
    /// need its ID. An empty place sends nothing and never calls onDone; a failure hands it two
    /// empty lists.
    /// </summary>
    private void Unpack(string action, ChestOpened onDone, Func<ChestData, Reply, List<RewardItemInfo>> apply)
    {
        if (Chest is not { } chest) return;
        Client.DataPack.RequestValue("Home", action, [id], reply => apply(chest, reply),
            (success, rewards) => onDone(success, rewards ?? [], success ? [.. Client.Bag.GetCache()] : []));
    }

    private List<RewardItemInfo> TakeIn(JToken lines, JToken amounts, JToken cache)
    {
        var rewards = Client.Bag.TakeIn(lines, amounts);
        Client.Bag.ApplyBagCache(cache.GetArray());
        Chest = null;
        StartTime = 0;
        Accelerate = 0;
        return rewards;
    }
}
