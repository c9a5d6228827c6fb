namespace Engine;

public enum TweenLoop { Once, Loop, PingPong }

/// <summary>
/// Moves one property from a start value to an end value. While switched on it runs; at the end it switches itself off and
/// raises <see cref="finish"/>.
/// </summary>
public abstract class Tween : Component
{
    // After a slow frame, such as one that built the screen, an opening would otherwise be over before anybody saw it.
    private const float LongestFirstStep = 1 / 30f;

    public float duration = 1;
    /// <summary>Seconds to wait each time it is switched on or put back to its beginning.</summary>
    public float delay;
    /// <summary>Progress over the share of the duration that has passed.</summary>
    public Curve curve = Straight;
    public TweenLoop loop;
    /// <summary>Tells tweens of one kind on one object apart.</summary>
    public int group;
    /// <summary>Runs on, whatever the game's time scale.</summary>
    public bool realTime = true;
    public readonly UiEvent finish = new();

    private static readonly Curve Straight = Curve.Linear();

    [State] private float waited;
    [State] private int lastFrame = -2;
    [State] private bool isFirstStep;

    /// <summary>Share of the way from start to end, before the curve. Setting it shows nothing by itself.</summary>
    [State] public float Factor { get; set; }

    /// <summary>The direction last played; forward before any play.</summary>
    [State] public bool IsForward { get; private set; } = true;

    /// <summary>Goes on towards the end value from where it is.</summary>
    public void PlayForward() => Play(forward: true);

    /// <summary>Goes on towards the start value from where it is.</summary>
    public void PlayReverse() => Play(forward: false);

    public void Play(bool forward)
    {
        IsForward = forward;
        IsEnabled = true;
    }

    /// <summary>Plays forward from the start value.</summary>
    public void Replay()
    {
        PlayForward();
        ResetToBeginning();
    }

    /// <summary>Jumps to where the direction last played began, and shows that value.</summary>
    public void ResetToBeginning()
    {
        waited = 0;
        Factor = IsForward ? 0 : 1;
        Sample(Factor, isFinished: false);
    }

    /// <summary>Shows the value at a share of the way.</summary>
    public void Sample(float factor, bool isFinished) => OnUpdate(curve.At(Math.Clamp(factor, 0, 1)), isFinished);

    /// <summary>Takes the place of all callbacks, also of those bound by the template. Null leaves none.</summary>
    public void SetOnFinished(Action? callback)
    {
        finish.bindings = null;
        finish.Set(callback);
    }

    public void AddOnFinished(Action callback) => finish.Add(callback);

    /// <summary>Plays an object's tween of a kind once from the start, with even progress; adds the tween when there is none.</summary>
    public static T Begin<T>(SceneObject o, float duration) where T : Tween, new()
    {
        T? tween = null;
        foreach (var c in o.components)
            if (c is T { group: 0 } found && found.Exists()) { tween = found; break; }
        tween ??= o.Add<T>();
        tween.duration = duration;
        tween.loop = TweenLoop.Once;
        tween.curve = Straight;
        tween.waited = 0;
        tween.Factor = 0;
        tween.Play(forward: true);
        return tween;
    }

    /// <param name="factor">Progress after the curve: exactly the curve's first and last value at the ends, beyond 0 to 1 where it overshoots.</param>
    protected abstract void OnUpdate(float factor, bool isFinished);

    public virtual void SetStartToCurrentValue() { }
    public virtual void SetEndToCurrentValue() { }

    protected internal override void OnFrame()
    {
        float passed = realTime ? Clock.RealDelta : Clock.Delta;
        if (lastFrame != Clock.Frame - 1)
        {
            waited = passed = 0;
            isFirstStep = true;
        }
        else if (isFirstStep)
        {
            passed = MathF.Min(passed, LongestFirstStep);
            isFirstStep = false;
        }
        lastFrame = Clock.Frame;

        if (waited < delay)
        {
            waited += passed;
            if (waited < delay) return;
            passed = waited - delay;
        }
        Advance(duration > 0 ? passed / duration : 1);
    }

    private void Advance(float share)
    {
        float next = IsForward ? Factor + share : Factor - share;
        if (loop == TweenLoop.Once && (IsForward ? next >= 1 : next <= 0))
        {
            Factor = IsForward ? 1 : 0;
            Sample(Factor, isFinished: true);
            // Off first: a callback may start the tween again.
            IsEnabled = false;
            finish.Invoke();
            return;
        }
        if (next is < 0 or > 1)
        {
            float whole = MathF.Floor(next);
            next -= whole;
            if (loop == TweenLoop.PingPong && (int)whole % 2 != 0)
            {
                next = 1 - next;
                IsForward = !IsForward;
            }
        }
        Factor = next;
        Sample(Factor, isFinished: false);
    }
}
