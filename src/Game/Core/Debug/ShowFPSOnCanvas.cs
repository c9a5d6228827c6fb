namespace Vesk;

using System.Globalization;
using Engine;

/// <summary>Writes the mean frame rate into a text: red below 10, yellow below 30.</summary>
[UiElement]
public class ShowFPSOnCanvas : Component
{
    public float updateInterval = 0.5f;
    public Text text;

    [State] private float accum, timeleft;
    [State] private int frames;

    protected override void OnStarted() => timeleft = updateInterval;

    protected override void OnFrame()
    {
        // A held game has no game frames to count.
        if (Clock.Delta <= 0) return;
        timeleft -= Clock.Delta;
        accum += Clock.TimeScale / Clock.Delta;
        frames++;
        if (timeleft > 0) return;
        var fps = accum / frames;
        text.Value = fps.ToString("'fps:'0.00", CultureInfo.InvariantCulture);
        text.Color = fps < 10 ? Color.Red : fps < 30 ? Color.Yellow : Color.Green;
        accum = 0;
        frames = 0;
        timeleft = updateInterval;
    }
}
