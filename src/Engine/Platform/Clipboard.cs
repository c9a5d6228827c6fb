namespace Engine;

/// <summary>What was copied last. The program that owns the window connects it with the system's clipboard.</summary>
public static class Clipboard
{
    private static string own = "";

    public static Func<string?>? Read { get; set; }
    public static Action<string>? Write { get; set; }

    public static string Text
    {
        get => (Read is null ? own : Read()) ?? "";
        set
        {
            own = value;
            Write?.Invoke(value);
        }
    }
}
