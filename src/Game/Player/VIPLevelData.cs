namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A row of the VIP table: daily limits, faster regeneration and the buffs of one level.</summary>
public class VIPLevelData(DbReader row)
{
    /// <summary>The total of paid gems at which the level ends.</summary>
    public int PaidGem { get; } = (int)row.GetValue("PaidGem");
    public int SkillPointMax { get; } = (int)row.GetValue("SkillPointMax");

    /// <summary>Times the usual seconds for a skill point.</summary>
    public float SpRestoreRate { get; } = (float)row.GetValue("SpRestoreRate");
    public int LimitBuyStamina { get; } = (int)row.GetValue("LimitBuyStamina");

    /// <summary>Times the maximum of the player's level.</summary>
    public float MaxStamina { get; } = (float)row.GetValue("MaxStamina");
    public int LimitBuyAdventureValue { get; } = (int)row.GetValue("LimitBuyAdventureValue");
    public float MaxAdventureValue { get; } = (float)row.GetValue("MaxAdventureValue");

    /// <summary>Times the usual seconds for a point of adventure energy.</summary>
    public float AdvRestoreRate { get; } = (float)row.GetValue("AdvRestoreRate");
    public int MoneyTreeCount_Free { get; } = (int)row.GetValue("MoneyTreeCount_Free");
    public int MoneyTreeCount_Pay { get; } = (int)row.GetValue("MoneyTreeCount_Pay");
    public int LimitResetConquest { get; } = (int)row.GetValue("LimitResetConquest");
    public int FreeMeleeRevive { get; } = (int)row.GetValue("FreeMeleeRevive");

    /// <summary>On top of each chapter's own limit.</summary>
    public int TrialEnter { get; } = (int)row.GetValue("Trial_Enter");
    public int Guild_PrayLimit { get; } = (int)row.GetValue("GuildPrayLimit");

    /// <summary>A heading, and a privilege on each further line.</summary>
    public string Description { get; } = row.OptValue("Description", "");
    public int RemedyCount { get; } = (int)row.GetValue("RemedyCount");
    public int LimitBuyArenaTicket { get; } = (int)row.GetValue("LimitBuyArenaTicket");
    public int LimitBuyGloryTicket { get; } = (int)row.GetValue("LimitBuyGloryTicket");
    public int RingTaskRefreshTimes { get; } = (int)row.GetValue("RingTaskRefreshTimes");
    public int MazeUseSweepTimes { get; } = (int)row.GetValue("MazeUseSweepTimes");
    public int MazeBuySweepTimes { get; } = (int)row.GetValue("MazeBuySweepTimes");
    public List<BuffInfo> Buffs { get; } = BuffInfo.ReadList(row.OptValue("Buff", ""));
    public int MineAttackTimes { get; } = (int)row.GetValue("MineAttackTimes");
    public int MineOccupyTimes { get; } = (int)row.GetValue("MineOccupyTimes");
    public int AutoFightLevel { get; } = (int)row.GetValue("AutoFightLevel");
    public int CampaignSpeedUpTimes { get; } = (int)row.GetValue("CampaignSpeedUpTimes");
    public int TrialsSpeedUpTimes { get; } = (int)row.GetValue("TrialsSpeedUpTimes");
}
