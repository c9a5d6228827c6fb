namespace LocalServer.Backend;

using System.Security.Cryptography;
using System.Text.Json.Nodes;

/// <summary>
/// What the update step hands out. The folder holds
///   index.json     {"PatchVersion": 3, "Info": "text", "Files": {"UI_!_Load_!_Login": {"Version": 3, "Type": 0}}}
///   files/NAME     the files, each under the name that the client stores it by
///   scripts/N.lua  the hot fixes by number, without signatures: the server signs them
///   notices.json   an array of notices: {"id": 7, "type": 0, "version": 1, "title": "", "content": "", "sort": 1, "url": ""}
/// Type 0 goes to the patch folder and 1 to the resource folder. A file that the index leaves out is offered as
/// version 1, type 0; one that only the index names is deleted at the client. Without index.json the patch version is 0.
/// </summary>
internal sealed class PatchFolder(string? folder, SigningKey signing)
{
    private readonly Lock guard = new();
    private readonly Dictionary<string, (DateTime Written, string Digest)> digests = [];

    /// <summary>Answers the update check: the whole list for a client that is behind, the same list to check against for others.</summary>
    public JsonObject Check(int clientPatchVersion, string downloadUrl)
    {
        var index = Index();
        var version = index.Int("PatchVersion");
        JsonObject patches = [];
        foreach (var name in Names("files").Union(index.Object("Files").Select(f => f.Key)).Where(IsPlainName))
            patches[name] = Entry(name, index.Object("Files")[name] as JsonObject ?? []);
        return new()
        {
            ["code"] = 0,
            ["Type"] = clientPatchVersion < version ? 2 : 0,
            ["IsInReview"] = false,
            ["PatchVersion"] = version,
            ["Info"] = index.Text("Info"),
            ["URL"] = downloadUrl + "{0}-{1}",
            ["Patches"] = patches,
        };
    }

    /// <summary>The path of a file on offer, null for any other name.</summary>
    public string? Find(string name) =>
        folder is not null && IsPlainName(name) && Path.Combine(folder, "files", name) is var path && File.Exists(path) ? path : null;

    /// <summary>What to change in the client's set of scripts, whose digests it has sent.</summary>
    public JsonObject Scripts(JsonObject held)
    {
        JsonObject changes = [];
        foreach (var name in Names("scripts"))
        {
            var id = Path.GetFileNameWithoutExtension(name);
            if (!int.TryParse(id, out var number) || number.ToString() != id) continue;
            var script = signing.Sign(File.ReadAllText(Path.Combine(folder!, "scripts", name)));
            if (held.Text(id) != Digest(System.Text.Encoding.UTF8.GetBytes(script)))
                changes[id] = script;
        }
        foreach (var (id, _) in held)
            if (!Names("scripts").Contains(id + ".lua"))
                changes[id] = null;
        return changes;
    }

    public IEnumerable<JsonObject> Notices() =>
        folder is not null && Path.Combine(folder, "notices.json") is var path && File.Exists(path)
            ? JsonNode.Parse(File.ReadAllText(path))!.AsArray().OfType<JsonObject>() : [];

    private JsonObject Entry(string name, JsonObject listed)
    {
        var path = Find(name);
        return new()
        {
            ["Version"] = listed.Int("Version", 1),
            ["Size"] = path is null ? 0 : Math.Round(new FileInfo(path).Length / 1024.0, 2),
            ["MD5"] = path is null ? "" : DigestOf(path),
            ["Type"] = listed.Int("Type"),
        };
    }

    private string DigestOf(string path)
    {
        var written = File.GetLastWriteTimeUtc(path);
        lock (guard)
        {
            if (!digests.TryGetValue(path, out var known) || known.Written != written)
                digests[path] = known = (written, Digest(File.ReadAllBytes(path)));
            return known.Digest;
        }
    }

    private JsonObject Index()
    {
        var file = folder is null ? "" : Path.Combine(folder, "index.json");
        return File.Exists(file) ? JsonNode.Parse(File.ReadAllText(file))!.AsObject() : [];
    }

    private HashSet<string> Names(string part)
    {
        var path = folder is null ? "" : Path.Combine(folder, part);
        return Directory.Exists(path) ? [.. Directory.EnumerateFiles(path).Select(f => Path.GetFileName(f))] : [];
    }

    private static string Digest(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    private static bool IsPlainName(string name) => name.Length > 0 && name[0] != '.' && name.IndexOfAny(['/', '\\', ':']) < 0;
}
