namespace Desktop.Drawing;

using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

/// <summary>Turns what the engine holds into one picture.</summary>
internal sealed class FramePainter
{
    /// <summary>Seconds after which the shadows of a place that nobody sees make room.</summary>
    private const int Patience = 30;

    private readonly TextureStore textures = new();
    private readonly MeshStore meshes = new();
    private readonly VertexStream stream = new();
    private readonly FlatPainter flat;
    private readonly SolidPainter solid;
    private readonly EffectPainter effects;
    private readonly ShaderProgram? depth = ShaderProgram.Load("solid.vs", "depth.fs");
    private readonly List<Camera> cameras = [];
    private readonly List<CameraPass> passes = [];
    private readonly Dictionary<Camera, ShadowMap> shadows = [];

    /// <summary>Nothing that the card holds grows old while the window is minimised.</summary>
    private int drawnSeconds;
    private int lastSecond;

    public FramePainter()
    {
        flat = new FlatPainter(textures, stream);
        solid = new SolidPainter(meshes);
        effects = new EffectPainter(textures, stream);
    }

    /// <summary>Whether the last frame can be shown: while pictures for it are still being read, the screen keeps the one before.</summary>
    public bool IsWhole { get; private set; }

    public void Paint()
    {
        Gather();
        Draw();
    }

    /// <summary>Waits for pictures, for whoever needs this very frame.</summary>
    public void PaintWhole()
    {
        Gather();
        Draw(waits: true);
    }

    /// <summary>Finds what is seen: poses figures, sets letters and sorts it all.</summary>
    public void Gather()
    {
        if (lastSecond != (int)Clock.RealTime) drawnSeconds++;
        lastSecond = (int)Clock.RealTime;
        textures.NextFrame(drawnSeconds);
        meshes.NextFrame(drawnSeconds);
        GatherPasses();
    }

