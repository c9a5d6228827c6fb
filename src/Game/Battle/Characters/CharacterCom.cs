using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>A component of a character. Any of them stands for the whole character and leads to all the others.</summary>
public class CharacterCom : Component
{
    [Own] private Character? _c;

    /// <summary>Counts on the buff holder: no immunity can be given meanwhile.</summary>
    [State] public bool disableImmunity;

    public Character c { get => _c!; set => _c = value; }

    public CharacterState characterState => c.characterState;
    public CharacterAttack characterAttack => c.characterAttack;
    public CharacterHealth characterHealth => c.characterHealth;
    public CharacterControl characterControl => c.characterControl;
    public CharacterSkill characterSkill => c.characterSkill;
    public CharacterBuff characterBuff => c.characterBuff;
    public CharacterRenderer characterRenderer => c.characterRenderer;
    public CharacterIdle characterIdle => c.characterIdle;
    public CharacterVoice characterVoice => c.characterVoice;
    public CharacterAI characterAi => c.characterAi;
    public CharacterUIShow characterUiShow => c.characterUiShow;

    /// <summary>The character's own object, also for a component that sits below it.</summary>
    public SceneObject cacheTransform => c.Host;

    /// <summary>Where his feet are.</summary>
    public Vector3 Position => c.Host.Position;

    /// <summary>A prop that can be broken, and no fighter.</summary>
    public bool IsDestructible => LayerManager.ins is { } layers && c.Host.Tag == layers.DestructibleThing;

    public float DistanceTo(CharacterCom other) => Vector3.Distance(Position, other.Position);

    protected override void OnCreated() => (_c ??= this.Get<Character>()!).coms.Add(this);

    /// <param name="applyIntensity">Whether the factors of the map being played count.</param>
    public virtual void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) { }

    /// <summary>All components have taken the hero's values.</summary>
    public virtual void OnFinishApplyHeroInfo() { }

    public virtual void OnHeroAttrChange(bool applyIntensity) { }
}
