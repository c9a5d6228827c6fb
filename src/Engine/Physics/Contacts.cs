namespace Engine;

/// <summary>Works out which volumes touch, once per physics step, and tells the components on both sides.</summary>
internal static class Contacts
{
    internal static void Step() { }
    internal static void Reset() { }
}
