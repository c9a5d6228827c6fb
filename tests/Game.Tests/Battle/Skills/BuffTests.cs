/*
 * Checks buffs by what they do to a character's numbers, state and life. Most cases are skills
 * written as strings of parts, which a SkillBench casts and judges by a condition (Holds) or by
 * the change of life of its five characters (Changes); Shifts builds on Holds for values that must
 * rise or fall and come back. Other tests call the static buff methods directly, and those call
 * bench.Stage() before they touch a character. xUnit makes a new instance, and so a new bench, for
 * each test, while the rows of a case table share one.
 */
namespace Tests.Battle;

using Engine;
using Game;
using State = CharacterFSM.State;

[Collection("client")]
public sealed class BuffTests : IDisposable
{
    /// <summary>
    /// These parts choose whom the parts after them act on: the first reaches Near alone, the
    /// second the three enemies in bench.All[2..].
    /// </summary>
    private const string OnTarget = "SkillAffectTargetAtSpawn", OnEnemies = "SkillAffectTargetTeamDelay";

    private readonly SkillBench bench = new();

    /// <summary>
    /// Looked up afresh on each use, so the lambdas in the case tables can be built before anybody
    /// is staged and still read the Near of the moment.
    /// </summary>
    private CharacterAttack Attack => bench.Near.characterAttack;
    private CharacterHealth Health => bench.Near.characterHealth;
    private CharacterBuff Buffs => bench.Near.characterBuff;

    public void Dispose() => bench.Dispose();

    /// <summary>
    /// Given before a cast, this makes Near resist control: a faint on all enemies then gives "-xx"
    /// instead of "xxx".
    /// </summary>
    private void Immune() => BuffImmunityControl.ImmunityControl(bench.Near, -1, null, 0);

    [Fact]
    public void Of_two_rebounds_the_stronger_counts_until_it_ends()
    {
        bench.Stage();
        BuffReboundDamage.ReboundDamage(bench.Near, 1, 50, 9, null, 0);
        BuffReboundDamage.ReboundDamage(bench.Near, 3, 20, 4, null, 0);
        // The waits add up, so the looks come at 0.5, 1.5 and 3.5 s. First both run and 9 beats 4;
        // then the one-second entry is over and 4 is left; at last the three-second entry has
        // ended too and the value is 0.
        foreach (var (seconds, flat) in ((float, float)[])[(0.5f, 9), (1, 4), (2, 0)])
        {
            bench.Game.Play(seconds);
            Assert.Equal(flat, Buffs.buffReboundDamage.reboundDamage);
        }
    }

    /// <summary>The value differs by so much while the buff lasts, and is back when it has ended.</summary>
    private void Shifts(string parts, Func<float> value, float by, Action? end = null, string root = "")
    {
        // The value is noted before the cast and again while the buff runs; then end is called, if
        // given, and another 0.6 s are played. With the 0.5 s handed to Holds that makes 1.1 s,
        // just past the one second most givers last. The difference has a tolerance of 0.001, but
        // the value must return exactly.
        float before = 0, during = 0;
        bench.Holds(parts, () => Math.Abs(during - before - by) < 0.001f && value() == before, () => before = value(), () =>
        {
            during = value();
            end?.Invoke();
            bench.Game.Play(0.6f);
        }, 0.5f, root);
    }

