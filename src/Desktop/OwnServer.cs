/*
 * Gathers the server's settings from the shipped folder, the loaded resources, the player's data
 * folder and the options, then starts the server in the background. The data folder and the clock
 * are read at the moment of the call, so both must be set up before it.
 */
namespace Desktop;

using Engine;
using LocalServer;
using NorPlugin.Security;

/// <summary>The game's server and backend inside this program, for playing without anybody else.</summary>
internal static class OwnServer
{
    public static Task<Server> Start(Options options, int? seed)
    {
        var patches = Path.Combine(ShippedContent.Folder, "patches");
        // All of this is read on the caller's thread. A missing patch folder or password resource
        // gives null, a missing word list an empty text.
        var own = new ServerOptions
        {
            StateFolder = Path.Combine(Storage.DataFolder, "server"),
            TableFile = Path.Combine(ShippedContent.Folder, "Resources/GameData.bytes"),
            TablePassword = Resources.Load<TextAsset>("SQLitePassword")?.Text,
            PacketKey = AESKey.Key("PackKey"),
            PacketIV = AESKey.IV("PackKey"),
            PatchFolder = Directory.Exists(patches) ? patches : null,
            PosterFolder = Path.Combine(ShippedContent.Folder, "posters"),
            ForbiddenWords = Resources.Load<TextAsset>("DFA")?.Text ?? "",
            Clock = Clock.Provider,
            Seed = seed,
            StartLevel = options.Level,
            LimitsPlayTime = options.LimitsPlayTime,
            Log = static text => Log.Info("Server: " + text),
            Error = static text => Log.Error("Server: " + text),
        };
        // Only the start itself runs on the thread pool, so if it throws, the exception reaches
        // whoever awaits the task.
        return Task.Run(() => Server.Start(own));
    }
}
