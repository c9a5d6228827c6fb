/*
 * Draws a scene's meshes, figures and a number of flat pictures with direct graphics calls. The
 * constructor sends each mesh and the one picture to the graphics card, so it needs an open window
 * and figures that already have their posers. Draw then renders depth as the sun sees it into a
 * texture, the coloured scene that reads this texture, and the pictures on top. Both scene passes
 * share DrawMeshes and the same sun matrix, and each leaves graphics state that the next builds on
 * or undoes.
 */
namespace Benchmarks;

using System.Numerics;
using Desktop.Drawing;
using Engine;
using Raylib_cs;
using Shader = Raylib_cs.Shader;

/// <summary>The same picture by plain Raylib and rlgl calls: no sorting, no materials, no culling, everything known beforehand.</summary>
internal unsafe class BareFrame
{
    public const float PictureSize = 88;
    private const int ShadowSize = 2048;

    private readonly Camera eye;
    private readonly Scenery scenery;
    private readonly List<FigureRenderer> figures;
    private readonly Shader solid, depth;
    private readonly Dictionary<MeshData, uint> arrays = [];
    private readonly float[] rows = new float[Skeleton.MaxBones * 12];
    private readonly uint shadowTarget, shadowTexture;
    private readonly Texture2D picture;
    private readonly Rectangle area;
    private readonly int pictures;

    /// <summary>
    /// Twelve to a row, centred on x = 0: columns run from -484 to 484. Picture 13 is in column 1
    /// of row 1, at (-396, -780). Columns are as far apart as a picture is wide, while rows 70
    /// apart overlap by 18.
    /// </summary>
    public static Vector2 PlaceOf(int i) => new(i % 12 * 88 - 484, i / 12 * 70 - 850);

