/*
 * Presents the normal gift and the VIP double just paid for one date, hiding whichever is null.
 * Show passes the data in as the dialog opens, and BtnOK closes it before running the caller's
 * follow-up.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a date has paid, and what a higher VIP level would add.</summary>
public class SignInGetDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SignInGet, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/SignIn/SignInGetDialog"])
    {
        Turn = NewsTurn.Result,
    };

    public CommonItemIcon itemIcon, vipItemIcon;
    public Text txtRewardAmount, txtVipRewardAmount, labVIPTip, txtVipReward;
    public SceneObject goNormal, goVip;

    [State] private Action? OnDone;

    public static void Show(SignInData data, RewardItemInfo? normalReward, RewardItemInfo? vipReward, Action? onDone) =>
        UI.Dialog.ShowWith<SignInGetDialog>(ThisInfo, dialog => dialog.SetData(data, normalReward, vipReward, onDone));

    public void BtnOK()
    {
        // Closing comes first because the follow-up may open a dialog of its own, as it does for a
        // calendar claim.
        UI.Dialog.CloseUI();
        OnDone?.Invoke();
    }

    private void SetData(SignInData data, RewardItemInfo? normal, RewardItemInfo? vip, Action? onDone)
    {
        OnDone = onDone;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        goNormal.Active = normal is not null;
        goVip.Active = vip is not null;
        itemIcon.SetItemIconData(normal?.Data);
        vipItemIcon.SetItemIconData(vip?.Data);
        // Both gifts show the same amount, as the double is a second copy of the date's reward.
        txtRewardAmount.Value = txtVipRewardAmount.Value = $"x{data.Reward.Amount}";
        txtVipReward.Value = $"VIP{data.VIP}奖励";
        labVIPTip.Value = $"VIP{SignInDialog.Green(data.VIP)}可领取双倍奖励";
        // The hint appears only if the date has a VIP double and it was not paid this time.
        labVIPTip.SetShown(data.VIP > 0 && vip is null);
    }
}
