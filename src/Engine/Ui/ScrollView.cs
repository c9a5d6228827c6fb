namespace Engine;

using System.Numerics;

public enum Overscroll
{
    /// <summary>Gives way beyond the ends and springs back.</summary>
    Elastic,
    Clamped,
}

/// <summary>
/// A window onto something larger: its first child, or what code makes its <see cref="Content"/>. Code may move the content at any
/// time; the ends hold again from the next frame.
/// </summary>
[UiElement]
public class ScrollView : Component, IDragBegin, IDrag, IDragEnd, IWheel
{
    /// <summary>Seconds in which a spring back is mostly done, and the share of speed that is left after a second.</summary>
    private const float SpringTime = 0.1f, SpeedLeft = 0.135f;
    private const float WheelStep = 120;

    public bool horizontal;
    public bool vertical = true;
    public bool inertia = true;
    public Overscroll overscroll;
    public ScrollBar? horizontalBar;
    public ScrollBar? verticalBar;

    /// <summary>Raised when the content has moved, by hand or by code, with <see cref="Position"/>.</summary>
    public readonly UiEvent<Vector2> change = new();

    [State] private Vector2 velocity, lastPlace, pressPoint, pressPlace;
    [State] private bool isDragged;
    [State] private SceneObject? content;

    public SceneObject? Content { get => content.Exists() ? content : Host.Children.Count > 0 ? Host.Children[0] : null; set => content = value; }

    /// <summary>Design pixels a second.</summary>
    public Vector2 Velocity { get => velocity; set => velocity = value; }
    public bool IsDragged => isDragged;

    protected internal override void OnCreated()
    {
        if (Host.Get<Mask>() is null) Host.Add<Mask>();
        // The gaps between the rows can be dragged too.
        if (Host.Get<Graphic>() is null) Host.Add<TouchArea>();
        horizontalBar?.change.Add(v => Position = new(v, Position.Y));
        verticalBar?.change.Add(v => Position = new(Position.X, v));
    }

    protected internal override void OnEnabled()
    {
        if (Content?.Rect is { } rect) lastPlace = rect.AnchoredPosition;
    }

    protected internal override void OnDisabled()
    {
        velocity = Vector2.Zero;
        isDragged = false;
    }

    /// <summary>Ends a glide where it is.</summary>
    public void Stop() => velocity = Vector2.Zero;

    /// <summary>The window and the content in the window's own space. A content that is smaller counts as large as the window.</summary>
    private bool Measure(out Vector2 viewMin, out Vector2 viewMax, out Vector2 min, out Vector2 max)
    {
        viewMin = viewMax = min = max = default;
        if (Content is not { Rect: { } inner } at || Host.Rect is not { } view) return false;
        viewMin = view.Min;
        viewMax = view.Max;
        var place = new Vector2(at.LocalPosition.X, at.LocalPosition.Y);
        var scale = new Vector2(at.LocalScale.X, at.LocalScale.Y);
        min = place + inner.Min * scale;
        max = place + inner.Max * scale;
        var missing = Vector2.Max(Vector2.Zero, viewMax - viewMin - (max - min));
        min -= missing * inner.Pivot;
        max += missing * (Vector2.One - inner.Pivot);
        return true;
    }

    /// <summary>
    /// The place as shares of the way, 0 at the left and lower end, 1 at the right and upper end. Beyond 0 to 1 the content
    /// has left its ends; that can be set too.
    /// </summary>
    public Vector2 Position
    {
        get
        {
            if (!Measure(out var viewMin, out var viewMax, out var min, out var max)) return new(0, 1);
            var way = max - min - (viewMax - viewMin);
            return new(way.X > 0.01f ? (viewMin.X - min.X) / way.X : 0, way.Y > 0.01f ? (viewMin.Y - min.Y) / way.Y : 1);
        }
        set
        {
            if (!Measure(out var viewMin, out var viewMax, out var min, out var max)) return;
            var way = max - min - (viewMax - viewMin);
            var move = viewMin - value * way - min;
            Move(new(way.X > 0.01f ? move.X : 0, way.Y > 0.01f ? move.Y : 0));
            velocity = Vector2.Zero;
        }
    }

    private void Move(Vector2 by)
    {
        if (by != Vector2.Zero) Content!.Rect!.AnchoredPosition += by;
    }

