namespace GameClient;

public enum GuildDuty { None, Member, Elder = 5, TempMaster = 9, Master }

public class GuildPlayer : PlayerInfo;

public class GuildInfo
{
    public string Name { get; set; } = "";

    public GuildPlayer? GetMember(string playerID) => null;
}
