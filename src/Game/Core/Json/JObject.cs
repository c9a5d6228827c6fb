namespace NorPlugin.Data.Json;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

/// <summary>Members in the order in which their keys first came; storing under an existing key keeps its place.</summary>
public sealed class JObject : JCollection, IToJson
{
    // Most objects have a handful of members, for which a walk beats a hash table in time and in memory.
    private const int LongestWalk = 8;

    // Objects that were read with the same keys share the list and its places, so what is full never changes.
    private string[] keys = [];
    private JToken[] values = [];
    private int count;
    private Dictionary<string, int>? places;

    public JObject() { }

    /// <summary>Of tokens that know their names.</summary>
    /// <param name="model">One that may well have the same keys.</param>
    internal JObject(ReadOnlySpan<JToken> members, JObject? model)
    {
        values = members.ToArray();
        if (model?.HasKeysOf(members) == true)
        {
            keys = model.keys;
            places = model.places;
            count = keys.Length;
            return;
        }
        keys = new string[members.Length];
        foreach (var member in members) this[member.Name!] = member;
        Array.Resize(ref keys, count);
    }

    private bool HasKeysOf(ReadOnlySpan<JToken> members)
    {
        if (keys.Length != members.Length) return false;
        for (int i = 0; i < keys.Length; i++)
            if (!ReferenceEquals(keys[i], members[i].Name)) return false;
        return true;
    }

    public override JType Type => JType.Object;
    public override int Count => count;
    public IEnumerable<string> Keys => keys.Take(count);

    [AllowNull]
    public override JToken this[string name]
    {
        get
        {
            var place = Find(name);
            return place < 0 ? new JNone { Name = name } : values[place];
        }
        set
        {
            value ??= new JNull();
            var place = Find(name);
            if (place >= 0) values[place] = value;
            else Append(name, value);
            value.Name = name;
        }
    }

    [AllowNull]
    public override JToken this[int index]
    {
        get => this[index.ToString(CultureInfo.InvariantCulture)];
        set => this[index.ToString(CultureInfo.InvariantCulture)] = value;
    }

    /// <summary>The object below a name; made when it isn't there.</summary>
    public JObject Object(string name)
    {
        if (this[name] is JObject found) return found;
        var made = new JObject();
        this[name] = made;
        return made;
    }

    public void Add(string name, JToken? value) => this[name] = value;

    public void Remove(string name)
    {
        var place = Find(name);
        if (place < 0) return;
        keys = [.. keys.AsSpan(0, place), .. keys.AsSpan(place + 1, count - place - 1)];
        values = [.. values.AsSpan(0, place), .. values.AsSpan(place + 1, count - place - 1)];
        count--;
        places = null;
    }

    public void Clear()
    {
        keys = [];
        values = [];
        count = 0;
        places = null;
    }

    private int Find(string name)
    {
        if (count <= LongestWalk) return Array.IndexOf(keys, name, 0, count);
        if (places is null)
        {
            places = new Dictionary<string, int>(keys.Length);
            for (int i = 0; i < count; i++) places[keys[i]] = i;
        }
        return places.TryGetValue(name, out var place) ? place : -1;
    }

    private void Append(string name, JToken value)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, Math.Max(4, count * 2));
            Array.Resize(ref values, keys.Length);
            places = null;
        }
        places?.Add(name, count);
        keys[count] = name;
        values[count++] = value;
    }

    public override IEnumerator<JToken> GetEnumerator()
    {
        for (int i = 0; i < count; i++) yield return values[i];
    }

    public override void Write(StringBuilder writer)
    {
        // A tree that holds itself must not end the program.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        writer.Append('{');
        for (int i = 0; i < count; i++)
        {
            if (i > 0) writer.Append(',');
            JText.AppendQuoted(writer, values[i].Name ?? keys[i]);
            writer.Append(':');
            values[i].Write(writer);
        }
        writer.Append('}');
    }

    public JObject ToJson() => this;

    /// <summary>The object in the text; null when the text holds something else.</summary>
    public static new JObject? Parse(string text) => JToken.Parse(text) as JObject;

    public static JObject OptParse(string? text) => JToken.OptParse(text, null) as JObject ?? new JObject();

    [return: NotNullIfNotNull(nameof(def))]
    public static JObject? OptParse(string? text, JObject? def) => JToken.OptParse(text, null) as JObject ?? def;

    public static explicit operator JObject?(string text) => Parse(text);
}
