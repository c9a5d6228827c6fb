/*
 * Keeps a vertex array and two buffers on the card for each mesh drawn lately, so that a mesh is
 * not sent with every draw. Draw stamps the mesh with the current second; NextFrame moves that
 * second on and frees what has gone undrawn too long. The caller counts the seconds, and here only
 * those in which frames are gathered.
 */
namespace Desktop.Drawing;

using Engine;
using Raylib_cs;

/// <summary>The meshes that the graphics card holds: sent when first drawn, dropped when long unused.</summary>
internal sealed unsafe class MeshStore
{
    /// <summary>In seconds.</summary>
    private const int Patience = 30;
    private const int Float = 0x1406, Signed = 0x1400, Unsigned = 0x1401;

    private sealed class Upload
    {
        public uint Array, Vertices, Indices;
        public int LastUsed;
    }

    private readonly Dictionary<MeshData, Upload> uploads = [];
    private readonly List<MeshData> unused = [];
    private int second;

    public void Draw(MeshData mesh, bool withInk)
    {
        // The ink's indices have to follow the solid ones, since leaving out the ink just stops
        // the draw earlier.
        int count = withInk ? mesh.Indices.Length : mesh.SolidCount;
        if (count == 0) return;
        if (!uploads.TryGetValue(mesh, out var upload)) uploads[mesh] = upload = Send(mesh);
        upload.LastUsed = second;
        Rlgl.EnableVertexArray(upload.Array);
        Rlgl.DrawVertexArrayElements(0, count, null);
    }

    public void NextFrame(int now)
    {
        if (second == now) return;
        second = now;
        // A mesh last drawn in second 10 stays through 40 and goes at 41.
        foreach (var (mesh, upload) in uploads)
            if (second - upload.LastUsed > Patience) unused.Add(mesh);
        foreach (var mesh in unused)
        {
            uploads.Remove(mesh, out var upload);
            Rlgl.UnloadVertexArray(upload!.Array);
            // Unloading the array does not free its buffers, so they go one by one.
            Rlgl.UnloadVertexBuffer(upload.Vertices);
            Rlgl.UnloadVertexBuffer(upload.Indices);
        }
        unused.Clear();
    }

    private static Upload Send(MeshData mesh)
    {
        var upload = new Upload { Array = Rlgl.LoadVertexArray() };
        // The array records the attributes and the index buffer set while it is bound, so it is
        // released last.
        Rlgl.EnableVertexArray(upload.Array);
        fixed (byte* bytes = mesh.VertexBytes) upload.Vertices = Rlgl.LoadVertexBuffer(bytes, mesh.VertexBytes.Length, false);
        // Sizes and offsets must match the layout of MeshVertex, and the first numbers the inputs
        // of the shader. Where the flag is true, bytes arrive as fractions: an unsigned 255 as 1.
        Rlgl.SetVertexAttribute(0, 3, Float, false, MeshVertex.Size, 0);
        Rlgl.SetVertexAttribute(1, 2, Unsigned, false, MeshVertex.Size, 20);
        Rlgl.SetVertexAttribute(2, 3, Signed, true, MeshVertex.Size, 12);
        Rlgl.SetVertexAttribute(3, 4, Unsigned, true, MeshVertex.Size, 16);
        for (uint i = 0; i < 4; i++) Rlgl.EnableVertexAttribute(i);
        fixed (ushort* indices = mesh.Indices) upload.Indices = Rlgl.LoadVertexBufferElement(indices, mesh.Indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return upload;
    }
}
