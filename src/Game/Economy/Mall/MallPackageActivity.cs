/*
 * Keeps the gift packages in a versioned cache and brings them up to date with the server's lists,
 * bought counts and paid orders. ModMall sends the ids from GetIDArray and passes the changes to
 * UpdatePackageList, then the counts to UpdateBuyTimes. GetPackageReward fetches the goods of paid
 * orders, and TakeIn puts them into the bag and builds the lines to show.
 */
namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;

/// <summary>All gift packages that the client knows of.</summary>
public class MallPackageActivity
{
    private readonly VersionedCache<MallPackageItemInfo> cache =
        new("MallPackage", "MallPackage", json => new MallPackageItemInfo(json), package => package.NotifyMark.Reset());

    public OrderedDictionary<int, MallPackageItemInfo> PackageInfos => cache.Records;

    /// <summary>Also true when there are no packages.</summary>
    public bool IsAllSoldOut => PackageInfos.Values.All(package => package.IsSoldOut);

    public void InitInfo() => cache.Load();
    public void ResetInfo() => PackageInfos.Clear();
    public void SaveIndex() => cache.SaveIndex();
    public JArray GetIDArray() => cache.GetIDArray();
    public void UpdatePackageList(JObject changes) => cache.Update(changes);

    public MallPackageItemInfo? Item(int id) => PackageInfos.GetValueOrDefault(id);

    /// <summary>Those on sale now, the sold-out ones last.</summary>
    public List<MallPackageItemInfo> GetPackageItemList() =>
        [.. PackageInfos.Values.Where(package => package.IsShow).OrderBy(package => (package.IsSoldOut, package.Sort))];

    public void UpdateBuyTimes(JObject counts)
    {
        // The names are package ids. One that isn't known here is passed over; for the others the
        // setter also renews the notify mark.
        foreach (var count in counts) Item(int.Parse(count.Name!, CultureInfo.InvariantCulture))?.HasBuyTimes = count.AsInt();
    }

    /// <summary>Fetches what was paid for with money; no lines when the server knows of nothing.</summary>
    public void GetPackageReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        Client.IAP.VerifyOrder(null);
        Client.DataPack.RequestValue("Mall", "GetPackageReward", [], TakeIn, onDone);
    }

    private List<RewardItemInfo>? TakeIn(Reply reply)
    {
        // The null reaches the callback beside a success flag, so a caller can tell an empty
        // answer from a failed one.
        if (reply[0] is not JArray { Count: > 0 } packages) return null;
        List<RewardItemInfo> lines = [];
        foreach (var paid in packages)
        {
            // An unknown package gets no lines and no event, but reply[1] is applied to the bag as
            // a whole all the same.
            if (Item(paid[0].AsInt()) is not { } package) continue;
            package.HasBuyTimes = paid[1].AsInt();
            lines.AddRange(package.Items.Select(item => new RewardItemInfo(item)));
            // The event needs an order, which OrderData finds only for a package sold for money.
            if (package.OrderData is { } order) Client.EventMgr.SendEvent(EventEnum.System_ActivityPaied, order.ID, 1);
        }
        Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
        return lines;
    }
}
