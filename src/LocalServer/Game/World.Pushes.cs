namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>Who is connected. Pushes are noted during a transaction and leave when it is committed; whoever isn't connected misses them.</summary>
internal sealed partial class World
{
    private readonly Dictionary<string, Connection> online = [];
    private readonly HashSet<(string Room, string Player)> rooms = [];

    /// <summary>The ids of the connected players. Residents are never among them.</summary>
    public List<string> Online => [.. online.Keys];

    public bool IsOnline(string player) => online.ContainsKey(player);

    /// <summary>Leaves before the answer.</summary>
    /// <param name="name">"Module.Action", as the client registers it.</param>
    public void Push(IEnumerable<string> to, string name, params JsonNode?[] arguments) => Note(beforeAnswer, to, name, arguments);

    /// <summary>Leaves after the answer.</summary>
    public void PushAfter(IEnumerable<string> to, string name, params JsonNode?[] arguments) => Note(afterAnswer, to, name, arguments);

    /// <summary>What the last request has noted with <see cref="PushWithAnswer"/>.</summary>
    public List<string> FramesOfAnswer { get; private set; } = [];

    /// <summary>For what a reply has no place: leaves before the answer, and again whenever that is repeated. Hearing it twice must do no harm.</summary>
    public void PushWithAnswer(Player asker, string name, params JsonNode?[] arguments)
    {
        asker.Push(name, arguments);
        FramesOfAnswer.Add(Connection.Frame(name, [.. arguments]));
    }

    /// <summary>A player stays in a room until he leaves it or his connection ends.</summary>
    public void EnterRoom(Player player, string room) => beforeAnswer.Add(() => rooms.Add((room, player.Id)));
    public void LeaveRoom(Player player, string room) => beforeAnswer.Add(() => rooms.Remove((room, player.Id)));
    public List<string> InRoom(string room) => [.. rooms.Where(stay => stay.Room == room).Select(stay => stay.Player)];

    public void Connect(string player, Connection connection) => online[player] = connection;

    public void Disconnect(string player)
    {
        online.Remove(player);
        rooms.RemoveWhere(stay => stay.Player == player);
    }

    private void Note(List<Action> when, IEnumerable<string> to, string name, JsonNode?[] arguments)
    {
        var frame = Connection.Frame(name, [.. arguments.Select(argument => argument?.DeepClone())]);
        foreach (var player in to.Distinct().Where(IsOnline))
            when.Add(() => online.GetValueOrDefault(player)?.Push(frame));
    }
}
