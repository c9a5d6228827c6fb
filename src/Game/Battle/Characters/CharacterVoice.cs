using Engine;

public enum CharacterVoiceType { die01, open01, show01, skill01, skill02, skill03, voice1, voice2, voice3, run, hit }

[Record]
public class CharacterVoiceInfo
{
    public CharacterVoiceType type;

    /// <summary>The sound's name.</summary>
    public string autoClipName = "";
}

/// <summary>What a character says.</summary>
public class CharacterVoice : Component
{
    /// <summary>The last one of a kind counts, so that a character can have another voice than the template he starts from.</summary>
    public CharacterVoiceInfo[] clipInfos = [];

    /// <param name="inGame">Among the noise of a fight, else alone.</param>
    public void PlayVoice(CharacterVoiceType type, bool inGame)
    {
        if (AudioController.Instance is not { IsAudioOn: true } player || clipInfos.Length == 0) return;
        if (Array.FindLast(clipInfos, info => info.type == type) is not { } voice)
        {
            Log.Warning($"没有{type}音效");
            return;
        }
        var clip = UResources.Load<AudioClip>("Audio/" + voice.autoClipName);
        if (inGame) player.PlayGameSfx(clip);
        else player.PlayCharacterAudio(clip);
    }
}
