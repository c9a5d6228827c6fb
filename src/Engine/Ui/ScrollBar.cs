/*
 * Keeps a scroll position and the seen share of the content, and turns both into the handle's
 * anchors. A press or drag sets Value, which raises change; ScrollView then moves its content and
 * reports back through Follow.
 */
namespace Engine;

using System.Numerics;

/// <summary>Shows how much of a scrolled content is seen, and where; dragging it scrolls. Upright unless told otherwise, 1 at the top.</summary>
[UiElement]
public class ScrollBar : Component, IPointerDown, IDrag
{
    public bool isHorizontal;
    public SceneObject? handle;
    public readonly UiEvent<float> change = new();
    private float value = 1;
    [State] private float share = 0.2f;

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

    /// <summary>
    /// Doesn't raise change: the view's listener would set Position, which zeroes its velocity and
    /// ends a glide.
    /// </summary>
    internal void Follow(float position, float visibleShare)
    {
        if (value == position && share == visibleShare) return;
        value = position;
        share = visibleShare;
        Show();
    }

    private void Show()
    {
        if (!handle.Exists() || handle.Rect is not { } rect) return;
        handle.Active = share < 0.999f;
        // The value runs over the track the handle leaves free: share 0.2 and value 0.5 give
        // anchors 0.4 to 0.6.
        float length = Math.Clamp(share, 0.08f, 1), from = Math.Clamp(value, 0, 1) * (1 - length);
        (rect.AnchorMin, rect.AnchorMax) = isHorizontal
            ? (new Vector2(from, 0), new Vector2(from + length, 1))
            : (new Vector2(0, from), new Vector2(1, from + length));
        rect.AnchoredPosition = rect.SizeOffset = Vector2.Zero;
    }

    public void OnPointerDown(PointerEvent e) => Move(e);
    public void OnDrag(PointerEvent e) => Move(e);

    private void Move(PointerEvent e)
    {
        if (Host.Rect is not { } rect || e.PointOn(Host) is not { } p) return;
        float at = isHorizontal ? (p.X - rect.Min.X) / rect.Width : (p.Y - rect.Min.Y) / rect.Height, length = Math.Clamp(share, 0.08f, 1);
        // Centres the handle on the pointer: at 0.3 with length 0.2 gives 0.2 / 0.8 = 0.25. A
        // full-length handle would divide by zero, so the value stays.
        Value = length >= 1 ? value : Math.Clamp((at - length / 2) / (1 - length), 0, 1);
    }
}
