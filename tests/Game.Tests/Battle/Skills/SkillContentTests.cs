/*
 * Runs the skills of the game tables as they stand: that each one does something and ends when it
 * should, that hit counts hold at several frame rates, that boss warnings match their timing, and
 * that heroes use their whole set in a real fight. The first two use the bench's five fighters and
 * its Cast, the others stage fights of their own on the bench's game. Try and Provoke work as a
 * pair: Try casts and returns a question, and Provoke keeps creating occasions until the answer is
 * yes.
 */
namespace Tests.Battle;

using System.Text.RegularExpressions;
using Engine;
using Game;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>The skills of the tables, with their own templates and numbers.</summary>
[Collection("client")]
public sealed partial class SkillContentTests : IDisposable
{
    private readonly SkillBench bench = new();

    public void Dispose() => bench.Dispose();

    /// <summary>
    /// Finds the digit after each dollar sign; a number used twice in a description counts once.
    /// </summary>
    [GeneratedRegex(@"(?<=\$)\d")]
    private static partial Regex Promised();

    [Fact]
    public void Every_skill_acts_and_every_cast_ends()
    {
        // Artifact skills have no effect without an artifact, so one is given before any cast.
        Client.Me.Artifact = new ArtifactInfo(new JObject { ["ID"] = 3001, ["Level"] = 1, ["Exp"] = 0, ["MainSkill"] = 740001 }, 0);
        var skills = SkillBench.BattleSkills();
        // Guards against an empty or cut-down table, with which the check of all skills would pass
        // unseen.
        Assert.True(skills.Count > 100);
        Assert.All(skills, skill =>
        {
            Assert.Equal(skill.GetEffectParamCount(1), Promised().Matches(skill.Description).DistinctBy(number => number.Value).Count());
            var acted = Try(skill);
            Assert.True(skill.Initiative ? acted() : Provoke(acted), $"{skill.Prefab} does nothing");
            // An active skill has had 1.2 s in Try and gets 7 more to end, in coarse frames. A
            // passive one gets no time and must still be effective.
            bench.Game.Play(skill.Initiative ? 7 : 0, 0.25f);
            Assert.True(bench.Skill.effective != skill.Initiative, $"{skill.Prefab} ends at the wrong time");
        });
    }

    /// <summary>Casts a skill, and gives the question whether it has changed anybody.</summary>
    private Func<bool> Try(SkillData skill)
    {
        bench.Stage();
        var (slots, blow) = (bench.User.characterSkill.skillSlots, bench.User.characterAttack.AttackSlots[0]);
        var (plainBlow, acted) = (blow.skillObject, false);
        // The handlers go on before the cast, so effects at the moment of spawning count. Only
        // hurts dealt by User are taken, which leaves out the blows of Near in Provoke.
        foreach (var fighter in bench.All)
        {
            fighter.characterHealth.doHurt += (_, _, murderer, _, _) => acted |= murderer?.c == bench.User.c;
            fighter.characterHealth.doCure += (_, _) => acted = true;
        }
        bench.Cast(skill);
        if (skill.Initiative) bench.Game.Play(1.2f);
        // Besides hurts and cures, a replaced normal blow, a usable first slot or an active buff
        // counts as acting. The stage has removed earlier buffs.
        return () => acted || blow.skillObject != plainBlow || slots[0].Useable
            || bench.All.Any(fighter => fighter.characterBuff.All.Any(buff => buff.isAffect));
    }

    /// <summary>A passive skill may wait for attacks, for hits, for wounds or for death.</summary>
    private bool Provoke(Func<bool> acted)
    {
        // A hundred blows of 4 take about 400 of User's 500 life, so he is badly wounded but
        // alive, and rare chances get many tries. The deadly blow comes last, because nothing can
        // be provoked after it.
        for (int i = 0; i < 100 && !acted(); i++)
        {
            bench.Attack();
            bench.Hurt(4);
            if (i % 25 == 24) bench.Game.Step();
        }
        if (!acted()) bench.Hurt(999);
        return acted();
    }

