namespace Engine;

using System.Numerics;

/// <summary>Textured triangles in the world, three vertices each, seen from both sides.</summary>
public sealed class FlatMesh
{
    private UiDrawVertex[] vertices = new UiDrawVertex[64];
    private int count;

    public ReadOnlySpan<UiDrawVertex> Vertices => vertices.AsSpan(0, count);

    public void Clear() => count = 0;

    public void Add(Vector3 position, Vector2 uv, Color colour)
    {
        if (count == vertices.Length) Array.Resize(ref vertices, count * 2);
        vertices[count++] = new UiDrawVertex { Position = position, Uv = uv, Color = colour.Packed };
    }

    /// <summary>Corners in the order lower left, upper left, upper right, lower right.</summary>
    /// <param name="uv">Left, top, right and bottom in shares of the texture.</param>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 uv, Color colour)
    {
        Add(a, new(uv.X, uv.W), colour);
        Add(b, new(uv.X, uv.Y), colour);
        Add(c, new(uv.Z, uv.Y), colour);
        Add(c, new(uv.Z, uv.Y), colour);
        Add(d, new(uv.Z, uv.W), colour);
        Add(a, new(uv.X, uv.W), colour);
    }

    /// <summary>A square that faces the camera.</summary>
    /// <param name="turn">Degrees, counter-clockwise as seen.</param>
    public void Billboard(Camera camera, Vector3 centre, Vector2 size, float turn, Vector4 uv, Color colour)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        Vector3 right = camera.Host.Right, up = camera.Host.Up;
        var x = (right * cos + up * sin) * (size.X / 2);
        var y = (up * cos - right * sin) * (size.Y / 2);
        Quad(centre - x - y, centre - x + y, centre + x + y, centre + x - y, uv, colour);
    }
}

/// <summary>A renderer made of textured triangles: sprites, particles, trails, lines.</summary>
public abstract class FlatRenderer : Renderer
{
    /// <summary>What the triangles show; that of the material unless there is a picture of its own.</summary>
    public virtual Texture? Texture => CurrentMaterials is [var first, ..] ? first.Texture : null;

    /// <summary>Adds the triangles that a camera sees now. Called once a frame for each camera, after all frame steps; changes nothing.</summary>
    public abstract void Fill(FlatMesh mesh, Camera camera);
}
