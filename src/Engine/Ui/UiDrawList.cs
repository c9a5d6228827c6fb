namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>A corner as the graphics card takes it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct UiDrawVertex
{
    /// <summary>In the world; for <see cref="Sketches"/> in pixels from the lower left of the screen.</summary>
    public Vector3 Position;
    /// <summary>Shares of the texture from its upper left corner.</summary>
    public Vector2 Uv;
    /// <summary>Red, green, blue, opacity, one byte each; not multiplied with the opacity. Fades of groups are in it.</summary>
    public uint Color;
}

/// <summary>Pixels of the camera's target, from its lower left corner.</summary>
public readonly record struct UiClip(int Left, int Bottom, int Width, int Height);

/// <summary>Triangles that one draw call shows: three vertices each, either winding.</summary>
public struct UiBatch
{
    public Texture Texture;
    /// <summary>Null means the ordinary look: texture times vertex colour, blended.</summary>
    public Material? Material;
    /// <summary>Null means the whole target.</summary>
    public UiClip? Clip;
    public int SortingLayer, SortingOrder;
    /// <summary>The first vertex in the list, and how many follow.</summary>
    public int First, Count;
}

/// <summary>
/// What a camera shows of the interface: batches to draw one after the other, all in one run of vertices.
/// <code>
/// var list = new UiDrawList();                    // kept from frame to frame, one for each camera
/// UiPainter.Paint(camera, list);                  // once a frame, after World.Tick
/// upload(list.Vertices);
/// foreach (ref readonly var batch in list.Batches)
///     draw(batch.Texture, batch.Material, batch.Clip, batch.First, batch.Count);
/// </code>
/// Batches are sorted by layer, then order, and none spans two of them: whatever else has a sorting order is drawn
/// before the first batch that is above it. Both spans hold until the list is painted again.
/// </summary>
public sealed class UiDrawList
{
    internal UiDrawVertex[] vertices = new UiDrawVertex[1024];
    internal UiBatch[] batches = new UiBatch[32];
    internal int vertexCount, batchCount;

    public ReadOnlySpan<UiDrawVertex> Vertices => vertices.AsSpan(0, vertexCount);
    public ReadOnlySpan<UiBatch> Batches => batches.AsSpan(0, batchCount);

    internal void Clear() => vertexCount = batchCount = 0;

    /// <summary>Room for more vertices at the end, in the last batch when it looks the same, else in a new one.</summary>
    internal Span<UiDrawVertex> Add(int count, Texture? texture, Material? material, UiClip? clip, int layer, int order)
    {
        texture ??= Texture.White;
        bool fits = false;
        if (batchCount > 0)
        {
            ref var last = ref batches[batchCount - 1];
            fits = ReferenceEquals(last.Texture, texture) && ReferenceEquals(last.Material, material)
                && last.SortingLayer == layer && last.SortingOrder == order && last.Clip == clip;
        }
        if (!fits)
        {
            if (batchCount == batches.Length) Array.Resize(ref batches, batchCount * 2);
            batches[batchCount++] = new UiBatch
            {
                Texture = texture,
                Material = material,
                Clip = clip,
                SortingLayer = layer,
                SortingOrder = order,
                First = vertexCount,
            };
        }
        batches[batchCount - 1].Count += count;
        while (vertexCount + count > vertices.Length) Array.Resize(ref vertices, vertices.Length * 2);
        vertexCount += count;
        return vertices.AsSpan(vertexCount - count, count);
    }
}
