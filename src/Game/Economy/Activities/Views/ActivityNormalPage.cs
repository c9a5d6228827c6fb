namespace GameUI;

using Engine;
using GameClient;

/// <summary>The page of an activity that has no screen of its own: its poster, its rule, and its tasks, trades and packages.</summary>
public class ActivityNormalPage : Component
{
    public Text txtShortDesc, txtTime, txtDetail;
    public RawImage imgDetailPic;
    public TaskGoToButton taskGoto, detailGoto;
    public ActivityRows rows;

    [State] private ActivityInfo? info;

    protected override void OnEnabled() =>
        this.ListenWhileShown(RefreshData, EventEnum.System_OrderPaied, EventEnum.System_ActivityPaied, EventEnum.System_OverDay);
    protected override void OnDisabled() => info = null;

    public void SetData(ActivityInfo? activity)
    {
        if (activity is null) return;
        bool isNew = info != activity;
        info = activity;
        txtShortDesc.Value = activity.ShortDesc;
        txtDetail.Value = activity.Detail;
        // A description without a colour of its own has the poster's, and so has the time.
        var time = $"活动时间：\n{activity.GetTimeDesc(ActivityTimeType.Normal)}";
        txtTime.Value = activity.IsForever ? "" : activity.ShortDesc.Contains('#') ? activity.GetColorText(time) : time;
        taskGoto.Host.Active = activity.GotoViewName.Length > 0;
        taskGoto.SetData(activity.GotoViewName, activity.GetGotoViewArgs(), activity.GotoBtnText);
        imgDetailPic.ShowWhenLoaded(() => (info ?? activity).DetailPic);
        activity.Read();
        RefreshData();
        if (isNew) CollectPaid();
    }

    public void RefreshData()
    {
        if (info is null) return;
        rows.Show(info);
        var fund = info.TaskList.Values.FirstOrDefault(task => task.TaskChecker is GrowthFundChecker && task.Progress < task.Goal);
        detailGoto.Host.Active = fund is not null;
        detailGoto.SetData(fund?.Data.GotoViewName, fund?.Data.GotoViewArgs, fund?.Data.GotoBtnText);
        detailGoto.SetChecker(fund?.TaskChecker);
    }

    /// <summary>A payment may have ended while the game was closed.</summary>
    private void CollectPaid()
    {
        if (detailGoto.Host.Active)
            Client.Activity.GetGrowthFundReward((_, isFound) =>
            {
                if (isFound) TextTip.Show("成长基金恢复购买成功");
            });
        if (info!.TaskList.Values.Any(task => task.TaskChecker is GiftPackageChecker))
            Client.Activity.GetGiftPackageReward((_, lines) =>
            {
                if (lines is { Count: > 0 }) GetItemDialog.Show("成功购买", lines);
            });
    }
}
