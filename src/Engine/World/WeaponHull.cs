namespace Engine;

using System.Numerics;

/// <summary>The outermost points of what hangs on a weapon bone, seen from the fist.</summary>
internal sealed record WeaponHull(int Bone, Vector3[] Points)
{
    private const float Clearance = .03f, SmallestReach = .25f;

    public static WeaponHull Measure(string bone, Skeleton skeleton, MeshData mesh)
    {
        var number = skeleton.IndexOf(bone);
        var points = new HashSet<Vector3>();
        var own = mesh.Vertices.Where(vertex => vertex.Bone == number).Select(vertex => vertex.Position).ToArray();
        if (own.Length > 0)
            for (int i = 0; i < 27; i++)
            {
                var direction = new Vector3(i % 3 - 1, i / 3 % 3 - 1, i / 9 - 1);
                points.Add(own.MaxBy(point => Vector3.Dot(point, direction)));
            }
        points.RemoveWhere(point => point.Length() < SmallestReach);
        return new WeaponHull(number, [.. points]);
    }

    /// <summary>A weapon whose end would go into the ground turns up around the fist.</summary>
    /// <param name="height">Height of the fist.</param>
    public Quaternion KeepAboveGround(Quaternion turn, float height)
    {
        foreach (var point in Points)
        {
            var reach = point.Length();
            var direction = Vector3.Transform(point, turn) / reach;
            var lowest = Math.Clamp((Clearance - height) / reach, -1, .98f);
            if (direction.Y >= lowest) continue;
            var flat = new Vector3(direction.X, 0, direction.Z);
            flat = flat.LengthSquared() < 1e-5f ? Vector3.UnitZ : Vector3.Normalize(flat);
            turn = Between(direction, flat * MathF.Sqrt(1 - lowest * lowest) + Vector3.UnitY * lowest) * turn;
        }
        return Quaternion.Normalize(turn);
    }

    /// <summary>The shortest turn from one direction to another, which must not be its opposite.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to) =>
        Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));
}
