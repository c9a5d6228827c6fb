namespace LocalServer;

internal static class DictionaryExtensions
{
    /// <summary>The value of a key; a new one is made and kept when there is none.</summary>
    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> values, TKey key) where TValue : new()
    {
        if (!values.TryGetValue(key, out var value)) values[key] = value = new TValue();
        return value;
    }
}
