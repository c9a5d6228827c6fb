/*
 * Checks skills within whole fights on a `GameHost`: what they leave behind for the next fight,
 * what happens when their templates are absent, and how equipment, ratings, modes and artifacts
 * feed into them. Most tests build a `StagedFight` with `automatic: false` and trigger the few
 * actions they need themselves. Where leftovers are the question, a second `StagedFight` is built
 * on the same host and compared with values taken from the first. The tests of ratings and
 * cooldowns need only a login and work on the skills' data without a fight.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using NorPlugin.Data.Json;

/// <summary>How skills come into a fight, and that nothing of them comes out of it.</summary>
[Collection("client")]
public sealed class SkillsInFightsTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Puts everything that a skill may change into one string, so that two moments can be compared
    /// by value and a difference shows in the failure message.
    /// </summary>
    private static string Values(CharacterCom who)
    {
        var (attack, health, skills) = (who.characterAttack, who.characterHealth, who.characterSkill);
        return string.Join(' ', health.HP, health.HPMax, health.Armor, health.dodge, health.DeDamage, health.Vampire, health.disableCure, attack.Power,
            attack.Critical, attack.Hit, skills.silent, who.characterBuff.All.Count(buff => buff.isAffect), who.AllBelow<BuffEffect>().Count,
            string.Join(',', skills.skillSlots.Concat(attack.AttackSlots).SelectMany(slot => slot.args)));
    }

    /// <summary>
    /// Each row takes five heroes in a row, 8001 to 8005 for the first, so the four rows cover 8001
    /// to 8020.
    /// </summary>
    [Theory]
    [InlineData(8001)]
    [InlineData(8006)]
    [InlineData(8011)]
    [InlineData(8016)]
    public void A_fight_that_is_left_in_its_thick_leaves_nothing_to_the_next(int first)
    {
        var fight = Stage();
        // `ToList` takes the values now; a lazy sequence would read them only at the comparison,
        // when they have changed.
        var fresh = Everybody().Select(Values).ToList();
        foreach (var who in Everybody())
        {
            // So much life keeps everybody standing for the 12 seconds, and twice as much as the
            // maximum leaves room for healing.
            who.characterHealth.HP = 1e6f;
            who.characterHealth.HPMax = who.characterHealth.originHPMax = 2 * 1e6f;
        }
        fight.Unleash();
        game.Play(12);
        // Makes sure that the fight is left while timed buffs are running; otherwise the
        // comparison would prove little.
        Assert.Contains(Everybody(), who => who.characterBuff.All.Any(buff => buff.isAffect && float.IsFinite(buff.time)));
        // `Everybody` reads the captured variable, so from here on it lists the fighters of the
        // new fight.
        fight = Stage();
        Assert.Equal(fresh, Everybody().Select(Values));

        StagedFight Stage() => new(game, [.. Enumerable.Range(first, 5).Select(id => (Fighter)id)], [9005, 9014, 9015, 9032], automatic: false);
        IEnumerable<CharacterCom> Everybody() => fight.Heroes.Concat<CharacterCom>(fight.Enemies);
    }

    [Fact]
    public void What_a_script_changes_in_a_skill_ends_with_the_scene()
    {
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        // Kept from the first fight and read again after the second has begun: it is this very
        // object that must have its old radius back.
        var sweep = fight.Heroes[0].characterSkill.skillSlots[0].skillObject!;
        float reach = Reach();
        // Two changes in a row, so that a restore which remembers only the previous value would
        // give 20 and fail.
        foreach (float range in (float[])[20, 30]) GameLuaInterface.SetHeroSkillRange(0, 0, range);
        Assert.Equal(30, Reach());
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        Assert.Equal(reach, Reach());

        float Reach() => sweep.Get<SkillAffectOverlapAlive>()!.Radius;
    }

    /// <summary>
    /// Some rows replace a template with an empty node, others let one refer to something called
    /// `nowhere`. The third value must appear in the log.
    /// </summary>
    [Theory]
    [InlineData("skill/spear_sweep", "<Node/>", "技能spear_sweep不存在")]
    [InlineData("skill/spear_heir", "<Node/>", "技能spear_heir不存在")]
    [InlineData("skill/attack_arrow", "<Node/>", "技能attack_arrow不存在")]
    [InlineData("hero/8003", "<Node/>", "There is no character called 8003")]
    [InlineData("hero/9001", "<Node/>", "There is no character called 9001")]
    [InlineData("hero/8001", "<Node like='hero/base' figure='nowhere'/>", "nowhere")]
    [InlineData("skill/attack_melee", "<Node like='skill/base/blow' hitEffect='nowhere'><with.SkillDamageSimple/></Node>", "nowhere")]
    [InlineData("skill/attack_melee", "<Node like='skill/base/blow'><with.SkillDamageSimple/><with.SkillSpawnSubSkill SubSkill='nowhere'/></Node>", "nowhere")]
    [InlineData("skill/attack_melee", "<Node like='skill/base/blow'><with.SkillDamageSimple/><with.SkillBuffDodge buffEffect='nowhere'/></Node>", "nowhere")]
    [InlineData("skill/attack_arrow_true", "<Node/>", "attack_arrow_true")]
    [InlineData("skill/attack_draining", "<Node/>", "attack_draining")]
    public void What_is_missing_is_logged_and_the_fight_goes_on(string path, string template, string logged)
    {
        // The source is added before the fight is built, so that the fight loads the replaced
        // text.
        Resources.AddSource(new WrittenFiles { Texts = { [path + ".xml"] = template } });
        // Announced ahead, because the message may already come while the fight is being built.
        game.Expect(logged);
        var fight = new StagedFight(game, [8001, 8003, 8013], [new Fighter("9001", Level: 40), new Fighter("9002", Level: 40)], level: 30);
        fight.Heroes[2].characterHealth.HP /= 3;
        Assert.Equal("Win", fight.PlayOut());
        Assert.Contains(game.Log, line => line.Contains(logged));
    }

    [Fact]
    public void Worn_pieces_bring_their_skills_each_once_and_take_them_away_again()
    {
        const int Ring = 2001, Keen = 2, Thorns = 3;
        var fight = new StagedFight(game, [8005], [9001], automatic: false);
        var (hero, enemy) = (fight.Heroes[0], fight.Enemies[0]);
        // The pieces are put straight into the hero's list; they take effect when `Effects` has
        // the attributes worked out again.
        var pieces = hero.info.Equips;
        pieces[0] = Piece([Keen, Thorns]);
        pieces[1] = Piece([Keen]);
        // The power skill is worn twice but counts once, giving 1.05. Of a blow of 100 the hero
        // throws back 8 by himself and 6 through the piece.
        Assert.Equal((1.05f, 8 + 6), Effects());
        // Asked again without a change of pieces, since working out the attributes a second time
        // must not add the skills a second time.
        Assert.Equal((1.05f, 8 + 6), Effects());
        pieces[0] = pieces[1] = null;
        Assert.Equal((1, 8), Effects());

        static EquipInfo Piece(JArray skills) =>
            new([Ring, 1, 1, 0, 1, new JArray(), new JArray(), new JNull(), new JNull(), skills]);

        (float Power, float Rebounded) Effects()
        {
            // Comes first, so that the measured blow meets the pieces as they are now.
            hero.OnHeroAttrChange(false);
            float life = enemy.characterHealth.HP;
            hero.characterHealth.Damage(false, 100, false, enemy, direct: true);
            // Rounded, because the tuples are compared for exact equality.
            return (MathF.Round(hero.characterAttack.Power / hero.characterAttack.originPower, 3), MathF.Round(life - enemy.characterHealth.HP));
        }
    }

    [Fact]
    public void Every_rating_strengthens_every_skill_of_a_hero()
    {
        game.Login();
        Assert.All(Enumerable.Range(8001, 20).SelectMany(id => ((Fighter)id).Make(1).Skills), skill =>
        {
            // The sequence is lazy: the one skill is set to each rating as `Distinct` walks along,
            // and its values are taken before the next rating overwrites them.
            var ratings = Enumerable.Range(1, 5).Select(rating =>
            {
                skill.InitInfo([skill.Data!.ID, rating, true], 0);
                skill.CalcBaseAttr();
                // Two ratings are distinct if either the text or the cooldown differs, so a rating
                // may improve just one of them.
                return (skill.GetDescription(), skill.CDTime);
            });
            Assert.Distinct(ratings);
        });
    }

    [Fact]
    public void A_skill_that_has_grown_in_every_way_still_rests_between_casts()
    {
        game.Login();
        Assert.All(Client.Hero.GetAllDatas(0, onlyHero: true).Select(hero => ((Fighter)hero.ID).Make(1)), hero =>
        {
            foreach (var skill in hero.Skills.Where(skill => skill.Data!.Initiative))
            {
                var data = skill.Data!;
                // The highest rating, and the highest level that this rating allows.
                skill.InitInfo([data.ID, data.MaxRating, true, data.GetSkillParam(data.MaxRating)!.MaxLevel], 0);
                skill.CalcBaseAttr();
                // Only histories that concern this skill are applied; an empty entry compares as
                // null and drops out.
                foreach (var history in hero.Historys.Where(history => history?.Data.Skill == data)) skill.ApplyHistoryArr(history!);
                // Suits are numbered like the heroes without the 8000, so hero 8003 has suit 3.
                if (Client.Equip.GetSuitData(hero.Data.Data.ID - 8000) is { } suit && suit.Skill == data) skill.ApplySuitArr(suit);
                // All gains together may not bring the cooldown below 1 second, nor above what the
                // data states.
                Assert.InRange(skill.CDTime, 1, data.CDTime);
            }
        });
    }

    [Fact]
    public void Standing_buffs_lie_on_both_sides_and_on_who_comes_later()
    {
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        GameManager.ins.gameModeBase.SpawnRadicalBuff(GameMode.Arena);
        GameManager.ins.gameModeBase.SpawnRadicalBuff(GameMode.Glory);
        // Made after the buffs were spawned, so it shows that they also reach a fighter who was
        // not there at that moment.
        var next = global::GloryEnemy.CreateGloryEnemy(Vector3.UnitX, Quaternion.Identity, new EnemyDef(((Fighter)8002).Make(20)))!;
        game.Play(1);
        Assert.All(new CharacterCom[] { fight.Heroes[0], fight.Enemies[0], next }, who =>
        {
            Assert.Equal(10, who.characterBuff.buffImmunity.value);
            Assert.Equal(0.15f, who.characterBuff.buffAttackSpeed.value / who.characterAttack.originAttackSpeed, 0.001f);
        });
    }

    [Fact]
    public void An_opponents_artifact_stays_on_his_side_when_its_first_user_has_gone()
    {
        var fight = new StagedFight(game, [8001], [9001, 9002], automatic: false);
        var artifact = Client.Game.EnemyArtifact = new ArtifactInfo(new JObject { ["ID"] = 3001, ["Level"] = 1, ["Exp"] = 0, ["MainSkill"] = 740001 }, 0);
        var slot = new CharacterSkillSlot { skillObject = CharacterManager.GetPreloadSkill("artifact_fire") };
        slot.InitData(artifact.MainSkill, -1, null);
        slot.ResetCD();
        slot.skillInfo.user = fight.Enemies[0];
        // The user is destroyed before the release, so the artifact has to find its side without
        // him. The second enemy keeps that side in the fight.
        fight.Enemies[0].Host.DestroyNow();
        UIInterface.ReleaseArtifactSkill(slot);
        game.Play(1);
        // The hero has lost life, so the fire still counted as the opponents' and not as his own
        // side's.
        Assert.True(fight.Heroes[0].characterHealth.HP < fight.Heroes[0].characterHealth.HPMax);
    }

    /// <summary>
    /// The same cast is made twice: without details the log must be silent about the resistance,
    /// with them it must mention it exactly once.
    /// </summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_resisted_control_is_only_a_detail_of_the_log(bool isDetailed, int lines)
    {
        var fight = new StagedFight(game, [8004], [9005], automatic: false);
        Log.IsDetailed = isDetailed;
        // The immunity is in place before the skill is used, so that the control meets it.
        BuffImmunityControl.ImmunityControl(fight.Enemies[0], -1, null, 0);
        fight.Heroes[0].characterSkill.skillSlots[1].ResetCD();
        fight.Heroes[0].characterSkill.UseSkill(1, fight.Enemies[0].Position);
        game.Play(1.5f);
        Assert.Equal(lines, game.Log.Count(line => line.Contains("免疫控制")));
    }
}
