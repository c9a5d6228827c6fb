/*
 * Gathers the sources of one item and turns them into entries for display. Other code fills the
 * lists and flags, and GetWayList reads them all and builds the entries anew at each call, so a
 * source added later shows up at the next read. AddOnce helps to fill the lists without repeats,
 * since GetWayList itself drops doubles only for the carnival.
 */
namespace GameClient;

using GameUI;

/// <summary>Where an item comes from. The features that give it say so here while they read their tables.</summary>
public class ItemGetWayInfo(ItemData data)
{
    public ItemData Data { get; } = data;

    public List<CampaignData> DroppedCampaigns { get; } = [];
    public List<TrialData> DroppedTrials { get; } = [];
    public List<ShopType> DroppedShops { get; } = [];
    public List<ActivityShopInfo> DroppedActivityShops { get; } = [];
    public List<int> DroppedAltars { get; } = [];
    public List<TaskMode> DroppedTasks { get; } = [];
    public List<ActivityInfoBase> DroppedActivityTasks { get; } = [];
    public List<ActivityInfo> DroppedCarnival { get; } = [];
    /// <summary>
    /// Plain yes-or-no sources: setting one twice changes nothing, and each adds at most one entry.
    /// </summary>
    public bool DroppedInFirstPay, DroppedInLimitHero, DroppedInMallPackage, DroppedInSignIn, DroppedInMoneyTree, DroppedInImmortals,
        DroppedInRingTasks, DroppedInMine, DroppedInMaze, DroppedInWorldBoss, DroppedInHome, DroppedInFateTree;

    /// <summary>Functions that give it by a rule of their own, by name.</summary>
    public List<string> GivingFuncs { get; } = [];

    /// <summary>The boxes that it lies in.</summary>
    public List<ItemData> DroppedRewardBoxs { get; } = [];

    /// <summary>All of them, as they are shown to the player.</summary>
    public List<IItemGetWay> GetWayList
    {
        get
        {
            // The order of the lines below is the order of the entries. Campaigns, trials and
            // activity tasks are bundled into one entry per kind, while shops, altars and tasks
            // get one each: three campaigns and two shops make 1 + 2 = 3 entries.
            List<IItemGetWay> ways = [];
            if (DroppedCampaigns.Count > 0) ways.Add(new ItemGetWayCampaign(DroppedCampaigns));
            if (DroppedTrials.Count > 0) ways.Add(new ItemGetWayTrial(DroppedTrials));
            ways.AddRange(DroppedShops.Select(type => new ItemGetWayShop(type, Data)));
            ways.AddRange(DroppedActivityShops.Select(shop => new ItemGetWayActivityShop(shop, Data)));
            ways.AddRange(DroppedAltars.Select(altar => new ItemGetWayAltar(altar)));
            ways.AddRange(DroppedTasks.Select(mode => new ItemGetWayTask(mode)));
            if (DroppedActivityTasks.Count > 0) ways.Add(new ItemGetWayActivity(DroppedActivityTasks));
            // Each day and tab of the carnival is an activity of its own.
            ways.AddRange(DroppedCarnival.DistinctBy(activity => activity.Title).Select(activity => new ItemGetWayCarnival(activity)));
            if (DroppedInFirstPay) ways.Add(new ItemGetWayFirstPay());
            if (DroppedInLimitHero) ways.Add(new ItemGetWayLimitHero());
            if (DroppedInMallPackage) ways.Add(new ItemGetWayMallPackage());
            if (DroppedInSignIn) ways.Add(new ItemGetWaySignIn());
            if (DroppedInMoneyTree) ways.Add(new ItemGetWayMoneyTree());
            if (DroppedInImmortals) ways.Add(new ItemGetWayImmortalTask(Data));
            if (DroppedInRingTasks) ways.Add(new ItemGetWayRingTask(Data));
            if (DroppedInMine) ways.Add(new ItemGetWayMine());
            if (DroppedInMaze) ways.Add(new ItemGetWayMaze());
            if (DroppedInWorldBoss) ways.Add(new ItemGetWayWorldBoss());
            if (DroppedInHome) ways.Add(new ItemGetWayHome());
            if (DroppedInFateTree) ways.Add(new ItemGetWayFateTree());
            // Names become functions only here, at reading time, so FuncMgr must know each name by
            // then.
            ways.AddRange(GivingFuncs.Select(name => new ItemGetWayFunc(Client.FuncMgr.GetFunc(name)!)));
            ways.AddRange(DroppedRewardBoxs.Select(box => new ItemGetWayRewardBox(box)));
            return ways;
        }
    }
}

public static class GetWayLists
{
    /// <summary>
    /// Contains uses the default equality of T and searches the whole list, so classes without an
    /// equality of their own count as the same only when they are the same object. Adding 2 to [1,
    /// 2] leaves it as it is.
    /// </summary>
    public static void AddOnce<T>(this List<T> list, T entry)
    {
        if (!list.Contains(entry)) list.Add(entry);
    }
}
