using Engine;

/// <summary>The one player of music, voices and sounds.</summary>
public class AudioController : Component
{
    private static AudioController? instance;

    public static AudioController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreated() => instance = this;

    public void PlayBGM(AudioName name, bool loop) { }
    public void FadeOutBGM(float time) { }
    public void PlayUISfx(AudioName name) { }
    public void PlayUISfx(string path) { }
    public void CloseGameSfx() { }
    public void PlayGameSfx(AudioClip? clip) { }
    public void PlayGuideAudio(string name) { }
    public void StopCharacterAudio() { }
}
