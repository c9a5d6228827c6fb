namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The orders in which heroes are listed, who can be fused with whom, and what heroes turn into.</summary>
public partial class ModHero
{
    /// <summary>The answer for the hero who was asked about last, since screens ask over and over.</summary>
    private (HeroInfo Hero, List<ItemAmount> Packs)? heroRankSoulList;

    /// <summary>The strongest first.</summary>
    public static int CampareHeroInfo(HeroInfo lhs, HeroInfo rhs)
    {
        if (ReferenceEquals(lhs, rhs)) return 0;
        if (rhs.BattlePoint.CompareTo(lhs.BattlePoint) is not 0 and var point) return point;
        if (((int)rhs.Rank).CompareTo(lhs.Rank) is not 0 and var rank) return rank;
        if (((int)rhs.Rating).CompareTo(lhs.Rating) is not 0 and var rating) return rating;
        if (((int)rhs.Level).CompareTo(lhs.Level) is not 0 and var level) return level;
        if (rhs.Level.Exp.CompareTo(lhs.Level.Exp) is not 0 and var exp) return exp;
        return lhs.Data.ID.CompareTo(rhs.Data.ID);
    }

    /// <summary>Those who fight on the idle level first.</summary>
    public static int CampareHeroHooking(HeroInfo lhs, HeroInfo rhs) =>
        ReferenceEquals(lhs, rhs) ? 0 : rhs.IsInHook.CompareTo(lhs.IsInHook) is not 0 and var hooking ? hooking : CampareHeroInfo(lhs, rhs);

    /// <summary>Those who are nearest to their next rank first; of two alike the one who has had less.</summary>
    public static int FuseMatCampareHeroInfo(HeroInfo lhs, HeroInfo rhs) => CompareToFuse((lhs, lhs.GetFuseProgress), (rhs, rhs.GetFuseProgress));

    private static int CompareToFuse((HeroInfo Hero, float Progress) lhs, (HeroInfo Hero, float Progress) rhs)
    {
        var (one, other) = (lhs.Hero, rhs.Hero);
        if (ReferenceEquals(one, other)) return 0;
        if (rhs.Progress.CompareTo(lhs.Progress) is not 0 and var progress) return progress;
        if (other.Data.Data.InitRank.CompareTo(one.Data.Data.InitRank) is not 0 and var first) return first;
        if (((int)other.Rank).CompareTo(one.Rank) is not 0 and var rank) return rank;
        if (((int)other.Rating).CompareTo(one.Rating) is not 0 and var rating) return rating;
        if (((int)one.Level).CompareTo(other.Level) is not 0 and var level) return level;
        return one.Level.Exp.CompareTo(other.Level.Exp);
    }

    /// <summary>Sorts the list itself.</summary>
    public static List<HeroInfo> SortHeroInfo(List<HeroInfo> list)
    {
        // Whether somebody is in the team is looked up once, not at every comparison.
        var hooking = list.Where(hero => hero.IsInHook).ToHashSet();
        list.Sort((lhs, rhs) => hooking.Contains(rhs).CompareTo(hooking.Contains(lhs)) is not 0 and var order ? order : CampareHeroInfo(lhs, rhs));
        return list;
    }

    /// <summary>Those whom the player owns first. Sorts the list itself.</summary>
    public static List<HeroData> SortHeroData(List<HeroData> list, bool canUnlockFirst)
    {
        var owned = SortHeroInfo([.. list.Select(hero => hero.MyInfo).OfType<HeroInfo>()]).ConvertAll(hero => hero.Data);
        var others = list.FindAll(hero => hero.MyInfo is null);
        list.Clear();
        list.AddRange(owned);
        list.AddRange(others);
        return list;
    }

    /// <summary>Who can be used up for a hero's next rank: other copies of him at the same rank.</summary>
    public List<HeroInfo> GetCanFuseList(HeroInfo heroInfo)
    {
        List<HeroInfo> found = [.. Client.Me.GetHeroEnumerator().Where(hero => IsMaterial(hero, heroInfo))];
        found.Sort(CampareHeroInfo);
        return found;
    }

    /// <summary>Every hero of a long roster asks this when they are listed.</summary>
    internal int CountCanFuse(HeroInfo heroInfo) => Client.Me.GetHeroEnumerator().Count(hero => IsMaterial(hero, heroInfo));

