namespace Engine;

using System.Numerics;

/// <summary>Where a ray came into a volume.</summary>
public readonly record struct RayHit(Volume Volume, Vector3 Point, float Distance)
{
    public SceneObject Object => Volume.Host;
    public Body? Body => Volume.Body;
}

/// <summary>
/// Questions about the volumes of the scene, triggers included. A mask chooses layers; see <see cref="LayerNames.Mask"/>.
/// A ray doesn't hit what it starts in.
/// </summary>
public static class Physics
{
    /// <summary>The nearest hit.</summary>
    public static bool Raycast(Ray ray, float length, int mask, out RayHit nearest)
    {
        nearest = default;
        if (!Prepare(ref ray, length)) return false;
        foreach (var v in Contacts.Volumes)
        {
            if ((mask >> v.Host.Layer & 1) == 0) continue;
            float at = v.Shape.Hit(ray, length);
            if (at < 0 || nearest.Volume is not null && at >= nearest.Distance) continue;
            nearest = new RayHit(v, ray.At(at), at);
        }
        return nearest.Volume is not null;
    }

    /// <summary>Whether anything stands in the way.</summary>
    public static bool Raycast(Vector3 from, Vector3 direction, float length, int mask)
    {
        var ray = new Ray(from, direction);
        if (!Prepare(ref ray, length)) return false;
        foreach (var v in Contacts.Volumes)
            if ((mask >> v.Host.Layer & 1) != 0 && v.Shape.Hit(ray, length) >= 0) return true;
        return false;
    }

    /// <summary>Fills a list with all hits, nearest first.</summary>
    public static void RaycastAll(Ray ray, float length, int mask, List<RayHit> hits)
    {
        hits.Clear();
        if (!Prepare(ref ray, length)) return;
        foreach (var v in Contacts.Volumes)
            if ((mask >> v.Host.Layer & 1) != 0 && v.Shape.Hit(ray, length) is >= 0 and var at) hits.Add(new(v, ray.At(at), at));
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    /// <summary>Whether any volume reaches into a sphere.</summary>
    public static bool OverlapsSphere(Vector3 centre, float radius, int mask)
    {
        var ball = Shape.Capsule(centre, centre, radius);
        foreach (var v in Contacts.Volumes)
            if ((mask >> v.Host.Layer & 1) != 0 && Shape.Touch(ball, v.Shape)) return true;
        return false;
    }

    private static bool Prepare(ref Ray ray, float length)
    {
        float size = ray.Direction.Length();
        if (size < 1e-9f || length <= 0) return false;
        ray = ray with { Direction = ray.Direction / size };
        return true;
    }
}
