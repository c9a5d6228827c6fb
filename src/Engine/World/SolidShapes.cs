/*
 * Builds solid bodies from the attributes of an XML element and hands them to a ShapePen. Box
 * lists its eight corners and six faces itself. Cylinder, Cone, Ball and Lathe only prepare a
 * profile of radius and height pairs, which Turn sweeps around the y axis into rings of corners.
 * For a Lathe with a hem, Turn also passes each corner through Hem, which may move it to a leg
 * bone.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Boxes and everything that comes from a lathe.</summary>
internal static class SolidShapes
{
    private const int Sides = 8;

    public static void Box(XElement element, ShapePen pen)
    {
        var size = element.Vector("size", Vector3.One);
        // Share of the base that is left at the top, first for x and last for z; a single number
        // serves both. With size 1 and top "0.5 1" the top reaches .25 to each side in x and still
        // .5 in z.
        var top = element.Numbers("top") ?? [1];
        float x = size.X / 2, z = size.Z / 2, lean = element.Number("lean", 0);
        float topX = x * top[0], topZ = z * top[^1];
        ReadOnlySpan<Corner> corners =
        [
            pen.Point(-x, 0, -z), pen.Point(x, 0, -z), pen.Point(x, 0, z), pen.Point(-x, 0, z),
            pen.Point(-topX, size.Y, lean - topZ), pen.Point(topX, size.Y, lean - topZ),
            pen.Point(topX, size.Y, lean + topZ), pen.Point(-topX, size.Y, lean + topZ),
        ];
        ReadOnlySpan<int> faces = [4, 7, 6, 5, 0, 1, 2, 3, 0, 4, 5, 1, 1, 5, 6, 2, 2, 6, 7, 3, 3, 7, 4, 0];
        for (int i = 0; i < faces.Length; i += 4)
        {
            var (a, b, c, d) = (corners[faces[i]], corners[faces[i + 1]], corners[faces[i + 2]], corners[faces[i + 3]]);
            // A negative height puts the "top" corners below the base, which turns each face
            // inside out; the reverse order turns it back.
            if (size.Y < 0)
                pen.Quad(d, c, b, a);
            else
                pen.Quad(a, b, c, d);
        }
    }

    public static void Cylinder(XElement element, ShapePen pen)
    {
        // One radius makes a straight cylinder; of several, the first is the foot and the last the
        // top.
        var radius = element.Numbers("r") ?? [.1f];
        Turn(pen, [radius[0], 0, radius[^1], element.Number("h", 1)], element.Count("n", Sides), Vector3.One);
    }

    public static void Cone(XElement element, ShapePen pen) =>
        Turn(pen, [element.Number("r", .1f), 0, 0, element.Number("h", 1)], element.Count("n", Sides), Vector3.One);

    public static void Ball(XElement element, ShapePen pen)
    {
        var sides = element.Count("n", Sides);
        var rings = element.Count("rings", Math.Max(3, sides / 2));
        Span<float> profile = stackalloc float[(rings + 1) * 2];
        for (int i = 0; i <= rings; i++)
        {
            // Runs from the south pole at -90 degrees to the north pole at 90. With 4 rings, i = 1
            // is -45 degrees: height -.707, radius .707. The vector "r" then stretches this unit
            // ball along each axis.
            var (height, radius) = MathF.SinCos(MathF.PI * (i / (float)rings - .5f));
            // The cosine of a rounded quarter turn isn't quite 0, so the poles are set to it
            // outright.
            profile[i * 2] = i == 0 || i == rings ? 0 : radius;
            profile[i * 2 + 1] = height;
        }
        Turn(pen, profile, sides, element.Vector("r", new Vector3(.1f)));
    }

    public static void Lathe(XElement element, ShapePen pen) =>
        Turn(pen, element.Numbers("p", 4, 2), element.Count("n", Sides), Vector3.One, Hem.Read(element, pen), element.Flag("open"));

    /// <summary>Turns a profile of "radius height" pairs around the y axis.</summary>
    private static void Turn(ShapePen pen, ReadOnlySpan<float> profile, int sides, Vector3 size, Hem? hem = null, bool isOpen = false)
    {
        var rings = profile.Length / 2;
        // Rings go out from the lower end up, whichever way the profile was written: Hem counts
        // from the bottom, and the winding depends on the order. A profile with heights 1 and 0 is
        // therefore read from its last pair.
        var isUpward = profile[^1] >= profile[1];
        var corners = new Corner[rings * sides];
        for (int ring = 0; ring < rings; ring++)
        {
            var from = (isUpward ? ring : rings - 1 - ring) * 2;
            for (int side = 0; side < sides; side++)
            {
                // A hem needs corners exactly in the middle, front and back, where both legs meet.
                var (x, z) = MathF.SinCos((hem is null ? side + .5f : side) * MathF.Tau / sides);
                var corner = pen.Point(new Vector3(x * profile[from], profile[from + 1], z * profile[from]) * size);
                corners[ring * sides + side] = hem is null ? corner : hem.Attach(corner, ring);
            }
        }
        pen.Rings(corners, sides, isOpen);
    }

    /// <summary>The lowest rings of a skirt belong to the legs, left half and right half, so that it walks with them.</summary>
    private sealed record Hem(int Left, int Right, int Rings, float Middle)
    {
        private const float HalfSeam = .02f;

        /// <summary>
        /// Gives null, and so a plain lathe, when there is no hem, no skeleton or one of the two
        /// bones is missing from this body. Badly written text throws. Without a third word one
        /// ring belongs to the legs.
        /// </summary>
        public static Hem? Read(XElement element, ShapePen pen)
        {
            if (element.Text("hem") is not { } text || pen.Skeleton is not { } skeleton) return null;
            var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var rings = 1;
            if (words.Length is < 2 or > 3 || words.Length == 3 && !int.TryParse(words[2], out rings))
                throw element.Fault($"hem to be \"leftBone rightBone rings\"; found \"{text}\"");
            int left = skeleton.IndexOf(words[0]), right = skeleton.IndexOf(words[1]);
            return left < 0 || right < 0 ? null : new Hem(left, right, rings, skeleton.Place(pen.Bone).X);
        }

        /// <summary>
        /// Rings from number Rings upwards keep the pen's bone, and so do corners within HalfSeam
        /// of the middle, where neither leg may pull the cloth to its side.
        /// </summary>
        public Corner Attach(Corner corner, int ring)
        {
            var side = corner.Position.X - Middle;
            return ring >= Rings || MathF.Abs(side) < HalfSeam ? corner : corner with { Bone = side < 0 ? Left : Right };
        }
    }
}
