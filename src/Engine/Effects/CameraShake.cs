namespace Engine;

using System.Numerics;

/// <summary>Shakes what cameras with <see cref="Camera.shakes"/> show. Their objects stay where they are.</summary>
public static class CameraShake
{
    private readonly record struct Kind(int Count, Vector3 Amount, Vector3 Rotation, float Distance, float Speed, float Decay, bool InGameTime);

    private sealed class Running
    {
        internal Kind Kind;
        internal float Phase;
        internal int Left;
        internal Action? Done;
    }

    private static readonly List<Running> running = [];
    private static bool isShaking;

    /// <summary>The same shake asked for again while it runs goes on longer instead of adding up.</summary>
    /// <param name="count">How often the picture swings.</param>
    /// <param name="amount">Share of the distance along the camera's own axes.</param>
    /// <param name="rotation">Degrees.</param>
    /// <param name="speed">Radians per second.</param>
    /// <param name="decay">Share of the strength that each swing loses.</param>
    /// <param name="inGameTime">Stands still while the game does.</param>
    public static void Shake(int count, Vector3 amount, Vector3 rotation, float distance, float speed, float decay, bool inGameTime = true, Action? done = null)
    {
        var kind = new Kind(count, amount, rotation, distance, speed, decay, inGameTime);
        Running? known = null;
        foreach (var shake in running)
            if (shake.Kind == kind) known = shake;
        if (known is null)
        {
            known = new Running { Kind = kind };
            running.Add(known);
        }
        known.Left = count;
        known.Done += done;
    }

    internal static void Step()
    {
        if (running.Count == 0 && !isShaking) return;
        Vector3 shift = Vector3.Zero, turn = Vector3.Zero;
        for (int i = 0; i < running.Count; i++)
        {
            var r = running[i];
            var k = r.Kind;
            r.Phase += k.Speed * (k.InGameTime ? Clock.Delta : Clock.RealDelta);
            while (r.Phase >= MathF.Tau && r.Left > 0)
            {
                r.Phase -= MathF.Tau;
                r.Left--;
            }
            if (r.Left <= 0 || k.Speed <= 0)
            {
                running.RemoveAt(i--);
                Handlers.Call(r.Done);
                continue;
            }
            float strength = MathF.Pow(1 - Math.Clamp(k.Decay, 0, 1), k.Count - r.Left) * MathF.Sin(r.Phase);
            shift += k.Amount * (k.Distance * strength);
            turn += k.Rotation * strength;
        }
        isShaking = running.Count > 0;
        var offset = isShaking ? Matrix4x4.CreateFromQuaternion(Angles3.ToRotation(turn)) * Matrix4x4.CreateTranslation(shift) : Matrix4x4.Identity;
        for (int i = 0; i < Camera.All.Count; i++)
            if (Camera.All[i].shakes) Camera.All[i].viewOffset = offset;
    }

    internal static void Reset()
    {
        running.Clear();
        isShaking = false;
    }
}
