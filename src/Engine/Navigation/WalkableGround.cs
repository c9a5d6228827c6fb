namespace Engine;

using System.Numerics;

/// <summary>
/// Makes the scenery on its object a place to walk and fight on: the ground for agents, and volumes on the layers "t4m" and
/// "landLine" (ground), "wall" and "door" for rays and skills. What may fade, such as a gate, gets one too.
/// </summary>
public sealed class WalkableGround : Component
{
    /// <summary>Nobody's middle comes nearer to a wall.</summary>
    private const float Distance = 0.3f;
    private const float WallHeight = 4, Depth = 1, Beyond = 60;

    [Own] public SceneryRenderer? scenery;
    [State] private NavMesh? mesh;

    protected internal override void OnCreated()
    {
        if ((scenery ??= this.Get<SceneryRenderer>())?.Content is not { } content) return;
        var offset = Host.Position;
        var flat = new Vector2(offset.X, offset.Z);
        float height = offset.Y + content.GroundHeight;
        mesh = new NavMesh(
        [
            .. content.Walkable.Select(outline => new NavShape([.. outline.Select(p => p + flat)], NavMesh.Ground)),
            .. content.Blocks.Where(b => b.Kind == "door").Select(b => Shape(b, Vector2.Zero, NavMesh.Door)),
            .. content.Blocks.Where(b => b.Kind != "door").Select(b => Shape(b, new(Distance), NavMesh.Blocked)),
        ], height);

        var corners = content.Walkable.SelectMany(outline => outline).DefaultIfEmpty();
        Vector2 min = corners.Aggregate(Vector2.Min) - new Vector2(Beyond), max = corners.Aggregate(Vector2.Max) + new Vector2(Beyond);
        foreach (var layer in new[] { "t4m", "landLine" }) Add(layer, min, max, content.GroundHeight - Depth, content.GroundHeight);
        foreach (var block in content.Blocks) Add(block.Kind == "door" ? "door" : "wall", block.Min, block.Max, -Depth, WallHeight);

        // By its volume the camera's trigger finds a piece that stands in the way, and fades it.
        foreach (var child in Host.Children)
            if (child.Get<PieceRenderer>()?.Mesh is { } piece && child.Get<Volume>() is null)
            {
                var box = child.Add<BoxVolume>();
                box.centre = (piece.Min + piece.Max) / 2;
                box.size = piece.Max - piece.Min;
            }

        NavShape Shape(SceneBlock b, Vector2 margin, int area)
        {
            Vector2 low = b.Min - margin + flat, high = b.Max + margin + flat;
            return new([low, new(high.X, low.Y), high, new(low.X, high.Y)], area);
        }
    }

    private void Add(string layer, Vector2 min, Vector2 max, float bottom, float top)
    {
        var o = new SceneObject(layer, Host) { Layer = LayerNames.Find(layer), Tag = layer };
        var box = o.Add<BoxVolume>();
        box.centre = new((min.X + max.X) / 2, (bottom + top) / 2, (min.Y + max.Y) / 2);
        box.size = new(max.X - min.X, top - bottom, max.Y - min.Y);
    }

    protected internal override void OnEnabled() => NavMesh.Current = mesh;

    protected internal override void OnDisabled()
    {
        if (NavMesh.Current == mesh) NavMesh.Current = null;
    }
}
