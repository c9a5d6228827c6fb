namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>Something that the server describes, and describes anew only when it has changed.</summary>
public interface IVersioned
{
    int ID { get; }
    int Version { get; }
    bool IsRead { get; }

    /// <summary>The description from which it can be built again.</summary>
    JObject ToJson();
}

/// <summary>
/// Such records, kept between sessions in a folder of the player's cache: one encrypted file each, and a plain index with the read marks.
/// What is damaged is deleted; the server sends it again with the next query.
/// </summary>
/// <param name="kind">What the log calls one.</param>
/// <param name="build">Makes a record of its description, in which "IsRead" is the read mark.</param>
/// <param name="stop">Ends the timers and marks of one that goes or is replaced.</param>
public sealed class VersionedCache<T>(string folder, string kind, Func<JObject, T> build, Action<T> stop) where T : class, IVersioned
{
    public OrderedDictionary<int, T> Records { get; } = [];

    private string IndexFile => folder + "/Index";

    /// <summary>[id, version] of each, for a query.</summary>
    public JArray GetIDArray() => JArray.From(Records.Values, record => new JArray { record.ID, record.Version });

    public void Load()
    {
        foreach (var (id, isRead) in ReadIndex())
            if (!SealedFile.Load(FileOf(id), json => Restore(id, json, isRead)))
                Log.Error($"Load local {kind} [{id}] cache failed! Delete the cache.");
    }

    /// <param name="changes">By id: a description, or anything else for one that is gone.</param>
    public void Update(JObject changes)
    {
        bool isChanged = false;
        foreach (var change in changes)
        {
            int id = int.Parse(change.Name!, CultureInfo.InvariantCulture);
            if (change is JObject json) Keep(id, json);
            isChanged |= change.IsObject || Remove(id);
        }
        if (isChanged) SaveIndex();
    }

    public void SaveIndex() =>
        CacheFile.Save(IndexFile, JArray.From(Records.Values, record => new JObject { ["ID"] = record.ID, ["IsRead"] = record.IsRead }).ToString());

    /// <summary>One that can't be built is passed over: it comes with every query, and would hold up all others each time.</summary>
    private void Keep(int id, JObject json)
    {
        try
        {
            SealedFile.Save(FileOf(id), Add(id, json).ToJson());
        }
        catch (Exception e)
        {
            Log.Error($"The {kind} {id} can't be read: {e.Message}");
        }
    }

    private void Restore(int id, JObject json, bool isRead)
    {
        json["IsRead"] = isRead;
        Add(id, json);
    }

    private T Add(int id, JObject json)
    {
        if (Records.ContainsKey(id)) Remove(id);
        return Records[id] = build(json);
    }

    private bool Remove(int id)
    {
        // Two queries that were under way together both tell of what is gone.
        if (!Records.Remove(id, out var record)) return false;
        stop(record);
        CacheFile.DeleteFile(FileOf(id));
        return true;
    }

    private List<(int ID, bool IsRead)> ReadIndex()
    {
        if (!CacheFile.IsFileExist(IndexFile)) return [];
        string? text = null;
        if (CacheFile.Read(IndexFile, ref text) && JArray.OptParse(text, null) is { } index && index.All(entry => entry is JObject && entry["ID"].IsNumber))
            return index.ToList(entry => (entry["ID"].OptInt(), entry["IsRead"].OptBool()));
        Log.Error($"Load local {kind} index failed! Clear all local cache.");
        CacheFile.DeleteDir(folder);
        return [];
    }

    private string FileOf(int id) => $"{folder}/{id}";
}
