/*
 * Builds an activity from the server's JSON and ties its tasks to notify marks, to the reward
 * items and to a one-second timer. The constructor makes the tasks; UpdateState then takes in the
 * player's counters and claims, and until that has happened AreTasksOpen is false. Update watches
 * AreTasksOpen and has the tasks checked when it flips. Stop takes back the timer, the marks and
 * the item lists, so an owner has to call it before it drops the object.
 */
namespace GameClient;

using System.Text;
using Engine;
using NorPlugin.Data.Json;
using NorPlugin.UI;

/// <summary>An activity that the server has set up: texts, pictures, a place to go to, and tasks that count while it runs.</summary>
public class ActivityInfo : ActivityInfoBase
{
    /// <summary>
    /// TaskEnabled remembers the last value of AreTasksOpen that Update saw, so that the tasks are
    /// checked on a change and not each second.
    /// </summary>
    private bool isRemoved, TaskEnabled;

    /// <summary>Where a tab of the carnival belongs.</summary>
    public int CarnivalID { get; }
    public int Day { get; }
    public string Detail { get; }
    public string? GotoBtnText { get; }
    public string GotoViewName { get; }
    public string GotoViewArgs { get; }
    public DownloadTexture NoticePic { get; }
    public DownloadTexture DetailPic { get; }
    public DownloadTexture LoadingPic { get; }

    /// <summary>By their numbers, in the server's order.</summary>
    public Dictionary<int, TaskInfo> TaskList { get; } = [];
    /// <summary>
    /// Filled from the record of the day, while StatValue comes with the player's state.
    /// </summary>
    public Dictionary<string, long> DailyStatValue { get; } = [];

    /// <summary>Without the player's state a counter would start at 0, and overwrite the server's.</summary>
    public bool AreTasksOpen => InfoInited && !isRemoved && IsBegin;
    /// <summary>
    /// Reading this can change state: the getter of IsGetAllRewards marks a finished activity as
    /// read.
    /// </summary>
    public override bool IsShow => base.IsShow && !IsGetAllRewards;

    /// <summary>An activity without an end is over, and read, when nothing is left to claim.</summary>
    public bool IsGetAllRewards
    {
        get
        {
            // A failed task counts as settled too. An activity with an end or without tasks gives
            // false here, so it stays in sight as long as its show time lasts.
            if (!IsForever || TaskList.Count == 0 || TaskList.Values.Any(task => task.State is not (TaskState.Rewarded or TaskState.Fail))) return false;
            Read();
            return true;
        }
    }

    /// <summary>
    /// The carnival's number and the day are passed in by CarnivalActivity for its tabs; other
    /// activities can leave them at 1.
    /// </summary>
    public ActivityInfo(JObject json, int carnivalActivityID = 1, int day = 1)
    {
        CarnivalID = carnivalActivityID;
        Day = day;
        InitInfo(json);
        Type = json["Type"].OptEnum(ActivityType.Normal);
        IsRead = json["IsRead"].OptBool();
        Detail = json["Detail"].OptString();
        GotoBtnText = json["GotoBtnText"].GetString();
        GotoViewName = json["GotoViewName"].OptString();
        GotoViewArgs = json["GotoViewArgs"].OptString();
        NoticePic = PictureOf(json["PicURL"]);
        DetailPic = PictureOf(json["DetailPicURL"]);
        LoadingPic = PictureOf(json["LoadingPicURL"]);
        foreach (var task in json["Task"].OptObject()) AddTask((JObject)task);
        // A second pass, because SetDroppedActivity asks IsShow, which may look at the whole
        // TaskList. It also needs Type, which is read above.
        foreach (var task in TaskList.Values) SetDroppedActivity(task.Data);
        ExecLua();
        Client.Timer.AddUpdateTimer(1, Update);
        // A mark hangs below the menu given by ShowType, or below the notices. Other types get no
        // parent here; a carnival's tab is hung below its day by CarnivalActivity.
        if (IsShowInMenu) NotifyMark.SetParentNotify(Client.Activity.GetNotifyMark(ShowType));
        else if (Type == ActivityType.Notice) NotifyMark.SetParentNotify(Client.Activity.NoticeNotifyMark);
    }

    public override JObject ToJson()
    {
        JObject json = base.ToJson(), tasks = [];
        foreach (var (id, task) in TaskList) tasks[$"{id}"] = task.Data.ToJson();
        json["Detail"] = Detail;
        json["GotoBtnText"] = GotoBtnText;
        json["GotoViewName"] = GotoViewName;
        json["GotoViewArgs"] = GotoViewArgs;
        json["PicURL"] = NoticePic.URL;
        json["DetailPicURL"] = DetailPic.URL;
        json["LoadingPicURL"] = LoadingPic.URL;
        json["IsRead"] = IsRead;
        json["Task"] = tasks;
        return json;
    }

    public override void UpdateState(JObject? json)
    {
        // Asked here as well as in the base, whose early return wouldn't keep the lines below from
        // running a second time.
        if (InfoInited) return;
        base.UpdateState(json);
        foreach (var (key, value) in ReportedTaskStat.Read(Today("Stat"))) DailyStatValue[key] = value;
        var claimed = json?["Reward"].OptObject() ?? [];
        // A daily task knows from its own IsRewarded whether it is claimed; the others are looked
        // up by number in "Reward". With null for json none of those others counts as claimed.
        foreach (var (id, task) in TaskList)
            if (task is ActivityDailyTaskInfo daily ? daily.IsRewarded : claimed[$"{id}"].OptBool()) task.SetState(TaskState.Rewarded);
        CheckAllTask();
        CheckNotify();
    }

