namespace GameUI;

using GameClient;

/// <summary>Where heroes are summoned.</summary>
public static class AltarBoard
{
    public static void Show() => Client.Altar.GetFunc().ShowNotOpen();
}
