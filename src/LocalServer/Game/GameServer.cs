/*
 * Runs the server end of the game's WebSocket: Serve ties a Connection to a socket, Receive
 * decodes each packet, and Answer sends it to Login, which makes a Session, or through an existing
 * session into its World. Sessions are found by token and worlds by server number, both under one
 * lock that requests, the one-second tick and outside calls such as Pay share. A client must log
 * in or reconnect before other requests are accepted. Load brings a world into memory, Open also
 * starts it, and only opened worlds tick.
 */
namespace LocalServer.Game;

using System.Net.WebSockets;
using System.Text.Json.Nodes;
using LocalServer.Backend;

/// <summary>The WebSocket end: reads packets, knows who speaks, and hands requests to the player's world.</summary>
internal sealed class GameServer : IDisposable
{
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Guards the sessions, both world collections and isOver. It can be entered again by the
    /// thread that holds it, which Tell relies on when it calls Change.
    /// </summary>
    private readonly Lock guard = new();
    private readonly Dictionary<string, Session> sessions = [];
    private readonly Dictionary<int, World> worlds = [];
    /// <summary>
    /// A subset of the loaded worlds: Peek loads a world without opening it, so such a world gets
    /// no ticks and no news.
    /// </summary>
    private readonly HashSet<World> opened = [];
    private readonly ServerOptions options;
    private readonly Accounts accounts;
    private readonly Faults faults;
    private readonly Task<Tables> tables;
    private readonly ITimer timer;
    private bool isOver;

    public GameServer(ServerOptions options, Accounts accounts, Faults faults)
    {
        this.options = options;
        this.accounts = accounts;
        this.faults = faults;
        Population = options.Population;
        // Reads the tables in the background so that construction doesn't wait; the first Load
        // blocks until they are there, and a failure to read them surfaces there.
        tables = Task.Run(() => Tables.Of(options.TableFile, options.TablePassword));
        // Fires once only; Tick arms it again when its work is done, so ticks can't pile up behind
        // a slow one.
        timer = options.Clock.CreateTimer(_ => Tick(), null, Second, Timeout.InfiniteTimeSpan);
    }

    public Population Population { get; set; }

    public async Task Serve(WebSocket socket, Counters counters, CancellationToken stop)
    {
        var connection = new Connection(socket, this, counters);
        await connection.Run(stop);
        // Run has ended, so the player is gone from this connection. A connection that never
        // logged in has no session to detach.
        lock (guard)
            connection.Session?.Detach();
    }

    public string Encode(string text) => options.PacketKey is { } key ? Wire.Encrypt(text, key, options.PacketIV!) : text;

    public Task Delay() => Task.Delay(faults.DelayBy, options.Clock);

    public void Receive(Connection connection, string text)
    {
        try
        {
            if (options.PacketKey is { } key)
                text = Wire.Decrypt(text, key, options.PacketIV!) ?? "";
            // The id is what a reply is addressed by, so a packet without one is logged and gets
            // no answer.
            if (Wire.ParseObject(text) is not { } packet || packet["id"].AsLong() is not { } id)
            {
                options.Log?.Invoke("A packet that can't be read was ignored");
                return;
            }
            lock (guard)
            {
                var fault = faults.Draw();
                // An unheard packet is dropped before anything is carried out, and after Dispose
                // no world may be touched.
                if (isOver || fault == Fault.Unheard) return;
                // The inner Answer runs first, so the request has already taken effect when the
                // fault is handed to the connection.
                connection.Answer(id, Answer(connection, id, packet), fault);
                foreach (var world in opened)
                    world.FinishAnswer();
                // Only now can a client that logs in take pushes.
                connection.Session?.World.Connect(connection.Session.Player, connection);
            }
        }
        catch (Exception e)
        {
            options.Error?.Invoke($"A packet could not be answered: {e}");
        }
    }

    /// <summary>The player of an account on a server, for the server list.</summary>
    public JsonObject? Peek(int server, string userId)
    {
        // The card is read under the guard because Load may add to the worlds. A server without a
        // state file gives null and loads nothing.
        lock (guard)
        {
            try
            {
                return File.Exists(FileOf(server)) ? Load(server).StoredCard(userId)?.ToJson() : null;
            }
            catch (Refusal)
            {
                // He hears why when he tries to enter.
                return null;
            }
        }
    }

    /// <summary>The store has got the money for an order. False for an order that nobody made.</summary>
    public bool Pay(string number) => OnOrder(number, order => order.IsPaid = true);

    public bool IsPaid(string number) => OnOrder(number, order => order.IsPaid);

    /// <summary>A transaction for somebody who isn't a player. False when it was refused or failed.</summary>
    public bool Change(int server, Action<World> change)
    {
        lock (guard)
        {
            // Opens the world if need be and catches it up before the change, so that the change
            // meets current state. A Refusal from loading isn't caught here and reaches the
            // caller.
            var world = Open(server);
            world.CatchUp();
            return world.Try("A change from outside", () => change(world));
        }
    }

    /// <summary>Lets the modules of every world that is open hear of something from outside.</summary>
    public void Tell<TNews>(TNews news)
    {
        // Change enters the guard again and finds each world already opened, so the set isn't
        // altered while it is being enumerated.
        lock (guard)
            foreach (var world in opened)
                Change(world.Number, _ => world.Raise(news));
    }

    /// <summary>While nobody has played here yet: makes the world ready that a newcomer will enter.</summary>
    public void AwaitNewcomer()
    {
        // Any world file in the state folder counts as having been played, whichever server it
        // belongs to.
        lock (guard)
            if (!isOver && !Directory.EnumerateFiles(options.StateFolder, "world-*.db").Any()) Open(ServerList.ForNewcomers);
    }

