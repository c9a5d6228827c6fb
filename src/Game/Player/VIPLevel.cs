namespace GameClient;

/// <summary>A player's VIP level, which grows with the total of gems that he has paid for.</summary>
public class VIPLevel(int level, int paidgem) : LevelModel(level, paidgem)
{
    public override int GetExpByLevel(int level) => level == MaxLevel ? 0 : Client.VIP.VIPList[level].PaidGem;
    public override int MaxLevel => Client.VIP.MaxLevel;
    public override int MinLevel => 0;

    public VIPLevelData Data => Client.VIP.VIPList[Level];
    public int PaidGem => Exp;

    /// <summary>The total at which the next level begins; 0 at the top.</summary>
    public int NextLevelPaidGem => NextLevelExp;
}
