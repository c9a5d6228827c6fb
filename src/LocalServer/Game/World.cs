namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>One game server of the list: its players and everything they share. Requests run one at a time.</summary>
internal sealed class World
{
    private const int MaxName = 16;
    private const int Zone = 8 * 3600;

    private readonly string folder;
    private readonly Dictionary<string, Player> players = [];
    private readonly HashSet<Player> touched = [];
    private readonly Dictionary<string, Route> routes;
    private readonly HashSet<string> missing = [];
    private readonly Action<string> log;
    private readonly TimeProvider clock;

    public World(int number, string folder, Tables tables, TimeProvider clock, Random dice, Action<string> log)
    {
        Number = number;
        this.folder = folder;
        this.clock = clock;
        this.log = log;
        Tables = tables;
        Dice = dice;
        routes = Module.Routes(this);
    }

    /// <summary>The server's number in the list.</summary>
    public int Number { get; }

    public Tables Tables { get; }
    public Action<string> Log => log;
    public Random Dice { get; }

    /// <summary>Unix seconds.</summary>
    public long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The date on the game's clock, which is fixed at UTC+8.</summary>
    public DateOnly Date => DateOnly.FromDateTime(DateTime.UnixEpoch.AddSeconds(Now + Zone));

    /// <summary>The number of the game day, which begins at an hour of its own.</summary>
    public int Today => (int)((Now + Zone - Tables.Misc("DaytimeLine", 0) * 3600) / 86400);

    /// <summary>When the date began.</summary>
    public long Midnight => Now - (Now + Zone) % 86400;

    /// <summary>Sends something to a player who is connected right now.</summary>
    public required Action<Player, string, string, JsonArray> Push { get; init; }

    /// <summary>A player of this server, connected or not.</summary>
    public Player? Find(string id) => IsId(id) && (players.ContainsKey(id) || File.Exists(PathOf(id))) ? Open(id) : null;

    /// <summary>Everybody who ever entered this server.</summary>
    public List<Player> All() => Directory.Exists(folder)
        ? [.. Directory.EnumerateFiles(folder, "*.json").Select(f => Path.GetFileNameWithoutExtension(f)).Where(IsId).Select(Open)]
        : [];

    /// <summary>The cleaned form of a name that a player wants to have; refused when it is unfit or taken.</summary>
    public string CheckName(Player player, string name)
    {
        name = new([.. name.Where(c => !char.IsWhiteSpace(c) && !char.IsControl(c))]);
        if (name.Length is < 1 or > MaxName || name.Contains('<'))
            throw new Refusal("昵称格式错误！");
        if (All().Exists(p => p != player && p.State.Object("Player").Text("Nickname") == name))
            throw new Refusal("该昵称已被使用！");
        return name;
    }

    /// <summary>The player's state, an empty one at the first visit.</summary>
    public Player Open(string id)
    {
        if (!IsId(id))
            throw new ArgumentException("Not a player id.", nameof(id));
        if (!players.TryGetValue(id, out var player))
            players[id] = player = new Player(id, PathOf(id), this);
        touched.Add(player);
        return player;
    }

    /// <summary>Changes a player for somebody who isn't a player, such as the store.</summary>
    public T Change<T>(Player player, Func<Player, T> change)
    {
        var result = change(player);
        player.Commit();
        return result;
    }

    /// <summary>Carries a request out and returns its result array. Either all its changes are kept or none.</summary>
    public JsonArray Call(Player player, string name, JsonArray arguments)
    {
        touched.Clear();
        touched.Add(player);
        try
        {
            if (!routes.TryGetValue(name, out var route))
            {
                if (missing.Count < 1000 && missing.Add(name))
                    log($"No answer yet for {Printable(name)}");
                return [0, new JsonArray()];
            }
            JsonArray result = [0, route.Call(player, arguments)];
            foreach (var p in touched)
                p.Commit();
            return result;
        }
        catch (Exception e)
        {
            foreach (var p in touched)
                p.Rollback();
            if (e is Refusal refusal)
                return Failure(refusal);
            log($"{name} failed: {e}");
            return Failure(new Refusal("服务器发生错误，请稍后再试！", code: 2001));
        }
    }

    public static JsonArray Failure(Refusal refusal) =>
        [refusal.Code, new JsonArray((int)refusal.Reaction, refusal.Message, refusal.Message)];

    private string PathOf(string id) => Path.Combine(folder, id + ".json");

    private static bool IsId(string id) => id.Length is > 0 and <= 12 && id.All(char.IsAsciiDigit);

    private static string Printable(string name) => new([.. name.Take(60).Where(c => !char.IsControl(c))]);
}
