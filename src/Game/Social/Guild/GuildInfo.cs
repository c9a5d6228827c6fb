namespace GameClient;

public enum GuildDuty { None, Member, Elder = 5, TempMaster = 9, Master }

public class GuildPlayer : PlayerInfo;

public class GuildInfo
{
    public string Name { get; set; } = "";
    public GuildLevel Level { get; } = new();

    public GuildPlayer? GetMember(string playerID) => null;
}

public class GuildLevel
{
    public int Level { get; private set; }
    public int Exp { get; private set; }

    public void SetValue(int level, int exp) => (Level, Exp) = (level, exp);
}
