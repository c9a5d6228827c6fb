/*
 * Draws paving and uneven ground with a ShapePen. Slabs and Rings work out the four corners of
 * each stone in x and z and leave its body to Slab; Ground shifts the points of a grid and fills
 * it with triangles. The unevenness is drawn from the pen's chance as the loops run, so a draw
 * added or moved changes what follows. Slab puts the pen's colour and variation back after each
 * stone, while Ground leaves its last colour in the pen.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>What lies on the ground: flagstones, round paving, grass. Uneven on purpose: even tiles look like a bathroom.</summary>
internal static class PavingShapes
{
    /// <summary>Flagstones along a line of x-z points.</summary>
    public static void Slabs(XElement element, ShapePen pen)
    {
        var line = element.Numbers("p", 4, 2);
        float width = element.Number("w", 3), length = element.Number("len", .9f);
        float height = element.Number("h", .05f), gap = element.Number("gap", .03f);
        float mess = element.Number("mess", .12f), missing = element.Number("edge", 0);
        var across = element.Count("across", 3);

        var courses = new List<Vector2>();
        for (int i = 0; i + 3 < line.Length; i += 2)
        {
            Vector2 from = new(line[i], line[i + 1]), to = new(line[i + 2], line[i + 3]);
            // The stones adapt to the way: 4 long with len .9 gives 4 steps of 1. Even a very
            // short piece gets one.
            var steps = Math.Max(1, (int)MathF.Round(Vector2.Distance(from, to) / length));
            for (int step = 0; step < steps; step++)
                courses.Add(Vector2.Lerp(from, to, step / (float)steps));
        }
        // Each piece leaves out its end, which is the start of the next, so only the very last
        // point is missing.
        courses.Add(new Vector2(line[^2], line[^1]));

        var directions = new Vector2[courses.Count];
        var skews = new float[courses.Count];
        for (int i = 0; i < courses.Count; i++)
        {
            // Taken from the point before to the point after, so that at a bend the cut lies
            // between both directions and the stones on either side share it.
            directions[i] = Vector2.Normalize(courses[Math.Min(i + 1, courses.Count - 1)] - courses[Math.Max(0, i - 1)]);
            skews[i] = pen.Chance * mess * length;
        }
        for (int course = 0; course + 1 < courses.Count; course++)
        {
            var stones = across + (mess > .05f ? pen.Random.Next(2) : 0);
            var joints = new float[stones + 1];
            // Joints run from -.5 to .5 across the width. Inner ones also move a quarter of a
            // stone, one way in even courses and the other way in odd ones, so that they do not
            // line up; the outer ones only jitter.
            for (int i = 0; i <= stones; i++)
                joints[i] = i / (float)stones - .5f + (i == 0 || i == stones
                    ? pen.Chance * mess * .56f / stones
                    : (pen.Chance * mess * 1.44f + (course % 2 - .5f) * .5f) / stones);
            for (int i = 0; i < stones; i++)
            {
                // Only stones at the two edges can be missing: with "edge" 0 none is, with 1 all
                // of them are.
                if ((i == 0 || i == stones - 1) && pen.Random.NextSingle() < missing) continue;
                var shift = pen.Chance * mess * .12f / stones;
                Slab(pen, height, gap,
                    At(course, joints[i]), At(course + 1, joints[i] + shift),
                    At(course + 1, joints[i + 1] + shift), At(course, joints[i + 1]));
            }
        }

        // The skew grows with the distance from the middle line and has opposite signs on its two
        // sides, so a cut tilts about its middle.
        Vector2 At(int course, float side) =>
            courses[course] + new Vector2(directions[course].Y, -directions[course].X) * side * width
            + directions[course] * (skews[course] * side * 2);
    }

    /// <summary>Round paving between two radii.</summary>
    public static void Rings(XElement element, ShapePen pen)
    {
        var radii = element.Numbers("r", 2);
        int rows = element.Count("rows", 1), stones = element.Count("n", 16);
        float height = element.Number("h", .05f), gap = element.Number("gap", .03f);
        for (int row = 0; row < rows; row++)
        {
            // With radii 1 and 3 and two rows, the rows go from 1 to 2 and from 2 to 3.
            float inner = float.Lerp(radii[0], radii[1], row / (float)rows), outer = float.Lerp(radii[0], radii[1], (row + 1f) / rows);
            for (int stone = 0; stone < stones; stone++)
            {
                // Odd rows are turned by half a stone, so that joints do not meet.
                var from = Direction(stone + row % 2 * .5f);
                var to = Direction(stone + 1 + row % 2 * .5f);
                Slab(pen, height, gap, from * inner, from * outer, to * outer, to * inner);
            }
        }

        Vector2 Direction(float stone)
        {
            var (sin, cos) = MathF.SinCos(stone * MathF.Tau / stones);
            return new Vector2(cos, sin);
        }
    }

    /// <summary>Jittered triangles in two tones; beyond <c>flat</c> the land rises by <c>rough</c>. Only with a third tone does it follow the bank.</summary>
    public static void Ground(XElement element, ShapePen pen)
    {
        var area = element.Numbers("size", 4);
        float cell = element.Number("cell", 1.6f), rough = element.Number("rough", 0), flat = element.Number("flat", float.MaxValue);
        var one = pen.Colour;
        var two = pen.Colours.Read(element, element.Has("c2") ? "c2" : "c", "main");
        var banked = pen.Colours.Read(element, element.Has("c3") ? "c3" : "c", "main");
        var land = element.Has("c3") ? pen.Terrain : null;
        // Only whole cells are laid: a width of 10 with cells of 1.6 gives 6 columns, 9.6 wide.
        int columns = (int)((area[2] - area[0]) / cell), rows = (int)((area[3] - area[1]) / cell);
        if (columns < 1 || rows < 1)
            throw element.Fault("size to be \"minX minZ maxX maxZ\", wider than a cell");
        var points = new Vector3[columns + 1, rows + 1];
        for (int i = 0; i <= columns; i++)
            for (int j = 0; j <= rows; j++)
            {
                var x = area[0] + (i + pen.Chance * .3f + j % 2 * .5f) * cell;
                var z = area[1] + (j + pen.Chance * .25f) * cell;
                // Without "flat" this is 0 everywhere, and "rough" has no effect.
                var beyond = MathF.Max(0, MathF.Abs(x) - flat);
                // The rise sets in over the first 4 units: at 2 beyond, with rough 1, it is half
                // of a random number plus .24, so from .12 to .62.
                points[i, j] = new Vector3(x, rough * MathF.Min(1, beyond / 4) * (pen.Random.NextSingle() + beyond * .12f), z);
                if (land?.HeightAt(points[i, j]) is { } lift and not 0) points[i, j].Y += lift * (1 + pen.Chance * .12f);
            }
        for (int i = 0; i < columns; i++)
            for (int j = 0; j < rows; j++)
            {
                var (a, b, c, d) = (points[i, j], points[i + 1, j], points[i, j + 1], points[i + 1, j + 1]);
                // Every other row of points is shifted by half a cell, so the shorter diagonal
                // changes from row to row; cutting along it avoids long thin triangles.
                if (j % 2 == 0)
                {
                    Patch(a, c, b);
                    Patch(b, c, d);
                }
                else
                {
                    Patch(a, c, d);
                    Patch(a, d, b);
                }
            }

        void Patch(Vector3 a, Vector3 b, Vector3 c)
        {
            var middle = (a + b + c) / 3;
            // Stays between 0 and 1 and depends only on the place, so neighbouring triangles get
            // similar tones and form larger patches. The next step pushes it towards either end:
            // .25 becomes about .16.
            var share = .5f + .25f * MathF.Sin(middle.X * .55f + MathF.Sin(middle.Z * .31f) * 2)
                + .25f * MathF.Sin(middle.Z * .43f + middle.X * .2f);
            pen.Colour = Vector3.Lerp(one, two, share * share * (3 - 2 * share));
            // A bank share of one third is enough for the full third tone; without land it is 0.
            pen.Colour = Vector3.Lerp(pen.Colour, banked, MathF.Min(1, 3 * land?.BankShare(middle) ?? 0));
            pen.Triangle(pen.Point(a), pen.Point(b), pen.Point(c));
        }
    }

    /// <summary>One stone from its four corners, with sides but without an underside.</summary>
    private static void Slab(ShapePen pen, float height, float gap, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        // The corners may come in either direction; swapping b and d reverses them, so that the
        // top faces up.
        if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) > 0)
            (b, d) = (d, b);
        var middle = (a + b + c + d) / 4;
        ReadOnlySpan<Vector2> corners = [Inset(a), Inset(b), Inset(c), Inset(d)];
        var (colour, vary) = (pen.Colour, pen.Vary);
        // The shade is chosen once for the whole stone, and vary is 0 while its faces are drawn.
        pen.Colour *= 1 + pen.Chance * vary;
        pen.Vary = 0;
        // From .75 to 1.25 times the height asked for: .05 becomes .0375 to .0625.
        height *= .75f + .5f * pen.Random.NextSingle();
        pen.Quad(Top(corners[0]), Top(corners[1]), Top(corners[2]), Top(corners[3]));
        pen.Colour *= .82f;
        for (int i = 0; i < 4; i++)
        {
            Vector2 from = corners[i], to = corners[(i + 1) % 4];
            pen.Quad(Foot(to), Top(to), Top(from), Foot(from));
        }
        // Without this the next stone would start from the darkened colour of these sides.
        pen.Colour = colour;
        pen.Vary = vary;

        Vector2 Inset(Vector2 corner)
        {
            var inwards = middle - corner;
            var length = inwards.Length();
            // Never more than 40% of the way to the middle, so a wide gap cannot turn a small
            // stone inside out.
            return corner + inwards / length * MathF.Min(gap * 1.4f, length * .4f);
        }

        Corner Top(Vector2 corner) => pen.Point(corner.X, height, corner.Y);

        Corner Foot(Vector2 corner)
        {
            // The foot is 3% further out than the top, so the sides slope.
            corner += (corner - middle) * .03f;
            return pen.Point(corner.X, 0, corner.Y);
        }
    }
}
