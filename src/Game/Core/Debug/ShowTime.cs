namespace Game;

using System.Globalization;
using Engine;

/// <summary>Writes the device's time of day into a corner.</summary>
public class ShowTime : Component
{
    public enum TimerDirection { leftUp, rightUp, leftDown, rightDown }

    public float fontSize = 16;
    public TimerDirection timerDirection;
    public Color color = Color.White;

    private float rate;

    protected override void OnStarted() => rate = Screen.Height / 640f;
    protected override void OnEnabled() => Sketches.Drawing += Draw;
    protected override void OnDisabled() => Sketches.Drawing -= Draw;

    private void Draw()
    {
        var x = timerDirection is TimerDirection.leftUp or TimerDirection.leftDown ? rate * 100 : rate * (Screen.Width - 100);
        var y = timerDirection is TimerDirection.leftUp or TimerDirection.rightUp ? 100 : Screen.Height - 100;
        Sketches.Label(new(x, y, rate * 100, rate * 20), Clock.Now.ToString("HH:mm:ss", CultureInfo.InvariantCulture), rate * fontSize, color);
    }
}
