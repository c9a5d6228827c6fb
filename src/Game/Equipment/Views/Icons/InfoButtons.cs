namespace GameUI;

using Engine;
using GameClient;

/// <summary>The picture of a piece in a row that tells the rest. A tap explains it.</summary>
[UiElement]
public class ShowEqupInfo : Component, IPointerClick
{
    public Image sprIcon, sprFrame;
    [State] private ItemEffect? effLoad;
    [State] private EquipInfo? mEquipInfo;

    public void SetData(EquipInfo info)
    {
        mEquipInfo = info;
        sprIcon.ShowEquip(sprFrame, info.Data, info.Grade);
        SetEffect();
    }

    public void SetEffect() => effLoad = effLoad.ShowLight(this, mEquipInfo, sprIcon, sprFrame);

    public void OnPointerClick(PointerEvent e)
    {
        if (mEquipInfo is not null) EquipInfoTipDialog.Show(mEquipInfo, null);
    }
}

/// <summary>Added to an icon, it explains at a tap what the icon shows.</summary>
[UiElement]
public class ShowItemInfoTipButton : Component, IPointerClick
{
    [Own] public CommonItemIcon? icon;
    [Own] public CommonEquipIcon? equip;

    public void OnPointerClick(PointerEvent e)
    {
        if (icon.Exists()) ItemInfoTipDialog.Show(icon.data);
        else if (equip.Exists() && equip.Info is { } info) EquipInfoTipDialog.Show(info, null);
    }
}