    /// <summary>
    /// Without add='true' a value is taken away: 10 percent of a power of 100 and 5 more give -15.
    /// With isOriginPower='false' the percentage counts on the power as already raised: (100 + 100)
    /// * 1.5 = 300, which is 200 above the start. In the AddDamage row the percentages do not add
    /// up: 80 is the larger percent, 30, plus the flat 50.
    /// </summary>
    [Fact]
    public void Values_are_raised_and_lowered_for_a_time()
    {
        (string giver, Func<float> value, float by)[] cases =
        [
            ("AttackPower time='1' pct='10' value='5'", () => Attack.Power, -15),
            ("AttackPower time='1' add='true' value='100'; SkillBuffAttackPower time='1' add='true' pct='50' isOriginPower='false'", () => Attack.Power, 200),
            ("AttackSpeed time='1' add='true' value='.5'", () => Buffs.buffAttackSpeed.value, 0.5f),
            ("Critical time='1' add='true' value='7'", () => Attack.Critical, 7),
            ("CriticalLv Time='1' Add='true' Value='7'", () => Attack.CriticalLv, 7),
            ("DeCritical time='1' value='7'", () => Health.DeCritical, -7),
            ("DeDamage Time='1' Add='true' Value='7'", () => Health.DeDamage, 7),
            ("Dodge time='1' add='true' value='7'", () => Health.dodge, 7),
            ("Hit Time='1' Value='7'", () => Attack.Hit, -7),
            ("PhysicsArmor time='1' add='true' value='30'; SkillBuffMagicArmor time='1' add='true' value='20'", () => Health.Armor, 50),
            ("PhysicsArmorWithSwitch time='1' value='7'", () => Health.Armor, 0),
            ("PhysicsDeArmor Time='1' Add='true' Value='7'; SkillBuffMagicDeArmor Time='1' Value='2'", () => Attack.DeArmor, 5),
            ("Tough Time='1' Add='true' Value='7'", () => Health.Tough, 7),
            ("Vampire time='1' add='true' value='7'", () => Health.Vampire, 7),
            ("MoveSpeed time='1' value='2'", () => Buffs.buffMoveSpeed.Speed, -2),
            ("MoveSpeedToSpecificEthnicWithExtraTime time='.2' value='2' EthnicType='Human' ExtraTime='.8'", () => Buffs.buffMoveSpeed.Speed, -2),
            ("SpeedUpCD time='1' add='true' value='50'", () => Buffs.buffSpeedUpCd.finalValue, 0.5f),
            ("AddDamage time='1' percent='30'; SkillBuffAddDamage time='1' percent='10' addDamage='50' OnlyAffectMonstor='true'",
                () => Buffs.buffAddDamage.value + Buffs.buffAddDamage.addDamage, 80),
            ("ReducePower Time='1' Percent='20' Power='5'", () => Buffs.BuffReducePower.value + Buffs.BuffReducePower.Power, 25),
            ("Immunity time='1' immunityLevel='40'; SkillBuffImmunityBySpecialArg time='1' immunityLevel='90' Arg='0'", () => Buffs.buffImmunity.value, 40),
            ("God", () => Attack.Power, 0),
        ];
        // The prefix "SkillBuff" is put before the first part of a row only, so a second part in
        // the same row has to carry its full name.
        foreach (var (giver, value, by) in cases) Shifts($"{OnTarget}; SkillBuff{giver}", value, by);
        bench.Holds("SkillAffectUserAtSpawned; SkillBuffAddDamage time='5' percent='30' OnlyAffectMonstor='true'",
            () => bench.User.characterBuff.buffAddDamage.value == 0);
    }

