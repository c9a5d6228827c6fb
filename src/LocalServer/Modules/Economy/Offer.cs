namespace LocalServer.Modules;

using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// One round of something that runs for a time: an activity, an event shop, a package. Its row says when, in days that fit any date: every
/// "Cycle" days, counted from a Monday, it begins on day "FirstDay" (from 0) and lasts "Days". Without a cycle it runs for ever.
/// </summary>
/// <param name="Id">What the client knows it by. Each round has its own, so counts and read marks start afresh.</param>
/// <param name="End">0 for none.</param>
internal sealed record Offer(Row Row, int Id, long Start, long End)
{
    private const int Rounds = 1000;

    /// <summary>Midnight of the first Monday of 1970 on the game's clock.</summary>
    private static readonly long FirstMonday = Calendar.Monday(Calendar.Week);

    /// <summary>The offers of a table that run now.</summary>
    public static List<Offer> Running(World world, string table) =>
        [.. world.Tables[table].Select(row => LastRound(world, row)).Where(offer => offer.End == 0 || world.Now < offer.End)];

    /// <summary>The one that a request names; refused unless it runs.</summary>
    public static Offer Get(World world, string table, int id) =>
        Running(world, table).Find(offer => offer.Id == id) ?? throw new Refusal("不在活动时间内！");

    /// <summary>The row behind the id of any round, also of one that is over.</summary>
    public static Row? RowOf(Tables tables, string table, int id) => tables.Find(table, id / Rounds);

    /// <summary>The link to a picture of content/posters, relative to the backend, whose port changes from start to start.</summary>
    public static string Poster(string name) => name.Length == 0 ? "" : $"/poster/{name}.png";

    /// <summary>What a client must hear: the descriptions that it lacks or has in another version, and null for what is gone.</summary>
    /// <param name="held">[id, version, …] of each one that it has.</param>
    public static JsonObject Changes(JsonArray held, IEnumerable<JsonObject> descriptions)
    {
        Dictionary<string, long?> versions = [];
        foreach (var entry in held.OfType<JsonArray>().Where(entry => entry.Count > 1 && entry[0].AsLong() is not null))
            versions[$"{entry[0].AsLong()}"] = entry[1].AsLong();
        JsonObject changes = [];
        foreach (var json in descriptions)
            if (!versions.Remove(json.Text("ID"), out var version) || version != json.Int("Version"))
                changes[json.Text("ID")] = json;
        foreach (var gone in versions.Keys)
            changes[gone] = null;
        return changes;
    }

    /// <summary>Completes a description by its "ID" and a "Version" that changes whenever anything in it does.</summary>
    public JsonObject Versioned(JsonObject json)
    {
        json["ID"] = Id;
        json["Version"] = VersionOf(json);
        return json;
    }

    public static int VersionOf(JsonObject json) =>
        BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(json.ToJsonString()))) & int.MaxValue;

    /// <summary>The same for an activity, with what all kinds share from the columns "Sort", "Title", "ShortDesc", "ShowType", "Icon" and "Picture".</summary>
    public JsonObject AsActivity(JsonObject json)
    {
        json["ShowTimeBegin"] = Start;
        json["StartTime"] = Start;
        json["ShowTimeEnd"] = End;
        json["EndTime"] = End;
        json["Index"] = Row.Int("Sort");
        json["ShowType"] = Row.Int("ShowType");
        json["Title"] = Row.Text("Title");
        json["ShortDesc"] = Row.Text("ShortDesc");
        json["IconURL"] = Poster(Row.Text("Icon"));
        if (Row.Has("Picture")) json["AdvURL"] ??= Poster(Row.Text("Picture"));
        return Versioned(json);
    }

    private static Offer LastRound(World world, Row row)
    {
        var cycle = row.Long("Cycle") * Calendar.Day;
        if (cycle == 0) return new Offer(row, row.Id * Rounds, Calendar.Midnight(world.Founded - 1), 0);
        var first = FirstMonday + row.Long("FirstDay") * Calendar.Day;
        var round = (world.Now - first) / cycle;
        var start = first + round * cycle;
        return new Offer(row, row.Id * Rounds + (int)(round % Rounds), start, start + row.Long("Days") * Calendar.Day);
    }
}
