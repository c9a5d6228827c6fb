using System.Collections.Frozen;

/// <summary>What travels with a hit to say what kind it is.</summary>
public static class HitMarks
{
    public static readonly FrozenDictionary<string, object> Extra = Of("extra"), Kill = Of("die"), Rebound = Of("ReBound");

    public static bool IsRebound(IReadOnlyDictionary<string, object>? marks) => marks?.ContainsKey("ReBound") == true;

    private static FrozenDictionary<string, object> Of(string key) => new Dictionary<string, object> { [key] = true }.ToFrozenDictionary();
}
