namespace Engine;

/// <summary>A value from 0 to 1 that never overshoots.</summary>
public abstract class TweenFade() : Tween<float>(1, Smoothing.Blend)
{
    public float alpha { get => value; set => this.value = value; }

    protected static T Begin<T>(SceneObject o, float duration, float alpha) where T : TweenFade, new()
    {
        var tween = Begin<T>(o, duration);
        tween.from = tween.value;
        tween.to = alpha;
        if (duration <= 0)
        {
            tween.Factor = 1;
            tween.Sample(1, isFinished: true);
            tween.IsEnabled = false;
        }
        return tween;
    }
}

/// <summary>Fades one text or picture: the one on the object, else the first below it.</summary>
public class TweenAlpha : TweenFade
{
    [State] private Graphic? graphic;

    private Graphic? Cached => graphic = graphic.IfExists() ?? Host.GetBelow<Graphic>(hiddenToo: true);

    public override float value
    {
        get => Cached?.Color.A ?? 1;
        set { if (Cached is { } g) g.Color = g.Color.WithAlpha(value); }
    }

    public static TweenAlpha Begin(SceneObject o, float duration, float alpha) => Begin<TweenAlpha>(o, duration, alpha);
}

/// <summary>Fades a whole element: its canvas group, else the first one below, else one that it adds.</summary>
public class TweenCanvasGroupAlpha : TweenFade
{
    [State] private CanvasGroup? mCanvasGroup;

    public CanvasGroup CachedCanvasGroup =>
        mCanvasGroup = mCanvasGroup.IfExists() ?? Host.GetBelow<CanvasGroup>(hiddenToo: true) ?? Host.Add<CanvasGroup>();

    public override float value { get => CachedCanvasGroup.alpha; set => CachedCanvasGroup.alpha = value; }

    public static TweenCanvasGroupAlpha Begin(SceneObject o, float duration, float alpha) => Begin<TweenCanvasGroupAlpha>(o, duration, alpha);
}

/// <summary>Unfolds an element in a row or column: the length that its neighbours make room for.</summary>
[UiElement]
public class TweenLayoutElement() : Tween<float>(0, Smoothing.Blend)
{
    public bool horizontal;

    public override float value
    {
        get => Host.Rect is not { } r ? 0 : horizontal ? r.Width : r.Height;
        set
        {
            if (Host.Rect is not { } r) return;
            if (horizontal) r.Width = value; else r.Height = value;
        }
    }

    /// <summary>Jumps to the start (true) or end size.</summary>
    public void ResetToRestart(bool resetToStart)
    {
        Factor = resetToStart ? 0 : 1;
        Sample(Factor, isFinished: false);
    }

    public void SetCurrentValueToStart() => value = from;
    public void SetCurrentValueToEnd() => value = to;
}
