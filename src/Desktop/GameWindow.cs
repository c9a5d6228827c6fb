namespace Desktop;

using System.Numerics;
using Desktop.Drawing;
using Engine;
using Raylib_cs;

/// <summary>The window: feeds keys and pointer to the engine, lets it play a frame, draws what it holds.</summary>
internal sealed class GameWindow : IDisposable
{
    private const int FrameCap = 60;

    private readonly FramePainter painter;
    private readonly int fineness;
    private bool isAway;

    /// <param name="isForPictures">Nobody looks at the window, so it may be slow for the sake of smooth edges.</param>
    public GameWindow(string title, int width, int height, bool isForPictures)
    {
        // Where the processor draws, there are no smooth edges: pictures are drawn larger and made smaller.
        fineness = isForPictures && !HasGraphicsCard ? 2 : 1;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint | (HasGraphicsCard ? ConfigFlags.Msaa4xHint : 0));
        Raylib.InitWindow(width * fineness, height * fineness, title);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException("No window can be opened: is there a display?");
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetTargetFPS(FrameCap);
        Clipboard.Read = Raylib.GetClipboardText_;
        Clipboard.Write = Raylib.SetClipboardText;
        MeasureScreen();
        painter = new FramePainter();
    }

    public static bool HasGraphicsCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    public static bool IsClosing => Raylib.WindowShouldClose();

    /// <summary>Takes in what the player did since the last frame.</summary>
    public void Listen()
    {
        MeasureScreen();
        WindowInput.Feed();
        if (Raylib.IsWindowMinimized() == isAway) return;
        isAway = !isAway;
        World.RaisePaused(isAway);
    }

    /// <param name="script">Measures what it costs.</param>
    public void Draw(PlayScript? script)
    {
        Raylib.BeginDrawing();
        if (script is null) painter.Paint();
        else script.Measure(isPicture: true, painter.Paint);
        Raylib.EndDrawing();
    }

    /// <summary>Takes in keys and pointer without drawing.</summary>
    public void Rest(bool isHurried)
    {
        Raylib.PollInputEvents();
        if (!isHurried) Raylib.WaitTime(0.5 / FrameCap);
    }

    public void Save(string file)
    {
        Raylib.BeginDrawing();
        painter.Paint();
        var picture = Raylib.LoadImageFromScreen();
        Raylib.EndDrawing();
        if (fineness > 1) Raylib.ImageResize(ref picture, picture.Width / fineness, picture.Height / fineness);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        bool isSaved = Raylib.ExportImage(picture, file);
        if (IsEmpty(picture)) Log.Error($"The picture {file} shows nothing");
        if (string.Concat(ShownElements.MissingLetters) is { Length: > 0 } missing) Log.Error($"No font has the letters {missing} in {file}");
        Raylib.UnloadImage(picture);
        if (!isSaved) throw new IOException($"The picture {file} cannot be written");
    }

    /// <summary>All pixels are alike, or nearly so.</summary>
    private static bool IsEmpty(Raylib_cs.Image picture)
    {
        var colours = new HashSet<(byte, byte, byte)>();
        for (int y = 0; y < picture.Height; y += 7)
            for (int x = 0; x < picture.Width; x += 7)
            {
                var c = Raylib.GetImageColor(picture, x, y);
                colours.Add((c.R, c.G, c.B));
            }
        return colours.Count < 8;
    }

    private static void MeasureScreen() => Screen.SetSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    public void Dispose() => Raylib.CloseWindow();
}
