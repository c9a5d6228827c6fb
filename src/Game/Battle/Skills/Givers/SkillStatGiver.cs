/*
 * Starts a timed entry on one stat buff of each character reached. A middle class supplies Terms
 * and the channel from its own field names, and a concrete class supplies StatOf.
 * HandleOnSkillAffect joins the two into an amount, calls Announce and starts the entry. Seconds,
 * Toughness and Announce can be overridden one by one without repeating that sequence.
 */
using Game;

/// <summary>Raises or lowers one value for a time, by a percentage of its base plus a flat amount. Toughness shortens what lowers.</summary>
public abstract class SkillStatGiver : SkillEffectBase
{
    public int IconId;

    protected abstract (bool add, SkillArg time, SkillArg pct, SkillArg value, string? effect) Terms { get; }

    /// <summary>What the percentage is taken of, and the buff that gets the entry.</summary>
    protected abstract (float origin, BuffBaseOverlayWithEffect buff) StatOf(CharacterCom target);

    /// <summary>
    /// Toughness is multiplied in later, so seconds added by an override are shortened too when the
    /// stat is lowered.
    /// </summary>
    protected virtual float Seconds(CharacterCom target) => Of(Terms.time);

    protected virtual float Toughness(CharacterCom target) => GameFormula.CalcTough(target, false);

    protected virtual void Announce(CharacterCom target) { }

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        // The time is skipped here because Seconds reads it, which lets an override lengthen it.
        var (add, _, pct, value, effect) = Terms;
        var (origin, buff) = StatOf(target);
        // A base of 200 with 10 percent and a flat 5 gives 25. Lowering starts -25 instead, and at
        // a toughness factor of 0.5 its 4 seconds become 2.
        float amount = origin * Share(pct) + Of(value);
        Announce(target);
        if (add) buff.Start(Seconds(target), amount, effect, IconId);
        else buff.Start(Seconds(target) * Toughness(target), -amount, effect, IconId);
    }
}

// Templates spell the same terms in three ways, depending on the giver.

public abstract class SkillStatGiverInSmallLetters : SkillStatGiver
{
    public SkillAffectIndex acceptAffectIndex;
    public bool add;
    public SkillArg time, pct, value;
    public string? buffEffect;

    protected override SkillAffectIndex Channel => acceptAffectIndex;
    protected override (bool, SkillArg, SkillArg, SkillArg, string?) Terms => (add, time, pct, value, buffEffect);
}

public abstract class SkillStatGiverWithPct : SkillStatGiver
{
    public SkillAffectIndex AcceptAffectIndex;
    public bool Add;
    public SkillArg Time, Pct, Value;
    public string? BuffEffect;

    protected override SkillAffectIndex Channel => AcceptAffectIndex;
    protected override (bool, SkillArg, SkillArg, SkillArg, string?) Terms => (Add, Time, Pct, Value, BuffEffect);
}

public abstract class SkillStatGiverWithPercent : SkillStatGiver
{
    public SkillAffectIndex AffectIndex;
    public bool Add, ShowHud = true;
    public SkillArg Time, Percent, Value;
    public string? BuffEffect;

    protected override SkillAffectIndex Channel => AffectIndex;
    protected override (bool, SkillArg, SkillArg, SkillArg, string?) Terms => (Add, Time, Percent, Value, BuffEffect);

    /// <summary>
    /// Reached only from an override of the other Announce; without one nothing is shown, whatever
    /// ShowHud says.
    /// </summary>
    protected void Announce(CharacterCom target, string raised, string lowered)
    {
        if (!ShowHud) return;
        if (Add) HUDText.SpawnBuff(target, raised);
        else HUDText.SpawnDeBuff(target, lowered);
    }
}
