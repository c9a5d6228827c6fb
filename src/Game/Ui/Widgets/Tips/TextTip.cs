namespace GameUI;

/// <summary>A short floating line.</summary>
public class TextTip
{
    public static void Show(string text) { }
}
