namespace GameClient;

public class FriendInfo : PlayerInfo;

public class FriendRequest
{
    public PlayerInfo Player { get; set; } = new();
}