    /// <summary>Hands what was gathered to the graphics driver.</summary>
    public void Draw(bool waits = false)
    {
        int sketches = stream.Count;
        Sketches.DrawList.Vertices.CopyTo(stream.Take(Sketches.DrawList.Vertices.Length));
        stream.Send();

        Rlgl.DrawRenderBatchActive();
        for (int i = 0; i < cameras.Count; i++) DrawShadows(passes[i]);
        DropUnseenShadows();
        Rlgl.DisableScissorTest();
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        // What cameras leave in pictures is drawn in any case, since the game goes on to use it.
        int first = cameras.Count(static c => c.target is not null);
        for (int i = 0; i < first; i++) Draw(passes[i]);
        // Asked in any case, since that begins to read what is missing, all at the same time.
        IsWhole = HasPictures(first) || waits;
        if (!IsWhole) return;
        for (int i = first; i < cameras.Count; i++) Draw(passes[i]);
        textures.DropUndrawn();

        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
        flat.Begin(Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, Screen.Width, 0, Screen.Height, -1, 1) * CameraView.ToCard);
        foreach (var batch in Sketches.DrawList.Batches)
        {
            CameraView.ClipScreen(batch.Clip);
            flat.Draw(batch with { First = batch.First + sketches });
        }
        CameraView.ClipScreen(null);
        Rlgl.DisableShader();
    }

    private bool HasPictures(int firstPass)
    {
        bool hasAll = true;
        for (int i = firstPass; i < cameras.Count; i++)
            foreach (ref var item in CollectionsMarshal.AsSpan(passes[i].Items))
                hasAll &= item.Solid is not null || textures.IsAtHand(item.Flat.Texture);
        return hasAll;
    }

    private void GatherPasses()
    {
        cameras.Clear();
        cameras.AddRange(Camera.All);
        // Pictures first: the screen may show them. Of equal ones the older comes first, as the list has them.
        cameras.Sort(static (a, b) => (a.target is null, a.depth).CompareTo((b.target is null, b.depth)));
        // What a later one paints over entirely needs no drawing, such as the fight that goes on behind the city.
        int last = cameras.FindLastIndex(static c => c.target is null && c.clear is CameraClear.Sky or CameraClear.Colour
            && c.viewport == new Vector4(0, 0, 1, 1));
        int first = cameras.FindIndex(static c => c.target is null);
        if (first >= 0 && last > first) cameras.RemoveRange(first, last - first);
        stream.Clear();
        while (passes.Count < cameras.Count) passes.Add(new CameraPass(stream));
        effects.Gather();
        var all = Renderer.All;
        for (int i = 0; i < all.Count; i++) all[i].IsSeen = false;
        for (int i = 0; i < cameras.Count; i++)
        {
            passes[i].Texture = cameras[i].target ?? effects.TargetFor(cameras[i]);
            passes[i].Gather(cameras[i], passes[i].Texture is { } into ? textures.Fineness(into) : 1);
        }
    }

    private static bool HasShadows(Camera camera) => camera.drawsShadows && !camera.orthographic;

    private void DrawShadows(CameraPass pass)
    {
        if (depth is null || pass.View.Scenery is null || !HasShadows(pass.View.Camera)) return;
        if (!shadows.TryGetValue(pass.View.Camera, out var shadow)) shadows[pass.View.Camera] = shadow = new ShadowMap();
        shadow.Draw(pass.View, pass.Casters, solid, depth);
    }

    /// <summary>Each takes 8 to 32 MB, but making it again takes two frames.</summary>
    private void DropUnseenShadows()
    {
        foreach (var (camera, shadow) in shadows)
        {
            if (cameras.Contains(camera)) shadow.LastSeen = Clock.RealTime;
            if (Clock.RealTime - shadow.LastSeen < Patience) continue;
            shadow.Release();
            if (!camera.Exists()) shadows.Remove(camera);
        }
    }

    private void Draw(CameraPass pass)
    {
        var view = pass.View;
        if (pass.Texture is { } target) Rlgl.EnableFramebuffer(textures.FindTarget(target));
        view.Open();
        flat.IsCounting = view.Camera.overdraw != OverdrawView.Off;
        if (pass.Sky >= 0)
        {
            flat.Begin(Matrix4x4.Identity);
            flat.Draw(new UiBatch { Texture = Engine.Texture.White, First = pass.Sky, Count = 6 });
        }
        solid.Begin(view, HasShadows(view.Camera) ? shadows.GetValueOrDefault(view.Camera) : null);
        flat.Begin(view.ViewProjection);
        DrawItems(pass.Items, view);
        flat.IsCounting = false;
        if (pass.Texture is null) return;
        if (view.Camera.target is null) effects.Finish(view.Camera);
        Rlgl.DisableFramebuffer();
    }

    private void DrawItems(List<DrawItem> items, CameraView view)
    {
        bool? wasSolid = null;
        bool hasSolids = false, isCovered = false;
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(items))
        {
            // A model on a dialog stands before all models of the dialogs below.
            if (item.IsInterface) isCovered |= hasSolids;
            else if (isCovered)
            {
                hasSolids = isCovered = false;
                view.ClearDepth();
            }
            bool isSolid = item.Solid is not null;
            if (isSolid != wasSolid)
            {
                if (isSolid) PrepareSolid(view);
                else flat.Prepare();
            }
            wasSolid = isSolid;
            hasSolids |= isSolid;
            if (isSolid) DrawSolid(item);
            else DrawFlat(item, view);
        }
        view.Clip(null);
    }

    private void DrawSolid(in DrawItem item)
    {
        if (item.Queue >= DrawItem.Blended || flat.IsCounting) Rlgl.EnableColorBlend();
        else Rlgl.DisableColorBlend();
        solid.Draw(item.Solid!);
    }

    private void DrawFlat(in DrawItem item, CameraView view)
    {
        if (item.IsInterface) Rlgl.DisableDepthTest();
        else Rlgl.EnableDepthTest();
        view.Clip(item.Flat.Clip);
        flat.Draw(item.Flat);
    }

    private void PrepareSolid(CameraView view)
    {
        flat.Prepare();
        solid.Forget();
        view.Clip(null);
        view.CullFaces();
        if (view.Camera.overdraw == OverdrawView.All) Rlgl.DisableDepthTest();
        else Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
    }
}
