namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>One player on one server, for the length of a transaction. Between transactions he is known by his id.</summary>
internal sealed partial class Player(string id, JsonObject state, World world)
{
    public string Id => id;
    public World World => world;

    /// <summary>Stored as it stands. Its members are those of the login snapshot, but for "Private", which never leaves the server.</summary>
    public JsonObject State => state;

    /// <summary>What only the server knows. More than a value or two reads better as a <see cref="Part{T}"/>.</summary>
    public JsonObject Private => State.Object("Private");

    /// <summary>Name, head, title and the like. Everybody can see what stands here.</summary>
    public JsonObject Profile => State.Object("Player");

    public string Name => Profile.Text("Nickname");
    public int VipLevel => Profile.Int("VipLevel");
    public long CreateAt => Profile.Long("CreateAt");
    public bool IsResident => Residents.IsResident(Id);

    /// <summary>The total of all heroes, as the client has last reported it.</summary>
    public int Power { get => Private.Int("BattlePower"); set => Private["BattlePower"] = Math.Max(0, value); }

    /// <summary>False for one who was only looked at.</summary>
    public bool IsForChange { get; set; }

    private Tables Tables => World.Tables;

    /// <summary>A feature's own record of this player, made at first use. It is kept whenever he is.</summary>
    public T Part<T>() where T : class, new() => IsForChange ? World.Change<T>(Id) : World.Read<T>(Id) ?? new T();

    /// <summary>Leaves with the commit, before the answer.</summary>
    public void Push(string name, params JsonNode?[] arguments) => World.Push([Id], name, arguments);
    public void PushAfter(string name, params JsonNode?[] arguments) => World.PushAfter([Id], name, arguments);
}
