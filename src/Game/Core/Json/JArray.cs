namespace NorPlugin.Data.Json;

using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

public sealed class JArray : JCollection, IList<JToken>
{
    private readonly List<JToken> list;

    public JArray() : this(0) { }

    internal JArray(int capacity) => list = new(capacity);

    /// <summary>The tokens of a sequence's items.</summary>
    public JArray(IEnumerable items) : this(0) => AddRange(items);

    public override JType Type => JType.Array;
    public override int Count => list.Count;
    public bool IsReadOnly => false;
    public JToken? First => list.Count > 0 ? list[0] : null;
    public JToken? Last => list.Count > 0 ? list[^1] : null;

    [AllowNull]
    public override JToken this[int index]
    {
        get => list[Checked(index)];
        set => list[Checked(index)] = value ?? new JNull();
    }

    [AllowNull]
    public override JToken this[string name]
    {
        get => this[Index(name) ?? throw Wrong("Get[string]")];
        set => this[Index(name) ?? throw Wrong("Set[string]")] = value;
    }

    private int Checked(int index) =>
        (uint)index < (uint)list.Count ? index : throw new JIndexOutOfRangeException(index, list.Count, Name);

    private static int? Index(string name) =>
        int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) ? index : null;

    /// <summary>For the trailing values of a reply, which may be missing.</summary>
    public JToken Opt(int index) => index < list.Count ? list[index] : new JNone();

    public void Add(JToken? item) => list.Add(item ?? new JNull());
    public void Insert(int index, JToken? item) => list.Insert(index, item ?? new JNull());
    public bool Remove(JToken item) => list.Remove(item);
    public void RemoveAt(int index) => list.RemoveAt(index);
    public void Clear() => list.Clear();
    public int IndexOf(JToken item) => list.IndexOf(item);
    public bool Contains(JToken item) => list.Contains(item);
    public void CopyTo(JToken[] array, int start) => list.CopyTo(array, start);

    public void AddRange(IEnumerable items)
    {
        foreach (var item in items) list.Add(Create(item));
    }

    public override IEnumerator<JToken> GetEnumerator() => list.GetEnumerator();

    public T[] ToArray<T>(Func<JToken, T>? convert)
    {
        var result = new T[list.Count];
        if (convert is not null)
            for (int i = 0; i < result.Length; i++) result[i] = convert(list[i]);
        return result;
    }

    public List<T> ToList<T>(Func<JToken, T>? convert) => [.. ToArray(convert)];

    public static JArray From<T>(IEnumerable<T> items, Func<T, JToken?> convert)
    {
        var array = new JArray();
        foreach (var item in items) array.Add(convert(item));
        return array;
    }

    public static JArray From<T>(IEnumerable<T> items) where T : IToJson => From(items, static item => item.ToJson());

    public override void Write(StringBuilder writer)
    {
        // A tree that holds itself must not end the program.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        writer.Append('[');
        for (int i = 0; i < list.Count; i++)
        {
            if (i > 0) writer.Append(',');
            list[i].Write(writer);
        }
        writer.Append(']');
    }

    /// <summary>The array in the text; null when the text holds something else.</summary>
    public static new JArray? Parse(string text) => JToken.Parse(text) as JArray;

    public static JArray OptParse(string? text) => JToken.OptParse(text, null) as JArray ?? new JArray();

    [return: NotNullIfNotNull(nameof(def))]
    public static JArray? OptParse(string? text, JArray? def) => JToken.OptParse(text, null) as JArray ?? def;

    public static explicit operator JArray?(string text) => Parse(text);
}
