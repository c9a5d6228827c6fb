using System.Collections;
using Engine;
using Game;
using GameUI;

/// <summary>The sound on its object obeys the player's switch, and is heard only if the fight is on the screen when it begins.</summary>
public class GameAudioControl : Component
{
    [State] private AudioSource? _audioSource;

    protected override void OnCreated()
    {
        if (AudioController.Instance is not { } audio) return;
        _audioSource = this.Get<AudioSource>();
        if (_audioSource is null) Log.Info($"{Host.Name} :  have no audio source");
        else audio.OnSfxChange += OnAudioToggleChange;
        OnEnabled();
    }

    /// <summary>At every show, since a pooled effect is made once and then used both in and out of sight.</summary>
    protected override void OnEnabled()
    {
        if (GameManager.ins.Exists()) _audioSource?.IsEnabled = GameManager.ins.IsShow;
    }

    protected override void OnDestroyed() => AudioController.Instance?.OnSfxChange -= OnAudioToggleChange;

    public void OnAudioToggleChange(bool on) => _audioSource!.isMuted = !on;
}

/// <summary>Plays a sound as the interface does, once or over and over.</summary>
public class GameAudioSource : Component
{
    public AudioClip? clip;
    public bool IsStartPlay = true, isLoop;

    protected override void OnStarted()
    {
        if (IsStartPlay) Play();
    }

    protected override void OnDisabled() => this.StopRoutines();

    public void Play()
    {
        if (clip is null) return;
        AudioController.Instance?.PlayUISfx(clip);
        if (isLoop) this.StartRoutine(Loop(clip.Length));
    }

    private IEnumerator Loop(float time)
    {
        yield return Wait.Seconds(time);
        Play();
    }
}

/// <summary>A sound of the scenery, which dies away when the fight ends.</summary>
public class SceneAudioController : Component
{
    private const int Steps = 10;

    private static List<SceneAudioController>? sceneAudios;

    [Own] public AudioSource _audio;

    public static void FadeOutAll() => sceneAudios?.ForEach(static audio => audio.FadeOut());

    public void FadeOut() => this.StartRoutine(Fade());

    protected override void OnEnabled() => (sceneAudios ??= []).Add(this);
    protected override void OnDisabled() => sceneAudios?.Remove(this);

    private IEnumerator Fade()
    {
        for (int i = 0; i < Steps; i++)
        {
            _audio.volume = MathF.Max(0, _audio.volume - 1f / Steps);
            yield return Wait.Seconds(1f / Steps);
        }
    }
}
