namespace Engine;

using System.Numerics;

public enum CameraClear { Sky, Colour, DepthOnly, Nothing }

/// <summary>Instead of colours, how often each pixel is drawn: brighter for each time.</summary>
public enum OverdrawView
{
    Off,
    /// <summary>What something nearer has covered already doesn't count.</summary>
    Seen,
    All,
}

/// <summary>A point to look from. Its mathematics work whether or not it is drawn. Screen points are pixels from the lower left.</summary>
public class Camera : Component
{
    private static readonly LayerMask TheWorld = ~LayerNames.Mask("ui", "heroStage", "13_MenuBGScene");
    private static List<Camera>? all;

    public float fieldOfView = 46;
    public bool orthographic;
    public float orthographicSize = 1;
    public float near = 0.3f, far = 200;
    /// <summary>The world, unless told otherwise: not the interface, nor the city and the stage behind it.</summary>
    public LayerMask cullingMask = TheWorld;
    /// <summary>
    /// An upright plane, and w, a height: scenery before the plane that rises above the height isn't drawn, since it would hide what is behind. A
    /// point (px, py, pz) is before it when x * px + y * pz + z is positive.
    /// </summary>
    [State] public Vector4? clearing;
    /// <summary>By layer, how far away things are still drawn. 0, or no list at all, is as far as the camera sees.</summary>
    [State] public float[]? layerDistances;
    /// <summary>Cameras draw in this order, lowest first.</summary>
    public float depth;
    public CameraClear clear = CameraClear.Sky;
    public Color background = Color.Black;
    /// <summary>Left, bottom, width and height as shares of the target.</summary>
    public Vector4 viewport = new(0, 0, 1, 1);
    public RenderTexture? target;
    /// <summary>Heeds <see cref="CameraShake"/>. Only a fight's cameras do, so that one behind the menus leaves the city alone.</summary>
    public bool shakes;
    /// <summary>Off, the sun of its scenery throws no shadows, which spares drawing everything a second time.</summary>
    public bool drawsShadows = true;

    [State] public OverdrawView overdraw;

    /// <summary>Replaces the projection that the fields above describe.</summary>
    [State] public Matrix4x4? ownProjection;

    /// <summary>Added to the view when drawing only: shakes never touch the camera's place.</summary>
    [State] public Matrix4x4 viewOffset = Matrix4x4.Identity;

    /// <summary>The enabled camera tagged "MainCamera", or null.</summary>
    public static Camera? Main => Find("MainCamera");

    internal static Camera? Find(string tag)
    {
        foreach (var camera in all ??= [])
            if (camera.Host.Tag == tag) return camera;
        return null;
    }

    /// <summary>The cameras that draw now.</summary>
    public static IReadOnlyList<Camera> All => all ??= [];

    protected internal override void OnEnabled() => (all ??= []).Add(this);

    protected internal override void OnDisabled()
    {
        all?.Remove(this);
        viewOffset = Matrix4x4.Identity;
    }

    /// <summary>The drawn area in pixels: left, bottom, width, height.</summary>
    public Vector4 PixelArea
    {
        get
        {
            var size = target is null ? Screen.Size : new Vector2(target.Width, target.Height);
            return new(viewport.X * size.X, viewport.Y * size.Y, viewport.Z * size.X, viewport.W * size.Y);
        }
    }

    public float Aspect => PixelArea is var a && a.W > 0 ? a.Z / a.W : 1;

    public Matrix4x4 View
    {
        get
        {
            var place = Matrix4x4.CreateFromQuaternion(Host.Rotation);
            place.Translation = Host.Position;
            return Matrix4x4.Invert(place, out var view) ? view : Matrix4x4.Identity;
        }
    }

    public Matrix4x4 Projection => ownProjection ?? (orthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(orthographicSize * 2 * Aspect, orthographicSize * 2, near, far)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(fieldOfView * MathF.PI / 180, Aspect, near, far));

    /// <summary>x and y from 0 to 1 inside the view, z the distance ahead (0 or less: behind the camera).</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        float w = clip.W == 0 ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, seen.Z);
    }

    /// <summary>The point at a distance ahead that is seen at a place of the view.</summary>
    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var p = Projection;
        float w = p.M34 * viewport.Z + p.M44;
        var seen = new Vector3(
            ((viewport.X * 2 - 1) * w - p.M41 - p.M31 * viewport.Z) / p.M11,
            ((viewport.Y * 2 - 1) * w - p.M42 - p.M32 * viewport.Z) / p.M22,
            viewport.Z);
        return Matrix4x4.Invert(View, out var back) ? Vector3.Transform(seen, back) : seen;
    }

    public Vector3 WorldToScreen(Vector3 world)
    {
        var v = WorldToViewport(world);
        var a = PixelArea;
        return new(a.X + v.X * a.Z, a.Y + v.Y * a.W, v.Z);
    }

    public Vector3 ScreenToViewport(Vector3 pixel)
    {
        var a = PixelArea;
        return new((pixel.X - a.X) / a.Z, (pixel.Y - a.Y) / a.W, pixel.Z);
    }

    public Vector3 ScreenToWorld(Vector3 pixel) => ViewportToWorld(ScreenToViewport(pixel));

    /// <summary>The point of the interface under a pixel, on the plane in which it stands.</summary>
    public Vector3 ScreenToUi(Vector2 pixel) => ScreenToWorld(new(pixel, orthographic ? 0 : near));

    /// <summary>The ray from the near plane through a pixel.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var from = ScreenToWorld(new(pixel, near));
        var through = ScreenToWorld(new(pixel, near + 1));
        return new(from, Vector3.Normalize(through - from));
    }
}
