namespace Engine;

using System.Text.Json;

/// <summary>
/// Small settings by name: whole numbers and texts. Kept in one file in the player's folder, and once more beside it: who he is stands
/// there, so to lose it is to lose his game, and whoever else reads it can play it.
/// </summary>
public static class Preferences
{
    private static Dictionary<string, string>? texts;
    private static bool changed;

    private static string PathOfFile => Path.Combine(Storage.DataFolder, "preferences.json");
    private static string PathOfCopy => PathOfFile + ".last";

    private static Dictionary<string, string> Texts => texts ??= Read();

    private static Dictionary<string, string> Read()
    {
        if (Read(PathOfFile) is { } found) return found;
        if (Read(PathOfCopy) is not { } last) return [];
        Log.Warning("The preferences are those that were saved last");
        changed = true;
        return last;
    }

    /// <summary>None when the file isn't there or is damaged.</summary>
    private static Dictionary<string, string>? Read(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            var found = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? throw new JsonException("It holds nothing.");
            changed |= !Storage.IsPrivate(path);
            return found;
        }
        catch (JsonException e)
        {
            Log.Warning($"{path} is damaged and set aside: {e.Message}");
            Storage.SetAside(path);
            return null;
        }
    }

    public static bool Has(string name) => Texts.ContainsKey(name);
    public static string GetText(string name, string otherwise = "") => Texts.GetValueOrDefault(name, otherwise);
    public static int GetInt(string name, int otherwise = 0) => int.TryParse(Texts.GetValueOrDefault(name), out int value) ? value : otherwise;

    public static void SetInt(string name, int value) => SetText(name, value.ToString());

    public static void SetText(string name, string value)
    {
        if (Texts.TryGetValue(name, out var old) && old == value) return;
        Texts[name] = value;
        changed = true;
    }

    public static void Remove(string name) => changed |= Texts.Remove(name);

    public static void RemoveAll()
    {
        Texts.Clear();
        changed = true;
    }

    /// <summary>Writes the file if anything changed. Also done when the program ends.</summary>
    public static void Save()
    {
        if (!changed) return;
        try
        {
            var json = JsonSerializer.SerializeToUtf8Bytes(Texts);
            Storage.Write(PathOfFile, json, isForGood: true, isPrivate: true);
            Storage.Write(PathOfCopy, json, isPrivate: true);
            changed = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences cannot be written: {e.Message}");
        }
    }

    internal static void Reset()
    {
        texts = null;
        changed = false;
    }
}
