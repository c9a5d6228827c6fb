/*
 * Builds one JSON object from the shipped, encrypted configuration, the player's own file laid
 * over it and the TV option, and serves it as an asset under the shipped file's name. The
 * constructor merges and decides whether the game needs its own server; SetServer then writes that
 * server's addresses and key into the same object. Read encrypts the values as they are at the
 * call, so SetServer must come before the file is read.
 */
namespace Desktop;

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using LocalServer;
using NorPlugin.Security;

/// <summary>The start configuration: what was shipped, under what the player's own file and the command line say.</summary>
internal sealed class StartSettings : AssetSource
{
    private const string FileName = "GameConfig.bytes";

    private readonly JsonObject values;

    /// <exception cref="FormatException">With a text for whoever wrote the file.</exception>
    /// <exception cref="StateFault">The shipped file is damaged.</exception>
    public StartSettings(AssetSource shipped, Options options)
    {
        values = ReadShipped(shipped.Read(FileName) ?? throw new FileNotFoundException($"{FileName} is missing from the content"));
        if (options.Config is { } file)
        {
            var own = Read(File.ReadAllBytes(file), file);
            Lay(own, values);
            // The environment comes from the merged values, so the own file may choose it, but a
            // URL counts only if the own file itself has it for that environment. One that was
            // merely shipped leaves the game local.
            IsLocal = (own[Environment] as JsonObject)?["URL"] is null;
            if (IsLocal && NamesServer(own)) throw new FormatException($"{file} names a server, but not for the environment {Environment}");
        }
        if (options.IsTv) values["TVMode"] = true;
    }

    private string Environment => values["Environment"]?.ToString() ?? "";
    private JsonObject Urls => Object(Object(values, Environment), "URL");

    /// <summary>
    /// Holds for the JSON value true as well as for the text "true".
    /// </summary>
    public bool IsTv => values["TVMode"]?.ToString() == "true";

    /// <summary>Nobody named a server, so the game brings its own.</summary>
    public bool IsLocal { get; } = true;

    /// <param name="scriptKey">Vouches for the server's scripts.</param>
    public void SetServer(IReadOnlyDictionary<string, string> endpoints, string scriptKey)
    {
        values["ScriptKey"] = scriptKey;
        foreach (var (name, url) in endpoints) Urls[name] = url;
    }

    private static JsonObject ReadShipped(byte[] bytes)
    {
        try
        {
            return Read(DESUtil.DefaultDecrypt(bytes), FileName);
        }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            throw new StateFault($"游戏文件已损坏：\n{FileName}\n请重新安装游戏。", e);
        }
    }

    private static JsonObject Read(byte[] bytes, string name)
    {
        try
        {
            // GetString keeps a byte order mark, which the parser would reject.
            var text = Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
            var options = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
            return JsonNode.Parse(text, null, options) as JsonObject ?? throw new FormatException($"{name} must hold one JSON object");
        }
        catch (JsonException e)
        {
            // LineNumber counts from 0: a mistake in the third line arrives as 2 and is shown as
            // 3.
            throw new FormatException($"{name}:{e.LineNumber + 1}: {e.Message}", e);
        }
    }

    /// <summary>
    /// Looks into nested objects at any depth, but not into arrays.
    /// </summary>
    private static bool NamesServer(JsonObject settings) => settings.Any(pair => pair.Key == "URL" || pair.Value is JsonObject inner && NamesServer(inner));

    /// <summary>Objects are merged, everything else is replaced.</summary>
    private static void Lay(JsonObject over, JsonObject under)
    {
        foreach (var (name, value) in over)
        {
            // {"A":{"x":3}} over {"A":{"x":1,"y":2}} leaves x as 3 and y as 2. The clone is needed
            // because a node can have only one parent.
            if (value is JsonObject inner && under[name] is JsonObject known) Lay(inner, known);
            else under[name] = value?.DeepClone();
        }
    }

    private static JsonObject Object(JsonObject above, string name) =>
        above[name] as JsonObject ?? throw new FormatException($"The start configuration needs an object called {name}");

    public override byte[]? Read(string file) =>
        file == FileName ? DESUtil.DefaultEncrypt(Encoding.UTF8.GetBytes(values.ToJsonString())) : null;

    public override IEnumerable<string> Files => [FileName];
}
