/*
 * Reads the numbers of an XML element and draws them through the given ShapePen as a thin closed
 * body. Ribbon lays rows of corners along a line and joins each row to the next; Cut fills a flat
 * outline with triangles and puts walls around it. Both halve the thickness "d", place a front and
 * a back skin that far to either side, and then close the rim. Corners run counter-clockwise seen
 * from outside, so the back skin takes them in the opposite order to the front.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Cloth and flat things. All have a thickness: a single sheet would get no ink line and dark seams.</summary>
internal static class SheetShapes
{
    /// <summary>A strip of cloth along a line; <c>bow</c> makes its middle bulge.</summary>
    public static void Ribbon(XElement element, ShapePen pen)
    {
        // Four numbers a row: x, y, z and the full width of the cloth there.
        var points = element.Numbers("p", 8, 4);
        var rows = points.Length / 4;
        var wide = element.Vector("wide", Vector3.UnitX);
        float bow = element.Number("bow", 0), thickness = element.Number("d", .014f) / 2;
        ReadOnlySpan<float> columns = bow == 0 ? [-1, 1] : [-1, 0, 1];
        var front = new Corner[rows, columns.Length];
        var back = new Corner[rows, columns.Length];
        // The lower half of a cape hangs on a bone of its own, so that it sags and flutters.
        var tail = pen.Skeleton is { } skeleton && rows > 2 && pen.Bone == skeleton.IndexOf("cape") ? skeleton.IndexOf("cape2") : -1;
        for (int row = 0; row < rows; row++)
        {
            // A row's direction comes from the rows before and after it, which shares a bend
            // between both pieces; an end row stands in for its missing neighbour. If the
            // direction is zero or parallel to wide, the cross product vanishes and Normalize
            // gives NaN.
            var along = At(points, Math.Min(row + 1, rows - 1)) - At(points, Math.Max(row - 1, 0));
            var up = Vector3.Normalize(Vector3.Cross(along, wide)) * thickness;
            for (int column = 0; column < columns.Length; column++)
            {
                var side = columns[column];
                var middle = At(points, row) + wide * (points[row * 4 + 3] / 2 * side);
                // The edges at -1 and 1 don't move; the middle at 0 shifts by the whole bow
                // towards -Z.
                middle.Z -= bow * (1 - side * side);
                front[row, column] = Hang(pen.Point(middle + up), row);
                back[row, column] = Hang(pen.Point(middle - up), row);
            }
        }
        var last = columns.Length - 1;
        for (int row = 0; row + 1 < rows; row++)
        {
            for (int column = 0; column < last; column++)
            {
                pen.Quad(front[row, column], front[row + 1, column], front[row + 1, column + 1], front[row, column + 1]);
                pen.Quad(back[row, column], back[row, column + 1], back[row + 1, column + 1], back[row + 1, column]);
            }
            pen.Quad(front[row, 0], back[row, 0], back[row + 1, 0], front[row + 1, 0]);
            pen.Quad(front[row, last], front[row + 1, last], back[row + 1, last], back[row, last]);
        }
        for (int column = 0; column < last; column++)
        {
            pen.Quad(front[0, column], front[0, column + 1], back[0, column + 1], back[0, column]);
            pen.Quad(front[rows - 1, column], back[rows - 1, column], back[rows - 1, column + 1], front[rows - 1, column + 1]);
        }

        // With 5 rows the split is (5 + 1) / 2 = 3: rows 3 and 4 go to cape2, rows 0 to 2 keep the
        // pen's bone. A tail of -1 changes nothing.
        Corner Hang(Corner corner, int row) => tail >= 0 && row >= (rows + 1) / 2 ? corner with { Bone = tail } : corner;

        static Vector3 At(float[] points, int row) => new(points[row * 4], points[row * 4 + 1], points[row * 4 + 2]);
    }

    /// <summary>An outline in the x-y plane, cut from a sheet.</summary>
    public static void Cut(XElement element, ShapePen pen)
    {
        var numbers = element.Numbers("p", 6, 2);
        var depth = element.Number("d", .03f) / 2;
        var outline = new Vector2[numbers.Length / 2];
        for (int i = 0; i < outline.Length; i++)
            outline[i] = new Vector2(numbers[i * 2], numbers[i * 2 + 1]);
        // The winding decides which way skins and walls face, so it is settled before the
        // triangles are made, whose numbers point into this same array.
        if (Outline.Area(outline) < 0)
            Array.Reverse(outline);
        foreach (var (a, b, c) in Outline.Triangles(outline) ?? throw element.Fault("p to be an outline that doesn't cross itself"))
        {
            pen.Triangle(At(a, depth), At(b, depth), At(c, depth));
            pen.Triangle(At(a, -depth), At(c, -depth), At(b, -depth));
        }
        for (int i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            pen.Quad(At(i, -depth), At(next, -depth), At(next, depth), At(i, depth));
        }

        Corner At(int i, float z) => pen.Point(outline[i].X, outline[i].Y, z);
    }
}
