/*
 * Does the geometry for contacts and ray queries: volumes build a Shape in world space, then
 * Contacts and Physics ask Touch whether two overlap, or Hit where a ray comes in. Both first
 * compare bounding spheres through Centre and Reach, and only then choose an exact test by IsBox.
 * Boxes are tested in their own axes or by projection, capsules through LineDistanceSquared and
 * Root. The struct is immutable, so a volume that moves needs a new Shape.
 */
namespace Engine;

using System.Numerics;

/// <summary>A volume as it stands in the world: a turned box, or a capsule, of which a sphere is the shortest.</summary>
internal readonly struct Shape
{
    /// <summary>Ends of a capsule's inner line; the centre of a box in both.</summary>
    private readonly Vector3 a, b;
    /// <summary>Half the sides of a box; zero for a capsule.</summary>
    private readonly Vector3 half;
    private readonly Quaternion turn;
    private readonly float radius;

    private Shape(Vector3 a, Vector3 b, float radius, Vector3 half, Quaternion turn)
    {
        this.a = a;
        this.b = b;
        this.radius = radius;
        this.half = half;
        this.turn = turn;
    }

    internal static Shape Box(Vector3 centre, Quaternion turn, Vector3 half) => new(centre, centre, 0, half, turn);
    internal static Shape Capsule(Vector3 a, Vector3 b, float radius) => new(a, b, radius, Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// Nothing else records the kind: a box whose half sides are all zero is handled as a capsule
    /// of radius 0, which is a point.
    /// </summary>
    private bool IsBox => half != Vector3.Zero;
    internal Vector3 Centre => (a + b) / 2;

    /// <summary>The radius of the sphere around everything.</summary>
    internal float Reach => IsBox ? half.Length() : (b - a).Length() / 2 + radius;

    internal static bool Touch(in Shape x, in Shape y)
    {
        float reach = x.Reach + y.Reach;
        if (Vector3.DistanceSquared(x.Centre, y.Centre) > reach * reach) return false;
        // BoxCapsule takes the box first, so a mixed pair is swapped where needed.
        if (x.IsBox) return y.IsBox ? BoxBox(x, y) : BoxCapsule(x, y);
        return y.IsBox ? BoxCapsule(y, x) : CapsuleCapsule(x, y);
    }

    private static bool CapsuleCapsule(in Shape x, in Shape y)
    {
        float reach = x.radius + y.radius;
        return LineDistanceSquared(x.a, x.b, y.a, y.b) <= reach * reach;
    }

    /// <summary>Square of the least distance between two stretches.</summary>
    private static float LineDistanceSquared(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Vector3 u = b - a, v = d - c, w = a - c;
        float uu = u.LengthSquared(), vv = v.LengthSquared(), uv = Vector3.Dot(u, v), uw = Vector3.Dot(u, w), vw = Vector3.Dot(v, w);
        float area = uu * vv - uv * uv;
        // Nearly parallel or pointlike stretches leave the area near zero; any s will do as a
        // start then, so 0 is taken instead of dividing.
        float s = area > 1e-9f ? Math.Clamp((uv * vw - vv * uw) / area, 0, 1) : 0;
        float t = vv > 1e-9f ? (uv * s + vw) / vv : 0;
        // When the best t lies beyond an end it is clamped, and s, which was right for the old t,
        // must be found again for that end.
        if (t is < 0 or > 1 || vv <= 1e-9f)
        {
            t = Math.Clamp(t, 0, 1);
            s = uu > 1e-9f ? Math.Clamp((uv * t - uw) / uu, 0, 1) : 0;
        }
        return (w + s * u - t * v).LengthSquared();
    }

    /// <summary>
    /// The conjugate undoes the turn only while the quaternion has length one. For a box, a is the
    /// centre.
    /// </summary>
    private Vector3 ToBox(Vector3 point) => Vector3.Transform(point - a, Quaternion.Conjugate(turn));

    private static bool BoxCapsule(in Shape box, in Shape capsule)
    {
        Vector3 p = box.ToBox(capsule.a), q = box.ToBox(capsule.b), half = box.half;
        float reach = capsule.radius * capsule.radius;
        // A sphere has one point to test, so no search is needed.
        if (p == q) return Outside(p, half) <= reach;

        // The distance to a box has a single valley along a line.
        float low = 0, high = 1;
        // Each round keeps two thirds of the line, so 24 rounds narrow it to about 0.00006 of its
        // length. The search stops early once a probe is within the radius.
        for (int i = 0; i < 24; i++)
        {
            float third = (high - low) / 3, left = low + third, right = high - third;
            float l = Outside(Vector3.Lerp(p, q, left), half), r = Outside(Vector3.Lerp(p, q, right), half);
            if (l <= reach || r <= reach) return true;
            if (l < r) high = right;
            else low = left;
        }
        return false;
    }

    /// <summary>
    /// Squared distance from a point to the box around the origin; zero inside, since clamping
    /// leaves the point as it is.
    /// </summary>
    private static float Outside(Vector3 point, Vector3 half) => (point - Vector3.Clamp(point, -half, half)).LengthSquared();

    /// <summary>Two boxes are apart when their shadows on one of fifteen axes are.</summary>
    private static bool BoxBox(in Shape x, in Shape y)
    {
        ReadOnlySpan<Vector3> units = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];
        Span<Vector3> own = stackalloc Vector3[3], other = stackalloc Vector3[3];
        for (int i = 0; i < 3; i++)
        {
            own[i] = Vector3.Transform(units[i], x.turn);
            other[i] = Vector3.Transform(units[i], y.turn);
        }
        var between = y.a - x.a;
        for (int i = 0; i < 3; i++)
        {
            if (Apart(own[i], x, y, own, other) || Apart(other[i], x, y, own, other)) return false;
            for (int k = 0; k < 3; k++)
                if (Apart(Vector3.Cross(own[i], other[k]), x, y, own, other)) return false;
        }
        return true;

        bool Apart(Vector3 axis, in Shape x, in Shape y, Span<Vector3> own, Span<Vector3> other)
        {
            // Parallel edges give a cross product of zero, where both sides of the comparison
            // vanish. This small slack keeps such an axis from counting as a gap.
            float reach = 1e-6f;
            for (int i = 0; i < 3; i++)
                reach += MathF.Abs(Vector3.Dot(axis, own[i])) * x.half[i] + MathF.Abs(Vector3.Dot(axis, other[i])) * y.half[i];
            return MathF.Abs(Vector3.Dot(axis, between)) > reach;
        }
    }

    /// <summary>Distance at which a ray comes in, or -1. One that starts inside doesn't hit.</summary>
    internal float Hit(Ray ray, float length)
    {
        var to = Centre - ray.Origin;
        float along = Vector3.Dot(to, ray.Direction), reach = Reach;
        // Needs a direction of length one, so that along is a distance. Drops spheres wholly
        // behind the ray, beyond its length or off to the side, with a little slack for rounding.
        if (along < -reach || along - reach > length || to.LengthSquared() - along * along > reach * reach + 1e-4f) return -1;
        float at = IsBox ? HitBox(ray) : HitCapsule(ray);
        return at <= length ? at : -1;
    }

    private float HitBox(Ray ray)
    {
        var from = ToBox(ray.Origin);
        var way = Vector3.Transform(ray.Direction, Quaternion.Conjugate(turn));
        float near = float.NegativeInfinity, far = float.PositiveInfinity;
        for (int i = 0; i < 3; i++)
        {
            // A ray parallel to this pair of faces never crosses them: it misses if it starts
            // outside them, else they set no limit.
            if (MathF.Abs(way[i]) < 1e-8f)
            {
                if (MathF.Abs(from[i]) > half[i]) return -1;
                continue;
            }
            float one = (-half[i] - from[i]) / way[i], two = (half[i] - from[i]) / way[i];
            near = MathF.Max(near, MathF.Min(one, two));
            far = MathF.Min(far, MathF.Max(one, two));
        }
        // The ray is inside from the last entry to the first exit. From x = -5 towards a half side
        // of 1 it enters at 4 and leaves at 6; a start inside makes near negative.
        return near >= 0 && near <= far ? near : -1;
    }

    private float HitCapsule(Ray ray)
    {
        // The origin given twice makes a stretch without length, so this measures from a point to
        // the inner line.
        if (LineDistanceSquared(ray.Origin, ray.Origin, a, b) < radius * radius) return -1;
        float best = MathF.Min(HitBall(ray, a), HitBall(ray, b));
        var axis = b - a;
        float length = axis.Length();
        if (length > 1e-6f)
        {
            axis /= length;
            var from = ray.Origin - a;
            // With the parts along the axis removed, the endless cylinder becomes a circle, which
            // Root can solve.
            Vector3 way = ray.Direction - axis * Vector3.Dot(ray.Direction, axis), side = from - axis * Vector3.Dot(from, axis);
            float near = Root(way.LengthSquared(), Vector3.Dot(way, side), side.LengthSquared() - radius * radius);
            float height = Vector3.Dot(from + ray.Direction * near, axis);
            // Only hits between the two ends belong to the cylinder; past them the balls decide.
            // An infinite near fails the first comparison.
            if (near < best && height >= 0 && height <= length) best = near;
        }
        return float.IsFinite(best) ? best : -1;
    }

    private float HitBall(Ray ray, Vector3 centre)
    {
        var from = ray.Origin - centre;
        return Root(1, Vector3.Dot(ray.Direction, from), from.LengthSquared() - radius * radius);
    }

    /// <summary>The smaller solution of a·t² + 2·b·t + c = 0 if it lies ahead, else infinity.</summary>
    private static float Root(float a, float b, float c)
    {
        float d = b * b - a * c;
        // No forward motion in a, or a negative d, means that the ray never meets the surface.
        if (a < 1e-12f || d < 0) return float.PositiveInfinity;
        // From 5 away towards a ball of radius 1: a = 1, b = -5, c = 24, so d = 1 and t = 4.
        float t = (-b - MathF.Sqrt(d)) / a;
        return t >= 0 ? t : float.PositiveInfinity;
    }
}
