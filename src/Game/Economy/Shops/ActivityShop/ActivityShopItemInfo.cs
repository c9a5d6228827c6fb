/*
 * Describes one slot of an event shop and carries out its purchase. The constructor reads a
 * positional array from the server; GetBuyState weighs limit, price, VIP level and bag room, and
 * Buy goes ahead only on CanBuy. A price in currency takes one request, whose reply brings
 * balance, items and count. A price in money goes through Prices.Pay and then Collect, which
 * fetches the goods and afterwards asks for the new count.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ActivityShopItemState { Normal, HotSale, Recommend, Rare }

public enum ActivityShopBuyState { SoldOut, NoCurrency, NeedVipLevel, CanBuy, PayNotEnabled, IsPaying, NeedBagRoom }

/// <summary>One of the goods of an event shop.</summary>
public class ActivityShopItemInfo
{
    public ActivityShopInfo Shop { get; }
    public int Slot { get; }
    public ItemAmount Item { get; }
    public ItemAmount Currency { get; }
    public ActivityShopItemState State { get; }

    /// <summary>Tenths of the usual price that this one is; only to be shown.</summary>
    public int Discount { get; }

    /// <summary>0 for no limit.</summary>
    public int TotalBuyTimes { get; }
    public int HasBuyTimes { get; private set; }
    public int NeedVip { get; }

    public bool IsRMB => Currency.IsMoney();
    public bool IsNotLimited => TotalBuyTimes == 0;
    /// <summary>
    /// With a limit of 3, the third purchase sells it out; with a limit of 0, no count does.
    /// </summary>
    public bool IsSoldOut => !IsNotLimited && HasBuyTimes >= TotalBuyTimes;
    public bool CanBuy => GetBuyState() == ActivityShopBuyState.CanBuy;

    public ActivityShopItemInfo(ActivityShopInfo shop, JArray entry, int slot)
    {
        Shop = shop;
        Slot = slot;
        Item = new ItemAmount(entry);
        Currency = new ItemAmount(entry[5].AsInt(), entry[6].AsInt());
        State = entry[2].AsEnum<ActivityShopItemState>();
        Discount = entry[3].AsInt();
        TotalBuyTimes = entry[4].AsInt();
        HasBuyTimes = entry[7].AsInt();
        // Read with Opt, unlike the other positions, so an entry may end before index 8.
        NeedVip = entry.Opt(8).OptInt();
        // Names the shop among the item's sources until ActivityShopInfo.Stop removes it.
        Item.Data?.GetWayInfo.DroppedActivityShops.AddOnce(shop);
    }

    /// <summary>
    /// The first reason that holds is returned: goods that are sold out and too dear report
    /// SoldOut. NeedBagRoom therefore means that nothing else stands in the way.
    /// </summary>
    public ActivityShopBuyState GetBuyState()
    {
        if (IsSoldOut) return ActivityShopBuyState.SoldOut;
        if (IsRMB && !Currency.IsPayEnabled()) return ActivityShopBuyState.PayNotEnabled;
        if (IsRMB && Prices.IsPaying) return ActivityShopBuyState.IsPaying;
        if (!IsRMB && !Currency.IsOwned()) return ActivityShopBuyState.NoCurrency;
        if (Client.Me.VIPLevel < NeedVip) return ActivityShopBuyState.NeedVipLevel;
        return Client.Bag.IsBagRoomEnough(Item) ? ActivityShopBuyState.CanBuy : ActivityShopBuyState.NeedBagRoom;
    }

    /// <param name="onDone">Success without lines: it is paid but hasn't come yet. Not called when the server refuses a price in a currency.</param>
    public void Buy(Action<bool, List<RewardItemInfo>?> onDone)
    {
        if (!CanBuy) onDone(false, null);
        else if (IsRMB) Prices.Pay("ActivityShop", "RequestOrder", [Shop.ID, Slot], "[Client] ActivityShop OrderID={0} Not Found!", OnPaid);
        else Client.DataPack.Request("ActivityShop", "Buy", [Shop.ID, Slot], OnBought);

        void OnPaid(bool isPaid)
        {
            if (isPaid) Collect(onDone);
            else onDone(false, null);
        }

        void OnBought(Reply reply)
        {
            Currency.Data?.SetBalance(reply[0]);
            List<RewardItemInfo> lines = [new(Item)];
            Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
            // Set before onDone and the event, so whoever redraws on either sees the new count.
            HasBuyTimes = reply[2].AsInt();
            onDone(true, lines);
            Client.EventMgr.SendEvent(EventEnum.ActivityShop_BuyItem, Shop.ID, Item.Data?.ID ?? 0);
        }
    }

    /// <summary>Fetches it after its payment. What is paid never counts as failed, whatever becomes of these requests.</summary>
    public void Collect(Action<bool, List<RewardItemInfo>?> onDone) => Client.ActivityShop.GetReward((_, lines) =>
        Client.DataPack.Request("ActivityShop", "SetBuyTimes", [Shop.ID, Slot], reply => HasBuyTimes = reply[0].AsInt(), _ => onDone(true, lines),
            showWaiting: false));
}
