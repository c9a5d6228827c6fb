namespace Engine;

using System.Numerics;

/// <summary>An outline in x and z that belongs to an area; <see cref="NavMesh.Blocked"/> cuts a hole.</summary>
public readonly record struct NavShape(Vector2[] Outline, int Area);

/// <summary>
/// Where one may walk: flat ground with borders. Areas are numbers that a walker's mask allows or forbids, so that a door
/// stops some and lets others through. Made once from a few outlines; queries allocate nothing.
/// </summary>
public sealed class NavMesh
{
    /// <summary>Walls, and everything outside.</summary>
    public const int Blocked = -1;
    /// <summary>Ordinary ground, and doorways. Fighters stay on the ground during a fight and pass doors on the march.</summary>
    public const int Ground = 0, Door = 2;

    /// <summary>Borders are kept at this distance, so that rounding never puts anybody behind one.</summary>
    internal const float Gap = 0.01f;

    /// <summary>Runs between two areas; the left one lies to the left when one looks from a to b.</summary>
    internal readonly record struct Border(Vector2 A, Vector2 B, int Left, int Right)
    {
        internal bool Stops(int mask) => !Allows(mask, Left) || !Allows(mask, Right);
    }

    private readonly NavShape[] shapes;
    private readonly Border[] borders;
    private readonly Dictionary<int, NavGraph> graphs = [];

    /// <summary>The ground that agents walk on now. Null means that everything is even and free.</summary>
    public static NavMesh? Current { get; set; }

    /// <summary>Height of the ground in the world.</summary>
    public float Height { get; }

    /// <param name="shapes">Where several lie over each other, the last one counts.</param>
    public NavMesh(IEnumerable<NavShape> shapes, float height = 0)
    {
        this.shapes = [.. shapes];
        Height = height;
        borders = FindBorders();
    }

    internal static bool Allows(int mask, int area) => area >= 0 && (mask >> area & 1) != 0;

    internal ReadOnlySpan<Border> Borders => borders;

    public int AreaAt(Vector2 point)
    {
        for (int i = shapes.Length - 1; i >= 0; i--)
            if (Holds(shapes[i].Outline, point)) return shapes[i].Area;
        return Blocked;
    }

