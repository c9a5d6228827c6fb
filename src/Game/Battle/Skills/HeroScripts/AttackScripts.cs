using Engine;

/// <summary>A rule that belongs to one skill. Most swap a character's normal attacks for special ones, which lasts until his data is applied anew.</summary>
public abstract class HeroSkillScript : SkillEffect
{
    protected float EarningInPercent => Cast.attackEarning * 100;

    /// <param name="attacks">One for each attack slot; a shorter list is gone through again. None keeps the attacks.</param>
    /// <param name="values">Appended to each slot's parameters, so the first is <c>arg 1</c>.</param>
    protected static void Override(CharacterCom? character, SkillBase[] attacks, params ReadOnlySpan<float?> values)
    {
        foreach (var slot in character?.characterAttack.AttackSlots ?? [])
        {
            if (attacks.Length > 0) slot.skillObject = attacks[slot.index % attacks.Length];
            if (!values.IsEmpty) slot.args = [.. slot.args ?? [], .. values];
            // A skill may be learnt in the middle of a swing, which then lands as the new attack.
            slot.skillInfo.args = slot.args;
        }
    }
}

public class KuiMuLangSkill03 : HeroSkillScript
{
    public SkillArg HpPct, AttackCount, MaxDamage;
    public SkillBase[] SpecificAttacks = [];

    protected override void HandleOnSkillAffect(CharacterCom target) => Override(User, SpecificAttacks, Of(HpPct), Of(AttackCount), Of(MaxDamage));
}

public class SkillBenBoErBa03 : HeroSkillScript
{
    public SkillArg HpPct, DamagePct, MaxDamage;
    public SkillBase[] SpecificAttack = [];

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        Override(target, SpecificAttack, Of(HpPct), Cast.attackEarning, Of(DamagePct), Of(MaxDamage));
}

public class SkillErYa03 : HeroSkillScript
{
    public SkillArg ExtraDamage, ExtraDamagePerHit;
    public SkillBase[] SpecificAttacks = [];

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        Override(target, SpecificAttacks, Of(ExtraDamage), EarningInPercent, Of(ExtraDamagePerHit));
}

public class SkillHongHaiEr02 : HeroSkillScript
{
    public SkillArg Damage;
    public SkillBase[] SpecificAttack = [];

    protected override void HandleOnSkillAffect(CharacterCom target) => Override(User, SpecificAttack, Of(Damage), EarningInPercent);
}

public class SkillShaWuJing03 : HeroSkillScript
{
    public SkillArg Rate, Time;
    public SkillBase[] SpecificAttacks = [];

    protected override void HandleOnSkillAffect(CharacterCom target) => Override(User, SpecificAttacks, Of(Rate), Of(Time));
}

/// <summary>Also plays two effects anew whenever the caster sets out to attack.</summary>
public class SunWuKongSkill02 : HeroSkillScript
{
    public SkillArg Rate, ExtraDamage, ArmorReduceTime, ArmorReducePercent;
    public SkillBase[] SpecificAttacks = [];
    public SceneObject? FirstBuffEffect, SecondBuffEffect;

    protected override void HandleOnSkillAffect(CharacterCom target) =>
        Override(User, SpecificAttacks, Of(Rate), Of(ExtraDamage), Of(ArmorReduceTime), Of(ArmorReducePercent));

    protected override void OnSpawned()
    {
        if (User?.characterState.fsm is not { } fsm) return;
        fsm.OnAttackEnter += Replay;
        skillBase.Tie(() => fsm.OnAttackEnter -= Replay);
    }

    private void Replay(object? _)
    {
        foreach (var effect in (ReadOnlySpan<SceneObject?>)[FirstBuffEffect, SecondBuffEffect])
        {
            effect?.Active = false;
            effect?.Active = true;
        }
    }
}
