/*
 * Times the game's updater against plain requests for the same files, both served by a local
 * server from a temporary folder. The benchmark is its own update listener: CheckUpdate leads to
 * OnFindPatchUpdate, which starts the download, and OnPassUpdate sets isDone, which ends the frame
 * loop in Update. Each turn runs both ways one after the other, and the medians are compared.
 */
namespace Benchmarks;

using System.Diagnostics;
using System.Text.Json.Nodes;
using Desktop;
using Engine;
using LocalServer;
using NorPlugin.Common;
using NorPlugin.Data.Json;

/// <summary>
/// An update of 500 small files, from the first question to the last digest, with 60 frames a second as in play, against plain
/// downloads of the same files into a folder.
/// </summary>
internal class UpdateBenchmark : IBenchmark, IUpdateListener
{
    private const int Files = 500, Turns = 9;

    private readonly string folder = Directory.CreateTempSubdirectory("update-").FullName;
    private readonly HttpClient http = new();
    private bool isDone;

    public void Run()
    {
        Storage.DataFolder = Path.Combine(folder, "player");
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        var patches = Path.Combine(folder, "patches");
        Directory.CreateDirectory(Path.Combine(patches, "files"));
        // The fixed seed gives the same sizes, 500 to 7999 bytes, and the same contents in every
        // run.
        var dice = new Random(1);
        for (int i = 0; i < Files; i++)
        {
            var bytes = new byte[dice.Next(500, 8000)];
            dice.NextBytes(bytes);
            File.WriteAllBytes(Path.Combine(patches, "files", $"Test_!_{i}"), bytes);
        }
        File.WriteAllText(Path.Combine(patches, "index.json"), new JsonObject { ["PatchVersion"] = 1 }.ToJsonString());
        using (var server = Server.Start(WorldBenchmark.OptionsFor(Path.Combine(folder, "server")) with { PatchFolder = patches }))
        {
            double[] ours = new double[Turns], plain = new double[Turns];
            // Turns -2 and -1 only warm up both ways, and their times are dropped.
            for (int i = -2; i < Turns; i++)
            {
                // What the last turn downloaded has to go, and the manager has to read the folder
                // again, or there would be nothing left to update.
                if (Directory.Exists(ResManager.FullDownloadDir)) Directory.Delete(ResManager.FullDownloadDir, recursive: true);
                ResManager.Ins.ReadDownloadDir();
                var first = Measure.Time(() => Update(server.Endpoints["Update"]));
                var second = Measure.Time(() => Download(server.BackendUrl));
                if (i >= 0)
                {
                    ours[i] = first;
                    plain[i] = second;
                }
            }
            // Once sorted, the middle one of nine, index 4, is the median, which a single slow
            // turn hardly moves.
            Array.Sort(ours);
            Array.Sort(plain);
            Console.WriteLine($"update: {Files} small files take {ours[Turns / 2] / plain[Turns / 2]:0.00} of the time of plain downloads");
        }
        World.Reset();
        Directory.Delete(folder, recursive: true);
    }

    private void Update(string url)
    {
        isDone = false;
        UpdateManager.Ins.CheckUpdate(1, url, [], this, 0);
        // The deadline moves on by a fixed step and not from the time of waking, so sleeping too
        // long doesn't add up. A frame that comes late is followed by the next without a wait.
        var next = Stopwatch.GetTimestamp();
        while (!isDone)
        {
            World.Tick(1 / 60f);
            next += Stopwatch.Frequency / 60;
            while (Stopwatch.GetTimestamp() < next) Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Fetches one file after another and writes each to disk, without frames, index or digests.
    /// </summary>
    private void Download(string backend)
    {
        var target = Directory.CreateDirectory(Path.Combine(folder, "plain")).FullName;
        for (int i = 0; i < Files; i++)
            File.WriteAllBytes(Path.Combine(target, $"Test_!_{i}"), http.GetByteArrayAsync($"{backend}/download/Test_!_{i}-1").GetAwaiter().GetResult());
    }

    public void OnPassUpdate(JObject? info) => isDone = true;
    public void OnFindPatchUpdate(string? info, float size, JObject? responseJObj) => UpdateManager.Ins.GotoPatchUpdate(0);
    /// <summary>
    /// Failures throw, since the loop in Update would otherwise wait for isDone for ever.
    /// </summary>
    public void OnPatchDownloadFail(string error) => throw new InvalidOperationException(error);
    public void OnError(ErrorCode code) => throw new InvalidOperationException(code.Desc);
    public void OnFindMainUpdate(string info) { }
    public void OnFindResDownLoad(string? info, float size, JObject? responseJObj) { }
    public void OnResDownloadFinish() { }
    public void OnPatchDownloadProgress(string patchName, float currentProgress, int currentPatch, int totalPatch) { }
    public void OnPatchDownloadFinish() { }
    public void OnVerifyStart() { }
    public void OnVerifyFail() { }
    public void OnVerifySuccess() { }
}
