namespace Engine;

using System.Numerics;

/// <summary>A beam or tether through some points.</summary>
public sealed class LineRenderer : FlatRenderer
{
    public Vector3[] points = new Vector3[2];
    /// <summary>The points are places in the world, not seen from the object.</summary>
    public bool inWorld;
    public float startWidth = 0.1f, endWidth = 0.1f;
    /// <summary>From the first point to the last.</summary>
    public Gradient? color;

    [State] private Ribbon.Point[] band = [];

    protected internal override void OnCreated() => castsShadow = false;

    public override (Vector3 centre, float radius) Bounds
    {
        get
        {
            float reach = 0;
            foreach (var p in points) reach = MathF.Max(reach, (inWorld ? Host.PointToLocal(p) : p).Length());
            return (Vector3.Zero, reach + MathF.Max(startWidth, endWidth));
        }
    }

    public override void Fill(FlatMesh mesh, Camera camera)
    {
        if (points.Length < 2) return;
        if (band.Length != points.Length) band = new Ribbon.Point[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            float share = i / (points.Length - 1f);
            band[i] = new(inWorld ? points[i] : Host.PointToWorld(points[i]), Smoothing.Between(startWidth, endWidth, share), share,
                color?.At(share) ?? Color.White);
        }
        Ribbon.Fill(mesh, camera, band);
    }
}
