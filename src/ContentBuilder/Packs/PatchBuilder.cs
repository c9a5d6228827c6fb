namespace ContentBuilder.Packs;

using System.IO.Compression;

/// <summary>
/// Makes what the update server hands out: a pack for every resource that replaces a shipped one or is new, a pack for every scene,
/// and the index, notices and scripts as they are.
/// </summary>
public static class PatchBuilder
{
    public static IEnumerable<Job> Jobs(SourceTree files)
    {
        foreach (var pack in files.Below("patches/resources").GroupBy(f => f.Path))
            yield return Pack(pack.Key.Replace("/", "_!_"), [.. pack.Select(f => (f.File, f.File.Name))]);
        foreach (var (file, path) in files.Below("patches/scenes", ".xml"))
            yield return Pack(path, [(file, "Scenes/" + file.Name)]);
        foreach (var (file, path) in files.Below("patches"))
            if (!path.StartsWith("resources/", StringComparison.Ordinal) && !path.StartsWith("scenes/", StringComparison.Ordinal))
                yield return ContentPlan.Copy(file, $"patches/{path}{file.Extension}");
    }

    private static Job Pack(string name, List<(FileInfo File, string Entry)> entries) =>
        new("patch " + name, [.. entries.Select(e => e.File)], () => [new("patches/files/" + name, Zip(entries))]);

    private static byte[] Zip(List<(FileInfo File, string Entry)> entries)
    {
        var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (file, name) in entries)
            {
                var entry = zip.CreateEntry(name, CompressionLevel.Optimal);
                // Clients compare digests, so the same content must give the same pack.
                entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var to = entry.Open();
                to.Write(File.ReadAllBytes(file.FullName));
            }
        return stream.ToArray();
    }
}
