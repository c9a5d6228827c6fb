namespace GameClient;

/// <summary>
/// How far a hero has come in his meridians. At the highest rank all of them are open. Stones are fed one by one without the server,
/// which is told of them in batches and has the last word.
/// </summary>
public class MeridianInfo(HeroInfo info, int meridianRank, int level, int stoneInNextLevel) : NotifyOwner
{
    private (int Rank, int Level)? known;
    private MeridianAttrInfo? attr;

    /// <summary>Stones that the server hasn't been told of, and those of which its answer is still to come.</summary>
    private int unsent, unanswered;

    public int MeridianRank { get; private set; } = meridianRank;
    public int MeridianLevel { get; private set; } = level;

    /// <summary>Stones that lie in the next point already.</summary>
    public int StoneInNextLevel { get; private set; } = stoneInNextLevel;
    public int MaxMeridianRank => 5;
    public bool IsMaxMeridianRank => MeridianRank >= MaxMeridianRank;

    /// <summary>The rank whose points are being filled; when all are, the last one that has any.</summary>
    public int ShownRank => Math.Min(MeridianRank, MaxMeridianRank - 1);

    /// <summary>The stone fed last has completed a point.</summary>
    public bool NowUpgrade { get; private set; }

    /// <summary>Stones that were fed and that the server hasn't confirmed.</summary>
    public int StoneUse => unsent + unanswered;
    public MeridianData? NextData => Client.Meridian.GetMeridianData(ShownRank, MeridianLevel + 1);
    public int UpgradeNeedStone => NextData?.UpgradeStone ?? 0;

    /// <summary>The rank is full: what comes next is a breakthrough, not a stone.</summary>
    public bool UpgradeState
    {
        get
        {
            var last = Client.Meridian.RankLastLevel(MeridianRank);
            return !IsMaxMeridianRank && (MeridianLevel == last || (MeridianLevel + 1 == last && StoneInNextLevel >= UpgradeNeedStone));
        }
    }

    /// <summary>The gold that breaking through costs.</summary>
    public int BreakGold => Client.Meridian.GetMeridianData(MeridianRank, Client.Meridian.RankLastLevel(MeridianRank))?.BreakGold ?? 0;

    public static ItemData? Stone => Client.Item.FindItemByType(ItemType.MeridianStone);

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

    /// <summary>All stones that went into this hero, as far as the server knows.</summary>
    public int SoulStoneUsed
    {
        get
        {
            var used = StoneInNextLevel - StoneUse;
            for (int r = 1; r <= MeridianRank; r++)
                for (int l = 1; l <= (r < MeridianRank ? Client.Meridian.RankLastLevel(r) : MeridianLevel); l++)
                    used += Client.Meridian.GetMeridianData(r, l)?.UpgradeStone ?? 0;
            return used;
        }
    }

    /// <summary>What comes back when the hero is given up.</summary>
    public ItemAmount MeridianStoneConvert => new(Stone, SoulStoneUsed);

    /// <summary>Feeds one stone, at once and only here; <see cref="PutStone"/> tells the server.</summary>
    /// <param name="onDone">Whether there was a stone. It isn't called while a breakthrough is due.</param>
    public void SimulatePutStone(Action<bool>? onDone)
    {
        if (UpgradeState) return;
        if (Stone is not { NowAmount: > 0 } stone)
        {
            PutStone(null);
            onDone?.Invoke(false);
            return;
        }
        unsent++;
        NowUpgrade = ++StoneInNextLevel >= UpgradeNeedStone;
        if (NowUpgrade)
        {
            MeridianLevel += 1;
            StoneInNextLevel = 0;
        }
        stone.SetAmount(stone.NowAmount - 1, null);
        CheckNotify();
        onDone?.Invoke(true);
    }

    /// <summary>Tells the server of the stones that it hasn't been told of. After a failure they go with the next batch.</summary>
    public void PutStone(Action<bool>? onDone)
    {
        if (unsent == 0)
        {
            onDone?.Invoke(true);
            return;
        }
        var batch = unsent;
        unsent = 0;
        unanswered += batch;
        Client.DataPack.Request("Hero", "PutStone", [info.Data.ID, batch], reply =>
        {
            // What was fed in the meantime is undone by the answer.
            unsent = 0;
            unanswered -= batch;
            MeridianLevel = reply[0].AsInt();
            StoneInNextLevel = reply[1].AsInt();
            MeridianRank = reply[3].AsInt();
            Stone?.SetAmount(reply[2].AsInt(), null);
            info.CalcProperty();
            CheckNotify();
        }, success =>
        {
            if (!success)
            {
                unsent += batch;
                unanswered -= batch;
            }
            onDone?.Invoke(success);
        });
    }

    public void UpMeridianRank(Action<bool>? onDone)
    {
        // The server can only break through a rank that it knows to be full.
        PutStone(null);
        Client.DataPack.Request("Hero", "UpMeridianRank", [info.Data.ID], reply =>
        {
            OnHeroRankUpgrade();
            MeridianRank = reply[0].AsInt();
            info.CalcProperty();
            Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
            CheckNotify();
        }, onDone);
    }

    /// <summary>Back to the beginning of a rank.</summary>
    public void OnHeroRankUpgrade()
    {
        MeridianLevel = 0;
        StoneInNextLevel = 0;
        unsent = 0;
    }

    /// <summary>The dot is on while a breakthrough is due.</summary>
    public override void CheckNotify() => NotifyMark?.ChangeNotify(UpgradeState);

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(info.MeridianNotifyMark);
}
