using Engine;

/// <summary>Plays its tweens whenever it appears and puts its element away when it is hidden.</summary>
[UiElement]
public class UIEffectAutoPlay : Component
{
    public Tween[] tweeners = [];

    protected override void OnEnabled() => OpenClose.Restart(tweeners);
    protected override void OnDisabled() => Finish();

    public void Finish()
    {
        foreach (var tween in tweeners)
        {
            if (!tween.Exists()) continue;
            tween.ResetToBeginning();
            tween.IsEnabled = false;
        }
        OnFinish();
    }

    /// <summary>For a tween's end in a template.</summary>
    public void OnFinish() => Host.Active = false;
}
