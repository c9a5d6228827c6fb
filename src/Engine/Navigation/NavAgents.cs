namespace Engine;

using System.Numerics;

/// <summary>Walks all navigation agents once per frame.</summary>
internal static class NavAgents
{
    /// <summary>Units per second; slower than anybody walks, so that nobody is held up for good.</summary>
    private const float PushSpeed = 1.5f;

    internal static readonly List<NavAgent> Active = [];

    internal static void Step()
    {
        float seconds = Clock.Delta;
        if (seconds <= 0) return;
        for (int i = 0; i < Active.Count; i++) Active[i].Walk(seconds);
        for (int i = 0; i < Active.Count; i++)
            for (int k = 0; k < i; k++) KeepApart(Active[i], Active[k], PushSpeed * seconds);
    }

    private static void KeepApart(NavAgent a, NavAgent b, float most)
    {
        if (a.radius <= 0 || b.radius <= 0) return;
        var between = (a.Host.Position - b.Host.Position) with { Y = 0 };
        float reach = a.radius + b.radius, distance = between.Length(), lack = reach - distance;
        if (lack < 0.01f) return;
        var away = distance > 1e-4f ? between / distance : Vector3.UnitX;
        // A walker gives way to its right, else two who meet head on would only push.
        if (a.isWalking || b.isWalking) away = Vector3.Normalize(away + new Vector3(away.Z, 0, -away.X));
        away *= MathF.Min(lack / 2, most);
        a.Push(away);
        b.Push(-away);
    }

    internal static void Reset()
    {
        Active.Clear();
        NavMesh.Current = null;
    }
}
