namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;

/// <summary>A camera as the graphics card wants it, for one frame.</summary>
internal sealed class CameraView
{
    /// <summary>The card's depth runs from -1 to 1, that of the engine's projections from 0 to 1.</summary>
    public static readonly Matrix4x4 ToCard = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    /// <summary>Share of the picture's height; at least as many pixels as a line needs to be seen whole.</summary>
    private const float InkWidth = 1.3f / 960, LeastInk = 1.3f;

    public Camera Camera { get; private set; } = null!;
    public Matrix4x4 ViewProjection { get; private set; }
    public Vector3 Eye { get; private set; }

    /// <summary>Width of the ink line: for each metre of distance, and at any distance.</summary>
    public Vector2 Outline { get; private set; }

    /// <summary>The scenery that lends its light and air, if the camera sees any.</summary>
    public Scenery? Scenery { get; private set; }

    // Pictures that are drawn into start with their upper row, as all others do; the card would start with the lower one.
    private bool isUpsideDown;
    private int targetHeight, fineness;

    /// <param name="fineness">How many pixels of the target stand for one of the camera's along each side.</param>
    public void Look(Camera camera, bool intoTexture, int fineness)
    {
        Camera = camera;
        isUpsideDown = intoTexture;
        this.fineness = fineness;
        var area = camera.PixelArea;
        targetHeight = camera.target?.Height ?? Screen.Height;
        ViewProjection = camera.View * camera.viewOffset * camera.Projection * ToCard;
        if (isUpsideDown) ViewProjection *= Matrix4x4.CreateScale(1, -1, 1);
        // A parallel view has no eye: a point far behind the camera sees everything from the same side.
        Eye = camera.orthographic ? camera.Host.Position - camera.Host.Forward * 1000 : camera.Host.Position;
        float ink = MathF.Max(InkWidth, LeastInk / area.W);
        Outline = camera.orthographic
            ? new(0, ink * 2 * camera.orthographicSize)
            : new(ink * 2 * MathF.Tan(camera.fieldOfView * MathF.PI / 360), 0);
        Scenery = null;
        var shown = SceneryRenderer.Shown;
        for (int i = 0; i < shown.Count && Scenery is null; i++)
            if (Sees(shown[i].Host.Layer)) Scenery = shown[i].Content;
    }

    public bool Sees(int layer) => (Camera.cullingMask & 1 << layer) != 0;

    /// <summary>Sets the drawn part of the target and empties it as the camera wishes, all but the sky.</summary>
    public void Open()
    {
        var (x, y, width, height) = Place(Camera.PixelArea);
        Rlgl.Viewport(x, y, width, height);
        if (Camera.clear == CameraClear.DepthOnly) ClearDepth();
        if (Camera.clear is CameraClear.DepthOnly or CameraClear.Nothing) return;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
        Rlgl.EnableDepthMask();
        var ground = Camera.background;
        Rlgl.ClearColor((byte)(ground.R * 255), (byte)(ground.G * 255), (byte)(ground.B * 255), (byte)(ground.A * 255));
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }

    /// <summary>What is drawn from now on lies before everything that stands there.</summary>
    public void ClearDepth()
    {
        Rlgl.DisableScissorTest();
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    public void Clip(UiClip? clip) => ClipScreen(clip is { } c && (isUpsideDown || fineness > 1)
        ? new UiClip(c.Left * fineness, (isUpsideDown ? targetHeight - c.Bottom - c.Height : c.Bottom) * fineness, c.Width * fineness, c.Height * fineness)
        : clip);

    public static void ClipScreen(UiClip? clip)
    {
        if (clip is not { } c)
        {
            Rlgl.DisableScissorTest();
            return;
        }
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(c.Left, c.Bottom, c.Width, c.Height);
    }

    /// <summary>Leaves out the faces that look away.</summary>
    public void CullFaces()
    {
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(isUpsideDown ? Back : Front);
    }

    private const int Front = 0, Back = 1;

    /// <summary>Whether any of a box in the world may be in view.</summary>
    public bool Sees(Vector3 min, Vector3 max) => IsInside(ViewProjection, min, max);

    public static bool IsInside(in Matrix4x4 viewProjection, Vector3 min, Vector3 max)
    {
        int left = 0, right = 0, below = 0, above = 0, behind = 0;
        for (int i = 0; i < 8; i++)
        {
            var corner = new Vector4((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z, 1);
            var p = Vector4.Transform(corner, viewProjection);
            if (p.X < -p.W) left++;
            if (p.X > p.W) right++;
            if (p.Y < -p.W) below++;
            if (p.Y > p.W) above++;
            if (p.Z < -p.W) behind++;
        }
        return left < 8 && right < 8 && below < 8 && above < 8 && behind < 8;
    }

    private (int X, int Y, int Width, int Height) Place(Vector4 area)
    {
        int width = (int)MathF.Round(area.Z), height = (int)MathF.Round(area.W), bottom = (int)MathF.Round(area.Y);
        if (isUpsideDown) bottom = targetHeight - bottom - height;
        return ((int)MathF.Round(area.X) * fineness, bottom * fineness, width * fineness, height * fineness);
    }
}
