namespace GameClient;

public enum ChatMsgType { Normal, GuildInvite, System }

public class ChatMsg
{
    public ChatMsgType Type { get; set; }
    public PlayerInfo Player { get; set; } = new();
    public string Msg { get; set; } = "";
}
