/*
 * Lists the talents to be redrawn with their cost and waits for consent. Both public Show methods
 * turn their talents into cards and pick the currency, soul dust for a hero's and gold for an
 * artifact's, before the private one fills the dialog. OkButton only runs the caller's action,
 * which has to see to payment and request.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Names the talents that are about to be drawn anew, and the price. Whoever opens it closes it, too.</summary>
public class ResetTalentNoticeDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ResetTalentNotice,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/ResetTalentNoticeDialog"]);

    public ResetTalentNoticeItem[] talentItems;
    public Image imgCost;
    public Text txtCost;
    private Action? okButton;

    public static void Show(List<TalentInfo> talents, int cost, Action okButton) =>
        Show([.. talents.Select(TalentCard.Of)], ItemType.SoulStuff, cost, okButton);

    public static void Show(List<ArtifactSkillData> talents, int cost, Action okButton) =>
        Show([.. talents.Select(TalentCard.Of)], ItemType.RewardGold, cost, okButton);

    private static void Show(List<TalentCard> talents, ItemType currency, int cost, Action okButton) =>
        UI.Dialog.ShowWith<ResetTalentNoticeDialog>(ThisInfo, dialog =>
    {
        dialog.okButton = okButton;
        // With 3 places and 2 talents the third place is given null; talents beyond the last place
        // aren't shown.
        foreach (var (index, item) in dialog.talentItems.Index()) item.Show(talents.ElementAtOrDefault(index));
        dialog.imgCost.ShowCurrency(currency);
        dialog.txtCost.Value = $"{cost}";
    });

    public void OkButton() => okButton?.Invoke();
}
