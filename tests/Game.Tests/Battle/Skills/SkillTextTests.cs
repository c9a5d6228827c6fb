namespace Tests.Battle;

using System.Text.RegularExpressions;
using Engine;
using Game;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>Reads the text of each skill as a player would, casts the skill, and measures every number that the text names.</summary>
[Collection("client")]
public sealed class SkillTextTests : IDisposable
{
    private const float Step = 1 / 20f, Watched = 11;

    /// <summary>The words before a number, and by how much they say that a value of somebody changes.</summary>
    private static readonly (string Words, Func<CharacterCom, float> Read)[] Gauges =
    [
        ("(攻击(、护甲)?提高|提升攻击|偷取)#%", who => who.characterAttack.Power - 100),
        ("(攻击降低|偷取)#%", who => 100 - who.characterAttack.Power),
        ("生命(、攻击、护甲)?提高#%", who => who.characterHealth.HPMax / 10 - 100),
        ("护甲提高#%", who => who.characterHealth.Armor - 100),
        ("护甲降低#%", who => 100 - who.characterHealth.Armor),
        ("攻速提高#%", who => 100 * who.characterBuff.buffAttackSpeed.value / who.characterAttack.originAttackSpeed),
        ("攻速降低#%", who => -100 * who.characterBuff.buffAttackSpeed.value / who.characterAttack.originAttackSpeed),
        ("闪避提高#", who => who.characterHealth.dodge),
        ("暴击提高#", who => who.characterAttack.Critical),
        ("命中降低#", who => -who.characterAttack.Hit),
        ("吸血提高#", who => who.characterHealth.Vampire),
        ("减伤提高#", who => who.characterHealth.DeDamage),
        ("(所受伤害减少|减少所受伤害)#%", who => who.characterBuff.buffImmunity.value),
        ("受到的伤害提高#%", who => who.characterBuff.buffAddDamage.value),
        ("造成的伤害降低#%", who => who.characterBuff.BuffReducePower.value),
        ("冷却加快#%", who => 100 * who.characterBuff.buffSpeedUpCd.value),
    ];

    private readonly SkillBench bench = new();

    public void Dispose() => bench.Dispose();

    private CharacterHealth Life => bench.User.characterHealth;

    [Fact]
    public void Amounts_times_and_sides_are_those_of_the_text()
    {
        var skills = SkillBench.BattleSkills().Where(skill => skill.Prefab.Split('_')[0] is not ("artifact" or "duel") && !Conditional.ContainsKey(skill.Prefab));
        Assert.All(skills, skill =>
        {
            var course = Watch(skill);
            for (int i = 0; i < skill.GetEffectParamCount(1); i++)
            {
                var verdicts = Verdicts(skill, i, course).ToList();
                Assert.True(verdicts.Count > 0, $"{skill.Prefab}: nothing measures ${i + 1} of {skill.Description}");
                foreach (var (promised, measured, slack) in verdicts)
                    Assert.True(Math.Abs(promised - measured) <= slack, $"{skill.Prefab}: ${i + 1} of {skill.Description} is {measured}, not {promised}");
            }
            if (skill.Description.Contains("全队")) Assert.True(course.Touched.IsSupersetOf([bench.User.c, bench.Ally.c]), $"{skill.Prefab} leaves an ally out");
            if (skill.Description.Contains("全体敌人")) Assert.Equal(3, bench.All[2..].Count(enemy => course.Touched.Contains(enemy.c)));
        });
    }

