/*
 * Sorts the tasks of one activity into three lists and handles the taps on their rows.
 * ActivityRows.Show picks the list by the type of each task's checker and hands the task or its
 * checker to a row through SetItemData. A row keeps what it was last given and its buttons act on
 * that, so SetItemData has to run before a tap can. Claim and ProgressOf are static, so the trade
 * rows and other screens follow the same rules as the task rows. The rows here listen for no
 * events: a changed state shows once Show is called again.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The tasks, trades and packages of an activity, each kind in rows of its own.</summary>
[UiElement]
public class ActivityRows : Component
{
    [Own] public ScrollView scroll;
    public SceneObject initTaskPos, posExchanges, lopGiftPackages;
    public ActivityTaskItem taskRow;
    public ExchangeTaskItem exchangeRow;
    public GiftPackageItem packageRow;

    [State] private ActivityInfo? shown;

    /// <summary>Another activity begins at its first row.</summary>
    public void Show(ActivityInfo? activity)
    {
        // Null counts as an activity without tasks, so the three lists are given nothing rather
        // than left with the last activity's rows.
        var tasks = activity?.GetTaskList() ?? [];
        var conditions = tasks.ConvertAll(task => task.TaskChecker);
        // A purchase gets no plain row. The package list takes only GiftPackageChecker, so a
        // purchase that is neither package nor trade has no row here.
        initTaskPos.ShowCopies(taskRow, tasks.Where(task => task.TaskChecker is not (PurchaseChecker or ExchangeChecker)),
            (row, task) => row.SetItemData(task));
        posExchanges.ShowCopies(exchangeRow, conditions.OfType<ExchangeChecker>(), (row, trade) => row.SetItemData(trade));
        lopGiftPackages.ShowCopies(packageRow, conditions.OfType<GiftPackageChecker>(), (row, package) => row.SetItemData(package));
        // Compared before shown is replaced; a redraw of the same activity leaves the player where
        // they had scrolled.
        if (shown != activity) scroll.Position = new(0, 1);
        shown = activity;
    }
}

/// <summary>A task of an activity. A tap claims its reward, or says why not.</summary>
[UiElement]
public class ActivityTaskItem : Component, IPointerClick
{
    public Text labName, labProgress;
    public RewardRow posReward;
    public TaskGoToButton goToButton;
    public SceneObject goClaim, goLit, imgStateTag;

    [State] private TaskInfo? info;

    /// <summary>
    /// Completed and Rewarded fall through to an empty text; the claim button and the tag speak for
    /// them.
    /// </summary>
    public static string ProgressOf(TaskInfo task) => task.State switch
    {
        TaskState.Locked => "未开启",
        TaskState.Doing => task.ProgressStr,
        TaskState.Fail => "未完成",
        _ => "",
    };

    /// <summary>
    /// The state is checked before the room for the goods, and the request goes out only when both
    /// allow it. A failed request shows nothing here.
    /// </summary>
    public static void Claim(TaskInfo task)
    {
        if (!task.CanGetReward) TextTip.Show(task.State switch { TaskState.Locked => "任务尚未开启", TaskState.Rewarded => "奖励已领取", _ => "任务尚未完成" });
        else if (UI.Interface.CheckRoom(task.Data.RewardList))
            task.GetReward((success, lines) =>
            {
                if (success) GetItemDialog.Show(task.Data.Name, lines);
            });
    }

    public void SetItemData(TaskInfo task)
    {
        info = task;
        labName.Value = task.Data.Name;
        labProgress.Value = ProgressOf(task);
        posReward.Show(task.Data.RewardList);
        goToButton.SetData(task.Data.GotoViewName, task.Data.GotoViewArgs, task.Data.GotoBtnText);
        // Relies on the order of TaskState: a value declared from Completed onwards loses the
        // button, so reordering the enum changes this row.
        goToButton.Host.Active = task.State < TaskState.Completed && !string.IsNullOrEmpty(task.Data.GotoViewName);
        goClaim.Active = goLit.Active = task.CanGetReward;
        imgStateTag.Active = task.State == TaskState.Rewarded;
    }

    public void GetReward() => Claim(info!);
    public void OnPointerClick(PointerEvent e) => GetReward();
}

/// <summary>A trade: what is handed in, and what it brings.</summary>
[UiElement]
public class ExchangeTaskItem : Component
{
    public Text labName, labProgress;
    public RewardRow posCost, posReward;
    public SceneObject goExButton, imgStateTag;

    [State] private ExchangeChecker? checker;

    public void SetItemData(ExchangeChecker trade)
    {
        checker = trade;
        var task = trade.Info;
        labName.Value = task.Data.Name;
        labProgress.Value = ActivityTaskItem.ProgressOf(task);
        posCost.Show(trade.CostList);
        posReward.Show(task.Data.RewardList);
        // Locked and Fail get neither the button nor the tag; only the progress text explains
        // them.
        goExButton.Active = task.State == TaskState.Doing;
        imgStateTag.Active = task.State is TaskState.Completed or TaskState.Rewarded;
    }

    public void ExChangeButton()
    {
        // Held in a local, so the confirmation trades what was tapped even if this row is given
        // another trade meanwhile. The state is asked anew at the tap, as the items may have
        // changed since the row was drawn.
        var trade = checker!;
        var state = trade.GetExchangeState();
        if (state != ExchangeState.CanExchange) TextTip.Show(state == ExchangeState.Limited ? "已达兑换次数上限" : "所需物品不足");
        else NoticeTip.Show(new("是否确定兑换？", () => trade.Exchange(ShowGoods)) { OkText = "兑换" });
    }

    private static void ShowGoods(bool success, List<RewardItemInfo>? lines)
    {
        if (success) GetItemDialog.Show("成功兑换", lines);
    }
}

/// <summary>A package for money, with all that it holds.</summary>
[UiElement]
public class GiftPackageItem : Component
{
    public Text txtName, txtLimitTimes, txtBtnText;
    public Image imgIcon;
    public SceneObject goBuy, goSoldOut;
    public RewardRow posReward;

    [State] private GiftPackageChecker? checker;

    public void SetItemData(GiftPackageChecker package)
    {
        checker = package;
        var data = package.Info.Data;
        txtName.Value = data.Name;
        txtLimitTimes.Value = "限购 " + package.ProgressStr;
        txtBtnText.Value = data.GotoBtnText ?? "";
        imgIcon.Show(data.Icon);
        posReward.Show(data.RewardList);
        goSoldOut.Active = package.GetState() == GiftPackageState.Limited;
        // Reads back the value set just above, so the order matters; one of the two is shown, not
        // both.
        goBuy.Active = !goSoldOut.Active;
    }

    public void ShowContent() => GiftPackageInfoDialog.Show(checker!);
    public void Buy() => checker!.BuyGiftPackage();
}
