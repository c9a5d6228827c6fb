namespace Tests.Update;

using System.IO.Compression;
using System.Text.Json.Nodes;

/// <summary>What the backend has for the client to download.</summary>
internal static class Offers
{
    /// <summary>A pack that holds one resource, offered as part of a patch version. Type 0 comes at the start, 1 in the game.</summary>
    public static void Offer(this GameHost game, int patchVersion, string path, string extension, string content, int type = 0)
    {
        var name = path.Replace("/", "_!_");
        Directory.CreateDirectory(Path.Combine(game.PatchFolder, "files"));
        File.WriteAllBytes(Path.Combine(game.PatchFolder, "files", name), Pack(Path.GetFileName(path) + extension, content));
        game.List(patchVersion, name, new JsonObject { ["Version"] = patchVersion, ["Type"] = type });
    }

    /// <summary>Enters a file into the index; one that doesn't exist is to be deleted.</summary>
    public static void List(this GameHost game, int patchVersion, string name, JsonObject entry)
    {
        var file = Path.Combine(game.PatchFolder, "index.json");
        var index = File.Exists(file) ? JsonNode.Parse(File.ReadAllText(file))!.AsObject() : new JsonObject { ["Files"] = new JsonObject() };
        index["PatchVersion"] = patchVersion;
        index["Files"]![name] = entry;
        File.WriteAllText(file, index.ToJsonString());
    }

    public static byte[] Pack(string name, string content)
    {
        var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        using (var writer = new StreamWriter(zip.CreateEntry(name).Open()))
            writer.Write(content);
        return stream.ToArray();
    }
}