    private static IEnumerable<(float Promised, float Measured, float Slack)> Verdicts(SkillData skill, int index, Course course)
    {
        float number = skill.Number(index), withAttack = 100 * skill.Earnings + number;
        bool Says(string words) => Regex.IsMatch(skill.Description, words.Replace("#", $@"\${index + 1}"));

        foreach (var (gauge, (words, _)) in Gauges.Index())
            if (Says(words)) yield return (number, course.Peaks[gauge], 0.01f);
        if (Says("#秒")) yield return (number, course.Seconds, 0.25f);
        if (Says("共造成#点")) yield return (withAttack, course.Hits.Where(hit => hit.Victim == course.Hits[0].Victim).Sum(hit => hit.Damage), withAttack * 0.051f);
        else if (Says("#点附加伤害|另加#点的伤害")) yield return (withAttack, course.Hits.FirstOrDefault().Damage, withAttack * 0.051f);
        else if (Says("另加#点")) yield return (withAttack, course.Cures.FirstOrDefault(), 0.01f);
        if (Says("反弹(所受伤害的)?#%")) yield return (number, course.Rebounded, 0.01f);
        if (Says("已损失生命的#%")) yield return (number * 5, course.Cures.FirstOrDefault(), 0.01f);
        if (Says("#%化为生命")) yield return (number, 100 * course.Cures.FirstOrDefault() / course.Hits[0].Damage, 0.01f);
        if (Says("生命跌破#%")) yield return (number, course.LifeAtFirstBuff, 1.01f);
    }

    private sealed class Course
    {
        public float[] Peaks { get; } = new float[Gauges.Length];
        public List<(Character Victim, float Damage)> Hits { get; } = [];
        public List<float> Cures { get; } = [];
        public HashSet<Character> Touched { get; } = [];

        /// <summary>Of the buff that ends last; without any, of the cast.</summary>
        public float Seconds { get; set; }

        /// <summary>Of a blow of 100.</summary>
        public float Rebounded { get; set; }
        public float LifeAtFirstBuff { get; set; }
    }

    private Course Watch(SkillData skill)
    {
        var course = Begin(skill);
        bench.Game.Step(Step);
        if (skill.Description.Contains("生命跌破")) course.LifeAtFirstBuff = WoundUntilBuffed();
        if (skill.Description.Contains("闪避后")) Life.DoDodge!();
        if (skill.Description.Contains("倒下时")) Life.Suicide();
        if (skill.Description.Contains("反弹"))
        {
            bench.Hurt(100 / (1 - bench.User.characterBuff.buffImmunity.value / 100));
            course.Rebounded = course.Hits.FirstOrDefault().Damage;
        }
        float buffed = 0, cast = 0;
        for (float now = 0; now < 1 || now < Watched && (skill.Initiative && bench.Skill.effective || bench.All.Any(IsBuffedForATime)); now += Step)
        {
            foreach (var (gauge, (_, read)) in Gauges.Index()) course.Peaks[gauge] = Math.Max(course.Peaks[gauge], bench.All.Max(read));
            course.Touched.UnionWith(bench.All.Where(who => who.characterBuff.All.Any(buff => buff.isAffect)).Select(who => who.c));
            if (bench.All.Any(IsBuffedForATime)) buffed += Step;
            if (bench.Skill.effective) cast += Step;
            bench.Game.Step(Step);
        }
        course.Seconds = buffed > 0 ? buffed : cast;
        return course;
    }

    private Course Begin(SkillData skill)
    {
        bench.Stage();
        var course = new Course();
        foreach (var (who, health) in bench.All.Select(who => (who, who.characterHealth)))
        {
            health.Armor = health.originArmor = 100;
            health.doHurt += (_, damage, murderer, _, _) => Note(murderer?.c == bench.User.c && who.c != murderer.c, () => course.Hits.Add((who.c, damage)));
            health.doCure += (amount, _) => Note(true, () => course.Cures.Add(amount));

            void Note(bool counts, Action note)
            {
                if (!counts) return;
                note();
                course.Touched.Add(who.c);
            }
        }
        // The greatest heals need room.
        if (skill.Earnings > 3) Life.HP = bench.Ally.characterHealth.HP = 1;
        bench.Cast(skill);
        return course;
    }

