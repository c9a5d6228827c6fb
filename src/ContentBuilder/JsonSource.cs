/*
 * Reads JSON objects from the source tree and turns bad syntax or another kind of root into a
 * ContentException that names the file.
 */
namespace ContentBuilder;

using System.Text.Json;
using System.Text.Json.Nodes;

public static class JsonSource
{
    /// <summary>Reads one JSON object; a missing file is an empty one.</summary>
    public static JsonObject Read(SourceTree files, string path)
    {
        var file = new FileInfo(files.Full(path));
        if (!file.Exists) return [];
        try
        {
            return JsonNode.Parse(File.ReadAllText(file.FullName)) as JsonObject
                ?? throw new ContentException(files.Show(file), 1, "expected a JSON object");
        }
        catch (JsonException e)
        {
            // The parser counts lines from 0 and may give none: 4 becomes 5, and null becomes 1.
            throw new ContentException(files.Show(file), (int)(e.LineNumber ?? 0) + 1, "expected valid JSON: " + e.Message);
        }
    }
}
