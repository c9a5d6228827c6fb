namespace Engine;

using System.Numerics;

/// <summary>Finds the nearest face for every point of a square picture.</summary>
internal sealed class FaceRaster
{
    private readonly int size;
    private readonly float[] nearness;
    private readonly int[] faces;

    public FaceRaster(int size)
    {
        this.size = size;
        nearness = new float[size * size];
        faces = new int[size * size];
        nearness.AsSpan().Fill(float.MinValue);
        faces.AsSpan().Fill(-1);
    }

    /// <summary>-1 where nothing was drawn.</summary>
    public int Face(int x, int y) => faces[y * size + x];

    public float Nearness(int x, int y) =>
        (uint)x < size && (uint)y < size ? nearness[y * size + x] : float.MinValue;

    /// <summary>Corners hold x and y of the picture and, as z, a nearness that changes evenly across it.</summary>
    public void Draw(int face, Vector3 a, Vector3 b, Vector3 c)
    {
        var area = Side(a, b, c.X, c.Y);
        if (MathF.Abs(area) < 1e-6f) return;
        int left = First(MathF.Min(a.X, MathF.Min(b.X, c.X))), right = Last(MathF.Max(a.X, MathF.Max(b.X, c.X)));
        int top = First(MathF.Min(a.Y, MathF.Min(b.Y, c.Y))), bottom = Last(MathF.Max(a.Y, MathF.Max(b.Y, c.Y)));
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x++)
            {
                var weights = Weights(a, b, c, x, y, area);
                if (weights.X < 0 || weights.Y < 0 || weights.Z < 0) continue;
                var near = Vector3.Dot(weights, new Vector3(a.Z, b.Z, c.Z));
                var at = y * size + x;
                if (near <= nearness[at]) continue;
                nearness[at] = near;
                faces[at] = face;
            }
    }

    /// <summary>The parts that the corners have in the middle of a pixel; they add up to 1.</summary>
    public static Vector3 Weights(Vector3 a, Vector3 b, Vector3 c, int x, int y) => Weights(a, b, c, x, y, Side(a, b, c.X, c.Y));

    private static Vector3 Weights(Vector3 a, Vector3 b, Vector3 c, int x, int y, float area) =>
        new Vector3(Side(b, c, x + .5f, y + .5f), Side(c, a, x + .5f, y + .5f), Side(a, b, x + .5f, y + .5f)) / area;

    private static float Side(Vector3 a, Vector3 b, float x, float y) => (b.X - a.X) * (y - a.Y) - (b.Y - a.Y) * (x - a.X);

    private int First(float from) => (int)Math.Clamp(MathF.Floor(from), 0, size);

    private int Last(float to) => (int)Math.Clamp(MathF.Ceiling(to), -1, size - 1);
}