    /// <summary>The longest frames are those of a slow device at double speed.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    [InlineData(15)]
    public void Missiles_land_and_volleys_hit_as_often_as_promised_at_any_frame_rate(int framesASecond)
    {
        (string skill, int hits)[] cases =
        [
            ("attack_melee", 1), ("attack_arrow", 1), ("attack_missile", 1), ("crow_shot", 1), ("shaman_curse", 1), ("fox_fire", 3),
            ("arrow_rain", 3), ("parasol_rain", 3), ("shadow_blades", 3), ("axes_whirl", 2), ("arrow_pierce", 1),
        ];
        Assert.All(cases, tried =>
        {
            bench.Stage();
            // Near is left as the only enemy, so no missile or volley can be spent on another.
            Array.ForEach([bench.Far, bench.Aside], other => other.characterHealth.Suicide());
            int hits = 0;
            bench.Near.characterHealth.doHurt += (_, _, _, _, _) => hits++;
            bench.Cast("skill/" + tried.skill);
            bench.Game.Play(2, 1f / framesASecond);
            Assert.Equal(tried.hits, hits);
        });
    }

    [Fact]
    public void Bosses_warn_and_what_is_warned_of_comes_when_the_warning_ends() =>
        Assert.All(Enumerable.Range(9001, 15).Concat(Enumerable.Range(9019, 27)), id =>
        {
            var slots = Stage(id).Enemies[0].characterSkill.skillSlots;
            var warned = slots.FindAll(slot => slot.skillObject!.runeInfo.runeType != SkillRuneType.None);
            // A boss with fewer than three skills is allowed to have no warning.
            Assert.True(slots.Count < 3 || warned.Count > 0, $"{id} never warns");
            foreach (var slot in warned)
            {
                // A new fight for each slot keeps one skill's effects out of the next timing; only
                // the index is carried over from the first fight.
                var fight = Stage(id);
                var (enemy, hero, start) = (fight.Enemies[0], fight.Heroes[0], Clock.GameTime);
                var (isMissile, hasCome) = (slot.skillObject!.runeInfo.runeType == SkillRuneType.Line, false);
                enemy.characterSkill.OnSkillSpawned += skill =>
                {
                    // A skill of the Line type counts as come when it spawns, since its flight
                    // would add to the time. Others count when they first affect somebody.
                    hasCome = isMissile;
                    skill.OnAffectPre += _ => hasCome = true;
                };
                enemy.characterSkill.skillSlots[slot.index].ResetCD();
                enemy.characterSkill.UseSkill(slot.index, hero.Position);
                bench.Game.Until(() => hasCome, 3, 1 / 60f);
                Assert.True(Math.Abs(Clock.GameTime - start - slot.TriggerTime) < 0.12f,
                    $"{id} warns of {slot.skillObjectName} for {slot.TriggerTime} s, and it comes after {Clock.GameTime - start}");
            }

            StagedFight Stage(int enemy) => new(bench.Game, [8005], [enemy], automatic: false, apart: 2);
        });

    [Fact]
    public void Every_hero_fights_with_all_four_skills()
    {
        foreach (int first in (int[])[8001, 8006, 8011, 8016])
        {
            var fight = new StagedFight(bench.Game, [.. Enumerable.Range(first, 5).Select(id => (Fighter)id)], [9005, 9013, 9014, 9015], level: 30);
            var cast = new HashSet<string>();
            foreach (var fighter in fight.Heroes.Concat<CharacterCom>(fight.Enemies))
            {
                // With a million life nobody should fall before having cast everything.
                fighter.characterHealth.HP = fighter.characterHealth.HPMax = fighter.characterHealth.originHPMax = 1e6f;
                fighter.characterSkill.OnSkillSpawned += skill => cast.Add(skill.Host.Name);
                // Passive skills already running spawned before the handler was added, so they are
                // entered by hand.
                cast.UnionWith(fighter.characterSkill.currentSkills.Select(passive => passive.Host.Name));
            }
            var known = fight.Heroes.SelectMany(hero => hero.characterSkill.skillSlots).Select(slot => slot.skillObjectName).ToList();
            // Five heroes with four slots each.
            Assert.Equal(20, known.Count);
            bench.Game.Until(() => cast.IsSupersetOf(known), 90);
        }
    }
}
