namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>
/// A player's stay on a server, from "System"/"Login" on. It outlives the connection, and keeps its answers:
/// a client that heard nothing asks again under the same id, and must not pay twice.
/// </summary>
internal sealed class Session(string token, World world, string player)
{
    private const int Kept = 1000;

    private readonly Dictionary<long, (JsonArray Result, List<string> Frames)> answers = [];
    private readonly Queue<long> order = new();
    private long forgotten = -1;

    public string Token => token;
    public World World => world;
    public string Player => player;
    public Connection? Connection { get; private set; }

    /// <summary>The player speaks through this connection from now on, and through no other.</summary>
    public void Attach(Connection connection)
    {
        if (Connection == connection) return;
        Connection?.Close();
        Detach();
        connection.Session?.Detach();
        Connection = connection;
        connection.Session = this;
    }

    public void Detach()
    {
        if (Connection is null) return;
        world.Disconnect(player);
        Connection.Session = null;
        Connection = null;
    }

    /// <summary>Answers a request, or repeats the answer it got before. A refused one has changed nothing, so it may be tried again.</summary>
    public JsonArray Once(long id, Func<JsonArray> answer)
    {
        if (answers.TryGetValue(id, out var known))
        {
            known.Frames.ForEach(Connection!.Push);
            return known.Result;
        }
        // Nobody can tell any more whether this one was carried out.
        if (id <= forgotten) return new Refusal("请求已过期！").ToResult();
        var result = answer();
        if ((int)result[0]! != 0) return result;
        answers[id] = (result, world.FramesOfAnswer);
        order.Enqueue(id);
        if (order.Count > Kept)
        {
            var oldest = order.Dequeue();
            answers.Remove(oldest);
            forgotten = Math.Max(forgotten, oldest);
        }
        return result;
    }
}
