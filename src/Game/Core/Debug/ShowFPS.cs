namespace BrsUtility;

using System.Globalization;
using Engine;

/// <summary>Writes the frame rate into the upper left corner, red below 30.</summary>
public class ShowFPS : Component
{
    public float fontSize = 16, updateInterval = 0.1f;

    private double lastInterval, fps;
    private int frames;
    private string text = "";

    protected override void OnEnabled() => Sketches.Drawing += Draw;
    protected override void OnDisabled() => Sketches.Drawing -= Draw;

    protected override void OnFrame()
    {
        frames++;
        var passed = Clock.RealTime - lastInterval;
        if (passed <= updateInterval) return;
        fps = frames / passed;
        text = fps.ToString("'fps '0.00", CultureInfo.InvariantCulture);
        lastInterval = Clock.RealTime;
        frames = 0;
    }

    private void Draw()
    {
        var scale = Screen.Height / 640f;
        Sketches.Label(new(20 * scale, 50 * scale, 100 * scale, 20 * scale), text, fontSize * scale,
            fps < 30 ? new Color(1, 0, 0) : new Color(0, 1, 0));
    }
}
