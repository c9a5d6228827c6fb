namespace Engine;

using System.Collections.Concurrent;
using System.Text.Json;

/// <summary>
/// The shipped resources, by path without extension. A path gives the same object until unused resources are released.
/// A missing resource is null; callers show a stand-in. Another thread may load, too: one at a time does.
/// </summary>
public static class Resources
{
    private static readonly Lock Gate = new();
    private static List<AssetSource>? sources;
    private static ConcurrentDictionary<(string path, Type kind), object>? cache;
    private static Dictionary<(string path, Type kind), WeakReference<object>>? released;

    /// <summary>Adds a folder (or pack) of resources; the one added last is asked first.</summary>
    [ClosedToScripts]
    public static void AddSource(AssetSource source) => (sources ??= []).Insert(0, source);

    public static T? Load<T>(string path) where T : class => Load(path, typeof(T)) as T;

    /// <summary>The resource of a type, or of any type when asked for <see cref="object"/>.</summary>
    public static object? Load(string path, Type type)
    {
        // What is here already doesn't wait while another thread reads something else.
        if (cache?.TryGetValue((path, type), out var known) == true) return known;
        using var turn = Gate.EnterScope();
        cache ??= [];
        if (cache.TryGetValue((path, type), out known)) return known;
        if (released is not null && released.Remove((path, type), out var weak) && weak.TryGetTarget(out var alive)) return cache[(path, type)] = alive;
        foreach (var source in sources ?? [])
            if (LoadFrom(source, path, type) is { } found)
            {
                if (found is Asset asset) asset.IsShipped = true;
                return cache[(path, type)] = found;
            }
        return null;
    }

    /// <summary>Loads at the start of the next frame and answers there, with the resource or null.</summary>
    public static void LoadAsync(string path, Type type, Action<object?> onDone) =>
        World.OnMainThread(() => onDone(Load(path, type)));

    public static object? LoadFrom(AssetSource source, string path, Type type)
    {
        using var turn = Gate.EnterScope();
        if (type.IsAssignableTo(typeof(Component))) return (LoadFrom(source, path, typeof(SceneObject)) as SceneObject)?.Get(type);
        foreach (var (extension, kind, make) in Kinds)
        {
            if (!type.IsAssignableFrom(kind) && !kind.IsAssignableFrom(type)) continue;
            try
            {
                var made = make(new(source, path, extension, type));
                if (made is Asset asset && asset.Name.Length == 0) asset.Name = NameOf(path);
                if (made is not null && type.IsInstanceOfType(made)) return made;
            }
            catch (Exception e)
            {
                Log.Error($"{path}{extension} cannot be read: {e.Message}");
                return null;
            }
        }
        return null;
    }

    /// <summary>A file that may be there, and the type that was asked for.</summary>
    private readonly record struct Wanted(AssetSource Source, string Path, string Extension, Type Type)
    {
        public byte[]? Read() => Source.Read(Path + Extension);
        public Func<Stream>? Opener() => Source.Opener(Path + Extension);
    }

    private static readonly (string extension, Type kind, Func<Wanted, object?> make)[] Kinds =
    [
        (".xml", typeof(SceneObject), static file => file.Read() is { } bytes ? Templates.Read(file.Path, bytes) : null),
        (".png", typeof(Texture), static file => file.Opener() is { } open ? Texture.FromPng(open) : null),
        (".png", typeof(Sprite), static file => file.Opener() is not null && TextureOf(file.Source, file.Path) is { } t ? Sprite.Whole(t) : null),
        (".wav", typeof(AudioClip), static file => file.Opener() is { } open ? AudioClip.FromWave(open) : null),
        (".ttf", typeof(Font), static file => file.Read() is { } bytes ? Font.FromFile(bytes) : null),
        (".json", typeof(Asset), static file => file.Read() is { } bytes ? Data(file.Source, file.Path, bytes, file.Type) : null),
        (".txt", typeof(TextAsset), Text),
        (".lua", typeof(TextAsset), Text),
        (".json", typeof(TextAsset), Text),
        (".bytes", typeof(TextAsset), Text),
    ];

    private static TextAsset? Text(Wanted file) => file.Read() is { } bytes ? new(bytes) : null;

    /// <summary>A picture that belongs to another file of the same source. Only those of the shipped folders are shared.</summary>
    internal static Texture? TextureOf(AssetSource source, string path) =>
        sources?.Contains(source) == true ? Load<Texture>(path) : LoadFrom(source, path, typeof(Texture)) as Texture ?? Load<Texture>(path);

    private static readonly JsonSerializerOptions DataFormat = new()
    {
        IncludeFields = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true,
    };

    private static Asset? Data(AssetSource source, string path, byte[] bytes, Type type)
    {
        if (type == typeof(Atlas)) return Atlas.Read(source, path, bytes);
        if (type.IsAbstract || !type.IsAssignableTo(typeof(DataAsset))) return null;
        var made = (DataAsset?)JsonSerializer.Deserialize(bytes, type, DataFormat);
        made?.OnLoaded();
        return made;
    }

    internal static byte[]? ReadFile(string file)
    {
        foreach (var source in sources ?? [])
            if (source.Read(file) is { } bytes) return bytes;
        return null;
    }

    /// <summary>Every shipped resource file, for the content check.</summary>
    public static IEnumerable<string> Files => (sources ?? []).SelectMany(s => s.Files).Distinct();

    private static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>Forgets what nothing uses any more. What is still in use stays the same object.</summary>
    public static void ReleaseUnused()
    {
        using var turn = Gate.EnterScope();
        released ??= [];
        foreach (var (key, value) in cache ?? []) released[key] = new WeakReference<object>(value);
        cache?.Clear();
    }

    /// <summary>Also what is in use will be read anew.</summary>
    internal static void ForgetAll()
    {
        using var turn = Gate.EnterScope();
        cache = null;
        released = null;
    }

    internal static void Reset()
    {
        sources = null;
        ForgetAll();
    }
}
