namespace Engine;

/// <summary>Lines that the desktop shows outside the game's window. Whoever owns the window hears of them.</summary>
public static class Reminders
{
    private static Action<string>? sink;

    public static event Action<string> Shown
    {
        add => sink += value;
        remove => sink -= value;
    }

    public static void Show(string text) => sink?.Invoke(text);

    internal static void Reset() => sink = null;
}
