namespace Engine;

/// <summary>Runs the immediate-mode handlers once per frame; what they draw is kept as a list until the next frame.</summary>
public static class Sketches
{
    /// <summary>To be drawn last, over everything else, in pixels of the screen.</summary>
    public static UiDrawList DrawList => drawList ??= new();
    static UiDrawList? drawList;

    internal static void Collect() { }
    internal static void Reset() => drawList = null;
}
