namespace GameUI;

/// <summary>The mask over everything while an answer is awaited.</summary>
public class WaitingTip
{
    public static void Show(string tipText) { }
    public static void Close() { }
}
