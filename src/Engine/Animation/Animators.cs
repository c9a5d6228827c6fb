namespace Engine;

/// <summary>Advances all animators and raises their clip events.</summary>
internal static class Animators
{
    internal static void Step() { }
    internal static void Reset() { }
}
