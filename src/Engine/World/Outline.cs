/*
 * Measures closed outlines and cuts them into triangles. Triangles keeps a list of the corners
 * still left and removes the one that FindEar offers until three remain, so n corners give n - 2
 * triangles. It needs at least three corners in anticlockwise order, which the sign of Area can
 * tell.
 */
namespace Engine;

using System.Numerics;

/// <summary>Closed outlines in a plane.</summary>
public static class Outline
{
    /// <summary>Twice the area; above 0 when the outline runs from x to y (anticlockwise, y up).</summary>
    public static float Area(ReadOnlySpan<Vector2> outline)
    {
        // A square with side 1 gives 2 when anticlockwise and -2 when clockwise.
        var area = 0f;
        for (int i = 0; i < outline.Length; i++)
        {
            var next = outline[(i + 1) % outline.Length];
            area += outline[i].X * next.Y - next.X * outline[i].Y;
        }
        return area;
    }

    /// <summary>Splits an anticlockwise outline by cutting off ears; null when it crosses itself.</summary>
    public static List<(int A, int B, int C)>? Triangles(ReadOnlySpan<Vector2> outline)
    {
        var left = new List<int>(outline.Length);
        for (int i = 0; i < outline.Length; i++)
            left.Add(i);
        var triangles = new List<(int, int, int)>(outline.Length);
        while (left.Count > 3)
        {
            var ear = FindEar(outline, left);
            if (ear < 0) return null;
            // Previous, ear, next: the triangle keeps the direction of the outline.
            triangles.Add((left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]));
            left.RemoveAt(ear);
        }
        triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static int FindEar(ReadOnlySpan<Vector2> outline, List<int> left)
    {
        for (int i = 0; i < left.Count; i++)
        {
            int a = left[(i + left.Count - 1) % left.Count], b = left[i], c = left[(i + 1) % left.Count];
            // Corners that bend inwards or lie on a straight line are no ears.
            if (Side(outline[a], outline[b], outline[c]) <= 1e-9f) continue;
            var isEar = true;
            // The three corners are skipped by number, not by place, so another corner at the same
            // spot still blocks the ear.
            foreach (var other in left)
                isEar &= other == a || other == b || other == c || !Holds(outline[a], outline[b], outline[c], outline[other]);
            if (isEar) return i;
        }
        return -1;
    }

    private static bool Holds(Vector2 a, Vector2 b, Vector2 c, Vector2 point) =>
        Side(a, b, point) >= 0 && Side(b, c, point) >= 0 && Side(c, a, point) >= 0;

    /// <summary>
    /// Above 0 when the point lies left of the way from a to b.
    /// </summary>
    private static float Side(Vector2 a, Vector2 b, Vector2 point) =>
        (b.X - a.X) * (point.Y - a.Y) - (b.Y - a.Y) * (point.X - a.X);
}
