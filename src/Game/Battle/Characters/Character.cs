using Engine;
using GameClient;

/// <summary>The hub of a fighter: it knows all his components and hands his hero's values to them.</summary>
public class Character : Component
{
    /// <summary>In the order of their creation, which is the order in which they take a hero's values.</summary>
    [State] public readonly List<CharacterCom> coms = [];

    [Own] public CharacterState characterState;
    [Own] public CharacterAttack characterAttack;
    [Own] public CharacterHealth characterHealth;
    [Own] public CharacterControl characterControl;
    [Own] public CharacterSkill characterSkill;
    [Own] public CharacterBuff characterBuff;
    [Own] public CharacterRenderer characterRenderer;
    [Own] public CharacterIdle characterIdle;
    [Own] public CharacterVoice characterVoice;
    [Own] public CharacterAI characterAi;
    [Own] public CharacterUIShow characterUiShow;

    public HeroInfo? info;

    /// <param name="applyIntensity">Whether the factors of the map being played count.</param>
    /// <param name="onApplyHeroInfo">Runs between the two passes, and may add components.</param>
    public void ApplyAttr(HeroInfo heroInfo, bool applyIntensity, Action? onApplyHeroInfo = null)
    {
        heroInfo.CalcProperty();
        info = heroInfo;
        for (int i = 0; i < coms.Count; i++) coms[i].OnApplyHeroInfo(heroInfo, applyIntensity);
        onApplyHeroInfo?.Invoke();
        for (int i = 0; i < coms.Count; i++) coms[i].OnFinishApplyHeroInfo();
    }

    /// <summary>A template is a mere figure; this makes a fighter of its copy.</summary>
    public void EnableGameCharacterCom()
    {
        characterAttack.IsEnabled = true;
        characterSkill.IsEnabled = true;
        characterBuff.IsEnabled = true;
        characterAi.IsEnabled = true;
        characterHealth.IsEnabled = true;
        characterHealth.hud.IsEnabled = true;
        characterControl.IsEnabled = true;
        characterControl.agent.IsEnabled = true;
    }
}
