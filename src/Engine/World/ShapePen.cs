namespace Engine;

using System.Numerics;

/// <summary>A corner of a face: its place in the model at rest and the bone that carries it.</summary>
internal record struct Corner(Vector3 Position, int Bone);

internal readonly record struct Face(Corner A, Corner B, Corner C, Vector3 Colour)
{
    public Vector3 Normal => Vector3.Normalize(Vector3.Cross(B.Position - A.Position, C.Position - A.Position));
}

/// <summary>
/// Collects the faces of one shape. Corners are given in the shape's own space; seen from outside, they run so that
/// cross(b - a, c - a) points outwards.
/// </summary>
internal sealed class ShapePen
{
    private Matrix4x4 transform;
    private Vector3 stretch = Vector3.One, origin;
    private bool isFlipped;

    public Skeleton? Skeleton { get; init; }
    public Terrain? Terrain { get; init; }
    public List<Face> Faces { get; } = [];
    public Random Random { get; } = new(7);

    public int Bone { get; private set; }
    /// <summary>Set for the left one of a pair on a figure.</summary>
    public bool IsMirrored { get; private set; }
    public Colours Colours { get; private set; } = new();
    public Vector3 Colour { get; set; }
    /// <summary>How far the shade of each face may differ.</summary>
    public float Vary { get; set; }
    /// <summary>Factor for lengths that have no direction, such as a radius.</summary>
    public float Size { get; private set; }

    /// <summary>Set while corners come from the model's space instead, where nothing is mirrored.</summary>
    public bool IsDirect { get; set; }

    /// <summary>-1 .. 1</summary>
    public float Chance => Random.NextSingle() * 2 - 1;

    public void Start(in Matrix4x4 transform, int bone, bool isMirrored, Colours colours)
    {
        this.transform = transform;
        IsMirrored = isMirrored;
        Bone = bone;
        Colours = colours;
        var determinant = transform.GetDeterminant();
        isFlipped = determinant < 0 != isMirrored;
        Size = MathF.Cbrt(MathF.Abs(determinant));
        if (Skeleton is not null)
        {
            stretch = Skeleton.Stretch(bone);
            origin = Skeleton.Place(bone);
            Size *= stretch.X;
        }
        Faces.Clear();
    }

    public Corner Point(float x, float y, float z) => Point(new Vector3(x, y, z));

    public Corner Point(Vector3 point)
    {
        point = Vector3.Transform(point, transform);
        if (IsMirrored)
            point.X = -point.X;
        return new Corner(point * stretch + origin, Bone);
    }

    public void Triangle(Corner a, Corner b, Corner c) => Add(a, b, c, Shade());

    public void Quad(Corner a, Corner b, Corner c, Corner d)
    {
        var colour = Shade();
        Add(a, b, c, colour);
        Add(a, c, d, colour);
    }

    /// <summary>The skin around rings of corners, from the lowest to the highest, and a lid at both ends.</summary>
    public void Rings(ReadOnlySpan<Corner> corners, int sides, bool isOpen = false)
    {
        for (int low = 0; low + sides < corners.Length; low += sides)
            for (int side = 0; side < sides; side++)
            {
                int high = low + sides, next = (side + 1) % sides;
                Quad(corners[low + side], corners[low + next], corners[high + next], corners[high + side]);
            }
        if (isOpen) return;
        var last = corners.Length - sides;
        for (int side = 1; side + 1 < sides; side++)
        {
            Triangle(corners[0], corners[side + 1], corners[side]);
            Triangle(corners[last], corners[last + side], corners[last + side + 1]);
        }
    }

    private Vector3 Shade() => Vary > 0 ? Colour * (1 + Chance * Vary) : Colour;

    private void Add(Corner a, Corner b, Corner c, Vector3 colour)
    {
        if (Vector3.Cross(b.Position - a.Position, c.Position - a.Position).LengthSquared() >= 1e-14f)
            Faces.Add(isFlipped && !IsDirect ? new Face(a, c, b, colour) : new Face(a, b, c, colour));
    }
}
