/*
 * Fill turns a row of points into a strip of triangles: each point gets a left and a right edge
 * across the line of sight, and every point after the first is joined to the one before by two
 * triangles. Fewer than two points add nothing.
 */
namespace Engine;

using System.Numerics;

/// <summary>Draws bands that turn their broad side to the camera.</summary>
internal static class Ribbon
{
    internal readonly record struct Point(Vector3 At, float Width, float Share, Color Color);

    internal static void Fill(FlatMesh mesh, Camera camera, ReadOnlySpan<Point> points)
    {
        Vector3 eye = camera.Host.Position, ahead = camera.Host.Forward, left = default, right = default;
        for (int i = 0; i < points.Length; i++)
        {
            ref readonly var p = ref points[i];
            // From neighbour to neighbour, so that a bend is halved between its legs; an end point
            // stands in for its missing neighbour.
            var way = points[Math.Min(i + 1, points.Length - 1)].At - points[Math.Max(i - 1, 0)].At;
            var across = Vector3.Cross(way, camera.orthographic ? ahead : p.At - eye);
            // Seen from its end, a band keeps the direction it had.
            var side = across.LengthSquared() > 1e-12f ? Vector3.Normalize(across) : Vector3.Normalize(right - left);
            // At the first point left equals right, and normalizing zero gives NaN.
            if (!float.IsFinite(side.X)) side = camera.Host.Up;
            Vector3 l = p.At - side * (p.Width / 2), r = p.At + side * (p.Width / 2);
            if (i > 0)
            {
                ref readonly var before = ref points[i - 1];
                mesh.Add(left, new(before.Share, 0), before.Color);
                mesh.Add(right, new(before.Share, 1), before.Color);
                mesh.Add(r, new(p.Share, 1), p.Color);
                mesh.Add(r, new(p.Share, 1), p.Color);
                mesh.Add(l, new(p.Share, 0), p.Color);
                mesh.Add(left, new(before.Share, 0), before.Color);
            }
            left = l;
            right = r;
        }
    }
}
