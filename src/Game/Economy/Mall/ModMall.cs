/*
 * Joins the parts of the mall: it loads the lucky cat's steps, owns the gift packages, the share
 * draw and the cat's wrapper, and collects news of other players. InitData runs on the database
 * and registers the server's call; InitInfo loads the cached packages. The Query methods then
 * bring draw and packages up to date. ResetInfo drops the player's activities, while ResetData
 * empties the news and the steps.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// The numbers go to the server with GetMallBroadcast, so the order matters: LuckyCat is 2, One is
/// 3 and Package is 4.
/// </summary>
public enum MallType { Privilege = 1, LuckyCat, One, Package }

public enum MallBuyState { SoldOut, NoCurrency, NeedVipLevel, OutDate, CanBuy, PayNotEnabled, IsPaying, NeedBagRoom }

/// <summary>Gift packages, the lucky cat and the draw by shares, with what is told of other players' luck.</summary>
public class ModMall : ClientModule
{
    private const int BROADCASTNUM = 30;

    private LuckyCatActivity? mallLuckyCat;

    public NotifyMark MallPackageNotifyMark { get; } = new();
    public MallPackageActivity MallPackage { get; } = new();

    /// <summary>Null until the server has sent one.</summary>
    public LuckyOneActivity? MallLuckyOne { get; private set; }

    /// <summary>The oldest first.</summary>
    public List<MallBroadcast> LuckOneBroadcastList { get; } = [];
    public List<MallBroadcast> LuckCatBroadcastList { get; } = [];
    public List<LuckyCatItem> LuckyCatList { get; } = [];

    /// <summary>Follows the server's activity, which is another one in each round.</summary>
    public LuckyCatActivity? MallLuckyCat
    {
        get
        {
            if (Client.Activity.GetActivityByType(ActivityType.LuckyCat) is not { } activity) return null;
            // The wrapper is kept while the activity stays the same, and made anew when another
            // takes its place.
            if (mallLuckyCat?.ActivityInfo != activity) mallLuckyCat = new LuckyCatActivity(activity);
            return mallLuckyCat;
        }
    }

    /// <summary>
    /// With no packages at all IsAllSoldOut is true, so this is false then too.
    /// </summary>
    public bool MallPackageCanShow => GetMallPackageFunc() is { Unlocked: true } && !MallPackage.IsAllSoldOut;

    public SystemFunc? GetLuckyCatFunc() => Client.FuncMgr.GetFunc("Mall.LuckyCat");
    public SystemFunc? GetLuckyOneFunc() => Client.FuncMgr.GetFunc("Mall.LuckyOne");
    public SystemFunc? GetMallPackageFunc() => Client.FuncMgr.GetFunc("Activity.MallPackage");

    public override void InitData(DbAccess db)
    {
        LuckyCatList.AddRange(db.Rows("MallCat", row => new LuckyCatItem(row)));
        Client.DataPack.RegisterRPC("MallLuckyCat.OnGetGem", OnGetGem);
        MallPackageNotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
    }

    public override void InitInfo(JObject json) => MallPackage.InitInfo();

    public override void ResetInfo()
    {
        mallLuckyCat = null;
        MallLuckyOne = null;
        MallPackage.ResetInfo();
    }

    public override void ResetData()
    {
        LuckOneBroadcastList.Clear();
        LuckCatBroadcastList.Clear();
        // InitData appends to the list, so loading again without this would double the steps and
        // with them the draws shown as left.
        LuckyCatList.Clear();
        MallPackageNotifyMark.Reset();
    }

    public void QueryLuckyOne(Action<bool>? onDone = null) => Client.DataPack.Request("Mall", "InitLuckyOne", [], reply =>
    {
        var json = reply[0].GetObject();
        // A null must reach an existing draw, since RefreshInfo hides it by that. Without an
        // existing one, null leaves nothing to do.
        if (MallLuckyOne is not null) MallLuckyOne.RefreshInfo(json);
        else if (json is not null) MallLuckyOne = new LuckyOneActivity(json);
    }, onDone);

    public void QueryPackage(bool isShowWaiting, Action<bool>? onDone = null) =>
        Client.DataPack.Request("Mall", "QueryPackage", [MallPackage.GetIDArray()], reply =>
        {
            MallPackage.UpdatePackageList(reply[0].OptObject());
            // After the list, because counts for packages not yet known are passed over.
            MallPackage.UpdateBuyTimes(reply[1].OptObject());
            Client.EventMgr.SendEvent(EventEnum.System_MallPackageInited);
        }, onDone, isShowWaiting);

    /// <param name="onDone">Whether the server answered, whether it had news, and all that is known.</param>
    public void GetMallBroadcast(MallType type, int actID, Action<bool, bool, List<MallBroadcast>?>? onDone)
    {
        var list = type == MallType.LuckyCat ? LuckCatBroadcastList : LuckOneBroadcastList;
        // The time of the newest line held, or 0 for none, tells the server from where to go on.
        long since = list.Count == 0 ? 0 : list.Max(line => line.timeStamp);
        Client.DataPack.RequestValue("Mall", "GetMallBroadcast", [(int)type, actID, since], reply =>
        {
            list.AddRange(reply[0].AsArray().Select(line => new MallBroadcast(line.AsObject(), type)));
            // Cuts the oldest from the front: 25 held and 10 new make 35, so 5 go. With 20 in all,
            // Math.Max turns -10 into 0 and nothing goes.
            list.RemoveRange(0, Math.Max(0, list.Count - BROADCASTNUM));
            return reply[0].AsArray().Count > 0;
        }, (success, isNew) => onDone?.Invoke(success, isNew, success ? list : null), showWaiting: false);
    }

    /// <summary>
    /// The listeners get name and amount as their first two arguments, in this order.
    /// </summary>
    private static void OnGetGem(JArray args) => Client.EventMgr.SendEvent(EventEnum.LuckyCat_GetGem, args[0]["Name"].OptString(), args[0]["Count"].OptInt());
}
