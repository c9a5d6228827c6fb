namespace ContentBuilder;

/// <summary>One shipped file; its path is relative to the output folder.</summary>
public readonly record struct Product(string Path, byte[] Bytes);

/// <summary>
/// Turns some source files into some shipped files, and needs no other job. It runs again when one of its sources changed,
/// came or went.
/// </summary>
public sealed record Job(string Name, IReadOnlyList<FileInfo> Sources, Func<IEnumerable<Product>> Make)
{
    /// <summary>What else decides about the products, when only a part of some file matters.</summary>
    public string Settings { get; init; } = "";

    /// <summary>
    /// Every job runs again when the builder itself changed. One that takes long can name its own version instead, to be raised
    /// when its products would differ.
    /// </summary>
    public string Version { get; init; } = typeof(Job).Module.ModuleVersionId.ToString();
}