    private static bool Holds(Vector2[] outline, Vector2 p)
    {
        bool inside = false;
        for (int i = 0, k = outline.Length - 1; i < outline.Length; k = i++)
        {
            var (a, b) = (outline[i], outline[k]);
            if (a.Y > p.Y != b.Y > p.Y && p.X < (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }
        return inside;
    }

    /// <summary>Cuts all outlines where they meet and keeps the pieces that have different areas on their two sides.</summary>
    private Border[] FindBorders()
    {
        var lines = new List<(Vector2 a, Vector2 b)>();
        foreach (var (outline, _) in shapes)
            for (int i = 0; i < outline.Length; i++) lines.Add((outline[i], outline[(i + 1) % outline.Length]));

        var found = new List<Border>();
        var cuts = new List<float>();
        foreach (var (a, b) in lines)
        {
            var way = b - a;
            float length = way.Length();
            if (length < 1e-4f) continue;
            cuts.Clear();
            cuts.Add(0);
            cuts.Add(1);
            foreach (var (c, d) in lines)
            {
                if (Crossing(a, way, c, d - c) is { } at) cuts.Add(at);
                // A line that runs along this one has no crossing with it, but its end cuts it all the same.
                float along = Vector2.Dot(c - a, way) / (length * length);
                if (along is > 0 and < 1 && Vector2.DistanceSquared(a + way * along, c) < 1e-6f) cuts.Add(along);
            }
            cuts.Sort();
            var side = new Vector2(-way.Y, way.X) / length * (Gap / 4);
            for (int i = 1; i < cuts.Count; i++)
            {
                if ((cuts[i] - cuts[i - 1]) * length < 1e-3f) continue;
                var middle = a + way * ((cuts[i] + cuts[i - 1]) / 2);
                int left = AreaAt(middle + side), right = AreaAt(middle - side);
                if (left != right) found.Add(new(a + way * cuts[i - 1], a + way * cuts[i], left, right));
            }
        }
        return [.. found];
    }

    /// <summary>Share of the first stretch at which it meets the second.</summary>
    private static float? Crossing(Vector2 a, Vector2 u, Vector2 c, Vector2 v)
    {
        float area = Cross(u, v);
        if (MathF.Abs(area) < 1e-9f) return null;
        var w = c - a;
        float s = Cross(w, v) / area, t = Cross(w, u) / area;
        // Nobody slips through between two borders that end in one point.
        return s is >= 0 and <= 1 && t is >= -1e-5f and <= 1 + 1e-5f ? s : null;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Whether the straight way is open.</summary>
    internal bool IsFree(Vector2 from, Vector2 to, int mask) => FirstBorder(from, to, mask, out _) < 0;

    private int FirstBorder(Vector2 from, Vector2 to, int mask, out float share)
    {
        int first = -1;
        share = 1;
        var way = to - from;
        for (int i = 0; i < borders.Length; i++)
        {
            ref readonly var border = ref borders[i];
            if (Crossing(from, way, border.A, border.B - border.A) is not { } at || at >= share && first >= 0 || !border.Stops(mask)) continue;
            first = i;
            share = at;
        }
        return first;
    }

    /// <summary>The nearest point one may stand on.</summary>
    public bool Nearest(Vector3 point, float within, int mask, out Vector3 found)
    {
        var p = new Vector2(point.X, point.Z);
        found = new(point.X, Height, point.Z);
        if (Allows(mask, AreaAt(p))) return true;
        float best = within * within;
        bool any = false;
        foreach (ref readonly var border in borders.AsSpan())
        {
            if (!border.Stops(mask) || !Allows(mask, border.Left) && !Allows(mask, border.Right)) continue;
            var way = border.B - border.A;
            var on = border.A + way * Math.Clamp(Vector2.Dot(p - border.A, way) / way.LengthSquared(), 0, 1);
            float distance = Vector2.DistanceSquared(on, p);
            if (distance > best) continue;
            var spot = on + Inward(border, mask);
            // Near a border's end, the point just inside it may already lie beyond the next border.
            if (!Allows(mask, AreaAt(spot)))
            {
                spot += Vector2.Normalize((border.A + border.B) / 2 - on) * (Gap * 2);
                if (!Allows(mask, AreaAt(spot))) continue;
            }
            best = distance;
            found = new(spot.X, Height, spot.Y);
            any = true;
        }
        return any;
    }

    private static Vector2 Inward(in Border border, int mask)
    {
        var way = Vector2.Normalize(border.B - border.A);
        var left = new Vector2(-way.Y, way.X) * Gap;
        return Allows(mask, border.Left) ? left : -left;
    }

    /// <summary>Goes straight, and along a border as far as it leads on.</summary>
    public Vector3 Slide(Vector3 from, Vector3 to, int mask)
    {
        Vector2 at = new(from.X, from.Z), goal = new(to.X, to.Z);
        for (int turn = 0; turn < 3; turn++)
        {
            int hit = FirstBorder(at, goal, mask, out float share);
            if (hit < 0)
            {
                at = goal;
                break;
            }
            ref readonly var border = ref borders[hit];
            var stop = at + (goal - at) * share + Inward(border, mask);
            if (!Allows(mask, AreaAt(stop))) break;
            var along = Vector2.Normalize(border.B - border.A);
            goal = stop + along * Vector2.Dot(goal - stop, along);
            at = stop;
        }
        return new(at.X, Height, at.Y);
    }

    /// <summary>The shortest way, corner by corner. False when the goal can't be reached; the path is then empty.</summary>
    public bool FindPath(Vector3 from, Vector3 to, int mask, NavPath path)
    {
        path.Clear();
        Vector2 goal = new(to.X, to.Z);
        if (!Allows(mask, AreaAt(goal))) return false;
        // Who stands where the mask doesn't allow it, such as in a door that closed, may still leave.
        if (!Nearest(from, float.PositiveInfinity, mask, out var start)) return false;
        Vector2 begin = new(start.X, start.Z);
        path.Add(from);
        if (!IsFree(begin, goal, mask))
        {
            if (!graphs.TryGetValue(mask, out var graph)) graphs[mask] = graph = new NavGraph(this, mask);
            begin = OffBorder(begin, mask);
            goal = OffBorder(goal, mask);
            if (!IsFree(begin, goal, mask) && !graph.Find(begin, goal, path))
            {
                path.Clear();
                return false;
            }
        }
        path.Add(new(goal.X, Height, goal.Y));
        return true;
    }

    /// <summary>Moves a place away from the border that it lies on, since every way from there would seem to cross it.</summary>
    private Vector2 OffBorder(Vector2 p, int mask)
    {
        foreach (ref readonly var border in borders.AsSpan())
        {
            var way = border.B - border.A;
            var on = border.A + way * Math.Clamp(Vector2.Dot(p - border.A, way) / way.LengthSquared(), 0, 1);
            if (border.Stops(mask) && Vector2.DistanceSquared(on, p) < Gap * Gap / 16) p += Inward(border, mask);
        }
        return p;
    }
}
