namespace Engine;

using System.Numerics;

/// <summary>Turns as degrees (pitch, yaw, roll), applied roll first, then pitch, then yaw.</summary>
public static class Angles3
{
    private const float Degrees = 180 / MathF.PI;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y / Degrees, degrees.X / Degrees, degrees.Z / Degrees);

    /// <summary>Each angle from 0 up to 360.</summary>
    public static Vector3 From(Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        float sinPitch = Math.Clamp(-m.M32, -1, 1);
        float pitch = MathF.Asin(sinPitch);
        var (yaw, roll) = MathF.Abs(sinPitch) < 0.99999f
            ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22))
            : (MathF.Atan2(-m.M13, m.M11), 0f);
        return new Vector3(Round(pitch), Round(yaw), Round(roll));

        static float Round(float radians)
        {
            float d = radians * Degrees;
            return d < -0.00001f ? d + 360 : MathF.Max(d, 0);
        }
    }

    /// <summary>The turn that makes +z point along a direction, with the head up.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        var d = Vector3.Normalize(direction);
        return ToRotation(new Vector3(-MathF.Asin(Math.Clamp(d.Y, -1, 1)) * Degrees, MathF.Atan2(d.X, d.Z) * Degrees, 0));
    }
}
