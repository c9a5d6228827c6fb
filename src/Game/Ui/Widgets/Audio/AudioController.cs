using System.Collections;
using Engine;

/// <summary>
/// The one player of music, voices and sounds. Each channel is a source of the scene; the player's two switches are kept in
/// the preferences.
/// </summary>
public class AudioController : Component
{
    private const float MusicVolume = 0.8f, GuideVolume = 1;

    /// <summary>Seconds for which the last music is still heard under the next.</summary>
    private const float MusicOverlap = 1;
    private const string Folder = "Audio/";

    /// <summary>Sounds that don't exist, each reported once.</summary>
    private static HashSet<string>? missing;

    public AudioSource asBGM, asGuideVoice, asUISfx, asGameSfx, asCharacterVioce;

    /// <summary>Played after a logout.</summary>
    public AudioName defautBGM = AudioName.Music_Menu;

    [State] private bool isAudioOn, isMusicOn;

    /// <summary>When the last few elements were heard appearing, the oldest next.</summary>
    [State] private readonly double[] appearances = [double.MinValue, double.MinValue, double.MinValue];
    [State] private int nextAppearance;
    private Action<bool>? onSfxChange;
    private Routine? musicFade, guideFade;

    /// <summary>Null without the game around it, as when a template is shown alone.</summary>
    public static AudioController? Instance => Newest.Of<AudioController>() is var newest && newest.Exists() ? newest : null;

    /// <summary>Called before the music switch changes.</summary>
    public Action<bool>? OnMusicChange;

    /// <summary>Called before the sound switch changes; a new listener is called at once with the present state.</summary>
    public event Action<bool> OnSfxChange
    {
        add
        {
            onSfxChange += value;
            value(isAudioOn);
        }
        remove => onSfxChange -= value;
    }

    private IEnumerable<AudioSource> Effects => [asGuideVoice, asGameSfx, asUISfx, asCharacterVioce];

    protected override void OnCreated()
    {
        // Music has a switch of its own, so the one for sounds must not silence it.
        asBGM.ignoresListener = true;
        IsAudioOn = Preferences.GetInt("IsAudioOn", 1) == 1;
        IsMusicOn = Preferences.GetInt("IsMusicOn", 1) == 1;
        World.Paused += OnPaused;
        World.Entering += AudioFitter.Fit;
    }

    protected override void OnDestroyed()
    {
        World.Paused -= OnPaused;
        World.Entering -= AudioFitter.Fit;
    }

    private void OnPaused(bool paused)
    {
        if (paused) PauseBGM();
        else ResumeBGM();
    }

    public bool IsAudioOn
    {
        get => isAudioOn;
        set
        {
            Store("IsAudioOn", value);
            if (value != isAudioOn) onSfxChange?.Invoke(value);
            isAudioOn = value;
            foreach (var source in Effects)
            {
                source.IsEnabled = value;
                if (!value) source.Stop();
            }
        }
    }

    public bool IsMusicOn
    {
        get => isMusicOn;
        set
        {
            Store("IsMusicOn", value);
            if (value != isMusicOn) OnMusicChange?.Invoke(value);
            isMusicOn = value;
            asBGM.IsEnabled = value;
            if (value) asBGM.Play();
            else asBGM.Stop();
        }
    }

    private static void Store(string name, bool value)
    {
        Preferences.SetInt(name, value ? 1 : 0);
        Preferences.Save();
    }

    private static AudioClip? Load(string path)
    {
        if (UResources.Load<AudioClip>(path) is { } clip) return clip;
        if ((missing ??= []).Add(path)) Log.Error($"The sound {path} is missing");
        return null;
    }

    private static AudioClip? Load(AudioName name) => name == AudioName.None ? null : Load(Folder + name);

    public void PlayBGM(AudioName name, bool loop) => PlayBGM(Load(name), loop);
    public void PlayBGM(string path, bool loop) => PlayBGM(Load(Folder + path), loop);

    /// <summary>A request for the music that is playing lets it play on.</summary>
    public void PlayBGM(AudioClip? clip, bool loop)
    {
        if (clip is null) throw new ArgumentException("Clip Is Null");
        if (!isMusicOn) return;
        bool wasFading = EndFade(musicFade, asBGM, MusicVolume);
        asBGM.loops = loop;
        if (asBGM.clip != clip)
        {
            // What was fading would be heard in full once more.
            if (wasFading) asBGM.Stop();
            else asBGM.Leave(MusicOverlap);
            asBGM.clip = clip;
        }
        if (!asBGM.IsPlaying) asBGM.Play();
    }

    public void PauseBGM() => asBGM.Pause();
    public void ResumeBGM() => asBGM.Resume();
    public void StopBGM() => asBGM.Stop();

