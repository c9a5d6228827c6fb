/*
 * Measures the skills whose numbers are chances or depend on a state, which a single watched cast
 * cannot show. `Conditional` maps a skill's prefab to a `Trial` that returns pairs of promised and
 * measured values, and the test compares them after `Begin` has staged and cast the skill. `Rate`
 * and `Mean` repeat an act many times and call `Refresh` before each try, so the life values set
 * there are the ones that `Loss` and the table count from. The keys of the table also tell the
 * test of plain amounts which skills to leave out.
 */
namespace Tests.Battle;

using Engine;
using Game;

/// <summary>The skills that wait for chance or for a state.</summary>
public sealed partial class SkillTextTests
{
    /// <summary>
    /// Fewer than the usual 1000, because each recast plays 0.75 seconds of the fight: 150 of them
    /// already take 112.5.
    /// </summary>
    private const int Recasts = 150;

    /// <param name="n">The skill's numbers.</param>
    /// <param name="attack">What the caster's attack adds.</param>
    private delegate (float Promised, float Measured)[] Trial(float[] n, float attack);

    private CharacterBuff Target => bench.Near.characterBuff;
    /// <summary>
    /// The 500 is the life that `Refresh` gives to the near enemy; the two must change together.
    /// </summary>
    private float Loss => 500 - bench.Near.characterHealth.HP;

    /// <summary>
    /// Built on first use, since its lambdas need the instance and a field initialiser may not
    /// refer to it. The pairs of an entry are measured from left to right on one fight, so their
    /// order counts: `fox_lives` must rise from the first death and stay dead after the second, and
    /// in `heavy_alone` the wound is still there when `Drained` strikes. For a mean, chance and
    /// extra are multiplied: 20 percent of 50 more gives 100 + 20 * 50 / 100 = 110.
    /// </summary>
    private Dictionary<string, Trial> Conditional => field ??= new()
    {
        ["shadow_night"] = (n, _) => [(n[0], bench.User.characterAttack.Critical), (n[1], Rate(Strike, () => PoisonedFor(n[2])))],
        ["ape_stone"] = (n, _) => [(n[0], Rate(Strike, () => bench.Near.characterHealth.Armor == 100 - n[2])), (100 + n[0] * n[1] / 100, Mean(Strike))],
        ["arrow_mastery"] = (n, _) => [(100 + 10 * n[0], Mean(() => Strike(0.3f), 12))],
        ["stone_heart"] = (n, _) => [(1000 + 10 * n[0], Life.HPMax), (n[1], Rate(() => bench.Hurt(1), () => Target.buffFaint.time == n[2]))],
        ["brush_study"] = (n, _) => [(n[0], Rate(bench.Attack, () => bench.User.characterSkill.skillSlots[0].Useable))],
        ["axes_blizzard"] = (n, attack) => [(n[0], Rate(bench.Attack, () => Lost(attack + n[1]) && SlowedFor(n[2])))],
        ["equip_thunder"] = (n, attack) => [(n[0], Rate(bench.Attack, () => Lost(attack + n[1])))],
        ["lute_echo"] = (n, attack) => [(n[0], Rate(bench.Attack, () => bench.Ally.characterHealth.HP == 400 + attack + n[1]))],
        ["fisher_wise"] = (n, _) => [(1000 + 10 * n[0], Life.HPMax), (n[1], Rate(Refresh, Parries))],
        ["fox_lives"] = (n, _) => [(10 * n[0], LifeAfterDeath()), (0, LifeAfterDeath())],
        ["heal_aura"] = (n, attack) => [(2 * (attack + n[1]), After(2.2f * n[0], () => bench.Ally.characterHealth.HP - 400))],
        ["heavy_alone"] = (n, attack) => [(100 + attack + n[4], Mean(Strike)), (100 - n[2], Wounded(10 * n[0] - 1)), (n[3], Drained())],
        ["ape_storm"] = (n, attack) => [(attack + n[0] + n[1], Loss)],
        ["guard_exorcise"] = (n, attack) => [(attack + n[0], Loss)],
        ["cave_rockfall"] = (n, _) => [(n[1], Rate(Recast, () => Target.buffFaint.time == n[2], Recasts))],
        ["tea_drug"] = (n, _) => [(n[1], Rate(Recast, () => Target.buffFaint.time == n[2], Recasts))],
        ["petal_hush"] = (n, _) => [(n[0], Rate(Recast, () => bench.Near.Get<SimpleSilenceBuff>()?.time == n[1], Recasts))],
    };