    /// <summary>
    /// Enters the guard and leaves it at once, so it returns only after the work that held the
    /// guard is finished.
    /// </summary>
    public void AwaitRest() => guard.EnterScope().Dispose();

    public void Dispose()
    {
        lock (guard)
        {
            // Set under the guard, so a tick or packet still waiting for it finds the flag and
            // returns without using a disposed world.
            isOver = true;
            timer.Dispose();
            foreach (var world in worlds.Values)
                world.Dispose();
        }
    }

    private void Tick()
    {
        lock (guard)
        {
            if (isOver) return;
            foreach (var world in opened)
                world.Tick();
            // Set anew each time, so that a clock which leaps causes one tick.
            timer.Change(Second, Timeout.InfiniteTimeSpan);
        }
    }

    /// <summary>
    /// Finds an order by its number and runs the action on it inside a transaction of the world it
    /// belongs to.
    /// </summary>
    private bool OnOrder(string number, Func<Order, bool> action)
    {
        // A number has four parts, server and player first: "3-1001-7-2" looks for player 1001 on
        // server 3. The file check keeps a made-up server from being opened.
        if (number.Split('-') is not [var place, var player, _, _] || !int.TryParse(place, out var server) || !File.Exists(FileOf(server))) return false;
        var result = false;
        // Change tells only whether the transaction went through; result tells whether the order
        // was found and the action said yes. Both are needed.
        return Change(server, world => result = world.Find(player)?.FindOrder(number) is { } order && action(order)) && result;
    }

    /// <summary>
    /// Turns a packet into its reply. M "Bag" and A "Sell" become "Bag.Sell", and a missing P
    /// counts as no arguments. A Refusal becomes an ordinary result; other exceptions pass up to
    /// Receive, which logs them without replying.
    /// </summary>
    private JsonArray Answer(Connection connection, long id, JsonObject packet)
    {
        var name = packet.Text("M") + "." + packet.Text("A");
        var arguments = packet["P"] as JsonArray ?? [];
        try
        {
            if (name == "System.Login") return Login(connection, arguments);
            // Unlike a login, a reconnect doesn't return here: once attached, it goes on through
            // the session like any other request.
            if (name == "System.ReConnect") Resume(connection, arguments);
            var session = connection.Session ?? throw new Refusal("请先登录！", Reaction.Logout);
            return session.Once(id, () => session.World.Call(session.Player, name, arguments));
        }
        catch (Refusal refusal)
        {
            return refusal.ToResult();
        }
    }

    private static Refusal Expired => new("登录已失效，请重新登录！", Reaction.Logout);

    /// <summary>Both ways in begin with server number, user id and token.</summary>
    private (int Server, string Player, string Token) Identify(JsonArray arguments)
    {
        // Too few arguments, an unreadable server or token, and an account that the token doesn't
        // fit all give the same refusal, which sends the client to log in again.
        if (arguments.Count < 3 || arguments[0].AsLong() is not { } server || arguments[2].AsText() is not { } token
            || accounts.ByToken(arguments[1].AsText() ?? "", token) is not { } account) throw Expired;
        if (!ServerList.IsOpen((int)server)) throw new Refusal("当前服务器正在维护中，请稍后再试...", Reaction.Notify);
        return ((int)server, account.UserId.ToString(), token);
    }

    private void Resume(Connection connection, JsonArray arguments)
    {
        // Sessions live only in memory, so a token that the accounts still accept is refused here
        // after a restart, until its owner logs in again.
        var session = sessions.GetValueOrDefault(Identify(arguments).Token) ?? throw Expired;
        session.Attach(connection);
        session.World.Connect(session.Player, connection);
    }

    private JsonArray Login(Connection connection, JsonArray arguments)
    {
        var (server, player, token) = Identify(arguments);
        var world = Open(server);
        // Ends every session of this player, on whichever server it was. The list is a copy
        // because the loop removes from the dictionary.
        foreach (var other in sessions.Values.Where(s => s.Player == player).ToList())
        {
            // Only a different token means another login, which is told why and loses its token.
            // The same token is about to be used again and must stay valid.
            if (other.Token != token)
            {
                other.Connection?.Push(Connection.Frame("System.OnLogout", ["您的账号在其他设备上登录！"]));
                accounts.Revoke(other.Token);
            }
            // A client may log in twice over one connection, which must stay open for the reply.
            if (other.Connection != connection) other.Connection?.Close();
            other.Detach();
            sessions.Remove(other.Token);
        }
        // Only a player with no stored card is raised to the level, so later logins leave his
        // progress alone.
        if (options.StartLevel is { } level && world.StoredCard(player) is null)
            world.Try("Beginning at a level", () => Residents.BeginAt(world.Enter(player), level));
        // A client that starts over numbers its packets from 0 again, so it gets a new memory too.
        sessions[token] = new Session(token, world, player);
        sessions[token].Attach(connection);
        return world.Call(player, "System.Login", arguments);
    }

    private string FileOf(int server) => Path.Combine(options.StateFolder, $"world-{server}.db");

    private World Load(int server)
    {
        try
        {
            // A world is remembered only once its constructor has succeeded, so a failed load is
            // tried anew at the next request.
            if (!worlds.TryGetValue(server, out var world))
                worlds[server] = world = new World(server, FileOf(server), tables.GetAwaiter().GetResult(), options, accounts);
            return world;
        }
        catch (StateFault e)
        {
            throw new Refusal(e.Message, Reaction.Notify);
        }
    }

    private World Open(int server)
    {
        var world = Load(server);
        // Add is true only the first time, so a world is opened once, with the Population set at
        // that moment.
        if (opened.Add(world)) world.Open(Population);
        return world;
    }
}
