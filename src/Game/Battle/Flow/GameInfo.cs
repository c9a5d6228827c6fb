namespace GameClient;

/// <summary>The record of the battle at hand: who fights, where they stood before, and what has come of it.</summary>
public class GameInfo
{
    /// <summary>The team that has the effects now; by the next start <see cref="Team"/> is another already.</summary>
    private TeamInfo? strengthened;

    public TeamInfo? Team { get; set; }
    public ExpState MeOldExp;

    /// <summary>One for each place of the team.</summary>
    public List<ExpState>? HerosOldExp { get; private set; }

    /// <summary>The sum over all kills.</summary>
    public GameReward Reward { get; } = new();
    public int ClearRank { get; set; }
    public float timePassLevel;
    public bool NotHurt { get; set; }

    public void Reset()
    {
        MeOldExp.Reset();
        Reward.Reset();
        HerosOldExp = null;
        ClearRank = 0;
    }

    public void ResetAll()
    {
        Reset();
        RemoveExtraEffect();
        Team = null;
    }

    public void RecodeNowExp()
    {
        MeOldExp = Client.Me.Level.DumpState();
        HerosOldExp = Team?.Heros.ConvertAll(hero => hero?.Level.DumpState() ?? default);
    }

    /// <summary>Gives the team all that the player has for it, and takes it from the team that fought before.</summary>
    public void MakeExtraEffect()
    {
        RemoveExtraEffect();
        strengthened = Team;
        if (Team is not { } team) return;
        var me = Client.Me;
        team.LoadArtifact(me.Artifact);
        team.LoadOfficer(Client.Officer.GetNowOfficer(), Client.Officer.GetNowStamp());
        team.LoadTimeBuff(me.TimeBuff);
        team.LoadBuff(Client.Buff.MyBuffs);
        team.LoadDecorateBuff(me.FrameBuff, me.TitleBuff);
        team.MakeExtraEffect();
    }

    private void RemoveExtraEffect()
    {
        strengthened?.RemoveExtraEffect();
        strengthened = null;
    }
}

/// <summary>What a kill, a battle or one run of a sweep brings.</summary>
public class GameReward()
{
    public int GoldReward, PlayerExp, HeroExp;

    /// <summary>One entry for each piece.</summary>
    public List<ItemData> DroppedItems { get; } = [];
    public int DroppedCount => DroppedItems.Count;

    public GameReward(GameReward other) : this() => Add(other);

    public void Reset()
    {
        GoldReward = PlayerExp = HeroExp = 0;
        DroppedItems.Clear();
    }

    public void Add(GameReward other)
    {
        GoldReward += other.GoldReward;
        PlayerExp += other.PlayerExp;
        HeroExp += other.HeroExp;
        DroppedItems.AddRange(other.DroppedItems);
    }

    /// <summary>One line for each kind of item.</summary>
    public List<RewardItemInfo> GetDroppedItemsList() =>
        [.. DroppedItems.GroupBy(item => item.ID).Select(kind => new RewardItemInfo(kind.First(), kind.Count()))];
}

public class SweepResult
{
    public ExpState MeOldExp;

    /// <summary>One for each run.</summary>
    public List<GameReward> Rewards { get; } = [];
    public List<RewardItemInfo> Extra { get; } = [];

    public GameReward GetTotalReward()
    {
        var total = new GameReward();
        Rewards.ForEach(total.Add);
        return total;
    }
}
