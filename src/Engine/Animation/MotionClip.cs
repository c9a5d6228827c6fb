namespace Engine;

using System.Numerics;

/// <summary>A way through space for one object, such as a camera: its place and angles over time.</summary>
public sealed class MotionClip : DataAsset
{
    /// <summary>One key: seconds, then place x y z, then pitch, yaw and roll in degrees.</summary>
    public float[][] keys = [];
    public bool loop;

    private Curve[] curves = [];

    /// <summary>Seconds.</summary>
    public float Length { get; private set; }

    protected internal override void OnLoaded()
    {
        if (Array.Exists(keys, k => k.Length != 7)) throw new FormatException("a key is seconds, three numbers for the place, three angles");
        Length = keys.Length == 0 ? 0 : keys[^1][0];
        curves = new Curve[6];
        for (int axis = 0; axis < 6; axis++)
        {
            var made = new CurveKey[keys.Length];
            for (int i = 0; i < made.Length; i++)
            {
                var (before, after) = (keys[Math.Max(0, i - 1)], keys[Math.Min(keys.Length - 1, i + 1)]);
                float slope = after[0] > before[0] ? (after[axis + 1] - before[axis + 1]) / (after[0] - before[0]) : 0;
                made[i] = new CurveKey(keys[i][0], keys[i][axis + 1], slope, slope);
            }
            curves[axis] = new Curve(made) { Wrap = loop ? CurveWrap.Loop : CurveWrap.Hold };
        }
    }

    public (Vector3 place, Vector3 angles) At(float time) => curves.Length == 0 ? default :
        (new(curves[0].At(time), curves[1].At(time), curves[2].At(time)), new(curves[3].At(time), curves[4].At(time), curves[5].At(time)));
}
