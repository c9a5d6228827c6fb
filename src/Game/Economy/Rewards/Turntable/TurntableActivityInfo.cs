namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;

/// <summary>Whether spins are counted over the whole activity or by the day.</summary>
public enum TurntableLimitType { Normal, Daily }

public enum TurntableBuyState { SoldOut, NoCurrency, OutDate, PayNotEnabled, IsPaying, NeedVipLevel, CanBuy, None }

/// <summary>A wheel: its slots, the price of each spin, and how many spins each VIP level has.</summary>
public class TurntableActivityInfo : ActivityInfoBase
{
    private int _HasBuyTimes;

    public string Detail { get; }
    public TurntableLimitType LimitType { get; }
    public List<ItemAmount> CanGetItems { get; }
    public List<ItemAmount> BuyInfos { get; }
    public List<int> VipLimit { get; }

    public int HasBuyTimes
    {
        get => LimitType == TurntableLimitType.Daily ? Client.System.DailyValue["Turn"].OptInt() : _HasBuyTimes;
        set
        {
            if (LimitType == TurntableLimitType.Daily) Client.System.DailyValue["Turn"] = value;
            else _HasBuyTimes = value;
        }
    }

    public int MaxBuyTimes => BuyInfos.Count;
    public int NowMaxBuyTimes => VipLimit[Math.Min(Client.Me.VIPLevel, VipLimit.Count - 1)];
    public int RemainBuyTimes => NowMaxBuyTimes - HasBuyTimes;
    public bool IsSoldOut => HasBuyTimes >= MaxBuyTimes;
    public bool CanBuy => GetBuyState() == TurntableBuyState.CanBuy;

    /// <summary>The price of the next spin; the last one when all are used.</summary>
    public ItemAmount? NowBuyInfo => BuyInfos.ElementAtOrDefault(Math.Min(HasBuyTimes, MaxBuyTimes - 1));

    public TurntableActivityInfo(JObject json)
    {
        InitInfo(json);
        Type = ActivityType.Turntable;
        Detail = json["Description"].OptString();
        LimitType = json["LimitType"].OptEnum(TurntableLimitType.Normal);
        CanGetItems = json["Items"].AsArray().ToList(slot => new ItemAmount(slot.AsArray()));
        BuyInfos = json["Cost"].AsArray().ToList(price => new ItemAmount(price.AsArray()));
        VipLimit = [.. json["VipLimit"].AsString().Split(',').Select(limit => int.Parse(limit, CultureInfo.InvariantCulture))];
        if (IsShow) CanGetItems.ForEach(slot => slot.Data?.GetWayInfo.DroppedActivityTasks.AddOnce(this));
        ExecLua();
        NotifyMark.SetParentNotify(Client.Activity.GetNotifyMark(ShowType));
    }

    /// <summary>Another wheel takes its place.</summary>
    public void Stop() => CanGetItems.ForEach(slot => slot.Data?.GetWayInfo.DroppedActivityTasks.Remove(this));

    public TurntableBuyState GetBuyState()
    {
        if (NowBuyInfo is not { } price) return TurntableBuyState.None;
        if (IsSoldOut) return TurntableBuyState.SoldOut;
        if (price.IsMoney() && !price.IsPayEnabled()) return TurntableBuyState.PayNotEnabled;
        if (price.IsMoney() && Prices.IsPaying) return TurntableBuyState.IsPaying;
        if (!price.IsMoney() && !price.IsOwned()) return TurntableBuyState.NoCurrency;
        if (!IsForever && !IsBegin) return TurntableBuyState.OutDate;
        return RemainBuyTimes > 0 ? TurntableBuyState.CanBuy : TurntableBuyState.NeedVipLevel;
    }

    /// <summary>The first slot that shows a prize; -1 when none does.</summary>
    public int GetItemIndex(RewardItemInfo prize)
    {
        var drawn = prize.OriginItem ?? prize;
        return CanGetItems.FindIndex(slot => slot.Data == drawn.Data && slot.Amount == drawn.Amount);
    }

    /// <param name="onDone">Success without a prize: the spin is paid but hasn't been made yet.</param>
    public void Buy(Action<bool, RewardItemInfo?> onDone)
    {
        if (!CanBuy || NowBuyInfo is not { } price) onDone(false, null);
        else if (price.IsMoney()) Prices.Pay("Turn", "RequestOrder", [ID], "Turntable::RequestOrder order id = {0} not found!", OnPaid);
        else
            Client.DataPack.RequestValue("Turn", "Turn", [ID], reply =>
            {
                price.Data?.SetBalance(reply[0]);
                return TakeIn(reply[1], reply[2], reply[4]);
            }, onDone);

        void OnPaid(bool isPaid)
        {
            if (isPaid) GetReward((_, prize) => onDone(true, prize));
            else onDone(false, null);
        }
    }

    /// <summary>Has a spin made that was paid for with money; no prize when the server knows of none.</summary>
    public void GetReward(Action<bool, RewardItemInfo?> onDone)
    {
        Client.IAP.VerifyOrder(null);
        Client.DataPack.RequestValue("Turn", "GetReward", [], reply => reply[0] is JArray { Count: > 0 } ? TakeIn(reply[0], reply[1], reply[2]) : null,
            onDone);
    }

    private RewardItemInfo TakeIn(JToken prize, JToken amounts, JToken spins)
    {
        var line = Client.Bag.TakeIn(new JArray { prize }, amounts)[0];
        HasBuyTimes = spins.AsInt();
        Client.EventMgr.SendEvent(EventEnum.System_TurntableBuy, HasBuyTimes);
        return line;
    }
}
