namespace GameUI;

using GameClient;

/// <summary>A shop with fixed goods.</summary>
public static class StoreBoard
{
    public static void Show(ShopType type, bool isPlaySound) => Client.Shop.GetFunc(type).ShowNotOpen();
}
