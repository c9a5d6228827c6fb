namespace Engine;

/// <summary>Asked every frame, it says yes once: when its seconds of game time have passed. One that was never started says no.</summary>
public struct Countdown(float seconds)
{
    private float left = seconds;
    private bool isRunning = true;

    public bool IsDue()
    {
        if (!isRunning) return false;
        left -= Clock.Delta;
        isRunning = left > 0;
        return !isRunning;
    }
}
