using Engine;

/// <summary>Sets what is left of a cooldown of the caster: 0 makes the skill ready, the default locks it for good.</summary>
public class SkillCDReseter : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public int slotIndex = 2;
    public float cdTime = 100_000_000;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => SlotOf(slotIndex)?.currentCD = cdTime;
}

public class SkillHaveUseCountLimit : SkillEffect
{
    public int SkillIndex, Count;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (++Tally(out _).Value >= Count) SlotOf(SkillIndex)?.NoMoreChance = true;
    }
}

/// <summary>Throws the switch of the "…WithSwitch" parts by chance.</summary>
public class SkillSwitchWithAChance : SkillEffect
{
    public SkillBaseAssist[] SkillCompents = [];
    public SkillArg Rate;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        bool isOn = Dice.Range(0f, 100f) < Of(Rate);
        foreach (var part in SkillCompents) part.Enable = isOn;
    }
}

/// <summary>The caster turns on the one reached, and hates him most.</summary>
public class SkillSetAttackTarget : SkillEffect
{
    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User?.characterAttack is not { } attack || !target.Lives()) return;
        attack.AttackTarget(target);
        if (attack.Hatred is not { HatredDict: var threats } hatred) return;
        float top = hatred.GetMaxHatredCharacter() is { } hated ? threats.GetValueOrDefault(hated.characterHealth) : 1;
        threats[target.characterHealth] = 1.5f * top;
    }
}
