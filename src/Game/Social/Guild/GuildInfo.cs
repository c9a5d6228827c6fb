namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A higher number outranks a lower one.</summary>
public enum GuildDuty { None, Member, Elder = 5, TempMaster = 9, Master }

public enum GuildJoinPolicy { EveryOne, NeedAccept, RefuceAll }

/// <summary>A guild: the player's own, one of a list, or the little that another player's card tells of his.</summary>
public partial class GuildInfo
{
    public const string DefaultInvition = "诚挚邀请各位强者加入我们的帮会，我们要成为最强帮会！";

    public string ID { get; set; } = "";
    public string Name { get; set; } = "";
    public string Notice { get; set; } = "";

    /// <summary>The line that officers post to the world chat.</summary>
    public string Invition { get; set; } = "";
    public GuildLevel Level { get; private set; } = new(1, 0);
    public CommonIcon Icon { get; } = new();
    public GuildJoinPolicy JoinPolicy { get; set; }
    public int RequireLevel { get; set; }
    public int CurrentMembers { get; private set; }
    public Dictionary<string, GuildPlayer> Members { get; } = [];

    /// <summary>Those who wait to be let in, as last fetched. An answer takes its request out.</summary>
    public List<GuildRequestJoin> RequsetList { get; } = [];
    public int Ranking { get; set; }

    /// <summary>The player waits for this guild's answer.</summary>
    public bool AlreadyRequestJoin { get; set; }

    public GuildInfo() { }
    public GuildInfo(JObject json) => Init(json);

    public GuildLevelData LevelData => Client.Guild.Levels[Level];
    public GuildLevelData NextLevelData => Client.Guild.Levels[Level + 1];
    public int MembersLimit => LevelData.MemberLimit;

    public int IconID { get => Icon.Content.ID == 0 ? -1 : Icon.Content.ID; set => Icon.Content = Client.Icon.Item(value); }
    /// <summary>The picture that stands for the guild.</summary>
    public SpriteData Crest => Icon.Content.ID == 0 ? Client.Icon.Item(Client.Guild.DefaultIconID) : Icon.Content;

    public int FrameID { get => Icon.Frame.ID == 0 ? -1 : Icon.Frame.ID; set => Icon.Frame = Client.Icon.Item(value); }

    public bool IsMyGuild => Client.Me.Guild?.ID == ID;
    public GuildPlayer? MyPlayer => IsMyGuild ? GetMember(Client.Me.PlayerID) : null;
    public GuildDuty MyDuty { get => MyPlayer?.Duty ?? GuildDuty.None; set => MyPlayer?.Duty = value; }

    // These two are the player's, and follow him into another guild.
    public bool TodayGetGuildReward { get => Client.System.DailyValue["GetGuildReward"].OptBool(); set => Client.System.DailyValue["GetGuildReward"] = value; }
    public int TodayDevoteTimes { get => Client.System.DailyValue["Guild_Devoted"].OptInt(); set => Client.System.DailyValue["Guild_Devoted"] = value; }

    /// <summary>Icon and members stay as they are when the object doesn't name them.</summary>
    public void Init(JObject json)
    {
        ID = json["ID"].AsString();
        Name = json["Name"].OptString();
        Notice = json["Notice"].OptString();
        Invition = json["Invition"].OptString(DefaultInvition);
        Level = new GuildLevel(json["Level"].OptInt(1), json["Exp"].OptInt());
        if (json["IconID"].GetInt() is { } icon)
        {
            IconID = icon;
            FrameID = Client.System.GetMiscValue<int>("DefaultFrame");
        }
        JoinPolicy = (GuildJoinPolicy)json["JoinPolicy"].OptInt((int)GuildJoinPolicy.RefuceAll);
        RequireLevel = json["RequireLevel"].OptInt();
        CurrentMembers = json["CurrentMembers"].OptInt();
        AlreadyRequestJoin = json["Apply"].OptBool();
        if (json["Members"].GetObject() is { } members)
        {
            Members.Clear();
            CurrentMembers = 0;
            foreach (var member in members) AddMember(member);
        }
        Ranking = json["Ranking"].OptInt();
        Client.Me.InitGuild();
    }

    public GuildPlayer? GetMember(string playerID) => Members.GetValueOrDefault(playerID);

    /// <summary>One who is listed already is replaced.</summary>
    public void AddMember(GuildPlayer player)
    {
        if (!Members.ContainsKey(player.PlayerID)) CurrentMembers++;
        Members[player.PlayerID] = player;
    }

    public void RemoveMember(string playerID)
    {
        if (Members.Remove(playerID)) CurrentMembers--;
    }

    /// <summary>By duty, then by level, then those first who joined first.</summary>
    public List<GuildPlayer> GetMemberList() =>
        [.. Members.Values.OrderByDescending(member => member.Duty).ThenByDescending(member => (int)member.Level).ThenBy(member => member.JoinTime)];

    /// <summary>Empty for whoever has no duty here.</summary>
    public string GetDutyName(string playerID) => GuildCallBackMsg.TitleOf(GetMember(playerID)?.Duty ?? GuildDuty.None);

    internal GuildPlayer AddMember(JToken json)
    {
        var player = new GuildPlayer();
        player.InitInfo(json.AsObject());
        // After reading, which sets a guild of its own.
        player.Guild = this;
        AddMember(player);
        return player;
    }
}