    public void FadeOutBGM(float time)
    {
        musicFade?.Stop();
        musicFade = this.StartRoutine(FadeOut(asBGM, time, MusicVolume));
    }

    public void FadeOutGudie(float time)
    {
        guideFade?.Stop();
        guideFade = this.StartRoutine(FadeOut(asGuideVoice, time, GuideVolume));
    }

    /// <summary>What starts while the last one fades is heard in full.</summary>
    private static bool EndFade(Routine? fade, AudioSource source, float full)
    {
        if (fade is not { IsDone: false }) return false;
        fade.Stop();
        source.volume = full;
        return true;
    }

    private static IEnumerator FadeOut(AudioSource source, float time, float full)
    {
        for (float left = time; left > 0;)
        {
            left -= Clock.RealDelta;
            source.volume = MathF.Max(0, left / time) * full;
            yield return null;
        }
        source.Pause();
        source.volume = full;
    }

    public void PlayUISfx(AudioName name) => PlayUISfx(Load(name));
    public void PlayUISfx(string path) => PlayUISfx(Load(Folder + path));
    public void PlayUISfx(AudioClip? clip) => PlayOnceAFrame(asUISfx, clip);
    public void StopUISfx() => asUISfx.Stop();

    /// <summary>For elements that are heard because they appear. A list that is scrolled shows many, of which three a second sound.</summary>
    public void PlayAppearance(AudioName name)
    {
        if (Clock.RealTime - appearances[nextAppearance] < 1) return;
        appearances[nextAppearance] = Clock.RealTime;
        nextAppearance = (nextAppearance + 1) % appearances.Length;
        PlayUISfx(name);
    }

    public void PlayUISfxWithPauseBgm(AudioName name) => PlayUISfxWithPauseBgm(Load(name));

    public void PlayUISfxWithPauseBgm(AudioClip? clip)
    {
        if (clip is null) return;
        PauseBGM();
        PlayUISfx(clip);
        this.StartRoutine(ResumeAfter(clip.Length));
    }

    private IEnumerator ResumeAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        ResumeBGM();
    }

    /// <summary>A blow that strikes eight would be eight times as loud, and so would a button whose screen has its own sound for it.</summary>
    private void PlayOnceAFrame(AudioSource source, AudioClip? clip, float pitch = 1)
    {
        if (!isAudioOn || clip is null) return;
        var voices = source.Voices;
        for (int i = voices.Count - 1; i >= 0 && voices[i].Time == 0; i--)
            if (voices[i].Clip == clip) return;
        source.PlayOnce(clip, pitch: pitch);
    }

    public void PlayGameSfx(AudioName name) => PlayGameSfx(Load(name));

    /// <summary>By its whole resource path.</summary>
    public void PlayGameSfx(string path) => PlayGameSfx(Load(path));

    public void PlayGameSfx(AudioClip? clip, float pitch = 1) => PlayOnceAFrame(asGameSfx, clip, pitch);

    public void CloseGameSfx() => asGameSfx.isMuted = true;
    public void OpenGameSfx() => asGameSfx.isMuted = false;

    public void PlayGuideAudio(string name)
    {
        StopGuideAudio();
        if (!isAudioOn || Load(Folder + name) is not { } clip) return;
        EndFade(guideFade, asGuideVoice, GuideVolume);
        asGuideVoice.clip = clip;
        asGuideVoice.Play();
    }

    public void StopGuideAudio() => asGuideVoice.Stop();

    public void PlayCharacterAudio(AudioName name) => PlayCharacterAudio(Load(name));

    /// <summary>By its whole resource path.</summary>
    public void PlayCharacterAudio(string path) => PlayCharacterAudio(Load(path));

    public void PlayCharacterAudio(AudioClip? clip)
    {
        if (!isAudioOn || clip is null) return;
        asCharacterVioce.clip = clip;
        asCharacterVioce.Play();
    }

    public void StopCharacterAudio() => asCharacterVioce.Stop();
    public void CloseCharacterAudio() => asCharacterVioce.isMuted = true;
    public void OpenCharacterAudio() => asCharacterVioce.isMuted = false;

    /// <summary>Silences everything for a while, whatever the player's switches say, or ends that.</summary>
    public void AllMute(bool isMute)
    {
        asBGM.IsEnabled = !isMute;
        foreach (var source in Effects) source.IsEnabled = !isMute;
        if (!isMute && isMusicOn) asBGM.Play();
    }

    /// <summary>Back to the first music, at logout.</summary>
    public void Reset()
    {
        StopBGM();
        foreach (var source in Effects) source.Stop();
        PlayBGM(defautBGM, true);
    }
}
