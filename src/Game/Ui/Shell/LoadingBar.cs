namespace GameUI;

/// <summary>The loading screen with a text and a bar.</summary>
public class LoadingBar
{
    public static bool IsLoaded { get; set; }

    /// <param name="isFake">The bar goes on by itself from <paramref name="value"/>.</param>
    public static void Show(string updateText, float value, bool isFake, Action? next) { }
}
