namespace Desktop.Drawing;

using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

/// <summary>
/// What the sun sees around the place that a camera looks at. Scenery stands still with its landmarks, so their part is drawn
/// only when the camera has gone far or a landmark comes or goes; figures are drawn over a copy of it each frame.
/// </summary>
internal sealed unsafe partial class ShadowMap
{
    private const float Furthest = 45;
    private const int DepthBit = 0x100, ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;

    /// <summary>Where the processor draws, a small window isn't worth the memory and the time of a large map.</summary>
    private static int FittingSize => GameWindow.HasGraphicsCard || Math.Max(Screen.Width, Screen.Height) > 1280 ? 2048 : 1024;

    private int size;
    private (uint Target, uint Texture) still, full;
    private (Scenery? Scenery, Vector3 Centre, float Extent, int Standing) drawn;

    public Matrix4x4 Matrix { get; private set; }
    public uint Texture { get; private set; }

    /// <summary>In real time.</summary>
    public double LastSeen { get; set; }

    private (uint, uint) Create()
    {
        uint target = Rlgl.LoadFramebuffer(), texture = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.FramebufferAttach(target, texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(target)) Log.Error("The graphics card gives no place for shadows");
        return (target, texture);
    }

    public void Draw(CameraView view, List<Renderer> casters, SolidPainter painter, ShaderProgram program)
    {
        if (size != FittingSize) Resize();
        // Seen from the scenery, which may slide under the camera as a whole.
        var ground = casters.Find(static r => r is SceneryRenderer)?.Host.Position ?? Vector3.Zero;
        var (centre, extent) = Around(view.Camera, casters, ground);
        Matrix = LightFrom(view.Scenery!.Light.Direction, centre + ground, extent);
        Begin(program);
        var wanted = (view.Scenery, centre, extent, StandingAmong(casters));
        if (drawn != wanted)
        {
            drawn = wanted;
            Rlgl.EnableFramebuffer(still.Target);
            Rlgl.ClearScreenBuffers();
            Draw(casters, standing: true, painter, program);
        }
        bool hasMoving = casters.Exists(static r => !IsStanding(r));
        Texture = hasMoving ? full.Texture : still.Texture;
        if (hasMoving)
        {
            Rlgl.BindFramebuffer(ReadTarget, still.Target);
            Rlgl.BindFramebuffer(DrawTarget, full.Target);
            CopyFramebuffer(0, 0, size, size, 0, 0, size, size, DepthBit);
            Rlgl.EnableFramebuffer(full.Target);
            Draw(casters, standing: false, painter, program);
        }
        Rlgl.DisableFramebuffer();
    }

    private void Resize()
    {
        Release();
        size = FittingSize;
        still = Create();
        full = Create();
        drawn.Scenery = null;
    }

    private void Begin(ShaderProgram program)
    {
        program.Use();
        program.Set("viewProj", Matrix);
        program.Set("outline", Vector2.Zero);
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        Rlgl.Viewport(0, 0, size, size);
    }

    private void Draw(List<Renderer> casters, bool standing, SolidPainter painter, ShaderProgram program)
    {
        foreach (var renderer in casters)
            if (IsStanding(renderer) == standing) painter.DrawShape(renderer, program, Matrix, withInk: false);
    }

    private static int StandingAmong(List<Renderer> casters)
    {
        var standing = new HashCode();
        foreach (var renderer in casters)
            if (IsStanding(renderer)) standing.Add(renderer);
        return standing.ToHashCode();
    }

    /// <summary>Scenery, and the pieces that hang below it.</summary>
    private static bool IsStanding(Renderer renderer) =>
        renderer is SceneryRenderer || renderer is PieceRenderer && renderer.Host.Parent?.Get<SceneryRenderer>() is not null;

    /// <summary>Gives its memory back. It may be drawn again, and then shows the same.</summary>
    public void Release()
    {
        if (size == 0) return;
        // The textures go with them.
        Rlgl.UnloadFramebuffer(still.Target);
        Rlgl.UnloadFramebuffer(full.Target);
        size = 0;
    }

    // Raylib-cs declares this one without its parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyFramebuffer(
        int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int mask);

    /// <summary>
    /// The middle and width of the ground that matters: around the figures if there are any, else around what the camera
    /// looks at. The last answer holds as long as it is good enough.
    /// </summary>
    private (Vector3 Centre, float Extent) Around(Camera camera, List<Renderer> casters, Vector3 ground)
    {
        float focus = 0, figures = 0;
        foreach (var renderer in casters)
            if (renderer is FigureRenderer
                && Vector3.Dot(renderer.Host.Position - camera.Host.Position, camera.Host.Forward) is > 0 and < Furthest and var ahead)
            {
                focus += ahead;
                figures++;
            }
        focus = figures > 0 ? focus / figures : Furthest;
        var middle = Ground(camera, new(0.5f, 0.5f), focus * 1.2f, ground.Y);
        if (figures == 0) focus = Vector3.Distance(middle, camera.Host.Position);
        float reach = 2;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(0, 1), new(1, 0), new(1, 1)])
            reach = MathF.Max(reach, Vector3.Distance(middle, Ground(camera, corner, focus * 1.6f, ground.Y)));

        middle -= ground;
        middle.Y = 0;
        float needed = Vector3.Distance(middle, drawn.Centre) + reach;
        if (needed * 2 <= drawn.Extent && reach * 4 > drawn.Extent) return (drawn.Centre, drawn.Extent);
        return (middle, reach * 2.3f);
    }

    private static Vector3 Ground(Camera camera, Vector2 corner, float furthest, float height)
    {
        var from = camera.Host.Position;
        var direction = Vector3.Normalize(camera.ViewportToWorld(new(corner, 1)) - from);
        float distance = direction.Y < -0.01f ? (height - from.Y) / direction.Y : furthest;
        return from + direction * Math.Clamp(distance, 0, furthest);
    }

    private static Matrix4x4 LightFrom(Vector3 direction, Vector3 centre, float extent)
    {
        float depth = MathF.Max(40, extent);
        var turn = Matrix4x4.CreateFromQuaternion(Angles3.Look(-direction));
        turn.Translation = centre + direction * depth;
        Matrix4x4.Invert(turn, out var view);
        return view * Matrix4x4.CreateOrthographicLeftHanded(extent, extent, 1, depth * 2 + 10) * CameraView.ToCard;
    }
}
