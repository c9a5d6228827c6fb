/*
 * Shows the guild's tasks as a list of cards and offers the manual refresh. Show checks guild and
 * unlocking, then has the module update its tasks before the board opens. ShowContent redraws from
 * the module's list on opening, after a manual refresh and whenever OnAutoRefresh fires. The
 * scroll position is static, so it outlives a hidden board.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The guild's tasks, a card each.</summary>
public class ImmortalTaskBoard : GuildMenu
{
    public const string ITEM_NAME = "UI/Dialog/ImmortalTask/ImmortalTaskBoard";
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_ImmortalTask, ITEM_NAME);

    public Text txtTitle, txtRefreshTimes;
    public SceneObject goEmpty, initTaskPos;
    public ImmortalTaskItem card;

    /// <summary>Where the list was scrolled to when the board gave way to another menu: a step back finds it so.</summary>
    private static Vector2 scrolled;

    /// <summary>The task for which a team is chosen.</summary>
    public static ImmortalTaskInfo? NowInfo { get; set; }

    public static void Show()
    {
        var func = Client.ImmortalTask.GetFunc();
        if (Client.Me.Guild is null)
        {
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Show_Lock_Tip);
            TextTip.Show($"{func?.DisplayName}在加入{Client.Guild.Word}后开启");
        }
        else if (!func.CheckUnlocked()) return;
        else if (UI.Dialog.CurrentMenu == ThisInfo.Type) UI.Dialog.UIBackTo(new UIStack(ThisInfo.Type));
        else
            Client.ImmortalTask.UpdateInfo(success =>
            {
                // Must precede Bring, since SetData applies this position: a fresh opening starts
                // at the top.
                scrolled = default;
                if (success) Bring(ThisInfo);
                else TextTip.Show("一大波任务正在袭来...");
            });
    }

    public override void SetData()
    {
        base.SetData();
        initTaskPos.Rect!.AnchoredPosition = scrolled;
    }

    public override void HideUI()
    {
        scrolled = initTaskPos.Rect!.AnchoredPosition;
        base.HideUI();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Being subscribed is also what lets the module fetch new tasks when an hour comes;
        // without a listener it only lights its mark.
        Client.ImmortalTask.OnAutoRefresh += ShowContent;
    }

    /// <summary>
    /// Must mirror OnEnabled, or a closed board would go on being redrawn and keep the module
    /// fetching. The module itself may be absent by then.
    /// </summary>
    protected override void OnDisabled() => Client.ImmortalTask?.OnAutoRefresh -= ShowContent;

    protected override void SetData(GuildInfo info)
    {
        txtTitle.Value = Client.ImmortalTask.GetFunc()?.DisplayName ?? "";
        ShowContent();
    }

    public void ShowContent()
    {
        var module = Client.ImmortalTask;
        txtRefreshTimes.Value = $"刷新次数：{module.TodayRefreshedTimes}/{module.TodayCanRefreshTimes}";
        // Reading this property sorts the tasks anew, so the cards follow the present states.
        var tasks = module.TaskInfoList;
        goEmpty.Active = tasks.Count == 0;
        initTaskPos.ShowCopies(card, tasks, (item, task) => item.SetItemData(task));
    }

    /// <summary>A player whom an item's source has brought here goes back to that item.</summary>
    public override void BtnClose()
    {
        if (UI.Dialog.HasMenuType(GuildBoard.ThisInfo.Type, isCurrent: false)) base.BtnClose();
        else UI.Dialog.CloseUI();
    }

    public override void BtnShowRule() => CommonRuleDialog.Show(Client.ImmortalTask.GetFunc()!);

    public void BtnRefreshTask()
    {
        // The limit is enforced here, as RefreshInfo doesn't look at it.
        if (Client.ImmortalTask.TodayRefreshedTimes >= Client.ImmortalTask.TodayCanRefreshTimes) TextTip.Show("任务刷新次数不足");
        else
            Client.ImmortalTask.RefreshInfo(success =>
            {
                // The board may have been closed before the answer came.
                if (success && this.Exists()) ShowContent();
            });
    }
}
