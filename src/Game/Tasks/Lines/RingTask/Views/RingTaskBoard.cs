/*
 * Draws the ring quest from the state in Client.RingTask and passes the player's choices back to
 * it. Show asks the server for an offer if there is neither offer nor errand, then opens the
 * board. SetData picks ShowTask or ShowOffer, and runs again at RingTask_RefreshInfo, so the
 * module's changes reach the screen by that event and not by return values. A tile of the offer
 * leads through CheckStart to the details dialog. Drawing has effects: ShowTask claims a completed
 * errand and starts the talk of one that has arrived.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The ring quest: the map with the hero, and below it the offer or the errand that runs.</summary>
public class RingTaskBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/RingTask/RingTaskBoard";

    /// <summary>Larger numbers are told in short.</summary>
    private const int MostInFull = 9999;

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_RingTask, ITEM_NAME, hasBorder: false);

    public RingTaskItem[] TaskList;
    public RingTaskItem ItemGoal;
    public CommonItemIcon IconGoal;
    public Text txtOffer, txtTitle, txtRemainTime, txtGoal, txtDesc, txtFinish, txtGoto, txtRefreshTimes;
    public RewardRow RewardItems;
    public SceneObject goNoTask, goInTask, btnGotoTask;
    public RingTaskMap ringTaskMap;
    public CommonRedPoint redPoint;

    /// <summary>
    /// Read from the module at each use, since SetOffer drops the errand and leaves null here, for
    /// instance after a claim.
    /// </summary>
    private static RingTaskInfo? Task => Client.RingTask.CurTaskInfo;

    /// <summary>
    /// With neither errand nor offer, Show is its own callback: once SetOffer has filled
    /// CurTaskList, the second pass opens the board.
    /// </summary>
    public static void Show()
    {
        if (!Client.RingTask.GetFunc().CheckUnlocked()) return;
        if (UI.Dialog.CurrentMenu == ThisInfo.Type) UI.Dialog.UIBackTo(new UIStack(ThisInfo.Type));
        else if (Task is not null || Client.RingTask.CurTaskList is not null) UI.Dialog.ShowUI<RingTaskBoard>(ThisInfo);
        else Client.RingTask.RefreshInfo(false, Completion.OnSuccess(Show));
    }

    /// <summary>Whether a task can be begun; if not, the player is told why.</summary>
    public static bool CheckStart(RingTaskData task)
    {
        // The limits of day and week come before the gold, so a player who has reached one is not
        // sent to the gold check.
        if (Client.RingTask.LimitReached is not { } limit) return UI.Interface.CheckGold(task.GoldCost);
        TextTip.Show(limit);
        return false;
    }

    public static bool CheckRoom(RingTaskInfo task)
    {
        bool fits = Client.Bag.IsBagRoomsEnough(task.NowTaskReward());
        if (!fits) TextTip.Show("当前背包已满，无法领取环任务奖励");
        return fits;
    }

    /// <summary>
    /// The destination is reckoned from the stored place, which GetReward moves on only after a
    /// claim, so the text holds for the whole errand. From map 2, index 3, a task of 600 seconds
    /// ends at map 2, index 0; one of 1800 seconds ends at map 3, index 0.
    /// </summary>
    public static string Describe(RingTaskData task) =>
        task.Description.Replace("$", UIData.StrColorDkBlue + RingPlace.Stored.After(task).Name + UIData.StrColorEnd);

    /// <summary>The goods that a task asks for, or else its kind. The tile has no room for a large holding.</summary>
    public static void ShowGoal(RingTaskData task, RingTaskItem kind, CommonItemIcon goods)
    {
        // Just one of the two pictures shows: null hides the kind when goods are asked for.
        kind.InitInfo(task.IsDevoteTask ? null : task);
        goods.Host.Active = task.IsDevoteTask;
        if (task.GetDevoteItem is not { } wanted) return;
        goods.SetItemIconData(wanted.Data, wanted.Amount);
        // A holding of 12 with 5 wanted reads "12/5"; above 9999 the label stays as
        // SetItemIconData left it.
        if (wanted.Data!.NowAmount <= MostInFull) goods.labAmount.SetText($"{wanted.Data.NowAmount}/{wanted.Amount}");
    }

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.RingTask_RefreshInfo);

    public override void SetData()
    {
        ringTaskMap.SetData(Task);
        goNoTask.Active = Task is null;
        goInTask.Active = Task is not null;
        if (Task is { } task) ShowTask(task);
        else ShowOffer();
    }

    /// <summary>The player may have come by what he has to hand in.</summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        // Only the goal is drawn again. A full SetData would go through ShowTask, which can claim
        // the reward or start the talk.
        if (Task is { } task) SetItemGoal(task);
    }

    public void ShowRuleDialog() => RingTaskRuleDialog.Show();

    public void RefreshTask()
    {
        var module = Client.RingTask;
        if (module.TodayRefreshedTimes < module.TodayCanRefreshTimes)
        {
            module.RefreshInfo(true, null);
            return;
        }
        TextTip.Show("环任务刷新次数不足");
        // Paying only sets the day's count back to 0; the player still has to ask for the new
        // offer. The price grows with each reset of the day: the first costs the base price, the
        // third three times as much.
        NoticeTip.Show(new($"刷新次数不足，是否花费 {Red($"{module.TodayResetCost} 元宝")} 重置环任务刷新次数？\n{Red("（提升VIP可以获得更多免费次数）")}", () =>
        {
            if (!UI.Interface.CheckGems(module.TodayResetCost)) return;
            module.ResetRefresh(success =>
            {
                if (success) TextTip.Show("重置成功");
            });
        }));
    }

    /// <summary>To what has to be done at the destination.</summary>
    public void GoToTask()
    {
        if (Task is not { Data: var data } task) return;
        if (data.IsTalkTask) Client.RingTask.CurTalkManager.StartTalk();
        else if (data.IsDevoteTask) DevoteItemDialog.Show();
        else TaskGoToButton.GoTo(data.GotoViewName, data.GotoViewArgs, task.TaskChecker);
    }

    public void FinishNow()
    {
        // Room is checked before both ways, paying and claiming, because either ends with the
        // rewards going into the bag.
        if (Task is not { } task || !CheckRoom(task)) return;
        // If a claim is already under way, GetReward returns without calling back, so a repeated
        // call opens no second reward window.
        if (task.State == RingTaskState.Doing) RingTaskFinishNowDialog.Show();
        else
            task.GetReward((success, lines) =>
            {
                if (success) GetItemDialog.Show("完成环任务奖励", lines);
            });
    }

    private static string Red(string text) => UIData.StrColorRed + text + UIData.StrColorEnd;

    private void ShowOffer()
    {
        var module = Client.RingTask;
        txtOffer.Value = $"请选择第 {module.RingCount} 环任务";
        txtRefreshTimes.Value = $"刷新次数：{module.TodayRefreshedTimes}/{module.TodayCanRefreshTimes}";
        // Slots beyond the end of the offer get null and hide: with two tasks, a third slot stays
        // empty.
        foreach (var (index, slot) in TaskList.Index()) slot.InitInfo(module.CurTaskList?.ElementAtOrDefault(index));
    }

    private void ShowTask(RingTaskInfo task)
    {
        // Must come before the talk is started below: it enables the checker once the journey is
        // over, and the end of the talk is counted through that checker.
        task.CheckReach();
        var data = task.Data;
        // RemainSecs is also 0 for a completed task, so arrival has to exclude that state.
        bool isDone = task.State == RingTaskState.Completed, isReached = !isDone && task.RemainSecs == 0;
        txtTitle.Value = $"{Client.RingTask.RingCount} 环 {data.Name}";
        txtDesc.Value = Describe(data);
        txtRemainTime.CountDown(() => task.RemainSecs, left => left == 0 && !isDone ? "已到达目的地" : task.RemainTimeDesc(), SetData);
        txtFinish.Value = isDone ? "领取奖励" : "元宝完成";
        txtGoto.Value = data.IsTalkTask ? "前往对话" : data.IsDevoteTask ? "前往捐赠" : data.GotoBtnText is { Length: > 0 } caption ? caption : "前往";
        btnGotoTask.Active = isReached;
        redPoint.SetData(isDone ? task.NotifyMark : null);
        RewardItems.Show(task.NowTaskReward());
        SetItemGoal(task);
        // Each redraw of a completed errand comes here again; isClaiming in the errand keeps that
        // to one request at a time. With a full bag the errand stays complete and can be claimed
        // later.
        if (isDone) FinishNow();
        else if (isReached && data.IsTalkTask) GoToTask();
    }

    private void SetItemGoal(RingTaskInfo task)
    {
        ShowGoal(task.Data, ItemGoal, IconGoal);
        // Completed is asked first, because IsRunning is false then too. For a journey of 600
        // seconds, IsRunning turns true at 599 left.
        txtGoal.Value = "任务目标 " + (task.State == RingTaskState.Completed ? "<color=green>（已完成）</color>"
            : !task.IsRunning ? Red("(正在前往)")
            : task.Data.GetDevoteItem is { } wanted ? DescribeGoods(wanted)
            : Red(task.Data.IsTalkTask ? "（正在前往）" : "（待挑战）"));
    }

    private static string DescribeGoods(ItemAmount wanted)
    {
        int held = wanted.Data!.NowAmount;
        // The wanted amount decides the form: if it is at most 9999, the smaller holding also fits
        // in full, as in 300/500. For 20000 both numbers are shortened.
        return held >= wanted.Amount ? "<color=green>（待交付）</color>"
            : Red(wanted.Amount > MostInFull ? $"（{DevoteItemDialog.Count(wanted)}）" : $"（{held}/{wanted.Amount}）");
    }
}

/// <summary>The picture of an errand: its kind, in the frame of its best reward. In the offer it also has its name and length.</summary>
public class RingTaskItem : Component
{
    private const int HighestGrade = 5;

    public Image imgIcon, imgFrame;
    public Image? effect;
    public Text? txtName, txtTime;
    [State] private RingTaskData? data;

    /// <summary>Null hides it.</summary>
    public void InitInfo(RingTaskData? task)
    {
        data = task;
        Host.Active = task is not null;
        if (task is null) return;
        // The appended 1 keeps Max from failing on an empty list and is the lowest frame: grades 2
        // and 4 give 4, no rewards give 1.
        int grade = Client.RingTask.RewardOf(task).Select(reward => reward.Data?.Grade ?? 0).Append(1).Max();
        imgFrame.Sprite = AtlasManager.GetSprite(UIData.RuneStoneFrameName + grade);
        imgIcon.Sprite = AtlasManager.GetSprite(
            task.IsDevoteTask ? "Button_Bag" : task.IsTalkTask ? "Icon_UI_Talk" : task.IsFightTask ? "Icon_UI_Challenge" : "Icon_UI_Trial");
        // The cast keeps the division from being one of whole numbers: grade 3 gives 0.6, grade 5
        // full strength.
        effect?.Color = Color.White.WithAlpha((float)task.Grade / HighestGrade);
        txtName.SetText(task.Name);
        txtTime.SetText(CommonUtil.GetSingleTime(task.Time));
    }

    public void StartTask()
    {
        if (data is not null && RingTaskBoard.CheckStart(data)) RingTaskDetailsDialog.Show(data);
    }
}

/// <summary>The ring quest's building in the city.</summary>
public class RingTaskName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.RingTask.GetFunc();
    /// <summary>
    /// Each errand makes its own mark under this one.
    /// </summary>
    public override NotifyMark GetNotifyMark() => Client.RingTask.NotifyMark;

    public void Show() => RingTaskBoard.Show();
}
