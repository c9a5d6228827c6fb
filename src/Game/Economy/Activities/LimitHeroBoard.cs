namespace GameUI;

using GameClient;

/// <summary>A hero who can be won for a few days.</summary>
public static class LimitHeroBoard
{
    public static void Show() => Client.LimitHero.GetFunc().ShowNotOpen();
}
