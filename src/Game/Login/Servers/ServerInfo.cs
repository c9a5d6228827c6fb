namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What the backend says of a server; any other number is an open server, too.</summary>
public enum ServerState { NewServer = 1, Smooth, Full, Repairing }

/// <summary>A game server of the list.</summary>
public class ServerInfo
{
    private const string NoTag = "待冠名";

    public ServerInfo() { }

    /// <summary>Raises when something is missing or of the wrong kind.</summary>
    public ServerInfo(JObject json)
    {
        ID = json["id"].AsString();
        UUID = json["uuid"].AsString();
        Name = json["name"].AsString();
        URL = $"ws://{json["ip"].AsString()}:{json["port"].AsString()}";
        Tag = json["tag"].OptString() is { Length: > 0 } tag ? tag : NoTag;
        State = json["status"].AsEnum<ServerState>();
        if (json["MeInfo"].GetObject() is { } me) MeInfo = new ServerPlayerInfo(me);
        // It becomes a number on the way into the game, where nobody could be told any more.
        if (!int.TryParse(UUID, out _)) throw new JInvalidTypeException($"The server {ID} has no number.");
    }

    /// <summary>The number that players see.</summary>
    public string ID = "";

    /// <summary>The server's internal number, as text.</summary>
    public string UUID = "";
    public string Name = "";
    public string URL = "";
    public string Tag = "";
    public ServerState State;

    /// <summary>The account's character there, if it has one.</summary>
    public ServerPlayerInfo? MeInfo;

    /// <summary>The place in the list, -1 outside.</summary>
    public int Index = -1;

    /// <summary>What is shown of the tag.</summary>
    public string ShownTag => Tag.Split('|')[0];

    /// <summary>Somebody has given it a tag.</summary>
    public bool HasTag => Tag.Length > 0 && Tag != NoTag;
}

/// <summary>A character as the server list shows it.</summary>
public class ServerPlayerInfo(JObject json)
{
    public int AvatarID = json["AvatarID"].AsInt(), Level = json["Level"].AsInt(), VIPLevel = json["VipLevel"].AsInt();
}
