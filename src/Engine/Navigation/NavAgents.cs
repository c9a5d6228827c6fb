namespace Engine;

using System.Numerics;

/// <summary>Walks all navigation agents once per frame.</summary>
internal static class NavAgents
{
    /// <summary>Units per second at which those who stand too close move apart.</summary>
    private const float PushSpeed = 1.5f;

    /// <summary>Seconds for which a walker goes on passing others on the same side.</summary>
    private const float KeepsSide = 0.4f;

    internal static readonly List<NavAgent> Active = [];

    internal static void Step()
    {
        float seconds = Clock.Delta;
        if (seconds <= 0) return;
        for (int i = 0; i < Active.Count; i++) Active[i].Walk(seconds);
        for (int i = 0; i < Active.Count; i++)
            for (int k = 0; k < i; k++) KeepApart(Active[i], Active[k], seconds);
    }

    private static void KeepApart(NavAgent a, NavAgent b, float seconds)
    {
        if (a.radius <= 0 || b.radius <= 0) return;
        var between = (a.Host.Position - b.Host.Position) with { Y = 0 };
        float reach = a.radius + b.radius;
        if (between.LengthSquared() > (reach - 0.01f) * (reach - 0.01f)) return;
        float distance = between.Length(), lack = reach - distance;
        var away = distance > 1e-4f ? between / distance : Vector3.UnitX;
        // Who stands isn't shoved over the ground by who walks. Among their like, the smaller one gives more.
        float share = a.isWalking == b.isWalking ? b.radius * b.radius / (a.radius * a.radius + b.radius * b.radius) : a.isWalking ? 1 : 0;
        GiveWay(a, away, lack, share, seconds);
        GiveWay(b, -away, lack, 1 - share, seconds);
    }

    private static void GiveWay(NavAgent one, Vector3 away, float lack, float share, float seconds)
    {
        if (share == 0) return;
        float step = (one.isWalking ? one.speed : PushSpeed) * seconds;
        // More than his own step, or those who press on behind him would force him through.
        var offset = away * MathF.Min(lack * share, one.isWalking && share == 1 ? 3 * step : step);
        if (one.isWalking)
        {
            // He steps aside too: to the side he is passing on anyway, else to his right. Keeping to it leads him round a whole crowd.
            var right = new Vector3(-away.Z, 0, away.X);
            if (Clock.GameTime - one.lastMet > KeepsSide) one.side = Vector3.Dot(one.heading, right) < -0.05f ? -1 : 1;
            one.lastMet = Clock.GameTime;
            offset += right * (one.side * step * share * MathF.Max(0, -Vector3.Dot(one.heading, away)));
        }
        one.Push(offset);
    }

    internal static void Reset()
    {
        Active.Clear();
        NavMesh.Current = null;
    }
}
