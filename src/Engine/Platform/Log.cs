namespace Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>One line for one thing that happened. Whoever starts the engine decides where lines go.</summary>
public static class Log
{
    private static Action<LogLevel, string>? sink;

    /// <summary>Receives every line; the console when nobody asks for them.</summary>
    public static event Action<LogLevel, string> Written
    {
        add => sink += value;
        remove => sink -= value;
    }

    /// <summary>Whether <see cref="Detail"/> lines are written, as <see cref="LogLevel.Info"/>. Off until somebody looks for a fault.</summary>
    public static bool IsDetailed { get; set; }

    /// <summary>For what may happen many times a second. The text is only put together when it is wanted.</summary>
    public static void Detail(string about, string text)
    {
        if (IsDetailed) Info($"{about} : {text}");
    }

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Exception(Exception e, object? where = null) =>
        Write(LogLevel.Error, where is null ? e.ToString() : $"{where}: {e}");

    private static void Write(LogLevel level, string text)
    {
        if (sink is not null) sink(level, text);
        else Console.Error.WriteLine(level == LogLevel.Info ? text : $"{level}: {text}");
    }

    internal static void Reset()
    {
        sink = null;
        IsDetailed = false;
    }
}
