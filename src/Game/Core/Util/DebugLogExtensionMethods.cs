using Engine;

/// <summary>Log lines that begin with the object they are about.</summary>
public static class DebugLogExtensionMethods
{
    public static void LogError(this SceneObject o, string format, params object?[] args) =>
        Log.Error($"{o.Name} : {(args.Length > 0 ? string.Format(format, args) : format)}");

    public static void LogError(this Component c, string format, params object?[] args) => c.Host.LogError(format, args);

    public static void LogWarning(this Component c, string format, params object?[] args) =>
        Log.Warning($"{c.Host.Name} : {(args.Length > 0 ? string.Format(format, args) : format)}");
}
