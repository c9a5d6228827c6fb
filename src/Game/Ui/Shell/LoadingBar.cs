namespace GameUI;

using Engine;

/// <summary>The loading screen with a text and a bar.</summary>
public class LoadingBar
{
    public static bool IsLoaded { get; set; }

    public static void Show(string updateText, Action? next)
    {
        Show(updateText, Dice.Range(0.1f, 0.4f), true, next);
        IsLoaded = false;
    }

    /// <param name="isFake">The bar goes on by itself from <paramref name="value"/>.</param>
    public static void Show(string updateText, float value, bool isFake, Action? next) { }
}
