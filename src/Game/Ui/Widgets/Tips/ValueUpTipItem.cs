namespace GameUI;

using Engine;

/// <summary>One line of what a hero has gained, rising after the one before it. It goes when its animation ends or its page closes.</summary>
[UiElement]
public class ValueUpTipItem : Component
{
    private const float Later = 0.2f;

    public Text labTip;
    [Own] public TweenCanvasGroupAlpha tweAlpha;
    [Own] public TweenPosition twePosition;
    [Own] public TweenScale tweScale;

    /// <summary>Seconds between two lines.</summary>
    public float oneTime = 0.5f;

    /// <param name="_index">0 for the first line.</param>
    public void SetItemData(string _text, int _index)
    {
        labTip.Value = _text;
        Begin(tweAlpha, oneTime * _index + Later);
        Begin(twePosition, oneTime * _index);
        Begin(tweScale, oneTime * _index + Later);
    }

    private static void Begin(Tween tween, float delay)
    {
        tween.delay = delay;
        tween.IsEnabled = true;
    }

    public void OnFinish() => Host.Destroy();
    protected override void OnDisabled() => Host.Destroy();
}
