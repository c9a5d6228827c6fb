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

    /// <summary>Puts a piece on the hero who is looked at, even when somebody else wears it.</summary>
    public static void Equip(EquipInfo info)
    {
        if (ShowHeroInfo is not { } hero) return;
        if (info.Hero == hero) TextTip.Show("英雄当前已穿戴该装备");
        else if (info.IsBind) info.Rob(hero, null);
        else info.Set(hero, null);
    }

    /// <param name="unInlay">Its gems come off, too.</param>
    public static void UnEquip(EquipInfo info, bool unInlay)
    {
        if (info.IsBind) info.Unset(unInlay, null);
    }
}
