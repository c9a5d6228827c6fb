using Engine;
using Game;

public enum CharacterVoiceType { die01, open01, show01, skill01, skill02, skill03, voice1, voice2, voice3, run, hit }

[Record]
public class CharacterVoiceInfo
{
    public CharacterVoiceType type;

    /// <summary>The sound's name.</summary>
    public string autoClipName = "";

    [State] private AudioClip? clip;

    public AudioClip? Clip => clip ??= UResources.Load<AudioClip>("Audio/" + autoClipName);
}

/// <summary>What a character says, and what his steps and his weapon sound like.</summary>
public class CharacterVoice : CharacterCom
{
    /// <summary>Seconds. Many blows at once sound like one.</summary>
    private const float BetweenHits = 0.15f;

    /// <summary>A hundred blows a minute with the same sound would be a machine.</summary>
    private static float SomePitch => Whim.Range(0.91f, 1.1f);

    /// <summary>The last one of a kind counts, so that a character can have another voice than the template he starts from.</summary>
    public CharacterVoiceInfo[] clipInfos = [];

    /// <summary>Seconds between two steps.</summary>
    public float TimeInterval = 0.3f;

    /// <summary>His weapon in the air.</summary>
    public AudioClip? swing;

    [State] private bool _playRunAudio;
    [State] private float _timer;
    [State] private double lastHit = double.NegativeInfinity;

    protected override void OnCreated()
    {
        base.OnCreated();
        characterHealth.doHurt += (_, _, _, _, _) => OnHit();
    }

    /// <param name="inGame">Among the noise of a fight, else alone.</param>
    public void PlayVoice(CharacterVoiceType type, bool inGame)
    {
        if (AudioController.Instance is not { IsAudioOn: true } player || clipInfos.Length == 0 || inGame && GameManager.ins is { IsShow: false }) return;
        int last = clipInfos.Length - 1;
        while (last >= 0 && clipInfos[last].type != type) last--;
        if (last < 0) Log.Warning($"没有{type}音效");
        else if (inGame) player.PlayGameSfx(clipInfos[last].Clip, SomePitch);
        else player.PlayCharacterAudio(clipInfos[last].Clip);
    }

    /// <summary>Through his own source, which is off while the fight isn't seen.</summary>
    public void PlayOnce(AudioClip? sound)
    {
        if (sound is not null && AudioController.Instance is { IsAudioOn: true }) characterControl.audioSource?.PlayOnce(sound, pitch: SomePitch);
    }

    /// <summary>An event of the attack clips.</summary>
    public void OnSwing() => PlayOnce(swing);

    private void OnHit()
    {
        if (Clock.GameTime - lastHit < BetweenHits) return;
        lastHit = Clock.GameTime;
        PlayVoice(CharacterVoiceType.hit, inGame: true);
    }

    public void PlayRunAudio() => _playRunAudio = true;
    public void StopRunAudio() => _playRunAudio = false;

    protected override void OnFrame()
    {
        _timer = _playRunAudio ? _timer + Clock.Delta : 0;
        if (_timer < TimeInterval) return;
        _timer = 0;
        PlayVoice(CharacterVoiceType.run, inGame: true);
    }
}
