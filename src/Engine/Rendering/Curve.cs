/*
 * Gives values and colours that change along keys, built in code or parsed from short texts.
 * Curve.At first folds a time outside the keys back into their range if that end loops or swings,
 * then finds the two keys around it and blends them with their slopes. Gradient.At is simpler: it
 * holds its end colours and mixes neighbours in a straight line. Both search forward through their
 * keys and never sort them, so keys must be given in ascending order.
 */
namespace Engine;

using System.Globalization;

/// <summary>
/// Slopes are value per unit of time. An infinite one on either side of a stretch turns it into a
/// step.
/// </summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>What a curve does beyond its keys. Stored curves name these numbers; all but two of them hold the last value.</summary>
public enum CurveWrap { Default = 0, Once = 1, Loop = 2, PingPong = 4, Hold = 8 }

/// <summary>A value over time through keys, smooth between them (cubic Hermite). Before and after the keys the ends hold unless told otherwise.</summary>
public sealed class Curve : IParsable<Curve>
{
    public CurveKey[] Keys { get; }
    public CurveWrap Before { get; init; }
    public CurveWrap After { get; init; }

    /// <summary>For both ends.</summary>
    public CurveWrap Wrap { init => Before = After = value; }

    /// <summary>
    /// Keeps the given array itself, so changing it later changes the curve.
    /// </summary>
    public Curve(params CurveKey[] keys) => Keys = keys;

    public static Curve Linear(float t0 = 0, float v0 = 0, float t1 = 1, float v1 = 1)
    {
        // The same slope at both keys makes the cubic a straight line.
        float slope = (v1 - v0) / (t1 - t0);
        return new(new CurveKey(t0, v0, slope, slope), new CurveKey(t1, v1, slope, slope));
    }

    /// <summary>
    /// Slopes of 0 make it start and stop gently: from 0 to 1, a quarter of the time gives about
    /// 0.156.
    /// </summary>
    public static Curve EaseInOut(float t0 = 0, float v0 = 0, float t1 = 1, float v1 = 1) => new(new CurveKey(t0, v0), new CurveKey(t1, v1));

    /// <summary>
    /// The time of the last key, not the span: keys from 2 to 5 give 5.
    /// </summary>
    public float Length => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public float At(float t)
    {
        var k = Keys;
        if (k.Length == 0) return 0;
        // A single key has no span to fold into. The last key's own time is folded too, so a loop
        // is back at its first value there.
        if (k.Length > 1 && (t < k[0].Time || t >= k[^1].Time)) t = WrapTime(t, k[0].Time, k[^1].Time);
        if (t <= k[0].Time) return k[0].Value;
        if (t >= k[^1].Time) return k[^1].Value;
        // The time now lies strictly between the first and last key, so the search stops within
        // the array. The key before is earlier than the time, which keeps d above 0 even when two
        // keys share a time.
        int i = 1;
        while (k[i].Time < t) i++;
        var (a, b) = (k[i - 1], k[i]);
        float d = b.Time - a.Time, u = (t - a.Time) / d, u2 = u * u, u3 = u2 * u;
        // A step: holds the earlier value instead of calculating with infinity.
        if (!float.IsFinite(a.OutSlope) || !float.IsFinite(b.InSlope)) return a.Value;
        // The slopes are multiplied by d because u runs from 0 to 1 over the stretch, whatever its
        // duration.
        return a.Value * (2 * u3 - 3 * u2 + 1) + a.OutSlope * d * (u3 - 2 * u2 + u)
             + b.Value * (3 * u2 - 2 * u3) + b.InSlope * d * (u3 - u2);
    }

    private float WrapTime(float t, float from, float to)
    {
        var wrap = t < from ? Before : After;
        if (wrap is not (CurveWrap.Loop or CurveWrap.PingPong)) return t;
        // A swing repeats after going there and back. With keys from 0 to 1, a time of 1.25
        // becomes 0.25 in a loop and 0.75 in a swing.
        float span = to - from, round = wrap == CurveWrap.Loop ? span : 2 * span, x = (t - from) % round;
        // The remainder of a time before the keys is negative: -0.25 in a loop becomes 0.75.
        if (x < 0) x += round;
        return from + (x > span ? 2 * span - x : x);
    }

    /// <summary>
    /// "time value, time value, ..."; a key may add its two slopes, else the line is drawn smoothly through the points.
    /// "loop" or "pingPong" at the end lets it go on behind its keys.
    /// </summary>
    public static Curve Parse(string text, IFormatProvider? provider = null)
    {
        var parts = text.Split(',');
        // A last part that names no wrap is an ordinary key and leaves wrap at Default.
        if (Enum.TryParse(parts[^1].Trim(), ignoreCase: true, out CurveWrap wrap)) parts = parts[..^1];
        var points = Array.ConvertAll(parts, TemplateValues.Numbers);
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            var p = points[i];
            if (p.Length is not (2 or 4)) throw new FormatException("a curve key is \"time value\" or \"time value in out\"");
            if (p.Length == 4) { keys[i] = new(p[0], p[1], p[2], p[3]); continue; }
            // At either end the key stands in for its missing neighbour, so the slope comes from
            // one side only.
            var a = points[Math.Max(0, i - 1)];
            var b = points[Math.Min(points.Length - 1, i + 1)];
            // In "0 0, 1 1, 3 2" the middle key gets 2 / 3. A lone key gets 0 rather than a
            // division by zero.
            float slope = b[0] > a[0] ? (b[1] - a[1]) / (b[0] - a[0]) : 0;
            keys[i] = new(p[0], p[1], slope, slope);
        }
        return new Curve(keys) { Wrap = wrap };
    }

    public static bool TryParse(string? text, IFormatProvider? provider, out Curve result)
    {
        // Malformed text leaves an empty curve, which is 0 at any time.
        try { result = Parse(text ?? "", provider); return true; }
        catch (FormatException) { result = new Curve(); return false; }
    }
}

/// <summary>A colour over 0 to 1: "0 #FFFFFF, .5 gold, 1 #FFFFFF00".</summary>
public sealed class Gradient : IParsable<Gradient>
{
    private readonly (float at, Color color)[] keys;

    public Gradient(params (float at, Color color)[] keys) => this.keys = keys;

    public Color At(float t)
    {
        // Also the colour after a failed TryParse, which leaves no keys.
        if (keys.Length == 0) return Color.White;
        if (t <= keys[0].at) return keys[0].color;
        // Two keys at one place make a hard edge, and the later colour already holds at that
        // place.
        for (int i = 1; i < keys.Length; i++)
            if (t < keys[i].at) return Color.Lerp(keys[i - 1].color, keys[i].color, (t - keys[i - 1].at) / (keys[i].at - keys[i - 1].at));
        return keys[^1].color;
    }

    public static Gradient Parse(string text, IFormatProvider? provider = null) => new([.. text.Split(',').Select(part =>
    {
        // Extra spaces are dropped, but the colour must be a single word.
        var p = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return p.Length == 2
            ? (float.Parse(p[0], CultureInfo.InvariantCulture), Color.Parse(p[1]))
            : throw new FormatException("a gradient key is \"share colour\"");
    })]);

    public static bool TryParse(string? text, IFormatProvider? provider, out Gradient result)
    {
        try { result = Parse(text ?? "", provider); return true; }
        catch (FormatException) { result = new Gradient(); return false; }
    }
}
