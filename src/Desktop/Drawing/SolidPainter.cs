/*
 * Picks a shader program for each renderer, fills its uniforms and sends its meshes to the card.
 * Begin sets the view and the shadow map for the calls to Draw that follow. Draw chooses the
 * program, lets Use send what all renderers share, adds the values of the material and ends in
 * DrawShape. ShadowMap calls DrawShape directly with its own program and matrix, so nothing in
 * there may rely on Use.
 */
namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;
using Material = Engine.Material;

/// <summary>Draws figures, pieces and scenery: one call for each mesh, lit and with the looks that materials name.</summary>
internal sealed class SolidPainter(MeshStore meshes)
{
    /// <summary>
    /// Lights a view that has no scenery.
    /// </summary>
    private static readonly SceneLight IndoorLight = new(
        Vector3.Normalize(new(-0.55f, 1, -0.5f)), new(0.72f, 0.68f, 0.6f), new(0.5f, 0.54f, 0.54f), new(0.42f, 0.38f, 0.32f), new(0.26f));

    private readonly ShaderProgram? plain = ShaderProgram.Load("solid.vs", "solid.fs"), look = ShaderProgram.Load("solid.vs", "solid.fs", "LOOK"),
        clearing = ShaderProgram.Load("solid.vs", "solid.fs", "CLEARING");
    /// <summary>
    /// Twelve floats for each bone, reused by all figures: the rows hold only until the next figure
    /// is written.
    /// </summary>
    private readonly float[] rows = new float[Skeleton.MaxBones * 12];
    private ShaderProgram? used, count;
    private CameraView view = null!;
    private ShadowMap? shadow;

    public void Begin(CameraView view, ShadowMap? shadow)
    {
        this.view = view;
        this.shadow = shadow;
        used = null;
    }

    /// <summary>Another painter was at work: programs have to be chosen anew.</summary>
    public void Forget() => used = null;

    private void Use(ShaderProgram program)
    {
        // What follows depends only on the view and the shadow, which change through Begin alone,
        // so once for each change of program is enough.
        if (program == used) return;
        used = program;
        program.Use();
        var light = view.Scenery?.Light ?? IndoorLight;
        var air = view.Camera.orthographic ? null : view.Scenery?.Air;
        program.Set("viewProj", view.ViewProjection);
        program.Set("eye", view.Eye);
        program.Set("outline", view.Outline);
        program.Set("clearing", view.Camera.clearing ?? default);
        program.Set("lightDir", light.Direction);
        program.Set("sunColor", light.Sun);
        program.Set("skyColor", light.Sky);
        program.Set("bounceColor", light.Bounce);
        program.Set("rimColor", light.Rim);
        program.Set("fogColor", air?.Fog ?? Vector3.Zero);
        // The shader gets the start and the inverse of the length: fog from 20 to 70 gives (20,
        // 0.02). The lower bound of 0.1 keeps the division finite when both ends meet.
        program.Set("fogRange", air is null ? Vector2.Zero : new(air.FogNear, 1 / MathF.Max(0.1f, air.FogFar - air.FogNear)));
        program.Set("shadowOn", shadow is null ? 0 : 1f);
        if (shadow is null) return;
        program.Set("shadowMatrix", shadow.Matrix);
        program.Set("shadowMap", 1);
        // The map goes to slot 1, as the uniform above says. Slot 0 is made active again because
        // later texture calls act on the active slot.
        Rlgl.ActiveTextureSlot(1);
        Rlgl.EnableTexture(shadow.Texture);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Draw(Renderer renderer)
    {
        // Only the first material counts; without one, the defaults below apply.
        var material = renderer.CurrentMaterials is [var first, ..] ? first : null;
        bool isPlain = material is null || !HasLook(material);
        bool isCleared = renderer is SceneryRenderer && view.Camera.clearing is not null;
        bool isCounting = view.Camera.overdraw != OverdrawView.Off;
        if (isCounting) count ??= ShaderProgram.Load("solid.vs", "solid.fs", "COUNT");
        // Counting overdraw goes before clearing, and clearing before the material's look. A
        // program that didn't load leaves the renderer undrawn.
        if ((isCounting ? count : isCleared ? clearing : isPlain ? plain : look) is not { } program) return;
        Use(program);
        program.Set("_Color", material?.Color ?? Engine.Color.White);
        program.Set("_AlphaValue", material?.GetFloat("_AlphaValue", 1) ?? 1);
        program.Set("_LightPower", material?.GetFloat("_LightPower", 1) ?? 1);
        program.Set("_FlashColor", material?.GetVector("_FlashColor") ?? Vector4.Zero);
        program.Set("_Wind", material?.GetVector("_Wind") ?? Vector4.Zero);
        if (!isPlain)
        {
            program.Set("_Gray", material!.Shader == "grey" ? 1 : material.GetFloat("_Gray"));
            program.Set("_Ins", material.GetFloat("_Ins"));
        }
        DrawShape(renderer, program, view.ViewProjection, withInk: true);
    }

    private static bool HasLook(Material material) => material.Shader == "grey" || material.GetFloat("_Gray") > 0 || material.GetFloat("_Ins") > 0;

    /// <summary>Only the shape, with whatever program is in use: the shadow pass needs no more.</summary>
    public void DrawShape(Renderer renderer, ShaderProgram program, in Matrix4x4 viewProjection, bool withInk)
    {
        // A renderer that still lacks its poser, mesh or content matches no case and draws
        // nothing.
        switch (renderer)
        {
            case FigureRenderer { Poser: { } poser }:
                poser.WriteBones(renderer.Host.ToWorld, rows);
                program.Set("bones", rows.AsSpan(0, poser.RowLength));
                meshes.Draw(poser.Model.Mesh, withInk);
                break;
            case PieceRenderer { Mesh: { } mesh }:
                SetPlace(renderer.Host.ToWorld, program);
                meshes.Draw(mesh, withInk);
                break;
            case SceneryRenderer { Content: { } scenery }:
                SetPlace(renderer.Host.ToWorld, program);
                // Meshes are tested against the matrix that was passed in, so the shadow pass
                // leaves out what the light doesn't see, not what the camera doesn't.
                var place = renderer.Host.ToWorld * viewProjection;
                for (int i = 0; i < scenery.Meshes.Count; i++)
                    if (CameraView.IsInside(place, scenery.Meshes[i].Min, scenery.Meshes[i].Max)) meshes.Draw(scenery.Meshes[i], withInk);
                break;
        }
    }

    private void SetPlace(in Matrix4x4 m, ShaderProgram program)
    {
        // The matrix is sent transposed, as three rows of four with the shift last, in the uniform
        // that figures use for their bones. An unturned object at (5, 0, 2) gives 1, 0, 0, 5, then
        // 0, 1, 0, 0, then 0, 0, 1, 2.
        ReadOnlySpan<float> place = [m.M11, m.M21, m.M31, m.M41, m.M12, m.M22, m.M32, m.M42, m.M13, m.M23, m.M33, m.M43];
        program.Set("bones", place);
    }
}
