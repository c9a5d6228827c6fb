namespace LocalServer.Game;

using System.Net.WebSockets;
using System.Text.Json.Nodes;
using LocalServer.Backend;

/// <summary>The WebSocket end: reads packets, knows who speaks, and hands requests to the player's world.</summary>
internal sealed class GameServer(ServerOptions options, Accounts accounts, Tables tables, Faults faults, Counters counters, Action<string> log)
{
    private readonly Lock guard = new();
    private readonly Dictionary<string, Session> sessions = [];
    private readonly Dictionary<int, World> worlds = [];
    private readonly Random dice = options.Seed is { } seed ? new Random(seed) : new Random();

    public Task Serve(WebSocket socket, CancellationToken stop) => new Connection(socket, this).Run(stop);

    public string Encode(string text) => options.PacketKey is { } key ? Wire.Encrypt(text, key, options.PacketIV!) : text;

    public void CountSent(int frames) => counters.Sent(frames);

    public Task Delay() => Task.Delay(faults.DelayBy, options.Clock);

    public void Receive(Connection connection, string text)
    {
        counters.Received();
        try
        {
            if (options.PacketKey is { } key)
                text = Wire.Decrypt(text, key, options.PacketIV!) ?? "";
            if (Wire.ParseObject(text) is not { } packet || packet["id"].AsLong() is not { } id)
                log("A packet that can't be read was ignored");
            else
                lock (guard)
                    connection.Answer(id, Answer(connection, id, packet), faults.Draw());
        }
        catch (Exception e)
        {
            log($"A packet could not be answered: {e}");
        }
        finally
        {
            counters.Answered();
        }
    }

    /// <summary>The player of an account on a server, for the server list.</summary>
    public JsonObject? Peek(int server, string userId)
    {
        lock (guard)
            return WorldOf(server).Find(userId)?.State["Player"]?.DeepClone() as JsonObject;
    }

    /// <summary>The store has got the money for an order. False for an order that nobody made.</summary>
    public bool Pay(string order) => OnOrder(order, player => player.MarkPaid(order));

    public bool IsPaid(string order) => OnOrder(order, player => player.IsPaid(order));

    private bool OnOrder(string order, Func<Player, bool> action)
    {
        if (order.Split('-') is not [var server, var id, _, _] || !int.TryParse(server, out var number) || !ServerList.IsOpen(number))
            return false;
        lock (guard)
            return WorldOf(number).Find(id) is { } player && player.World.Change(player, action);
    }

    private JsonArray Answer(Connection connection, long id, JsonObject packet)
    {
        var name = packet.Text("M") + "." + packet.Text("A");
        var arguments = packet["P"] as JsonArray ?? [];
        if (name is "System.Login" or "System.ReConnect")
            return Enter(connection, id, name, arguments);
        if (connection.Session is not { } session)
            return World.Failure(new Refusal("请先登录！", Reaction.Logout));
        return session.Once(id, () => session.Player.World.Call(session.Player, name, arguments));
    }

    /// <summary>Both routes begin with server number, user id and token.</summary>
    private JsonArray Enter(Connection connection, long id, string name, JsonArray arguments)
    {
        var server = arguments.Count < 3 ? null : arguments[0].AsLong();
        var token = arguments.Count < 3 ? "" : arguments[2].AsText() ?? "";
        if (server is not { } number || accounts.ByToken(arguments[1].AsText() ?? "", token) is not { } account)
            return World.Failure(new Refusal("登录已失效，请重新登录！", Reaction.Logout));
        if (!ServerList.IsOpen((int)number))
            return World.Failure(new Refusal("当前服务器正在维护中，请稍后再试...", Reaction.Notify));

        if (name == "System.ReConnect")
        {
            if (!sessions.TryGetValue(token, out var known))
                return World.Failure(new Refusal("登录已失效，请重新登录！", Reaction.Logout));
            Attach(known, connection);
            return known.Once(id, () => known.Player.World.Call(known.Player, name, arguments));
        }

        var player = WorldOf((int)number).Open(account.UserId.ToString());
        foreach (var other in sessions.Values.Where(s => s.Player.Id == player.Id && s.Token != token).ToList())
        {
            if (other.Connection is { } old)
            {
                old.Session = null;
                old.Push("System", "OnLogout", ["您的账号在其他设备上登录！"]);
                old.Close();
            }
            sessions.Remove(other.Token);
            accounts.Revoke(other.Token);
        }
        // A client that starts over numbers its packets from 0 again, so it gets a new memory too.
        var session = sessions[token] = new Session(token, player);
        Attach(session, connection);
        return player.World.Call(player, name, arguments);
    }

    private static void Attach(Session session, Connection connection)
    {
        if (session.Connection is { } old && old != connection)
        {
            old.Session = null;
            old.Close();
        }
        session.Connection = connection;
        connection.Session = session;
    }

    private World WorldOf(int server)
    {
        if (!worlds.TryGetValue(server, out var world))
            worlds[server] = world = new World(server, Path.Combine(options.StateFolder, $"server-{server}"), tables, options.Clock, dice, log)
            {
                Push = (player, module, action, arguments) =>
                    sessions.Values.FirstOrDefault(s => s.Player == player)?.Connection?.Push(module, action, arguments),
            };
        return world;
    }
}
