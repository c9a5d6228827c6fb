/*
 * Collects what one camera draws into a sorted list of items, along with the sky and the shadow
 * casters. Gather sets up the view first, because all later tests ask it, then paints the
 * interface, because renderers take their order and clipping from it. Flat shapes, interface and
 * sky copy their vertices into the stream passed in, and items refer to them by first index and
 * count. Lists and meshes are reused, so a result holds until the next Gather.
 */
namespace Desktop.Drawing;

using System.Numerics;
using Engine;

/// <summary>Everything that one camera draws in this frame, in order.</summary>
internal sealed class CameraPass(VertexStream stream)
{
    private readonly UiDrawList canvases = new();
    private readonly FlatMesh mesh = new();
    private readonly List<DrawItem> items = [];

    public CameraView View { get; } = new();
    public List<DrawItem> Items => items;

    /// <summary>What throws shadows in this camera's scenery.</summary>
    public List<Renderer> Casters { get; } = [];

    /// <summary>What is drawn into; null for the screen.</summary>
    public RenderTexture? Texture { get; set; }

    /// <summary>The first of six vertices that cover the view, or -1 without a sky.</summary>
    public int Sky { get; private set; }

    public void Gather(Camera camera, int fineness)
    {
        View.Look(camera, Texture is not null, fineness);
        // Six vertices are added only if the camera clears to the sky and its scenery has air.
        Sky = camera.clear == CameraClear.Sky && View.Scenery?.Air is { } air ? AddSky(air, Texture is not null) : -1;
        items.Clear();
        Casters.Clear();
        UiPainter.Paint(camera, canvases);
        AddInterface();
        // By number: walking an interface's enumerator would leave garbage in each frame.
        var all = Renderer.All;
        for (int i = 0; i < all.Count; i++)
        {
            if (!View.Sees(all[i].Host.Layer)) continue;
            // The game has renderers of its own; one that fails is left out.
            try { Add(all[i]); }
            catch (Exception e) { Log.Exception(e, all[i]); }
        }
        items.Sort(DrawItem.Compare);
    }

    private int AddSky(SceneAir air, bool isUpsideDown)
    {
        // For a texture the picture is flipped: top becomes -1, so the high colour goes to y = -1
        // and the low one to y = 1.
        float top = isUpsideDown ? -1 : 1;
        var (high, low) = (new Color(air.SkyTop.X, air.SkyTop.Y, air.SkyTop.Z), new Color(air.SkyLow.X, air.SkyLow.Y, air.SkyLow.Z));
        mesh.Clear();
        mesh.Add(new(-1, -top, 0), default, low);
        mesh.Add(new(-1, top, 0), default, high);
        mesh.Add(new(1, top, 0), default, high);
        mesh.Add(new(1, top, 0), default, high);
        mesh.Add(new(1, -top, 0), default, low);
        mesh.Add(new(-1, -top, 0), default, low);
        return AddMesh();
    }

    /// <summary>
    /// Copies the shared mesh to the stream and returns where it begins there. The index has to be
    /// read before Take moves the count on. Callers clear the mesh before they fill it.
    /// </summary>
    private int AddMesh()
    {
        int first = stream.Count;
        mesh.Vertices.CopyTo(stream.Take(mesh.Vertices.Length));
        return first;
    }

    private void AddInterface()
    {
        int start = stream.Count;
        canvases.Vertices.CopyTo(stream.Take(canvases.Vertices.Length));
        foreach (ref readonly var batch in canvases.Batches)
        {
            var item = new DrawItem
            {
                Layer = batch.SortingLayer,
                Order = batch.SortingOrder,
                IsInterface = true,
                Sequence = items.Count,
                Flat = batch,
            };
            // The batch counts from the start of the canvases' own vertices, the item from the
            // start of the stream: with 1000 vertices already there, 30 becomes 1030.
            item.Flat.First += start;
            items.Add(item);
        }
    }

    private void Add(Renderer renderer)
    {
        // Casters are chosen before the view test, since something outside the picture can still
        // throw its shadow into it.
        if (renderer.castsShadow && renderer is not FlatRenderer && AlphaOf(renderer) >= 0.5f) Casters.Add(renderer);
        if (!IsInView(renderer, out float distance)) return;
        renderer.IsSeen = true;
        var item = new DrawItem
        {
            Layer = renderer.sortingLayer,
            Order = renderer.sortingOrder,
            Sequence = items.Count,
            Distance = distance,
        };
        // A renderer with no order of its own, such as an effect inside a window, is sorted with
        // the canvas above it.
        if (renderer is { sortingLayer: 0, sortingOrder: 0 } && canvases.Batches.Length > 0 && renderer.Host.GetAbove<Canvas>() is { } canvas)
        {
            item.Layer = canvas.SortingLayer;
            item.Order = canvas.Order;
        }
        var material = renderer.CurrentMaterials is [var first, ..] ? first : null;
        if (renderer is FlatRenderer flat)
        {
            item.Flat = Fill(flat, material);
            item.Queue = Math.Max(DrawItem.Blended, material?.Queue ?? 0);
            // A flat shape without vertices, for instance one whose clip is empty, makes no item.
            if (item.Flat.Count == 0) return;
        }
        else
        {
            item.Solid = renderer;
            // Anything translucent moves at least to the blended queue. AlphaOf gives 1 when there
            // is no material, so an alpha below 1 means that material is set.
            item.Queue = AlphaOf(renderer) < 1 ? Math.Max(DrawItem.Blended, material!.Queue) : material?.Queue ?? 2000;
        }
        items.Add(item);
    }

    private bool IsInView(Renderer renderer, out float distance)
    {
        var (centre, radius) = renderer.Bounds;
        centre = Vector3.Transform(centre, renderer.Host.ToWorld);
        // This is the depth along the camera's forward direction, not the straight distance; it is
        // negative behind the camera.
        distance = Vector3.Dot(centre - View.Camera.Host.Position, View.Camera.Host.Forward);
        // A layer's limit counts only when it is above 0, and it is compared with the depth of the
        // centre, whatever the size. It holds for scenery too, which skips only the box test
        // below.
        if (View.Camera.layerDistances?[renderer.Host.Layer] is > 0 and var farthest && distance > farthest) return false;
        if (renderer is SceneryRenderer) return true;
        var scale = renderer.Host.Scale;
        // The largest scale of the three axes is used, without its sign, so the box is never too
        // small: radius 2 at scale (1, -3, 1) reaches 6.
        var reach = new Vector3(radius * MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z))));
        return View.Sees(centre - reach, centre + reach);
    }

    private UiBatch Fill(FlatRenderer renderer, Material? material)
    {
        // Effects in a list stay inside its window.
        var clip = canvases.Batches.Length > 0 ? UiPainter.ClipAbove(renderer.Host, View.Camera) : null;
        mesh.Clear();
        // No clip at all means drawing unclipped, while a clip without width or height leaves the
        // mesh empty.
        if (clip is not ({ Width: 0 } or { Height: 0 })) renderer.Fill(mesh, View.Camera);
        return new()
        {
            Clip = clip, Texture = renderer.Texture ?? Engine.Texture.White, Material = material, First = AddMesh(), Count = mesh.Vertices.Length,
        };
    }

    /// <summary>
    /// The material's own alpha value and its colour's alpha multiply: 0.5 and 0.8 give 0.4, which
    /// is blended and throws no shadow.
    /// </summary>
    private static float AlphaOf(Renderer renderer) =>
        renderer.CurrentMaterials is [var material, ..] ? material.GetFloat("_AlphaValue", 1) * material.Color.A : 1;
}