    /// <summary>How far the content has to move to be within its ends, if it first moved by something.</summary>
    private Vector2 WayBack(Vector2 after)
    {
        if (!Measure(out var viewMin, out var viewMax, out var min, out var max)) return default;
        min += after;
        max += after;
        var back = Vector2.Zero;
        if (horizontal) back.X = min.X > viewMin.X + 0.01f ? viewMin.X - min.X : max.X < viewMax.X - 0.01f ? viewMax.X - max.X : 0;
        // A list hangs from its upper end.
        if (vertical) back.Y = max.Y < viewMax.Y - 0.01f ? viewMax.Y - max.Y : min.Y > viewMin.Y + 0.01f ? viewMin.Y - min.Y : 0;
        return back;
    }

    /// <summary>Whether a move in this direction is along a way that it scrolls.</summary>
    internal bool Wants(Vector2 direction) =>
        MathF.Abs(direction.X) > MathF.Abs(direction.Y) ? horizontal : vertical || horizontal && direction.X == 0 && !HasOuter;

    private bool HasOuter => Host.Parent?.GetAbove<ScrollView>() is not null;

    public virtual void OnDragBegin(PointerEvent e)
    {
        if (Content?.Rect is not { } rect) return;
        isDragged = true;
        pressPoint = e.PointOn(Host) ?? default;
        pressPlace = rect.AnchoredPosition;
        velocity = Vector2.Zero;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!isDragged || Content?.Rect is not { } rect) return;
        var way = (e.PointOn(Host) ?? default) - pressPoint;
        var move = pressPlace + new Vector2(horizontal ? way.X : 0, vertical ? way.Y : 0) - rect.AnchoredPosition;
        var back = WayBack(move);
        move += back;
        if (overscroll == Overscroll.Elastic)
        {
            var size = Host.Rect!.Size;
            move -= new Vector2(Give(back.X, size.X), Give(back.Y, size.Y));
        }
        Move(move);
    }

    /// <summary>The further it is pulled, the less it gives way.</summary>
    private static float Give(float pull, float size) => size <= 0 ? 0 : MathF.Sign(pull) * (1 - 1 / (MathF.Abs(pull) * 0.55f / size + 1)) * size;

    public virtual void OnDragEnd(PointerEvent e) => isDragged = false;

    public virtual void OnWheel(PointerEvent e)
    {
        var step = e.Wheel * WheelStep;
        var move = vertical ? new Vector2(horizontal ? -step.X : 0, -step.Y) : new Vector2(step.X != 0 ? -step.X : step.Y, 0);
        Move(move + WayBack(move));
        velocity = Vector2.Zero;
    }

    protected internal override void OnLateFrame()
    {
        if (Content?.Rect is not { } rect) return;
        float dt = Clock.RealDelta;
        if (dt <= 0) return;
        if (!isDragged) Glide(dt);
        else if (inertia) velocity = Vector2.Lerp(velocity, (rect.AnchoredPosition - lastPlace) / dt, MathF.Min(1, dt * 10));
        if (rect.AnchoredPosition != lastPlace)
        {
            lastPlace = rect.AnchoredPosition;
            change.Invoke(Position);
        }
        if (horizontalBar is null && verticalBar is null || !Measure(out var viewMin, out var viewMax, out var min, out var max)) return;
        var share = (viewMax - viewMin) / Vector2.Max(max - min, Vector2.One);
        horizontalBar?.Follow(Position.X, share.X);
        verticalBar?.Follow(Position.Y, share.Y);
    }

    private void Glide(float dt)
    {
        var back = WayBack(default);
        if (back == Vector2.Zero && velocity == Vector2.Zero) return;
        Slow(dt);
        if (overscroll == Overscroll.Clamped)
        {
            var move = velocity * dt;
            Move(move + WayBack(move));
            return;
        }
        var step = new Vector2(back.X != 0 ? Spring(back.X, ref velocity.X, dt) : velocity.X * dt,
            back.Y != 0 ? Spring(back.Y, ref velocity.Y, dt) : velocity.Y * dt);
        Move(step);
    }

    private void Slow(float dt)
    {
        velocity = inertia ? velocity * MathF.Pow(SpeedLeft, dt) : Vector2.Zero;
        // A crawl at the end only looks like an error.
        if (MathF.Abs(velocity.X) < 20) velocity.X = 0;
        if (MathF.Abs(velocity.Y) < 20) velocity.Y = 0;
    }

    /// <summary>One step of a critically damped spring towards a point some way off.</summary>
    private static float Spring(float way, ref float speed, float dt)
    {
        if (MathF.Abs(way) < 0.5f && MathF.Abs(speed) < 30)
        {
            speed = 0;
            return way;
        }
        float omega = 2 / SpringTime, x = omega * dt, decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float temp = (speed - omega * way) * dt;
        speed = (speed - omega * temp) * decay;
        return way + (-way + temp) * decay;
    }
}
