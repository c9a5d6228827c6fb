/*
 * Builds round rods from rings and gives their skin to a ShapePen. Tube takes the rings from
 * points in the element and Limb from the bones of a skeleton; both end in Draw, which other
 * shapes call with rings of their own. Draw applies neither mirroring nor size, so rings must come
 * with both worked in.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Bent rods: ring after ring along a line, in the model's space.</summary>
internal static class RodShapes
{
    /// <summary>A ring of a rod: middle, radius and bone.</summary>
    public readonly record struct Ring(Vector3 Middle, float Radius, int Bone);

    public static void Tube(XElement element, ShapePen pen)
    {
        var points = element.Numbers("p", 8, 4);
        var rings = new Ring[points.Length / 4];
        for (int i = 0; i < rings.Length; i++)
        {
            var middle = pen.Point(points[i * 4], points[i * 4 + 1], points[i * 4 + 2]);
            rings[i] = new Ring(middle.Position, points[i * 4 + 3] * pen.Size, middle.Bone);
        }
        Draw(pen, rings, element.Count("n", 8));
    }

    /// <summary>A rod along a chain of bones with one ring for each of them, which closes elbows and knees.</summary>
    public static void Limb(XElement element, ShapePen pen)
    {
        var skeleton = pen.Skeleton ?? throw element.Fault("a body with bones for <limb>");
        var names = element.Required("on").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var bones = Array.ConvertAll(names, skeleton.IndexOf);
        // One name that the skeleton lacks drops the whole limb without an error.
        if (Array.IndexOf(bones, -1) >= 0) return;
        // Limb doesn't go through pen.Point, so it mirrors by itself: the bones here, the sign of
        // the shift below.
        if (pen.IsMirrored)
            bones = Array.ConvertAll(bones, skeleton.MirrorOf);
        var radii = element.Numbers("r", bones.Length);
        var shift = element.Vector("at");
        if (pen.IsMirrored)
            shift.X = -shift.X;
        var rings = new Ring[radii.Length + 1];
        for (int i = 0; i < radii.Length; i++)
        {
            // Radii beyond the bones stay on the last bone, lowered by ext: two bones and three
            // radii put the third ring .1 * stretch below the second.
            var bone = bones[Math.Min(i, bones.Length - 1)];
            var middle = skeleton.Place(bone) + shift;
            if (i >= bones.Length)
                middle.Y -= element.Number("ext", .1f) * skeleton.Stretch(bone).Y;
            rings[i + 1] = new Ring(middle, radii[i] * skeleton.Stretch(bone).X, bone);
        }
        // A smaller ring on top rounds the shoulder.
        var (start, radius, first) = rings[1];
        rings[0] = new Ring(start + new Vector3(0, radius * .75f, 0), radius * .55f, first);
        Draw(pen, rings, element.Count("n", 8));
    }

    public static void Draw(ShapePen pen, ReadOnlySpan<Ring> rings, int sides)
    {
        var corners = new Corner[rings.Length * sides];
        var across = Vector3.Zero;
        for (int i = 0; i < rings.Length; i++)
        {
            // An inner ring is tilted halfway into its bend by looking from the ring before to the
            // ring after; the end rings have one neighbour.
            var along = Vector3.Normalize(rings[Math.Min(i + 1, rings.Length - 1)].Middle - rings[Math.Max(i - 1, 0)].Middle);
            if (i == 0)
                across = MathF.Abs(along.Y) > .9f ? Vector3.UnitX : Vector3.UnitY;
            // Across is carried on from ring to ring and only loses its part along the rod. A
            // fresh choice at each ring could twist the skin.
            across = Vector3.Normalize(across - along * Vector3.Dot(across, along));
            var third = Vector3.Cross(along, across);
            for (int side = 0; side < sides; side++)
            {
                // The half step puts the corners of a four-sided rod at 45, 135, 225 and 315
                // degrees. They turn about the rod's own direction, so faces point outwards
                // whether it runs up or down.
                var (sin, cos) = MathF.SinCos((side + .5f) * MathF.Tau / sides);
                corners[i * sides + side] = new Corner(rings[i].Middle + (across * cos + third * sin) * rings[i].Radius, rings[i].Bone);
            }
        }
        // The corners are already in the model's space; without this, a flipped transform would
        // turn the faces inside out.
        pen.IsDirect = true;
        pen.Rings(corners, sides);
        pen.IsDirect = false;
    }
}
