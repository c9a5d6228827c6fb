namespace Desktop;

using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Desktop.Drawing;
using Engine;
using Raylib_cs;

/// <summary>The window: feeds keys and pointer to the engine, lets it play a frame, draws what it holds.</summary>
internal sealed class GameWindow : IDisposable
{
    private const int FrameCap = 60, SmallestSide = 360;

    private readonly FramePainter painter;
    private readonly int fineness;
    private bool isAway, hadFocus;
    private PointerLook pointerLook;
    private double frameEnd;

    /// <param name="isForPictures">Nobody looks at the window, so it may be slow for the sake of smooth edges.</param>
    public GameWindow(string title, int width, int height, bool isForPictures)
    {
        // Where the processor draws, there are no smooth edges: pictures are drawn larger and made smaller.
        fineness = isForPictures && !HasGraphicsCard ? 2 : 1;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow
            | (HasGraphicsCard ? ConfigFlags.Msaa4xHint : 0));
        unsafe
        {
            Raylib.SetTraceLogCallback(&Hear);
            Raylib.InitWindow(width * fineness, height * fineness, title);
            Raylib.SetTraceLogCallback(null);
        }
        // Elsewhere than on macOS it counts in pixels, and the library's own scale would stay that of the first size.
        if (!OperatingSystem.IsMacOS()) Raylib.SetMouseScale(1, 1);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(Math.Min(width, SmallestSide), Math.Min(height, SmallestSide));
        if (!isForPictures) FitScreen(width, height);
        ShowIcon();
        Clipboard.Read = Raylib.GetClipboardText_;
        Clipboard.Write = Raylib.SetClipboardText;
        MeasureScreen();
        painter = new FramePainter();
    }

    /// <summary>Without a window the library goes on, and crashes: its complaint is the last moment to say why.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Hear(int level, sbyte* format, sbyte* arguments)
    {
        const int NoApi = 65542, NoFormat = 65545;
        var text = new string(format);
        bool isOver = text.StartsWith("GLFW: Failed", StringComparison.Ordinal)
            || OperatingSystem.IsWindows() && text.StartsWith("GLFW: Error", StringComparison.Ordinal) && *(int*)arguments is >= NoApi and <= NoFormat;
        if (!isOver) return;
        const string Reason = "无法打开游戏窗口：需要屏幕，以及支持 OpenGL 3.3 的显卡驱动。";
        SystemServices.Tell(Reason);
        Environment.Exit(1);
    }

    /// <summary>
    /// Where the system shows everything larger, as on most small screens, the upright window would reach below the taskbar, and its title above the edge.
    /// </summary>
    private static void FitScreen(int width, int height)
    {
        const float Free = 0.89f, Above = 0.4f;
        int monitor = Raylib.GetCurrentMonitor();
        var screen = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        // macOS counts a window in the same larger units as its screen.
        var wanted = new Vector2(width, height) * (OperatingSystem.IsMacOS() ? Vector2.One : Raylib.GetWindowScaleDPI());
        if (screen.Y <= 0 || wanted.Y <= Free * screen.Y) return;
        var size = wanted * (Free * screen.Y / wanted.Y);
        var place = Raylib.GetMonitorPosition(monitor) + (screen - size) * new Vector2(0.5f, Above);
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)place.X, (int)place.Y);
    }

    public static bool HasGraphicsCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    public static bool IsClosing { get; private set; }

    private static void ShowIcon()
    {
        // There the icon belongs to the application, not to its window.
        if (OperatingSystem.IsMacOS() || Resources.Load<Texture>("program-icon") is not { } picture) return;
        var icon = PictureFile.Decode(picture);
        Raylib.SetWindowIcon(icon);
        Raylib.UnloadImage(icon);
    }

    /// <summary>Takes in what became of the window since the last frame.</summary>
    public void Listen()
    {
        MeasureScreen();
        ShowPointer();
        ListenForFocus();
        if (Raylib.IsWindowMinimized() == isAway) return;
        isAway = !isAway;
        World.RaisePaused(isAway);
    }

    /// <summary>A list that is played goes on, whatever its watcher does meanwhile.</summary>
    private void ListenForFocus()
    {
        bool hasFocus = Raylib.IsWindowFocused();
        if (hadFocus && !hasFocus && WindowInput.HeedsPointer) World.RaiseFocusLost();
        hadFocus = hasFocus;
    }

    private void ShowPointer()
    {
        if (pointerLook == UiInput.Look) return;
        pointerLook = UiInput.Look;
        Raylib.SetMouseCursor(pointerLook switch
        {
            PointerLook.Hand => MouseCursor.PointingHand,
            PointerLook.Caret => MouseCursor.IBeam,
            _ => MouseCursor.Default,
        });
    }

    /// <summary>
    /// The library tells only how a button stands after the events it has read, so a click between two readings is lost. A touchpad's
    /// lasts less than a frame: hence several readings a frame.
    /// </summary>
    private static void ReadInput()
    {
        Raylib.PollInputEvents();
        Heed();
    }

    /// <summary>Every reading forgets that the window was asked to close.</summary>
    private static void Heed()
    {
        IsClosing |= Raylib.WindowShouldClose();
        WindowInput.Feed();
    }

    /// <param name="script">Measures what it costs.</param>
    public void Draw(PlayScript? script)
    {
        ReadInput();
        Raylib.BeginDrawing();
        if (script is null) painter.Paint();
        else script.Measure(isPicture: true, painter.Paint);
        ReadInput();
        Raylib.EndDrawing();
        Heed();
        frameEnd = Math.Max(frameEnd + 1.0 / FrameCap, Raylib.GetTime());
        while (Raylib.GetTime() < frameEnd)
        {
            Thread.Sleep(1);
            ReadInput();
        }
    }

    /// <summary>Takes in keys and pointer without drawing.</summary>
    public void Rest(bool isHurried)
    {
        ReadInput();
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
