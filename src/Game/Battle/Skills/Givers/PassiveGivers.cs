/*
 * Gives the caster one stat change that lasts as long as the cast. When the part spawns, the base
 * class looks up the caster and passes him to Give, where each subclass names a buff and the base
 * value its percentage is taken of. Hold starts the entry by hand and ties its removal to the
 * cast, so subclasses need no clean-up of their own.
 */
using Game;

/// <summary>Raises or lowers a value of the caster until the cast ends, by a percentage of its base plus a flat amount.</summary>
public abstract class SkillBuffPassiveBase : SkillBaseAssist
{
    public bool add;
    public SkillArg pct, value;
    public string? buffEffect;
    public int IconId;

    protected float Hold(BuffBaseOverlayWithEffect buff, float origin)
    {
        // A base of 200 with pct 10 and value 5 makes an entry of 25, or of -25 when add is off.
        var buffOverlayInfo = buff.StartManual((origin * Share(pct) + Of(value)) * (add ? 1 : -1), buffEffect, IconId);
        skillBase.Tie(() => buff.StopManual(buffOverlayInfo));
        return buffOverlayInfo.value;
    }

    protected abstract void Give(CharacterCom user);

    protected override void OnSpawned()
    {
        if (User is { } user) Give(user);
    }
}

public class SkillBuffAttackPower_Passive : SkillBuffPassiveBase
{
    protected override void Give(CharacterCom user) => Hold(user.characterBuff.buffPower, user.characterAttack.originPower);
}

public class SkillBuffCritical_Passive : SkillBuffPassiveBase
{
    protected override void Give(CharacterCom user) => Hold(user.characterBuff.buffCritical, user.characterAttack.originCritical);
}

public class SkillBuffDodge_Passive : SkillBuffPassiveBase
{
    protected override void Give(CharacterCom user) => Hold(user.characterBuff.buffDodge, user.characterHealth.originDodge);
}

public class SkillBuffPhysicsArmor_Passive : SkillBuffPassiveBase
{
    protected override void Give(CharacterCom user) => Hold(user.characterBuff.buffChangeDefense, user.characterHealth.originArmor);
}

public class SkillBuffMagicArmor_Passive : SkillBuffPhysicsArmor_Passive;

/// <summary>The life comes with the higher maximum.</summary>
public class SkillBuffMaxHP_Passive : SkillBuffPassiveBase
{
    /// <summary>
    /// The old life is read before Hold starts the entry, and the sum is written once the maximum
    /// has changed.
    /// </summary>
    protected override void Give(CharacterCom user) => user.characterHealth.HP += Hold(user.characterBuff.buffMaxHp, user.characterHealth.originHPMax);
}
