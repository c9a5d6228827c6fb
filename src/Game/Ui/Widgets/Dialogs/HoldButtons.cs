namespace GameUI;

using Engine;

/// <summary>Picks or puts back one unit at a tap. Held for a second, it goes on; the tap that ends the hold counts, too.</summary>
[UiElement]
public abstract class HoldButton : Component, IPointerDown, IPointerUp, IPointerClick
{
    private const float HoldTime = 1;

    /// <summary>Steps a second while it is held.</summary>
    public float speed = 7;

    protected abstract void Step();

    public void OnPointerClick(PointerEvent e) => Step();
    public void OnPointerDown(PointerEvent e) => this.Repeat(Step, HoldTime, 1 / speed);
    public void OnPointerUp(PointerEvent e) => this.CancelDelay(nameof(Step));
    protected override void OnDisabled() => this.CancelDelay(nameof(Step));
}

/// <summary>The minus on something of which units are picked.</summary>
public class EnchantItemCutButton : HoldButton
{
    public Action? cutAction;

    public void CutButton() => cutAction?.Invoke();
    protected override void Step() => CutButton();
}

/// <summary>Steps at a tap, and ever faster from half a second of holding on. A finger that scrolls a list doesn't hold.</summary>
[UiElement]
public class SpeedingHold : Component, IPointerDown, IPointerUp, IPointerClick
{
    private const float HoldTime = 0.5f;

    /// <summary>There are as many steps a second as the square of the speed.</summary>
    public float minSpeed = 2, maxSpeed = 10;

    /// <summary>How long speeding up takes, about.</summary>
    public float addTime = 1;

    /// <summary>The click that ends a hold is a step, too.</summary>
    public bool countsLastClick;
    public Action? OnStep;

    [State] private PointerEvent? press;
    [State] private bool isStopped;
    [State] private float heldTime, useTime, useSpeed, addSpeed;

    public void OnPointerDown(PointerEvent e)
    {
        press = e;
        isStopped = false;
        useTime = 0;
        useSpeed = minSpeed;
        addSpeed = 0;
    }

    public void OnPointerUp(PointerEvent e) => press = null;
    protected override void OnDisabled() => press = null;

    public void OnPointerClick(PointerEvent e)
    {
        if (countsLastClick || heldTime < HoldTime) OnStep?.Invoke();
    }

    /// <summary>However long it is still held: there is nothing more to take.</summary>
    public void Stop() => isStopped = true;

    protected override void OnFrame()
    {
        if (press is null) heldTime = 0;
        if (press is not { IsDragging: false } || isStopped) return;
        heldTime += Clock.Delta;
        if (heldTime < HoldTime) return;
        useSpeed = Smoothing.Damp(useSpeed, maxSpeed, ref addSpeed, addTime, Clock.Delta);
        if (useTime < 1 / useSpeed) useTime += useSpeed * Clock.Delta;
        else
        {
            useTime = 0;
            OnStep?.Invoke();
        }
    }
}