    /// <summary>
    /// A promised chance of 20 may come out between 15 and 25, a promised blow of 200 may be off by
    /// 10.2, and a promised 0 must be met exactly.
    /// </summary>
    [Fact]
    public void Chances_and_conditions_are_those_of_the_text() =>
        Assert.All(SkillBench.BattleSkills().Where(skill => Conditional.ContainsKey(skill.Prefab)), skill =>
        {
            Begin(skill);
            // Chances, which lie below 100, stray further than hits do.
            foreach (var (promised, measured) in Conditional[skill.Prefab](Numbers(skill), 100 * skill.Earnings))
                Assert.True(Math.Abs(promised - measured) <= promised * (promised < 100 ? 0.25f : 0.051f), $"{skill.Prefab}: {measured}, not {promised}");
        });

    /// <summary>In percent. Everybody is as before at each try.</summary>
    private float Rate(Action act, Func<bool> happened, int tries = 1000) => 100f * Enumerable.Range(0, tries).Count(_ =>
    {
        // Refreshed before the act and not after it, so that the first try starts from the same
        // values as the others and `happened` sees only what this try has done.
        Refresh();
        act();
        return happened();
    }) / tries;

    /// <summary>The life that a try takes from the target.</summary>
    private float Mean(Action act, int tries = 300) => Enumerable.Range(0, tries).Average(_ =>
    {
        Refresh();
        act();
        return Loss;
    });

    /// <summary>
    /// Brings back the life values, the cooldown and the target's debuffs that the trials read.
    /// </summary>
    private void Refresh()
    {
        Life.HP = 600;
        bench.Ally.characterHealth.HP = 400;
        bench.Near.characterHealth.HP = 500;
        bench.Far.characterHealth.HP = 1000;
        // The slot is put on cooldown, so that finding it useable after an attack means that the
        // skill has freed it.
        bench.User.characterSkill.skillSlots[0].StartCd();
        Target.RemoveDebuff();
        // The silence is a component of its own and is ended separately from the debuffs.
        bench.Near.Get<SimpleSilenceBuff>()?.DestroySelf();
    }

    private void Strike() => Strike(0);

    /// <summary>
    /// Spawns the skill of the first attack slot directly. With a `flight` of 0 no time passes and
    /// the blow must count at once; an arrow needs some time to arrive.
    /// </summary>
    private void Strike(float flight)
    {
        var blow = bench.User.characterAttack.AttackSlots[0];
        SkillBase.SpawnSkill(blow.skillObject!, new(blow, default, default, bench.User, bench.Near, bench.User.Host, false, false), true);
        if (flight > 0) bench.Game.Play(flight);
    }

    private void Recast()
    {
        // Read before the despawn, while the running skill can still be asked for its data.
        var skill = bench.Skill.skillInfo.ClientInfo!.Data!;
        bench.Skill.Despawn();
        bench.Cast(skill);
        bench.Game.Play(0.75f, 0.25f);
    }

    private bool PoisonedFor(float seconds) => Target.buffHoldDamages.Exists(poison => poison.isAffect && poison.time == seconds);
    /// <summary>
    /// Asks the hook what would be left of a blow of 9999, without dealing one; 0 means that it was
    /// parried.
    /// </summary>
    private bool Parries() => Life.onBeforeHurt!(Life, 9999, null, false, null) == 0;
    private bool Lost(float life) => Math.Abs(Loss - life) <= life * 0.051f;
    private bool SlowedFor(float seconds) => Target.buffMoveSpeed.GetRemainTime() == seconds;

    /// <summary>
    /// The value comes as a function, because as a plain argument it would be read before the time
    /// is played.
    /// </summary>
    private float After(float seconds, Func<float> value)
    {
        bench.Game.Play(seconds);
        return value();
    }

    private float LifeAfterDeath()
    {
        Life.Suicide();
        return Life.HP;
    }

    /// <summary>
    /// Sets the life directly and gives the skill 0.1 seconds to notice it before the power is
    /// read.
    /// </summary>
    private float Wounded(float life)
    {
        Life.HP = life;
        return After(0.1f, () => bench.User.characterAttack.Power);
    }

    /// <summary>
    /// Life gained in percent of life taken: 30 gained from a blow of 120 is 25. A blow that
    /// changes neither gives NaN, which fails the comparison.
    /// </summary>
    private float Drained()
    {
        var (own, other) = (Life.HP, bench.Near.characterHealth.HP);
        Strike();
        return 100 * (Life.HP - own) / (other - bench.Near.characterHealth.HP);
    }
}
