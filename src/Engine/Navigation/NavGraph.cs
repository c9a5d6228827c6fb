/*
 * Searches a visibility graph for one mask. The constructor places nodes just off the border
 * corners and measures once which pairs have a free straight line. Find then links start and goal
 * to them, settles nodes by cost plus straight distance to the goal, and lets Add write out the
 * chain. The scratch arrays are shared and overwritten by each search, so two searches on one
 * object must not overlap.
 */
namespace Engine;

using System.Numerics;

/// <summary>
/// The corners that a shortest way can turn at, and which of them see each other, for one mask. The way over them needs no
/// straightening afterwards.
/// </summary>
internal sealed class NavGraph
{
    /// <summary>Ways turn a little off the corner, as people do.</summary>
    private const float Berth = 0.1f;

    private readonly NavMesh mesh;
    private readonly int mask;
    private readonly Vector2[] nodes;
    /// <summary>
    /// Symmetric n by n table, read at row * n + column; infinity marks a pair whose straight line
    /// is barred.
    /// </summary>
    private readonly float[] lengths;
    private readonly float[] costs;
    private readonly int[] before;
    private readonly bool[] done;

    internal NavGraph(NavMesh mesh, int mask)
    {
        this.mesh = mesh;
        this.mask = mask;
        nodes = FindCorners();
        int n = nodes.Length;
        lengths = new float[n * n];
        costs = new float[n];
        before = new int[n];
        done = new bool[n];
        for (int i = 0; i < n; i++)
            for (int k = 0; k < i; k++)
                lengths[i * n + k] = lengths[k * n + i] = mesh.IsFree(nodes[i], nodes[k], mask) ? Vector2.Distance(nodes[i], nodes[k]) : float.PositiveInfinity;
    }

    private Vector2[] FindCorners()
    {
        var ends = new Dictionary<(int, int), List<(Vector2 corner, Vector2 way)>>();
        foreach (var border in mesh.Borders)
        {
            if (!border.Stops(mask)) continue;
            Note(border.A, border.B);
            Note(border.B, border.A);
        }
        var found = new List<Vector2>();
        foreach (var meeting in ends.Values)
            for (int i = 0; i < meeting.Count; i++)
                for (int k = 0; k < i; k++)
                {
                    // The two borders lean towards the wall between them; in a corner of the room they lean towards the room.
                    var lean = meeting[i].way + meeting[k].way;
                    // Opposite ways such as (1, 0) and (-1, 0) cancel out: the wall runs straight
                    // on there and offers nothing to turn around.
                    if (lean.Length() < 0.02f) continue;
                    var node = meeting[i].corner - Vector2.Normalize(lean) * Berth;
                    // The test line ends Gap short of the corner, because touching the borders
                    // that meet there would count as a crossing.
                    if (!NavMesh.Allows(mask, mesh.AreaAt(node)) || !mesh.IsFree(node, meeting[i].corner - Vector2.Normalize(lean) * NavMesh.Gap, mask))
                        continue;
                    if (!found.Exists(f => Vector2.DistanceSquared(f, node) < 1e-6f)) found.Add(node);
                }
        return [.. found];

        void Note(Vector2 corner, Vector2 other)
        {
            // Rounds to steps of 0.002, so that ends differing by tiny float errors can share a
            // key.
            var key = ((int)MathF.Round(corner.X * 500), (int)MathF.Round(corner.Y * 500));
            if (!ends.TryGetValue(key, out var list)) ends[key] = list = [];
            list.Add((corner, Vector2.Normalize(other - corner)));
        }
    }

    /// <summary>Adds the corners between start and goal.</summary>
    internal bool Find(Vector2 start, Vector2 goal, NavPath path)
    {
        int n = nodes.Length, last = -1;
        float whole = float.PositiveInfinity;
        for (int i = 0; i < n; i++)
        {
            done[i] = false;
            before[i] = -1;
            costs[i] = mesh.IsFree(start, nodes[i], mask) ? Vector2.Distance(start, nodes[i]) : float.PositiveInfinity;
        }
        while (true)
        {
            int next = -1;
            // Starting from the best whole way skips nodes that can't beat it, and unreached ones,
            // whose infinite cost is never less.
            float least = whole;
            for (int i = 0; i < n; i++)
            {
                if (done[i]) continue;
                float hope = costs[i] + Vector2.Distance(nodes[i], goal);
                if (hope < least)
                {
                    next = i;
                    least = hope;
                }
            }
            if (next < 0) break;
            done[next] = true;
            if (mesh.IsFree(nodes[next], goal, mask))
            {
                last = next;
                whole = least;
                // Straight on is the shortest way from here, so its neighbours need no look. No
                // open node had a smaller hope, so the next pass ends the loop.
                continue;
            }
            for (int i = 0; i < n; i++)
            {
                float cost = costs[next] + lengths[next * n + i];
                if (!done[i] && cost < costs[i])
                {
                    costs[i] = cost;
                    before[i] = next;
                }
            }
        }
        if (last < 0) return false;
        Add(last, path);
        return true;
    }

    private void Add(int node, NavPath path)
    {
        // Recursing first puts corners in walking order: with before[4] = 2 and before[2] = -1,
        // node 2 is added, then 4.
        if (before[node] >= 0) Add(before[node], path);
        path.Add(new(nodes[node].X, mesh.Height, nodes[node].Y));
    }
}
