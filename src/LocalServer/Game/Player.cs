namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>
/// One player on one server: a single JSON object that is stored as it stands. Its members are those
/// of the login snapshot, but for "Private", which never leaves the server.
/// </summary>
internal sealed partial class Player
{
    private readonly string file;
    private byte[] stored;

    public Player(string id, string file, World world)
    {
        Id = id;
        World = world;
        this.file = file;
        stored = File.Exists(file) ? File.ReadAllBytes(file) : [];
        State = stored.Length > 0 ? Parse() : [];
    }

    public string Id { get; }
    public World World { get; }
    public JsonObject State { get; private set; }

    /// <summary>What only the server knows.</summary>
    public JsonObject Private => State.Object("Private");

    public void Commit()
    {
        var now = System.Text.Encoding.UTF8.GetBytes(Wire.Text(State));
        if (now.AsSpan().SequenceEqual(stored))
            return;
        Storage.Write(file, now);
        stored = now;
    }

    public void Rollback() => State = stored.Length > 0 ? Parse() : [];

    private JsonObject Parse() => JsonNode.Parse(stored)!.AsObject();
}
