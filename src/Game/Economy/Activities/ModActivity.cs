namespace GameClient;

using NorPlugin.Data.Json;

public class ModActivity : ClientModule
{
    public readonly Dictionary<int, ActivityInfo> activityDict = [];

    public override void ResetInfo() => activityDict.Clear();

    public ActivityInfo? Item(int id) => activityDict.GetValueOrDefault(id);

    /// <summary>The first activity of a type that has one at a time.</summary>
    public ActivityInfo? GetActivityByType(ActivityType type) => activityDict.Values.FirstOrDefault(activity => activity.Type == type);

    public List<ActivityInfo> GetActivityList(ActivityType type) => [];
    public SystemFunc? GetFunc(ActivityType type) => Client.FuncMgr.GetFunc("Activity." + type);

    public void QueryActivity(Action<bool>? onDone = null) => Client.DataPack.AddPack("Activity", "QueryActivity", args: [new JArray()], onDone: success =>
    {
        if (success) Client.EventMgr.SendEvent(EventEnum.System_ActivityInited);
        onDone?.Invoke(success);
    });
}
