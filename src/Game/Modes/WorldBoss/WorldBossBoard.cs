namespace GameUI;

using GameClient;

/// <summary>The boss whom everybody fights.</summary>
public static class WorldBossBoard
{
    public static void Show() => Client.WorldBoss.GetFunc().ShowNotOpen();
}