    private static bool IsMaterial(HeroInfo hero, HeroInfo forHero) =>
        hero != forHero && hero.Data.Data == forHero.Data.Data && hero.Rank.Rank == forHero.Rank.Rank && !hero.Rank.IsMaxRank && !hero.IsDefaultHero;

    /// <summary>Packs of common soul stones; each stands in for one copy.</summary>
    public List<ItemAmount> GetFuseSoulStoneList(HeroInfo heroInfo)
    {
        var need = heroInfo.RankSoulStoneAmount;
        var stone = Client.Item.FindItemByType(ItemType.CommonStone);
        var count = need > 0 && stone is not null ? stone.NowAmount / need : 0;
        // Whoever picks among them compares the packs themselves, so they stay the same as long as they can.
        if (heroRankSoulList is { } known && known.Hero == heroInfo && known.Packs.Count == count && known.Packs.TrueForAll(pack => pack.Amount == need))
            return known.Packs;
        List<ItemAmount> packs = [.. Enumerable.Range(0, count).Select(_ => new ItemAmount(stone, need))];
        heroRankSoulList = (heroInfo, packs);
        return packs;
    }

    /// <summary>One of each kind of hero, rank and progress.</summary>
    public List<HeroInfo> GetFuseList()
    {
        var found = new Dictionary<(int, int, float), HeroInfo>();
        foreach (var hero in Client.Me.UnSortMyHeros)
            if (!hero.Rank.IsMaxRank) found.TryAdd((hero.Data.Data.ID, hero.Rank, hero.GetFuseProgress), hero);
        var list = found.Select(entry => (Hero: entry.Value, Progress: entry.Key.Item3)).ToList();
        list.Sort(CompareToFuse);
        return list.ConvertAll(entry => entry.Hero);
    }

    public bool HasSameFuseHero(List<HeroInfo> heros, HeroInfo info) =>
        heros.Exists(hero => hero.Rank.Rank == info.Rank.Rank && hero.Data.Data.ID == info.Data.Data.ID && hero.GetFuseProgress == info.GetFuseProgress);

    /// <summary>What giving heroes up brings, for showing it before.</summary>
    public List<ItemAmount>? CalcDefuseConvert(List<HeroInfo>? heroList)
    {
        if (heroList is null) return null;
        var items = new List<ItemAmount>();
        var exp = 0L;
        foreach (var hero in heroList)
        {
            items.Add(new ItemAmount(hero.Data.Data.SoulStone, hero.SoulStoneConvert));
            if (hero.Meridian is { } meridian) items.Add(meridian.MeridianStoneConvert);
            exp += hero.Level.Exp;
        }
        items.AddRange(CalcExpPotionConvert((int)(DefuseExpConvertRatio * exp)) ?? []);
        return items;
    }

    /// <summary>Experience as potions, the largest first. What is too little for any is lost.</summary>
    public List<ItemAmount>? CalcExpPotionConvert(int exp)
    {
        if (exp < 1) return null;
        var items = new List<ItemAmount>();
        foreach (var potion in Client.Item.GetItems(ItemType.ExpPotion).Where(item => item.ItemParam > 0).OrderByDescending(item => item.ItemParam))
        {
            if (exp / potion.ItemParam is > 0 and var count) items.Add(new ItemAmount(potion, count));
            exp %= potion.ItemParam;
        }
        return items;
    }

    /// <summary>Gives heroes up for what they turn into.</summary>
    public void Defuse(List<HeroInfo> list, Action<bool, List<RewardItemInfo>, List<EquipInfo>>? onDone) =>
        Client.DataPack.RequestValue("Hero", "Defuse", [JArray.From(list, hero => hero.Data.ID)], reply =>
        {
            var rewards = Client.Bag.TakeIn(reply[0], reply[1]);
            foreach (var hero in list) Client.Me.RemoveMyHero(hero.Data.ID);
            Client.Me.RefreshOwnComboSkills();
            var equips = reply[2].OptArray().ToList(piece => new EquipInfo(piece.AsArray()));
            equips.ForEach(Client.Equip.AddInfo);
            Client.EventMgr.SendEvent(EventEnum.Hero_Defuse, list);
            return (rewards, equips);
        }, (success, gain) => onDone?.Invoke(success, gain.rewards ?? [], gain.equips ?? []));
}
