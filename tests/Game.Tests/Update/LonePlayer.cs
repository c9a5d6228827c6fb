namespace Tests.Update;

using Engine;
using GameClient;
using GameUI;

/// <summary>
/// The client as a process of its own, without a window, so that it can be ended at any moment:
/// <c>Game.Tests.dll CONTENT SETTINGS PLAYER</c>. It says "begin" when it starts to play, "ready" on the login screen, and ends.
/// </summary>
internal static class LonePlayer
{
    public static int Main(string[] arguments)
    {
        if (arguments is not [var content, var settings, var player]) return 2;
        var hasErrors = false;
        Log.Written += (level, text) =>
        {
            hasErrors |= level == LogLevel.Error;
            Console.WriteLine($"{level}: {text}");
        };
        Storage.DataFolder = player;
        Resources.AddSource(new AssetFolder(Path.Combine(content, "Resources")));
        UResources.AddStreamingSource(new AssetFolder(Path.Combine(content, "StreamingAssets")));
        UResources.AddStreamingSource(new AssetFolder(settings));
        Startup.Run();
        Console.WriteLine("begin");
        for (int i = 0; i < 2000 && UI.Load.CurrentLoad != UIType.Load_Login; i++)
        {
            World.Tick(0.03f);
            Thread.Sleep(1);
        }
        Console.WriteLine(UI.Load.CurrentLoad == UIType.Load_Login ? "ready" : "stuck");
        return hasErrors ? 1 : 0;
    }
}
