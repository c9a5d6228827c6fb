/*
 * Reads settings.json and makes two jobs from it: one for the key, password and configuration
 * files, one for the database built from the tables. Both load the settings only when they run, so
 * a bad value becomes that job's error and the rest of the plan goes on. Values are fetched
 * through Text, which throws a ContentException with the line to look at rather than return
 * nothing.
 */
namespace ContentBuilder;

using System.Text;
using System.Text.Json.Nodes;
using ContentBuilder.Tables;
using NorPlugin.Security;

/// <summary>
/// Passwords, keys and the client's start configuration. They are packaging data: change them in content/settings.json before a
/// release, and build anew.
/// </summary>
public sealed class Settings
{
    public const string Name = "settings.json";
    private readonly JsonObject values;
    private readonly string path, shownPath;

    public Settings(SourceTree files)
    {
        path = files.Full(Name);
        shownPath = files.Show(new(path));
        values = JsonSource.Read(files, Name);
    }

    public static Job Job(SourceTree files) => new("settings", [new(files.Full(Name))], () => new Settings(files).Products());

    public static Job DatabaseJob(SourceTree files)
    {
        var tables = files.Below("tables", ".csv").ToList();
        // The settings file is a source as well, because the database's name and password come
        // from it; changing either builds the database again.
        return new("tables", [new(files.Full(Name)), .. tables.Select(t => t.File)], () =>
        {
            var settings = new Settings(files);
            var read = tables.Select(t => new Table(t.Path, files.Show(t.File), File.ReadAllText(t.File.FullName))).ToList();
            return [new($"Resources/{settings.Text("database", "name")}.bytes", Database.Build(read, settings.Text("database", "password")))];
        });
    }

    private IEnumerable<Product> Products()
    {
        yield return new("Resources/SQLitePassword.txt", Encoding.UTF8.GetBytes(Text("database", "password")));
        foreach (var (name, sizes) in new[] { ("AESKey", "16, 24, 32"), ("PackKey", "16, 24, 32"), ("DESKey", "8") })
        {
            var (key, iv) = (Text(name, "key"), Text(name, "iv"));
            // Sizes are counted in UTF-8 bytes, not characters: 16 ASCII letters pass for AESKey,
            // but 16 letters of two bytes each make 32. The iv must have 8 bytes for DESKey and 16
            // for the others.
            if (!sizes.Split(", ").Contains(Encoding.UTF8.GetByteCount(key).ToString()) || Encoding.UTF8.GetByteCount(iv) != (name == "DESKey" ? 8 : 16))
                throw new ContentException(shownPath, Line(name), $"expected {name} with a key of {sizes} bytes and an iv of one block");
            var json = new JsonObject { ["key"] = key, ["iv"] = iv };
            yield return new($"Resources/{name}.json", Encoding.UTF8.GetBytes(json.ToJsonString()));
        }
        if (values["configuration"] is not JsonObject configuration)
            throw new ContentException(shownPath, 1, "expected the client's start configuration as \"configuration\"");
        // The loop above has already checked the length of this key and iv.
        var bytes = DESUtil.Encrypt(Encoding.UTF8.GetBytes(configuration.ToJsonString()), Text("DESKey", "key"), Text("DESKey", "iv"));
        yield return new("StreamingAssets/" + Text("configurationFile"), bytes);
        // By this name the client finds the application's own classes in the device's layer.
        yield return new("StreamingAssets/PkgID", Encoding.UTF8.GetBytes(Text("package")));
    }

    public string Text(params string[] names)
    {
        // Goes one level down for each name: Text("DESKey", "iv") reads values["DESKey"]["iv"]. A
        // missing step, a value that isn't a string and an empty string all end in the same
        // exception.
        JsonNode? node = values;
        foreach (var name in names)
            node = (node as JsonObject)?[name];
        return node is JsonValue value && value.TryGetValue<string>(out var text) && text.Length > 0
            ? text
            : throw new ContentException(shownPath, Line(names[0]), $"expected a text for {string.Join(".", names)}");
    }

    /// <summary>
    /// Finds the first line that holds the name in quotes, counted from 1; a name that is nowhere
    /// gives 0, since FindIndex returns -1.
    /// </summary>
    private int Line(string name) => Array.FindIndex(File.ReadAllLines(path), l => l.Contains($"\"{name}\"")) + 1;
}
