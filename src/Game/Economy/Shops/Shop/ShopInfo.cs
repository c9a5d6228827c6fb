/*
 * Keeps the live state of one currency shop: its goods, the price of replacing them and the
 * purchase of each. The overrides TakeRefreshed and ReadShelf turn replies into shelf contents,
 * both by way of SetGoods. Balances, the refresh count and sold marks follow the server's replies,
 * and events then tell the views.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ShopRefreshState { NoCurrency, CanRefresh }

public enum ShopItemBuyState { SoldOut, NoCurrency, NeedBagRoom, CanBuy }

public class ShopInfo : ShelfShop<ShopItemInfo>
{
    public ShopData Data { get; }

    public int TodayManualRefresh
    {
        get => Client.System.DailyValue[RefreshKey].OptInt();
        private set => Client.System.DailyValue[RefreshKey] = value;
    }

    /// <summary>
    /// The price doubles after every RefreshCost_b manual refreshes. With a = 10 and b = 3,
    /// refreshes 0 to 2 cost 10, 3 to 5 cost 20, and 6 costs 40. RefreshCost_b must not be 0, since
    /// the division would throw.
    /// </summary>
    public int RefreshCost => Data.RefreshCost_a << (TodayManualRefresh / Data.RefreshCost_b);
    public override bool CanRefresh => Data.RefreshCurrency.NowAmount >= RefreshCost;

    protected override bool IsOpen => GetFunc() is { Unlocked: true };

    private string RefreshKey => $"Shop_{ID}_ManualRefresh";

    public ShopInfo(ShopData data) : base("Shop", data.ID, data.RefreshTime)
    {
        Data = data;
        // Data is set before this call because IsOpen, CanRefresh and GetFunc all read it.
        Start(Client.Shop.NotifyMark);
    }

    public SystemFunc? GetFunc() => Client.Shop.GetFunc(Data.ShopType);
    public ShopRefreshState GetRefreshState() => CanRefresh ? ShopRefreshState.CanRefresh : ShopRefreshState.NoCurrency;

    protected override void TakeRefreshed(Reply reply)
    {
        Data.RefreshCurrency.SetBalance(reply[0]);
        SetGoods(reply[1].AsArray(), reply[2].AsInt());
        Client.EventMgr.SendEvent(EventEnum.Shop_RefreshItem, ID);
    }

    protected override long ReadShelf(Reply reply)
    {
        SetGoods(reply[0].AsArray(), reply[1].AsInt());
        return reply[2].AsLong();
    }

    private void SetGoods(JArray entries, int refreshes)
    {
        // A new list, not a cleared one: StoreBoard compares lists by reference to see whether the
        // goods were replaced.
        OnSaleItems = [];
        // The index counts unknown entries too. If the second of three is unknown, the others keep
        // 0 and 2, which Buy sends back.
        foreach (var (index, entry) in entries.Index())
            if (Client.Shop.GetShopItem(entry[0].AsInt()) is { } data) OnSaleItems.Add(new ShopItemInfo(this, data, index, entry[1].AsBool()));
        TodayManualRefresh = refreshes;
    }
}

/// <summary>One of the goods on a shelf. It is sold once.</summary>
public class ShopItemInfo(ShopInfo shop, ShopItemData data, int index, bool isSoldOut)
{
    public ShopInfo Shop => shop;
    public ShopItemData Data => data;

    /// <summary>Its place in the server's list, which may hold goods that this client doesn't know.</summary>
    public int Index => index;
    public bool IsSoldOut { get; private set; } = isSoldOut;
    public bool CanBuy => GetBuyState() == ShopItemBuyState.CanBuy;

    public ShopItemBuyState GetBuyState()
    {
        if (IsSoldOut) return ShopItemBuyState.SoldOut;
        if (Data.Currency.NowAmount < Data.CurrencyAmount) return ShopItemBuyState.NoCurrency;
        return Client.Bag.IsBagRoomEnough(new ItemAmount(Data.Item, Data.ItemAmount)) ? ShopItemBuyState.CanBuy : ShopItemBuyState.NeedBagRoom;
    }

    public void Buy(Action<bool>? onDone)
    {
        if (!CanBuy)
        {
            onDone?.Invoke(false);
            return;
        }
        // Nothing changes until the reply. The event goes last, so listeners already see the new
        // balance, bag and sold mark.
        Client.DataPack.Request("Shop", "Buy", [Shop.ID, Index], reply =>
        {
            Data.Currency.SetBalance(reply[0]);
            Client.Bag.ApplyItemAmount(reply[1].GetArray());
            IsSoldOut = true;
            Client.EventMgr.SendEvent(EventEnum.Shop_BuyItem, Shop.ID, Data.ID);
        }, onDone);
    }
}
