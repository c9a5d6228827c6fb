/// <summary>
/// Takes effects off each character reached, either by asking his buff component to drop buffs or
/// debuffs, or by stopping two immunities directly.
/// </summary>
public class SkillRemoveBuff : SkillEffect
{
    protected override void HandleOnSkillAffect(CharacterCom target) => target.characterBuff.RemoveBuff();
}

public class SkillRemoveDebuff : SkillEffect
{
    protected override void HandleOnSkillAffect(CharacterCom target) => target.characterBuff.RemoveDebuff();
}

/// <summary>Ends the immunity to control and to damage. Both can be given again at once.</summary>
public class SkillBreakImmunity : SkillEffect
{
    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var buffs = target.characterBuff;
        // Each immunity is tested by itself, so Stop is called only on one that is in effect.
        if (buffs.BuffImmunityControl.isAffect) buffs.BuffImmunityControl.Stop();
        if (buffs.buffImmunity.isAffect) buffs.buffImmunity.Stop();
    }
}

public class SkillBreakImmunityBySkillArg : SkillBreakImmunity
{
    public SkillArg Arg;
    public float ArgValue;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        // The limit is inclusive: with ArgValue 3, an argument of 3 breaks the immunities and 2
        // leaves them alone.
        if (Of(Arg) >= ArgValue) base.HandleOnSkillAffect(target);
    }
}
