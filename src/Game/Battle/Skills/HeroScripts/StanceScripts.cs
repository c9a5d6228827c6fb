/*
 * Moves the caster between stances according to his share of life. The first character reached
 * arms the script; from then on OnFrame asks StanceAt for a number, and when it changes releases
 * the old stance's buffs, stores the number and calls Enter. Enter starts buffs through Hold,
 * which remembers them for the next Release, and swaps attacks through Override. Release doesn't
 * undo that swap, so a stance that needs other attacks must set them itself.
 */
using Engine;
using Game;

/// <summary>Once somebody has been reached, the caster changes his stance with his life.</summary>
public abstract class HeroStanceScript : HeroSkillScript
{
    /// <summary>
    /// Each entry is kept with the buff that made it, because StopManual has to be called on that
    /// same buff.
    /// </summary>
    private readonly List<(BuffBaseOverlayWithEffect buff, BuffOverlayInfo entry)> held = [];
    [State] private bool _hasAffected;
    [State] private int stance;

    /// <summary>Counted from 1; 0 keeps what he has.</summary>
    protected abstract int StanceAt(float lifeShare);

    /// <summary>
    /// Called once for each change, when the old buffs are gone and the new number is stored.
    /// </summary>
    protected abstract void Enter(int stance, CharacterCom user);

    /// <summary>For as long as the stance lasts.</summary>
    protected void Hold(BuffBaseOverlayWithEffect buff, float value) => held.Add((buff, buff.StartManual(value, null, 0)));

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        _hasAffected = true;
        // Lets the stance begin with the hit itself instead of on the next frame.
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (!_hasAffected || User is not { } user) return;
        int next = StanceAt(user.LifeShare);
        // Both cases return before Release, so the held buffs stay. Entering the same stance again
        // would also append its parameters to the attack slots a second time.
        if (next == 0 || next == stance) return;
        Release();
        stance = next;
        Enter(next, user);
    }

    /// <summary>
    /// Besides ending the buffs, this forgets the stance, so that the next use waits for a hit and
    /// enters its stance afresh.
    /// </summary>
    protected override void OnDespawned()
    {
        Release();
        _hasAffected = false;
        stance = 0;
    }

    private void Release()
    {
        foreach (var (buff, entry) in held) buff.StopManual(entry);
        // Emptied so that the next Release doesn't stop the same entries again.
        held.Clear();
    }
}

/// <summary>Healthy, his attacks deal more; wounded, they are weaker, quicker, and heal him by the percentage in the fourth parameter.</summary>
public class SkillWenShuPuSa02 : HeroStanceScript
{
    public SkillArg HpPct, AttackSpeedPct, AttackPowerPct, Damage;
    public SkillBase[] SpecificAttack1 = [];
    public SkillCureWhenDamageTarget[] SpecificAttack2 = [];

    /// <summary>
    /// With HpPct 50, exactly half his life is still stance 1 and anything less is stance 2. It
    /// never answers 0, so healing above the limit brings stance 1 back.
    /// </summary>
    protected override int StanceAt(float lifeShare) => lifeShare < Share(HpPct) ? 2 : 1;

    protected override void Enter(int stance, CharacterCom user)
    {
        if (stance == 1)
        {
            // The earning is handed on in percent, so 1.5 becomes 150; without client data it is
            // 0.
            Override(user, SpecificAttack1, Of(Damage), (Cast.ClientInfo?.Data?.Earnings ?? 0) * 100);
            return;
        }
        Hold(user.characterBuff.buffAttackSpeed, user.characterAttack.originAttackSpeed * Share(AttackSpeedPct));
        HUDText.SpawnBuff(user, "攻速提升");
        Hold(user.characterBuff.buffPower, -user.characterAttack.originPower * Share(AttackPowerPct));
        HUDText.SpawnBuff(user, "攻击下降");
        // Counted from 0, so index 3 is the fourth parameter. A shorter list, or none, makes the
        // percentage 0.
        float curePct = Cast.args?.ElementAtOrDefault(3) ?? 0;
        var attacks = Array.ConvertAll(SpecificAttack2, cure => cure.skillBase);
        foreach (var attack in attacks) attack.Change<SkillCureWhenDamageTarget, SkillArg>(cure => cure.CurePct, (cure, pct) => cure.CurePct = pct, curePct);
        // No values are passed, so the slots keep their parameters and only the attacks change.
        Override(user, attacks);
    }
}

/// <summary>Three stages as her life falls, each with one fox fire less: special attacks, then protection, then critical hits.</summary>
public class SkillYaLongDaXian02 : HeroStanceScript
{
    /// <summary>The percentages below which the stages begin, falling.</summary>
    public SkillArg HpPct1, HpPct2, HpPct3;
    public SkillArg Damage, DamagePct, Critical;
    public SkillBase[] SpecificAttack = [], NormalAttack = [];
    public SceneObject[] FoxFire = [];
    public int IconId1, IconId2, IconId3;

    /// <summary>
    /// The lowest limit is tested first, because a share below it is below the others too. With
    /// limits of 75, 50 and 25, a share of 0.6 gives stage 1, 0.4 gives 2 and 0.2 gives 3. At 0.8
    /// the answer is 0, so healing that far keeps the stage she was in.
    /// </summary>
    protected override int StanceAt(float lifeShare) => lifeShare < Share(HpPct3) ? 3 : lifeShare < Share(HpPct2) ? 2 : lifeShare < Share(HpPct1) ? 1 : 0;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        // The empty list keeps the attacks and only appends the damage to the parameters of the
        // one reached.
        Override(target, [], Of(Damage));
        base.HandleOnSkillAffect(target);
    }

    protected override void Enter(int stance, CharacterCom user)
    {
        // Stages 2 and 3 must put the normal attacks back themselves, as those of stage 1 would
        // otherwise stay.
        Override(user, stance == 1 ? SpecificAttack : NormalAttack);
        if (stance == 2) Hold(user.characterBuff.buffImmunity, Of(DamagePct));
        if (stance == 3) Hold(user.characterBuff.buffCritical, user.characterAttack.originCritical + Of(Critical));
        var (icon, fires) = stance switch { 1 => (IconId1, FoxFire.Length), 2 => (IconId2, 2), _ => (IconId3, 1) };
        user.characterSkill.OnSkillIconChanged?.Invoke(skillBase, icon, 0);
        // Lights the first ones and puts out the rest, so going back to an earlier stage lights
        // them again.
        for (int i = 0; i < FoxFire.Length; i++) FoxFire[i].Active = i < fires;
    }
}