    /// <summary>
    /// These givers have no time of their own. The _Passive rows read the user, the others Near.
    /// Two parts in a row are summed, as in 7 - 2 = 5 for the passive armours, and 20 percent of a
    /// maximum life of 1000 is 200.
    /// </summary>
    [Fact]
    public void Halos_and_passives_last_as_long_as_their_cast()
    {
        (string giver, Func<float> value, float by)[] cases =
        [
            ("AttackPower_Halo pct='10'", () => Attack.Power, -10),
            ("AttackPower_Halo_Interval add='true' value='7'", () => Attack.Power, 7),
            ("PhysicsArmor_Halo add='true' value='7'; SkillBuffMagicArmor_Halo add='true' value='1'", () => Health.Armor, 8),
            ("MaxHp_Halo add='true' pct='20'", () => Health.HPMax, 200),
            ("AttackSpeedHalo Value='.2'", () => Buffs.buffAttackSpeed.value, -0.2f),
            ("AddDamageHalo Percent='7'", () => Buffs.buffAddDamage.value, 7),
            ("ImmunityHalo ReduceDamage='7'", () => Buffs.buffImmunity.reduceDamage, 7),
            ("HoldCureHalo Interval='9'", () => Buffs.buffHoldCures.Count, 1),
            ("AttackPower_Passive add='true' pct='10'", () => bench.User.characterAttack.Power, 10),
            ("Critical_Passive add='true' value='7'", () => bench.User.characterAttack.Critical, 7),
            ("Dodge_Passive add='true' value='7'", () => bench.User.characterHealth.dodge, 7),
            ("PhysicsArmor_Passive add='true' value='7'; SkillBuffMagicArmor_Passive value='2'", () => bench.User.characterHealth.Armor, 5),
            ("MaxHP_Passive add='true' pct='20'", () => bench.User.characterHealth.HPMax, 200),
        ];
        // Nothing would end these buffs within the test, so the skill is despawned as the end
        // step, and the value must be back after that.
        foreach (var (giver, value, by) in cases) Shifts($"SkillBuff{giver}", value, by, () => bench.Skill.Despawn());
        // The halo must also end when its caster is destroyed and not only when the skill is
        // despawned.
        Shifts("SkillBuffAttackPower_Halo pct='10'", () => Attack.Power, -10, () => bench.User.Host.Destroy());
        // The five numbers are the user, his ally and the three enemies. ExceptSelf leaves the
        // caster at 0, so only the ally gains.
        bench.Changes("SkillBuffMaxHp_Halo add='true' value='200' ExceptSelf='true'", [0, 200, 0, 0, 0], root: "side='Ally'");
        // Arrive is called inside the condition, after the cast, so the halo must also reach
        // somebody who was not there when it began.
        bench.Holds("SkillBuffAddDamageHalo Percent='7'", () => bench.Arrive().characterBuff.buffAddDamage.value == 7);
    }

    [Fact]
    public void Entries_end_one_by_one_and_are_removed_by_their_sign()
    {
        bench.Stage();
        BuffPower.ChangePower(bench.Near, 1, 50, "effect/buffs/rage", 0);
        BuffPower.ChangePower(bench.Near, 3, -20, "effect/buffs/weak", 0);
        // 100 + 50 - 20 = 130, with one effect shown for each entry.
        Assert.Equal((130, 2), (Attack.Power, bench.Near.AllBelow<BuffEffect>().Count));
        bench.Game.Play(1.2f);
        // The one-second entry has ended and taken its own effect along; the weakening stays, so
        // 100 - 20 = 80.
        Assert.Equal((80, 1), (Attack.Power, bench.Near.AllBelow<BuffEffect>().Count));

        BuffPower.ChangePower(bench.Near, 9, 5, null, 0);
        BuffFaint.Faint(bench.Near, 9, null, 0);
        bench.Cast(bench.Write($"{OnTarget}; SkillRemoveDebuff"));
        // Removing debuffs takes the -20 and the faint but leaves the +5, hence 105 and a
        // character that is idle again.
        Assert.Equal((105, true), (Attack.Power, bench.Near.characterState.IsCurrentState(State.Idle)));

        // Applying the attributes again must not lose a running entry: the +5 still lies on top of
        // originPower until the buffs are removed.
        bench.Near.c.ApplyAttr(bench.Near.c.info!, false, null);
        Assert.Equal(Attack.originPower + 5, Attack.Power);
        bench.Cast(bench.Write($"{OnTarget}; SkillRemoveBuff"));
        Assert.Equal(Attack.originPower, Attack.Power);

        BuffHoldDamage.HoldDamage(bench.Near, bench.User, 1, 1, 9, 0, 1, "effect/buffs/burn", 0);
        Health.Suicide();
        // Given after death, this entry must neither take effect nor leave an effect object
        // behind, just as the burning from before must be gone.
        BuffPower.ChangePower(bench.Near, 9, 5, "effect/buffs/rage", 0);
        Assert.DoesNotContain(Buffs.All, buff => buff.isAffect);
        Assert.Empty(bench.Near.AllBelow<BuffEffect>());
    }

    [Fact]
    public void Simple_buffs_outlast_a_cleansing_but_not_their_bearer()
    {
        bench.Stage();
        bench.Cast(bench.Write($"{OnTarget}; SkillAddSimpleDisableCureBuff time='9'; SkillAddSimpleSlienceBuff time='9'; SkillAddSimpleReboundBuff time='9'"));
        bench.Game.Step();
        bench.Cast(bench.Write($"{OnTarget}; SkillRemoveDebuff; SkillRemoveBuff"));
        bench.Game.Step();
        // Both removals leave the silence and the ban on cures in place. Three buffs were given,
        // yet a single effect object is expected; death clears that one as well.
        Assert.Equal((true, true, 1), (Health.disableCure, bench.Near.characterSkill.silent, bench.Near.AllBelow<BuffEffect>().Count));
        Health.Suicide();
        Assert.Empty(bench.Near.AllBelow<BuffEffect>());
    }

