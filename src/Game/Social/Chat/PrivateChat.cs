/*
 * Keeps one session per player id: StartSession returns the known one or stores a new one, so
 * repeated calls share the same object.
 */
namespace GameClient;

/// <summary>Talks between two players.</summary>
public class PrivateChat
{
    private readonly Dictionary<string, PrivateChatSession> sessions = [];

    public PrivateChatSession StartSession(PlayerInfo player) =>
        sessions.TryGetValue(player.PlayerID, out var known) ? known : sessions[player.PlayerID] = new PrivateChatSession(player);
}

public class PrivateChatSession(PlayerInfo player)
{
    public PlayerInfo Player { get; } = player;
}
