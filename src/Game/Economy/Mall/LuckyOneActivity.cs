namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A prize that is sold in shares for money, and drawn among them when the last is gone.</summary>
public class LuckyOneActivity : ActivityInfoBase
{
    /// <summary>Shares sold to all, offered, and the player's own.</summary>
    public int NowCount { get; private set; }
    public int TotalCount { get; private set; }
    public int MyCount { get; private set; }
    public List<ItemAmount> Items { get; private set; } = [];

    /// <summary>In the server's words; empty before the first draw.</summary>
    public string LastLuckyPerson { get; private set; } = "";
    public PayOrderData? OrderData => Client.IAP.GetOrderByType(OrderType.LuckyOne)?.Data;
    public int LeftCount => TotalCount - NowCount;
    public bool CanBuy => GetBuyState() == MallBuyState.CanBuy;

    public override bool IsRead
    {
        get => Client.Setting.GetBool($"LuckyOneActivity_{ID}", false);
        set => Client.Setting.SetBool($"LuckyOneActivity_{ID}", value);
    }

    public LuckyOneActivity(JObject json)
    {
        Type = ActivityType.LuckyOne;
        Describe(json);
        RefreshInfo(json);
        NotifyMark.SetParentNotify(Client.Activity.GetNotifyMark(ShowType));
    }

    /// <param name="json">Null when no draw runs any more.</param>
    public void RefreshInfo(JObject? json)
    {
        _IsShow = json is not null;
        if (json is not null)
        {
            if (json["ID"].AsInt() != ID || json["Version"].AsInt() != Version) Describe(json);
            NowCount = json["NowCount"].OptInt();
            MyCount = json["MyCount"].OptInt();
        }
        CheckNotify();
    }

    public void Read()
    {
        if (IsRead) return;
        IsRead = true;
        CheckNotify();
    }

    public MallBuyState GetBuyState() => !IsBegin ? MallBuyState.OutDate : LeftCount > 0 ? MallBuyState.CanBuy : MallBuyState.SoldOut;

    public override string GetTimeDesc(ActivityTimeType type)
    {
        return EndTime == 0 ? $"{Green(StartTime)} 开始" : $"{Green(StartTime)} 至 {Green(EndTime)}";

        string Green(long time) => $"<color=#72FF83FF>{DateText(time, type)}</color>";
    }

    public void InitLuckyOneShop(Action<bool>? onDone) => Client.Mall.QueryLuckyOne(onDone);

    public void GetLuckyOneRank(Action<bool, List<IPlayerLeader>?> onDone) =>
        Client.DataPack.RequestValue("Mall", "GetLuckyOneRank", [], reply => MallRankInfo.ListOf(reply[0], MallType.One), onDone);

    /// <param name="onDone">Whether they were paid, and whether they have come.</param>
    public void BuyLuckyOne(int count, Action<bool, bool> onDone)
    {
        if (!CanBuy || count > LeftCount) onDone(false, false);
        else Prices.Pay("Mall", "RequestLuckyOneOrder", [ID, count], "[Client] MallLuckyOne OrderID={0} Not Found!", OnPaid);

        void OnPaid(bool isPaid)
        {
            if (isPaid) GetLuckyOneReward((_, gotReward) => onDone(true, gotReward));
            else onDone(false, false);
        }
    }

    /// <param name="onDone">Whether the server answered, and whether it knew of paid shares.</param>
    public void GetLuckyOneReward(Action<bool, bool>? onDone)
    {
        Client.IAP.VerifyOrder(null);
        Client.DataPack.RequestValue("Mall", "GetLuckyOneReward", [], TakeIn, onDone);
    }

    private bool TakeIn(Reply reply)
    {
        var (mine, sold, score) = (reply[0].AsInt(), reply[1].AsInt(), reply[2].AsInt());
        if ((mine, sold, score) == (0, 0, 0)) return false;
        // No more than before: they are the first of a new draw.
        if (OrderData is { } order) Client.EventMgr.SendEvent(EventEnum.System_ActivityPaied, order.ID, mine > MyCount ? mine - MyCount : mine);
        MyCount = mine;
        NowCount = sold;
        Client.Me.Score.SetAmount(score, null);
        Client.Bag.ApplyItemAmount(reply[3].GetArray());
        return true;
    }

    private void Describe(JObject json)
    {
        InitInfo(json);
        TotalCount = json["TotalCount"].AsInt();
        LastLuckyPerson = json["LuckyName"].OptString();
        Items = json["Reward"].AsArray().ToList(item => new ItemAmount(item.AsArray()));
        if (IsShow) Items.ForEach(item => item.Data?.GetWayInfo.DroppedActivityTasks.AddOnce(this));
        ExecLua();
    }
}
