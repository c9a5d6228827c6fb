/*
 * Gathers vertices in one growing array, copies them to the card in one go and draws ranges of
 * them. The order for a frame is Clear, Take as often as needed, Send, then Draw, which reads the
 * buffer that the last Send chose.
 */
namespace Desktop.Drawing;

using Engine;
using Raylib_cs;

/// <summary>All triangles that are made anew each frame. They are gathered first, sent at once and then drawn in parts.</summary>
internal sealed unsafe class VertexStream
{
    private static readonly int VertexSize = sizeof(UiDrawVertex);
    private const int Float = 0x1406, Byte = 0x1401;

    // Written in turn, so that the card never has to wait for a buffer it still draws from.
    private readonly (uint Array, uint Buffer, int Capacity)[] buffers = new (uint, uint, int)[3];
    private UiDrawVertex[] vertices = new UiDrawVertex[8192];
    private int current;

    public int Count { get; private set; }

    public Span<UiDrawVertex> Take(int count)
    {
        // Growing moves the vertices to a new array, so a span must be filled before the next
        // Take. With 8000 taken, 500 more turn 8192 places into 16384. Clear wipes nothing: a span
        // may hold old vertices.
        if (Count + count > vertices.Length) Array.Resize(ref vertices, Math.Max(vertices.Length * 2, Count + count));
        Count += count;
        return vertices.AsSpan(Count - count, count);
    }

    public void Clear() => Count = 0;

    public void Send()
    {
        current = (current + 1) % buffers.Length;
        ref var buffer = ref buffers[current];
        // Comes before the check for zero, so that Draw finds a vertex array even after an empty
        // Send.
        if (buffer.Capacity < Count || buffer.Array == 0) Grow(ref buffer);
        if (Count == 0) return;
        fixed (UiDrawVertex* first = vertices) Rlgl.UpdateVertexBuffer(buffer.Buffer, first, Count * VertexSize, 0);
    }

    private void Grow(ref (uint Array, uint Buffer, int Capacity) buffer)
    {
        if (buffer.Array != 0)
        {
            Rlgl.UnloadVertexBuffer(buffer.Buffer);
            Rlgl.UnloadVertexArray(buffer.Array);
        }
        buffer.Array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(buffer.Array);
        buffer.Buffer = Rlgl.LoadVertexBuffer(null, vertices.Length * VertexSize, true);
        buffer.Capacity = vertices.Length;
        // Offsets follow the layout of UiDrawVertex: three floats, two floats at 12, four bytes at
        // 20, which reach the shader as 0 to 1.
        Rlgl.SetVertexAttribute(0, 3, Float, false, VertexSize, 0);
        Rlgl.SetVertexAttribute(2, 2, Float, false, VertexSize, 12);
        Rlgl.SetVertexAttribute(1, 4, Byte, true, VertexSize, 20);
        for (uint i = 0; i < 3; i++) Rlgl.EnableVertexAttribute(i);
        Rlgl.DisableVertexArray();
    }

    public void Draw(int first, int count)
    {
        Rlgl.EnableVertexArray(buffers[current].Array);
        Rlgl.DrawVertexArray(first, count);
        Rlgl.DisableVertexArray();
    }
}
