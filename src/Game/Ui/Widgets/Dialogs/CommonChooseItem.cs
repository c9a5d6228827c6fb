/*
 * Draws one choosable item and keeps its amount current. SetData stores the item and SetAmount
 * draws what depends on the stock, again at each amount event while the entry is shown. A tap goes
 * to the open dialog, which calls SelectIntensifySymbol on its entries, so that the mark moves
 * from one to another.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>An item of the <see cref="CommonChooseDialog"/>; grey while the player has none.</summary>
[UiElement]
public class CommonChooseItem : Component, IPointerClick
{
    public Image sprIcon, sprFrame;
    public Text labAmount, labAddExp;
    public SceneObject goSelected;
    [State] private ItemData? data;

    protected override void OnEnabled() => this.ListenWhileShown(OnAmountChange, EventEnum.Item_AmountChange);

    private void OnAmountChange(EventEnum type, object?[] args)
    {
        if (data is not null) SetAmount();
    }

    public void SetData(ItemData data)
    {
        this.data = data;
        sprIcon.ShowInFrame(data.Icon.Content);
        labAddExp.Value = data.Name;
        SetAmount();
    }

    public void SetAmount()
    {
        int amount = data?.NowAmount ?? 0;
        UIGrey.SetGreyMaterail(sprIcon, amount == 0);
        UIGrey.SetGreyMaterail(sprFrame, amount == 0);
        // Without stock the frame is that of grade 0. An entry without data counts as amount 0
        // too, so data is read for its grade only when it is there.
        sprFrame.Sprite = AtlasManager.GetSprite(UIData.RuneStoneFrameName + (amount == 0 ? 0 : data!.Grade));
        labAmount.Host.Active = amount > 0;
        labAmount.Value = amount.ToString();
        // Running out takes the mark away; new stock doesn't bring it back, only another selection
        // does.
        if (amount == 0) goSelected.Active = false;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (data is null) return;
        // What he lacks is explained, so that he sees where to get it.
        if (data.NowAmount < 1) ItemInfoTipDialog.Show(data);
        else if (CommonChooseDialog.instance.Exists()) CommonChooseDialog.instance.SelectIntensifySymbol(data);
    }

    public void SelectIntensifySymbol(ItemData data)
    {
        if (this.data is not null) goSelected.Active = data == this.data;
    }
}
