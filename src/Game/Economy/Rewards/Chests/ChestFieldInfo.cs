/*
 * Keeps one slot's state and sends its requests: refresh, put in, open after the wait, or open at
 * once for a price. Their replies end in Hold, which replaces the chest and its start time
 * together and redraws the dot. Chest, time left and price are worked out from these two at each
 * read. A timer calls Update as well, because a chest becomes ready without any reply.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <param name="overflow">All that waits outside the bags for want of room.</param>
public delegate void ChestOpened(bool success, List<RewardItemInfo> rewards, List<ItemAmount> overflow);

/// <summary>A slot and the chest that waits in it.</summary>
public class ChestFieldInfo
{
    public ChestFieldData Data { get; }
    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.Chest.NotifyMark);

    /// <summary>When the chest was put in; 0 for an empty slot.</summary>
    public long StartTime { get; private set; }
    public int ChestID { get; private set; }

    /// <summary>
    /// An ID that ChestDic does not know gives null too, so such a slot counts as empty.
    /// </summary>
    public ChestData? Chest => StartTime > 0 ? Client.Chest.GetChest(ChestID) : null;
    public bool HasChest => Chest is not null;
    public bool Unlocked => Data.Unlocked;
    /// <summary>
    /// Put in at 1000 with an UnlockTime of 600, a chest has 150 left at 1450. An empty slot gives
    /// 0 as well, so 0 means ready only together with HasChest.
    /// </summary>
    public int LeftOpenSeconds => Chest is { } chest ? (int)Math.Max(0, StartTime + chest.UnlockTime - Client.System.NowTimeStamp) : 0;
    public string OpenTimeDesc => !HasChest ? "" : LeftOpenSeconds < 1 ? "解锁完毕" : CommonUtil.GetFullFormatTime(LeftOpenSeconds);

    /// <summary>In single precision, as the server has it.</summary>
    public int OpenNowCost => Chest is { } chest ? (int)MathF.Ceiling((float)LeftOpenSeconds / chest.UnlockTime * chest.Cost) : 0;
    /// <summary>
    /// A filled slot calls when its wait is over, an empty one when the player owns a chest to put
    /// in.
    /// </summary>
    public bool IsNotify => HasChest ? LeftOpenSeconds < 1 : Client.Chest.IsChestNotify;

    public ChestFieldInfo(ChestFieldData data)
    {
        Data = data;
        Client.Timer.AddUpdateTimer(2, Update);
    }

    public void Refresh(Action<bool>? onDone) =>
        Client.DataPack.Request("Chest", "Refresh", [Data.ID], reply => Hold(reply[0]["ChestID"].OptInt(), reply[0]["StartTime"].OptLong()), onDone);

    public void PutIn(int chestId, Action<bool>? onDone) => Client.DataPack.Request("Chest", "PutIn", [Data.ID, chestId], reply =>
    {
        // The reply brings the new amount in the bag and then the start time; neither is worked
        // out here.
        Client.Chest.GetChest(chestId)?.Item.SetAmount(reply[0].AsInt(), null);
        Hold(chestId, reply[1].AsLong());
        Client.EventMgr.SendEvent(EventEnum.Chest_PutIn, Data.ID, chestId);
    }, onDone);

    public void Open(ChestOpened? onDone) => Unpack("Open", onDone, (chest, reply) =>
    {
        var rewards = TakeIn(reply[0], reply[1], reply[2]);
        Client.EventMgr.SendEvent(EventEnum.Chest_Open, Data.ID, chest.ID);
        return rewards;
    });

    public void OpenNow(ChestOpened? onDone) => Unpack("OpenNow", onDone, (chest, reply) =>
    {
        // The reply holds the new balance and not the price, so the old one must be read first: 50
        // before and 45 after gives 5 spent.
        int before = chest.Currency.NowAmount;
        chest.Currency.SetBalance(reply[0]);
        int spent = before - chest.Currency.NowAmount;
        var rewards = TakeIn(reply[1], reply[2], reply[3]);
        Client.EventMgr.SendEvent(EventEnum.Chest_OpenNow, Data.ID, chest.ID, spent);
        return rewards;
    });

    /// <summary>Draws the slot's dot anew. It has none before the mansion's terrace is open.</summary>
    public void Update()
    {
        if (Unlocked && Client.Home.GetAdmirStarFunc() is { Unlocked: true }) NotifyMark.ChangeNotify(IsNotify);
    }

    private void Unpack(string action, ChestOpened? onDone, Func<ChestData, Reply, List<RewardItemInfo>> apply)
    {
        // The chest is kept from before the request, since TakeIn empties the slot and Chest is
        // null afterwards. For an empty slot nothing is sent and onDone is not called.
        if (Chest is not { } chest) return;
        Client.DataPack.RequestValue("Chest", action, [Data.ID], reply => apply(chest, reply), (success, rewards) =>
        {
            if (success) Client.EventMgr.SendEvent(EventEnum.Task_ChestCall, Data.ID, chest.ID);
            onDone?.Invoke(success, rewards ?? [], success ? [.. Client.Bag.GetCache()] : []);
        });
    }

    private List<RewardItemInfo> TakeIn(JToken lines, JToken amounts, JToken cache)
    {
        var rewards = Client.Bag.TakeIn(lines, amounts);
        Client.Bag.ApplyBagCache(cache.GetArray());
        Hold(0, 0);
        return rewards;
    }

    private void Hold(int chestId, long since)
    {
        ChestID = chestId;
        // Both values must be set before Update, which reads them through IsNotify.
        StartTime = since;
        Update();
    }
}
