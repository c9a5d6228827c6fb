namespace NorPlugin.Focus;

using Engine;

/// <summary>Tells of the keys that a remote control, a gamepad and a keyboard have in common.</summary>
public sealed class FocusInputListener : Component
{
    /// <summary>Two confirmations must lie this far apart, or one press could answer two questions.</summary>
    public const float PointerDownDelay = 0.5f;

    public Action? OnLeft, OnRight, OnUp, OnDown, OnPointerDown, OnPointerUp, OnBackDown, OnBackUp, OnMenu, OnHome;
    [State] private float delayTime;

    protected override void OnFrame()
    {
        delayTime = MathF.Min(PointerDownDelay, delayTime + Clock.RealDelta);
        if (Input.IsReleased(Key.Right)) OnRight?.Invoke();
        if (Input.IsReleased(Key.Up)) OnUp?.Invoke();
        if (Input.IsReleased(Key.Left)) OnLeft?.Invoke();
        if (Input.IsReleased(Key.Down)) OnDown?.Invoke();
        if (Input.IsPressed(Key.Confirm) || Input.IsPressed(Key.PadConfirm)) OnPointerDown?.Invoke();
        if ((Input.IsReleased(Key.Confirm) || Input.IsReleased(Key.PadConfirm)) && delayTime >= PointerDownDelay)
        {
            delayTime = 0;
            OnPointerUp?.Invoke();
        }
        if (Input.IsPressed(Key.Escape) || Input.IsPressed(Key.Pause) || Input.IsPressed(Key.PadBack)) OnBackDown?.Invoke();
        if (Input.IsReleased(Key.Escape) || Input.IsReleased(Key.Pause) || Input.IsReleased(Key.PadBack)) OnBackUp?.Invoke();
        if (Input.IsReleased(Key.Menu) || Input.IsReleased(Key.PadMenu)) OnMenu?.Invoke();
        if (Input.IsReleased(Key.Home)) OnHome?.Invoke();
    }
}
