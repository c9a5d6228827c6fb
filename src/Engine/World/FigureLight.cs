namespace Engine;

using System.Numerics;

/// <summary>The light that the shader for solid things gives, worked out here for pictures that are made without a graphics card.</summary>
internal static class FigureLight
{
    /// <summary>What the sun adds, which a shadow takes away again, and what the surroundings add.</summary>
    public readonly record struct Shine(Vector3 Sun, Vector3 Rest);

    public static Shine Of(in MeshVertex vertex, Vector3 normal, Vector3 toEye, SceneLight light)
    {
        var colour = vertex.Colour;
        if (vertex.Surface is Surface.Ink or Surface.Glow) return new Shine(Vector3.Zero, colour);
        var sun = Math.Clamp(Vector3.Dot(normal, light.Direction) * .9f + .1f, 0, 1);
        var edge = MathF.Pow(1 - Math.Clamp(Vector3.Dot(normal, toEye), 0, 1), 3) * Math.Clamp(normal.Y * .6f + .5f, 0, 1);
        var mirrored = MathF.Max(Vector3.Dot(normal, Vector3.Normalize(light.Direction + toEye)), 0);
        var gloss = vertex.Surface switch
        {
            Surface.Metal => (colour * .9f + new Vector3(.25f)) * MathF.Pow(mirrored, 14),
            Surface.Silk => (colour * .5f + new Vector3(.1f)) * MathF.Pow(mirrored, 6),
            _ => Vector3.Zero,
        };
        return new Shine(
            (colour * sun + gloss) * light.Sun,
            colour * Vector3.Lerp(light.Bounce, light.Sky, normal.Y * .5f + .5f) + light.Rim * edge * (colour + new Vector3(.35f)));
    }
}
