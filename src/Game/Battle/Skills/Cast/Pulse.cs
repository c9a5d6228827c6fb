using Engine;

/// <summary>Says yes after each interval inside a window of time; not when the window opens, and at most once a frame.</summary>
internal struct Pulse
{
    private float timer, timerInterval;

    public bool IsDue(float delay, float interval, float during)
    {
        timer += Clock.Delta;
        if (timer < delay || timer >= delay + during) return false;
        timerInterval += Clock.Delta;
        if (timerInterval < interval) return false;
        timerInterval = 0;
        return true;
    }
}
