/*
 * Parses the options, runs the game and returns the exit code: 0 after the help text, 1 after an
 * expected kind of failure, whose message goes to SystemServices.Tell.
 */
using Desktop;
using Engine;

try
{
    var options = Options.Parse(args);
    if (options.IsHelp)
    {
        Console.WriteLine(Options.Usage);
        return 0;
    }
    var script = options.Play is { } file ? new PlayScript(file) : null;
    if (script is not null) options = Options.Parse([.. script.SetUp, .. args]);
    return new GameProgram(options, script).Run();
}
catch (Exception e) when (e is FormatException or IOException or UnauthorizedAccessException or TimeoutException or InvalidOperationException)
{
    SystemServices.Tell(e.Message);
    return 1;
}
