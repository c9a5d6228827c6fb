/*
 * Holds the player's state at one altar: free calls, counters, prices and whether each kind of
 * call is possible. GetFreeState loads the state, and FreeCall, Call_1, Call_10 and Call_100 all
 * go through Call, which sends a request only if the condition holds. Their replies are applied
 * here, with TakeIn doing the shared part for paid calls, before the caller gets the items. Update
 * passes the availability of a free call on to the notify mark.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>One altar as it stands for the player. The server makes every draw.</summary>
public class AltarInfo
{
    private readonly string funcName, freeCallKey;

    public AltarData Data { get; }
    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.Altar.NotifyMark);

    /// <summary>0 for never.</summary>
    public long LastFreeTime { get; private set; }

    /// <summary>Single calls towards the guarantee of ten.</summary>
    public int TotalCallCount_1 { get; private set; }

    /// <summary>The next ten-call is the day's first, which has a price of its own.</summary>
    public bool IsDailyFirstCall_10
    {
        // Stored the other way round: the day's value records that the ten-call was made, so a new
        // day without a value counts as first again.
        get => !Client.System.DailyValue[$"Altar_{Data.ID}_Call_10"].OptBool();
        private set => Client.System.DailyValue[$"Altar_{Data.ID}_Call_10"] = !value;
    }

    public int TodayFreeCalled
    {
        get => Client.System.DailyValue[freeCallKey].OptInt();
        private set => Client.System.DailyValue[freeCallKey] = value;
    }

    /// <summary>
    /// Whether this altar has free calls in principle; CanFreeCall tells whether one can be made
    /// now.
    /// </summary>
    public bool HasFreeChance => IsUnlocked && (Data.FreeLimit > 0 || Data.FreeCD > 0);
    /// <summary>
    /// Without a daily limit the result is 1 if there is a cooldown and 0 if there is none. With a
    /// limit of 3 and 2 calls made it is 1.
    /// </summary>
    public int RemainFreeTimes => Data.FreeLimit == 0 ? Math.Sign(Data.FreeCD) : Math.Max(0, Data.FreeLimit - TodayFreeCalled);
    /// <summary>
    /// Seconds until the next free call: last call at 1000, cooldown 600, now 1300 gives 300. It is
    /// also 0 when no calls remain, so 0 alone does not mean that one is available.
    /// </summary>
    public long FreeCDTime => RemainFreeTimes <= 0 || LastFreeTime == 0 ? 0 : Math.Max(0, LastFreeTime + Data.FreeCD - Client.System.NowTimeStamp);

    /// <summary>The hundred-call takes the place of the free ones.</summary>
    public bool CanFreeCall => IsUnlocked && RemainFreeTimes > 0 && !IsOpenCall100 && FreeCDTime < 1;
    public bool IsOpenCall100 => Data.ID == AltarData.OrdinaryID && Client.Me.Level.NowLevel >= Client.System.GetMiscValue<int>("Altar.HundredRequireLevel");

    /// <summary>
    /// Altars other than the top one are open here, and for that one either the level or the VIP
    /// level is enough.
    /// </summary>
    public bool IsOpenTopCall => Data.ID != AltarData.TopID || Client.Me.Level.NowLevel >= Client.System.GetMiscValue<int>("Altar.TopCallRequireLevel")
        || Client.Me.VIPLevel >= Client.System.GetMiscValue<int>("Altar.TopCallRequireVIPLevel");

    /// <summary>What the next ten-call costs.</summary>
    public int Call_10_Cost => IsDailyFirstCall_10 ? Data.DailyFirstCall_10_Cost : Data.Call_10.GetDiscountCost();
    public bool CanCall_1 => CanPay(Data.Call_1.GetDiscountCost());
    public bool CanCall_10 => CanPay(Call_10_Cost);
    public bool CanCall_100 => CanPay(Data.Call_100.GetDiscountCost());

    private bool IsUnlocked => GetFunc() is { Unlocked: true };

    public AltarInfo(AltarData data)
    {
        Data = data;
        funcName = $"Altar.{data.ID}";
        freeCallKey = $"Altar_{data.ID}_FreeCall";
        // A cooldown runs out without any event, so the mark has to be checked by timer.
        Client.Timer.AddUpdateTimer(2, Update);
    }

    /// <summary>
    /// Compares references, which works because each row takes its altar from the same module that
    /// holds this object.
    /// </summary>
    private IEnumerable<AltarItemData> Rows => Client.Altar.GetAltarItemEnumrator().Where(row => row.Altar == this);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc(funcName);

    /// <summary>What it can give: heroes, soul stones and everything else, the best first.</summary>
    public List<ItemData>[] GetDisplayItemList()
    {
        // One item may stand in several rows, for example with different amounts, but is displayed
        // once.
        var items = Rows.Select(row => row.Item).Distinct().ToList();
        return
        [
            [.. RewardHero.BestFirst(items)],
            items.FindAll(item => item.ItemType == ItemType.SoulStone),
            [
                .. items.Where(item => item.ItemType is not (ItemType.RewardHero or ItemType.SoulStone))
                    .OrderByDescending(item => (item.Grade, item.ItemType, item.SellingPrice, -item.ID)),
            ],
        ];
    }

    public void GetFreeState(Action<bool>? onDone) => Client.DataPack.Request("Altar", "GetFreeState", [Data.ID], reply =>
    {
        LastFreeTime = reply[0].AsLong();
        TodayFreeCalled = reply[1].AsInt();
        TotalCallCount_1 = reply[2].AsInt();
        // A reply without this value counts as the first ten-call still being due.
        IsDailyFirstCall_10 = reply[5].OptBool(true);
        Update();
    }, onDone);

    /// <summary>
    /// Does not use TakeIn, as nothing is paid and the reply is laid out differently: it starts
    /// with the time and count of free calls instead of a balance. The single item is wrapped in an
    /// array because the bag takes a list.
    /// </summary>
    public void FreeCall(Action<bool, List<RewardItemInfo>?>? onDone) => Call("FreeCall", CanFreeCall, reply =>
    {
        LastFreeTime = reply[0].AsLong();
        TodayFreeCalled = reply[1].AsInt();
        TotalCallCount_1 = reply[4].OptInt();
        var lines = Client.Bag.TakeIn(new JArray { reply[2] }, reply[3]);
        Client.EventMgr.SendEvent(EventEnum.Altar_FreeCall, Data.ID, 1);
        Client.EventMgr.SendEvent(EventEnum.Task_AltarCall);
        Update();
        return lines;
    }, onDone);

    /// <summary>
    /// The reply holds the balance, the drawn item, a value for the bag, the counter and the score.
    /// Call_10 and Call_100 have their score one place earlier, so the indexes cannot be shared.
    /// </summary>
    public void Call_1(Action<bool, List<RewardItemInfo>?>? onDone) => Call("Call_1", CanCall_1, reply =>
    {
        TotalCallCount_1 = reply[3].OptInt();
        return TakeIn(reply, new JArray { reply[1] }, reply[4], EventEnum.Altar_Call_1, 1);
    }, onDone);

    public void Call_10(Action<bool, List<RewardItemInfo>?>? onDone) => Call("Call_10", CanCall_10, reply =>
    {
        IsDailyFirstCall_10 = reply[4].OptBool(true);
        return TakeIn(reply, reply[1], reply[3], EventEnum.Altar_Call_10, 10);
    }, onDone);

    /// <summary>For tasks it counts as a ten-call.</summary>
    public void Call_100(Action<bool, List<RewardItemInfo>?>? onDone) =>
        Call("Call_100", CanCall_100, reply => TakeIn(reply, reply[1], reply[3], EventEnum.Altar_Call_10, 10), onDone);

    /// <summary>
    /// isPossible is worked out by the caller before anything is sent. If it is false, onDone gets
    /// false and null at once; otherwise it gets the list that apply made from the reply.
    /// </summary>
    private void Call(string action, bool isPossible, Func<Reply, List<RewardItemInfo>> apply, Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (isPossible) Client.DataPack.RequestValue("Altar", action, [Data.ID], apply, onDone);
        else onDone?.Invoke(false, null);
    }

    /// <summary>
    /// Balance, items and score are set before the event goes out, so listeners already see the new
    /// state. A reply without a score leaves the old one.
    /// </summary>
    private List<RewardItemInfo> TakeIn(Reply reply, JToken drawn, JToken score, EventEnum news, int calls)
    {
        Data.Currency.SetBalance(reply[0]);
        var lines = Client.Bag.TakeIn(drawn, reply[2]);
        if (score.GetInt() is { } amount) Client.Me.Score.SetAmount(amount, null);
        Client.EventMgr.SendEvent(news, Data.ID, calls);
        return lines;
    }

    /// <summary>
    /// An amount equal to the cost is enough, but a locked altar can never be paid.
    /// </summary>
    private bool CanPay(int cost) => IsUnlocked && Data.Currency.NowAmount >= cost;

    private void Update()
    {
        // While the altar system as a whole is locked, the mark is left as it is.
        if (Client.Altar.GetFunc() is { Unlocked: true }) NotifyMark.ChangeNotify(CanFreeCall);
    }
}
