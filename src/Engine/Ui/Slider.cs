namespace Engine;

using System.Numerics;

/// <summary>
/// A value between two others, shown by how far <see cref="fill"/> reaches and where <see cref="handle"/> stands, from left to right.
/// Its event hears changes by hand and by code. Most only show something; one that the player moves is interactable.
/// </summary>
[UiElement]
public class Slider : Component, IPointerDown, IDrag, ISometimesDeaf
{
    float min, max = 1, value;
    bool interactable;
    public SceneObject? fill;
    public SceneObject? handle;
    public readonly UiEvent<float> change = new();

    public float Min { get => min; set { min = value; Value = this.value; Show(); } }
    public float Max { get => max; set { max = value; Value = this.value; Show(); } }
    public bool Interactable { get => interactable && !Button.IsBlocked(Host); set => interactable = value; }

    public float Value
    {
        get => value;
        set
        {
            value = float.IsNaN(value) ? min : Math.Clamp(value, min, MathF.Max(min, max));
            if (this.value == value) return;
            this.value = value;
            Show();
            change.Invoke(value);
        }
    }

    bool ISometimesDeaf.IsDeaf => !interactable;

    /// <summary>The value as a share of its range.</summary>
    public float Share => max > min ? (value - min) / (max - min) : 0;

    protected internal override void OnCreated()
    {
        value = Math.Clamp(value, min, MathF.Max(min, max));
        Show();
    }

    void Show()
    {
        float share = Share;
        if (fill.Exists() && fill.Rect is { } bar)
        {
            if (fill.Get<Image>() is { Kind: ImageKind.Filled } image) image.FillAmount = share;
            else bar.AnchorMax = new(share, bar.AnchorMax.Y);
            fill.Active = share > 0;
        }
        if (handle.Exists() && handle.Rect is { } knob)
        {
            knob.AnchorMin = new(share, knob.AnchorMin.Y);
            knob.AnchorMax = new(share, knob.AnchorMax.Y);
        }
    }

    public void OnPointerDown(PointerEvent e) => Follow(e);
    public void OnDrag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        if (!Interactable || e.Camera is not { } camera || Host.Rect is not { Width: > 0 } rect) return;
        var p = Host.PointToLocal(camera.ScreenToWorld(new(e.Position, camera.orthographic ? 0 : camera.near)));
        Value = min + Math.Clamp((p.X - rect.Min.X) / rect.Width, 0, 1) * (max - min);
    }
}

/// <summary>Shows how much of a scrolled content is seen, and where; dragging it scrolls. Upright unless told otherwise, 1 at the top.</summary>
[UiElement]
public class ScrollBar : Component, IPointerDown, IDrag
{
    public bool isHorizontal;
    public SceneObject? handle;
    public readonly UiEvent<float> change = new();
    float value = 1;
    [State] float share = 0.2f;

    public float Value
    {
        get => value;
        set
        {
            if (this.value == value) return;
            this.value = value;
            Show();
            change.Invoke(value);
        }
    }

    protected internal override void OnCreated() => Show();

    internal void Follow(float position, float visibleShare)
    {
        if (value == position && share == visibleShare) return;
        (value, share) = (position, visibleShare);
        Show();
    }

    void Show()
    {
        if (!handle.Exists() || handle.Rect is not { } rect) return;
        handle.Active = share < 0.999f;
        float length = Math.Clamp(share, 0.08f, 1), from = Math.Clamp(value, 0, 1) * (1 - length);
        (rect.AnchorMin, rect.AnchorMax) = isHorizontal
            ? (new Vector2(from, 0), new Vector2(from + length, 1))
            : (new Vector2(0, from), new Vector2(1, from + length));
        rect.AnchoredPosition = rect.SizeOffset = Vector2.Zero;
    }

    public void OnPointerDown(PointerEvent e) => Move(e);
    public void OnDrag(PointerEvent e) => Move(e);

    void Move(PointerEvent e)
    {
        if (e.Camera is not { } camera || Host.Rect is not { } rect) return;
        var p = Host.PointToLocal(camera.ScreenToWorld(new(e.Position, camera.orthographic ? 0 : camera.near)));
        float at = isHorizontal ? (p.X - rect.Min.X) / rect.Width : (p.Y - rect.Min.Y) / rect.Height, length = Math.Clamp(share, 0.08f, 1);
        Value = length >= 1 ? value : Math.Clamp((at - length / 2) / (1 - length), 0, 1);
    }
}
