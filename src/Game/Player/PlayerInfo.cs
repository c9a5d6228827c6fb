namespace GameClient;

/// <summary>A player as others see him.</summary>
public class PlayerInfo
{
    public string PlayerID { get; set; } = "";
    public string Nickname { get; set; } = "";
    public bool IsMe => PlayerID == Client.Me.PlayerID;
    public string GetNickName() => Nickname.Length > 0 ? Nickname : "游客@" + PlayerID;
}
