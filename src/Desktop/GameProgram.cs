namespace Desktop;

using System.Diagnostics;
using System.Runtime.InteropServices;
using Desktop.Drawing;
using Engine;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Pack.Socket;

/// <summary>Puts the parts together and plays frame after frame.</summary>
internal sealed class GameProgram(Options options, PlayScript? script)
{
    public const string GameName = "云起山河";

    /// <summary>A longer pause, such as a window being dragged, isn't made up for.</summary>
    private const float LongestFrame = 1;

    /// <summary>The length of every frame when they don't wait for real time.</summary>
    private const float SteppedFrame = 1 / 30f;

    private readonly Stopwatch watch = new();
    private double played;
    private PlayClock? clock;
    private ScreenOpener? opener;
    private bool hasErrors;

    public int Run()
    {
        SetUp();
        // While the window opens, the server gets ready and what takes longest to read is read.
        var preparing = IsAlone ? null : Task.Run(() => Preparation.Run(options, seed: IsStepped ? 1 : null));
        var fonts = Task.Run(static () => Font.Default.Has('云'));
        // Before the window, which fails without a word to the player when a library is missing.
        ShippedContent.CheckCopy();
        var (width, height) = options.Size ?? (options.IsTv ? (1280, 720) : (540, 960));
        using var window = new GameWindow(GameName, width, height, isForPictures: !IsSeen);
        fonts.Wait();
        if (script is null && Obstacle(preparing) is { } obstacle) return Refuse(window, obstacle);
        using var server = preparing?.GetAwaiter().GetResult();
        if (IsAlone) Easel.Show(options.Screen!);
        else Begin(server);
        // Ctrl+C in the terminal is a way to leave, too; the server would take it for itself.
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var speakers = IsWatched ? null : new Speakers();
        try
        {
            Play(window, speakers);
        }
        finally
        {
            World.Quit();
            Preferences.Save();
        }
        return hasErrors && IsWatched ? 1 : 0;
    }

    private void SetUp()
    {
        NativeHeap.GiveLargeBlocksBack();
        Log.Written += Write;
        Log.IsDetailed = options.IsVerbose;
        Storage.DataFolder = options.Data ?? PlayersFolder;
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        WorldArt.Shipped = new WorldArt(Path.Combine(ShippedContent.Folder, "world"));
        SetClock();
        if (!IsWatched) SystemServices.Offer();
    }

    /// <param name="server">Null when the game is played against another one.</param>
    private void Begin(Server? server)
    {
        // Whoever has lost his settings, and with them his name as a visitor, finds his game again, unless others play here, too.
        if (!Preferences.Has(SDKManager.DeviceKey) && server?.OnlyDevice is { } device) Preferences.SetText(SDKManager.DeviceKey, device);
        if (IsStepped && server is not null) clock!.KeepInStepWith(server);
        Startup.Run();
        if (!IsStepped) WarmUp.Begin(server);
        if ((options.Screen ?? (options.Level is null ? null : nameof(MainUI))) is { } screen)
            opener = ScreenOpener.Open(screen, hasHeroes: options.Level is not null);
    }

    private static string? Obstacle(Task? preparing)
    {
        preparing?.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        return (preparing?.Exception?.InnerException as StateFault)?.Message;
    }

    /// <summary>Who starts the game by its icon has no terminal in which to read why it ends.</summary>
    private int Refuse(GameWindow window, string obstacle)
    {
        Console.Error.WriteLine(obstacle);
        Easel.Show("UI/Load/CannotStart");
        World.Find("txtReason")!.Get<Text>()!.Value = obstacle;
        Play(window, null);
        return 1;
    }

    private static string PlayersFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "yunqi-shanhe");

    private static void Leave(PosixSignalContext signal)
    {
        signal.Cancel = true;
        World.OnMainThread(World.Quit);
    }

    /// <summary>A single template is shown, without the game.</summary>
    private bool IsAlone => options.Screen?.Contains('/') == true;

    /// <summary>Nobody sits before the screen, so an error in the log must not pass unnoticed.</summary>
    private bool IsWatched => options.Shot is not null || options.Play is not null;

    /// <summary>Frames are drawn for a player, and where they are measured as if for one. For nobody that would only cost time.</summary>
    private bool IsSeen => !IsWatched || script is { IsMeasuring: true };

    /// <summary>Nothing real is touched either, so play may run ahead of time, the same way every time.</summary>
    private bool IsStepped => !IsSeen && options is { Data: not null, Config: null };

    private void SetClock()
    {
        if (script is { IsSkipping: true } && !IsStepped) throw new FormatException("A list that skips time needs --data, and can't measure");
        if (IsStepped) Dice.Seed(1);
        if (IsStepped || options.Clock is not null) clock = new PlayClock(options.Clock ?? PlayClock.Parse(PlayClock.Usual));
        Clock.Provider = new WorldClock(clock?.Provider ?? TimeProvider.System, Path.Combine(Storage.DataFolder, "server/clock"), isGiven: clock is not null);
    }

    private void Play(GameWindow window, Speakers? speakers)
    {
        script?.Save = window.Save;
        script?.Skip = Tick;
        WindowInput.HeedsPointer = script is null;
        var (isSeen, isStepped, stillness) = (IsSeen, IsStepped, new Stillness());
        Action playFrame = isStepped ? () => Tick(SteppedFrame) : FollowWatch;
        watch.Start();
        while (!window.IsClosing && !World.IsQuitting)
        {
            window.Listen();
            if (opener is null or { IsDone: true }) script?.Step();
            if (script is null) playFrame();
            else script.Measure(isPicture: false, playFrame);
            speakers?.Play();
            if (IsWatched && script is null or { IsDone: true } && opener is null or { IsDone: true } && (options.Shot is null || stillness.IsReached()))
            {
                if (options.Shot is { } shot) window.Save(shot);
                return;
            }
            if (Screen.NeedsFrame || isSeen && !window.IsAway) window.Draw(script);
            else if (!isStepped) GameWindow.Rest();
            Screen.NeedsFrame = false;
        }
    }

    private void Tick(float seconds)
    {
        clock?.Advance(seconds);
        World.Tick(seconds);
    }

    /// <summary>
    /// Plays as long as the last frame took and, while the game hurries or an answer is due, as many frames as fit between two pictures,
    /// but none after one that has to be drawn.
    /// </summary>
    private void FollowWatch()
    {
        const double BetweenPictures = 0.014;
        double now, end = watch.Elapsed.TotalSeconds + BetweenPictures;
        do
        {
            now = watch.Elapsed.TotalSeconds;
            Tick((float)Math.Min(now - played, LongestFrame));
            played = now;
        }
        while (now < end && !Screen.NeedsFrame && (Screen.IsHurrying || WebSocketPack.WaitForAnswer(TimeSpan.FromSeconds(end - now))));
    }

    private void Write(LogLevel level, string text)
    {
        hasErrors |= level == LogLevel.Error;
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(level == LogLevel.Info ? text : $"{level}: {text}");
    }
}
