/*
 * Multiplies the picture by a colour, and lets a holder switch that on and off. StartAnim resets
 * the timer and enables both components through StartBackGroundColor; OnFrame then writes the
 * gradient's colour until the time is up. Holder and effect are switched together, so no frames
 * are counted while the tint is off.
 */
using Engine;

/// <summary>Tints the picture.</summary>
public class BrsScreenColorMulti : ScreenEffect
{
    public static BrsScreenColorMulti? instance => Newest.Of<BrsScreenColorMulti>();

    public Color color = Color.White;

    protected override string Shader => "multiply";

    protected override void SetValues(Material material) => material.Color = color;
}

/// <summary>Switches the tint on for a while, in the middle colour of a gradient.</summary>
public class BrsScreenColorMultiHolder : Component
{
    public static BrsScreenColorMultiHolder ins => Newest.Of<BrsScreenColorMultiHolder>()!;

    [Own] public BrsScreenColorMulti multiEffectCom;

    [State] private Gradient? gradient;
    [State] private float time, duration, timer;

    protected override void OnCreated() => DisableEffect();

    /// <param name="duration">With more than <paramref name="time"/> the tint stays until <see cref="DisableEffect"/>.</param>
    public void StartAnim(float time, Gradient gradient, float duration)
    {
        this.gradient = gradient;
        this.time = time;
        timer = 0;
        // A duration of zero or less, such as the -1 from ScreenColorMultiEffect, ends the tint
        // just after time.
        this.duration = duration > 0 ? duration : time;
        StartBackGroundColor(Color.White);
    }

    public void StartBackGroundColor(Color color)
    {
        multiEffectCom.color = color;
        IsEnabled = multiEffectCom.IsEnabled = true;
    }

    public void DisableEffect() => IsEnabled = multiEffectCom.IsEnabled = false;

    protected override void OnFrame()
    {
        // The timer stops once it has passed time, so a longer duration is never reached.
        if (timer <= time)
        {
            timer += Clock.Delta;
            if (gradient is not null) multiEffectCom.color = gradient.At(0.5f);
        }
        else if (timer > duration) DisableEffect();
    }
}