    /// <summary>
    /// Starts of 5 and 1 s, in either order, still run after 4 s, so the longer one counts. A
    /// second start of 0 does not prolong the first, which is over after 2 s. A start of -1 has no
    /// end, and a later start of 1 s does not give it one.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 4, true)]
    [InlineData(1, 5, 4, true)]
    [InlineData(1, 0, 2, false)]
    [InlineData(-1, 1, 9, true)]
    public void A_second_start_never_shortens_a_run(float first, float second, float after, bool runs)
    {
        bench.Stage();
        Buffs.BuffSpecialSkillImmunity.Start(first, 0);
        Buffs.BuffSpecialSkillImmunity.Start(second, 0);
        bench.Game.Play(after);
        Assert.Equal(runs, Buffs.BuffSpecialSkillImmunity.isAffect);
    }

    /// <summary>
    /// The expected text has one letter per enemy, Near first, with x for fainted. For BySkillArg
    /// the argument must match ValueToFaint: 'arg 1' is 2 and hits, 2.1 misses.
    /// </summary>
    [Fact]
    public void Faints_choose_their_victims()
    {
        (string giver, string fainted)[] cases =
        [
            ("", "xxx"),
            (" enableLevelControl='true' hitLevel='10' hitRate='.1'", "---"),
            ("BySkillArg Arg='arg 1' ValueToFaint='2'", "xxx"),
            ("BySkillArg Arg='2.1' ValueToFaint='2'", "---"),
            ("HaveAChance rate='-1'", "---"),
            ("ToSpecificEthnic EthnicType='Monster'", "-xx"),
            ("ToSpecificEthnicBySkillArg EthnicType='Monster' Arg='1'", "xxx"),
            ("ToSpecificSex IsGirl='true'", "--x"),
        ];
        foreach (var (giver, fainted) in cases) bench.Holds($"{OnEnemies}; SkillBuffFaint{giver} faintTime='2'", () => Fainted() == fainted);
        // A human faints for 0.5 + 1 s and the others for 0.5 s, so at the look only Near is still
        // down.
        bench.Holds($"{OnEnemies}; SkillBuffFaintToSpecificEthnicWithExtraTime EthnicType='Human' faintTime='.5' ExtraTime='1'", () => Fainted() == "x--");
        bench.Holds($"{OnEnemies}; SkillBuffFaint faintTime='2'", () => Fainted() == "-xx", Immune);
        bench.Holds($"{OnEnemies}; SkillBuffFaint faintTime='2'", () => Fainted() == "-xx", () => Health.Tough = 1e6f);
        // Level control, which let nobody faint at a hitRate of .1, lets all three faint once the
        // rate is 1 and the caster's Critical is huge.
        bench.Holds($"{OnEnemies}; SkillBuffFaint faintTime='2' enableLevelControl='true' hitRate='1'", () => Fainted() == "xxx",
            () => bench.User.characterAttack.Critical = 1e6f);

        string Fainted() => string.Concat(bench.All[2..].Select(enemy => enemy.characterState.IsCurrentState(State.Faint) ? 'x' : '-'));
    }

