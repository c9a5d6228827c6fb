namespace GameClient;

/// <summary>How far a hero has come in his meridians. At the highest rank all of them are open.</summary>
public class MeridianInfo(HeroInfo info, int meridianRank, int level, int stoneInNextLevel)
{
    private (int Rank, int Level)? known;
    private MeridianAttrInfo? attr;

    public int MeridianRank { get; } = meridianRank;
    public int MeridianLevel { get; } = level;

    /// <summary>Stones that lie in the next point already.</summary>
    public int StoneInNextLevel { get; } = stoneInNextLevel;
    public int MaxMeridianRank => 5;
    public bool IsMaxMeridianRank => MeridianRank >= MaxMeridianRank;
    public NotifyMark? NotifyMark { get; private set; }

    /// <summary>What all open points give; null when none is open.</summary>
    public MeridianAttrInfo? Attr
    {
        get
        {
            if (known == (MeridianRank, MeridianLevel)) return attr;
            known = (MeridianRank, MeridianLevel);
            return attr = MeridianAttrInfo.CalcTotalAttrAdded(info, MeridianRank, IsMaxMeridianRank ? 0 : MeridianLevel);
        }
    }

    /// <summary>All stones that went into this hero.</summary>
    public int SoulStoneUsed
    {
        get
        {
            var used = StoneInNextLevel;
            for (var r = 1; r <= MeridianRank; r++)
                for (var l = 1; l <= (r < MeridianRank ? Client.Meridian.RankLastLevel(r) : MeridianLevel); l++)
                    used += Client.Meridian.GetMeridianData(r, l)?.UpgradeStone ?? 0;
            return used;
        }
    }

    /// <summary>What comes back when the hero is given up.</summary>
    public ItemAmount MeridianStoneConvert => new(Client.Item.FindItemByType(ItemType.MeridianStone), SoulStoneUsed);

    public bool NotifyEnabled
    {
        get => NotifyMark is not null;
        set
        {
            if (value == NotifyEnabled) return;
            NotifyMark?.Reset();
            NotifyMark = value ? GameClient.NotifyMark.Under(info.MeridianNotifyMark) : null;
        }
    }
}
