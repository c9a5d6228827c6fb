/*
 * Decides which activity entries the main screen shows and what a tap on them does. Subclasses
 * supply the content test, the system function and the notify mark, and ActivityEntry.RefreshData
 * combines them. It runs when an entry is enabled and again on the listed events. The Info
 * properties look the activity up on each use, since a query may replace the record.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>An entry of the main screen that is there only while it has something to show.</summary>
public abstract class ActivityEntry : FunctionName
{
    /// <summary>A child: hidden itself, the entry would never hear of new activities.</summary>
    public SceneObject goThis;

    protected abstract bool HasContent { get; }

    public virtual void RefreshData()
    {
        // The pattern is tested before the &&: an entry without a system function counts as
        // unlocked, but still needs content.
        goThis.Active = GetSystemFunc() is null or { Unlocked: true } && HasContent;
        // Only the child is hidden, so the host would go on taking up room in the layout.
        Host.Rect!.IgnoresLayout = !goThis.Active;
        CheckMark(GetNotifyMark());
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(RefreshData, EventEnum.System_ActivityInited, EventEnum.System_CarnivalInited, EventEnum.System_LimitHeroInited,
            EventEnum.Player_LevelUp, EventEnum.Activity_GetTaskReward);
        // Events sent while the entry was disabled were missed, so it catches up at once.
        RefreshData();
    }
}

/// <summary>Leads to one menu of activities.</summary>
public class ActivityName : ActivityEntry
{
    public ActivityShowType ShowType;

    /// <summary>
    /// The normal menu counts as having content even when its list is empty; the others need at
    /// least one activity to show.
    /// </summary>
    protected override bool HasContent => ShowType == ActivityShowType.Normal || Client.Activity.GetAllShowActivity(ShowType).Count > 0;

    public override SystemFunc? GetSystemFunc() => Client.Activity.GetFunc(ShowType);
    public override NotifyMark GetNotifyMark() => Client.Activity.GetNotifyMark(ShowType);

    public void Show() => ActivityBoard.Show(ShowType);
}

public class NoticeName : ActivityEntry
{
    /// <summary>
    /// Goes by the notice picture and not by the type, so an activity of another type can make this
    /// entry appear.
    /// </summary>
    protected override bool HasContent => Client.Activity.GetActivityList(ActivityType.Notice).Count > 0;

    public override SystemFunc? GetSystemFunc() => Client.Activity.GetFunc(ActivityType.Notice);
    public override NotifyMark GetNotifyMark() => Client.Activity.NoticeNotifyMark;

    public void Show() => NoticeDialog.Show();
}

/// <summary>Leads to the activity whose link a television shows as a code for the player's phone.</summary>
public class TVScanName : ActivityEntry
{
    private static ActivityInfo? Info => Client.Activity.GetActivityByType(ActivityType.TVScan);

    protected override bool HasContent => Info is { IsShow: true };

    public override SystemFunc? GetSystemFunc() => null;
    public override NotifyMark? GetNotifyMark() => Info?.NotifyMark;

    public void Show()
    {
        if (Info is { } activity) ActivityBoard.Show(activity);
        else TextTip.Show("未获取到活动信息");
    }
}

/// <summary>
/// Leads to the first payment's rewards. The entry goes away when they have all been taken, and is
/// also absent while no such activity is held.
/// </summary>
public class FirstRechargeName : ActivityEntry
{
    private static ActivityInfo? Info => Client.Activity.GetActivityByType(ActivityType.FirstPay);

    protected override bool HasContent => Info is { IsGetAllRewards: false };

    public override SystemFunc? GetSystemFunc() => Client.Activity.GetFunc(ActivityType.FirstPay);
    public override NotifyMark? GetNotifyMark() => Info?.NotifyMark;

    public void Show() => FirstRechargeDialog.Show();
}

/// <summary>The next gift for reaching a level: a tap shows what it holds, or claims it.</summary>
public class ActivityLevelName : ActivityEntry
{
    private const string Title = "等级超值礼包";

    private static ActivityInfo? Info => Client.Activity.GetActivityByType(ActivityType.LevelPackage);
    /// <summary>
    /// Takes the first in list order that is Doing or Completed. With the states Rewarded,
    /// Completed, Doing it is the second; null when none is left.
    /// </summary>
    private static TaskInfo? Next => Info?.TaskList.Values.FirstOrDefault(task => task.State is TaskState.Doing or TaskState.Completed);

    protected override bool HasContent => Info is { TaskList.Count: > 0, IsGetAllRewards: false };

    public override SystemFunc? GetSystemFunc() => Client.Activity.GetFunc(ActivityType.LevelPackage);
    public override NotifyMark? GetNotifyMark() => Info?.NotifyMark;

    public override void RefreshData()
    {
        base.RefreshData();
        // Without a next gift, name and icon keep what they showed before.
        if (Next is not { } task) return;
        txtName.SetText($"{task.Goal}级礼包");
        if (task.Data.Icon.IsValid) imgIcon.Show(task.Data.Icon);
    }

    public void Show()
    {
        // Both are held in locals, so the callbacks below work on the same activity and gift even
        // if a query replaces the records meanwhile.
        if (Info is not { } info || Next is not { } task) return;
        var level = $"升到{UIData.StrColorDarkRed}{task.Goal}{UIData.StrColorEnd}级";
        if (!task.CanGetReward)
        {
            // Looking at the preview switches this mark off. A successful claim hands the dialog a
            // callback that switches it on again.
            info.ReadNotifyMark.ChangeNotify(false);
            GetItemPreviewDialog.Show(Title, task.Data.RewardList, () => UI.Dialog.CloseUI(), level + "，即可获得以下超值大礼包", cancelText: "取消");
            return;
        }
        task.GetReward((success, lines) =>
        {
            if (success) GetItemDialog.Show(Title, lines, () => info.ReadNotifyMark.ChangeNotify(true), level + "啦，获得等级超值大礼包");
        });
    }
}