    /// <summary>
    /// heedsImmunity says whether immunity to control should stop the effect; the rows with false
    /// must work on an immune Near too.
    /// </summary>
    [Fact]
    public void Controls_take_hold_unless_he_is_immune()
    {
        (string giver, Func<bool> holds, bool heedsImmunity)[] cases =
        [
            ("BuffStun", () => bench.Near.characterState.IsCurrentState(State.Stun), true),
            ("BuffRepel repelTime='.6' repelSpeed='2'", () => bench.Near.Position is { Y: > 1.5f, Z: > 2.8f }, true),
            ("BuffMoveSpeed time='1' pct='100'", () => Buffs.buffMoveSpeed.Speed == 0.1f, true),
            ("BuffSarcasm time='1'", () => Attack.Hatred!.GetMaxHatredCharacter()?.c == bench.User.c && Buffs.buffSarcasm.isAffect, false),
            ("BuffSprint speed='5'", () => bench.Near.Position.Z > 3, false),
            ("AddSimpleSlienceBuff time='1'", () => bench.Near.characterSkill.silent, true),
            ("AddSimpleSlienceBuffHaveAChance time='1' argChance='100'", () => bench.Near.characterSkill.silent, true),
            ("AddSimpleSlienceBuffWithSpeSkillImmunity time='.1' extendTime='1'", () => bench.Near.characterSkill.silent, true),
            ("AddSimpleDisableCureBuff time='1'", () => Health.disableCure, false),
            ("AddSimpleDisableImmunityBuff time='1'", () => Buffs.disableImmunity && Buffs.buffImmunity.value == 0, false),
            ("BreakImmunityBySkillArg Arg='arg 1' ArgValue='2'", () => !Buffs.BuffImmunityControl.isAffect && Buffs.buffImmunity.value == 0, false),
        ];
        // Each row runs twice. The effect must hold unless Near is immune and the row heeds it,
        // and in that one case it must fail: BuffStun has to stun without immunity and must not
        // with it.
        foreach (var (giver, holds, heedsImmunity) in cases)
            foreach (bool isImmune in (bool[])[false, true])
                bench.Holds($"{OnTarget}; Skill{giver}", () => holds() != (isImmune && heedsImmunity), () =>
                {
                    Attack.AttackCd = -1;
                    Buffs.BuffStun.Immunity = false;
                    // A start of -1 runs without end. The row with time='.1' extendTime='1' is
                    // looked at after 0.3 s, when its plain 0.1 s would already be over.
                    Buffs.BuffSpecialSkillImmunity.Start(-1, 0);
                    // Gives the rows that disable or break immunity something to remove; without
                    // it their value of 0 would prove nothing.
                    BuffImmunity.Immunity(bench.Near, 9, 50, 0, null, 0);
                    if (isImmune) Immune();
                }, seconds: 0.3f);
        // After 2 s both have run out, so he must be idle, back on the ground and able to use
        // skills again.
        bench.Holds($"{OnTarget}; SkillBuffRepel repelTime='.5' repelSpeed='1'; SkillAddSimpleSlienceBuff time='1'",
            () => bench.Near.characterState.IsCurrentState(State.Idle) && bench.Near.Position.Y < 0.2f && !bench.Near.characterSkill.silent, seconds: 2);
    }

    /// <summary>
    /// An interval of .5 within 1.7 s leaves room for ticks at 0.5, 1 and 1.5 s, so damage of 50
    /// costs 150. In the ExtraTime row .5 s is too short for an interval of 1 s; the extra second
    /// makes room for one tick.
    /// </summary>
    [Fact]
    public void Life_changes_over_time_in_ticks()
    {
        const string Thrice = "interval='.5' time='1.7'";
        (string giver, float[] changes)[] cases =
        [
            ($"Damage {Thrice} damage='50'", [-150, -150, -150]),
            ($"Damage {Thrice} customSeparate='true' separate='10'", [-30, -30, -30]),
            ($"DamageHaveAChance {Thrice} rate='-1'", [0, 0, 0]),
            ($"DamageToSpecificEthnic {Thrice} EthnicType='Human'", [-100, 0, 0]),
            ("DamageToSpecificEthnicWithExtraTime interval='1' time='.5' ExtraTime='1' EthnicType='Human'", [-100, 0, 0]),
            ("DamageOrCure time='1' damageRate='100'", [-100, -100, -100]),
            ($"Cure {Thrice} separate='2'", [150, 150, 150]),
            ($"Cure_EarnFromSkillArg {Thrice} earing='.1'", [30, 30, 30]),
        ];
        // 2.5 s outlast the longest row, so a fourth tick would show up in the sums.
        foreach (var (giver, changes) in cases) bench.Changes($"{OnEnemies}; SkillBuffHold{giver}", [0, 0, .. changes], seconds: 2.5f);
    }
}
