/*
 * Shows the carnival as a row of days, the tabs of the chosen day and the task rows of the chosen
 * tab. The choice is held only as an activity ID in a static field. SetData looks up the day and
 * the tab from that ID at each drawing, and a tap on either changes the ID and asks for another
 * drawing. The same drawing runs when the board resumes and when the carnival is initialised
 * again. CarnivalActivityName is the entry that opens the board.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The first days' festival: its main reward, its days, their tabs and tasks.</summary>
public class CarnivalActivityBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/CarnivalActivityBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_CarnivalActivity, ITEM_NAME);

    private const float ClosedDayAlpha = 0.5f;

    /// <summary>Kept as a number, through steps back and new versions of the carnival.</summary>
    private static int showActivity;

    public Text txtTime, txtDes, txtProcess;
    public RawImage imgPoster;
    public RewardRow mainReward;
    public Slider slider;
    public SceneObject togDay, togActivity, goEmpty;
    public ShopTab dayTag, tabTag;
    public ActivityRows rows;

    private static CarnivalActivity? Carnival => Client.Carnival.Activity;

    public static void Show() => Show(null);

    /// <param name="activity">A tab; without one the first of the last day that has begun.</param>
    public static void Show(ActivityInfo? activity)
    {
        if (Carnival is null) TextTip.Show("未查询到开服活动");
        else if (activity is { IsBegin: false }) TextTip.Show("活动未开启");
        else
        {
            // 0 stands for no choice: SetData then finds no tab with that ID and falls back to the
            // latest day.
            showActivity = activity?.ID ?? 0;
            UI.Dialog.ShowUI<CarnivalActivityBoard>(ThisInfo, board => board.SetData());
        }
    }

    public override void SetData()
    {
        // Set before the early return, so the empty notice also appears when there is no carnival
        // or no day has begun.
        goEmpty.Active = Carnival?.LastDayActivity is null;
        if (Carnival is not { LastDayActivity: { } today } carnival) return;
        txtTime.Value = $"活动时间: {carnival.GetTimeDesc(ActivityTimeType.Normal)}";
        txtDes.Value = carnival.ShortDesc;
        txtProcess.Value = $"{carnival.TaskProgress}/{carnival.TaskGoal}";
        // The cast keeps the fraction, and Max guards against a goal of 0: 3 of 12 gives 0.25, 0
        // of 0 gives 0.
        slider.Value = (float)carnival.TaskProgress / Math.Max(1, carnival.TaskGoal);
        mainReward.Show([new RewardItemInfo(carnival.ItemReward.Data, carnival.TaskGoal)]);
        imgPoster.ShowWhenLoaded(() => carnival.AdvPic);

        // If tab 12 belongs to day 3, day 3 opens at tab 12. An ID that is no longer found opens
        // today at its first tab. A day without tabs leaves shownTab null, which ActivityRows.Show
        // accepts.
        var shownDay = carnival.DayActivites.Find(day => day.ActivityInfos.Exists(tab => tab.ID == showActivity)) ?? today;
        var shownTab = shownDay.ActivityInfos.Find(tab => tab.ID == showActivity) ?? shownDay.ActivityInfos.FirstOrDefault();
        togDay.ShowCopies(dayTag, carnival.DayActivites.Take(7), (tag, day) =>
        {
            tag.Show($"第{CommonUtil.GetChineseNum(day.Day)}天", day.NotifyMark, day == shownDay, () => ShowDay(day));
            // A closed day is only dimmed; it can still be tapped, and ShowDay then says why it
            // doesn't open.
            tag.Get<CanvasGroup>()!.alpha = day == shownDay || day.CanShow() ? 1 : ClosedDayAlpha;
        });
        togActivity.ShowCopies(tabTag, shownDay.ActivityInfos, (tag, tab) => tag.Show(tab.Title, tab.NotifyMark, tab == shownTab, () => ShowActivity(tab)));
        rows.Show(shownTab);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void BtnGetReward()
    {
        if (Carnival is not { } carnival) return;
        // The order of the tests picks the message: taken already, then still running, then
        // nothing to claim.
        if (!carnival.CanGetReward) TextTip.Show(carnival.HasGetReward ? "奖励已领取" : carnival.IsBegin ? "活动结束时可以领取奖励" : "当前无奖励可以领取");
        else if (UI.Interface.CheckRoom([carnival.NowReward]))
            carnival.GetReward((success, lines) =>
            {
                if (!success) return;
                CloseIfOnTop();
                GetItemDialog.Show(carnival.Title + "奖励", lines);
            });
    }

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_CarnivalInited);

    private void ShowDay(CarnivalDayActivity day)
    {
        if (day.CanShow()) showActivity = day.ActivityInfos.FirstOrDefault()?.ID ?? 0;
        else TextTip.Show("活动未开启");
        // Drawing again rebuilds the tags, so it is put off instead of being run inside the
        // callback of the tag just tapped. A refused tap draws too, which marks the day that is
        // really chosen.
        this.Delay(SetData, 0);
    }

    private void ShowActivity(ActivityInfo tab)
    {
        showActivity = tab.ID;
        this.Delay(SetData, 0);
    }
}

public class CarnivalActivityName : ActivityEntry
{
    protected override bool HasContent => Client.Carnival.CanShow;

    public override SystemFunc? GetSystemFunc() => Client.Carnival.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Carnival.NotifyMark;

    public void Show() => CarnivalActivityBoard.Show();
}
