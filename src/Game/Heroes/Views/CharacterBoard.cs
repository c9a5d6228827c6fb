namespace GameUI;

using GameClient;

/// <summary>The page of a single hero.</summary>
public static class CharacterBoard
{
    private static HeroInfo? showHeroInfo;

    /// <summary>Who is looked at; until somebody was chosen, the player's first hero.</summary>
    public static HeroInfo? ShowHeroInfo
    {
        get => showHeroInfo ??= Client.Me.GetMyHero(Client.Me.DefaultRoleID);
        set => showHeroInfo = value;
    }
}
