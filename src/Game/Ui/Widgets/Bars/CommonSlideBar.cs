using System.Collections;
using Engine;

/// <summary>Moves a slider evenly to a value.</summary>
[UiElement]
public class CommonSlideBar : Component
{
    public Slider? slider;

    /// <summary>Units a second for moves without a time.</summary>
    public float DefaulSpeed = 1;

    /// <summary>A move has ended.</summary>
    public Action<bool>? OnFinishChange;

    protected override void OnStarted()
    {
        if (!Find()) Log.Error("Lost Slider Component");
    }

    private bool Find()
    {
        slider = slider.IfExists() ?? this.Get<Slider>();
        return slider is not null;
    }

    public void SetTarget(float value, float time)
    {
        if (!Find()) return;
        this.StopRoutines();
        this.StartRoutine(Move(value, time));
    }

    public void SetTarget(float value)
    {
        if (Find()) SetTarget(value, MathF.Abs(value - slider!.Value) / DefaulSpeed);
    }

    private IEnumerator Move(float value, float time)
    {
        float start = slider!.Value;
        for (float timer = 0; timer < time; timer += Clock.Delta)
        {
            slider.Value = start + (value - start) * MathF.Min(1, timer / time);
            yield return null;
        }
        slider.Value = value;
        OnFinishChange?.Invoke(true);
    }
}

/// <summary>Puts a scroll bar to a fixed place whenever it appears.</summary>
[UiElement]
public class CommonEnableBarValue : Component
{
    public ScrollBar bar;
    public float value;

    protected override void OnEnabled() => bar.Value = value;
}
