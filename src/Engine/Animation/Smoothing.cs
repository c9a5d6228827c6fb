namespace Engine;

using System.Numerics;

/// <summary>
/// Ways towards a target, one step a frame. <c>Damp</c> eases in without swinging over; the caller keeps the velocity.
/// Angles are degrees and go the shorter way round.
/// </summary>
public static class Smoothing
{
    public static float Damp(float current, float target, ref float velocity, float time, float delta, float maxSpeed = float.PositiveInfinity)
    {
        var v = new Vector3(velocity, 0, 0);
        float next = Damp(new Vector3(current, 0, 0), new Vector3(target, 0, 0), ref v, time, delta, maxSpeed).X;
        velocity = v.X;
        return next;
    }

    public static Vector2 Damp(Vector2 current, Vector2 target, ref Vector2 velocity, float time, float delta, float maxSpeed = float.PositiveInfinity)
    {
        var v = new Vector3(velocity, 0);
        var next = Damp(new Vector3(current, 0), new Vector3(target, 0), ref v, time, delta, maxSpeed);
        velocity = new(v.X, v.Y);
        return new(next.X, next.Y);
    }

    public static Vector3 Damp(Vector3 current, Vector3 target, ref Vector3 velocity, float time, float delta, float maxSpeed = float.PositiveInfinity)
    {
        if (delta <= 0) return current;
        time = MathF.Max(0.0001f, time);
        float omega = 2 / time, x = omega * delta, fall = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

        var offset = current - target;
        float length = offset.Length(), longest = maxSpeed * time;
        if (length > longest) offset *= longest / length;

        var temp = (velocity + omega * offset) * delta;
        var next = current - offset + (offset + temp) * fall;
        if (Vector3.Dot(target - current, next - target) > 0)
        {
            velocity = Vector3.Zero;
            return target;
        }
        velocity = (velocity - omega * temp) * fall;
        return next;
    }

    public static float DampAngle(float current, float target, ref float velocity, float time, float delta, float maxSpeed = float.PositiveInfinity) =>
        Damp(current, current + Turn(current, target), ref velocity, time, delta, maxSpeed);

    /// <summary>Nearer by at most a step, never past the target.</summary>
    public static float Towards(float current, float target, float step) =>
        MathF.Abs(target - current) <= step ? target : current + MathF.Sign(target - current) * step;

    public static Vector2 Towards(Vector2 current, Vector2 target, float step)
    {
        float way = Vector2.Distance(current, target);
        return way <= step || way == 0 ? target : current + (target - current) * (step / way);
    }

    public static Vector3 Towards(Vector3 current, Vector3 target, float step)
    {
        float way = Vector3.Distance(current, target);
        return way <= step || way == 0 ? target : current + (target - current) * (step / way);
    }

    public static float TowardsAngle(float current, float target, float step)
    {
        float turn = Turn(current, target);
        return MathF.Abs(turn) <= step ? target : current + MathF.Sign(turn) * step;
    }

    /// <summary>A mixture, the share kept within 0 to 1.</summary>
    public static float Blend(float a, float b, float share) => Between(a, b, Math.Clamp(share, 0, 1));
    public static Vector2 Blend(Vector2 a, Vector2 b, float share) => Vector2.Lerp(a, b, Math.Clamp(share, 0, 1));
    public static Vector3 Blend(Vector3 a, Vector3 b, float share) => Between(a, b, Math.Clamp(share, 0, 1));
    public static float BlendAngle(float a, float b, float share) => a + Turn(a, b) * Math.Clamp(share, 0, 1);

    /// <summary>A mixture that goes on beyond both ends, and is exact at them.</summary>
    public static float Between(float a, float b, float share) => a * (1 - share) + b * share;
    public static Vector3 Between(Vector3 a, Vector3 b, float share) => a * (1 - share) + b * share;

    /// <summary>Blends direction and length apart: the way of a point on an arc around the origin.</summary>
    public static Vector3 BlendArc(Vector3 a, Vector3 b, float share)
    {
        share = Math.Clamp(share, 0, 1);
        float la = a.Length(), lb = b.Length();
        if (la < 1e-6f || lb < 1e-6f) return Between(a, b, share);
        float cos = Math.Clamp(Vector3.Dot(a, b) / (la * lb), -1, 1), angle = MathF.Acos(cos), sin = MathF.Sin(angle);
        // In line or opposite, no arc is given; the straight way is as good as any.
        if (sin < 1e-4f) return Between(a, b, share);
        return (a / la * MathF.Sin((1 - share) * angle) + b / lb * MathF.Sin(share * angle)) / sin * Between(la, lb, share);
    }

    /// <summary>The shorter turn from one angle to another, above -180 up to 180.</summary>
    public static float Turn(float from, float to)
    {
        float turn = (to - from) % 360;
        return turn > 180 ? turn - 360 : turn <= -180 ? turn + 360 : turn;
    }

    /// <summary>The angle between two directions, 0 to 180.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        float lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * (180 / MathF.PI);
    }
}
