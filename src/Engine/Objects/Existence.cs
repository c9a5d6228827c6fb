namespace Engine;

using System.Diagnostics.CodeAnalysis;

/// <summary>The one test for "none" on something that may have been destroyed.</summary>
public static class Existence
{
    public static bool Exists([NotNullWhen(true)] this SceneObject? o) => o is { IsDestroyed: false };

    public static bool Exists([NotNullWhen(true)] this Component? c) => c is { Host.IsDestroyed: false } && (c.state & ComponentState.Destroyed) == 0;

    /// <summary>Null in place of one that was destroyed, so that <c>??</c> can find another.</summary>
    public static T? IfExists<T>(this T? c) where T : Component => c.Exists() ? c : null;

    /// <summary>For a value typed as an interface or as anything: a destroyed object or component counts as none.</summary>
    public static bool Exists([NotNullWhen(true)] this object? o) => o switch
    {
        null => false,
        Component c => c.Exists(),
        SceneObject s => s.Exists(),
        _ => true,
    };
}
