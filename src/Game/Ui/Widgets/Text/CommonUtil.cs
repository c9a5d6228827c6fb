using System.Globalization;
using System.Numerics;
using Engine;

/// <summary>Counts and small mathematics for screens.</summary>
public static partial class CommonUtil
{
    /// <summary>From ten thousand on in ten thousands.</summary>
    public static string GetAbbreviatedNumber(int number) => Abbreviate(number, 10000);

    /// <summary>From a hundred thousand on in ten thousands.</summary>
    public static string GetAbbreviatedNumber(long number) => Abbreviate(number, 100000);

    private static string Abbreviate(long number, int limit) =>
        number < limit ? Grouped(number) : $"{number / 10000}万";

    /// <summary>All digits, in threes: 1,286,540.</summary>
    public static string Grouped(double number) => number.ToString("#,0", CultureInfo.InvariantCulture);

    /// <summary>1 to 99 in words; empty for all others.</summary>
    public static string GetChineseNum(int num)
    {
        if (num is < 1 or > 99) return "";
        const string Digits = "一二三四五六七八九";
        string units = num % 10 > 0 ? Digits[num % 10 - 1].ToString() : "";
        return num < 10 ? units : (num < 20 ? "" : Digits[num / 10 - 1].ToString()) + "十" + units;
    }

    /// <summary>An index, each as likely as its weight; -1 when there is none.</summary>
    public static int ChooseProbabilities(int[] probs)
    {
        int left = (int)(Dice.Unit * probs.Sum());
        for (int i = 0; i < probs.Length; i++)
        {
            if (left < probs[i]) return i;
            left -= probs[i];
        }
        return probs.Length - 1;
    }

    /// <summary>Degrees from one direction to another, above 0 to the left.</summary>
    public static float AngleCorrection(Vector2 from, Vector2 to)
    {
        float length = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        if (length == 0) return 0;
        float angle = MathF.Acos(Math.Clamp(Vector2.Dot(from, to) / length, -1, 1)) * 180 / MathF.PI;
        return from.X * to.Y - from.Y * to.X > 0 ? angle : -angle;
    }

    /// <summary>The corners of a regular polygon, clockwise from the top.</summary>
    public static Vector2[] PolygonVertices(float radius, int edge)
    {
        var corners = new Vector2[edge];
        for (int i = 0; i < edge; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau / edge * i);
            corners[i] = new Vector2(sin, cos) * radius;
        }
        return corners;
    }

    public static RenderTexture CreateTexture(int width, int height) => new(width, height);

    /// <summary>Reads "3-12". Anything else gives 0 and 1.</summary>
    public static void SplitTaskId(string desTaskId, ref int split0, ref int split1)
    {
        if (desTaskId.Split('-') is [var a, var b]
            && int.TryParse(a, CultureInfo.InvariantCulture, out int first) && int.TryParse(b, CultureInfo.InvariantCulture, out int second))
        {
            split0 = first;
            split1 = second;
            return;
        }
        Log.Error("TaskCompleteChecker 参数错误！！！");
        split0 = 0;
        split1 = 1;
    }

    /// <summary>/Root/Panel/Button</summary>
    public static string GetObjectPath(SceneObject obj) => (obj.Parent is { } parent ? GetObjectPath(parent) : "") + "/" + obj.Name;

    /// <summary>The first flag is the lowest bit.</summary>
    public static int BoolArrayToInt(bool[] boolArray)
    {
        int value = 0;
        for (int i = 0; i < Math.Min(boolArray.Length, 31); i++)
            if (boolArray[i]) value |= 1 << i;
        return value;
    }

    /// <summary>A value with more bits than flags sets the highest ones.</summary>
    public static bool[] IntToBitArray(int Length, int value)
    {
        var flags = new bool[Length];
        for (int i = Length - 1; i >= 0 && value > 0; i--)
        {
            if (i > 30 || value < 1 << i) continue;
            flags[i] = true;
            value -= 1 << i;
        }
        return flags;
    }
}

public static class ImageUtil
{
    /// <summary>Whether a point lies in a polygon of any shape.</summary>
    public static bool Contains(Vector2 p, IReadOnlyList<Vector2> vertices)
    {
        bool isInside = false;
        for (int i = 0; i < vertices.Count; i++)
        {
            Vector2 a = vertices[i], b = vertices[(i + 1) % vertices.Count];
            if (a.Y <= p.Y != b.Y <= p.Y && a.X + (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) > p.X) isInside = !isInside;
        }
        return isInside;
    }
}
