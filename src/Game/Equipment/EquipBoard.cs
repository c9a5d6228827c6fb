namespace GameUI;

using GameClient;

/// <summary>Equipment: 0 the pieces, 1 gems, 2 the forge, 3 strengthening.</summary>
public static class EquipBoard
{
    public static void Show(int index) => Client.Equip.GetFunc().ShowNotOpen();
}
