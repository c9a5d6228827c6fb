namespace GameUI;

using GameClient;

/// <summary>The terrace of the mansion, with its chests.</summary>
public static class HomeAdmireStarBoard
{
    public static void Show() => Client.Home.GetFunc().ShowNotOpen();
}
