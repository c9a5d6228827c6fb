/*
 * Hands the package activity's function to ShowNotOpen and opens no board.
 */
namespace GameUI;

using GameClient;

/// <summary>Packages for real money.</summary>
public static class MallPackageShopBoard
{
    public static void Show() => Client.Activity.GetFunc(ActivityType.MallPackage).ShowNotOpen();
}
