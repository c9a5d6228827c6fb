using System.Numerics;
using Engine;
using GameClient;

/// <summary>Keeps a camera's picture in the shape it was designed for, with bars where the screen has another.</summary>
public class FitCameraPixelRect : Component
{
    public Vector2 designRes = new(9, 16);
    [Own] public Camera? cam;

    /// <summary>Left, bottom, width and height in pixels.</summary>
    [State] public Vector4 nowRect;
    [State] private Vector2 fitted;

    public static bool InputOutScreen(Camera camera) => camera.ScreenToViewport(new(Input.Pointer, 0)) is not { X: >= 0 and < 1, Y: >= 0 and < 1 };

    protected override void OnCreated()
    {
        if (Client.Config.IsTVMode) designRes = new(16, 9);
        if (cam is null) IsEnabled = false;
        else OnFrame();
    }

    protected override void OnFrame()
    {
        if (OnResize()) cam!.viewport = nowRect / new Vector4(fitted, fitted.X, fitted.Y);
    }

    /// <summary>Works the rectangle out anew if the screen has changed, and tells whether it had.</summary>
    public virtual bool OnResize()
    {
        if (cam is null || Screen.Size == fitted) return false;
        fitted = Screen.Size;
        var size = designRes * MathF.Min(fitted.X / designRes.X, fitted.Y / designRes.Y);
        nowRect = new((fitted - size) / 2, size.X, size.Y);
        return true;
    }
}

/// <summary>The fitter of the fight's camera. Its rectangle is the same in every view.</summary>
public class FitGameCameraPixelRect : FitCameraPixelRect
{
    public static FitGameCameraPixelRect? instance => Newest.Of<FitGameCameraPixelRect>();

    public float initWidth => nowRect.Z;

    public void EnableFullRect() { }
    public void DisableFullRect() { }
}
