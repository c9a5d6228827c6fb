public static class DictionaryExt
{
    /// <summary>The stored value, or the type's empty value when the key is absent.</summary>
    public static TValue? Get<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key) =>
        dict.TryGetValue(key, out var value) ? value : default;

    /// <summary>The stored value; a new one is made and stored when there is none.</summary>
    public static TValue Opt<TKey, TValue>(this IDictionary<TKey, TValue> dict, TKey key) where TValue : new()
    {
        if (dict.TryGetValue(key, out var value) && value is not null) return value;
        return dict[key] = new TValue();
    }
}
