namespace Engine;

using System.Numerics;

/// <summary>
/// Walks its object over the ground. It starts and stops at once, and goes round those who stand.
/// Whoever writes the object's position moves the agent too; height and borders are put right in the next frame, also while it stands.
/// </summary>
public sealed class NavAgent : Component
{
    /// <summary>Seconds for which it goes on passing others on the same side.</summary>
    private const float KeepsSide = 0.5f;
    private const int Detours = 8;

    /// <summary>Units per second.</summary>
    public float speed = 3.5f;
    /// <summary>How far before the goal it stands still.</summary>
    public float stoppingDistance;
    /// <summary>Agents keep as far apart as their radii say; one without a radius passes through all others.</summary>
    public float radius = 0.5f;
    /// <summary>Degrees per second.</summary>
    public float turnSpeed = 720;
    /// <summary>The areas it may walk on, one bit each; -1 for all.</summary>
    public int areaMask = -1;
    /// <summary>Faces the way it walks.</summary>
    public bool turnsCharacter = true;

    [State] private readonly NavPath path = new();
    [State] private int next;
    [State] private Vector3 place;
    [State] private float heldUpFor;
    [State] internal bool isWalking;
    [State] internal Vector3 heading;

    /// <summary>On which side it passes others, 1 for its right, and when it last had to.</summary>
    [State] private float side = 1;
    [State] private double lastMet = double.NegativeInfinity;

    /// <summary>Holds it on its path until this is taken back, or until <see cref="SetPath"/> gives it another one.</summary>
    [State] public bool IsStopped { get; set; }

    /// <summary>It has been wanting to go on for a moment, but others stand all around.</summary>
    public bool IsHeldUp => heldUpFor > 0.15f;

