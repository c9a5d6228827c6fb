/*
 * Supplies what ShelfShop leaves open for one event shop: its data, its refresh price and its
 * goods. The constructor reads the server's JSON and ends with Start, which begins the timed
 * checks; Stop ends them. Goods arrive in two replies, that of a fetch and that of a paid refresh,
 * and both build the list anew through SetGoods.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.UI;

public enum ActivityShopRefreshState { NoCurrency, CanRefresh }

/// <summary>A shop that the server has set up.</summary>
public class ActivityShopInfo : ShelfShop<ActivityShopItemInfo>, IVersioned
{
    /// <summary>
    /// Kept as text because the base takes only the parsed hours, while ToJson must write the form
    /// that the constructor reads.
    /// </summary>
    private readonly string _RefreshTime;

    public int Version { get; }
    public int Sort { get; }
    public string Name { get; }
    public string Detail { get; }

    /// <summary>The price of new goods at once.</summary>
    public ItemAmount RefreshCurrency { get; }
    public DownloadTexture DetailPic { get; }
    public bool IsRead { get; private set; }
    public override bool CanRefresh => RefreshCurrency.IsOwned();

    public ActivityShopInfo(JObject json) : base("ActivityShop", json["ID"].AsInt(), ParseHours(json["RefreshTime"].AsString()))
    {
        Version = json["Version"].AsInt();
        Sort = json["Sort"].AsInt();
        Name = json["Name"].AsString();
        Detail = json["Description"].OptString();
        RefreshCurrency = new ItemAmount(json["CurrencyID"].AsInt(), json["CurrencyAmount"].AsInt());
        _RefreshTime = json["RefreshTime"].AsString();
        DetailPic = new DownloadTexture(CacheFile.RootDir + "ActivityShop/", json["Url"].OptString());
        IsRead = json["IsRead"].OptBool();
        Start(Client.ActivityShop.NotifyMark);
    }

    /// <summary>
    /// Leaves out IsRead, for which Read calls SaveIndex instead.
    /// </summary>
    public JObject ToJson() => new()
    {
        ["ID"] = ID,
        ["Version"] = Version,
        ["Name"] = Name,
        ["Description"] = Detail,
        ["Sort"] = Sort,
        ["CurrencyID"] = RefreshCurrency.Data?.ID ?? 0,
        ["CurrencyAmount"] = RefreshCurrency.Amount,
        ["RefreshTime"] = _RefreshTime,
        ["Url"] = DetailPic.URL,
    };

    public void Read()
    {
        if (IsRead) return;
        IsRead = true;
        Client.ActivityShop.SaveIndex();
    }

    public ActivityShopRefreshState GetRefreshState() => CanRefresh ? ActivityShopRefreshState.CanRefresh : ActivityShopRefreshState.NoCurrency;

    /// <summary>
    /// Unlike ReadShelf's reply, this one carries no time, so an hour that is due stays due.
    /// </summary>
    protected override void TakeRefreshed(Reply reply)
    {
        RefreshCurrency.Data?.SetBalance(reply[0]);
        SetGoods(reply[1].AsArray());
        Client.EventMgr.SendEvent(EventEnum.ActivityShop_RefreshItem, ID);
    }

    /// <summary>Its items no longer name it among their sources, either.</summary>
    public override void Stop()
    {
        base.Stop();
        // Searches all items, because goods from earlier shelves registered the shop too and are
        // no longer in OnSaleItems.
        foreach (var item in Client.Item.Items) item.GetWayInfo.DroppedActivityShops.Remove(this);
    }

    protected override long ReadShelf(Reply reply)
    {
        SetGoods(reply[0].AsArray());
        return reply[1].AsLong();
    }

    /// <summary>
    /// An entry's position becomes the Slot sent when buying, so entries mustn't be filtered or
    /// sorted here.
    /// </summary>
    private void SetGoods(JArray entries) => OnSaleItems = [.. entries.Select((entry, slot) => new ActivityShopItemInfo(this, entry.AsArray(), slot))];
}
