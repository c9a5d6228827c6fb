using Engine;

/// <summary>When a sound of a scene is played.</summary>
public enum PlayOn
{
    /// <summary>Just before the first frame.</summary>
    OnFirstFrame,
    /// <summary>Each time its object appears.</summary>
    OnActivate,
    /// <summary>Once, when it is created.</summary>
    OnCreate,
}

/// <summary>Plays something at a moment of its life.</summary>
public abstract class SoundAtMoment : Component
{
    public AudioName audioName;
    public PlayOn playOn;

    protected abstract void Play();

    protected override void OnCreated()
    {
        if (playOn == PlayOn.OnCreate) Play();
    }

    protected override void OnEnabled()
    {
        if (playOn == PlayOn.OnActivate) Play();
    }

    protected override void OnStarted()
    {
        if (playOn == PlayOn.OnFirstFrame) Play();
    }
}

public class BgmAudioPlay : SoundAtMoment
{
    protected override void Play() => AudioController.Instance?.PlayBGM(audioName, true);
}

public class GameSfxPlay : SoundAtMoment
{
    protected override void Play() => AudioController.Instance?.PlayGameSfx(audioName);
}

/// <summary>Carries the settings of a film's sound; the film itself plays it.</summary>
public class CGAudioPlay : Component
{
    public AudioName audioName;
    public PlayOn playOn;
    public bool IsBkMusic, IsStopOnDisable;
}

/// <summary>Shows one of the player's switches as a slider with two places, and flips it at a press.</summary>
[UiElement]
public class AudioToggleButton : Component, IPointerClick
{
    public Slider? SoundSlider;
    public Text? labSwitch;
    public bool isMusic;

    protected override void OnEnabled() => Show();

    public void OnPointerClick(PointerEvent e)
    {
        if (AudioController.Instance is not { } audio) return;
        if (isMusic) audio.IsMusicOn = !audio.IsMusicOn;
        else audio.IsAudioOn = !audio.IsAudioOn;
        Show();
    }

    private void Show()
    {
        if (AudioController.Instance is not { } audio) return;
        bool isOn = isMusic ? audio.IsMusicOn : audio.IsAudioOn;
        if (SoundSlider.Exists()) SoundSlider.Value = isOn ? 1 : 0;
        labSwitch.SetText(isOn ? "开" : "关");
    }
}

/// <summary>Turns the player's ears off with the sound switch.</summary>
public class AudioListenerControl : Component
{
    protected override void OnCreated() => AudioController.Instance?.OnSfxChange += SetVolume;

    protected override void OnDestroyed()
    {
        AudioController.Instance?.OnSfxChange -= SetVolume;
        AudioListener.Volume = 1;
    }

    private static void SetVolume(bool isOn) => AudioListener.Volume = isOn ? 1 : 0;
}
