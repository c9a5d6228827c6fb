namespace Engine;

using System.Numerics;

/// <summary>
/// A value over time: a cubic curve through the keys. Its slope is 0 where the value turns, so that poses hold and
/// nothing swings past a key.
/// </summary>
internal sealed class ClipTrack
{
    private readonly float[] times;
    private readonly Vector3[] values, slopes;

    /// <param name="keys">In order of time.</param>
    /// <param name="loop">Length of the loop, which closes with the first key; 0 for a track that ends.</param>
    public ClipTrack(IReadOnlyList<(float Time, Vector3 Value)> keys, float loop = 0)
    {
        var isClosed = loop > 0 && keys[^1].Time < loop - 1e-4f;
        var count = keys.Count + (isClosed ? 1 : 0);
        times = new float[count];
        values = new Vector3[count];
        slopes = new Vector3[count];
        for (int i = 0; i < count; i++)
            (times[i], values[i]) = i < keys.Count ? keys[i] : (loop, keys[0].Value);
        for (int i = 0; i < count; i++)
            slopes[i] = Slope(i, loop);
    }

    public Vector3 First => values[0];

    public Vector3 At(float time)
    {
        var last = times.Length - 1;
        if (time <= times[0]) return values[0];
        if (time >= times[last]) return values[last];
        var i = 0;
        while (time > times[i + 1])
            i++;
        var length = times[i + 1] - times[i];
        var share = (time - times[i]) / length;
        float square = share * share, cube = square * share;
        return values[i] * (2 * cube - 3 * square + 1) + slopes[i] * (length * (cube - 2 * square + share))
            + values[i + 1] * (3 * square - 2 * cube) + slopes[i + 1] * (length * (cube - square));
    }

    private Vector3 Slope(int i, float loop)
    {
        var last = times.Length - 1;
        if ((i == 0 || i == last) && (loop == 0 || last < 2)) return Vector3.Zero;
        var (beforeTime, before) = i > 0 ? (times[i - 1], values[i - 1]) : (times[last - 1] - loop, values[last - 1]);
        var (afterTime, after) = i < last ? (times[i + 1], values[i + 1]) : (times[1] + loop, values[1]);
        var incoming = (values[i] - before) / MathF.Max(1e-5f, times[i] - beforeTime);
        var outgoing = (after - values[i]) / MathF.Max(1e-5f, afterTime - times[i]);
        var slope = Vector3.Zero;
        for (int axis = 0; axis < 3; axis++)
            if (incoming[axis] * outgoing[axis] > 0)
            {
                var steepest = 3 * MathF.Min(MathF.Abs(incoming[axis]), MathF.Abs(outgoing[axis]));
                slope[axis] = Math.Clamp((incoming[axis] + outgoing[axis]) / 2, -steepest, steepest);
            }
        return slope;
    }
}
