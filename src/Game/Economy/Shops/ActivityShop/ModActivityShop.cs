/*
 * Keeps the event shops in a versioned cache and makes the requests that aren't tied to one shop.
 * InitInfo loads the cached shops, and QueryShop sends the held IDs and lets the cache take in the
 * reply. GetReward fetches goods paid for with money; ActivityShopItemInfo.Collect calls it after
 * a payment.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The shops that the server opens for a time.</summary>
public class ModActivityShop : ClientModule
{
    private readonly VersionedCache<ActivityShopInfo> shopList = new("ActivityShop", "activityshop", json => new ActivityShopInfo(json), shop => shop.Stop());

    public NotifyMark NotifyMark { get; } = new();

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Activity.Shop");

    public override void InitInfo(JObject json)
    {
        // Connected before Load, which builds shops that hang their own marks under this one.
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        shopList.Load();
    }

    public override void ResetInfo()
    {
        shopList.Records.Clear();
        NotifyMark.Reset();
    }

    public ActivityShopInfo? Item(int shopID) => shopList.Records.GetValueOrDefault(shopID);
    public List<ActivityShopInfo> GetShopList() => [.. shopList.Records.Values.OrderBy(shop => shop.Sort)];
    public void SaveIndex() => shopList.SaveIndex();

    public void QueryShop(Action<bool>? onDone = null) =>
        Client.DataPack.Request("ActivityShop", "QueryShop", [shopList.GetIDArray()], reply => shopList.Update(reply[0].OptObject()), onDone);

    public void CheckAllShopsAutoRefresh(Action<bool>? onDone = null)
    {
        // These requests carry no callback; onDone is added once behind them, and is all that is
        // added when there are no shops.
        foreach (var shop in shopList.Records.Values) shop.GetLastRefreshTime(null);
        Client.DataPack.AddCallBack(onDone);
    }

    /// <summary>Fetches what was paid for with money; no lines when the server knows of nothing.</summary>
    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        Client.IAP.VerifyOrder(null);
        Client.DataPack.RequestValue("ActivityShop", "GetReward", [],
            reply => reply[0] is JArray { Count: > 0 } goods ? Client.Bag.TakeIn(goods, reply[1]) : null, onDone);
    }
}
