namespace Desktop.Drawing;

using Engine;

/// <summary>One thing that a camera draws: a run of flat triangles, or a solid renderer.</summary>
internal struct DrawItem
{
    public int Layer, Order, Queue, Sequence;

    /// <summary>How far ahead of the camera; what shines through is drawn from the back.</summary>
    public float Distance;

    /// <summary>Null for flat triangles.</summary>
    public Renderer? Solid;

    public bool IsInterface;

    /// <summary>With <see cref="UiBatch.First"/> counted in the whole stream.</summary>
    public UiBatch Flat;

    public const int Blended = 3000;

    /// <summary>By layer and order; within one the interface first, so that an effect on a panel is seen; then by queue.</summary>
    public static int Compare(DrawItem a, DrawItem b)
    {
        if (a.Layer != b.Layer) return a.Layer.CompareTo(b.Layer);
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        if (a.IsInterface != b.IsInterface) return a.IsInterface ? -1 : 1;
        if (a.Queue != b.Queue) return a.Queue.CompareTo(b.Queue);
        if (a.Queue >= Blended && a.Distance != b.Distance) return b.Distance.CompareTo(a.Distance);
        return a.Sequence.CompareTo(b.Sequence);
    }
}
