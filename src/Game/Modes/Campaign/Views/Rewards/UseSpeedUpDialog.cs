/*
 * Lets the player choose a number of speed-up scrolls, for the campaign or for the trials, within
 * what he owns and what the day still allows. The caller passes an action to Show; UseButton
 * checks the amount and calls it with the item and the amount. The amount buttons reach the open
 * dialog through instance. UseSpeedUpButton is the campaign's caller: it sends the request, counts
 * the scrolls on success, and replaces this dialog with the earnings.
 */
namespace GameUI;

using Engine;
using GameClient;

public enum UseSpeedUpType { Campaign, Trials }

/// <summary>Asks how many scrolls to use. Its caller sends the request, and closes it when that has succeeded.</summary>
public class UseSpeedUpDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/UseSpeedUpDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_UseSpeedUp, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static UseSpeedUpDialog? instance => Newest.Of<UseSpeedUpDialog>();

    public CommonItemIcon itemIcon;
    public Text txtName, txtDescription, txtUseAmount, txtUseTimes, txtTip;
    [State] private UseSpeedUpType useSpeedUpType;
    [State] private int useAmount = 1;
    private Action<int, int>? Use;

    private static ItemData sweepTicket => Client.Item.FindItemByType(ItemType.SweepTicket)!;

    private (int Used, int Limit) Today => useSpeedUpType == UseSpeedUpType.Trials
        ? (Client.Trial.TodayUseSpeedTimes, Client.Trial.UseSpeedUpLimit)
        : (Client.Campaign.TodayUseSpeedTimes, Client.Campaign.UseSpeedUpLimit);

    /// <summary>
    /// Never negative, even if the count of uses has passed the limit, for instance after the limit
    /// has dropped.
    /// </summary>
    private int maxUseAmount => Math.Max(0, Today.Limit - Today.Used);

    /// <param name="onDone">Gets the scroll's item and the amount.</param>
    public static void Show(UseSpeedUpType type, Action<int, int> onDone) =>
        UI.Dialog.ShowWith<UseSpeedUpDialog>(ThisInfo, dialog =>
        {
            dialog.useSpeedUpType = type;
            dialog.Use = onDone;
        });

    public override void SetData()
    {
        itemIcon.SetItemIconData(sweepTicket);
        txtName.Value = sweepTicket.Name;
        txtDescription.Value = sweepTicket.Description;
        txtTip.Value = useSpeedUpType == UseSpeedUpType.Trials ? "小贴示：使用加速卷轴可以增加试炼完成进度" : "小贴示：使用加速卷轴可以快速获取冒险奖励";
        Refresh();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        Refresh();
        // With the last scroll gone there is nothing left to choose. The closing is handed to
        // AfterChange instead of being done in the middle of the resume.
        if (sweepTicket.NowAmount < 1) UI.Dialog.AfterChange(() => UI.Dialog.CloseIfOnTop(ThisInfo.Type));
    }

    private void Refresh()
    {
        txtUseAmount.Value = $"{useAmount}/{sweepTicket.NowAmount}";
        txtUseTimes.Value = $"{Today.Used}/{Today.Limit}";
    }

    /// <returns>False at the day's limit.</returns>
    public bool ChangeUseAmount(int amount, bool isMax)
    {
        // What the player asks for, capped by what he owns but not yet by the day. With 3 chosen,
        // a step of 5, 10 owned and 6 uses left, wanted is 8, the amount becomes 6, the limit is
        // announced and the result is false.
        var wanted = Math.Min(isMax ? int.MaxValue : Math.Max(1, useAmount + amount), sweepTicket.NowAmount);
        // Stays at 1 even when no scroll or no use is left, so UseButton has to check both again.
        useAmount = Math.Max(1, Math.Min(wanted, maxUseAmount));
        Refresh();
        if (wanted > maxUseAmount) UI.Interface.ShowDayLimit($"提升VIP等级可以增加{sweepTicket.Name}使用次数，是否前往提升？");
        return wanted <= maxUseAmount;
    }

    public void UseButton()
    {
        // A shortage is told before the day's limit, so a player who lacks both hears of the
        // scrolls first.
        if (sweepTicket.NowAmount < useAmount) Shortages.Tell(sweepTicket, $"{sweepTicket.Name}不足");
        else if (useAmount <= maxUseAmount) Use?.Invoke(sweepTicket.ID, useAmount);
        else UI.Interface.ShowDayLimit($"{sweepTicket.Name}今日使用次数已达上限，提升VIP等级可以增加次数，是否前往提升？");
    }
}

public class UseSpeedUpAmountButton : AmountButton
{
    /// <summary>Held beyond the limit, it asks once.</summary>
    protected override void Step()
    {
        // Also stops when the dialog is closed while the button is held, since the null result
        // isn't true either.
        if (UseSpeedUpDialog.instance?.ChangeUseAmount(changeAmount, isMax) != true) this.CancelDelay();
    }
}

/// <summary>Buys idle time on the idle level. A beginner doesn't see it yet.</summary>
[UiElement]
public class UseSpeedUpButton : Component
{
    /// <summary>
    /// The comparison is strict: a clear level of 1004 still hides the button, and 1005 shows it.
    /// </summary>
    private const int LastLevelWithout = 1004;

    protected override void OnCreated()
    {
        this.ListenWhileAlive(RefreshData, EventEnum.UI_EnterGameSight, EventEnum.Game_Campaign_Win);
        // The events tell only of later changes, so the present state is set here.
        RefreshData();
    }

    private void RefreshData() => Host.Active = Client.Campaign.ClearLevel > LastLevelWithout;

    public void SpeedUp()
    {
        if (Client.Campaign.IsBusyWithBoss) TextTip.Show("挑战大妖中不能快速战斗");
        else UseSpeedUpDialog.Show(UseSpeedUpType.Campaign, (_, amount) => Use(amount));
    }

    private static void Use(int amount) => Client.Campaign.GetNowHookCampaign()?.SpeedUp(amount, (success, reward, equips) =>
    {
        // On failure the dialog stays open and no use is counted, so the player can try again.
        if (!success) return;
        Client.Campaign.TodayUseSpeedTimes += amount;
        // Must come before the next dialog is shown, as it closes the scroll dialog only while
        // that is on top.
        UI.Dialog.CloseIfOnTop(UIType.Dialog_UseSpeedUp);
        HookRewardDialog.Show(reward!, equips);
    });
}
