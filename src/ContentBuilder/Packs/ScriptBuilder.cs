namespace ContentBuilder.Packs;

using System.Text;
using System.Text.Json.Nodes;
using NorPlugin.Security;

/// <summary>
/// Script assemblies: a folder each, with assembly.json (Namespace, DependList, Files in running order). Their scripts ship as texts
/// encrypted with the default key; those that the list leaves out ship as they are, to be run by their path.
/// </summary>
public static class ScriptBuilder
{
    public static IEnumerable<Job> Jobs(SourceTree files)
    {
        foreach (var assembly in files.Below("scripts").GroupBy(f => f.Path.Split('/')[0]))
        {
            var sources = assembly.Select(f => f.File).Append(new(files.Full(Settings.Name))).ToList();
            yield return new("scripts " + assembly.Key, sources, () => Build(files, assembly.Key));
        }
    }

    private static IEnumerable<Product> Build(SourceTree files, string assembly)
    {
        var index = JsonSource.Read(files, $"scripts/{assembly}/assembly.json");
        var settings = new Settings(files);
        var paths = new JsonArray();
        foreach (var name in (index["Files"] as JsonArray ?? []).Select(n => (string?)n))
        {
            var file = files.Full($"scripts/{assembly}/{name}.lua");
            if (!File.Exists(file))
                throw new ContentException(files.Show(new(files.Full($"scripts/{assembly}/assembly.json"))), 1, $"expected {name}.lua beside it");
            paths.Add((JsonNode)$"{assembly}/{name}");
            yield return new($"Resources/{assembly}/{name}.txt",
                Encoding.ASCII.GetBytes(DESUtil.Encrypt(File.ReadAllText(file), settings.Text("DESKey", "key"), settings.Text("DESKey", "iv"))));
        }
        foreach (var (file, path) in files.Below("scripts", ".lua"))
            if (path.StartsWith(assembly + "/", StringComparison.Ordinal) && !paths.Any(p => (string?)p == path))
                yield return new($"Resources/{path}.lua", File.ReadAllBytes(file.FullName));
        index.Remove("Files");
        index["FilePaths"] = paths;
        yield return new($"Resources/{assembly}.json", Encoding.UTF8.GetBytes(index.ToJsonString()));
    }
}