    /// <summary>Along the path, right from the moment it is given; 0 without one.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!path.Exists) return 0;
            var at = Host.Position;
            float sum = Flat(path[next] - at).Length();
            for (int i = next + 1; i < path.Count; i++) sum += Vector3.Distance(path[i - 1], path[i]);
            return sum;
        }
    }

    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };

    /// <summary>Moves at once, over the ground, no further than its border.</summary>
    public void Move(Vector3 offset)
    {
        if (this.Exists() && IsEnabled) Host.Position = place = Slide(Host.Position, offset);
    }

    private Vector3 Slide(Vector3 from, Vector3 offset) =>
        NavMesh.Current is { } mesh ? mesh.Slide(OnMesh(mesh, from), from + offset, areaMask) : from + Flat(offset);

    /// <summary>Looks for a way now; says whether there is one.</summary>
    public bool CalculatePath(Vector3 target, NavPath found)
    {
        if (NavMesh.Current is { } mesh) return mesh.FindPath(Host.Position, target, areaMask, found);
        found.Clear();
        found.Add(Host.Position);
        found.Add(target with { Y = Host.Position.Y });
        return true;
    }

    /// <summary>Walks a path that was found, also when the agent was stopped. The path object may be used again at once.</summary>
    public void SetPath(NavPath found)
    {
        Follow(found);
        IsStopped = false;
    }

    /// <summary>Finds a way and takes it; a stopped agent walks when it goes on.</summary>
    public bool SetDestination(Vector3 target)
    {
        ResetPath();
        return CalculatePath(target, path) && Follow(path);
    }

    private bool Follow(NavPath found)
    {
        path.CopyFrom(found);
        next = Math.Min(1, path.Count - 1);
        return path.Exists;
    }

    public void ResetPath()
    {
        path.Clear();
        next = 0;
    }

    protected internal override void OnEnabled()
    {
        NavAgents.Active.Add(this);
        place = new(float.NaN);
    }

    protected internal override void OnDisabled()
    {
        NavAgents.Active.Remove(this);
        ResetPath();
    }

    private Vector3 OnMesh(NavMesh mesh, Vector3 at) =>
        mesh.Nearest(at, float.PositiveInfinity, areaMask, out var found) || mesh.Nearest(at, float.PositiveInfinity, -1, out found) ? found : at;

    internal void Walk(float seconds)
    {
        var at = Host.Position;
        if (at != place) at = Land(at);
        isWalking = path.Exists && !IsStopped && speed > 0;
        if (isWalking)
        {
            float way = MathF.Min(speed * seconds, RemainingDistance - stoppingDistance);
            isWalking = way > 0;
            var from = at;
            at = Advance(from, way);
            heading = at == from ? Vector3.Zero : Vector3.Normalize(at - from);
            heldUpFor = at == from ? heldUpFor + seconds : 0;
            if (isWalking) Face(at - from, seconds);
        }
        if (at != Host.Position) Host.Position = at;
        place = Host.Position;
    }

    /// <summary>Where it stands after somebody has put it there.</summary>
    private Vector3 Land(Vector3 at)
    {
        if (NavMesh.Current is not { } mesh) return at;
        at = OnMesh(mesh, at);
        bool isThrown = !float.IsNaN(place.X) && Vector3.DistanceSquared(Flat(at), Flat(place)) > 0.25f;
        if (isThrown) Redirect(at);
        return at;
    }

    /// <summary>Off its way, it looks for another one to the same goal.</summary>
    private void Redirect(Vector3 at)
    {
        if (path.Exists && NavMesh.Current is { } mesh && mesh.FindPath(at, path[path.Count - 1], areaMask, path)) next = 1;
    }

    /// <summary>Goes on along the path, or round whoever stands in the way.</summary>
    private Vector3 Advance(Vector3 from, float way)
    {
        var at = from;
        while (way > 0)
        {
            var leg = Flat(path[next] - at);
            float length = leg.Length();
            if (length > way)
            {
                at += leg * (way / length);
                break;
            }
            at += leg;
            way -= length;
            if (next == path.Count - 1) break;
            next++;
        }
        if (NavAgents.Barring(this, from, at) is not { } other) return at;
        at = GoRound(other, from, at - from);
        isWalking = at != from;
        // The corner ahead may lie behind a wall now, or under the other one's feet, where nobody ever reaches it.
        Redirect(at);
        return at;
    }

    /// <summary>The free step that turns least from the wanted one. Keeping to one side leads round a whole crowd.</summary>
    private Vector3 GoRound(NavAgent other, Vector3 from, Vector3 step)
    {
        // The other one stands on the goal: this is as near as the agent gets.
        if (Flat(path[path.Count - 1] - other.Host.Position).Length() < other.radius + radius / 2)
        {
            ResetPath();
            return from;
        }
        var right = new Vector3(step.Z, 0, -step.X);
        if (Clock.SceneTime - lastMet > KeepsSide) side = Vector3.Dot(other.Host.Position - from, right) > 0 ? -1 : 1;
        lastMet = Clock.SceneTime;
        for (int i = 1; i <= Detours; i++)
        {
            var (sin, cos) = MathF.SinCos(side * i * MathF.PI / Detours);
            var turned = step * cos + right * sin;
            if (NavAgents.Barring(this, from, from + turned) is not null) continue;
            var to = Slide(from, turned);
            if (Vector3.DistanceSquared(from, to) > turned.LengthSquared() / 2 && NavAgents.Barring(this, from, to) is null) return to;
            break;
        }
        // The ground ends on this side.
        side = -side;
        return from;
    }

    private void Face(Vector3 way, float seconds)
    {
        if (!turnsCharacter || Flat(way).LengthSquared() < 1e-10f) return;
        float yaw = Host.Angles.Y, wanted = MathF.Atan2(way.X, way.Z) * (180 / MathF.PI);
        Host.Angles = new(0, Smoothing.TowardsAngle(yaw, wanted, turnSpeed * seconds), 0);
    }

    internal void Push(Vector3 offset) => Host.Position = place = Slide(Host.Position, offset);
}
