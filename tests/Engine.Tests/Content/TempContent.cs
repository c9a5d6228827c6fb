/*
 * Gives a test a fresh temporary folder with settings.json already in its source half, so that a
 * build has its settings from the start. The test adds files with Write and calls Build, which
 * makes a new Builder on the same Output, so a second build meets what the first left on disk.
 * Dispose deletes both halves.
 */
namespace Tests.Content;

using ContentBuilder;

/// <summary>A small content folder of its own for one test.</summary>
public sealed class TempContent : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("content-test-").FullName;

    public string Source => Path.Combine(root, "content");

    public string Output => Path.Combine(root, "build");

    public TempContent()
    {
        Write("settings.json", """
            {
              "database": { "name": "GameData", "password": "open sesame" },
              "AESKey": { "key": "0123456789abcdef", "iv": "0123456789abcdef" },
              "PackKey": { "key": "0123456789abcdef", "iv": "0123456789abcdef" },
              "DESKey": { "key": "01234567", "iv": "01234567" },
              "package": "a.b",
              "configurationFile": "GameConfig.bytes",
              "configuration": { "Version": "1.0" }
            }
            """);
    }

    public void Write(string path, string text)
    {
        // The path may name subfolders; they are made first because WriteAllText makes none. An
        // existing file is replaced.
        var full = Path.Combine(Source, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    public BuildResult Build() => new Builder(Output).Run(() => ContentPlan.Jobs(Source));

    public void Dispose() => Directory.Delete(root, true);
}
