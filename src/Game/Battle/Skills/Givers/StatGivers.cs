/*
 * Chooses the stat that a timed change works on. StatOf pairs the value the percentage is taken of
 * with the buff that receives the amount, and the base class does the arithmetic and starts the
 * entry. Where a stat needs more, one further step is overridden: Announce for the text, Seconds
 * or Toughness for the duration, Terms for the meaning of the parameters, or HandleOnSkillAffect
 * to turn a target away before anything starts.
 */
using System.Collections;
using Engine;
using Game;
using GameClient;

public class SkillBuffAttackPower : SkillStatGiverInSmallLetters
{
    /// <summary>Off, the percentage is of the attack as other buffs have left it.</summary>
    public bool isOriginPower = true;

    /// <summary>Seconds until the text shows, if the cast lasts that long.</summary>
    public float hudDelay;

    /// <summary>
    /// With an original attack of 100 that now stands at 150, 10 percent gives 10, or 15 with the
    /// switch off.
    /// </summary>
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (isOriginPower ? target.characterAttack.originPower : target.characterAttack.Power, target.characterBuff.buffPower);

    protected override void Announce(CharacterCom target)
    {
        // Only the text waits; the base class starts the entry right after this call returns.
        if (hudDelay > 0) this.StartRoutine(ShowLater(target));
        else Show(target);
    }

    private IEnumerator ShowLater(CharacterCom target)
    {
        yield return Wait.Seconds(hudDelay);
        // The target may have gone during the wait, so he is tested again before a text is put on
        // him.
        if (target.Exists()) Show(target);
    }

    private void Show(CharacterCom target)
    {
        if (add) HUDText.SpawnBuff(target, "攻击提升");
        else HUDText.SpawnDeBuff(target, "攻击下降");
    }
}

/// <summary>
/// Declares its own fields because its channel is spelled affectIndex, a name that none of the
/// shared term classes has. Without an Announce of its own it changes the speed silently.
/// </summary>
public class SkillBuffAttackSpeed : SkillStatGiver
{
    public SkillAffectIndex affectIndex;
    public bool add;
    public SkillArg time, pct, value;
    public string? buffEffect;

    protected override SkillAffectIndex Channel => affectIndex;
    protected override (bool, SkillArg, SkillArg, SkillArg, string?) Terms => (add, time, pct, value, buffEffect);

    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterAttack.originAttackSpeed, target.characterBuff.buffAttackSpeed);
}

public class SkillBuffCritical : SkillStatGiverInSmallLetters
{
    public bool ShowHud = true;

    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterAttack.originCritical, target.characterBuff.buffCritical);

    protected override void Announce(CharacterCom target)
    {
        if (ShowHud) HUDText.SpawnDeBuff(target, add ? "暴击提升" : "暴击下降");
    }
}

public class SkillBuffCriticalLv : SkillStatGiverWithPercent
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterAttack.CriticalLv, target.characterBuff.BuffCriticalLv);

    /// <summary>
    /// Overrides the version the base class calls and passes both texts on; this is the step that
    /// makes ShowHud count.
    /// </summary>
    protected override void Announce(CharacterCom target) => Announce(target, "暴击效果提升", "暴击效果下降");
}

public class SkillBuffDeCritical : SkillStatGiverInSmallLetters
{
    public bool ShowHud = true;

    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterHealth.OriginDeCritical, target.characterBuff.buffDeCritical);

    protected override void Announce(CharacterCom target)
    {
        if (ShowHud) HUDText.SpawnDeBuff(target, add ? "免暴提升" : "免暴下降");
    }
}

public class SkillBuffDeDamage : SkillStatGiverWithPercent
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterHealth.OriginDeDamage, target.characterBuff.buffDeDamage);

    protected override void Announce(CharacterCom target) => Announce(target, "减伤提升", "减伤下降");
}

/// <summary>
/// Has no Announce, so the change comes without a text.
/// </summary>
public class SkillBuffDodge : SkillStatGiverInSmallLetters
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) => (target.characterHealth.originDodge, target.characterBuff.buffDodge);
}

public class SkillBuffHit : SkillStatGiverWithPct
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) => (target.characterAttack.OriginHit, target.characterBuff.buffHit);
}