    private static bool IsBuffedForATime(CharacterCom who) => who.characterSkill.silent || who.characterBuff.All.Any(buff => buff switch
    {
        BuffBaseOverlayWithEffect stacking => stacking.overlayInfos.Exists(entry => !entry.Infinite),
        _ => buff.isAffect && float.IsFinite(buff.time),
    });

    private float WoundUntilBuffed()
    {
        while (!IsBuffedForATime(bench.User) && Life.HP > 10)
        {
            Life.HP -= 10;
            bench.Game.Step(0.001f);
        }
        return Life.HP / 10;
    }

    /// <summary>Skills that wait for chance or for a state: how often a try does what, or what it comes to. A try is measured in percent or in life.</summary>
    private Dictionary<string, Func<SkillData, (float Promised, float Measured)[]>> Conditional => field ??= new()
    {
        ["shadow_night"] = skill => [(skill.Number(1), Rate(Strike, () => Took(bench.Near.characterBuff.buffHoldDamages))), (skill.Number(0), bench.User.characterAttack.Critical)],
        ["ape_stone"] = skill => [(skill.Number(0), Rate(Strike, () => bench.Near.characterHealth.Armor == 100 - skill.Number(2))), (100 + skill.Number(0) * skill.Number(1) / 100, Mean(Strike))],
        ["arrow_mastery"] = skill => [(100 + 10 * skill.Number(0), Mean(() => Strike(0.3f), 12))],
        ["stone_heart"] = skill => [(skill.Number(1), Rate(() => bench.Hurt(1), () => bench.Near.characterBuff.buffFaint.time == skill.Number(2)))],
        ["brush_study"] = skill => [(skill.Number(0), Rate(bench.Attack, () => bench.User.characterSkill.skillSlots[0].Useable))],
        ["axes_blizzard"] = skill => [(skill.Number(0), Rate(bench.Attack, () => Lost(100 * skill.Earnings + skill.Number(1)) && SlowedFor(skill.Number(2))))],
        ["equip_thunder"] = skill => [(skill.Number(0), Rate(bench.Attack, () => Lost(100 * skill.Earnings + skill.Number(1))))],
        ["lute_echo"] = skill => [(skill.Number(0), Rate(bench.Attack, () => bench.Ally.characterHealth.HP == 400 + 100 * skill.Earnings + skill.Number(1)))],
        ["fisher_wise"] = skill => [(1000 + 10 * skill.Number(0), Life.HPMax), (skill.Number(1), Rate(() => Parried = Life.onBeforeHurt!(Life, 9999, null, false, null) == 0, () => Parried))],
        ["fox_lives"] = skill => [(10 * skill.Number(0), LifeAfterDeath()), (0, LifeAfterDeath())],
        ["heal_aura"] = skill => [(400 + 2 * (100 * skill.Earnings + skill.Number(1)), After(2.2f * skill.Number(0), () => bench.Ally.characterHealth.HP))],
        ["heavy_alone"] = skill => [(110 + skill.Number(4), Mean(Strike)), (100 - skill.Number(2), Wounded(10 * skill.Number(0) - 1)), (skill.Number(3), Drained())],
        ["ape_storm"] = skill => [(100 * skill.Earnings + skill.Number(0) + skill.Number(1), 500 - bench.Near.characterHealth.HP)],
        ["guard_exorcise"] = skill => [(100 * skill.Earnings + skill.Number(0), 500 - bench.Near.characterHealth.HP)],
        ["cave_rockfall"] = skill => [(skill.Number(1), Rate(() => Recast(skill), () => bench.Near.characterBuff.buffFaint.time == skill.Number(2), 150))],
        ["tea_drug"] = skill => [(skill.Number(1), Rate(() => Recast(skill), () => bench.Near.characterBuff.buffFaint.time == skill.Number(2), 150))],
        ["petal_hush"] = skill => [(skill.Number(0), Rate(() => Recast(skill), () => bench.Near.Get<SimpleSilenceBuff>()?.time == skill.Number(1), 150))],
    };

