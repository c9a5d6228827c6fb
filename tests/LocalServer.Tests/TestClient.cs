/*
 * Speaks to the server as a game client does: accounts by form posts over HTTP, everything else as
 * JSON packets over a WebSocket. Enter registers or logs in, connects and keeps the player's
 * snapshot; after that Ask and Call send a route and wait for the answer with the same id. Pushes
 * that arrive meanwhile are queued for TakePushes and NextPush. Only one request may wait at a
 * time, because each reads from the same socket. With a key, packets are encrypted both ways.
 */
namespace Tests;

using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using LocalServer;

/// <summary>A client of few words: form posts, and packets one at a time.</summary>
public sealed class TestClient(Server server, string? key = null, string? iv = null) : IDisposable
{
    /// <summary>The newest server of the list.</summary>
    public const int World = 4;

    /// <summary>
    /// Shared by all clients and therefore not disposed with any of them.
    /// </summary>
    private static readonly HttpClient http = new();

    private readonly Queue<JsonObject> pushes = new();
    private ClientWebSocket socket = new();
    private int nextId;

    public string UserId { get; private set; } = "";
    public string Token { get; private set; } = "";
    public JsonObject Snapshot { get; private set; } = [];

    /// <summary>
    /// MD5 of the UTF-8 text as 32 lowercase hex digits.
    /// </summary>
    public static string Digest(string password) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(password)));

    public async Task<JsonObject> Post(string endpoint, params (string Name, string Value)[] fields)
    {
        var parts = endpoint.Split('?');
        // For a known endpoint the question mark is dropped: "Login?c=Player" becomes the address
        // of Login followed directly by "c=Player", so that address must already end where the
        // query begins. Anything else, such as "/pay", is appended to BackendUrl.
        var address = server.Endpoints.TryGetValue(parts[0], out var known) ? known + string.Concat(parts[1..]) : server.BackendUrl + endpoint;
        using var answer = await http.PostAsync(address, new FormUrlEncodedContent(fields.Select(f => KeyValuePair.Create(f.Name, f.Value))));
        return JsonNode.Parse(await answer.Content.ReadAsStringAsync())!.AsObject();
    }

    public async Task<JsonObject> Account(string action, string name, string digest)
    {
        var reply = await Post($"Login?c=Player&a={action}", ("dvID", "device-1"), ("account", name), ("password", digest));
        // Without a result the former UserId and Token stay, and the caller has to look at the
        // code in the reply.
        if (reply["result"] is JsonObject result)
        {
            UserId = result["userID"]!.ToString();
            Token = (string)result["token"]!;
        }
        return reply;
    }

    public async Task Connect()
    {
        // A ClientWebSocket can be connected only once, so each connection needs a new one. Queued
        // pushes and the running id are kept.
        socket.Dispose();
        socket = new ClientWebSocket();
        await socket.ConnectAsync(new Uri($"ws://127.0.0.1:{server.Port}"), CancellationToken.None);
    }

    /// <summary>Registers an account of this name, or logs it in, and enters the newest server.</summary>
    public async Task<TestClient> Enter(string name)
    {
        var reply = await Account("register", name, Digest(name));
        // Any code but 0 is taken to mean that the name exists.
        if ((int)reply["code"]! != 0)
            await Account("login", name, Digest(name));
        await Connect();
        var result = await Ask("System.Login", World, UserId, Token, 100, "test", 1);
        Snapshot = result[1]![0]!.AsObject();
        return this;
    }

    /// <summary>
    /// Ids count up from 0 for the life of the client, also across connections. AskAs leaves the
    /// count alone, so a test can send an id of its choice, even twice.
    /// </summary>
    public Task<JsonArray> Ask(string route, params JsonNode?[] arguments) => AskAs(nextId++, route, arguments);

    public async Task<JsonArray> AskAs(int id, string route, params JsonNode?[] arguments)
    {
        var name = route.Split('.');
        // A JsonNode can have only one parent, so arguments must not belong to another array; Call
        // clones its own for that reason.
        await Send(new JsonObject { ["id"] = id, ["M"] = name[0], ["A"] = name[1], ["P"] = new JsonArray([.. arguments]) }.ToJsonString());
        while (true)
        {
            var message = await Next();
            // P holds the id and then the result. An answer to another id is dropped, and the wait
            // goes on.
            if ((string)message["A"]! != "OnPackResponse")
                pushes.Enqueue(message);
            else if ((int)message["P"]![0]! == id)
                return message["P"]![1]!.AsArray();
        }
    }

    /// <summary>A route with its arguments as JSON text.</summary>
    public Task<JsonArray> Call(string route, string arguments = "") =>
        Ask(route, [.. JsonNode.Parse($"[{arguments}]")!.AsArray().Select(argument => argument?.DeepClone())]);

    /// <summary>The pushes that came before the last answer, by name.</summary>
    public List<string> TakePushes()
    {
        List<string> names = [.. pushes.Select(push => $"{push["M"]}.{push["A"]}")];
        pushes.Clear();
        return names;
    }

    /// <summary>
    /// The oldest queued push comes first. With none queued, the next message is returned whatever
    /// it is.
    /// </summary>
    public async Task<JsonObject> NextPush() => pushes.TryDequeue(out var push) ? push : await Next();

    public Task Send(string text) =>
        socket.SendAsync(Encoding.UTF8.GetBytes(key is null ? text : Cipher(text, encrypt: true)), WebSocketMessageType.Text, true, CancellationToken.None);

    private async Task<JsonObject> Next()
    {
        // One minute for the whole message, not for each part.
        using var limit = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        using var message = new MemoryStream();
        var buffer = new byte[4096];
        ValueWebSocketReceiveResult part;
        do
        {
            part = await socket.ReceiveAsync(buffer.AsMemory(), limit.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                throw new WebSocketException("closed");
            message.Write(buffer, 0, part.Count);
        }
        while (!part.EndOfMessage);
        // Decoded only when complete, since a character of several bytes can be split between two
        // reads. A message of 10,000 bytes takes at least three reads of 4096.
        var text = Encoding.UTF8.GetString(message.ToArray());
        return JsonNode.Parse(key is null ? text : Cipher(text, encrypt: false))!.AsObject();
    }

    /// <summary>
    /// AES in CBC mode, carried as Base64. The key must have 16, 24 or 32 bytes in UTF-8 and the iv
    /// 16, and a key needs an iv with it. Zeros fill the last block: 20 bytes of text become 32, or
    /// 44 characters of Base64. JSON never ends in a zero character, so trimming them loses
    /// nothing.
    /// </summary>
    private string Cipher(string text, bool encrypt)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key!);
        var vector = Encoding.UTF8.GetBytes(iv!);
        return encrypt
            ? Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(text), vector, PaddingMode.Zeros))
            : Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(text), vector, PaddingMode.Zeros)).TrimEnd('\0');
    }

    public void Dispose() => socket.Dispose();
}
