namespace GameUI;

using Engine;
using GameClient;

/// <summary>The page of an activity that has no screen of its own: its poster, its rule, and its tasks, trades and packages.</summary>
public class ActivityNormalPage : Component
{
    public Text txtShortDesc, txtTime, txtDetail;
    public RawImage imgDetailPic;
    public TaskGoToButton taskGoto, detailGoto;
    public SceneObject initTaskPos, posExchanges, lopGiftPackages;
    public ScrollView scroll;
    public ActivityTaskItem taskRow;
    public ExchangeTaskItem exchangeRow;
    public GiftPackageItem packageRow;

    [State] private ActivityInfo? info;

    protected override void OnEnabled() =>
        this.ListenWhileShown(RefreshData, EventEnum.System_OrderPaied, EventEnum.System_ActivityPaied, EventEnum.System_OverDay);
    protected override void OnDisabled() => info = null;

    public void SetData(ActivityInfo? activity)
    {
        if (activity is null) return;
        bool isNew = info != activity;
        info = activity;
        (txtShortDesc.Value, txtDetail.Value) = (activity.ShortDesc, activity.Detail);
        txtTime.Value = activity.IsForever ? "" : $"活动时间：\n{activity.GetTimeDesc(ActivityTimeType.Normal)}";
        taskGoto.Host.Active = activity.GotoViewName.Length > 0;
        taskGoto.SetData(activity.GotoViewName, activity.GetGotoViewArgs(), activity.GotoBtnText);
        imgDetailPic.ShowWhenLoaded(() => (info ?? activity).DetailPic);
        activity.Read();
        RefreshData();
        if (!isNew) return;
        scroll.Position = new(0, 1);
        CollectPaid();
    }

    public void RefreshData()
    {
        if (info is null) return;
        var tasks = info.GetTaskList();
        var conditions = tasks.ConvertAll(task => task.TaskChecker);
        initTaskPos.ShowCopies(taskRow, tasks.Where(task => task.TaskChecker is not (PurchaseChecker or ExchangeChecker)),
            (row, task) => row.SetItemData(task));
        posExchanges.ShowCopies(exchangeRow, conditions.OfType<ExchangeChecker>(), (row, trade) => row.SetItemData(trade));
        lopGiftPackages.ShowCopies(packageRow, conditions.OfType<GiftPackageChecker>(), (row, package) => row.SetItemData(package));

        var fund = tasks.Find(task => task.TaskChecker is GrowthFundChecker && task.Progress < task.Goal);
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
