namespace GameClient;

/// <summary>A game server of the list.</summary>
public class ServerInfo
{
    public string ID = "";

    /// <summary>The server's internal number, as text.</summary>
    public string UUID = "";
    public string Name = "";
    public string URL = "";
}
