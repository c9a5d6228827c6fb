namespace Desktop;

using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Desktop.Drawing;
using Engine;
using Raylib_cs;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_GLAttr;
using static SDL.SDL_SystemCursor;
using static SDL.SDL3;

/// <summary>The window: hands what happens to it to the engine, and shows what the engine holds.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private const int SmallestSide = 360, SmoothEdges = 4;
    private const ulong ShortestFrame = 1_000_000_000 / 60;
    private const SDL_WindowFlags Flags =
        SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* card;
    private readonly SDL_Cursor* hand, beam;
    private readonly int fineness;
    private PointerLook pointerLook;
    private InputField? field;
    private (Vector2 foot, float height)? caret;
    private ulong frameEnd;

    /// <param name="isForPictures">Nobody looks at the window, so it may be slow for the sake of smooth edges.</param>
    public GameWindow(string title, int width, int height, bool isForPictures)
    {
        // Where the processor draws, there are no smooth edges: pictures are drawn larger and made smaller.
        fineness = isForPictures && !HasGraphicsCard ? 2 : 1;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Unfinished text is drawn by the field that it is typed into.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        // The click that brings the window to the front counts, too.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // Under X11 a click that the window manager sees first, as when it gives the focus, would come twice: from the device and from the manager.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        // A window manager would cut a picture down to its screen.
        if (isForPictures) SDL_SetHint("SDL_X11_FORCE_OVERRIDE_REDIRECT", "1");
        Require(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Gamepads can't be heard: {SDL_GetError()}");
        var size = new Vector2(width, height) * (isForPictures ? fineness : ScaleFor(width, height));
        window = Open(title, size, HasGraphicsCard ? SmoothEdges : 0);
        if (window == null) window = Open(title, size, 0);
        Require(window != null);
        card = SDL_GL_CreateContext(window);
        Require(card != null);
        SDL_GL_SetSwapInterval(1);
        SDL_SetWindowMinimumSize(window, Math.Min(width, SmallestSide), Math.Min(height, SmallestSide));
        ShowIcon();
        hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_POINTER);
        beam = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_TEXT);
        Clipboard.Read = SDL_GetClipboardText;
        Clipboard.Write = static text => SDL_SetClipboardText(text);
        MeasureScreen();
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindFunction);
        Rlgl.GlInit(Screen.Width, Screen.Height);
        Painter = new FramePainter();
    }

    public FramePainter Painter { get; }

    public static bool HasGraphicsCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    public bool IsClosing { get; private set; }

    /// <summary>Minimised, so nobody sees what is drawn.</summary>
    public bool IsAway { get; private set; }

    private static void Require(bool isDone)
    {
        if (!isDone) throw new InvalidOperationException($"无法打开游戏窗口：需要屏幕，以及支持 OpenGL 3.3 的显卡驱动（{SDL_GetError()}）。");
    }

    /// <summary>
    /// As the system shows other things, too. Where that is larger than usual, as on most small screens, the upright window would reach
    /// below the taskbar, and its title above the edge.
    /// </summary>
    private static float ScaleFor(int width, int height)
    {
        const float Untitled = 0.93f;
        var screen = SDL_GetPrimaryDisplay();
        float scale = SDL_GetDisplayContentScale(screen);
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(screen, &free) ? Math.Min(scale, Math.Min((float)free.w / width, free.h * Untitled / height)) : scale;
    }

    private static SDL_Window* Open(string title, Vector2 size, int samples)
    {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, Math.Min(1, samples));
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
        return SDL_CreateWindow(title, (int)MathF.Round(size.X), (int)MathF.Round(size.Y), Flags);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint FindFunction(byte* name) => SDL_GL_GetProcAddress(name);

    private void ShowIcon()
    {
        // On macOS the icon belongs to the application, not to its window.
        if (OperatingSystem.IsMacOS()) return;
        // Read as a file, since it would have to wait for the resources that other threads read meanwhile.
        if (Texture.FromPng(File.ReadAllBytes(Path.Combine(ShippedContent.Folder, "Resources/program-icon.png"))) is not { } texture) return;
        using var picture = PictureFile.Read(texture);
        if (picture is null) return;
        var icon = SDL_CreateSurfaceFrom(texture.Width, texture.Height, SDL_PIXELFORMAT_RGBA32, (nint)picture.Pixels, texture.Width * 4);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Takes in what has happened since the last frame.</summary>
    public void Listen()
    {
        // First, since it tells which events there are for what is typed.
        ShowCaret();
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            Take(next);
            WindowInput.Take(next, SDL_GetWindowPixelDensity(window));
        }
        ShowPointer();
        bool isMinimised = SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
        if (isMinimised == IsAway) return;
        IsAway = isMinimised;
        World.RaisePaused(IsAway);
    }

    private void Take(in SDL_Event next)
    {
        switch (next.Type)
        {
            case SDL_EVENT_QUIT:
                IsClosing = true;
                break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                MeasureScreen();
                break;
            // A list that is played goes on, whatever its watcher does meanwhile.
            case SDL_EVENT_WINDOW_FOCUS_LOST when WindowInput.HeedsPointer:
                World.RaiseFocusLost();
                break;
        }
    }

    private void ShowPointer()
    {
        if (pointerLook == UiInput.Look) return;
        pointerLook = UiInput.Look;
        SDL_SetCursor(pointerLook switch
        {
            PointerLook.Hand => hand,
            PointerLook.Caret => beam,
            _ => SDL_GetDefaultCursor(),
        });
    }

    /// <summary>
    /// An input method, such as one for Chinese, works only where there is text to type, and offers its words at the caret.
    /// It would turn the letters of a password into others, and show them.
    /// </summary>
    private void ShowCaret()
    {
        if (field != InputField.Focused)
        {
            if (field is not null) SDL_StopTextInput(window);
            field = InputField.Focused;
            if (field is { kind: not InputKind.Password }) SDL_StartTextInput(window);
        }
        if (caret == field?.CaretPlace) return;
        caret = field?.CaretPlace;
        if (caret is not var (foot, height)) return;
        float density = SDL_GetWindowPixelDensity(window);
        var area = new SDL_Rect { x = (int)(foot.X / density), y = (int)((Screen.Height - foot.Y - height) / density), w = 1, h = (int)(height / density) };
        SDL_SetTextInputArea(window, &area, 0);
    }

    /// <param name="script">Measures what it costs.</param>
    public void Draw(PlayScript? script)
    {
        if (script is null) Painter.Paint();
        else script.Measure(isPicture: true, Painter.Paint);
        if (Painter.IsWhole) Show();
        ulong now = SDL_GetTicksNS();
        frameEnd = Math.Max(frameEnd + ShortestFrame, now);
        SDL_DelayNS(frameEnd - now);
    }

    /// <summary>What was drawn since the last time.</summary>
    public void Show() => SDL_GL_SwapWindow(window);

    public static void Rest() => SDL_DelayNS(ShortestFrame);

    public void Save(string file)
    {
        Painter.PaintWhole();
        var picture = new Raylib_cs.Image
        {
            Data = Rlgl.ReadScreenPixels(Screen.Width, Screen.Height),
            Width = Screen.Width,
            Height = Screen.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        if (fineness > 1) Raylib.ImageResize(ref picture, picture.Width / fineness, picture.Height / fineness);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        // On a Windows that isn't Chinese the library can't write to a Chinese name.
        using var kind = Path.GetExtension(file).ToAnsiBuffer();
        int length;
        var bytes = Raylib.ExportImageToMemory(picture, kind.AsPointer(), &length);
        if (bytes == null) throw new IOException($"The picture {file} cannot be written: its name should end in .png");
        File.WriteAllBytes(file, new ReadOnlySpan<byte>(bytes, length));
        Raylib.MemFree(bytes);
        if (IsEmpty(picture)) Log.Error($"The picture {file} shows nothing");
        if (string.Concat(ShownElements.MissingLetters) is { Length: > 0 } missing) Log.Error($"No font has the letters {missing} in {file}");
        Raylib.UnloadImage(picture);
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

    private void MeasureScreen()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Screen.SetSize(width, height);
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(card);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
