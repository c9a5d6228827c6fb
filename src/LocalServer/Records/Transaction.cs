namespace LocalServer.Records;

using System.Text.Encodings.Web;
using System.Text.Json;

/// <summary>
/// The records that one request has asked for, each as one object of its own. Nothing reaches the store before <see cref="Commit"/>,
/// so a transaction is undone by forgetting it.
/// </summary>
internal sealed class Transaction(Store store)
{
    /// <summary>Records are made of public properties or fields; tuples and JSON trees may be among them.</summary>
    public static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private sealed class Taken
    {
        public string? Stored;
        public object? Value;
        public bool IsForChange;
    }

    private readonly Dictionary<(string Kind, string Id), Taken> taken = [];

    /// <summary>What a type of record is stored as: its name, behind that of the class it stands in.</summary>
    public static string KindOf(Type type) => type.DeclaringType is { } outer ? $"{outer.Name}.{type.Name}" : type.Name;

    public T? Find<T>(string kind, string id, bool forChange) where T : class
    {
        if (!taken.TryGetValue((kind, id), out var record))
            record = Take<T>(kind, id, store.Read(kind, id));
        record.IsForChange |= forChange;
        return (T?)record.Value;
    }

    /// <summary>Every record of a kind, for reading.</summary>
    public List<T> All<T>(string kind) where T : class
    {
        foreach (var (id, json) in store.ReadAll(kind))
            if (!taken.ContainsKey((kind, id)))
                Take<T>(kind, id, json);
        return [.. taken.Where(r => r.Key.Kind == kind).OrderBy(r => r.Key.Id, StringComparer.Ordinal).Select(r => r.Value.Value).OfType<T>()];
    }

    /// <param name="value">Null removes the record.</param>
    public void Put(string kind, string id, object? value)
    {
        if (!taken.TryGetValue((kind, id), out var record))
            taken[(kind, id)] = record = new Taken { Stored = store.Read(kind, id) };
        record.Value = value;
        record.IsForChange = true;
    }

    /// <summary>Writes the <see cref="Changes"/>, and returns them.</summary>
    public List<Change> Commit()
    {
        var changes = Changes();
        store.Write(changes);
        return changes;
    }

    /// <summary>What was taken for changing and differs by now.</summary>
    public List<Change> Changes()
    {
        List<Change> changes = [];
        foreach (var ((kind, id), record) in taken.Where(r => r.Value.IsForChange))
        {
            var json = record.Value is { } value ? JsonSerializer.Serialize(value, value.GetType(), Format) : null;
            if (json != record.Stored) changes.Add(new Change(kind, id, json));
        }
        return changes;
    }

    private Taken Take<T>(string kind, string id, string? json) where T : class =>
        taken[(kind, id)] = new Taken { Stored = json, Value = json is null ? null : JsonSerializer.Deserialize<T>(json, Format) };
}
