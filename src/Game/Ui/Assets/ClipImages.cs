/*
 * Reshapes the mesh of a simple image, which comes as six vertices, two triangles. One component
 * rebuilds it as a six-sided outline, the other shifts its corners; both leave a mesh of another
 * size as it is.
 */
namespace NorPlugin.UI;

using System.Numerics;
using Engine;

/// <summary>Cuts the lower left and the upper right corner off a simple image.</summary>
public class ClipImageEffect : Component, IMeshEffect
{
    private const float Cut = 0.25f, Rest = 0.75f;

    /// <summary>
    /// Two quads that meet along the slanted line from (0.75, 1) to (0.25, 0), given as shares of
    /// the image's width and height.
    /// </summary>
    private static readonly Vector2[] Outline =
        [new(0, Cut), new(0, 1), new(Rest, 1), new(Cut, 0), new(Rest, 1), new(1, Rest), new(1, 0), new(Cut, 0)];

    private static readonly int[] Triangles = [0, 1, 2, 2, 3, 0, 4, 5, 6, 6, 7, 4];

    public void Change(UiMesh mesh)
    {
        if (mesh.Vertices.Count != 6)
        {
            if (mesh.Vertices.Count > 0) Log.Error("这个组件只能用在simple的image上");
            return;
        }
        var (low, high) = (mesh.Vertices[0], mesh.Vertices[2]);
        mesh.Clear();
        foreach (var corner in Triangles)
        {
            var at = Outline[corner];
            // Position and Uv move by the same share, so the picture is cut and not squeezed: 0.75
            // of a width of 100 lies at 75.
            mesh.Vertices.Add(low with { Position = low.Position + (high.Position - low.Position) * at, Uv = low.Uv + (high.Uv - low.Uv) * at });
        }
    }

    protected override void OnEnabled() => this.Get<Graphic>()?.Redraw();
    protected override void OnDisabled() => this.Get<Graphic>()?.Redraw();
}

/// <summary>Moves the corners of a simple image.</summary>
public class ClipImageByMoveVert : Component, IMeshEffect
{
    public Vector2 LT, LB, RT, RB;

    public void Change(UiMesh mesh)
    {
        if (mesh.Vertices.Count != 6) return;
        // In the order of the vertices. LB and RT occur twice because both triangles use them;
        // unequal moves would tear the image along its diagonal.
        ReadOnlySpan<Vector2> moves = [LB, LT, RT, RT, RB, LB];
        for (int i = 0; i < 6; i++) mesh.Vertices[i] = mesh.Vertices[i] with { Position = mesh.Vertices[i].Position + moves[i] };
    }
}
