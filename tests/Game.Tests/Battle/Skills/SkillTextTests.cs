/*
 * Compares the numbers in skill descriptions with what happens in a staged fight. `Watch` casts a
 * skill through `Begin`, provokes whatever the text says it waits for, and steps the fight while a
 * `Course` collects peaks, hits, cures and durations. `Verdicts` then looks for each parameter's
 * place in the text and, by the words around it, picks the measurement that it must equal. Skills
 * listed in `Conditional` are left to their own trials, and artifacts have a test of their own at
 * the end.
 */
namespace Tests.Battle;

using System.Text.RegularExpressions;
using Engine;
using Game;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>Reads the text of each skill as a player would, casts the skill, and measures every number that the text names.</summary>
[Collection("client")]
public sealed partial class SkillTextTests : IDisposable
{
    /// <summary>
    /// Seconds of fight per step, and the longest that a skill is watched.
    /// </summary>
    private const float Step = 1 / 20f, Watched = 11;

    /// <summary>The words before a number, and by how much they say that a value of somebody changes.</summary>
    private static readonly (string Words, Func<CharacterCom, float> Read)[] Gauges =
    [
        ("(攻击(、护甲)?提高|偷取)#%", who => who.characterAttack.Power - 100),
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
        ("所受伤害减少#%", who => who.characterBuff.buffImmunity.value),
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
        // Artifact and duel skills are told by the first word of their prefab and left out here.
        var skills = SkillBench.BattleSkills().Where(skill => skill.Prefab.Split('_')[0] is not ("artifact" or "duel"));
        Assert.All(skills.Where(skill => !Conditional.ContainsKey(skill.Prefab)), skill =>
        {
            // One watched cast serves all parameters of the skill.
            var course = Watch(skill);
            for (int i = 0; i < skill.GetEffectParamCount(1); i++)
            {
                var verdicts = Verdicts(skill, i, course).ToList();
                // A parameter that no wording matches is a failure too, so a text with a new
                // phrase needs a new gauge or a new line in `Verdicts`.
                Assert.True(verdicts.Count > 0, $"{skill.Prefab}: nothing measures ${i + 1} of {skill.Description}");
                foreach (var (promised, measured, slack) in verdicts)
                    Assert.True(Math.Abs(promised - measured) <= slack, $"{skill.Prefab}: ${i + 1} of {skill.Description} is {measured}, not {promised}");
            }
            if (skill.Description.Contains("全队")) Assert.True(course.Touched.IsSupersetOf([bench.User.c, bench.Ally.c]), $"{skill.Prefab} leaves an ally out");
            // The first two of `bench.All` are the caster's side; the three enemies follow.
            if (skill.Description.Contains("全体敌人")) Assert.Equal(3, bench.All[2..].Count(enemy => course.Touched.Contains(enemy.c)));
        });
    }

    private static IEnumerable<(float Promised, float Measured, float Slack)> Verdicts(SkillData skill, int index, Course course)
    {
        // Some texts name only what is added to the attack. With an attack of 100, earnings of 1.5
        // and a number of 40, the blow should be 190.
        float number = Numbers(skill)[index], withAttack = 100 * skill.Earnings + number;
        // The words are regular expressions in which `#` stands for the parameter: for index 0 it
        // becomes `\$1`, which matches a literal `$1` in the description.
        bool Says(string words) => Regex.IsMatch(skill.Description, words.Replace("#", $@"\${index + 1}"));

        // A gauge's position in `Gauges` is also its index in `Peaks`. The gauges subtract the
        // starting values, so a maximum life of 1200 reads as 1200 / 10 - 100 = 20.
        foreach (var (gauge, (words, _)) in Gauges.Index())
            if (Says(words)) yield return (number, course.Peaks[gauge], 0.01f);
        // The slack is five steps of the watch.
        if (Says("#秒")) yield return (number, course.Seconds, 0.25f);
        // The order of these branches matters. The text for added damage also contains the shorter
        // words for added healing, so it has to be tried first or the damage would be sought among
        // the cures.
        if (Says("共造成#点")) yield return (withAttack, course.Hits.Where(hit => hit.Victim == course.Hits[0].Victim).Sum(hit => hit.Damage), withAttack * 0.051f);
        else if (Says("#点附加伤害|另加#点的伤害")) yield return (withAttack, course.Hits.FirstOrDefault().Damage, withAttack * 0.051f);
        else if (Says("另加#点")) yield return (withAttack, course.Cures.FirstOrDefault(), 0.01f);
        if (Says("反弹(所受伤害的)?#%")) yield return (number, course.Rebounded, 0.01f);
        // Fits a caster who lacks 500 life: 20 percent of that is 100, which is 20 * 5.
        if (Says("已损失生命的#%")) yield return (number * 5, course.Cures.FirstOrDefault(), 0.01f);
        if (Says("#%化为生命")) yield return (number, 100 * course.Cures.FirstOrDefault() / course.Hits[0].Damage, 0.01f);
        // Life is lowered by one percent at a time, so the buff may be seen up to one percent
        // below the threshold.
        if (Says("生命跌破#%")) yield return (number, course.LifeAtFirstBuff, 1.01f);
    }

    /// <summary>The parameters as the text shows them at first.</summary>
    private static float[] Numbers(SkillData skill) =>
        [.. Enumerable.Range(0, skill.GetEffectParamCount(1)).Select(i => skill.GetEffectParam(i, 1, 1)!.Value)];

    private sealed class Course
    {
        /// <summary>
        /// Starts at 0 and only grows, so a change against the gauge's direction stays 0.
        /// </summary>
        public float[] Peaks { get; } = new float[Gauges.Length];
        /// <summary>
        /// In the order in which the blows fall; several verdicts rely on the first.
        /// </summary>
        public List<(Character Victim, float Damage)> Hits { get; } = [];
        public List<float> Cures { get; } = [];
        public HashSet<Character> Touched { get; } = [];

