namespace LocalServer;

using System.Text.Json.Nodes;

/// <summary>Short ways to read and change JSON that may lack a member or hold it in another form.</summary>
internal static class JsonExtensions
{
    /// <summary>The object below a name; made when it isn't there.</summary>
    public static JsonObject Object(this JsonObject json, string name)
    {
        if (json[name] is JsonObject found) return found;
        JsonObject made = [];
        json[name] = made;
        return made;
    }

    /// <summary>The array below a name; made when it isn't there.</summary>
    public static JsonArray Array(this JsonObject json, string name)
    {
        if (json[name] is JsonArray found) return found;
        JsonArray made = [];
        json[name] = made;
        return made;
    }

    public static int Int(this JsonObject json, string name, int otherwise = 0) => (int)json.Long(name, otherwise);
    public static long Long(this JsonObject json, string name, long otherwise = 0) => json[name].AsLong() ?? otherwise;
    public static string Text(this JsonObject json, string name, string otherwise = "") => json[name].AsText() ?? otherwise;
    public static bool Bool(this JsonObject json, string name) => json[name] is JsonValue v && v.TryGetValue(out bool b) && b;

    /// <summary>Adds to a number and returns the sum.</summary>
    public static long Increase(this JsonObject json, string name, long amount)
    {
        var sum = json.Long(name) + amount;
        json[name] = sum;
        return sum;
    }

    /// <summary>A node has one parent, so what lies in a record goes into a reply as a copy.</summary>
    public static T Copy<T>(this T node) where T : JsonNode => (T)node.DeepClone();

    public static IEnumerable<JsonObject> Objects(this JsonArray array) => array.OfType<JsonObject>();

    public static JsonArray ToJson<T>(this IEnumerable<T> list, Func<T, JsonNode?> element) => [.. list.Select(element)];

    public static double? AsNumber(this JsonNode? node) => node is JsonValue value && value.TryGetValue(out double real) && double.IsFinite(real)
        ? real : node.AsLong();

    /// <summary>A whole number, also when it came as 3.0 or as a text.</summary>
    public static long? AsLong(this JsonNode? node)
    {
        if (node is not JsonValue value) return null;
        if (value.TryGetValue(out long whole)) return whole;
        if (value.TryGetValue(out int small)) return small;
        if (value.TryGetValue(out double real) && Math.Abs(real) < 1e15) return (long)real;
        return value.TryGetValue(out string? text) && long.TryParse(text, out whole) ? whole : null;
    }

    public static string? AsText(this JsonNode? node)
    {
        if (node is not JsonValue value) return null;
        try
        {
            return value.TryGetValue(out string? text) ? text : value.ToJsonString();
        }
        catch (InvalidOperationException)
        {
            return null; // half a character, which JSON can write and no text can hold
        }
    }
}
