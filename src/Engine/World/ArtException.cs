namespace Engine;

/// <summary>A fault in a figure, clip or scenery file. The message names the file, its line and what was expected.</summary>
public sealed class ArtException(string message, Exception? cause = null) : Exception(message, cause);
