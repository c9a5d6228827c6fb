using System.Collections;
using Engine;

/// <summary>Starts several tweens together.</summary>
public class TweensContral : Component
{
    public List<Tween> Tweeners = [];

    protected override void OnCreated()
    {
        foreach (var tween in Tweeners) tween.IsEnabled = false;
    }

    /// <param name="fromStart">Also those that wait for a call of their own.</param>
    /// <param name="forward">The tweens always play forward.</param>
    public void PlayForward(bool fromStart, bool forward, float delay, bool realTime)
    {
        if (delay <= 0) Play(fromStart);
        else this.StartRoutine(PlayLater(fromStart, realTime ? Wait.RealSeconds(delay) : Wait.Seconds(delay)));
    }

    private IEnumerator PlayLater(bool fromStart, Wait wait)
    {
        yield return wait;
        Play(fromStart);
    }

    private void Play(bool fromStart)
    {
        foreach (var tween in Tweeners)
        {
            tween.IsEnabled = true;
            if (!fromStart && tween.IsDelayed()) continue;
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }
}
