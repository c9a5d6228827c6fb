/*
 * Lets the player choose a number of sweeps for the level handed to Show, and sends it. The three
 * amount buttons share Choose, which limits the number and redraws both texts; UseButton checks
 * gems and plays again, closes the dialog, then sends the request and shows what was won once the
 * reply succeeds.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Asks how often to sweep a level that was won. Each time costs gems and one of the day's plays.</summary>
public class UseSweepDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_UseSweep, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Trial/UseSweepDialog"]);

    public Text txtTime, txtCost;

    private TrialInfo? info;
    [State] private int useAmount = 1;

    private int maxUseAmount => info?.RemainPlayTimes ?? 0;
    private int Cost => useAmount * (info?.SweepGemCost ?? 0);

    public static void Show(TrialInfo level) => UI.Dialog.ShowWith<UseSweepDialog>(ThisInfo, dialog => dialog.info = level);

    public override void SetData()
    {
        txtTime.Value = $"{useAmount}/{maxUseAmount}";
        txtCost.ShowCost(Cost, Client.Me.Gem.Amount);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void BtnAdd() => Choose(useAmount + 1);
    public void BtnReduce() => Choose(useAmount - 1);
    public void BtnMax() => Choose(maxUseAmount);

    private void Choose(int amount)
    {
        // The 1 outweighs the upper limit. With 3 plays left, asking for 4 gives 3 without a word;
        // with none left the amount stays 1, which is the one case where the next line offers VIP.
        useAmount = Math.Max(1, Math.Min(amount, maxUseAmount));
        if (useAmount > maxUseAmount) UI.Interface.ShowDayLimit("提升VIP等级可以增加扫荡次数，是否前往提升？");
        SetData();
    }

    public void UseButton()
    {
        if (info is null || !UI.Interface.CheckGems(Cost)) return;
        if (useAmount > maxUseAmount)
        {
            var ticket = Client.Item.FindItemByType(ItemType.SweepTicket)!;
            UI.Interface.ShowDayLimit($"{ticket.Name}今日使用次数已达上限，提升VIP等级可以增加次数，是否前往提升？");
            return;
        }
        CloseIfOnTop();
        info.Sweep(useAmount, (success, lines) =>
        {
            if (success) GetItemDialog.Show("试炼扫荡获得", lines);
        });
    }
}
