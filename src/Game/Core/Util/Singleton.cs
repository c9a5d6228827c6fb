using System.Diagnostics.CodeAnalysis;
using Engine;

/// <summary>Base of a scene's managers. It never makes itself: where none may be live, ask <c>Ins.Exists()</c>.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    [NotNull]
    public static T? Ins => Newest.Of<T>()!;
}
