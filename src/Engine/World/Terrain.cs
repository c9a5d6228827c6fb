namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>The lie of the land around the ground that is walked on: flat there, and beyond it a bank that rises or a shore that falls.</summary>
internal sealed class Terrain(List<Vector2[]> walkable, List<SceneSpawn> places, XElement? bank)
{
    private readonly float start = bank?.Number("from", 1) ?? 0, width = bank?.Number("over", 3) ?? 1, height = bank?.Number("h", 0) ?? 0;

    /// <summary>What is strewn floats at this height where the land lies deeper.</summary>
    public float WaterLevel { get; } = bank?.Number("water", float.MinValue) ?? float.MinValue;

    public List<SceneSpawn> Places => places;

    /// <summary>Metres from the nearest ground that is walked on; less than 0 within it.</summary>
    public float DistanceOff(Vector3 at)
    {
        float least = float.MaxValue;
        foreach (var outline in walkable) least = MathF.Min(least, DistanceOff(outline, new(at.X, at.Z)));
        return least;
    }

    /// <summary>0 on the flat land, 1 where the bank has its full height.</summary>
    public float BankShare(Vector3 at)
    {
        if (bank is null) return 0;
        // Coves and spurs, so that the bank doesn't copy the straight edges of the ground.
        float wave = 0.6f + 0.6f * MathF.Sin(at.X * 0.9f + MathF.Sin(at.Z * 0.7f) * 2);
        return Math.Clamp((DistanceOff(at) - start - wave) / width, 0, 1);
    }

    public float HeightAt(Vector3 at) => BankShare(at) * height;

    private static float DistanceOff(Vector2[] outline, Vector2 point)
    {
        float least = float.MaxValue;
        bool isInside = false;
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[(i + 1) % outline.Length], edge = b - a;
            least = MathF.Min(least, Vector2.Distance(point, a + edge * Math.Clamp(Vector2.Dot(point - a, edge) / edge.LengthSquared(), 0, 1)));
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + edge.X * (point.Y - a.Y) / edge.Y) isInside = !isInside;
        }
        return isInside ? -least : least;
    }
}
