using System.Numerics;
using Engine;

/// <summary>Carried by highlights: fits their lights to a button and hides them while the dialog opens or closes.</summary>
public class UIEffect_Button_Set : Component
{
    /// <summary>The nearest one above when left out.</summary>
    public UIEffectDialog? effect;
    public MoveByPolygon[] moves = [];
    public Trail[] trails = [];
    public Particles[] particles = [];

    protected override void OnEnabled()
    {
        // By then the highlight hangs where it belongs.
        this.Delay(CheckParent, 0.01f);
        foreach (var trail in trails) trail.emits = true;
    }

    protected override void OnDisabled()
    {
        this.CancelDelay(nameof(CheckParent));
        foreach (var trail in trails) trail.emits = false;
        if (effect.Exists()) effect.onPlay -= SetEffect;
    }

    public void CheckParent()
    {
        effect ??= this.GetAbove<UIEffectDialog>();
        if (!effect.Exists()) return;
        effect.onPlay -= SetEffect;
        effect.onPlay += SetEffect;
        SetEffect(effect.IsPlaying);
    }

    public void SetEffect(bool isEffectPlaying) => Host.Active = !isEffectPlaying;

    /// <param name="size">Half of the button.</param>
    /// <param name="renderDepth">Place in the drawing order.</param>
    public void SetPos(Vector2 size, int renderDepth)
    {
        foreach (var mover in moves) Fit(mover, size);
        foreach (var renderer in trails.Concat<Renderer>(particles)) renderer.Material.Queue = renderDepth;
    }

    /// <summary>Moves each corner of a way outwards or inwards to the corner of a frame on its side.</summary>
    internal static void Fit(MoveByPolygon mover, Vector2 size)
    {
        for (int i = 0; i < mover.Polygon.Length; i++)
        {
            var corner = mover.Polygon[i];
            mover.Polygon[i] = new(corner.X > 0 ? size.X : -size.X, corner.Y > 0 ? size.Y : -size.Y, 0);
        }
    }
}

/// <summary>Two lights that chase each other round a frame.</summary>
[UiElement]
public class UIEffect_ButtonLight : Component
{
    public MoveByPolygon topLeft, bottomRight;

    /// <summary>Whatever the lights were hung into, unless the template names an element.</summary>
    public SceneObject? target;

    // Not earlier: only now do the lights hang in their element.
    protected override void OnStarted()
    {
        if ((target ?? Host.Parent)?.Rect is not { Min: var min, Max: var max }) return;
        Vector3[] corners = [new(min.X, max.Y, 0), new(max, 0), new(max.X, min.Y, 0), new(min, 0)];
        for (int i = 0; i < 4; i++)
        {
            topLeft.Polygon[i] = corners[i];
            bottomRight.Polygon[i] = corners[(i + 2) % 4];
        }
    }
}
