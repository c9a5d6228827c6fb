namespace GameUI;

using Engine;
using GameClient;

/// <summary>The entry of the timed challenge, with the time that is left. Without a task it leaves its place to the other entries.</summary>
public class LimitTimeTaskName : FunctionName
{
    /// <summary>What is seen of it. The entry itself stays active, to notice when a task comes.</summary>
    public SceneObject goThis;
    [State] private LimitTimeTaskInfo? info;

    public static LimitTimeTaskName? instacne => Newest.Of<LimitTimeTaskName>();

    public override SystemFunc? GetSystemFunc() => Client.LimitTimeTask.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.LimitTimeTask.NotifyMark;

    protected override void OnEnabled()
    {
        this.ListenWhileShown(RefreshData, EventEnum.System_LimitTimeTaskInited, EventEnum.System_NewFuncUnlocked);
        Client.Timer.AddUpdateTimer(1, UpdateName);
        RefreshData();
    }

    protected override void OnDisabled() => Client.Timer.RemoveUpdateTimer(1, UpdateName);

    public void Show() => LimitTimeTaskDialog.Show();

    public void RefreshData()
    {
        info = GetSystemFunc() is { Unlocked: true } ? Client.LimitTimeTask.GetShowTask() : null;
        goThis.Active = info is not null;
        Host.Rect!.IgnoresLayout = info is null;
        if (info is null) return;
        imgIcon.Show(info.Data.Icon);
        CheckMark(GetNotifyMark());
        UpdateName();
    }

    public void UpdateName()
    {
        if (info is null) return;
        if (info.IsCompleted) txtName.SetText(info.Data.Name);
        else if (info.IsTimeUp) RefreshData();
        else txtName.SetText(CommonUtil.GetDayOrTime(info.RemainTime));
    }
}
