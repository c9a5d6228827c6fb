namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>24 bytes: place in the space of its bone, normal, colour, bone number and surface.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct MeshVertex : IEquatable<MeshVertex>
{
    public const int Size = 24;

    public Vector3 Position;
    public sbyte NormalX, NormalY, NormalZ;
    private readonly sbyte unused1;
    public byte Red, Green, Blue, Alpha;
    public byte Bone;
    public Surface Surface;
    private readonly short unused2;

    public readonly Vector3 Normal => new Vector3(NormalX, NormalY, NormalZ) / 127;
    public readonly Vector3 Colour => new Vector3(Red, Green, Blue) / 255;

    public readonly bool Equals(MeshVertex other) =>
        Position == other.Position && Tail == other.Tail && Bone == other.Bone && Surface == other.Surface;

    public override readonly bool Equals(object? other) => other is MeshVertex vertex && Equals(vertex);

    public override readonly int GetHashCode() => HashCode.Combine(Position.X, Position.Y, Position.Z, Tail);

    private readonly (int, int) Tail => ((byte)NormalX | (byte)NormalY << 8 | (byte)NormalZ << 16, Red | Green << 8 | Blue << 16 | Alpha << 24);
}

/// <summary>How light plays on a surface; the shader knows them by these numbers.</summary>
public enum Surface : byte
{
    Matt = 0,
    Metal = 1,
    /// <summary>Shines by itself, whatever the light.</summary>
    Glow = 2,
    Silk = 3,
    /// <summary>Matt, and there whatever a camera leaves out.</summary>
    Ground = 4,
    /// <summary>The dark line around a shape: its faces turned inside out, pushed outwards by the shader.</summary>
    Ink = 9,
}

/// <summary>A finished mesh, ready to be uploaded. Ink faces come last, so that a shadow pass can leave them out.</summary>
public sealed class MeshData(MeshVertex[] vertices, ushort[] indices, int solidCount)
{
    public MeshVertex[] Vertices { get; } = vertices;
    public ushort[] Indices { get; } = indices;

    /// <summary>Number of indices without the ink line.</summary>
    public int SolidCount { get; } = solidCount;

    /// <summary>Bounds of the vertices; for a figure those of its rest pose.</summary>
    public Vector3 Min { get; init; }
    public Vector3 Max { get; init; }

    public ReadOnlySpan<byte> VertexBytes => MemoryMarshal.AsBytes(Vertices.AsSpan());
}
