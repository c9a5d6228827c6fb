using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Game;

/// <summary>A part of a skill: a picker, an effect, a rule. It is created once and serves cast after cast.</summary>
public abstract class SkillBaseAssist : Component
{
    [Own] public SkillBase skillBase;

    /// <summary>Heeded by the parts named "…WithSwitch"; not the component's own switch.</summary>
    public bool Enable;

    [State] private string? tallyKey;

    protected ref SkillInfo Cast => ref skillBase.skillInfo;

    /// <summary>The caster, if the cast has one and he is still there.</summary>
    protected CharacterCom? User => Cast.user.Exists() ? Cast.user : null;

    protected override void OnCreated()
    {
        skillBase.doSkillSpawned += OnSpawned;
        skillBase.doSkillDespawn += OnDespawned;
    }

    /// <summary>A cast begins: its data is there and the object stands in its place. Parts are told in the order of their template.</summary>
    protected virtual void OnSpawned() { }

    protected virtual void OnDespawned() { }

    /// <summary>The number for this cast.</summary>
    protected float Of(SkillArg arg) => arg.Value(skillBase);

    /// <summary>A number in percent as a share of one.</summary>
    protected float Share(SkillArg percent) => Of(percent) * 0.01f;

    /// <summary>A chance in percent, against a draw from 0 to 99 that it only has to reach: 0 still passes once in a hundred.</summary>
    protected bool Roll(SkillArg rate) => Of(rate) >= Dice.Range(0, 100);

    /// <summary>Whether a parameter that stands for a choice has that value.</summary>
    protected bool Is(SkillArg arg, float value) => Math.Abs((double)Of(arg) - value) < 0.000001;

    /// <summary>Whether <see cref="Enable"/> was set; it isn't afterwards.</summary>
    protected bool TakeSwitch()
    {
        bool wasSet = Enable;
        Enable = false;
        return wasSet;
    }

    protected SceneObject? ShowHitEffect(Vector3 at) => skillBase.hitEffect is { } effect ? Pool.SpawnEffect(effect, at) : null;

    /// <summary>At a mount point of whom it hit, or else where this part stands.</summary>
    protected SceneObject? ShowHitEffect(CharacterCom hit, bool onTarget, MountPointType point) =>
        ShowHitEffect((onTarget ? hit.MountOf(point) : Host).Position);

    protected void ShowHitEffect(CharacterCom hit, bool onTarget) => ShowHitEffect(onTarget ? hit.Chest : Host.Position);

    private int PlaceInSkill => skillBase.AllBelow<SkillBaseAssist>(hiddenToo: true).IndexOf(this);

    /// <summary>The caster's skill slot of that number, if he has one.</summary>
    protected CharacterSkillSlot? SlotOf(int index) => User?.characterSkill.skillSlots is { } slots && index < slots.Count ? slots[index] : null;

    /// <summary>
    /// What this part has counted for the caster. It is kept with him, since pooled skills pass from hand to hand, by the part's place in the
    /// template, since a skill may have several of a kind.
    /// </summary>
    protected StrongBox<int> Tally(out bool isNew)
    {
        var state = User?.characterState;
        var kept = state?.GetCustomValue<StrongBox<int>?>(tallyKey ??= $"{skillBase.Host.Name}/{PlaceInSkill}", null);
        isNew = kept is null;
        if (kept is not null) return kept;
        kept = new();
        state?.SetCustomValue(tallyKey!, kept);
        return kept;
    }

    /// <summary>A skill that is missing was logged when this template was read; the cast goes on without it.</summary>
    protected static void CastAnother(SkillBase? template, SkillInfo cast)
    {
        if (template is not null) SkillBase.SpawnSkill(template, cast, true);
    }

    protected void EndCast(bool withHitEffect)
    {
        if (withHitEffect && skillBase.effective) ShowHitEffect(Host.Position);
        skillBase.Despawn();
    }

    /// <summary>Lets the player see which passive skill has just gone off.</summary>
    protected void ShowSkillName()
    {
        if (User is not { } user || Cast.ClientInfo?.Data is not { } skill) return;
        var texts = GameObjectManager.Ins;
        bool isOurs = user.characterAttack.allyLayer == LayerManager.ins.player;
        HUDText.Spawn(isOurs ? texts.hudSkillNameAlly : texts.hudSkillNameEnemy, user.MountOf(MountPointType.Body), skill.Name);
    }

    /// <summary>Tells of everybody who enters the battle until this cast ends.</summary>
    protected void WatchArrivals(Action<CharacterCom> arrived)
    {
        var events = GameEvent.Ins;
        events.OnCharacterSpawn += Tell;
        skillBase.Tie(() => events.OnCharacterSpawn = (events.OnCharacterSpawn - Tell)!);

        void Tell(Type type, CharacterCom character) => arrived(character);
    }

    /// <summary>Tells of each normal attack that the caster begins until this cast ends.</summary>
    protected void WatchAttacks(Action attacked)
    {
        if (User?.characterAttack is not { } attack) return;
        attack.DoAttack += attacked;
        skillBase.Tie(() => attack.DoAttack -= attacked);
    }

    /// <summary>Tells of the caster's death with the data of this cast, even when the cast is over by then.</summary>
    protected void WatchDeath(Action<SkillInfo> died)
    {
        if (User?.characterHealth is not { } health) return;
        var cast = Cast;
        health.doDeath += Tell;
        skillBase.Tie(() => health.doDeath -= Tell, outlivesCast: true);

        void Tell(CharacterCom? murderer) => died(cast);
    }
}

/// <summary>A part that acts on each character who is handed to its channel.</summary>
public abstract class SkillEffectBase : SkillBaseAssist
{
    protected abstract SkillAffectIndex Channel { get; }

    protected override void OnCreated()
    {
        base.OnCreated();
        skillBase.Listen(Channel, HandleOnSkillAffect);
    }

    protected abstract void HandleOnSkillAffect(CharacterCom target);
}

/// <summary>One whose channel goes by the usual name. Others spell it in their own way.</summary>
public abstract class SkillEffect : SkillEffectBase
{
    public SkillAffectIndex AffectIndex;

    protected override SkillAffectIndex Channel => AffectIndex;
}
