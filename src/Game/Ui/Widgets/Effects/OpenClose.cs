using Engine;
using GameUI;

/// <summary>What the opening and closing motions of list entries and dialogs share.</summary>
internal static class OpenClose
{
    /// <summary>Rises to 1.1 at 70 % of the time and settles back to 1.</summary>
    internal static readonly Curve Overshoot = new(new CurveKey(0, 0, 0, 1), new CurveKey(0.7f, 1.1f), new CurveKey(1, 1));

    /// <summary>A straight line from 0 to 1.</summary>
    internal static readonly Curve Fade = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1));

    /// <summary>Plays an animation from its start, or onwards from where its counterpart has brought the element.</summary>
    internal static void Play(Tween? tween, bool forward, bool fromStart)
    {
        if (!tween.Exists()) return;
        if (fromStart)
        {
            // The start of a direction is shown only after that direction was played last.
            tween.Play(forward);
            tween.ResetToBeginning();
        }
        tween.Play(forward);
    }

    internal static void Restart(params ReadOnlySpan<Tween?> tweens)
    {
        foreach (var tween in tweens)
        {
            if (!tween.Exists()) continue;
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }
}
