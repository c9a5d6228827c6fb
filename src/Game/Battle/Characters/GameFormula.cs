using Engine;
using GameClient;

/// <summary>
/// Turns what characters are into the numbers of a fight. The weights come from the battle module. A prop breaks from a hit of 0, so
/// nothing is drawn for it: what stands beside a road must not change how a fight goes on.
/// </summary>
public static class GameFormula
{
    private static ModGame Weights => Client.Game;

    /// <param name="earing">What the attacker's power is multiplied by.</param>
    /// <param name="power">What is added to that.</param>
    /// <param name="isDirect">Armour doesn't count.</param>
    public static float CalcDamage(bool critical, CharacterCom? murderer, float earing, float power, CharacterCom? target, bool isDirect)
    {
        if (murderer is null || target is null || target.IsDestructible) return 0;
        var (attack, health) = (murderer.characterAttack, target.characterHealth);
        // Armour only counts against an attacker whose kind counters the target's.
        float armour = CalcRestraint(murderer, target) > 0
            ? MathF.Max(0, health.Armor * (1 - Weights.DeArmor * attack.DeArmor) * (1 - Weights.Restraint))
            : 0;
        float damage = (attack.Power * earing + power) * (1 + Weights.Restraint);
        if (critical) damage *= Weights.Critical + MathF.Max(attack.CriticalLv - health.See, -0.5f) * Weights.Crirical_b;
        if (!isDirect && damage > 0) damage = damage * damage / (1.5f * armour + damage);
        damage *= Dice.Range(0.95f, 1.05f);
        ApplySpecialEffects(ref damage, murderer, murderer, target);
        return damage;
    }

    /// <summary>Lets what one of the two carries change a hit.</summary>
    internal static void ApplySpecialEffects(ref float damage, CharacterCom bearer, CharacterCom murderer, CharacterCom target)
    {
        if (bearer.characterBuff.effects is not { } effects || murderer.c.info is not { } attacker || target.c.info is not { } victim) return;
        foreach (var effect in effects) (effect as DamageEffect)?.EffectDamage(ref damage, attacker, victim);
    }

    /// <summary>1 when the attacker's kind counters the target's, -1 the other way round, else 0.</summary>
    public static int CalcRestraint(CharacterCom? murderer, CharacterCom? target) => (KindOf(murderer), KindOf(target)) switch
    {
        (EthincType.None, _) or (_, EthincType.None) => 0,
        (EthincType.Human, EthincType.Immortal) or (EthincType.Monster, EthincType.Human) or (EthincType.Immortal, EthincType.Monster) => 1,
        var (own, other) => own == other ? 0 : -1,
    };

    private static EthincType KindOf(CharacterCom? c) => c?.characterState.heroInfo?.Data.Ethnic ?? EthincType.None;

    private static int LevelOf(CharacterCom c) => c.characterState.heroInfo.Level;

    public static float CalcCure(CharacterCom curer, float earing, float power, CharacterCom target, out bool critical)
    {
        var attack = curer.characterAttack;
        critical = CalcCriticalRate(curer, target, cure: true);
        return (attack.Power * earing + power) * (critical ? Weights.Critical + attack.CriticalLv * Weights.Crirical_b : 1);
    }

    public static bool CalcCriticalRate(CharacterCom murderer, CharacterCom target, bool cure)
    {
        if (target.IsDestructible) return false;
        float rating = murderer.characterAttack.Critical - (cure ? 0 : target.characterHealth.DeCritical);
        return Dice.Unit < Weights.Crirical_a * rating + target.characterAttack.ExtraBeCritical;
    }

    /// <summary>A critical blow never misses.</summary>
    public static bool CalcHitRate(CharacterCom murderer, CharacterCom target, out bool critical)
    {
        float chance = Weights.Dodge * (murderer.characterAttack.Hit - target.characterHealth.dodge) + 1 + Weights.Hit * (LevelOf(murderer) - LevelOf(target));
        critical = CalcCriticalRate(murderer, target, cure: false);
        return critical || Dice.Unit < chance;
    }

    public static float CalcVampirism(CharacterCom murderer, CharacterCom sufferer, float damage) =>
        Weights.Vampirism * MathF.Max(0, murderer.characterHealth.Vampire) * damage;

    /// <summary>The share of its time that a harmful buff lasts on somebody.</summary>
    public static float CalcTough(CharacterCom target, bool isControl) =>
        1 - MathF.Max(0, MathF.Min(target.characterHealth.Tough * Weights.Tough, isControl ? Weights.DeControl : Weights.DeDebuff));

    /// <summary>Whether a control takes hold; each level that the target has above a limit makes it less likely.</summary>
    public static bool CalcControlSkillLevelHit(CharacterCom target, float hitLevel, float hitRate)
    {
        if (target.characterState.heroInfo is null) return false;
        int above = (int)(LevelOf(target) - hitLevel);
        return above < 1 || Dice.Unit > above * hitRate;
    }

    /// <summary>The same by the share of life that the target has above a limit.</summary>
    public static bool CalcControlSkillLifeHit(CharacterCom target, float hitLifePercent, float hitRate)
    {
        float above = target.characterHealth.HP / target.characterHealth.HPMax - hitLifePercent;
        return above <= 0 || Dice.Unit > above * hitRate;
    }

    public static float CalcHatred(CharacterCom c, CharacterCom murderer, float damage) => (murderer.characterAttack.Hatred?.HatredEarning ?? 0) * damage;
}
