/*
 * Feeds the faces of one shape at a time into mesh cells as vertices. Write first decides whether
 * the shape gets ink, then sums the face normals by corner place if soft normals or ink need them,
 * and only then walks the faces, putting three vertices for each and three more for its ink. The
 * sums sit in one dictionary that the next such call clears, so calls on one writer must not
 * overlap.
 */
namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>Turns the faces of a finished shape into vertices: normals, contact shade near the ground, and the ink line.</summary>
internal sealed class FaceWriter(MeshCells cells, Skeleton? skeleton, bool hasInk, bool isShaded)
{
    /// <summary>Smaller shapes get no ink line.</summary>
    private const float SmallestInked = .2f;
    private const float ShadeHeight = 1.1f, ShadeDepth = .22f, FloorHeight = .12f;

    private readonly Dictionary<(int, int, int), Vector3> corners = [];

    public void Write(List<Face> faces, Surface surface, bool isSoft, bool mayHaveInk)
    {
        var isInked = hasInk && mayHaveInk && surface != Surface.Glow && Extent(faces) > SmallestInked;
        if (isSoft || isInked)
            SumNormals(faces);
        foreach (var face in faces)
        {
            var normal = face.Normal;
            // The middle of the face picks one cell for all its vertices, ink included, so a face
            // on a border stays whole.
            var cell = cells.For((face.A.Position + face.B.Position + face.C.Position) / 3);
            Put(cell, face.A, isSoft ? Softened(face.A, normal) : normal, face.Colour, surface);
            Put(cell, face.B, isSoft ? Softened(face.B, normal) : normal, face.Colour, surface);
            Put(cell, face.C, isSoft ? Softened(face.C, normal) : normal, face.Colour, surface);
            if (!isInked) continue;
            var ink = face.Colour * .22f + new Vector3(.01f, .02f, .03f);
            // A, C, B instead of A, B, C turns the ink face round. FigurePicture pushes ink
            // outwards and drops faces turned away from the eye, so the ink of the far side
            // remains, as a rim.
            Put(cell, face.A, Outwards(face.A, normal), ink, Surface.Ink);
            Put(cell, face.C, Outwards(face.C, normal), ink, Surface.Ink);
            Put(cell, face.B, Outwards(face.B, normal), ink, Surface.Ink);
        }
    }

    private static float Extent(List<Face> faces)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var (a, b, c, _) in faces)
        {
            min = Vector3.Min(min, Vector3.Min(a.Position, Vector3.Min(b.Position, c.Position)));
            max = Vector3.Max(max, Vector3.Max(a.Position, Vector3.Max(b.Position, c.Position)));
        }
        // Without faces, max - min would be infinitely long and would count as large enough for
        // ink.
        return faces.Count == 0 ? 0 : (max - min).Length();
    }

    private void SumNormals(List<Face> faces)
    {
        corners.Clear();
        foreach (var face in faces)
        {
            var normal = face.Normal;
            Sum(face.A) += normal;
            Sum(face.B) += normal;
            Sum(face.C) += normal;
        }
    }

    // Corners of neighbouring faces are computed apart and may differ in the last digits.
    private ref Vector3 Sum(Corner corner)
    {
        // Steps of 1/2000 give such corners one key: 1.00001 and 1.00002 both become 2000.
        var place = corner.Position * 2000;
        return ref CollectionsMarshal.GetValueRefOrAddDefault(
            corners, ((int)MathF.Round(place.X), (int)MathF.Round(place.Y), (int)MathF.Round(place.Z)), out _);
    }

    private Vector3 Softened(Corner corner, Vector3 normal) => Vector3.Normalize(Sum(corner) * .7f + normal * .3f);

    private Vector3 Outwards(Corner corner, Vector3 normal)
    {
        var sum = Sum(corner);
        // Opposed faces can cancel out, and normalising a zero sum would give NaN.
        return sum.LengthSquared() < 1e-6f ? normal : Vector3.Normalize(sum);
    }

    private void Put(MeshCells.Cell cell, Corner corner, Vector3 normal, Vector3 colour, Surface surface)
    {
        var height = corner.Position.Y;
        // Nearly level faces up to FloorHeight keep their full colour. Others are multiplied by
        // .78 at height 0, .89 at .55 and 1 from 1.1 upwards.
        if (isShaded && (height > FloorHeight || normal.Y < .9f))
            colour *= 1 - ShadeDepth * (1 - Math.Clamp(height / ShadeHeight, 0, 1));
        // With a skeleton, a vertex is stored relative to its bone's place, ready for that bone's
        // matrix.
        var place = skeleton is null ? corner.Position : corner.Position - skeleton.Place(corner.Bone);
        cell.Add(new MeshVertex
        {
            Position = place,
            NormalX = Signed(normal.X),
            NormalY = Signed(normal.Y),
            NormalZ = Signed(normal.Z),
            Red = Unsigned(colour.X),
            Green = Unsigned(colour.Y),
            Blue = Unsigned(colour.Z),
            Alpha = 255,
            Bone = (byte)corner.Bone,
            Surface = surface,
        }, corner.Position);
    }

    private static sbyte Signed(float share) => (sbyte)MathF.Round(share * 127);

    private static byte Unsigned(float share) => (byte)Math.Clamp(share * 255, 0, 255);
}
