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
    return new GameProgram(options).Run();
}
catch (Exception e) when (e is FormatException or IOException or TimeoutException or InvalidOperationException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
