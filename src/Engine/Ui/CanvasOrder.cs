namespace Engine;

/// <summary>Which of two canvases is drawn first: by layer, order, then place in the tree.</summary>
internal static class CanvasOrder
{
    internal static int Compare(Canvas a, Canvas b)
    {
        if (ReferenceEquals(a, b)) return 0;
        int byLayer = a.SortingLayer.CompareTo(b.SortingLayer);
        if (byLayer != 0) return byLayer;
        int byOrder = a.Order.CompareTo(b.Order);
        return byOrder != 0 ? byOrder : ByPlace(a, b);
    }

    internal static int ByPlace(Canvas a, Canvas b) => ReferenceEquals(a, b) ? 0 : ComparePlace(a.Host, b.Host);

    private static int ComparePlace(SceneObject a, SceneObject b)
    {
        int depthA = a.Depth, depthB = b.Depth;
        SceneObject x = a, y = b;
        for (int d = depthA; d > depthB; d--) x = x.Parent!;
        for (int d = depthB; d > depthA; d--) y = y.Parent!;
        // One stands inside the other: the inner one is drawn later.
        if (x == y) return depthA.CompareTo(depthB);
        while (x.Parent != y.Parent)
        {
            x = x.Parent!;
            y = y.Parent!;
        }
        return x.SiblingIndex.CompareTo(y.SiblingIndex);
    }
}
