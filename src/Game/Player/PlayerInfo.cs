namespace GameClient;

using System.Text;
using NorPlugin.Data.Json;

/// <summary>A player as others see him: everybody whom the server names is read from the same JSON.</summary>
public class PlayerInfo
{
    /// <summary>The first ten levels are free to every hero.</summary>
    private const int FreeHeroLevel = 10;

    public string PlayerID { get; set; } = "";

    /// <summary>The hero whose portrait is the avatar, if it is one's.</summary>
    public HeroData? Role { get; set; }

    /// <summary>The head with its frame.</summary>
    public CommonIcon Avatar { get; private set; } = new();
    public string Nickname { get; set; } = "";
    public PlayerLevel Level { get; set; } = new(PlayerLevel.MinLevel);
    public VIPLevel VIPLevel { get; set; } = new(0, 0);
    public GuildInfo? Guild { get; set; }
    public OfficerData? Officer { get; set; }

    /// <summary>There is a mansion to visit.</summary>
    public bool HaveHome { get; set; }
    public long CreateAt { get; set; }

    /// <summary>As last reported.</summary>
    public int TotalBattlePower { get; set; }
    public bool isRobot;

    /// <summary>The item that the player wears as a title; 0 for none.</summary>
    public int TitleID { get; set; }

    /// <summary>The one that he shows.</summary>
    public ArtifactInfo? Artifact { get; set; }

    /// <summary>Reads what the server says of any player.</summary>
    public static T Read<T>(JToken json) where T : PlayerInfo, new()
    {
        var player = new T();
        player.InitInfo(json.AsObject());
        return player;
    }

    public virtual void InitInfo(JObject json)
    {
        PlayerID = json["ID"].AsString();
        Avatar = new CommonIcon();
        AvatarID = json["AvatarID"].OptInt(Client.Player.DefaultAvatar);
        FrameID = json["FrameID"].OptInt(Client.Player.DefaultFrame);
        TitleID = json["TitleID"].OptInt();
        Nickname = json["Nickname"].AsString();
        Level = new PlayerLevel(json["Level"].AsInt());
        VIPLevel = new VIPLevel(json["VipLevel"].OptInt(), json["VipPaidGem"].OptInt());
        Role = Client.Hero.GetHeroData(AvatarID);
        CreateAt = json["CreateAt"].OptLong();
        Guild = json["Guild"].GetObject() is { } guild ? new GuildInfo(guild) : null;
        Officer = Client.Officer.GetOfficers.GetValueOrDefault(json["OfficerLevel"].OptInt());
        TotalBattlePower = json["BattlePower"].OptInt();
        isRobot = json["Robot"].OptBool();
        HaveHome = json["Home"].OptBool();
        var shown = json["Artifact"].OptObject();
        Artifact = Client.Artifact.Item(shown["ID"].OptInt()) is null ? null : new ArtifactInfo(shown, shown["Index"].OptInt());
    }

    public void InitInfo(string text) => InitInfo(JObject.Parse(text)!);

    /// <summary>A short form, of its own kind: <see cref="InitInfo(JObject)"/> doesn't read it.</summary>
    public virtual string ToJsonString()
    {
        var json = new JObject { ["PlayerID"] = PlayerID, ["AvatarID"] = AvatarID, ["Nickname"] = Nickname, ["Level"] = (int)Level };
        if (VIPLevel.PaidGem > 0) json["VIP"] = new JObject { ["VipLevel"] = (int)VIPLevel, ["PaidGem"] = VIPLevel.PaidGem };
        if (Guild is not null) json["Guild"] = new JObject { ["ID"] = Guild.ID, ["Name"] = Guild.Name };
        if (TotalBattlePower > 0) json["BattlePower"] = TotalBattlePower;
        return json.ToString();
    }

    /// <summary>The number of the head's picture.</summary>
    public int AvatarID { get => Avatar.Content.ID; set => Avatar.Content = Client.Icon.Item(value); }
    public int FrameID { get => Avatar.Frame.ID; set => Avatar.Frame = Client.Icon.Item(value); }

    public SpriteData? Title => Client.Item.Item(TitleID)?.Icon.Content;

    /// <summary>What the worn frame and title do for the player's fighters.</summary>
    public BuffInfo? FrameBuff => BuffOf(FrameID);
    public BuffInfo? TitleBuff => BuffOf(TitleID);

    private static BuffInfo? BuffOf(int itemID) =>
        Client.Item.Item(itemID) is { } item && Client.Skill.Item(item.ItemParam) is not null ? new BuffInfo(item.ItemParam) : null;

    public int MaxHeroLevel => Math.Max(FreeHeroLevel, Level);
    public string GetOfficerDesc => Officer is null ? "" : $"（{Officer.ColoredName}）";
    public bool IsMe => PlayerID == Client.Me.PlayerID;
    public bool IsMyFriend => Client.Friend.Item(PlayerID) is not null;
    public bool IsInBlackList => Client.Friend.IsInBlackList(PlayerID);
    public string GetNickName() => string.IsNullOrEmpty(Nickname) ? "游客@" + PlayerID : Nickname;

    /// <summary>What stands over the player's figure in the city: an honour that the server gives him, his guild and his name.</summary>
    public string GetHeadName()
    {
        var label = new StringBuilder();
        // After a first piece that says something else, players and their honours take turns.
        var tag = Client.Network.NowServer?.Tag.Split('|') ?? [];
        for (int i = 1; i + 1 < tag.Length; i += 2)
        {
            if (tag[i] != PlayerID) continue;
            label.Append(tag[i + 1]).Append('\n');
            break;
        }
        if (Guild is not null)
        {
            string duty = Guild.GetDutyName(PlayerID);
            label.Append(IsMe ? $"<color=#00FF00><{Guild.Name}></color> <color=#00FF00>{duty}</color>\n" : $"<{Guild.Name}>\n{duty}");
        }
        return label.Append(GetNickName()).ToString();
    }

    /// <summary>A copy that keeps what a list shows. Guild and artifact stay those of the original.</summary>
    public PlayerInfo DumpInfo()
    {
        var copy = new PlayerInfo();
        copy.CopyInfo(this);
        return copy;
    }

    public void CopyInfo(PlayerInfo other)
    {
        PlayerID = other.PlayerID;
        Avatar = new CommonIcon(other.Avatar);
        Nickname = other.Nickname;
        Level = new PlayerLevel(other.Level);
        VIPLevel = new VIPLevel(other.VIPLevel, other.VIPLevel.PaidGem);
        Guild = other.Guild;
        Artifact = other.Artifact;
    }
}
