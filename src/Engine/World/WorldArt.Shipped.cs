namespace Engine;

/// <summary>The art that the running game shows. What is missing costs one line in the log, never the frame.</summary>
public sealed partial class WorldArt
{
    private readonly HashSet<string> reported = [];
    private readonly Dictionary<(string Name, string Colours), MeshData?> built = [];

    /// <summary>Set by whoever starts the engine; null where nothing is to be seen.</summary>
    public static WorldArt? Shipped { get; set; }

    /// <summary>Another figure takes the place of a missing one, so that somebody is seen.</summary>
    public FigureModel? FigureOrStandIn(string name)
    {
        if (name.Length == 0) return null;
        if (Try(name, Figure) is { } model) return model;
        return FigureNames.FirstOrDefault(HasFigure) is { } other ? Try(other, Figure) : null;
    }

    public Scenery? SceneOrNull(string name) => name.Length == 0 ? null : Try(name, LoadScene);

    /// <param name="colours">"slot=colour slot=colour"</param>
    public MeshData? PieceOrNull(string name, string colours = "")
    {
        lock (gate)
        {
            if (name.Length == 0) return null;
            if (built.TryGetValue((name, colours), out var known)) return known;
            var slots = colours.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(c => c.Split('=', 2)).Where(c => c.Length == 2);
            return built[(name, colours)] = Try(name, n => BuildPiece(n, [.. slots.Select(c => (c[0], c[1]))]));
        }
    }

    private T? Try<T>(string name, Func<string, T> load) where T : class
    {
        try
        {
            return load(name);
        }
        catch (Exception e) when (e is ArtException or IOException)
        {
            bool isNew;
            lock (gate) isNew = reported.Add(name);
            if (isNew) Log.Error(e.Message);
            return null;
        }
    }
}
