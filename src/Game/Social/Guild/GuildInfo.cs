namespace GameClient;

using NorPlugin.Data.Json;

public enum GuildDuty { None, Member, Elder = 5, TempMaster = 9, Master }

public class GuildPlayer : PlayerInfo
{
    public GuildDuty Duty { get; set; }

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Duty = (GuildDuty)json["Duty"].OptInt();
    }
}

public class GuildInfo
{
    public string ID { get; set; } = "";
    public string Name { get; set; } = "";
    public GuildLevel Level { get; } = new();
    public Dictionary<string, GuildPlayer> Members { get; } = [];

    public GuildInfo() { }

    public GuildInfo(JObject json)
    {
        ID = json["ID"].AsString();
        Name = json["Name"].OptString();
        foreach (var member in json["Members"].OptObject())
        {
            var player = new GuildPlayer();
            player.InitInfo(member.AsObject());
            Members[player.PlayerID] = player;
        }
        Client.Me.InitGuild();
    }

    public GuildDuty MyDuty => GetMember(Client.Me.PlayerID)?.Duty ?? GuildDuty.None;
    public GuildPlayer? GetMember(string playerID) => Members.GetValueOrDefault(playerID);

    /// <summary>Empty for whoever has no duty here.</summary>
    public string GetDutyName(string playerID) =>
        GetMember(playerID) is { Duty: not GuildDuty.None and var duty } ? GuildCallBackMsg.GetGuildDutyName(duty, false) : "";
}

public class GuildLevel
{
    public int Level { get; private set; }
    public int Exp { get; private set; }

    public void SetValue(int level, int exp) => (Level, Exp) = (level, exp);
}
