namespace Engine;

/// <summary>Runs the immediate-mode handlers once per frame; what they draw is kept as a list until the next frame.</summary>
internal static class Sketches
{
    internal static void Collect() { }
    internal static void Reset() { }
}
