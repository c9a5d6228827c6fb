/// <summary>A part that hurts whom it is handed.</summary>
public abstract class SkillHitBase : SkillEffectBase
{
    protected float Formula(CharacterCom target, SkillArg power, bool isDirect) =>
        GameFormula.CalcDamage(skillBase.Critial, User, Cast.attackEarning, Of(power), target, isDirect);

    /// <summary>The share of the victim's life that a script has set for all of the caster's hits.</summary>
    protected float FixedShare(CharacterCom target) => (User?.characterAttack.DirectDamagePercentage ?? 0) * target.characterHealth.HPMax;

    /// <summary>The formula's damage divided among the hits of a cast; a script's fixed share whole.</summary>
    protected float BaseAmount(CharacterCom target, SkillArg power, int separate, bool isDirect) =>
        Cast.DirectDamagePercentage ? FixedShare(target) : Formula(target, power, isDirect) / Math.Max(separate, 1);

    protected void Hit(CharacterCom target, float amount, bool direct, IReadOnlyDictionary<string, object>? marks = null, bool isIgnoreImmunity = false) =>
        target.characterHealth.Damage(skillBase.Critial, amount, false, User?.characterHealth, direct, marks, isIgnoreImmunity);

    protected void CureUser(float amount) => User?.characterHealth.Cure(amount, User, false);
}
