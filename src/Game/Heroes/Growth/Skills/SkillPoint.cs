namespace GameClient;

/// <summary>What hero skills are raised with.</summary>
public class SkillPoint
{
    public int TodayBuyTimes { get; set; }
}
