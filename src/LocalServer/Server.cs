namespace LocalServer;

using System.Data.Common;
using System.Net;
using System.Text.Json;
using LocalServer.Backend;
using LocalServer.Game;
using LocalServer.Records;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;

/// <summary>
/// Every outside party of the client in one process, reachable from this machine only: the HTTP backend,
/// the game server (a WebSocket at the same port) and the account service.
/// </summary>
public sealed partial class Server : IAsyncDisposable, IDisposable
{
    private readonly WebApplication app;
    private readonly Counters counters = new();
    private readonly FileStream folderLock;
    private readonly Store accountStore;
    private readonly Accounts accounts;
    private readonly GameServer game;
    private readonly HttpBackend backend;
    private readonly SigningKey signing;
    private readonly CancellationTokenSource stopping = new();

    private Server(ServerOptions options)
    {
        var now = options.Clock.GetLocalNow();
        if (now < WorldClock.Earliest) throw new StateFault($"电脑的日期不对：{now:yyyy-MM-dd}\n请校准日期和时间，再重新启动游戏。");
        folderLock = StateFiles.Lock(options.StateFolder);
        var accountFile = Path.Combine(options.StateFolder, "accounts.db");
        Accounts passAccounts;
        try
        {
            accountStore = new Store(accountFile);
            accounts = new Accounts(accountStore, "Account");
            passAccounts = new Accounts(accountStore, "PassAccount");
        }
        catch (Exception e)
        {
            accountStore?.Dispose();
            folderLock.Dispose();
            if (e is DbException or JsonException) throw StateFault.Of(accountFile, e);
            throw;
        }
        signing = new SigningKey(options.StateFolder);
        game = new GameServer(options, accounts, GameFaults);
        var patches = new PatchFolder(options.PatchFolder, signing);
        backend = new HttpBackend(accounts, passAccounts, game, patches, options, () => Port, HttpFaults, counters, stopping.Token);
        app = Build(options.Port);
    }

    private WebApplication Build(int port)
    {
        // The empty builder reads no settings from outside, so nothing can move the server off the loopback.
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(k =>
        {
            k.Listen(IPAddress.Loopback, port);
            k.Limits.MaxRequestBodySize = 1 << 20;
        });
        // A page in the player's browser could let its own name lead here, and would then be taken for the server's.
        builder.Services.AddHostFiltering(filter => filter.AllowedHosts = ["127.0.0.1", "localhost"]);
        var built = builder.Build();
        built.UseHostFiltering();
        built.UseWebSockets();
        built.Run(Answer);
        return built;
    }

    private async Task Answer(HttpContext context)
    {
        // A page from elsewhere could send its own forms here. Browsers name the page's origin; the game names none.
        if (context.Request.Headers.Origin is { Count: > 0 } origin && origin != $"http://{context.Request.Host}")
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        if (!context.WebSockets.IsWebSocketRequest)
        {
            await backend.Serve(context);
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await game.Serve(socket, context.Request.Path == AsidePath ? new Counters() : counters, stopping.Token);
    }

    /// <summary>The port of everything, at 127.0.0.1.</summary>
    public int Port { get; private set; }

    /// <summary>Address of the HTTP backend, without a slash at its end.</summary>
    public string BackendUrl => $"http://127.0.0.1:{Port}";

    /// <summary>Base address of the account service and of its pages.</summary>
    public string AccountServiceUrl => BackendUrl;

    /// <summary>The store: a form post with the field "order" pays that order. Whoever plays the platform's payment calls it.</summary>
    public string PaymentUrl => BackendUrl + "/pay";

    /// <summary>The endpoint table as the client's configuration file holds it.</summary>
    public IReadOnlyDictionary<string, string> Endpoints => new Dictionary<string, string>
    {
        ["Login"] = BackendUrl + "/login?",
        ["Config"] = BackendUrl + "/config",
        ["Device"] = BackendUrl + "/device",
        ["Update"] = BackendUrl + "/update",
        ["Gate"] = BackendUrl + "/gate",
        ["Mark"] = BackendUrl + "/mark",
        ["Notice"] = BackendUrl + "/notice",
        ["Order"] = BackendUrl + "/order",
        ["Hotfix"] = BackendUrl + "/hotfix",
        ["Pass"] = AccountServiceUrl,
        ["PassWeb"] = AccountServiceUrl,
        ["Store"] = PaymentUrl,
    };

    /// <summary>The name of the device whose visitor plays here; null when there are several.</summary>
    public string? OnlyDevice => accounts.OnlyDevice;

    /// <summary>Checks the scripts' signatures (RSA, SHA-256, PKCS#1 padding): the public key info as Base64.</summary>
    public string PublicKey => signing.PublicKey;

    /// <summary>What can go wrong with HTTP answers and with the game server's packets.</summary>
    public Faults HttpFaults { get; } = new();
    public Faults GameFaults { get; } = new();

    /// <summary>Requests that came in, over HTTP and WebSocket together.</summary>
    public long Received => counters.ReceivedCount;

    /// <summary>Requests dealt with. Equal to <see cref="Received"/> when nothing is left to do.</summary>
    public long Answered => counters.AnsweredCount;

    /// <summary>WebSocket messages sent, answers and pushes.</summary>
    public long Sent => counters.SentCount;

    /// <summary>Open connections, with those whose end hasn't been noticed yet.</summary>
    public long Connections => counters.ConnectionCount;

    /// <summary>Starts a server; it is ready to take connections when this returns.</summary>
    public static Server Start(ServerOptions options)
    {
        var server = new Server(options);
        // On a thread of the pool, since the caller may be one that has to go on before this ends.
        Task.Run(() => server.app.StartAsync()).GetAwaiter().GetResult();
        var addresses = server.app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!;
        server.Port = new Uri(addresses.Addresses.First()).Port;
        return server;
    }

    /// <summary>Lets the residents of the first world move in now, so that its first player needn't wait for them.</summary>
    public void AwaitNewcomer() => game.AwaitNewcomer();

    /// <summary>Bars an account from writing for others, and takes back what it has said. An empty reason lifts the bar.</summary>
    public void Mute(string userId, string reason)
    {
        var account = accounts.ById(userId) ?? throw new ArgumentException($"There is no account {userId}.", nameof(userId));
        accounts.Change(account, () => account.MuteReason = reason);
        if (reason.Length > 0) game.Tell(new Muted(userId));
    }

    public async ValueTask DisposeAsync()
    {
        if (stopping.IsCancellationRequested) return;
        await stopping.CancelAsync();
        await app.StopAsync();
        await app.DisposeAsync();
        game.Dispose();
        accountStore.Dispose();
        signing.Dispose();
        await folderLock.DisposeAsync();
    }

    public void Dispose() => Task.Run(async () => await DisposeAsync()).GetAwaiter().GetResult();
}
