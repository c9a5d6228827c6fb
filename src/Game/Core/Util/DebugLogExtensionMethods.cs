/*
 * Prefixes log lines with the name of a scene object and passes them to the engine's log. The
 * component overloads forward to those of their host, so both kinds of caller get the same prefix.
 * The alias LogLines is needed because Log inside the class means its own methods.
 */
using System.Globalization;
using Engine;
using LogLines = Engine.Log;

/// <summary>Log lines that begin with the object they are about.</summary>
public static class DebugLogExtensionMethods
{
    public static void Log(this SceneObject obj, string format, params object?[] args) => LogLines.Info(Line(obj, format, args));
    public static void LogWarning(this SceneObject obj, string format, params object?[] args) => LogLines.Warning(Line(obj, format, args));
    public static void LogError(this SceneObject obj, string format, params object?[] args) => LogLines.Error(Line(obj, format, args));

    /// <summary>With the number of the frame, to tell what happened together.</summary>
    public static void LogError(this SceneObject obj, object? msg) => LogLines.Error($"{Clock.Frame}/{obj.Name} : {msg}");

    public static void Log(this Component obj, string format, params object?[] args) => obj.Host.Log(format, args);
    public static void LogWarning(this Component obj, string format, params object?[] args) => obj.Host.LogWarning(format, args);
    public static void LogError(this Component obj, string format, params object?[] args) => obj.Host.LogError(format, args);
    /// <summary>
    /// A lone string binds to the format overload instead; this one takes other values, such as an
    /// exception, and so gains the frame number.
    /// </summary>
    public static void LogError(this Component obj, object? msg) => obj.Host.LogError(msg);

    /// <summary>
    /// Without arguments the text is not formatted, so braces in it do no harm.
    /// </summary>
    private static string Line(SceneObject obj, string format, object?[] args) =>
        $"{obj.Name} : {(args.Length > 0 ? string.Format(CultureInfo.InvariantCulture, format, args) : format)}";
}
