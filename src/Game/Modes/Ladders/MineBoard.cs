namespace GameUI;

using GameClient;

/// <summary>The mines that players fight for.</summary>
public static class MineBoard
{
    public static void Show() => Client.Mine.GetFunc().ShowNotOpen();
}
