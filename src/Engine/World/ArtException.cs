namespace Engine;

/// <summary>A fault in a figure, clip or scenery file. Its text leads to the place: file:line: what was expected.</summary>
public sealed class ArtException(string message, Exception? cause = null) : Exception(message, cause);
