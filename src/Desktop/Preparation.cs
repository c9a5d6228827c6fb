namespace Desktop;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Http;

/// <summary>What gets ready while the window opens: the settings, the own server, and what the first screens are made of.</summary>
internal static class Preparation
{
    /// <returns>The own server, unless the settings name another.</returns>
    /// <exception cref="StateFault">The player's files can't be used.</exception>
    public static async Task<Server?> Run(Options options, int? seed)
    {
        _ = Task.Run(static () => WorldArt.Shipped?.SceneOrNull(CityHour.Scenery));
        var checking = Task.Run(static () => StateFault.Check(Storage.DataFolder));
        var finding = Task.Run(Startup.FindClasses);
        // Only a configuration can name another server: without one, the own needn't wait until the settings are read.
        var starting = options.Config is null ? OwnServer.Start(options, seed) : null;
        var shipped = new AssetFolder(Path.Combine(ShippedContent.Folder, "StreamingAssets"));
        var settings = new StartSettings(shipped, options);
        if (settings.IsLocal) starting ??= OwnServer.Start(options, seed);

        await finding;
        Startup.ReadTemplates(settings.IsTv);
        _ = Task.Run(static () => WarmUp.ReadScreens("UI/Load/"));

        await checking;
        var server = starting is null ? null : await starting;
        if (server is not null) Connect(settings, server);
        UResources.AddStreamingSource(shipped);
        UResources.AddStreamingSource(settings);
        return server;
    }

    private static void Connect(StartSettings settings, Server server)
    {
        settings.SetServer(server.Endpoints, server.PublicKey);
        // The first request takes several times as long as any other, so nobody waits for this one.
        WebFetch.Start(server.Endpoints["Config"], new WebForm());
    }
}
