/*
 * Lets the player choose how many protect signs to spend on his running occupation. Show opens it
 * only for a spot that has not run out, the amount buttons meet in SetUseAmount, and UseButton
 * checks again before DoUseProtect sends chipAmount. The limits are read from ModMine at each use,
 * so they follow changes of the own spot while the dialog is open.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Spends signs on a longer shield for the own spot.</summary>
public class MineProtectSignDialog : DialogUI
{
    private const string UsedUp = "使用次数达到上限";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MineProtectSign, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Mine/MineProtectSignDialog"]);

    public CommonItemIcon itemIcon;
    public Text labSign, labNowAmount, labUseAmount, labTip;
    [State] private int chipAmount;

    private static ItemData Sign => Client.Mine.ProtectSign;
    private static int MaxCount => Client.Mine.MyMine?.RemainUseProtectCount ?? 0;
    /// <summary>
    /// Without an own spot the comparison with null is false, so that case does not count as used
    /// up.
    /// </summary>
    private static bool IsUsedUp => Client.Mine.MyMine?.ProtectCount >= Client.Mine.MaxUseProtectCount;

    public static void Show()
    {
        if (CheckOwnSpot() is not null) UI.Dialog.ShowUI<MineProtectSignDialog>(ThisInfo);
    }

    private static MineInfo? CheckOwnSpot()
    {
        if (Client.Mine.MyMine is { IsOutDate: false } own) return own;
        TextTip.Show(Client.Mine.MyMine is null ? "未占领任何资源位" : "资源位已过期");
        return null;
    }

    public override void SetData()
    {
        itemIcon.SetItemIconData(Sign, 0, "");
        labSign.Value = Sign.Name;
        labNowAmount.Value = $"拥有 {UIData.InDarkGreen(Sign.NowAmount)} 件";
        // Starts at one sign, or at 0 when none can be used.
        chipAmount = Math.Min(1, MaxCount);
        RefreshUseInfo();
    }

    public void AddUseAmount() => SetUseAmount(chipAmount + 1);
    public void ReduceUseAmount() => SetUseAmount(chipAmount - 1);
    public void MaxUseAmount() => SetUseAmount(MaxCount);

    private void SetUseAmount(int amount)
    {
        if (!CheckUsable()) return;
        // CheckUsable has made sure that MaxCount is at least 1; Math.Clamp throws when its upper
        // limit lies below the lower. With a maximum of 4, asking for 5 gives 4 and asking for 0
        // gives 1.
        chipAmount = Math.Clamp(amount, 1, MaxCount);
        RefreshUseInfo();
    }

    private void RefreshUseInfo()
    {
        labUseAmount.Value = $"{chipAmount}/{MaxCount}";
        // At 0 the tip speaks up only if the uses are spent.
        labTip.Value = chipAmount > 0 ? $"共增加 {UIData.InDarkGreen(chipAmount * Sign.ItemParam)} 分钟保护时间" : IsUsedUp ? UsedUp : "";
    }

    /// <summary>Tells the player why not, and where signs come from.</summary>
    private static bool CheckUsable()
    {
        if (MaxCount > 0) return true;
        TextTip.Show(IsUsedUp ? UsedUp : $"{Sign.Name}数量不足");
        if (!IsUsedUp) ItemInfoTipDialog.Show(Sign);
        return false;
    }

    public void UseButton()
    {
        // Without a spot the first check is skipped, so that CheckOwnSpot gives the fitting tip
        // instead of one about missing signs.
        if (Client.Mine.MyMine is not null && !CheckUsable() || CheckOwnSpot() is not { } own) return;
        // Minutes become seconds here: 2 signs of 30 minutes need 3600 seconds left in the
        // occupation. With less, part of the shield would be lost, so the player is asked first.
        if (own.EndTime - Client.System.NowTimeStamp >= chipAmount * Sign.ItemParam * 60) DoUseProtect(own);
        else NoticeTip.Warn(new("保护时间将溢出，是否继续？", () => DoUseProtect(own)));
    }

    private void DoUseProtect(MineInfo own) => own.UseProtect(chipAmount, Completion.OnSuccess(() =>
    {
        CloseIfOnTop();
        // The new shield time shows at once, if the board is still there.
        MineBoard.instance?.UpdateTimeText();
    }));
}
