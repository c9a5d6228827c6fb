/*
 * Describes a gift package, tells whether it can be bought now, and carries out the purchase. The
 * constructor reads it from JSON and ToJson writes the same keys back. Buy takes one of two ways:
 * money goes through Prices.Pay and then fetches the goods by GetPackageReward, while a currency
 * in the game is settled in one request. Both ways end in HasBuyTimes, whose setter renews the
 * notify mark that Read also puts out.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.UI;

/// <summary>For whom a limit counts: the player, his day, the whole server.</summary>
public enum MallPackageType { Normal, Daily, Server }

public enum MallPackageStatus { Normal, TimeLimit, HotSale, Recommend }

/// <summary>A gift package.</summary>
public class MallPackageItemInfo : IVersioned
{
    /// <summary>
    /// Unused for a daily package, whose count lives in Client.System.DailyValue under its ID.
    /// </summary>
    private int _HasBuyTimes;

    /// <summary>It is new to the player and can be had.</summary>
    public NotifyMark NotifyMark { get; }
    public int ID { get; }
    public int Version { get; }
    public int Sort { get; }
    public string Name { get; }
    public string Desc { get; }
    public MallPackageStatus Status { get; }
    public MallPackageType Type { get; }
    public SpriteData Icon { get; }
    public long TimeBegin { get; }

    /// <summary>0 for none, as with the limit.</summary>
    public long TimeEnd { get; }
    public int TotalBuyTimes { get; }

    /// <summary>Tenths of the full price that this one is.</summary>
    public int Discount { get; }
    public int NeedVip { get; }
    public List<ItemAmount> Items { get; }
    public ItemAmount Currency { get; }
    public DownloadTexture AdvPic { get; }
    public bool IsRead { get; private set; }

    public int HasBuyTimes
    {
        get => Type == MallPackageType.Daily ? Client.System.DailyValue[$"Package_{ID}"].OptInt() : _HasBuyTimes;
        set
        {
            if (Type == MallPackageType.Daily) Client.System.DailyValue[$"Package_{ID}"] = value;
            else _HasBuyTimes = value;
            CheckNotify();
        }
    }

    /// <summary>
    /// Orders are looked up by type and price, not by package, so two packages at the same price
    /// get the same order.
    /// </summary>
    public PayOrderData? OrderData => IsRMB ? Client.IAP.GetOrderByTypeAndPrice(OrderType.MallPackage, Currency.Amount)?.Data : null;
    public bool IsNotLimited => TotalBuyTimes == 0;
    /// <summary>
    /// With TotalBuyTimes 3 it is sold out from the third purchase on; with 0 it never is.
    /// </summary>
    public bool IsSoldOut => !IsNotLimited && HasBuyTimes >= TotalBuyTimes;
    public bool IsRMB => Currency.IsMoney();
    public bool IsForever => TimeEnd == 0;
    public bool CanBuy => GetBuyState() == MallBuyState.CanBuy;

    /// <summary>A daily one stays in sight when it is sold out, since it comes back.</summary>
    public bool IsShow => TimeBegin < Now && (IsForever || Now < TimeEnd) && (Type == MallPackageType.Daily || !IsSoldOut);

    private static long Now => Client.System.NowTimeStamp;

    public MallPackageItemInfo(JObject json)
    {
        ID = json["ID"].AsInt();
        Version = json["Version"].OptInt();
        Sort = json["Sort"].AsInt();
        Name = json["Name"].AsString();
        Desc = json["Description"].OptString();
        Icon = Client.Icon.Item(json["Icon"].AsInt());
        Status = json["Status"].OptEnum(MallPackageStatus.Normal);
        Type = json["LimitType"].OptEnum(MallPackageType.Normal);
        TimeBegin = json["StartTime"].AsLong();
        TimeEnd = json["EndTime"].AsLong();
        TotalBuyTimes = json["TotalBuyTimes"].AsInt();
        Discount = json["Discount"].AsInt();
        NeedVip = json["VipLevel"].AsInt();
        Items = json["Items"].AsArray().ToList(item => new ItemAmount(item.AsArray()));
        Currency = new ItemAmount(json["CurrencyID"].AsInt(), json["CurrencyAmount"].AsInt());
        AdvPic = ActivityInfoBase.PictureOf(json["AdvURL"]);
        IsRead = json["IsRead"].OptBool();
        // Marks the items' ways to get them, so that they can point to a package.
        foreach (var item in Items) item.Data?.GetWayInfo.DroppedInMallPackage = true;
        NotifyMark = NotifyMark.Under(Client.Mall.MallPackageNotifyMark);
        // Has to stay last: it needs the mark, and reads IsRead, the type, the ID and the limit.
        CheckNotify();
    }

    /// <summary>
    /// A key changed here must change in the constructor too. The bought count is left out, as it
    /// comes from the server through UpdateBuyTimes.
    /// </summary>
    public JObject ToJson() => new()
    {
        ["ID"] = ID,
        ["Version"] = Version,
        ["Name"] = Name,
        ["Description"] = Desc,
        ["Icon"] = Icon.ID,
        ["Status"] = (int)Status,
        ["LimitType"] = (int)Type,
        ["Sort"] = Sort,
        ["StartTime"] = TimeBegin,
        ["EndTime"] = TimeEnd,
        ["TotalBuyTimes"] = TotalBuyTimes,
        ["Discount"] = Discount,
        ["VipLevel"] = NeedVip,
        ["Items"] = JArray.From(Items, item => item.ToArray()),
        ["CurrencyID"] = Currency.Data?.ID ?? 0,
        ["CurrencyAmount"] = Currency.Amount,
        ["AdvURL"] = AdvPic.URL,
        ["IsRead"] = IsRead,
    };

    /// <summary>
    /// Ask IsForever first: without an end, TimeEnd is 0 and the result is far below zero.
    /// </summary>
    public long LeftTime() => TimeEnd - Now;

    public void Read()
    {
        if (IsRead) return;
        IsRead = true;
        CheckNotify();
        // IsRead is part of ToJson, so the index is saved as soon as it changes.
        Client.Mall.MallPackage.SaveIndex();
    }

    /// <summary>
    /// The first hindrance found is the one reported. A package that is sold out and also above the
    /// player's VIP level says SoldOut, so no one is sent to raise his level for nothing.
    /// </summary>
    public MallBuyState GetBuyState()
    {
        if (IsSoldOut) return MallBuyState.SoldOut;
        if (IsRMB && !Currency.IsPayEnabled()) return MallBuyState.PayNotEnabled;
        // One payment at a time, whichever package it is for.
        if (IsRMB && Prices.IsPaying) return MallBuyState.IsPaying;
        if (!IsRMB && !Currency.IsOwned()) return MallBuyState.NoCurrency;
        // Both ends count as inside here, while IsShow leaves them out.
        if (!IsForever && (Now < TimeBegin || Now > TimeEnd)) return MallBuyState.OutDate;
        if (Client.Me.VIPLevel < NeedVip) return MallBuyState.NeedVipLevel;
        // Asked last, so the player is told to make room only when nothing else stands in the way.
        return Client.Bag.IsBagRoomsEnough(Items) ? MallBuyState.CanBuy : MallBuyState.NeedBagRoom;
    }

    /// <param name="onDone">Success without lines: it is paid but hasn't come yet. Not called when the server refuses a price in a currency.</param>
    public void Buy(Action<bool, List<RewardItemInfo>?> onDone)
    {
        if (!CanBuy) onDone(false, null);
        else if (IsRMB) Prices.Pay("Mall", "RequestPackageOrder", [ID], "[Client] MallPackage OrderID={0} Not Found!", OnPaid);
        else Client.DataPack.Request("Mall", "BuyPackage", [ID], OnBought);

        void OnPaid(bool isPaid)
        {
            // The fetch's own success flag is dropped, because the money is spent either way and
            // the purchase must not be reported as failed.
            if (isPaid) Client.Mall.MallPackage.GetPackageReward((_, lines) => onDone(true, lines));
            else onDone(false, null);
        }

        void OnBought(Reply reply)
        {
            // The reply holds the new balance, the items for the bag and the bought count, in this
            // order. The lines are made from the package's own items.
            Currency.Data?.SetBalance(reply[0]);
            List<RewardItemInfo> lines = [.. Items.Select(item => new RewardItemInfo(item))];
            Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
            HasBuyTimes = reply[2].AsInt();
            onDone(true, lines);
        }
    }

    private void CheckNotify() => NotifyMark.ChangeNotify(!IsRead && !IsSoldOut);
}
