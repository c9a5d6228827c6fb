namespace Engine;

/// <summary>
/// A place that sounds come from: one clip of its own, and any number of single sounds over it. All of it counts real time,
/// so a paused or quickened game is heard as it is. Without speakers everything lasts just as long.
/// </summary>
public sealed class AudioSource : Component
{
    private static List<AudioSource>? all;

    public AudioClip? clip;
    public bool loops;
    public float volume = 1;
    /// <summary>Silent, but playing on.</summary>
    public bool isMuted;
    /// <summary>Heard whatever <see cref="AudioListener.Volume"/> says.</summary>
    public bool ignoresListener;
    /// <summary>Plays its clip each time it is switched on.</summary>
    public bool playsAtOnce;

    [State] private readonly List<Voice> voices = [];
    [State] private Voice? own;

    /// <summary>Every source that is switched on and active.</summary>
    public static IReadOnlyList<AudioSource> All => all ??= [];

    /// <summary>What can be heard now, or could if it weren't held or silent.</summary>
    public IReadOnlyList<Voice> Voices
    {
        get
        {
            DropEnded();
            return voices;
        }
    }

    private void DropEnded()
    {
        for (int i = voices.Count - 1; i >= 0; i--)
            if (voices[i].IsOver) voices.RemoveAt(i);
    }

    /// <summary>How loud it is in the end, 0 to 1.</summary>
    public float Loudness => isMuted ? 0 : Math.Clamp(volume * (ignoresListener ? 1 : AudioListener.Volume), 0, 1);

    /// <summary>Its own clip is under way; single sounds don't count.</summary>
    public bool IsPlaying => own is { IsOver: false, IsHeld: false };

    /// <summary>Seconds of its own clip played so far.</summary>
    public float Time => own is { IsOver: false } ? own.Time : 0;

    private bool CanSound => IsEnabled && Host.IsLive && Host.ActiveInTree;

    protected internal override void OnEnabled()
    {
        (all ??= []).Add(this);
        if (playsAtOnce) Play();
    }

    protected internal override void OnDisabled()
    {
        all?.Remove(this);
        Stop();
    }

    /// <summary>Plays its clip from the start. A source that is off plays nothing.</summary>
    public void Play()
    {
        if (own is not null) voices.Remove(own);
        own = null;
        if (clip is null || !CanSound) return;
        own = new Voice(clip, loops);
        voices.Add(own);
    }

    /// <summary>Plays a sound once, over whatever is playing.</summary>
    /// <param name="share">How loud, against the source.</param>
    /// <param name="pitch">How high and quick, against the clip.</param>
    public void PlayOnce(AudioClip sound, float share = 1, float pitch = 1)
    {
        if (!CanSound) return;
        // Without a sound device nobody reads Voices, which drops those that have ended.
        DropEnded();
        voices.Add(new Voice(sound, false) { Share = share, Pitch = pitch });
    }

    /// <summary>Holds its clip where it is.</summary>
    public void Pause() => own?.Hold(true);

    public void Resume() => own?.Hold(false);

    /// <summary>Lets its clip die away, also under the next one.</summary>
    public void Leave(float seconds)
    {
        if (own is { IsHeld: true }) voices.Remove(own);
        own?.Leave(seconds);
        own = null;
    }

    /// <summary>Ends its clip and all single sounds.</summary>
    public void Stop()
    {
        voices.Clear();
        own = null;
    }
}

/// <summary>One sound being played.</summary>
public sealed class Voice
{
    private double start = Clock.RealTime;
    private double? heldAt, silentAt;
    private float leaving;

    internal Voice(AudioClip clip, bool loops)
    {
        Clip = clip;
        Loops = loops;
    }

    public AudioClip Clip { get; }
    public bool Loops { get; }

    /// <summary>How loud it is against its source.</summary>
    public float Share
    {
        get => silentAt is { } end ? field * (float)Math.Clamp((end - Clock.RealTime) / leaving, 0, 1) : field;
        internal init;
    } = 1;

    /// <summary>How high and quick it is against its clip.</summary>
    public float Pitch { get; internal init; } = 1;
    public bool IsHeld => heldAt is not null;
    public bool IsOver => Clock.RealTime >= silentAt || !Loops && Elapsed >= Clip.Length;

    /// <summary>Seconds of its clip since its start, or since the last start of a loop.</summary>
    public float Time => (float)(Loops && Clip.Length > 0 ? Elapsed % Clip.Length : Math.Min(Elapsed, Clip.Length));

    private double Elapsed => ((heldAt ?? Clock.RealTime) - start) * Pitch;

    internal void Leave(float seconds)
    {
        leaving = seconds;
        silentAt = Clock.RealTime + seconds;
    }

    internal void Hold(bool hold)
    {
        if (hold) heldAt ??= Clock.RealTime;
        else if (heldAt is { } since)
        {
            start += Clock.RealTime - since;
            heldAt = null;
        }
    }
}

/// <summary>The player's ears.</summary>
public static class AudioListener
{
    private static float muffled;

    /// <summary>0 to 1, over all sources.</summary>
    public static float Volume { get => 1 - muffled; set => muffled = 1 - Math.Clamp(value, 0, 1); }

    internal static void Reset() => muffled = 0;
}
