namespace GameUI;

using Engine;

/// <summary>Lies over a result that has just appeared: the taps and keys of its first moment were meant for the fight.</summary>
public class ResultShield : Component
{
    private const float Seconds = 0.5f;

    [Own] public TouchArea area;
    [State] private float shown;

    /// <summary>Holds all buttons of the result.</summary>
    private CanvasGroup Buttons => Host.Parent!.GetOrAdd<CanvasGroup>();

    protected override void OnEnabled() => Cover(true);

    protected override void OnFrame()
    {
        if (!area.IsEnabled) return;
        shown += Clock.RealDelta;
        if (shown >= Seconds) Cover(false);
    }

    protected override void OnDisabled()
    {
        if (area.IsEnabled) Cover(false);
    }

    private void Cover(bool isOn)
    {
        shown = 0;
        area.IsEnabled = isOn;
        Buttons.interactable = !isOn;
        UI.Focus.SetClickEnable(!isOn);
    }
}
