namespace ContentBuilder;

/// <summary>A source file that cannot be built. Its text leads straight to the place: file:line: what was expected.</summary>
public sealed class ContentException(string file, int line, string expected) : Exception($"{file}:{line}: {expected}");
