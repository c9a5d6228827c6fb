namespace Engine;

/// <summary>
/// Something to press. On a button sprite it shows by itself that it is pressed or can't be: by the sprite's "-pressed" variant and
/// lower children, or a little smaller when the button is small or round, and by the disabled sprite of its family.
/// </summary>
[UiElement]
public class Button : Component, IPointerClick, IPointerDown, IPointerUp
{
    private const float PressTime = 0.08f, ReleaseTime = 0.12f, PressedScale = 0.95f, PressedDrop = 4;

    public readonly UiEvent click = new();
    /// <summary>A double click presses it once, since a press spends or sends something at once.</summary>
    public bool once;
    private bool interactable = true;
    [State] private bool isPressed, shrinks, looksDisabled;
    [State] private double changedAt = double.NegativeInfinity;
    [State] private Sprite? normal, other;

    public bool Interactable
    {
        get => interactable && !IsBlocked(Host);
        set
        {
            interactable = value;
            if (Host is { IsLive: true }) ShowState();
        }
    }

    internal static bool IsBlocked(SceneObject o)
    {
        for (SceneObject? at = o; at is not null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { IsEnabled: true } group)
            {
                if (!group.interactable) return true;
                if (group.ignoresParents) return false;
            }
        return false;
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Interactable) click.Invoke();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (!Interactable || SpriteName is not { } name) return;
        isPressed = true;
        changedAt = Clock.RealTime;
        var pressed = Sprites.Find(name + "-pressed");
        shrinks = pressed is null || name.StartsWith("btn-small") || name.StartsWith("btn-round");
        Swap(pressed);
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => Release();

    private void Release()
    {
        if (!isPressed) return;
        isPressed = false;
        changedAt = Clock.RealTime;
        Swap(null);
    }

    protected internal override void OnEnabled() => ShowState();
    protected internal override void OnDisabled() => Release();

    private void ShowState()
    {
        if (looksDisabled == !interactable) return;
        Release();
        if (SpriteName is not { } name) return;
        looksDisabled = !interactable;
        Swap(interactable ? null
            : Sprites.Find(name.StartsWith("btn-small") ? "btn-small-disabled" : name.StartsWith("btn-round") ? "btn-round-disabled" : "btn-disabled"));
        foreach (var text in Host.AllBelow<Text>(hiddenToo: true)) text.IsDull = !interactable;
    }

    /// <summary>The name of the button sprite it stands on; null when it has none.</summary>
    private string? SpriteName => Host.Get<Image>()?.Sprite?.Name is { } name && name.StartsWith("btn-") ? name : null;

    /// <summary>Shows another sprite for a while; one that the game has set meanwhile stays.</summary>
    private void Swap(Sprite? sprite)
    {
        if (Host.Get<Image>() is not { } image) return;
        if (other is not null && ReferenceEquals(image.Sprite, other)) image.Sprite = normal;
        other = sprite;
        if (sprite is null) return;
        normal = image.Sprite;
        image.Sprite = sprite;
    }

    /// <summary>How far it is pressed, from 0 to 1.</summary>
    private float Depth
    {
        get
        {
            float t = (float)Math.Clamp((Clock.RealTime - changedAt) / (isPressed ? PressTime : ReleaseTime), 0, 1);
            float eased = 1 - (1 - t) * (1 - t);
            return isPressed ? eased : 1 - eased;
        }
    }

    internal bool IsMoved => isPressed || Clock.RealTime - changedAt < ReleaseTime;
    internal float PressScale => shrinks ? 1 - (1 - PressedScale) * Depth : 1;
    internal float PressDrop => shrinks ? 0 : PressedDrop * Depth;
}