        /// <summary>Of the buff that ends last; without any, of the cast.</summary>
        public float Seconds { get; set; }

        /// <summary>Of a blow of 100.</summary>
        public float Rebounded { get; set; }
        /// <summary>
        /// In percent; it stays 0 unless the text speaks of life falling below a number.
        /// </summary>
        public float LifeAtFirstBuff { get; set; }
    }

    private Course Watch(SkillData skill)
    {
        var course = Begin(skill);
        // One step goes by before anything is provoked, so that the cast skill has had a frame to
        // run.
        bench.Game.Step(Step);
        if (skill.Description.Contains("生命跌破")) course.LifeAtFirstBuff = WoundUntilBuffed();
        if (skill.Description.Contains("闪避后")) Life.DoDodge!();
        if (skill.Description.Contains("倒下时")) Life.Suicide();
        if (skill.Description.Contains("反弹"))
        {
            // Enlarged by what the caster's damage reduction takes off, so that 100 arrive: with a
            // reduction of 20 the blow is 100 / 0.8 = 125. What comes back is then already a
            // percentage.
            bench.Hurt(100 / (1 - bench.User.characterBuff.buffImmunity.value / 100));
            course.Rebounded = course.Hits.FirstOrDefault().Damage;
        }
        float buffed = 0, cast = 0;
        // `&&` binds tighter than `||`: the watch lasts at least 1 second, then goes on up to
        // `Watched` only while an active skill is effective or somebody has a buff that will end.
        for (float now = 0; now < 1 || now < Watched && (skill.Initiative && bench.Skill.effective || bench.All.Any(IsBuffedForATime)); now += Step)
        {
            foreach (var (gauge, (_, read)) in Gauges.Index()) course.Peaks[gauge] = Math.Max(course.Peaks[gauge], bench.All.Max(read));
            course.Touched.UnionWith(bench.All.Where(who => who.characterBuff.All.Any(buff => buff.isAffect)).Select(who => who.c));
            // Time is counted in whole steps and before the step is taken, so a buff seen in 30
            // rounds lasts 1.5 seconds.
            if (bench.All.Any(IsBuffedForATime)) buffed += Step;
            if (bench.Skill.effective) cast += Step;
            bench.Game.Step(Step);
        }
        course.Seconds = buffed > 0 ? buffed : cast;
        return course;
    }

    /// <summary>
    /// Stages a fight, hangs the recorders on everybody and casts last, so that even blows and
    /// cures made during the cast are recorded.
    /// </summary>
    private Course Begin(SkillData skill)
    {
        bench.Stage();
        var course = new Course();
        foreach (var (who, health) in bench.All.Select(who => (who, who.characterHealth)))
        {
            // Both values are set, since the gauges and trials count changes of armour from 100.
            health.Armor = health.originArmor = 100;
            health.doHurt += (_, damage, murderer, _, _) =>
            {
                // Only what the caster does to others is a hit; blows against the caster, such as
                // the one that `Watch` deals to test a rebound, are left out.
                if (murderer?.c != bench.User.c || who == bench.User) return;
                course.Hits.Add((who.c, damage));
                course.Touched.Add(who.c);
            };
            health.doCure += (amount, _) =>
            {
                course.Cures.Add(amount);
                course.Touched.Add(who.c);
            };
        }
        // The greatest heals need room.
        if (skill.Earnings > 3) Life.HP = bench.Ally.characterHealth.HP = 1;
        bench.Cast(skill);
        return course;
    }

    /// <summary>
    /// Buffs without an end do not count, or they would hold the watch until its limit. Stacking
    /// buffs are judged by their entries, and a silence counts as well.
    /// </summary>
    private static bool IsBuffedForATime(CharacterCom who) => who.characterSkill.silent || who.characterBuff.All.Any(buff => buff switch
    {
        BuffBaseOverlayWithEffect stacking => stacking.overlayInfos.Exists(entry => !entry.Infinite),
        _ => buff.isAffect && float.IsFinite(buff.time),
    });

    private float WoundUntilBuffed()
    {
        // Stops at 10 life, so a skill that never answers ends the loop with the caster alive and
        // a result of 1.
        while (!IsBuffedForATime(bench.User) && Life.HP > 10)
        {
            Life.HP -= 10;
            // The steps are tiny, so that the wait uses up hardly any of the buff's time.
            bench.Game.Step(0.001f);
        }
        return Life.HP / 10;
    }

    [Fact]
    public void Artifacts_add_their_own_attack_as_often_as_the_text_says()
    {
        // Set before the casts, because the expected amounts contain the artifact's own attack.
        var artifact = Client.Me.Artifact = new ArtifactInfo(new JObject { ["ID"] = 3001, ["Level"] = 1, ["Exp"] = 0, ["MainSkill"] = 740001 }, 0);
        Assert.All(SkillBench.BattleSkills().Where(skill => skill.Prefab.StartsWith("artifact_")), skill =>
        {
            var (course, n) = (Watch(skill), Numbers(skill));
            // The ward is measured by how long it lasts. For the others the first hit counts or,
            // if there was none, the first cure, and it must be the fixed part plus the artifact's
            // attack times the second number.
            if (skill.Prefab == "artifact_ward") Assert.InRange(course.Seconds - n[0], -0.25f, 0.25f);
            else Assert.Equal(n[0] + n[1] * artifact.Attr.Attack, course.Hits.Select(hit => hit.Damage).Concat(course.Cures).First(), 0.01f);
            if (skill.Description.Contains("六次")) Assert.Equal(6, course.Hits.Count);
        });
    }
}
