/*
 * Runs a camera's picture through a chain of full-screen shader passes that swap two screen-sized
 * textures between reading and writing. Gather puts the six corners into the vertex stream, after
 * that was cleared and before it is sent. TargetFor then says where the camera has to draw, and
 * Finish runs the passes once that drawing is done. Finish needs the textures that TargetFor made,
 * so it may follow only where that returned one.
 */
namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;

/// <summary>Draws a camera's picture into a texture first when effects wait for it, then passes it through them.</summary>
internal sealed class EffectPainter(TextureStore textures, VertexStream stream)
{
    /// <summary>
    /// By shader name; null is kept too, so a shader that failed to compile is not tried again.
    /// </summary>
    private readonly Dictionary<string, ShaderProgram?> programs = [];
    private readonly List<ImageEffect> effects = [];
    /// <summary>
    /// One pair serves all cameras, since the frame painter finishes one camera before it draws the
    /// next.
    /// </summary>
    private RenderTexture? picture, other;
    private int corners;

    /// <summary>Six vertices over the whole target, the picture's upper row on top; once a frame.</summary>
    public void Gather()
    {
        // Where the corners begin changes with the stream, so the number holds for this frame
        // only.
        corners = stream.Count;
        var v = stream.Take(6);
        v[0].Position = new(-1, -1, 0);
        v[1].Position = new(-1, 1, 0);
        v[2].Position = new(1, 1, 0);
        v[3].Position = new(1, 1, 0);
        v[4].Position = new(1, -1, 0);
        v[5].Position = new(-1, -1, 0);
        // The corner (-1, 1) gets (0, 0) and (1, -1) gets (1, 1).
        foreach (ref var corner in v) corner.Uv = new(corner.Position.X / 2 + 0.5f, 0.5f - corner.Position.Y / 2);
    }

    /// <summary>The texture to draw into, or null when the camera has no effect that is on.</summary>
    public RenderTexture? TargetFor(Camera camera)
    {
        Find(camera);
        if (effects.Count == 0) return null;
        if (picture is null || picture.Width != Screen.Width || picture.Height != Screen.Height)
        {
            picture = new RenderTexture(Screen.Width, Screen.Height, "effects");
            other = new RenderTexture(Screen.Width, Screen.Height, "effects");
        }
        return picture;
    }

    private void Find(Camera camera)
    {
        effects.Clear();
        if (camera.target is not null) return;
        var components = camera.Host.Components;
        // An effect without a working program is left out here, which is why Draw can count on
        // having one.
        for (int i = 0; i < components.Count; i++)
            if (components[i] is ImageEffect { IsEnabled: true } effect && Program(effect) is not null) effects.Add(effect);
    }

    /// <summary>Passes what the camera drew through its effects, the last one onto the screen.</summary>
    public void Finish(Camera camera)
    {
        Find(camera);
        var (from, to) = (picture!, other!);
        Rlgl.DisableColorBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.ActiveTextureSlot(0);
        // Three effects go from picture to other, back to picture, then to the screen; a single
        // one goes straight to the screen.
        for (int i = 0; i < effects.Count; i++)
        {
            bool isLast = i == effects.Count - 1;
            if (isLast) Rlgl.DisableFramebuffer();
            else Rlgl.EnableFramebuffer(textures.FindTarget(to));
            // A texture may hold several pixels for each one of the screen along a side, and the
            // viewport has to cover them all.
            int fineness = isLast ? 1 : textures.Fineness(to);
            Rlgl.Viewport(0, 0, Screen.Width * fineness, Screen.Height * fineness);
            Draw(effects[i], from, intoTexture: !isLast);
            (from, to) = (to, from);
        }
    }

    private void Draw(ImageEffect effect, RenderTexture from, bool intoTexture)
    {
        var program = Program(effect)!;
        program.Use();
        program.Set("shape", Screen.Width / (float)Screen.Height);
        program.Set("flip", intoTexture ? -1f : 1);
        program.Set("_Color", effect.EffectMaterial.Color);
        foreach (var (name, value) in effect.EffectMaterial.Values) program.SetAny(name, value);
        Rlgl.EnableTexture(textures.Find(from));
        stream.Draw(corners, 6);
    }

    private ShaderProgram? Program(ImageEffect effect)
    {
        var name = effect.EffectMaterial.Shader;
        if (!programs.TryGetValue(name, out var program))
            programs[name] = program = ShaderProgram.Load("screen.vs", "screen.fs", name.ToUpperInvariant());
        return program;
    }
}
