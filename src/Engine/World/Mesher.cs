/*
 * Walks a tree of elements and gathers the triangles of its shapes in MeshCells. Draw calls
 * DrawOnce once, or twice for a pair; that settles bone, surface and transform, then goes down
 * into children and named parts or ends in Shape, where ShapeKinds fills the pen and the writer
 * passes the faces on. Surroundings are handed down as values, so what an element changes reaches
 * its children but not its siblings. With a skeleton it draws a figure, with bones and ink lines;
 * without one, a scene. ToMeshes is for the end, when everything has been drawn.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Where shapes stand and what they look like unless they say otherwise.</summary>
internal readonly record struct Surroundings(Matrix4x4 Transform, int Bone, Colours Colours, Surface Surface = Surface.Matt, bool IsMirrored = false);

/// <summary>Builds meshes from the shapes of a figure or a scene.</summary>
internal sealed class Mesher
{
    /// <summary>
    /// Ends Scatter when hardly any place is allowed; without it, an area that is kept free as a
    /// whole would loop forever. It counts the misses of one scatter together, not those of each
    /// part.
    /// </summary>
    private const int MostMisses = 50000;

    private readonly WorldArt art;
    private readonly Skeleton? skeleton;
    private readonly MeshCells cells;
    /// <summary>
    /// One pen serves all shapes, so Shape has to start it anew and set its colour and variation
    /// each time.
    /// </summary>
    private readonly ShapePen pen;
    private readonly FaceWriter writer;

    /// <param name="cell">Width of the cells into which the result is cut; 0 for one mesh.</param>
    public Mesher(WorldArt art, Skeleton? skeleton = null, float cell = 0, bool isShaded = false, Terrain? terrain = null)
    {
        this.art = art;
        this.skeleton = skeleton;
        cells = new MeshCells(cell);
        pen = new ShapePen { Skeleton = skeleton, Terrain = terrain };
        writer = new FaceWriter(cells, skeleton, hasInk: skeleton is not null, isShaded);
    }

    public MeshData[] ToMeshes() => cells.ToMeshes();

    public void Draw(XElement element, in Surroundings around)
    {
        DrawOnce(element, around);
        // On a figure, a pair inside a mirrored twin is drawn only once. In a scene the flag is
        // not set here, so pairs multiply: one inside another gives four.
        if (!element.Flag("pair") || around.IsMirrored) return;
        // On a figure the twin also goes to the bone of the other side.
        DrawOnce(element, skeleton is not null
            ? around with { IsMirrored = true }
            : around with { Transform = Matrix4x4.CreateScale(-1, 1, 1) * around.Transform });
    }

    /// <summary>Draws a named part; <paramref name="asker"/> is the element to blame when there is none.</summary>
    public void DrawPart(string name, XElement asker, in Surroundings around)
    {
        foreach (var child in art.Part(name, asker).Elements())
            Draw(child, around);
    }

    private void DrawOnce(XElement element, in Surroundings outer)
    {
        var around = outer;
        // Only the first word counts. A bone that the skeleton lacks gives a negative number,
        // which children inherit and Shape skips.
        if (element.Text("on") is { } bone && skeleton is not null)
            around = around with { Bone = skeleton.IndexOf(bone.Split(' ')[0]) };
        if (element.Text("m") is { } surface)
            around = around with { Surface = ReadSurface(element, surface) };

        // These three must leave before the transform below is read: for a scatter, "scale" is a
        // range of sizes and not a vector.
        switch (element.Name.LocalName)
        {
            case "scatter":
                Scatter(element, around);
                return;
            case "each":
                AtEachPlace(element, around);
                return;
            case "line":
                Line(element, around);
                return;
        }
        // Applied from left to right: scale, turn, move, then the parent's transform. With scale 2
        // and at 3, a point at x = 1 lands on 5 in the parent's space.
        around = around with
        {
            Transform = Matrix4x4.CreateScale(element.Vector("scale", Vector3.One)) * ArtReader.TurnMatrix(element.Vector("rot"))
                * Matrix4x4.CreateTranslation(element.Vector("at")) * around.Transform,
        };
        switch (element.Name.LocalName)
        {
            case "g":
                foreach (var child in element.Elements())
                    Draw(child, around);
                break;
            case "use":
                // A palette inside the <use> colours this one copy of the part only.
                DrawPart(element.Required("name"), element, around with { Colours = around.Colours.With(element, "pal") });
                break;
            case "rep":
                Repeat(element, around);
                break;
            default:
                Shape(element, around);
                break;
        }
    }

    private void Shape(XElement element, in Surroundings around)
    {
        // Gear may ask for a bone that this body lacks.
        if (around.Bone < 0) return;
        // The flag alone does not change the bone number on the way down; the other side's bone is
        // looked up here, once for each shape.
        var bone = around.IsMirrored && skeleton is not null ? skeleton.MirrorOf(around.Bone) : around.Bone;
        pen.Start(around.Transform, bone, around.IsMirrored, around.Colours);
        pen.Colour = around.Colours.Read(element, "c", "main");
        pen.Vary = element.Number("vary", 0);
        ShapeKinds.Draw(element, pen);
        // Ground keeps its own surface, whatever "m" says.
        var surface = element.Name == "ground" ? Surface.Ground : around.Surface;
        writer.Write(pen.Faces, surface, element.Flag("soft"), element.Flag("outline", true));
    }

    private void Repeat(XElement element, in Surroundings around)
    {
        var step = element.Vector("step");
        var turn = element.Number("turn", 0);
        for (int i = 0; i < element.Count("n", 2); i++)
        {
            // Each copy turns about its own origin before it is moved, so the copies stay on a
            // straight line: with step 1 0 0 and turn 90, the third stands at x = 2, turned by
            // 180.
            var placed = around with
            {
                Transform = ArtReader.TurnMatrix(new Vector3(0, turn * i, 0)) * Matrix4x4.CreateTranslation(step * i) * around.Transform,
            };
            foreach (var child in element.Elements())
                Draw(child, placed);
        }
    }

    private void AtEachPlace(XElement element, in Surroundings around)
    {
        var name = element.Required("spawn");
        // A scene without terrain and a name that no place bears both end here, so a misspelt name
        // cannot pass unnoticed.
        if (pen.Terrain?.Places.FindAll(place => place.Name == name) is not { Count: > 0 } places)
            throw element.Fault($"the name of a <spawn>; found \"{name}\"");
        foreach (var (_, at, face, _) in places)
            foreach (var child in element.Elements())
                Draw(child, around with { Transform = ArtReader.TurnMatrix(new Vector3(0, face, 0)) * Matrix4x4.CreateTranslation(at) * around.Transform });
    }

    /// <summary>Strews parts over an area, leaving some rectangles free.</summary>
    private void Scatter(XElement element, in Surroundings around)
    {
        // The seed fixes the layout. Another order or number of draws in the loop below would
        // rearrange everything after it.
        var random = new Random(element.Count("seed", 1));
        var area = element.Numbers("area", 4);
        var free = element.Numbers("out") ?? [];
        var parts = element.Required("use").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // A single number gives every part the same size, since it is both first and last.
        var sizes = element.Numbers("scale") ?? [.8f, 1.25f];
        var (band, hides) = (element.Has("beside") ? element.Numbers("beside", 2) : null, element.Number("hides", 0));
        var left = element.Count("n", 10);
        for (int misses = 0; left > 0 && misses < MostMisses;)
        {
            var x = float.Lerp(area[0], area[2], random.NextSingle());
            var z = float.Lerp(area[1], area[3], random.NextSingle());
            var inScene = Vector3.Transform(new Vector3(x, 0, z), around.Transform);
            // The free rectangles are in the element's own coordinates, the distance from walked
            // ground in those after the transform.
            if (IsKeptFree(free, x, z) || band is not null && !IsBeside(inScene, band, hides))
            {
                misses++;
                continue;
            }
            var size = float.Lerp(sizes[0], sizes[^1], random.NextSingle());
            var part = parts[random.Next(parts.Length)];
            // Over water the part stands on the surface, not on the bed.
            var y = pen.Terrain is { } land ? MathF.Max(land.HeightAt(inScene), land.WaterLevel) : 0;
            PlacePart(part, element, around, new Vector3(x, y, z), random.Next(360), size);
            left--;
        }
    }

    /// <param name="band">The least and the greatest distance from the ground that is walked on.</param>
    /// <param name="hides">So many metres behind the place, seen from the camera, must keep the least distance too.</param>
    private bool IsBeside(Vector3 place, float[] band, float hides) =>
        pen.Terrain is { } land && land.DistanceOff(place) is var off && off >= band[0] && off <= band[1]
        && (hides == 0 || land.DistanceOff(place + hides * Vector3.UnitZ) >= band[0]);

    private static bool IsKeptFree(float[] rectangles, float x, float z)
    {
        // Four numbers each: least x, least z, greatest x, greatest z. A point right on an edge is
        // not kept free, and a rest of fewer than four numbers is ignored.
        for (int i = 0; i + 3 < rectangles.Length; i += 4)
            if (x > rectangles[i] && z > rectangles[i + 1] && x < rectangles[i + 2] && z < rectangles[i + 3]) return true;
        return false;
    }

    /// <summary>Sets a part again and again between two points, such as the pieces of a wall.</summary>
    private void Line(XElement element, in Surroundings around)
    {
        float[] from = element.Numbers("from", 2), to = element.Numbers("to", 2);
        var way = new Vector2(to[0] - from[0], to[1] - from[1]);
        // The pieces are spread evenly, not stretched: a length of 10 with step 3 gives 3 pieces
        // 3.33 apart, the first with its middle at 1.67. A line shorter than half a step gets
        // none.
        var count = (int)MathF.Round(way.Length() / element.Number("step", 2));
        // Turns the x axis of the part along the line; the minus is needed because a positive turn
        // about y carries x towards negative z.
        var yaw = float.RadiansToDegrees(MathF.Atan2(-way.Y, way.X));
        for (int i = 0; i < count; i++)
        {
            var share = (i + .5f) / count;
            var place = new Vector3(from[0] + way.X * share, element.Number("y", 0), from[1] + way.Y * share);
            PlacePart(element.Required("use"), element, around, place, yaw, 1);
        }
    }

    /// <summary>
    /// Size and turn come before the move, so they leave the place itself alone.
    /// </summary>
    private void PlacePart(string part, XElement asker, in Surroundings around, Vector3 place, float yaw, float size) =>
        DrawPart(part, asker, around with
        {
            Transform = Matrix4x4.CreateScale(size) * ArtReader.TurnMatrix(new Vector3(0, yaw, 0))
                * Matrix4x4.CreateTranslation(place) * around.Transform,
        });

    /// <summary>
    /// Ground and ink cannot be asked for by name.
    /// </summary>
    private static Surface ReadSurface(XElement element, string name) => name switch
    {
        "matt" => Surface.Matt,
        "metal" => Surface.Metal,
        "glow" => Surface.Glow,
        "silk" => Surface.Silk,
        _ => throw element.Fault($"m to be matt, metal, glow or silk; found \"{name}\""),
    };
}
