namespace GameUI;

using GameClient;

/// <summary>Explains a piece of equipment.</summary>
public static class EquipInfoTipDialog
{
    public static void Show(EquipInfo info, HeroInfo? heroInfo) => Client.Equip.GetFunc().ShowNotOpen();
}
