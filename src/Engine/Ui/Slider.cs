namespace Engine;

using System.Numerics;

/// <summary>
/// A value between two others, shown by how far <see cref="fill"/> reaches and where <see cref="handle"/> stands, from left to right.
/// Its event hears changes by hand and by code. Most only show something; one that the player moves is interactable.
/// </summary>
[UiElement]
public class Slider : Component, IPointerDown, IDrag, ISometimesDeaf
{
    private float min, max = 1, value;
    private bool interactable;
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

    private void Show()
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

    private void Follow(PointerEvent e)
    {
        if (!Interactable || Host.Rect is not { Width: > 0 } rect || e.PointOn(Host) is not { } p) return;
        Value = min + Math.Clamp((p.X - rect.Min.X) / rect.Width, 0, 1) * (max - min);
    }
}
