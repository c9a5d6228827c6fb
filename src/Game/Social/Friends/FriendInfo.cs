namespace GameClient;

public class FriendInfo : PlayerInfo;

/// <summary>A player in a ranking of damage.</summary>
public class TeamCampaignLeaderInfo : PlayerInfo
{
    public int Ranking { get; set; }
    public float Damage { get; set; }
    public TeamInfo? Team { get; set; }
}

public class FriendRequest
{
    public PlayerInfo Player { get; set; } = new();
}
