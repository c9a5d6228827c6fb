namespace Tests;

using System.Diagnostics;

/// <summary>
/// The program as a player starts it, on a virtual screen where there is no other. It tells itself when a picture is empty or lacks
/// letters, and ends with an error then, as it does for any error in its log.
/// </summary>
internal sealed class RealProgram : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);

    public string Folder { get; } = Directory.CreateTempSubdirectory("window-").FullName;

    public string PathOf(string name) => Path.Combine(Folder, name);

    /// <summary>Runs it to its end with a player's folder of its own.</summary>
    public (int ExitCode, string Log) Run(params string[] arguments)
    {
        var program = Path.ChangeExtension(typeof(Desktop.GameWindow).Assembly.Location, ".dll");
        string[] command = ["dotnet", program, "--data", PathOf("player"), .. arguments];
        if (OperatingSystem.IsLinux()) command = ["xvfb-run", "-a", "-f", PathOf("screen"), "-s", "-screen 0 1920x1920x24", .. command];
        var start = new ProcessStartInfo(command[0], command[1..]) { WorkingDirectory = Folder, RedirectStandardOutput = true, RedirectStandardError = true };
        // A Wayland session would be preferred to the virtual screen.
        start.Environment["SDL_VIDEO_DRIVER"] = "x11";
        using var process = Process.Start(start)!;
        var output = process.StandardOutput.ReadToEndAsync();
        var errors = process.StandardError.ReadToEndAsync();
        if (!process.WaitForExit(Patience))
        {
            process.Kill(entireProcessTree: true);
            Assert.Fail($"The program doesn't end. Its log: {output.Result}{errors.Result}");
        }
        return (process.ExitCode, output.Result + errors.Result);
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
