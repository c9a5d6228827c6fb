namespace Engine;

using System.Numerics;

/// <summary>A way over the ground. One object serves for any number of searches.</summary>
public sealed class NavPath
{
    private readonly List<Vector3> corners = [];

    /// <summary>From the start to the goal; empty when there is no way.</summary>
    public IReadOnlyList<Vector3> Corners => corners;

    public bool Exists => corners.Count > 0;

    internal void Add(Vector3 corner) => corners.Add(corner);
    internal Vector3 this[int i] => corners[i];
    internal int Count => corners.Count;

    public void Clear() => corners.Clear();

    internal void CopyFrom(NavPath other)
    {
        if (other == this) return;
        corners.Clear();
        corners.AddRange(other.corners);
    }
}
