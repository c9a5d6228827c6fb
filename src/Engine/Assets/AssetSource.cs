namespace Engine;

using System.IO.Compression;

/// <summary>Where files of resources come from: a shipped folder or a pack held in memory.</summary>
public abstract class AssetSource
{
    /// <summary>The file's bytes, or null when it is not there. Names use "/" and carry their extension.</summary>
    public abstract byte[]? Read(string file);

    public abstract IEnumerable<string> Files { get; }

    /// <summary>What opens a file, as often as it is needed; null when it is not there.</summary>
    internal virtual Func<Stream>? Opener(string file) => Read(file) is { } bytes ? () => new MemoryStream(bytes, writable: false) : null;
}

/// <summary>A folder on disk.</summary>
[ClosedToScripts]
public sealed class AssetFolder(string root) : AssetSource
{
    private readonly string root = Path.GetFullPath(root);

    public string Root => root;

    public override byte[]? Read(string file) => Find(file) is { } path ? File.ReadAllBytes(path) : null;

    internal override Func<Stream>? Opener(string file) =>
        Find(file) is { } path ? () => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0) : null;

    private string? Find(string file) => Storage.Inside(root, file) is { } path && File.Exists(path) ? path : null;

    public override IEnumerable<string> Files =>
        Directory.Exists(root)
            ? Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(root, f).Replace('\\', '/'))
            : [];
}

/// <summary>A resource pack: a zip file whose entries are resource files. Opened from bytes, released when no longer needed.</summary>
public sealed class AssetPack : AssetSource
{
    private readonly Dictionary<string, byte[]> files = [];

    private AssetPack() { }

    /// <summary>Null when the bytes are not a readable pack.</summary>
    public static AssetPack? Open(byte[] bytes)
    {
        try
        {
            using var zip = new ZipArchive(new MemoryStream(bytes, writable: false), ZipArchiveMode.Read);
            var pack = new AssetPack();
            foreach (var entry in zip.Entries)
            {
                if (entry.FullName.EndsWith('/')) continue;
                using var from = entry.Open();
                var to = new MemoryStream();
                from.CopyTo(to);
                pack.files[entry.FullName] = to.ToArray();
            }
            return pack;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or NotSupportedException)
        {
            return null;
        }
    }

    public override byte[]? Read(string file) => files.GetValueOrDefault(file);
    public override IEnumerable<string> Files => files.Keys;

    /// <summary>The names of the scenes that the pack holds.</summary>
    public IEnumerable<string> Scenes =>
        files.Keys.Where(f => f.StartsWith("Scenes/", StringComparison.Ordinal)).Select(f => Path.GetFileNameWithoutExtension(f));
}
