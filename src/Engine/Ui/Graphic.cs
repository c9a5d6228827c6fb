namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

[StructLayout(LayoutKind.Sequential)]
public struct UiVertex
{
    public Vector2 Position;
    public uint Color;
    public Vector2 Uv;
}

/// <summary>Triangles of one element in its own space, six vertices a rectangle.</summary>
public sealed class UiMesh
{
    public readonly List<UiVertex> Vertices = [];

    /// <summary>The box around all corners, as it was when the mesh was finished.</summary>
    internal Vector2 Min, Max;

    internal void FindBounds(UiMesh? under)
    {
        Min = new(float.MaxValue);
        Max = new(float.MinValue);
        Enclose(Vertices);
        if (under is not null) Enclose(under.Vertices);
    }

    private void Enclose(List<UiVertex> vertices)
    {
        foreach (ref var v in CollectionsMarshal.AsSpan(vertices))
        {
            Min = Vector2.Min(Min, v.Position);
            Max = Vector2.Max(Max, v.Position);
        }
    }

    public void Clear() => Vertices.Clear();

    /// <summary>Six vertices to be filled before the next change of the mesh.</summary>
    internal Span<UiVertex> AddQuad()
    {
        CollectionsMarshal.SetCount(Vertices, Vertices.Count + 6);
        return CollectionsMarshal.AsSpan(Vertices)[^6..];
    }

    /// <summary>Lower left, upper left, upper right; upper right, lower right, lower left.</summary>
    public void Quad(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color)
    {
        if (max.X <= min.X || max.Y <= min.Y) return;
        var a = new UiVertex { Position = min, Uv = new(uvMin.X, uvMax.Y), Color = color };
        var b = new UiVertex { Position = new(min.X, max.Y), Uv = uvMin, Color = color };
        var c = new UiVertex { Position = max, Uv = new(uvMax.X, uvMin.Y), Color = color };
        var d = new UiVertex { Position = new(max.X, min.Y), Uv = uvMax, Color = color };
        ReadOnlySpan<UiVertex> corners = [a, b, c, c, d, a];
        corners.CopyTo(AddQuad());
    }
}

/// <summary>Changes the triangles of the graphic on the same object after they were made.</summary>
public interface IMeshEffect
{
    void Change(UiMesh mesh);
}

/// <summary>Decides whether a point of an element counts as hit.</summary>
public interface IHitFilter
{
    bool IsHit(Vector2 screenPoint, Camera? camera);
}

/// <summary>An interface element that is drawn.</summary>
[UiElement]
public abstract class Graphic : Component
{
    private Color? color;
    private Material? material;
    private readonly UiMesh mesh = new();
    [State] private bool isStale = true;
    [State] private Vector2 builtSize;

    /// <summary>Whether the pointer can hit it.</summary>
    public bool takesPointer = true;

    public Color Color { get => color ?? DefaultColor; set { if (color != value) { color = value; Redraw(); } } }

    /// <summary>What counts until somebody sets a colour.</summary>
    protected virtual Color DefaultColor => Color.White;

    /// <summary>Null means the ordinary look.</summary>
    public Material? Material { get => material; set => material = value; }

    public bool IsGrey
    {
        get => ReferenceEquals(material, Material.Grey);
        set { if (value != IsGrey) material = value ? Material.Grey : null; }
    }

    public abstract Texture? Texture { get; }

    /// <summary>The triangles will be made anew when next drawn.</summary>
    public void Redraw() => isStale = true;

    /// <summary>Triangles with the colour in them, made only when something changed.</summary>
    public UiMesh Mesh
    {
        get
        {
            var size = Host.Rect!.Size;
            if (isStale || builtSize != size)
            {
                isStale = false;
                builtSize = size;
                mesh.Clear();
                Fill(mesh);
                foreach (var c in Host.components)
                    if (c is IMeshEffect effect && c.IsEnabled) effect.Change(mesh);
                mesh.FindBounds(Under);
            }
            return mesh;
        }
    }

    protected abstract void Fill(UiMesh mesh);

    /// <summary>Drawn beneath the mesh with the same texture; effects don't see it.</summary>
    internal virtual UiMesh? Under => null;

    internal virtual void Prepare(float pixelsPerUnit) { }
}
