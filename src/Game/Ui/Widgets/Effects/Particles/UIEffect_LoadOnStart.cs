using System.Numerics;
using Engine;

/// <summary>Puts an effect on an element, just above the canvas that holds it, and hides it with the element's group.</summary>
public class UIEffect_LoadOnStart : Component
{
    public SceneObject? effectTemplate;

    /// <summary>The effect, once it is there.</summary>
    public SceneObject? goEffect;
    public SceneObject? parent;

    /// <summary>Shows the effect at once, though its template is hidden.</summary>
    public bool isCheckActive;

    /// <summary>Hides the effect while the group can't be seen, and shows it otherwise whatever else says.</summary>
    public bool isCheckAlpha = true;
    public int addSortingOrder = 1;
    public CanvasGroup? widParent;
    [State] private bool isStarted;

    [State] public Canvas? panel { get; private set; }

    protected override void OnStarted()
    {
        isStarted = true;
        parent ??= Host;
        widParent ??= parent.GetAbove<CanvasGroup>();
        panel = parent.GetAbove<Canvas>();
        if (goEffect.Exists() || effectTemplate is null) return;
        goEffect = Place(effectTemplate, parent);
        if (panel is not null) SetCanvas(panel);
        if (isCheckActive) goEffect.Active = true;
    }

    protected override void OnEnabled()
    {
        if (isStarted) UpdateCanvas(parent!.GetAbove<Canvas>());
    }

    protected override void OnFrame()
    {
        if (isCheckAlpha && widParent.Exists() && goEffect.Exists()) goEffect.Active = widParent.alpha != 0;
    }

    public void SetCanvas(Canvas canvas)
    {
        panel = canvas;
        if (goEffect.Exists()) Sort(goEffect, canvas, addSortingOrder);
    }

    public void UpdateCanvas(Canvas? canvas)
    {
        if (canvas.Exists() && canvas != panel) SetCanvas(canvas);
    }

    internal static SceneObject Place(SceneObject template, SceneObject parent)
    {
        var effect = Templates.Copy(template);
        effect.LocalScale = Vector3.One;
        effect.LocalPosition = Vector3.Zero;
        effect.LocalRotation = Quaternion.Identity;
        effect.SetParent(parent, keepWorld: false);
        return effect;
    }

    /// <summary>Draws an effect right above a canvas.</summary>
    internal static void Sort(SceneObject effect, Canvas canvas, int above)
    {
        effect.SetLayerBelow(canvas.Host.Layer);
        foreach (var renderer in effect.AllBelow<Renderer>(hiddenToo: true))
        {
            renderer.sortingLayer = canvas.SortingLayer;
            renderer.sortingOrder = canvas.Order + above;
        }
    }
}

/// <summary>A highlight as large as its button. It waits until the dialog has opened.</summary>
public class UIEffect_Button_Load : UIEffect_LoadOnStart
{
    public SceneObject widButton;
    [Own] public UIEffectDialog? uiEffect;

    /// <summary>The dialog is about to open.</summary>
    public bool isOn;
    public int renderDepth = 3000;

    protected override void OnStarted()
    {
        base.OnStarted();
        goEffect?.Get<UIEffect_Button_Set>()?.SetPos(widButton.Rect!.Size / 2, renderDepth);
        if (isOn) OnUIEffectPlay(true);
        else if (uiEffect.Exists()) OnUIEffectPlay(uiEffect.IsPlaying);
    }

    protected override void OnEnabled()
    {
        if (!uiEffect.Exists()) return;
        uiEffect.onPlay += OnUIEffectPlay;
        // Shown together with its dialog, which has begun to open by now.
        OnUIEffectPlay(uiEffect.IsPlaying);
    }

    protected override void OnDisabled()
    {
        if (uiEffect.Exists()) uiEffect.onPlay -= OnUIEffectPlay;
    }

    public void OnUIEffectPlay(bool isPlay) => goEffect.SetShown(!isPlay);
}
