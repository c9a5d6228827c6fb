namespace GameUI;

using GameClient;

/// <summary>The shops that the server sets up for a while.</summary>
public static class ActivityShopBoard
{
    public static void Show(ActivityShopInfo? shop) => Client.ActivityShop.GetFunc().ShowNotOpen();
}
