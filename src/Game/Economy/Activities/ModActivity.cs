namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The activities that the server has set up. They are kept on the device, and sent again only when they have changed.</summary>
public class ModActivity : ClientModule
{
    private readonly VersionedCache<ActivityInfo> cache = new("Activity", "activity", AddActivity, activity => activity.Stop());

    public NotifyMark NormalNotifyMark { get; } = new();
    public NotifyMark WelfareNotifyMark { get; } = new();
    public NotifyMark FestivalNotifyMark { get; } = new();
    public NotifyMark NoticeNotifyMark { get; } = new();

    /// <summary>In the order in which they came.</summary>
    public OrderedDictionary<int, ActivityInfo> activityDict => cache.Records;

    private NotifyMark[] Marks => [NormalNotifyMark, WelfareNotifyMark, FestivalNotifyMark, NoticeNotifyMark];

    public override void InitInfo(JObject json)
    {
        foreach (var mark in Marks) mark.SetParentNotify(Client.System.NotifyMarkMain);
        Listen(FirstPayChecker.Credit, EventEnum.System_OrderPaied);
        cache.Load();
    }

    public override void ResetInfo()
    {
        foreach (var mark in Marks) mark.Reset();
        activityDict.Clear();
    }

    public ActivityInfo? Item(int id) => activityDict.GetValueOrDefault(id);

    /// <summary>The first activity of a type that has one at a time.</summary>
    public ActivityInfo? GetActivityByType(ActivityType type) => activityDict.Values.FirstOrDefault(activity => activity.Type == type);

    /// <summary>Notices and loading pictures are those of any type that carry such a picture.</summary>
    public List<ActivityInfo> GetActivityList(ActivityType type) => Shown(activityDict.Values.Where(activity => type switch
    {
        ActivityType.Notice => activity.NoticePic.URL.Length > 0,
        ActivityType.Loading => activity.LoadingPic.URL.Length > 0,
        _ => activity.Type == type,
    }));

    /// <summary>What a menu lists, with the draws that have modules of their own.</summary>
    public List<ActivityInfoBase> GetAllShowActivity(ActivityShowType type)
    {
        ActivityInfoBase?[] all = [.. activityDict.Values.Where(activity => activity.IsShowInMenu), Client.Mall.MallLuckyOne, Client.Turntable.ActivityInfo];
        return Shown(all.OfType<ActivityInfoBase>().Where(activity => type == ActivityShowType.All || activity.ShowType == type));
    }

    public SystemFunc? GetFunc(ActivityType type) => Client.FuncMgr.GetFunc("Activity." + type);
    public SystemFunc? GetFunc(ActivityShowType type) => Client.FuncMgr.GetFunc("Activity." + type);

    public NotifyMark GetNotifyMark(ActivityShowType type) => type switch
    {
        ActivityShowType.Festival => FestivalNotifyMark,
        ActivityShowType.Welfare => WelfareNotifyMark,
        _ => NormalNotifyMark,
    };

    public void SaveIndex() => cache.SaveIndex();

    public void QueryActivity(Action<bool>? onDone = null)
    {
        var held = JArray.From(activityDict.Values, one => one.InfoInited ? [one.ID, one.Version] : new JArray { one.ID, one.Version, true });
        Client.DataPack.Request("Activity", "QueryActivity", [held], reply =>
        {
            cache.Update(reply[0].OptObject());
            var states = reply[1].OptObject();
            foreach (var activity in activityDict.Values) activity.UpdateState(states[$"{activity.ID}"].GetObject());
            Client.DevotionValue.CheckNotify();
            Client.EventMgr.SendEvent(EventEnum.System_ActivityInited);
        }, onDone);
    }

    /// <summary>Fetches the packages that were paid for; no lines when there is none.</summary>
    public void GetGiftPackageReward(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        Client.IAP.VerifyOrder(null);
        Client.DataPack.RequestValue("Activity", "GetGiftPackageReward", null, TakePackages, onDone);
    }

    /// <param name="onDone">Success, and whether a paid fund was found.</param>
    public void GetGrowthFundReward(Action<bool, bool>? onDone)
    {
        bool isFound = false;
        Client.IAP.VerifyOrder(null);
        Client.DataPack.Request("Activity", "GetGrowthFundReward", null, reply =>
        {
            var funds = reply[0].OptArray();
            isFound = funds.Count > 0;
            foreach (var paid in funds)
                if (Item(paid[0].AsInt())?.GetTaskInfo(paid[1].AsInt())?.TaskChecker is GrowthFundChecker fund)
                    fund.SetBought(fund.TaskProgress + 1, paid[2].OptBool());
            Client.Bag.ApplyItemAmount(reply[1].GetArray(), null);
        }, success => onDone?.Invoke(success, isFound));
    }

    private List<RewardItemInfo>? TakePackages(Reply reply)
    {
        if (reply[0] is not JObject { Count: > 0 } packages) return null;
        int known = 0;
        List<RewardItemInfo> lines = [];
        foreach (var activity in activityDict.Values)
            foreach (var (id, task) in activity.TaskList)
            {
                if (packages[$"{activity.ID}"].OptObject()[$"{id}"] is not JArray paid || task.TaskChecker is not GiftPackageChecker package) continue;
                known++;
                int more = paid[0].AsInt() - task.Progress;
                if (more > 0) lines.AddRange(task.Data.RewardList.Select(reward => new RewardItemInfo(reward.Data, reward.Amount * more)));
                package.SetBought(paid[0].AsInt(), paid[1].OptBool());
            }
        // A package of a round that has ended is in no list here any more. What it held shows in the bag.
        if (known < packages.Sum(tasks => tasks.OptObject().Count)) return Client.Bag.TakeIn(reply[1].OptArray());
        Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
        return lines;
    }

    private static List<T> Shown<T>(IEnumerable<T> activities) where T : ActivityInfoBase =>
        [.. activities.Where(one => one.IsShow).OrderBy(one => one.Index).ThenByDescending(one => one.StartTime).ThenByDescending(one => one.ID)];

    private static ActivityInfo AddActivity(JObject json)
    {
        var activity = new ActivityInfo(json);
        activity.CheckNotify();
        return activity;
    }
}
