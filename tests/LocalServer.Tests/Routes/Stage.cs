namespace Tests.Routes;

using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;
using LocalServer.Records;
using Microsoft.Data.Sqlite;

internal sealed record Request(string Player, Route Route, JsonArray Arguments)
{
    public override string ToString() => Route.Name + string.Concat(Wire.Text(Arguments).Take(150));
}

/// <summary>A record as it was, and as a request would leave it; null where there is none.</summary>
internal sealed record Rewritten(string Kind, string Id, JsonNode? Before, JsonNode? After);

/// <param name="Refusal">Null when the request was taken.</param>
internal sealed record Outcome(string? Refusal, List<Rewritten> Records);

/// <summary>A server's world without the wire, in which a request can be rehearsed: carried out, looked at, and undone.</summary>
internal sealed class Stage : IDisposable
{
    private readonly SqliteConnection file;

    public Stage(Server server, string stateFolder)
    {
        server.Stage(TestClient.World, world => World = world);
        var address = new SqliteConnectionStringBuilder { DataSource = Path.Combine(stateFolder, $"world-{TestClient.World}.db"), Pooling = false };
        file = new SqliteConnection(address.ToString());
        file.Open();
    }

    public World World { get; private set; } = null!;

    /// <summary>Changes whenever the server writes to its file.</summary>
    public long Version => (long)Query("PRAGMA data_version")!;

    public void Dispose() => file.Dispose();

    /// <summary>The result array, as the client would get it.</summary>
    public JsonArray Send(string player, string route, params JsonNode?[] arguments) =>
        World.Call(player, route, Wire.ParseArray(Wire.Text(arguments.ToJson(argument => argument?.DeepClone())))!);

    public JsonArray Send(Request request) => Send(request.Player, request.Route.Name, [.. request.Arguments]);

    /// <summary>Changes a player for good, if the server lets it happen.</summary>
    public void Arrange(string player, Action<Player> act) => World.Try("Arranging", () => act(World.Enter(player)));

    /// <summary>Whatever is done to the player meanwhile is undone.</summary>
    public T? Peek<T>(string player, Func<Player, T> look)
    {
        T? seen = default;
        World.Try("Rehearsing", () =>
        {
            seen = look(World.Enter(player));
            throw Refusal.BadRequest;
        });
        return seen;
    }

    /// <summary>The player must be able to log in afterwards. A crash is reported to the server's log, as in a real request.</summary>
    public Outcome Rehearse(Request request) => Peek(request.Player, me =>
    {
        try
        {
            request.Route.Call(me, Wire.ParseArray(Wire.Text(request.Arguments))!);
        }
        catch (Refusal refusal)
        {
            return new Outcome(refusal.Message, []);
        }
        catch (Exception e)
        {
            throw new InvalidOperationException($"{request} crashed", e);
        }
        var records = World.Records.Changes().ConvertAll(change => new Rewritten(change.Kind, change.Id, Stored(change.Kind, change.Id), Parse(change.Json)));
        if (records.Count > 0) me.Snapshot();
        return new Outcome(null, records);
    }) ?? new Outcome("It crashed.", []);

    public JsonNode? Stored(string kind, string id) => Parse((string?)Query("SELECT json FROM records WHERE kind = $0 AND id = $1", kind, id));

    private static JsonNode? Parse(string? json) => json is null ? null : JsonNode.Parse(json);

    private object? Query(string sql, params string[] values)
    {
        using var command = file.CreateCommand();
        command.CommandText = sql;
        foreach (var (index, value) in values.Index()) command.Parameters.AddWithValue($"${index}", value);
        return command.ExecuteScalar();
    }
}