/// <summary>
/// Raising and lowering go to the same buff, and only the sign of the amount tells them apart.
/// </summary>
public class SkillBuffPhysicsArmor : SkillStatGiverInSmallLetters
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterHealth.originArmor, target.characterBuff.buffChangeDefense);
}

/// <summary>Gives once each time its switch has been thrown.</summary>
public class SkillBuffPhysicsArmorWithSwitch : SkillBuffPhysicsArmor
{
    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        // Asked again for each character reached. When one throw of the switch reaches three of
        // them, the first gets the armour and the other two get neither entry nor text.
        if (TakeSwitch()) base.HandleOnSkillAffect(target);
    }
}

/// <summary>There is only one armour, and one way to break it.</summary>
public class SkillBuffMagicArmor : SkillBuffPhysicsArmor;

public class SkillBuffPhysicsDeArmor : SkillStatGiverWithPct
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterAttack.OriginDeArmor, target.characterBuff.buffDeArmor);
}

/// <summary>
/// Inherits both the stat and the buff, so its entries land in the same place as those of the
/// physical giver.
/// </summary>
public class SkillBuffMagicDeArmor : SkillBuffPhysicsDeArmor;

public class SkillBuffTough : SkillStatGiverWithPercent
{
    /// <summary>
    /// The toughness factor is worked out before the entry starts, so a lowering is shortened by
    /// the toughness the target had before it.
    /// </summary>
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) => (target.characterHealth.Tough, target.characterBuff.BuffTough);
}

public class SkillBuffVampire : SkillStatGiverInSmallLetters
{
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterHealth.originVampire, target.characterBuff.BuffVampire);

    /// <summary>
    /// A factor of 1 keeps the full time of a lowering, however tough the target is.
    /// </summary>
    protected override float Toughness(CharacterCom target) => 1;
}

public enum ZeroSpeedType { LockFoot, Imprisoned }

public class SkillBuffMoveSpeed : SkillStatGiverInSmallLetters
{
    /// <summary>What a slow of 100 percent is called.</summary>
    public ZeroSpeedType ZeroSpeedType;

    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) =>
        (target.characterControl.originMoveSpeed, target.characterBuff.buffMoveSpeed);

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        // Only a slow can be resisted: with add on, ResistsControl isn't called at all. A resisted
        // slow ends here, before any text or entry.
        if (add || !target.ResistsControl("[buff]这个角色由于免疫控制，不被减移速")) base.HandleOnSkillAffect(target);
    }

    protected override void Announce(CharacterCom target)
    {
        // Goes by the percentage alone. A slow of 99 percent, or one made by the flat value, gets
        // no text, and neither does a gain in speed.
        if (!add && Of(pct) >= 100) HUDText.SpawnDeBuff(target, ZeroSpeedType == ZeroSpeedType.Imprisoned ? "禁锢" : "锁足");
    }
}

public class SkillBuffMoveSpeedToSpecificEthnicWithExtraTime : SkillBuffMoveSpeed
{
    public EthincType EthnicType;
    public SkillArg ExtraTime;

    /// <summary>
    /// The extra time is added before toughness. With 2 seconds, 1 extra and a factor of 0.5, a
    /// slow lasts 1.5 seconds, while a gain in speed keeps all 3.
    /// </summary>
    protected override float Seconds(CharacterCom target) => base.Seconds(target) + (target.IsOf(EthnicType) ? Of(ExtraTime) : 0);
}

/// <summary>The value is the percentage by which cooldowns run faster.</summary>
public class SkillBuffSpeedUpCD : SkillStatGiverInSmallLetters
{
    /// <summary>
    /// Puts value in the place of the percentage and 0 in that of the flat amount, so pct has no
    /// effect on the amount here.
    /// </summary>
    protected override (bool, SkillArg, SkillArg, SkillArg, string?) Terms => (add, time, value, 0, buffEffect);

    /// <summary>
    /// The base of 1 turns the percentage into a plain fraction: a value of 20 makes an entry of
    /// 0.2.
    /// </summary>
    protected override (float, BuffBaseOverlayWithEffect) StatOf(CharacterCom target) => (1, target.characterBuff.buffSpeedUpCd);
}

/// <summary>Gives nothing. It keeps a channel from being empty, so that its pickers still roll and show their hits.</summary>
public class SkillBuffGod : SkillEffectBase
{
    public SkillAffectIndex AcceptAffectIndex;

    protected override SkillAffectIndex Channel => AcceptAffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) { }
}
