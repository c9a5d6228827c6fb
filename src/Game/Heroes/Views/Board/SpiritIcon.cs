/*
 * Paints one stone slot of a hero and handles the tap on it. SetInfo stores the slot, and
 * OnPointerClick answers by the slot's state at the time of the tap. Where the stone can be set,
 * the player confirms first; OnEquiped then repaints the icon and has the page above change its
 * background.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A place for a spirit stone. A tap sets the stone, or tells what is missing.</summary>
public class SpiritIcon : Component, IPointerClick
{
    public CommonItemIcon icon;
    public SceneObject goAdd, goAmountTip;
    public Image imgIcon;
    public Text spiritAmount;
    [State] public SpiritInfo? info { get; private set; }

    public void SetInfo(SpiritInfo slot)
    {
        info = slot;
        icon.SetItemIconData(slot.Slot.Data);
        goAmountTip.Active = !slot.Equiped;
        goAdd.Active = slot.CanEquip;
        UIGrey.SetGreyMaterail(imgIcon, !slot.Equiped);
        // Owned against needed, so 3/5 is two short; a slot without item data counts as 0 owned.
        spiritAmount.Value = $"{slot.Slot.Data?.NowAmount ?? 0}/{slot.Slot.Amount}";
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is not { Slot: var slot } place) return;
        switch (place.GetEquipState())
        {
            case SpiritEquipState.RequireLevel: TextTip.Show($"需要英雄等级达到 {UIData.StrColorRed}{slot.HeroLevel}{UIData.StrColorEnd} 级！"); break;
            case SpiritEquipState.Equiped: TextTip.Show("已镶嵌该元神石"); break;
            case SpiritEquipState.NotHave: ItemInfoTipDialog.Show(slot.Data); break;
            default: NoticeTip.Show(new($"是否镶嵌【{slot.Data?.Name}】？", () => place.Hero.EquipSpirit([place], _ => OnEquiped()))); break;
        }
    }

    /// <summary>
    /// The icon may have been destroyed while the request was under way.
    /// </summary>
    public void OnEquiped()
    {
        if (!this.Exists() || info is null) return;
        SetInfo(info);
        this.GetAbove<PrimordialPage>()?.ChangeRawBack();
    }
}
