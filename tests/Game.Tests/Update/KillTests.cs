/*
 * Ends the client by force at random moments of its update, several times over, and then checks
 * that one undisturbed start completes it. The client runs as a separate process through
 * LonePlayer, whose printed lines tell the test how far it has come. Each round offers newer
 * files, so every killed start may leave the player's folder half updated for the next.
 */
namespace Tests.Update;

using System.Collections.Concurrent;
using System.Diagnostics;

[Collection("client")]
public sealed class KillTests : IDisposable
{
    private const int Files = 60;

    // Set KILLS for a longer trial.
    private static readonly int Kills = Chance.Setting("KILLS", 4);

    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_program_starts_whenever_its_update_was_ended_before()
    {
        var words = string.Concat(Enumerable.Range(0, 3000).Select(i => i * 7919 % 10007));
        // A fixed seed gives the same waits on every run, though the moment they hit still depends
        // on the machine.
        var dice = new Random(1);
        // The first round offers all 60 files, each later one a quarter: round 2 renews 2, 6, 10
        // and so on, 15 files.
        for (int kill = 1; kill <= Kills; kill++)
        {
            // Every start has something to fetch, and some files are new.
            for (int i = 0; i < Files; i++)
                if (kill == 1 || i % 4 == kill % 4) game.Offer(kill, $"Test/{i}", ".txt", $"{kill} {words}");
            using var process = Start(out var log);
            // Counts the random wait from the start of play rather than of the process; a client
            // that has already ended isn't waited for.
            SpinWait.SpinUntil(() => process.HasExited || log.Contains("begin"), TimeSpan.FromSeconds(60));
            // The whole update takes about as long.
            Thread.Sleep(dice.Next(300));
            process.Kill();
            process.WaitForExit();
        }

        using var last = Start(out var end);
        Assert.True(last.WaitForExit(TimeSpan.FromSeconds(60)), "The program doesn't get to the login");
        // The wait with a time limit may return before the redirected output is read to its end;
        // this one also waits for the last lines.
        last.WaitForExit();
        Assert.Equal("ready", end.LastOrDefault());
        // LonePlayer returns 0 only if no error was logged on the way.
        Assert.Equal(0, last.ExitCode);
        var folder = Path.Combine(game.PlayerFolder, "Update");
        foreach (var file in Directory.GetFiles(Path.Combine(game.PatchFolder, "files")))
            Assert.Equal(File.ReadAllBytes(file), File.ReadAllBytes(Path.Combine(folder, Path.GetFileName(file))));
        // Exactly one file may lie beside the offered ones, so leftovers of interrupted downloads
        // would show here.
        Assert.Equal(Files + 1, Directory.GetFiles(folder).Length);
        game.CountAnew();
    }

    private Process Start(out ConcurrentQueue<string> log)
    {
        // A lambda can't capture an out parameter, hence the local. The lines arrive on another
        // thread while the test reads them, hence the concurrent queue.
        var lines = log = new ConcurrentQueue<string>();
        var process = Process.Start(new ProcessStartInfo("dotnet",
            [typeof(LonePlayer).Assembly.Location, GameHost.Content, game.SettingsFolder, game.PlayerFolder])
        {
            RedirectStandardOutput = true,
        })!;
        process.OutputDataReceived += (_, line) =>
        {
            // Null marks the end of the output.
            if (line.Data is not null) lines.Enqueue(line.Data);
        };
        process.BeginOutputReadLine();
        return process;
    }
}