    [Fact]
    public void Chances_and_conditions_are_those_of_the_text() => Assert.All(SkillBench.BattleSkills().Where(skill => Conditional.ContainsKey(skill.Prefab)), skill =>
    {
        Begin(skill);
        foreach (var (promised, measured) in Conditional[skill.Prefab](skill))
            Assert.True(Math.Abs(promised - measured) <= promised * (promised < 100 ? 0.25f : 0.051f), $"{skill.Prefab}: {measured}, not {promised}");
    });

    private bool Parried { get; set; }

    /// <summary>In percent. Everybody is as before at each try.</summary>
    private float Rate(Action act, Func<bool> happened, int tries = 1000) => 100f * Enumerable.Range(0, tries).Count(_ =>
    {
        Refresh();
        act();
        return happened();
    }) / tries;

    /// <summary>The life that a try takes from the target.</summary>
    private float Mean(Action act, int tries = 300) => Enumerable.Range(0, tries).Average(_ =>
    {
        Refresh();
        act();
        return 500 - bench.Near.characterHealth.HP;
    });

    private void Refresh()
    {
        (Life.HP, bench.Ally.characterHealth.HP, bench.Near.characterHealth.HP, bench.Far.characterHealth.HP) = (600, 400, 500, 1000);
        bench.User.characterSkill.skillSlots[0].StartCd();
        bench.Near.characterBuff.RemoveDebuff();
        bench.Near.Get<SimpleSilenceBuff>()?.DestroySelf();
    }

    private void Strike() => Strike(0);

    private void Strike(float flight)
    {
        var blow = bench.User.characterAttack.AttackSlots[0];
        SkillBase.SpawnSkill(blow.skillObject!, new(blow, default, default, bench.User, bench.Near, bench.User.Host, false, false), true);
        if (flight > 0) bench.Game.Play(flight);
    }

    private void Recast(SkillData skill)
    {
        bench.Skill.Despawn();
        bench.Cast(skill);
        bench.Game.Play(0.75f, 0.25f);
    }

    private static bool Took(List<BuffHoldDamage> poisons) => poisons.Exists(poison => poison.isAffect);
    private bool Lost(float life) => Math.Abs(500 - bench.Near.characterHealth.HP - life) <= life * 0.051f;
    private bool SlowedFor(float seconds) => bench.Near.characterBuff.buffMoveSpeed.GetRemainTime() == seconds;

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

    private float Wounded(float life)
    {
        Life.HP = life;
        return After(0.1f, () => bench.User.characterAttack.Power);
    }

    private float Drained()
    {
        var (own, other) = (Life.HP, bench.Near.characterHealth.HP);
        Strike();
        return 100 * (Life.HP - own) / (other - bench.Near.characterHealth.HP);
    }

    [Fact]
    public void Artifacts_add_their_own_attack_as_often_as_the_text_says()
    {
        var artifact = Client.Me.Artifact = new ArtifactInfo(new JObject { ["ID"] = 3001, ["Level"] = 1, ["Exp"] = 0, ["MainSkill"] = 740001 }, 0);
        Assert.All(SkillBench.BattleSkills().Where(skill => skill.Prefab.StartsWith("artifact_")), skill =>
        {
            var course = Watch(skill);
            if (skill.Prefab == "artifact_ward") Assert.InRange(course.Seconds - skill.Number(0), -0.25f, 0.25f);
            else Assert.Equal(skill.Number(0) + skill.Number(1) * artifact.Attr.Attack, course.Hits.Select(hit => hit.Damage).Concat(course.Cures).First(), 0.01f);
            if (skill.Description.Contains("六次")) Assert.Equal(6, course.Hits.Count);
        });
    }
}

file static class SkillNumbers
{
    /// <summary>A parameter as the text shows it at first.</summary>
    public static float Number(this SkillData skill, int index) => skill.GetEffectParam(index, 1, 1)!.Value;
}
