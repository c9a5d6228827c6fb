namespace Tests;

using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using LocalServer;
using NorPlugin.Security;

/// <summary>A second player on the wire. He has no client: a test speaks for him, and can make him send what no screen would.</summary>
public sealed class OtherPlayer : IDisposable
{
    private readonly ClientWebSocket socket = new();
    private readonly List<JsonObject> pushes = [];
    private readonly string key = AESKey.Key("PackKey"), iv = AESKey.IV("PackKey");
    private readonly GameHost game;
    private int nextId;

    internal OtherPlayer(GameHost game, int world, int level)
    {
        this.game = game;
        (Id, var token) = game.Server.SignUp();
        game.Server.Begin(world, Id, level);
        Wait(limit => socket.ConnectAsync(game.Server.AsideUrl, limit));
        Snapshot = Ask("System.Login", world, Id, token)[0]!.AsObject();
    }

    public string Id { get; }
    public string Name => (string)Snapshot["Player"]!["Nickname"]!;

    /// <summary>What he got at login.</summary>
    public JsonObject Snapshot { get; }

    /// <summary>The values of the answer; a refusal fails the test. The player's client has taken in its pushes when this returns.</summary>
    public JsonArray Ask(string route, params JsonNode?[] arguments)
    {
        var result = Exchange(route, arguments);
        Assert.True((int)result[0]! == 0, $"{route} was refused: {Wire.Text(result)}");
        return result[1]!.AsArray();
    }

    /// <summary>The text with which a request is refused; success fails the test.</summary>
    public string Refused(string route, params JsonNode?[] arguments)
    {
        var result = Exchange(route, arguments);
        Assert.True((int)result[0]! != 0, $"{route} was not refused");
        return (string)(result[1] is JsonArray error ? error[1] : result[2])!;
    }

    /// <summary>The arguments of every push of that name which he has got.</summary>
    public List<JsonArray> Pushes(string name)
    {
        Ask("System.TimeStamp");
        return [.. pushes.Where(push => $"{push["M"]}.{push["A"]}" == name).Select(push => push["P"]!.AsArray())];
    }

    public void Dispose() => socket.Dispose();

    private JsonArray Exchange(string route, JsonNode?[] arguments)
    {
        // What the client has sent comes first.
        game.Step();
        var name = route.Split('.');
        var packet = new JsonObject { ["id"] = nextId++, ["M"] = name[0], ["A"] = name[1], ["P"] = arguments.ToJson(a => a?.DeepClone()) };
        Wait(limit => socket.SendAsync(Encoding.UTF8.GetBytes(Wire.Encrypt(Wire.Text(packet), key, iv)), WebSocketMessageType.Text, true, limit));
        var message = Next();
        for (; (string)message["A"]! != "OnPackResponse"; message = Next())
            pushes.Add(message);
        // Pushes that follow the answer have been counted once the server is free again.
        game.Server.AwaitRest();
        game.Step();
        return message["P"]![1]!.AsArray();
    }

    private JsonObject Next()
    {
        using var message = new MemoryStream();
        var buffer = new byte[16384];
        Wait(async limit =>
        {
            WebSocketReceiveResult part;
            do
            {
                part = await socket.ReceiveAsync(buffer, limit);
                message.Write(buffer, 0, part.Count);
            }
            while (!part.EndOfMessage);
        });
        return Wire.ParseObject(Wire.Decrypt(Encoding.UTF8.GetString(message.ToArray()), key, iv))!;
    }

    private static void Wait(Func<CancellationToken, Task> work)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(20));
        Task.Run(() => work(limit.Token)).GetAwaiter().GetResult();
    }
}
