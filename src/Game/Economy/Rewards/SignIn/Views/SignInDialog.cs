/*
 * Shows the sign-in calendar and carries out what a tap on a date calls for. Show refreshes the
 * module first and opens the dialog only with a calendar of the current month. Both the cells and
 * the button for today go through Claim, which picks the action from the date's state and reports
 * payment through ShowPaid. OnFrame redraws when the day turns and fetches anew when the month
 * does, with shownDay and awaitsMonth keeping either from repeating each frame.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The month's calendar, with today's gift above it and the chests for coming often below.</summary>
public class SignInDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SignIn, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/SignIn/SignInDialog"]);

    public SceneObject scrollContent;
    public SignInItem cell;
    public Text txtSignInCount, txtLeftRemedyCount, txtToday;
    public Image imgTodayImage;
    public CommonItemIcon todayIcon;
    public CommonRedPoint redPoint;
    public SignInReward reward;

    /// <summary>
    /// The day last drawn; 0 matches no date and so forces a redraw.
    /// </summary>
    [State] private int shownDay;
    [State] private bool awaitsMonth;

    public static void Show()
    {
        if (!Client.SignIn.GetFunc().CheckUnlocked()) return;
        Client.SignIn.RefreshSignIn(success =>
        {
            if (!success) return;
            // A successful refresh can still leave no list, when the stored calendar and the month
            // the server reports differ.
            if (Client.SignIn.SignInList is null) TextTip.Show("本月签到正在生成中，请稍后再来签到。");
            else UI.Dialog.ShowUI<SignInDialog>(ThisInfo);
        });
    }

    internal static string Double(SignInData day) => $"VIP{day.VIP}双倍";
    public static string Green(int number) => UIData.StrColorDarkGreen + number + UIData.StrColorEnd;

    /// <summary>Does what a day is good for now.</summary>
    /// <param name="isAnnounced">What was paid is told in a dialog of its own first.</param>
    public static void Claim(SignInData day, bool isAnnounced)
    {
        switch (day.GetState())
        {
            case SignInState.AlreadySignIn: TextTip.Show("已经签到过啦"); break;
            case SignInState.NotToday: ItemInfoTipDialog.Show(day.Reward.Data); break;
            case SignInState.NeedVIP:
                NoticeTip.Show(new($"当日签到奖励已领取。\n升级到 VIP{Green(day.VIP)} 可领取双倍奖励，是否充值？", 2, "充值", "取消", DiamondDialog.Show));
                break;
            case SignInState.CanRemedySignIn: AskRemedy(day); break;
            // CanSign and CanVipSignIn both end here, since one request claims whatever is due
            // today.
            default:
                if (UI.Interface.CheckRoom([day.Reward])) Client.SignIn.SignIn(isAnnounced ? Announce : ShowPaid);
                break;
        }

        void Announce(bool success, RewardItemInfo? normal, RewardItemInfo? vip)
        {
            // The summary of paid gifts waits until the player confirms the first dialog.
            if (success) SignInGetDialog.Show(day, normal, vip, () => ShowPaid(true, normal, vip));
        }
    }

    private static void AskRemedy(SignInData day)
    {
        var vip = Client.Me.VIPLevel;
        var vipLine = vip < 1 ? "" : $"\nVIP{Green(vip)}每月可补签 {vip.Data.RemedyCount} 次";
        // A cost below 1 asks without naming a price.
        var question = day.RemedyCost < 1 ? "是否补签该日签到？" : $"是否花费 {Green(day.RemedyCost)} 元宝补签该日签到？";
        NoticeTip.Show(new(question + vipLine, () => Client.SignIn.RemedySignIn(day, ShowPaid)));
    }

    private static void ShowPaid(bool success, RewardItemInfo? normal, RewardItemInfo? vip)
    {
        if (success) GetItemDialog.Show("获得签到奖励", [.. new[] { normal, vip }.OfType<RewardItemInfo>()]);
    }

    public override void SetData()
    {
        SetSignInList();
        Client.Activity.GetActivityByType(ActivityType.SignIn)?.Read();
    }

    protected override void OnFrame()
    {
        // Compares the month the server last reported with the current one, so a stale calendar is
        // not redrawn for a new month's day.
        if (Client.SignIn.Month == Client.System.CurrentMonth)
        {
            if (shownDay != Client.System.CurrentDay) SetSignInList();
        }
        else if (!awaitsMonth)
        {
            // Set before the delay, or every frame of the wait would schedule another fetch.
            awaitsMonth = true;
            // Asked at once, the server might still tell of the old month.
            this.Delay(FetchMonth, 3);
        }
    }

    /// <summary>
    /// Success is ignored on purpose of retrying: if the month still differs, OnFrame starts
    /// another wait of 3. If it now matches, shownDay 0 makes the next frame redraw.
    /// </summary>
    private void FetchMonth() => Client.SignIn.RefreshSignIn(_ =>
    {
        awaitsMonth = false;
        shownDay = 0;
    });

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetSignInList();
    }

    public void TodySigninButton()
    {
        if (Client.SignIn.TodaySignInData is { } today) Claim(today, isAnnounced: false);
    }

    public void ShowTodyRewardInfoButton() => ItemInfoTipDialog.Show(Client.SignIn.TodaySignInData?.Reward.Data);
    public void SignInRuleButton() => CommonRuleDialog.Show(Client.SignIn.GetFunc()!);

    private void SetSignInList()
    {
        var signIn = Client.SignIn;
        // Stored before the check for a calendar, so that a missing one does not make OnFrame try
        // again each frame.
        shownDay = Client.System.CurrentDay;
        if (signIn is not { SignInList: { } days, TodaySignInData: { } today }) return;
        txtSignInCount.Value = $"累签奖励（本月已累计签到 {Green(signIn.SignInCount)} 次）";
        txtLeftRemedyCount.Value = $"本月剩余补签次数：{Green(signIn.LeftRemedyCount)}/{Green(Client.Me.VIPLevel.Data.RemedyCount)}";
        scrollContent.ShowCopies(cell, days.Values, (part, day) => part.Show(day));
        todayIcon.SetItemIconData(today.Reward.Data, today.Reward.Amount, "x");
        // Stays coloured while a gift is due or a higher VIP level would bring one; grey once the
        // date has nothing more to give.
        UIGrey.SetGreyMaterailAll(imgTodayImage, !today.CanSignIn);
        // Once signed in, a day that still shines has its second gift to offer.
        txtToday.Value = signIn.NormalSign && today.CanSignIn ? Double(today) : "今日签到";
        redPoint.SetData(signIn.NotifyMark);
        reward.UpdateInfo();
    }
}

/// <summary>One date of the calendar.</summary>
[UiElement]
public class SignInItem : Component
{
    private const float ClaimedAlpha = 0.38f;

    public CommonItemIcon itemIcon;
    public CanvasGroup gift;
    public Text txtDays, txtVipSignTip;
    public SceneObject goRemedy, goCanSignIn, goHadReward;
    public TweenScale stamp;

    [State] private SignInData? data;

    public void Show(SignInData day)
    {
        var state = day.GetState();
        // NeedVIP counts as claimed, because the normal gift has been taken by then. CanVipSignIn
        // does not, as the double is still to be collected.
        bool isClaimed = state is SignInState.AlreadySignIn or SignInState.NeedVIP;
        // The stamp plays only when a cell already on show turns claimed. Dates claimed before the
        // first display get no animation, and the test must come before goHadReward is updated
        // below.
        if (data is not null && isClaimed && !goHadReward.Active) OpenClose.Restart(stamp);
        data = day;
        Host.Name = $"{day.Day}";
        itemIcon.SetItemIconData(day.Reward.Data, day.Reward.Amount, "x");
        txtDays.Value = $"{day.Day}天";
        goRemedy.Active = state == SignInState.CanRemedySignIn;
        txtVipSignTip.ShowFlag(day.VIP > 0 && !goRemedy.Active ? SignInDialog.Double(day) : null);
        // Marks dates on which a tap brings something now: a gift due today or a missed day that
        // can be made up for.
        goCanSignIn.Active = day.RedPointCanSignIn || goRemedy.Active;
        goHadReward.Active = isClaimed;
        gift.alpha = isClaimed ? ClaimedAlpha : 1;
    }

    /// <summary>
    /// Relies on Show having given the cell its date.
    /// </summary>
    public void Claim() => SignInDialog.Claim(data!, isAnnounced: true);
}

/// <summary>The entry of the sign-in on the main screen.</summary>
public class SignInName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.SignIn.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.SignIn.NotifyMark;

    public void Show() => SignInDialog.Show();
}
