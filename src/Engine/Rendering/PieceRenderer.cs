namespace Engine;

using System.Numerics;

/// <summary>One solid thing of the world that moves with its object: a crate, a gate, a flash of light.</summary>
public sealed class PieceRenderer : Renderer
{
    [State] private MeshData? mesh;
    [State] private string loaded = "", loadedColours = "";

    /// <summary>The name of a piece of scenery, such as "fx.slash".</summary>
    public string piece = "";

    /// <summary>Colours for the slots of the piece: "fx=mint trim=gold".</summary>
    public string colours = "";

    public MeshData? Mesh
    {
        get
        {
            if (piece.Length > 0 && (loaded != piece || loadedColours != colours))
            {
                loaded = piece;
                loadedColours = colours;
                mesh = WorldArt.Shipped?.PieceOrNull(piece, colours);
            }
            return mesh;
        }
        set => mesh = value;
    }

    public override (Vector3 centre, float radius) Bounds =>
        Mesh is { } m ? ((m.Min + m.Max) / 2, Vector3.Distance(m.Min, m.Max) / 2) : (Vector3.Zero, 0);
}
