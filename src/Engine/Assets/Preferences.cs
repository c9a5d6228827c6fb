namespace Engine;

using System.Text.Json;

/// <summary>Small settings by name: whole numbers and texts. Kept in one file in the player's folder.</summary>
public static class Preferences
{
    private static Dictionary<string, string>? texts;
    private static bool changed;

    private static string PathOfFile => Path.Combine(Storage.DataFolder, "preferences.json");

    private static Dictionary<string, string> Texts => texts ??= Read();

    private static Dictionary<string, string> Read()
    {
        var path = PathOfFile;
        if (!File.Exists(path)) return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? [];
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            // A torn or foreign file must not keep the game from starting; it is kept for whoever wants to look.
            Log.Error($"The preferences cannot be read and are set aside: {e.Message}");
            try { File.Move(path, path + ".damaged", overwrite: true); }
            catch (Exception x) when (x is IOException or UnauthorizedAccessException) { }
            return [];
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
            Storage.Write(PathOfFile, JsonSerializer.Serialize(Texts));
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
