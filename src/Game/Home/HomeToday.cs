namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What the player has done in mansions today, his own and others'. The day change empties it.</summary>
internal static class HomeToday
{
    private static JObject Record => Client.System.DailyValue.Object("Home");

    public static int Count(string key) => Record[key].OptInt();
    public static long Time(string key) => Record[key].OptLong();
    public static List<string> Players(string key) => Record[key].OptArray().ToList(id => id.AsString());

    public static void Set(string key, JToken value) => Record[key] = value;

    /// <summary>Adds a player to a list, once.</summary>
    public static void Note(string key, string playerID) => Set(key, JArray.From(Players(key).Union([playerID]), id => id));
}
