namespace GameUI;

using Engine;

/// <summary>Keeps the text beside it at the time that is left. It asks every frame and writes when the second has changed.</summary>
public sealed class CountDownLabel : Component
{
    [Own] private Text? label;
    [State] private long shown;
    private Func<long>? secondsLeft;
    private Func<long, string>? format;
    private Action? onEnd;

    internal void Begin(Text text, Func<long> left, Func<long, string>? written, Action? ended)
    {
        label = text;
        secondsLeft = left;
        format = written;
        Write(Math.Max(0, left()));
        // What is over already doesn't end again: a screen that refreshes itself at the end would never stop doing so.
        onEnd = shown > 0 ? ended : null;
    }

    internal void Stop() => secondsLeft = null;

    protected override void OnFrame()
    {
        if (secondsLeft is null) return;
        long left = Math.Max(0, secondsLeft());
        if (left == shown) return;
        Write(left);
        if (left == 0) onEnd?.Invoke();
    }

    private void Write(long left)
    {
        shown = left;
        label!.Value = format is null ? CommonUtil.GetSimpleFormatTime(left) : format(left);
    }
}
