using Engine;

/// <summary>Downloads patches and resources.</summary>
public class UpdateManager
{
    private static UpdateManager? ins;
    public static UpdateManager Ins => ins ??= new UpdateManager();

    /// <summary>Every downloadable resource is here.</summary>
    public bool IsResDownloadComplete { get; private set; } = true;
}
