namespace GameClient;

public class ChatMsg
{
    public PlayerInfo Player { get; set; } = new();
    public string Msg { get; set; } = "";
}
