/// <summary>Takes all the life that is left.</summary>
public class Skill_KillCharacter : SkillHitBase
{
    public SkillAffectIndex _reciveIndex;

    /// <summary>Also goes past damage caps and parries of a killing blow.</summary>
    public bool IsIgnoreImmunity;

    protected override SkillAffectIndex Channel => _reciveIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => Hit(target, target.characterHealth.HP, true, null, IsIgnoreImmunity);
}

/// <summary>Finishes off who has less than a percentage of his life.</summary>
public class SkillKillCharacterWhoLowHp : SkillHitBase
{
    public SkillAffectIndex AffectIndex;
    public bool IsIgnoreImmunity;
    public SkillArg HpPct;

    protected override SkillAffectIndex Channel => AffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var health = target.characterHealth;
        if (target.characterBuff.BuffSpecialSkillImmunity.isAffect || Of(HpPct) <= health.HP * 100 / health.HPMax) return;
        Hit(target, health.HP, true, HitMarks.Kill, IsIgnoreImmunity);
    }
}
