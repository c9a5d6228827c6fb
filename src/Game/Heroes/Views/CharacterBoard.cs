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

    /// <param name="page">1 skills, 2 meridians, 3 rating, 4 talents.</param>
    public static void Show(HeroInfo hero, int page, bool _isEnterFromLv)
    {
        ShowHeroInfo = hero;
        Client.FuncMgr.GetFunc("Hero").ShowNotOpen();
    }
}
