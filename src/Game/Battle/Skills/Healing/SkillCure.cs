using System.Numerics;
using Engine;
using Game;

/// <summary>A part that heals whom it is handed.</summary>
public abstract class SkillCureBase : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public SceneObject? cureEffect;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => Cure(target);

    protected abstract float Amount(CharacterCom user, CharacterCom healed, ref bool critical);

    protected void Cure(CharacterCom c)
    {
        if (User is not { } user) return;
        bool critical = false;
        float amount = Amount(user, c, ref critical);
        c.characterHealth.Cure(amount, user.characterHealth, critical);
        if (cureEffect is not null) Pool.SpawnEffect(cureEffect, c.Host.Position, Quaternion.Identity);
    }
}

/// <summary>Heals by the caster's attack times the cast's earning, plus a flat power.</summary>
public class SkillCureSimple : SkillCureBase
{
    /// <summary>Heals the caster instead, once for each character reached.</summary>
    public bool CureSelf;
    public SkillArg power;

    protected override void HandleOnSkillAffect(CharacterCom target) => Cure(CureSelf && User is { } user ? user : target);

    protected override float Amount(CharacterCom user, CharacterCom healed, ref bool critical) =>
        GameFormula.CalcCure(user, Cast.attackEarning, Of(power), healed, out critical);
}

public enum CureByHpType { MaxHp, CurrentHp, LostHp }

/// <summary>The power is a percentage of the life of the one healed.</summary>
public class SkillCureBaseOnHp : SkillCureSimple
{
    public CureByHpType CureType;

    protected override float Amount(CharacterCom user, CharacterCom healed, ref bool critical)
    {
        var health = healed.characterHealth;
        return Share(power) * CureType switch { CureByHpType.MaxHp => health.HPMax, CureByHpType.CurrentHp => health.HP, _ => health.HPMax - health.HP };
    }
}

public class SkillCureByUserMagicAttack : SkillCureBase
{
    public SkillArg powerPct, powerFixed;

    protected override float Amount(CharacterCom user, CharacterCom healed, ref bool critical) => Of(powerFixed) + user.characterAttack.Power * Share(powerPct);
}

/// <summary>Each cast of the same caster heals more than the one before.</summary>
public class SkillCureSimpleGrowing : SkillCureSimple
{
    public SkillArg growthPct;
    [State] private int? cureLevel;

    protected override void OnEnabled() => cureLevel = null;

    protected override float Amount(CharacterCom user, CharacterCom healed, ref bool critical)
    {
        cureLevel ??= Tally(out _).Value++;
        return base.Amount(user, healed, ref critical) * (1 + cureLevel.Value * Share(growthPct));
    }
}

/// <summary>From now on the one reached gets back a percentage of every critical hit he suffers.</summary>
public class SkillVampireBySufferDamageWhenCritical : SkillEffect
{
    public SkillArg Pct;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var (health, share) = (target.characterHealth, Share(Pct));
        health.doHurt += OnCharacterHurt;
        skillBase.Tie(() => health.doHurt -= OnCharacterHurt, outlivesCast: true);

        void OnCharacterHurt(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
        {
            if (critical) health.Cure(share * damage, health, false);
        }
    }
}
