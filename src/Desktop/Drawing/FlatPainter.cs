/*
 * Draws batches of the vertex stream with one of three builds of the same shader: plain, look for
 * materials and drawn textures, and count for overdraw. Begin keeps the matrix and calls Prepare,
 * which sets the card's state; Draw then switches program and blending only where a batch differs
 * from the one before. The fields used and isGlowing mirror the card's state, so Prepare must run
 * again once other code has changed it.
 */
namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;
using Material = Engine.Material;

/// <summary>Draws runs of the vertex stream: textured, tinted, blended, with the looks that materials name.</summary>
internal sealed class FlatPainter(TextureStore textures, VertexStream stream)
{
    private const int SourceAlpha = 0x0302, OneLessSourceAlpha = 0x0303, One = 1, Sum = 0x8006;

    /// <summary>Single numbers that the look shader heeds, with what they are when nobody sets them.</summary>
    private static readonly (string Name, float Otherwise)[] Values =
    [
        ("_AlphaValue", 1), ("_Gray", 0), ("_Ins", 0), ("_Visibility", 0), ("_RaisedValue", 0),
        ("_FlashSpeedX", 0), ("_FlashSpeedY", 0), ("_Flow_Light", 0), ("_ColorSpeed", 0),
    ];

    private readonly ShaderProgram? plain = ShaderProgram.Load("flat.vs", "flat.fs"), look = ShaderProgram.Load("flat.vs", "flat.fs", "LOOK");
    private ShaderProgram? used, count;
    private Matrix4x4 viewProjection;
    private bool isGlowing;

    /// <summary>Draws how often instead of what.</summary>
    public bool IsCounting { get; set; }

    public void Begin(in Matrix4x4 viewProjection)
    {
        // The matrix is sent only when a program is put to use, so it takes effect because Prepare
        // clears used.
        this.viewProjection = viewProjection;
        Prepare();
    }

    /// <summary>To be called again after another painter was at work.</summary>
    public void Prepare()
    {
        used = null;
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        isGlowing = IsCounting;
        Blend();
    }

    private void Blend()
    {
        // Glowing adds to the colour that is there instead of covering it. Opacity enters in full:
        // 0.5 over 0.5 gives 0.5 + 0.5 × 0.5 = 0.75. The factors take hold only with the blend
        // mode set next.
        Rlgl.SetBlendFactorsSeparate(SourceAlpha, isGlowing ? One : OneLessSourceAlpha, One, isGlowing ? One : OneLessSourceAlpha, Sum, Sum);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    public void Draw(in UiBatch batch)
    {
        bool isDrawn = batch.Texture is RenderTexture;
        // A batch whose program did not compile is skipped.
        if ((IsCounting ? count ??= ShaderProgram.Load("flat.vs", "flat.fs", "COUNT") : batch.Material is null && !isDrawn ? plain : look) is not { } program)
            return;
        if (isGlowing != (IsCounting || batch.Material is { Shader: "additive" }))
        {
            isGlowing = !isGlowing;
            Blend();
            // A change of blending puts the program in use aside.
            used = null;
        }
        if (used != program)
        {
            used = program;
            program.Use();
            program.Set("viewProj", viewProjection);
        }
        // Two batches may share the program but not the material, so this is done for each batch.
        if (program == look) SetLook(program, batch.Material, isDrawn);
        Rlgl.EnableTexture(textures.Find(batch.Texture));
        stream.Draw(batch.First, batch.Count);
    }

    private static void SetLook(ShaderProgram program, Material? material, bool isDrawn)
    {
        // Each name is set even without a material, or the value of the batch before would linger
        // in the program.
        foreach (var (name, otherwise) in Values) program.Set(name, material?.GetFloat(name, otherwise) ?? otherwise);
        // Comes after the loop so that it overrules the material's own number.
        if (material is { Shader: "grey" }) program.Set("_Gray", 1f);
        program.Set("_Color", material?.Color ?? Engine.Color.White);
        program.Set("_FlashColor", material?.GetVector("_FlashColor") ?? Vector4.Zero);
        program.Set("isDrawn", isDrawn ? 1f : 0);
        // Starting over at 1000 keeps the fractions that a float would lose as time grows: 1234.5
        // becomes 234.5.
        program.Set("time", (float)(Clock.RealTime % 1000));
        // A height of 1920 gives 1 and 960 gives 0.5; below 192 it stays at 0.1.
        program.Set("unit", MathF.Max(0.1f, Screen.Height / 1920f));
    }
}
