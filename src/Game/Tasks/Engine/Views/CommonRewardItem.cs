namespace GameUI;

using Engine;
using GameClient;

/// <summary>A small reward with its amount behind it, for a row of such. A tap explains it.</summary>
public class CommonRewardItem : Component, IPointerClick
{
    public CommonItemIcon item;
    public Image sprIcon, sprTitle;
    public Text labName;
    [State] private ItemAmount? info;

    public void SetItemData(ItemAmount info, bool isShowName)
    {
        this.info = info;
        // These are known by their picture alone, and need neither frame nor name.
        bool isBare = info.Data?.ItemType is ItemType.RewardGold or ItemType.Gem or ItemType.ArenaCoin or ItemType.RewardStamina
            or ItemType.RewardPlayerExp or ItemType.PlayerHeadTitle;
        bool isTitle = info.Data?.ItemType == ItemType.PlayerHeadTitle;
        sprTitle.Host.Active = isTitle;
        sprIcon.Host.Active = isBare && !isTitle;
        item.Host.Active = !isBare;
        if (isBare) (isTitle ? sprTitle : sprIcon).Show(info.Data!.Icon.Content);
        else item.SetItemIconData(info.Data);
        labName.Value = isShowName && !isBare ? $"{info.Data?.Name} x{info.Amount}" : $"x{info.Amount}";
    }

    public void OnPointerClick(PointerEvent e) => ItemInfoTipDialog.Show(info?.Data);
}
