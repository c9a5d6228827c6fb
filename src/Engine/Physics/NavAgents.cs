namespace Engine;

/// <summary>Walks all navigation agents once per frame.</summary>
internal static class NavAgents
{
    internal static void Step() { }
    internal static void Reset() { }
}
