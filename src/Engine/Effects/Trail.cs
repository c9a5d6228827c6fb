namespace Engine;

using System.Numerics;

/// <summary>A band that its object leaves behind: the way of a blade, a missile, smoke.</summary>
public sealed class Trail : FlatRenderer
{
    private const int MostPoints = 64;

    /// <summary>Seconds that a point stays; 0 drops all.</summary>
    public float time = 0.5f;
    /// <summary>At the object, and where the band ends.</summary>
    public float startWidth = 0.3f, endWidth;
    /// <summary>From the object to the end of the band.</summary>
    public Gradient? color;
    /// <summary>The least way between two points.</summary>
    public float spacing = 0.05f;
    /// <summary>Off, no new points are added; the old ones fade.</summary>
    public bool emits = true;

    /// <summary>Holds the oldest point at this object, so that the band spans from there.</summary>
    [State] public SceneObject? Pinned { get; set; }

    [State] private readonly (Vector3 at, float age)[] points = new (Vector3, float)[MostPoints];
    [State] private int first, count;
    [State] private readonly Ribbon.Point[] band = new Ribbon.Point[MostPoints + 1];

    /// <summary>Points that are there now, without the moving end.</summary>
    public int Count => count;

    public void Clear() => count = 0;

    /// <summary>Drops all points and says whether new ones come.</summary>
    public void Clear(bool emits)
    {
        count = 0;
        this.emits = emits;
    }

    private ref (Vector3 at, float age) this[int i] => ref points[(first + i) % MostPoints];

    protected internal override void OnCreated() => castsShadow = false;

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected internal override void OnLateFrame()
    {
        for (int i = 0; i < count; i++) this[i].age += Clock.Delta;
        if (Pinned.Exists() && count > 0)
        {
            while (count > 1 && this[1].age >= time) Drop();
            this[0] = (Pinned.Position, 0);
        }
        while (count > 0 && this[0].age >= time) Drop();
        if (!emits || time <= 0) return;
        var at = Host.Position;
        if (count > 0 && Vector3.DistanceSquared(this[count - 1].at, at) < spacing * spacing) return;
        if (count == MostPoints) Drop();
        count++;
        this[count - 1] = (at, 0);
    }

    private void Drop()
    {
        first = (first + 1) % MostPoints;
        count--;
    }

    public override (Vector3 centre, float radius) Bounds
    {
        get
        {
            float reach = 0;
            for (int i = 0; i < count; i++) reach = MathF.Max(reach, Host.PointToLocal(this[i].at).Length());
            return (Vector3.Zero, reach + startWidth);
        }
    }

    public override void Fill(FlatMesh mesh, Camera camera)
    {
        if (count == 0) return;
        int used = 0;
        if (emits) band[used++] = Make(Host.Position, 0);
        for (int i = count - 1; i >= 0; i--) band[used++] = Make(this[i].at, Pinned.Exists() ? 1 - i / MathF.Max(1, count - 1) : this[i].age / time);
        Ribbon.Fill(mesh, camera, band.AsSpan(0, used));

        Ribbon.Point Make(Vector3 at, float share) => new(at, Smoothing.Blend(startWidth, endWidth, share), share, color?.At(share) ?? Color.White);
    }
}
