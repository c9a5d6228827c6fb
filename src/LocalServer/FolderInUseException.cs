namespace LocalServer;

/// <summary>One server at a time keeps its world in a folder.</summary>
public sealed class FolderInUseException(string folder, Exception cause) : InvalidOperationException($"Another server already uses {folder}.", cause);
