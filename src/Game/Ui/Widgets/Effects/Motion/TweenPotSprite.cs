using Engine;

/// <summary>Fades a <see cref="PotSprite"/>: the one on the object, else the first below it.</summary>
public class TweenPotSprite : TweenFade
{
    /// <summary>Switches the picture off while it can't be seen.</summary>
    public bool AutoDisableByAlpha = true;

    [State] private PotSprite? mPotSprite;

    public PotSprite? CachedPotSprite => mPotSprite = mPotSprite.IfExists() ?? Host.GetBelow<PotSprite>(hiddenToo: true);

    public override float value
    {
        get => CachedPotSprite?.color.A ?? 1;
        set
        {
            if (CachedPotSprite is not { } sprite) return;
            sprite.color = sprite.color.WithAlpha(value);
            if (AutoDisableByAlpha) sprite.IsEnabled = value > 0;
        }
    }

    public static TweenPotSprite Begin(SceneObject o, float duration, float alpha) => Begin<TweenPotSprite>(o, duration, alpha);
}
