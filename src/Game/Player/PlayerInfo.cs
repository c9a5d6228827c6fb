namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A player as others see him.</summary>
public class PlayerInfo
{
    public string PlayerID { get; set; } = "";
    public string Nickname { get; set; } = "";

    /// <summary>The head with its frame.</summary>
    public CommonIcon Avatar { get; private set; } = new();

    /// <summary>The hero whose portrait the player shows.</summary>
    public HeroData? Role { get; set; }
    public PlayerLevel Level { get; } = new();

    /// <summary>The first ten levels are free to every hero.</summary>
    public int MaxHeroLevel => Math.Max(10, Level.NowLevel);
    public VIPLevel VIPLevel { get; set; } = new(0, 0);

    /// <summary>The item that the player wears as a title; 0 for none.</summary>
    public int TitleID { get; set; }

    /// <summary>Reads what the server says of any player.</summary>
    public void InitInfo(JObject json)
    {
        PlayerID = json["ID"].OptString();
        Nickname = json["Nickname"].OptString();
        Avatar = new CommonIcon();
        AvatarID = json["AvatarID"].OptInt(Client.System.GetMiscValue<int>("Player.DefaultAvatar"));
        FrameID = json["FrameID"].OptInt(Client.System.GetMiscValue<int>("Player.DefaultFrame"));
        TitleID = json["TitleID"].OptInt();
        Role = Client.Hero.GetHeroData(AvatarID);
        Level.NowLevel = json["Level"].OptInt(1);
        VIPLevel = new VIPLevel(json["VipLevel"].OptInt(), json["VipPaidGem"].OptInt());
    }

    /// <summary>The number of the head's picture.</summary>
    public int AvatarID { get => Avatar.Content.ID; set => Avatar.Content = Client.Icon.Item(value); }
    public int FrameID { get => Avatar.Frame.ID; set => Avatar.Frame = Client.Icon.Item(value); }
    public SpriteData? Title => Client.Item.Item(TitleID)?.Icon.Content;

    public bool IsMe => PlayerID == Client.Me.PlayerID;
    public string GetNickName() => Nickname.Length > 0 ? Nickname : "游客@" + PlayerID;
}
