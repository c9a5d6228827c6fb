namespace Engine;

/// <summary>Moves its object along clips, on game time. Switching it off leaves the object where it is.</summary>
public sealed class MotionPlayer : Component
{
    /// <summary>What <see cref="Play()"/> plays.</summary>
    public MotionClip? clip;
    public bool playsOnEnable;

    [State] private readonly Dictionary<string, MotionClip> clips = [];
    [State] private MotionClip? playing;
    [State] private float time;

    public bool IsPlaying => playing is not null;

    public void Add(MotionClip added, string name) => clips[name] = added;

    public void Play() => Play(clip);

    /// <summary>Plays a clip that was added, and returns its length; 0 for a name nobody added.</summary>
    public float Play(string name)
    {
        Play(clips.GetValueOrDefault(name));
        return playing?.Length ?? 0;
    }

    private void Play(MotionClip? next)
    {
        playing = next;
        time = 0;
        Show();
    }

    public void Stop() => playing = null;

    private void Show()
    {
        if (playing is not null) (Host.LocalPosition, Host.LocalAngles) = playing.At(time);
    }

    protected internal override void OnEnabled()
    {
        if (playsOnEnable) Play();
    }

    protected internal override void OnFrame()
    {
        if (playing is null) return;
        time += Clock.Delta;
        Show();
        if (!playing.loop && time >= playing.Length) playing = null;
    }
}
