namespace GameClient;

using System.Globalization;
using System.Text;
using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// Reports on the device, one a line: {"time", "report", "args"}. They are written every half minute; the file before the
/// current one is kept, so that both together stay small.
/// </summary>
public sealed class AnalyticsJournal
{
    private const long MaxSize = 1 << 20;
    private const float Interval = 30;

    private readonly StringBuilder waiting = new();
    private double lastTime = Clock.RealTime;

    /// <summary>Below the data folder.</summary>
    public const string FileName = "Analytics/reports.jsonl", OldFileName = "Analytics/reports.old.jsonl";

    public void Write(string report, params ReadOnlySpan<JToken?> args)
    {
        var list = new JArray();
        foreach (var arg in args) list.Add(arg);
        new JObject
        {
            ["time"] = Clock.Now.ToString("s", CultureInfo.InvariantCulture),
            ["report"] = report,
            ["args"] = list,
        }.Write(waiting);
        waiting.Append('\n');
    }

    /// <summary>Writes what has gathered, when it is time.</summary>
    public void Flush(bool isLast = false)
    {
        if (waiting.Length == 0 || !isLast && Clock.RealTime - lastTime < Interval) return;
        lastTime = Clock.RealTime;
        var text = waiting.ToString();
        // Gone even when it can't be written: a full disk mustn't fill the memory, too.
        waiting.Clear();
        try
        {
            var file = Path.Combine(Storage.DataFolder, FileName);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            if (File.Exists(file) && new FileInfo(file).Length > MaxSize) File.Move(file, Path.Combine(Storage.DataFolder, OldFileName), overwrite: true);
            File.AppendAllText(file, text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The analytics reports can't be written: {e.Message}");
        }
    }
}
