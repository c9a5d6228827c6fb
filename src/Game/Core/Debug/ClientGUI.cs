namespace GameClient;

using System.Drawing;
using System.Numerics;
using Engine;
using GameUI;

/// <summary>Shows developers' windows over the game, fitted to the screen, and keeps touches from the interface below.</summary>
public class ClientGUI : Component
{
    public enum ScreenFixMode { FixedWidth, FixedHeight }

    private const float HandleHeight = 20;

    private readonly List<IGUIModule> open = [];
    private bool holdsTouch;
    private int nowWinID = 1;
    private Matrix3x2 mat;

    public static ClientGUI? Ins { get; private set; }

    /// <summary>The opacity of the veil behind the windows; 0 draws none.</summary>
    public float BlackAlpha = 0.7f;
    public ScreenFixMode ScreenMode = ScreenFixMode.FixedHeight;
    public Vector2 DesignResolution = new(800, 600);

    /// <summary>Switching it off closes all windows.</summary>
    [State] public bool ShowGUI;

    /// <summary>The visible area in design units.</summary>
    public Vector2 OriginPos { get; private set; }
    public Vector2 VisibleSize { get; private set; }
    public Vector2 CenterPos => OriginPos + VisibleSize / 2;

    protected override void OnCreated()
    {
        if (Ins.Exists())
        {
            Log.Error("ClientDebugGUI has been created mutiple times!");
            return;
        }
        Ins = this;
        Sketches.Drawing += Draw;
    }

    protected override void OnDestroyed()
    {
        if (Ins != this) return;
        Sketches.Drawing -= Draw;
        Ins = null;
    }

    /// <summary>Opens a module's window; one that is open already only gets a new number.</summary>
    public void ShowWindow(IGUIModule module, bool isModel)
    {
        AdjustScreen();
        ShowGUI = true;
        var window = module.Window;
        window.WinID = nowWinID++;
        if (open.Contains(module)) return;
        window.IsModel = isModel;
        window.Centre(CenterPos);
        module.OnWinOpen();
        open.Add(module);
    }

    public void CloseWindow(IGUIModule module)
    {
        if (open.Remove(module))
        {
            module.Window.WinID = -1;
            module.OnWinClose();
        }
        if (open.Count == 0) ShowGUI = false;
    }

    public void CloseAllWindow()
    {
        foreach (var module in open.ToArray()) CloseWindow(module);
    }

    public bool IsWindowOpen(IGUIModule module) => open.Contains(module);
    public GUIWindow? GetWindow(IGUIModule module) => IsWindowOpen(module) ? module.Window : null;

    public void ChangeDesignResolution(Vector2 resolution)
    {
        DesignResolution = resolution;
        AdjustScreen();
    }

    protected override void OnFrame()
    {
        if (!ShowGUI) CloseAllWindow();
        ShowGUI = open.Count > 0;
        if (ShowGUI == holdsTouch || !MainUICamera.instance.Exists()) return;
        MainUICamera.instance.EnableTouchUI(!ShowGUI);
        holdsTouch = ShowGUI;
    }

    /// <summary>Fits the design space to the screen.</summary>
    private void AdjustScreen()
    {
        var isWidth = ScreenMode == ScreenFixMode.FixedWidth;
        var scale = isWidth ? Engine.Screen.Size.X / DesignResolution.X : Engine.Screen.Size.Y / DesignResolution.Y;
        VisibleSize = Engine.Screen.Size / scale;
        OriginPos = new(-(isWidth ? VisibleSize.Y - DesignResolution.Y : VisibleSize.X - DesignResolution.X) / 2, 0);
        mat = Matrix3x2.CreateTranslation(-OriginPos) * Matrix3x2.CreateScale(scale);
    }

    private void Draw()
    {
        if (!ShowGUI) return;
        AdjustScreen();
        Sketches.Matrix = mat;
        if (BlackAlpha > 0)
        {
            Sketches.Tint = new(0, 0, 0, BlackAlpha);
            Sketches.DrawTexture(new(OriginPos.X, OriginPos.Y, VisibleSize.X, VisibleSize.Y), null);
            Sketches.Tint = Engine.Color.White;
        }
        var modal = open.Find(module => module.Window.IsModel);
        foreach (var module in open.ToArray())
        {
            var window = module.Window;
            window.WinRect = Sketches.Window(window.WinID, window.WinRect, window.WinTitle, _ =>
            {
                if (window.Dragable) Sketches.DragHandle(new RectangleF(0, 0, window.WinRect.Width, HandleHeight));
                module.WinFunc();
            }, module == modal);
        }
    }
}
