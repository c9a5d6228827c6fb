/*
 * Stuns whoever a skill reaches, through one fixed sequence in SkillBuffFaint that its subclasses
 * adjust by overriding hooks. Applies picks the targets, Lands decides whether the stun succeeds,
 * Seconds gives the time before toughness scales it, and Announce shows the text. Any refusal ends
 * the sequence before BuffFaint is called.
 */
using Game;
using GameClient;

public enum FaintType { Faint, Palsy, Frighten, Bound }

public class SkillBuffFaint : SkillBuffGiver
{
    public SkillArg faintTime;

    /// <summary>Each level above <see cref="hitLevel"/> adds <see cref="hitRate"/> to the chance to resist. A critical hit always lands.</summary>
    public bool enableLevelControl;
    public SkillArg hitLevel, hitRate;
    /// <summary>
    /// Selects only the text shown; the buff itself is the same for each value.
    /// </summary>
    public FaintType faintType;
    public bool showHud = true;

    public SkillBuffFaint() => buffEffect = BuffFaint.DefaultEffect;

    protected virtual bool Applies(CharacterCom target) => true;

    /// <summary>
    /// A critical hit rescues a failed level check; with enableLevelControl off, neither is
    /// consulted.
    /// </summary>
    protected virtual bool Lands(CharacterCom target) =>
        !enableLevelControl || GameFormula.CalcControlSkillLevelHit(target, Of(hitLevel), Of(hitRate)) || skillBase.Critial;

    protected virtual float Seconds(CharacterCom target) => Of(faintTime);

    /// <summary>
    /// Sealed so that subclasses cannot skip the control immunity, which is tested even where Lands
    /// is overridden. Applies comes first, so a chance is rolled before immunity is looked at.
    /// </summary>
    protected sealed override void HandleOnSkillAffect(CharacterCom target)
    {
        if (!Applies(target) || target.ResistsControl("[buff]这个角色由于免疫控制，不被击晕") || !Lands(target)) return;
        BuffFaint.Faint(target, Seconds(target) * GameFormula.CalcTough(target, true), buffEffect, IconId);
        if (showHud) Announce(target);
    }

    protected virtual void Announce(CharacterCom target)
    {
        if (faintType == FaintType.Bound) HUDText.SpawnBuff(target, "束缚");
        else HUDText.SpawnDeBuff(target, faintType switch { FaintType.Palsy => "麻痹", FaintType.Frighten => "震慑", _ => "晕眩" });
    }
}

/// <summary>Lands, whatever the levels, when a parameter has a certain value.</summary>
public class SkillBuffFaintBySkillArg : SkillBuffFaint
{
    public SkillArg Arg;
    public float ValueToFaint;

    /// <summary>
    /// Replaces the base test entirely: enableLevelControl and a critical hit no longer matter
    /// here.
    /// </summary>
    protected override bool Lands(CharacterCom target) => Is(Arg, ValueToFaint);

    protected override void Announce(CharacterCom target)
    {
        // Frighten and Bound stun without a text, even with showHud on.
        if (faintType is FaintType.Faint or FaintType.Palsy) base.Announce(target);
    }
}

public class SkillBuffFaintHaveAChance : SkillBuffFaint
{
    public SkillArg rate;

    protected override bool Applies(CharacterCom target) => Roll(rate);
}

public class SkillBuffFaintToSpecificEthnic : SkillBuffFaint
{
    public EthincType EthnicType;

    protected override bool Applies(CharacterCom target) => target.IsOf(EthnicType);
}

/// <summary>A parameter of 1 widens it to everybody.</summary>
public class SkillBuffFaintToSpecificEthnicBySkillArg : SkillBuffFaintToSpecificEthnic
{
    public SkillArg Arg;

    protected override bool Applies(CharacterCom target) => Is(Arg, 1) || base.Applies(target);
}

public class SkillBuffFaintToSpecificEthnicWithExtraTime : SkillBuffFaint
{
    public EthincType EthnicType;
    public SkillArg ExtraTime;

    /// <summary>
    /// The extra is added before toughness scales the sum: 2 plus 1 at a factor of 0.5 gives 1.5.
    /// </summary>
    protected override float Seconds(CharacterCom target) => base.Seconds(target) + (target.IsOf(EthnicType) ? Of(ExtraTime) : 0);
}

public class SkillBuffFaintToSpecificSex : SkillBuffFaint
{
    public bool IsGirl;

    protected override bool Applies(CharacterCom target) => target.HasSex(IsGirl);
}
