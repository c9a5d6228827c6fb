/*
 * Offers the kinds of charm as buttons and hands the chosen one to whoever opened the dialog.
 * SetData fills the buttons and chooses the first kind that is left; a tap goes from the button
 * back to the dialog, which then marks the choice on all buttons. The amounts come from the open
 * IntensifyPage, or from what the player owns when there is none.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The charms that the open page for strengthening has left. Scripts open it.</summary>
public class ChooseIntensifyDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/ChooseIntensifyDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChooseIntensify, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static ChooseIntensifyDialog? Instance => Newest.Of<ChooseIntensifyDialog>();

    public IntensifySymbolButton[] buttons;
    private Action<ItemData?>? onSelect;
    [State] private ItemData? selected;

    public static void Show() => UI.Dialog.ShowUI<ChooseIntensifyDialog>(ThisInfo);
    public static void Show(Action<ItemData?>? onSelect) => UI.Dialog.ShowUI<ChooseIntensifyDialog>(ThisInfo, dialog => dialog.SetData(onSelect));

    public override void SetData()
    {
        base.SetData();
        var charms = IntensifyPage.Charms;
        // Stops at the shorter of the two, so neither a spare button nor a spare charm breaks the
        // loop.
        for (int i = 0; i < Math.Min(charms.Count, buttons.Length); i++)
        {
            buttons[i].SetData(charms[i]);
            // Charms come weakest first, so this takes the weakest that is left. Buttons not yet
            // filled hold no charm and stay unmarked, and filling them later sets no mark.
            if (selected is null && IntensifySymbolButton.AmountOf(charms[i]) > 0) SelectIntensifySymbol(charms[i]);
        }
    }

    public void SetData(Action<ItemData?>? onSelect)
    {
        this.onSelect = onSelect;
        SetData();
    }

    public void SelectIntensifySymbol(ItemData data)
    {
        selected = data;
        foreach (var button in buttons) button.SelectIntensifySymbol(data);
    }

    public void BtnOKorCancel(bool ok)
    {
        // The choice is null when no charm was left, so the receiver must take null. Cancelling
        // calls nothing.
        if (ok) onSelect?.Invoke(selected);
        UI.Dialog.CloseUI();
    }
}

/// <summary>One kind of charm; grey when none is left.</summary>
[UiElement]
public class IntensifySymbolButton : Component, IPointerClick
{
    public Image sprIcon, sprFrame;
    public Text labAmount, labRate;
    public SceneObject goSelected;
    [State] private ItemData? data;

    /// <summary>
    /// With 3 owned and 1 put in, the open page answers 2; without the page it is 3.
    /// </summary>
    internal static int AmountOf(ItemData charm) => IntensifyPage.Instance?.GetSymbolAmount(charm) ?? charm.NowAmount;

    public void SetData(ItemData data)
    {
        this.data = data;
        sprIcon.ShowInFrame(data.Icon.Content);
        labRate.Value = $"<color=#31637AFF>成功率</color>+{data.ItemParam}%";
        SetAmount();
    }

    public void SetAmount()
    {
        if (data is null) return;
        int amount = AmountOf(data);
        UIGrey.SetGreyMaterail(sprIcon, amount == 0);
        UIGrey.SetGreyMaterail(sprFrame, amount == 0);
        // An empty kind gets the frame of grade 0 instead of its own.
        sprFrame.ShowGrade(amount == 0 ? 0 : data.Grade);
        labAmount.Host.Active = amount > 0;
        labAmount.Value = amount.ToString();
        // The mark is only taken away here; setting it is up to the dialog.
        if (amount == 0) goSelected.Active = false;
    }

    public void SelectIntensifySymbol(ItemData data) => goSelected.Active = data == this.data;

    public void OnPointerClick(PointerEvent e)
    {
        if (data is null) return;
        // A kind that can't be chosen explains itself instead.
        if (data.MyInfo is null || AmountOf(data) < 1) ItemInfoTipDialog.Show(data);
        else ChooseIntensifyDialog.Instance?.SelectIntensifySymbol(data);
    }
}
