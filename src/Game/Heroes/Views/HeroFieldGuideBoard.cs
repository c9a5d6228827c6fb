namespace GameUI;

using GameClient;

/// <summary>Everybody there is, owned or not.</summary>
public static class HeroFieldGuideBoard
{
    public static void Show() => Client.Hero.GetFieldGuideFunc().ShowNotOpen();
}