    /// <summary>The activity's "Stat" or "Reward" in the record of the day.</summary>
    public JObject Today(string part) => Client.System.DailyValue.Object("Activity").Object($"{ID}").Object(part);

    /// <summary>
    /// Null for a number that isn't in the list, such as that of a task whose mode wasn't
    /// supported.
    /// </summary>
    public TaskInfo? GetTaskInfo(int taskID) => TaskList.GetValueOrDefault(taskID);

    /// <summary>The tasks that can be claimed come first.</summary>
    public List<TaskInfo> GetTaskList()
    {
        // Brings the states up to date first, since CanGetReward decides the order. If 2 of the
        // tasks 1, 2 and 3 can be claimed, the result is 2, 1, 3.
        CheckAllTask();
        return [.. TaskList.Values.Where(task => task.CanGetReward), .. TaskList.Values.Where(task => !task.CanGetReward).OrderBy(task => task.Data.ID)];
    }

    public void CheckAllTask()
    {
        foreach (var task in TaskList.Values) task.CheckState();
    }

    public void DisableAllTask()
    {
        foreach (var task in TaskList.Values) task.Disable();
    }

    /// <summary>A link of the form "sc:|template" is filled with who the player is. His token goes only where nobody can listen.</summary>
    public string GetGotoViewArgs()
    {
        // Anything but a "url" with the prefix "sc:" or "bd:" goes back unchanged. Parts after a
        // second '|' are dropped.
        if (GotoViewName != "url" || GotoViewArgs.Split('|') is not ["sc:" or "bd:", var link, ..]) return GotoViewArgs;
        var login = Client.Login.OrvanePass;
        // A link that starts with a slash is put below the address that UResources gives for "/".
        // This comes before the check of the scheme, which needs an absolute address.
        if (link.StartsWith('/')) link = UResources.AddressOf("/") + link[1..];
        // Only https or this very device counts as private. For any other link, or one that can't
        // be parsed, {4} becomes empty, while the other places are still filled.
        bool isPrivate = Uri.TryCreate(link, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback);
        return link.Replace("{0}", login.AppID).Replace("{1}", Convert.ToBase64String(Encoding.UTF8.GetBytes(Client.Me.PlayerID)))
            .Replace("{2}", Client.Network.NowServer?.UUID).Replace("{3}", $"{ID}").Replace("{4}", isPrivate ? login.Token : "");
    }

    public void Read()
    {
        if (IsRead) return;
        // Set before CheckNotify, which reads IsShow and so may come back here through
        // IsGetAllRewards; the check above then ends the circle.
        IsRead = true;
        CheckNotify();
        Client.Activity.SaveIndex();
    }

    /// <summary>Each second: the tasks follow the time in which the activity runs.</summary>
    public void Update()
    {
        // When the activity begins, AreTasksOpen turns true while TaskEnabled is still false: the
        // flag flips and the tasks are checked once. The same happens at the end, the other way
        // round.
        if (TaskEnabled == AreTasksOpen) return;
        TaskEnabled = !TaskEnabled;
        CheckAllTask();
    }

    /// <summary>It is gone or replaced. A list that still shows it can't switch its tasks on again.</summary>
    public void Stop()
    {
        // Comes first, so that AreTasksOpen is already false when the tasks are disabled below.
        isRemoved = true;
        Client.Timer.RemoveUpdateTimer(1, Update);
        GetLuaComponent()?.Destroy();
        DisableAllTask();
        NotifyMark.Reset();
        ReadNotifyMark.Reset();
        foreach (var reward in TaskList.Values.SelectMany(task => task.Data.RewardList))
        {
            // These lists belong to the items and outlive the activity, so it has to take itself
            // out of them.
            reward.Data?.GetWayInfo.DroppedActivityTasks.Remove(this);
            reward.Data?.GetWayInfo.DroppedCarnival.Remove(this);
        }
    }

    private void AddTask(JObject json)
    {
        // The default is written into the JSON itself, because TaskData is built from it in the
        // next line.
        if (!json["TaskMode"].IsNumber) json["TaskMode"] = (int)TaskMode.ActivityTask;
        TaskData data = new(json);
        var task = data.TaskMode switch
        {
            TaskMode.ActivityTask => new ActivityTaskInfo(this, data),
            TaskMode.ActivityDailyTask => new ActivityDailyTaskInfo(this, data),
            TaskMode.CarnivalTask => new CarnivalTaskInfo(this, data),
            _ => null,
        };
        if (task is null)
        {
            // An unknown mode costs just this task; the rest of the activity is still built.
            Log.Error($"Not Support TaskMode:{(int)data.TaskMode}");
            return;
        }
        // Two tasks with one number make Add throw, which ends the building of the activity.
        TaskList.Add(data.ID, task);
        task.TaskChecker.OnInitTaskInfo(task, json);
    }

    private void SetDroppedActivity(TaskData data)
    {
        // What isn't shown at the time of building isn't named as a source of its rewards.
        if (!IsShow) return;
        foreach (var reward in data.RewardList)
        {
            if (IsShowInMenu) reward.Data?.GetWayInfo.DroppedActivityTasks.AddOnce(this);
            else if (Type == ActivityType.FirstPay) reward.Data?.GetWayInfo.DroppedInFirstPay = true;
            else if (Type == ActivityType.Carnival) reward.Data?.GetWayInfo.DroppedCarnival.AddOnce(this);
        }
    }
}
