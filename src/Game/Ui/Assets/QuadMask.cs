namespace NorPlugin;

using System.Numerics;
using Engine;

/// <summary>A dark sheet with a rectangular hole, through which the player sees what is meant.</summary>
public class QuadMask : Graphic
{
    public float Alpha = 0.5f;

    /// <summary>The hole in the mask's own plane: left, bottom, width, height.</summary>
    [State] public Vector4 rect { get; private set; }

    /// <summary>The camera that sees the mask, when it isn't that of its canvas.</summary>
    [State] private Camera? own;

    public override Texture? Texture => null;
    public static Vector2 screenSize => Screen.Size;

    protected override void OnCreated() => takesPointer = false;

    public void Init(Camera cam) => own = cam;

    /// <summary>Puts the hole over a part of the screen.</summary>
    /// <param name="screenRect">Left, bottom, width and height in pixels.</param>
    public void Set(Vector4 screenRect)
    {
        if (SeenBy is not { } cam)
        {
            Log.Error("camera is null ,darkhole will be disable!");
            return;
        }
        var min = At(screenRect.X, screenRect.Y);
        var max = At(screenRect.X + screenRect.Z, screenRect.Y + screenRect.W);
        rect = new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        UpdateMesh();

        Vector3 At(float x, float y) => Host.PointToLocal(cam.ScreenToWorld(new(x, y, cam.near)));
    }

    /// <summary>Puts a hole of so many pixels around a point of the interface.</summary>
    public void SetByWorld(Vector3 worldPos, Vector2 wh)
    {
        var at = SeenBy?.WorldToScreen(worldPos) ?? Vector3.Zero;
        Set(new(at.X - wh.X / 2, at.Y - wh.Y / 2, wh.X, wh.Y));
    }

    private Camera? SeenBy => own.Exists() ? own : this.GetAbove<Canvas>()?.Camera;

    public void UpdateMesh() => Redraw();

    /// <summary>What a camera sees at a distance: lower left, upper left, upper right, lower right.</summary>
    /// <param name="relativeTo">The corners as this object has them.</param>
    public static Vector3[] GetWorldCorners(Camera cam, float depth, SceneObject? relativeTo = null)
    {
        Vector3[] corners = [new(0, 0, depth), new(0, 1, depth), new(1, 1, depth), new(1, 0, depth)];
        return Array.ConvertAll(corners, corner => cam.ViewportToWorld(corner) is var seen && relativeTo is not null ? relativeTo.PointToLocal(seen) : seen);
    }

    protected override void Fill(UiMesh mesh)
    {
        var (min, max) = (Host.Rect!.Min, Host.Rect.Max);
        var low = Vector2.Clamp(new(rect.X, rect.Y), min, max);
        var high = Vector2.Clamp(new(rect.X + rect.Z, rect.Y + rect.W), low, max);
        uint dark = new Color(0, 0, 0, Alpha).Packed;
        Add(min, new(max.X, low.Y));
        Add(new(min.X, high.Y), max);
        Add(new(min.X, low.Y), new(low.X, high.Y));
        Add(new(high.X, low.Y), new(max.X, high.Y));

        void Add(Vector2 from, Vector2 to) => mesh.Quad(from, to, default, default, dark);
    }
}
