namespace Engine;

/// <summary>
/// Scripts reach every public class of the game, but nothing of the machine: no files, no programs, no code that nobody
/// vouched for. What leads there bears this mark.
/// </summary>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class ClosedToScriptsAttribute : Attribute;