    public BareFrame(Camera eye, SceneryRenderer scenery, List<FigureRenderer> figures, int pictures)
    {
        this.eye = eye;
        this.scenery = scenery.Content!;
        this.figures = figures;
        this.pictures = pictures;
        solid = Raylib.LoadShaderFromMemory(Source("solid.vs"), Source("solid.fs"));
        depth = Raylib.LoadShaderFromMemory(Source("solid.vs"), Source("depth.fs"));
        shadowTarget = Rlgl.LoadFramebuffer();
        shadowTexture = Rlgl.LoadTextureDepth(ShadowSize, ShadowSize, false);
        Rlgl.FramebufferAttach(shadowTarget, shadowTexture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        // Figures may share a mesh; Distinct sends it once, and DrawMesh finds its vertex array
        // here.
        foreach (var mesh in this.scenery.Meshes.Concat(figures.Select(f => f.Poser!.Model.Mesh)).Distinct()) arrays[mesh] = Send(mesh);

        var sprite = Sprites.Find("btn-round-jade")!;
        var image = PictureFile.Decode(sprite.Texture);
        picture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        area = new(sprite.Area.X, sprite.Area.Y, sprite.Area.Width, sprite.Area.Height);
    }

    private static string Source(string name) => new StreamReader(typeof(Desktop.GameWindow).Assembly.GetManifestResourceStream(name)!).ReadToEnd();

    private static uint Send(MeshData mesh)
    {
        // The vertex array must be enabled first, because it records the attributes and the index
        // buffer that follow. Offsets have to match the layout of MeshVertex: attributes 0, 2, 3
        // and 1 begin at bytes 0, 12, 16 and 20.
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (byte* bytes = mesh.VertexBytes) Rlgl.LoadVertexBuffer(bytes, mesh.VertexBytes.Length, false);
        Rlgl.SetVertexAttribute(0, 3, 0x1406, false, MeshVertex.Size, 0);
        Rlgl.SetVertexAttribute(1, 2, 0x1401, false, MeshVertex.Size, 20);
        Rlgl.SetVertexAttribute(2, 3, 0x1400, true, MeshVertex.Size, 12);
        Rlgl.SetVertexAttribute(3, 4, 0x1401, true, MeshVertex.Size, 16);
        for (uint i = 0; i < 4; i++) Rlgl.EnableVertexAttribute(i);
        fixed (ushort* indices = mesh.Indices) Rlgl.LoadVertexBufferElement(indices, mesh.Indices.Length * 2, false);
        return array;
    }

    public void Draw()
    {
        var fromSun = ViewFromSun();
        // Sends off what Raylib has queued so far, before the calls below change the state it was
        // meant for.
        Rlgl.DrawRenderBatchActive();
        DrawShadows(fromSun);
        DrawSolids(fromSun);
        DrawPictures();
    }

    private Matrix4x4 ViewFromSun()
    {
        var direction = scenery.Light.Direction;
        var turn = Matrix4x4.CreateFromQuaternion(Angles3.Look(-direction));
        // The view point lies 40 units from (0, 0, 2) along the light's direction, looking back.
        // With depths from 1 to 90 the box reaches 39 units before that point and 50 behind it.
        turn.Translation = new Vector3(0, 0, 2) + direction * 40;
        Matrix4x4.Invert(turn, out var view);
        return view * Matrix4x4.CreateOrthographicLeftHanded(32, 32, 1, 90) * CameraView.ToCard;
    }

    private void DrawShadows(in Matrix4x4 fromSun)
    {
        // Depth test, culling and blending set here also hold for DrawSolids, which doesn't set
        // them itself. The depth mask must be on before the clearing, or the old depths would
        // stay.
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        Rlgl.DisableColorBlend();
        Rlgl.EnableFramebuffer(shadowTarget);
        Rlgl.Viewport(0, 0, ShadowSize, ShadowSize);
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableShader(depth.Id);
        Set(depth, "viewProj", fromSun);
        DrawMeshes(depth, withInk: false);
        Rlgl.DisableFramebuffer();
    }

    private void DrawSolids(in Matrix4x4 fromSun)
    {
        var light = scenery.Light;
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        Raylib.ClearBackground(Raylib_cs.Color.SkyBlue);
        Rlgl.EnableShader(solid.Id);
        Set(solid, "viewProj", eye.View * eye.Projection * CameraView.ToCard);
        Set(solid, "shadowMatrix", fromSun);
        Set(solid, "eye", eye.Host.Position);
        Set(solid, "lightDir", light.Direction);
        Set(solid, "sunColor", light.Sun);
        Set(solid, "skyColor", light.Sky);
        Set(solid, "bounceColor", light.Bounce);
        Set(solid, "rimColor", light.Rim);
        Set(solid, "fogColor", scenery.Air.Fog);
        Set(solid, "fogRange", new Vector2(scenery.Air.FogNear, 1 / (scenery.Air.FogFar - scenery.Air.FogNear)));
        // Dividing degrees by 360 and not 180 gives half the angle. The result is the size of 1.3
        // pixels at distance 1: for 60 degrees and a height of 1920, 1.3 * 2 * 0.577 / 1920 =
        // 0.00078.
        Set(solid, "outline", new Vector2(1.3f * 2 * MathF.Tan(eye.fieldOfView * MathF.PI / 360) / Screen.Height, 0));
        Set(solid, "_Color", Vector4.One);
        Set(solid, "_AlphaValue", 1f);
        Set(solid, "_LightPower", 1f);
        Set(solid, "shadowOn", 1f);
        // The texture slot used below. It must be an int, since Set picks the uniform's type by
        // that of the value.
        Set(solid, "shadowMap", 1);
        Rlgl.ActiveTextureSlot(1);
        Rlgl.EnableTexture(shadowTexture);
        Rlgl.ActiveTextureSlot(0);
        DrawMeshes(solid, withInk: true);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    private void DrawPictures()
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, Screen.Width, Screen.Height, 0, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Rlgl.LoadIdentity();
        // Places are laid out on 1080 by 1920 with the origin in the middle and y upwards. Picture
        // 0 at (-484, -850) has its corner at (12, 1766), which on a screen 960 high becomes (6,
        // 883).
        var factor = Screen.Height / 1920f;
        for (int i = 0; i < pictures; i++)
        {
            var at = PlaceOf(i);
            var target = new Rectangle((at.X + 540 - PictureSize / 2) * factor, (960 - at.Y - PictureSize / 2) * factor, PictureSize * factor,
                PictureSize * factor);
            Raylib.DrawTexturePro(picture, area, target, default, 0, Raylib_cs.Color.White);
        }
        // DrawTexturePro only queues the pictures; this draws them within the same frame.
        Rlgl.DrawRenderBatchActive();
    }

    private void DrawMeshes(Shader shader, bool withInk)
    {
        var bones = Raylib.GetShaderLocation(shader, "bones");
        // Three rows of an identity matrix as the first bone, so the scenery stays where it is. It
        // is drawn before the figures, whose bones overwrite this uniform. The caller must have
        // enabled the shader.
        ReadOnlySpan<float> still = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0];
        fixed (float* first = still) Rlgl.SetUniform(bones, first, (int)ShaderUniformDataType.Vec4, 3);
        foreach (var mesh in scenery.Meshes) DrawMesh(mesh, withInk);
        foreach (var figure in figures)
        {
            figure.Poser!.WriteBones(figure.Host.ToWorld, rows);
            fixed (float* first = rows) Rlgl.SetUniform(bones, first, (int)ShaderUniformDataType.Vec4, figure.Poser.RowLength / 4);
            DrawMesh(figure.Poser.Model.Mesh, withInk);
        }
    }

    private void DrawMesh(MeshData mesh, bool withInk)
    {
        Rlgl.EnableVertexArray(arrays[mesh]);
        // The solid triangles come first among the indices, so the shadow pass leaves out the ink
        // by stopping at SolidCount.
        Rlgl.DrawVertexArrayElements(0, withInk ? mesh.Indices.Length : mesh.SolidCount, null);
    }

    private static void Set<T>(Shader shader, string name, T value) where T : unmanaged
    {
        // Types not named below are sent as a single float, so a new kind of value needs its own
        // case. Matrices are transposed and take a separate call.
        var place = Raylib.GetShaderLocation(shader, name);
        if (value is Matrix4x4 matrix) Rlgl.SetUniformMatrix(place, Matrix4x4.Transpose(matrix));
        else Rlgl.SetUniform(place, &value, (int)(value switch
        {
            Vector2 => ShaderUniformDataType.Vec2,
            Vector3 => ShaderUniformDataType.Vec3,
            Vector4 => ShaderUniformDataType.Vec4,
            int => ShaderUniformDataType.Int,
            _ => ShaderUniformDataType.Float,
        }), 1);
    }
}
