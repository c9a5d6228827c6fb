/*
 * Confirms the exchange of a discarded talent for one in use. Each Show works out the cost, fills
 * both cards and stores an action that holds the same indices and cost; the button runs that
 * action, and OnExchanged receives the result. Both indices are places in the owner's lists, so
 * the discarded list must be there before Show is called.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Shows the two talents that are about to change places, and the price: soul dust for a hero's, gems for an artifact's.</summary>
public class ExchangeTalentNoticeDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ExchangeTalentNotice,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/ExchangeTalentNoticeDialog"]);

    public ResetTalentNoticeItem discardedIcon, usingIcon;
    public Image imgCost;
    public Text txtCost, txtCostDescribe;

    /// <summary>Sees to the price and asks the server.</summary>
    private Action? exchange;

    public static void Show(HeroInfo info, int discardedIndex, int nowIndex) => UI.Dialog.ShowWith<ExchangeTalentNoticeDialog>(ThisInfo, dialog =>
    {
        var cost = info.GetExchangeNeedPowdr(discardedIndex, nowIndex);
        dialog.SetShowInfo(TalentCard.Of(info.DiscardedTalents![discardedIndex]), TalentCard.Of(info.Talents[nowIndex]), ItemType.SoulStuff, cost);
        // The balance is checked at the press, not at the opening, and the request goes out only
        // if it suffices.
        dialog.exchange = () =>
        {
            if (TalentOffers.CheckDust(cost)) info.ExchangeTalents(discardedIndex, nowIndex, dialog.OnExchanged);
        };
    });

    public static void Show(ArtifactInfo info, int discardedIndex, int nowIndex) => UI.Dialog.ShowWith<ExchangeTalentNoticeDialog>(ThisInfo, dialog =>
    {
        var cost = info.Data.Grade.ExchangeCostGem;
        var discarded = TalentCard.Of(info.DiscardedTalents![discardedIndex].data, discardedIndex);
        dialog.SetShowInfo(discarded, TalentCard.Of(info.Skills[nowIndex]!, nowIndex), ItemType.Gem, cost);
        dialog.exchange = () =>
        {
            if (UI.Interface.CheckGems(cost)) info.ExchangeTalents(discardedIndex, nowIndex, dialog.OnExchanged);
        };
    });

    private void SetShowInfo(TalentCard discarded, TalentCard now, ItemType currency, int cost)
    {
        discardedIcon.Show(discarded);
        usingIcon.Show(now);
        imgCost.ShowCurrency(currency);
        // A dust cost can be negative, which means a refund: -30 is written as 30 with the word
        // for returning. Gems are always labelled as spent.
        txtCostDescribe.Value = cost < 1 && currency == ItemType.SoulStuff ? "返还" : "消耗";
        txtCost.Value = $"{Math.Abs(cost)}";
    }

    public void ExchageButton() => exchange?.Invoke();

    private void OnExchanged(bool success)
    {
        // After a failure the dialog stays open with its action, so the button can be pressed
        // again.
        if (!success) return;
        TextTip.Show("置换成功");
        CloseIfOnTop();
    }
}
