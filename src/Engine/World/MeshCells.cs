namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>Gathers triangles into meshes, one for each square cell of the ground, so that what is out of view can be left out.</summary>
/// <param name="size">Width of a cell; 0 puts all into one mesh.</param>
internal sealed class MeshCells(float size = 0)
{
    private readonly Dictionary<(int, int), Cell> open = [];
    private readonly List<Cell> cells = [];

    public Cell For(Vector3 middle)
    {
        var key = size == 0 ? default : ((int)MathF.Floor(middle.X / size), (int)MathF.Floor(middle.Z / size));
        ref var cell = ref CollectionsMarshal.GetValueRefOrAddDefault(open, key, out _);
        if (cell is null || cell.IsFull)
        {
            cell = new Cell();
            cells.Add(cell);
        }
        return cell;
    }

    public MeshData[] ToMeshes() => [.. cells.Select(cell => cell.ToMesh())];

    internal sealed class Cell
    {
        /// <summary>Faces that share a vertex nearly always follow each other: looking further back takes longer than it saves.</summary>
        private const int Neighbours = 8;

        private readonly List<MeshVertex> vertices = [];
        private readonly List<ushort> solid = [], ink = [];
        private Vector3 min = new(float.MaxValue), max = new(float.MinValue);

        // A face and its ink line bring up to 6 vertices, numbered with 16 bits.
        public bool IsFull => vertices.Count > ushort.MaxValue - 6;

        /// <param name="place">Where the vertex is in the model at rest, for the bounds.</param>
        public void Add(in MeshVertex vertex, Vector3 place)
        {
            int number = vertices.LastIndexOf(vertex, vertices.Count - 1, Math.Min(Neighbours, vertices.Count));
            if (number < 0)
            {
                number = vertices.Count;
                vertices.Add(vertex);
                min = Vector3.Min(min, place);
                max = Vector3.Max(max, place);
            }
            (vertex.Surface == Surface.Ink ? ink : solid).Add((ushort)number);
        }

        public MeshData ToMesh() => new([.. vertices], [.. solid, .. ink], solid.Count) { Min = min, Max = max };
    }
}
