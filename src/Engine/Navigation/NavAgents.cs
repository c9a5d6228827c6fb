namespace Engine;

using System.Numerics;

/// <summary>Walks all navigation agents once per frame.</summary>
internal static class NavAgents
{
    /// <summary>Units per second at which two who are too close move apart.</summary>
    private const float PushSpeed = 3;

    internal static readonly List<NavAgent> Active = [];

    internal static void Step()
    {
        float seconds = Clock.Delta;
        if (seconds <= 0) return;
        for (int i = 0; i < Active.Count; i++) Active[i].Walk(seconds);
        for (int i = 0; i < Active.Count; i++)
            for (int k = 0; k < i; k++) KeepApart(Active[i], Active[k], PushSpeed * seconds);
    }

    /// <summary>One who stands in the way of a walker's step. Nobody bars a step that leads away from him.</summary>
    internal static NavAgent? Barring(NavAgent walker, Vector3 from, Vector3 to)
    {
        if (walker.radius <= 0) return null;
        foreach (var other in Active)
        {
            if (other == walker || other.isWalking || other.radius <= 0) continue;
            var place = other.Host.Position with { Y = to.Y };
            float reach = walker.radius + other.radius, left = Vector3.DistanceSquared(place, to);
            if (left < reach * reach && left < Vector3.DistanceSquared(place, from)) return other;
        }
        return null;
    }

    private static void KeepApart(NavAgent a, NavAgent b, float most)
    {
        if (a.radius <= 0 || b.radius <= 0) return;
        var between = (a.Host.Position - b.Host.Position) with { Y = 0 };
        float reach = a.radius + b.radius;
        if (between.LengthSquared() > (reach - 0.01f) * (reach - 0.01f)) return;
        float distance = between.Length();
        var away = distance > 1e-4f ? between / distance : Vector3.UnitX;
        // Two who meet head on would only push: each gives way to his right.
        if (a.isWalking && b.isWalking && Vector3.Dot(a.heading, b.heading) < 0) away = Vector3.Normalize(away + new Vector3(-away.Z, 0, away.X));
        away *= MathF.Min(reach - distance, most);
        // Who stands isn't shoved over the ground by who walks. Among their like, the smaller one gives more.
        float share = a.isWalking == b.isWalking ? b.radius * b.radius / (a.radius * a.radius + b.radius * b.radius) : a.isWalking ? 1 : 0;
        if (share > 0) a.Push(away * share);
        if (share < 1) b.Push(away * (share - 1));
    }

    internal static void Reset()
    {
        Active.Clear();
        NavMesh.Current = null;
    }
}
