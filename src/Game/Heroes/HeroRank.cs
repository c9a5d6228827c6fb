namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;

public enum HeroRankUpgradeState { MaxRank, SoulStoneNotFull, NoGold, CanUpgrade }

/// <summary>A hero's stars. Each costs fuse stones, gold and other copies of the hero.</summary>
public class HeroRank(HeroInfo hero, int rank) : NotifyOwner
{
    public HeroInfo Hero { get; } = hero;
    public int Rank { get; private set; } = rank;

    /// <summary>The rank as it was and as it is.</summary>
    public event Action<int, int>? OnUpgrade;

    public static implicit operator int(HeroRank? rank) => rank?.Rank ?? 0;
    public override string ToString() => Rank.ToString(CultureInfo.InvariantCulture);

    /// <summary>The row of the rank: its limits, and what the next one costs.</summary>
    public HeroRankData Data => Client.Hero.Ranks[Rank];
    public int MaxRank => 7;
    public bool IsMaxRank => Rank >= MaxRank;
    public string GetStarItemName => Rank < 4 ? "StarSmallItem" : Rank < 7 ? "StarBlueItem" : "StarPurppleItem";
    public int GetStarCount => ModHero.GetRankStarCount(Rank);
    public int UpgradeGoldCost => Data.UpgradeGold;

    public HeroRankUpgradeState GetUpgradeState() =>
        IsMaxRank ? HeroRankUpgradeState.MaxRank
        : (FuseStone?.NowAmount ?? 0) < Data.FuseItemAmount ? HeroRankUpgradeState.SoulStoneNotFull
        : Client.Me.Gold.NowValue < UpgradeGoldCost ? HeroRankUpgradeState.NoGold
        : HeroRankUpgradeState.CanUpgrade;

    /// <summary>Also when nothing but gold is missing, since that comes by itself.</summary>
    public bool CanUpgradeRank => GetUpgradeState() is HeroRankUpgradeState.NoGold or HeroRankUpgradeState.CanUpgrade;

    /// <summary>What the levels of all talents have cost.</summary>
    public int CurrentUsedSoulStone => Hero.Talents.Sum(talent => talent.LevelData?.Total ?? 0);

    private ItemData? FuseStone => Hero.Data.Data.GetHeroFuseItem;

    public void SetRank(int rank)
    {
        if (rank == Rank) return;
        var old = Rank;
        Rank = rank;
        CheckNotify();
        Hero.CalcProperty();
        CheckTalentLevel();
        OnUpgrade?.Invoke(old, rank);
    }

    public override void CheckNotify() => NotifyMark?.ChangeNotify(CanUpgradeRank);

    public void CheckTalentLevel()
    {
        foreach (var talent in Hero.Talents) talent.CheckLevel();
    }

    protected override NotifyMark CreateMark() => new();
    protected override void Watch(NotifyWatch watch) => watch.Amount(FuseStone);

    /// <param name="heroMats">Copies of the hero that are used up; packs of common soul stones stand in for those that are missing.</param>
    /// <param name="onDoneItems">What the used heroes leave behind.</param>
    public void UpRank(List<HeroInfo> heroMats, Action<bool, HeroRankState?, HeroRankState?>? onDone,
        Action<bool, List<RewardItemInfo>?, List<EquipInfo>?>? onDoneItems)
    {
        if (GetUpgradeState() != HeroRankUpgradeState.CanUpgrade)
        {
            onDone?.Invoke(false, null, null);
            onDoneItems?.Invoke(false, null, null);
            return;
        }
        List<RewardItemInfo> rewards = [];
        List<EquipInfo> equips = [];
        Client.DataPack.RequestValue("Hero", "UpRank", [Hero.Data.ID, JArray.From(heroMats, hero => hero.Data.ID)],
            reply => Apply(reply, heroMats, rewards, equips), (success, states) =>
            {
                onDone?.Invoke(success, states.Before, states.After);
                onDoneItems?.Invoke(success, rewards, equips);
            });
    }

    /// <param name="reply">[rank, gold, its start, lines, amounts, unused, pieces, common soul stones]</param>
    private (HeroRankState Before, HeroRankState After) Apply(Reply reply, List<HeroInfo> heroMats, List<RewardItemInfo> rewards, List<EquipInfo> equips)
    {
        foreach (var hero in heroMats) Client.Me.RemoveMyHero(hero.Data.ID);
        Client.Me.RefreshOwnComboSkills();
        var before = DumpState(true);
        var row = Data;
        SetRank(reply[0].AsInt());
        Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
        var after = DumpState(false);
        foreach (var line in reply[3].OptArray())
            if (line[1].AsInt() >= 1) rewards.Add(new RewardItemInfo(line.AsArray()));
        Client.Bag.ApplyItemAmount(reply[4].GetArray(), rewards);
        foreach (var piece in reply[6].OptArray())
        {
            equips.Add(new EquipInfo(piece.AsArray()));
            Client.Equip.AddInfo(equips[^1]);
        }
        FuseStone?.ChangeAmount(-row.FuseItemAmount);
        Client.Item.FindItemByType(ItemType.CommonStone)?.SetAmount(reply[7].AsInt(), null);
        return (before, after);
    }

    public HeroRankState DumpState(bool isOld) => new()
    {
        Rank = Rank,
        BattlePoint = Hero.BattlePoint,
        BaseAttr = Hero.BaseAttrBuff.Attr + Hero.PlusAttrBuff.Attr,
        TalentMaxLevel = Data.TalentMaxLevel,
    };
}

/// <summary>How a hero stood before or after a new rank.</summary>
public class HeroRankState
{
    public int Rank { get; init; }
    public int BattlePoint { get; init; }
    public PrimaryAttr BaseAttr { get; init; }
    public int TalentMaxLevel { get; init; }
    public HeroRankData RankData => Client.Hero.Ranks[Rank];
}
