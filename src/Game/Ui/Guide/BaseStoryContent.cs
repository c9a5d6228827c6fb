namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>One speaker of a talk: his portrait, and his words as they are typed and spoken.</summary>
public class BaseStoryContent : Component
{
    private const string MaleVoice = "8001001", FemaleVoice = "8002";

    public Text txtContent;
    public TypewriterText WriterEffect;
    public PortraitStateShow? Portrait;

    /// <summary>The entrance.</summary>
    public Tween[] twns = [];
    public SceneObject? goAudio;

    /// <summary>A mark that a voice is heard.</summary>
    public bool PlayAuido
    {
        get => goAudio is { Active: true };
        set
        {
            goAudio.SetShown(value);
        }
    }

    public void ShowContent(HelpParams line, bool isPlayTween, Vector3 cameraPos)
    {
        var name = ShowSpeaker(line, cameraPos);
        WriterEffect.Finish();
        txtContent.Value = name.Length == 0 ? line.Content ?? "" : $"{name}：{line.Content}";
        WriterEffect.ResetToBeginning();
        bool isSpoken = !string.IsNullOrEmpty(line.AudioName);
        PlayAuido = isSpoken;
        if (isSpoken) AudioController.Instance?.PlayGuideAudio(OperateAudioName(line.HeroID, line.AudioName!));
        if (isPlayTween) OpenClose.Restart(twns);
    }

    /// <summary>Shows the portrait and returns the name to write before the words.</summary>
    private string ShowSpeaker(HelpParams line, Vector3 cameraPos)
    {
        var me = Client.Me;
        bool isMe = line.HeroID != 0 && line.HeroID == me.defaultRoleID;
        var hero = isMe ? me.GetMyHero(line.HeroID)?.Data.Data
            : line.HeroID == 1 ? me.Role?.Data
            : Client.Hero.GetBaseData(line.HeroID);
        // Nobody, or somebody whom the catalogue doesn't know.
        if (hero is null)
        {
            Portrait?.ShowNoHero();
            return "";
        }
        Portrait?.ShowSingleHero(hero, cameraPos, line.isLeft ? 0 : 1);
        return line.HeroID == 1 ? "" : isMe && line.isLeft && me.IsChangeName ? me.Nickname : hero.Name;
    }

    /// <summary>The voices of the player's lead are named after the male one; the female lead has her own.</summary>
    public static string OperateAudioName(int id, string name) => ReplaceForGirl(id, name, MaleVoice, FemaleVoice);

    internal static string ReplaceForGirl(int id, string name, string male, string female) =>
        id != 0 && id == Client.Me.DefaultRoleID && Client.Hero.Item(id) is { IsGirl: true } ? name.Replace(male, female) : name;
}
