namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>Turns the canvases that a camera shows into a <see cref="UiDrawList"/>.</summary>
public static class UiPainter
{
    static readonly List<Canvas> canvases = [];

    public static void Paint(Camera camera, UiDrawList into)
    {
        into.Clear();
        canvases.Clear();
        foreach (var canvas in Canvas.All)
            if (canvas.OwnsOrder && ReferenceEquals(canvas.Camera, camera)) canvases.Add(canvas);
        canvases.Sort(CanvasOrder.Compare);
        foreach (var canvas in canvases)
            Walk(canvas.Host, canvas, camera, into, 1, null);
    }

    static void Walk(SceneObject o, Canvas canvas, Camera camera, UiDrawList into, float alpha, UiClip? clip)
    {
        if (!o.Active || o.Rect is null) return;
        if (o != canvas.Host && o.Get<Canvas>() is { } inner && (inner.overridesSorting || !inner.IsEnabled)) return;
        if (o.Get<CanvasGroup>() is { } group) alpha = group.ignoresParents ? group.alpha : alpha * group.alpha;
        if (alpha <= 0) return;
        if (o.Get<Mask>() is not null) clip = ClipOf(o, camera, clip);
        if (clip is { Width: <= 0 } or { Height: <= 0 }) return;
        foreach (var c in o.components)
            if (c is Graphic { IsEnabled: true } graphic) Add(graphic, canvas, into, alpha, clip);
        foreach (var child in o.children) Walk(child, canvas, camera, into, alpha, clip);
    }

    static void Add(Graphic graphic, Canvas canvas, UiDrawList into, float alpha, UiClip? clip)
    {
        var mesh = CollectionsMarshal.AsSpan(graphic.Mesh.Vertices);
        if (mesh.Length == 0) return;
        var place = graphic.Host.ToWorld;
        var target = into.Add(mesh.Length, graphic.Texture, graphic.Material, clip, canvas.SortingLayer, canvas.Order);
        for (int i = 0; i < mesh.Length; i++)
        {
            ref var v = ref mesh[i];
            uint opacity = (uint)((v.Color >> 24) * MathF.Min(1, alpha) + 0.5f);
            target[i] = new UiDrawVertex
            {
                Position = Vector3.Transform(new(v.Position, 0), place), Uv = v.Uv, Extra = v.Extra, Color = v.Color & 0xFFFFFF | opacity << 24,
            };
        }
    }

    static UiClip ClipOf(SceneObject o, Camera camera, UiClip? outer)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        o.Rect!.GetCorners(corners);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var corner in corners)
        {
            var p = camera.WorldToScreen(corner);
            (min, max) = (Vector3.Min(min, p), Vector3.Max(max, p));
        }
        int left = (int)MathF.Round(min.X), bottom = (int)MathF.Round(min.Y), right = (int)MathF.Round(max.X), top = (int)MathF.Round(max.Y);
        if (outer is { } c)
        {
            (left, bottom) = (Math.Max(left, c.Left), Math.Max(bottom, c.Bottom));
            (right, top) = (Math.Min(right, c.Left + c.Width), Math.Min(top, c.Bottom + c.Height));
        }
        return new(left, bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }
}
