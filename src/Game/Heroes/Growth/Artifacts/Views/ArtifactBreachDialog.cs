/*
 * Lets the player pick up to three tickets and try to breach an artifact whose level is full. The
 * picks are held in `tickets`; the icons report taps through Pick and PutBack, and each change
 * ends in UpdateData, which trims the picks and redraws chance and cost. DoBreach sends them and
 * hands the values from before and after to the result dialog.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Tries to lift a full artifact to its next level. Tickets better the chance.</summary>
public class ArtifactBreachDialog : DialogUI
{
    private const int MaxTickets = 3;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArtifactBreach, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Artifact/ArtifactBreachDialog"]);

    public CommonArtifactIcon beforeIcon, afterIcon;
    public CommonItemIcon matIcon;
    public Text txtAfterLevel, txtProbability, txtNeedCost, txtRemain, txtUseTicket;

    /// <summary>One for each kind, the weakest first.</summary>
    public ArtifactBreachIcon[] TicketIcons;

    /// <summary>One entry for each ticket that is picked.</summary>
    private readonly List<ItemData> tickets = [];
    private ArtifactInfo? artifactInfo;

    public static void Show(ArtifactInfo info) => UI.Dialog.ShowWith<ArtifactBreachDialog>(ThisInfo, dialog => dialog.artifactInfo = info);

    /// <summary>
    /// An attempt changes the amounts of tickets and material, and this brings the open dialog up
    /// to date.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(UpdateData, EventEnum.Item_AmountChange);

    public override void SetData()
    {
        artifactInfo ??= Client.Me.Artifact;
        if (artifactInfo is null) return;
        tickets.Clear();
        beforeIcon.SetData(artifactInfo);
        afterIcon.SetData(artifactInfo);
        // Both icons show the artifact as it is now; only this text tells the level to be reached.
        txtAfterLevel.Value = $"Lv.{artifactInfo.Level + 1}";
        matIcon.SetItemIconData(Client.Artifact.ArtifactBreachMat.Data);
        UpdateData();
    }

    /// <summary>
    /// Sorted by ID, so the order in which the tickets were tapped makes no difference to the
    /// request.
    /// </summary>
    public List<ItemData> getTicketsList() => [.. tickets.OrderBy(ticket => ticket.ID)];

    public void Pick(ItemData ticket)
    {
        // A pick beyond the amount owned is added here and taken out again by UpdateData: with 1
        // owned, a second tap makes 2 and falls back to 1.
        if (tickets.Count < MaxTickets) tickets.Add(ticket);
        UpdateData();
    }

    public void PutBack(ItemData ticket)
    {
        tickets.Remove(ticket);
        UpdateData();
    }

    public void UpdateData()
    {
        if (artifactInfo is null) return;
        var kinds = Client.Item.GetItems(ItemType.ArtifactBreachTicket);
        // No more stay picked than there are: a failed attempt has used them up.
        foreach (var kind in kinds)
            while (Picked(kind) > kind.NowAmount) tickets.Remove(kind);
        // The icons are filled in the order of the kinds; those left over get null and hide.
        foreach (var (index, icon) in TicketIcons.Index()) icon.SetIconData(kinds.ElementAtOrDefault(index), Picked);
        txtProbability.Value = $"{artifactInfo.BreachRate(tickets)}%";
        // Counts the places still free, not the tickets used: one pick reads 2/3.
        txtUseTicket.Value = $"{MaxTickets - tickets.Count}/{MaxTickets}";
        var owned = Client.Artifact.ArtifactBreachMat.Amount;
        txtNeedCost.ShowCost(artifactInfo.BreachMatAmount, owned, $"{artifactInfo.BreachMatAmount}");
        txtRemain.Value = $"{owned}";
    }

    private int Picked(ItemData kind) => tickets.Count(ticket => ticket == kind);

    public void DoBreach()
    {
        if (artifactInfo is not { } info) return;
        if (Client.Artifact.ArtifactBreachMat is var material && material.Amount < info.BreachMatAmount)
        {
            Shortages.Tell(material.Data, "龙晶数量不足，无法突破");
            return;
        }
        // Copies the values before the request, since a breach changes `info` itself and the
        // result compares old with new.
        var oldInfo = new ArtifactPropInfo(info);
        info.Breach(getTicketsList(), (isAnswered, isBreached) =>
        {
            if (!isAnswered || !this.Exists()) return;
            // After a failure the dialog stays open for another attempt.
            if (isBreached) CloseIfOnTop();
            ArtifactResultDialog.Show(oldInfo, isBreached ? new(info) : null);
        });
    }
}

/// <summary>A kind of ticket. A tap picks one, its minus puts one back.</summary>
public class ArtifactBreachIcon : HoldButton
{
    public PickedItem picked;
    public Text txtBonus;
    [Own] public ArtifactBreachDialog dialog;
    [State] private ItemData? itemInfo;

    /// <param name="itemData">Null hides the icon.</param>
    public void SetIconData(ItemData? itemData, Func<ItemData, int> count)
    {
        itemInfo = itemData;
        Host.Active = itemData is not null;
        if (itemData is null) return;
        Host.Name = $"{itemData.ID}";
        picked.Show(itemData, count(itemData));
        // Set anew on each call, because it has to put back the kind that the icon shows now.
        picked.cutButton.cutAction = () => dialog.PutBack(itemData);
        txtBonus.Value = $"+{itemData.ItemParam}%";
    }

    protected override void Step()
    {
        if (itemInfo is not null) dialog.Pick(itemInfo);
    }
}
