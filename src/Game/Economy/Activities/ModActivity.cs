namespace GameClient;

using NorPlugin.Data.Json;

public class ModActivity : ClientModule
{
    private readonly VersionedCache<ActivityInfo> cache = new("Activity", "activity", AddActivity, RemoveActivity);

    public NotifyMark NormalNotifyMark { get; } = new();
    public NotifyMark WelfareNotifyMark { get; } = new();
    public NotifyMark FestivalNotifyMark { get; } = new();

    public Dictionary<int, ActivityInfo> activityDict => cache.Records;

    public override void InitInfo(JObject json) => cache.Load();

    public override void ResetInfo()
    {
        NormalNotifyMark.Reset();
        WelfareNotifyMark.Reset();
        FestivalNotifyMark.Reset();
        activityDict.Clear();
    }

    public ActivityInfo? Item(int id) => activityDict.GetValueOrDefault(id);

    /// <summary>The first activity of a type that has one at a time.</summary>
    public ActivityInfo? GetActivityByType(ActivityType type) => activityDict.Values.FirstOrDefault(activity => activity.Type == type);

    public List<ActivityInfo> GetActivityList(ActivityType type) => [];
    public SystemFunc? GetFunc(ActivityType type) => Client.FuncMgr.GetFunc("Activity." + type);

    public NotifyMark GetNotifyMark(ActivityShowType type) => type switch
    {
        ActivityShowType.Festival => FestivalNotifyMark,
        ActivityShowType.Welfare => WelfareNotifyMark,
        _ => NormalNotifyMark,
    };

    public void SaveIndex() => cache.SaveIndex();

    public void QueryActivity(Action<bool>? onDone = null) => Client.DataPack.Request("Activity", "QueryActivity", [cache.GetIDArray()], reply =>
    {
        cache.Update(reply[0].OptObject());
        foreach (var activity in activityDict.Values) activity.UpdateState(reply[1][$"{activity.ID}"].GetObject());
        Client.EventMgr.SendEvent(EventEnum.System_ActivityInited);
    }, onDone);

    private static ActivityInfo AddActivity(JObject json)
    {
        var activity = new ActivityInfo(json);
        activity.CheckNotify();
        return activity;
    }

    private static void RemoveActivity(ActivityInfo activity)
    {
        activity.NotifyMark.Reset();
        activity.ReadNotifyMark.Reset();
    }
}
