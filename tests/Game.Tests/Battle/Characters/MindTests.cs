/*
 * Checks whom fighters choose to attack, when they cast, how they dodge and how taps and spawning
 * arrange them. Most tests build a host, stage a fight with automatic play off, switch on just the
 * behaviour in question and then let time run before they look. Targets are read from the threat
 * table through GetMaxHatredCharacter, whose answer depends on the game mode, on damage and on
 * taunts. The dodging geometry is static and is tested without a host.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;

[Collection("client")]
public class MindTests
{
    [Fact]
    public void Threat_draws_him_to_the_guard_then_to_who_hurts_him_and_a_taunt_beats_both()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8003, 8005], [9001], automatic: false);
        game.Play(1);
        var (archer, guard, enemy) = (fight.Heroes[0].characterHealth, fight.Heroes[1].characterHealth, fight.Enemies[0].characterHealth);
        var threat = enemy.characterAttack.Hatred!;
        Assert.Null(threat.GetMaxHatredCharacter());

        GameManager.ins.GameMode = GameMode.Campaign;
        // SetFactor has to come after the change of mode; until then the table named nobody.
        threat.SetFactor();
        // No blow has fallen yet, so the guard leads by his factor alone.
        Assert.Same(guard, threat.GetMaxHatredCharacter());
        enemy.Damage(false, 100, false, archer);
        Assert.Same(archer, threat.GetMaxHatredCharacter());
        BuffSarcasm.Sarcasm(enemy, guard.characterSkill, 1, null, 0);
        Assert.Same(guard, threat.GetMaxHatredCharacter());
        // The taunt lasts 1 second, so after 1.2 the ranking by damage shows again; the taunt
        // covered it without erasing it.
        game.Play(1.2f);
        Assert.Same(archer, threat.GetMaxHatredCharacter());
        // A dead leader drops out, and the next in rank takes his place.
        archer.Suicide();
        Assert.Same(guard, threat.GetMaxHatredCharacter());
    }

    [Fact]
    public void In_a_trial_an_enemy_draws_only_whom_he_has_hurt()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8003], [8005], automatic: false);
        game.Play(1);
        var (hero, enemy) = (fight.Heroes[0].characterHealth, fight.Enemies[0].characterHealth);
        GameManager.ins.GameMode = GameMode.Trial;
        foreach (var fighter in new[] { hero, enemy }) fighter.characterAttack.Hatred!.SetFactor();
        // Without a blow the two sides already differ: the hero has no target, while the enemy has
        // the hero.
        Assert.Equal((null, hero), (hero.characterAttack.Hatred!.GetMaxHatredCharacter(), enemy.characterAttack.Hatred!.GetMaxHatredCharacter()));
        hero.Damage(false, 100, false, enemy);
        Assert.Same(enemy, hero.characterAttack.Hatred.GetMaxHatredCharacter());
    }

    [Fact]
    public void Those_who_are_taken_away_alive_leave_nothing_behind_that_listens()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001, 9002], automatic: false);
        int before = Listeners();
        fight.Enemies[1].Host.DestroyNow();
        // He goes without dying, so the clean-up must hang on his destruction and not on the death
        // event. Three handlers fewer are expected over the three events together.
        Assert.Equal(before - 3, Listeners());
        Assert.Single(fight.Heroes[0].characterAttack.Hatred!.HatredDict);
        Assert.Single(Enemy.enemies);

        // GetInvocationList fails on an event without handlers, so each of the three needs at
        // least one listener when this is called.
        static int Listeners() =>
            new Delegate[] { GameEvent.Ins.OnCharacterSpawn, GameEvent.Ins.OnCharacterDead, GameEvent.Ins.OnSkillPrepare }.Sum(e => e.GetInvocationList().Length);
    }

    [Fact]
    public void A_hurt_ally_calls_in_one_who_saw_nobody()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001, 9002], automatic: false, apart: 11.5f);
        var helper = fight.Enemies[1].characterAttack;
        helper.AutoFindTarget = true;
        game.Play(1);
        // With the sides staged 11.5 apart, the target lies beyond his alert radius of 10, and
        // looking for one by himself finds nothing.
        Assert.Null(helper.attackTarget);
        fight.Enemies[0].characterHealth.Damage(false, 1, false, fight.Heroes[0].characterHealth);
        game.Until(() => helper.characterState.IsCurrentState(CharacterFSM.State.Attack), 6);
        // The radius reads 10 after the call, so he was not left with a longer sight.
        Assert.Equal(10, helper.alertRadius);
    }

    [Fact]
    public void Skills_with_a_button_are_left_to_the_player_until_he_hands_them_over()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false, apart: 2);
        var hero = fight.Heroes[0];
        // The enemy must outlast up to 50 seconds of fighting, or there would be nobody left to
        // cast at.
        fight.Enemies[0].characterHealth.isNeverHurt = true;
        HashSet<int> cast = [];
        hero.characterSkill.OnActionUseSkill += slot => cast.Add(slot.index);
        hero.characterSkill.skillSlots[0].controlByPlayer = true;
        hero.characterAi.IsEnabled = true;
        hero.characterAi.AutoFindPath = true;
        hero.characterAi.AutoUseSkill = false;
        game.Play(25);
        // Slots may be cast repeatedly, hence the set; it has no order of its own, hence the
        // sorting. Slot 0 stays out because it is marked controlByPlayer while AutoUseSkill is
        // off.
        Assert.Equal([1, 2], cast.Order());
        hero.characterAi.AutoUseSkill = true;
        game.Until(() => cast.Contains(0), 25);
    }

    [Fact]
    public void Dodging_leads_just_out_of_danger()
    {
        Vector3 aim = new(10, 0, 0);
        // A spot 2 beside the line is sent to 5 on the same side, while one at 2.7 is far enough.
        // Null means there is no need to move.
        Assert.Equal(new Vector3(5, 0, 5), AIBase.AwayFromLine(new(5, 0, 2), Vector3.Zero, aim));
        Assert.Null(AIBase.AwayFromLine(new(5, 0, 2.7f), Vector3.Zero, aim));
        // The way out ends 0.4 beyond the radius of 3, and a spot exactly on the edge already
        // counts as outside.
        Assert.Equal(new Vector3(3.4f, 0, 0), AIBase.OutOfCircle(Vector3.UnitX, Vector3.Zero, 3));
        Assert.Null(AIBase.OutOfCircle(new(3, 0, 0), Vector3.Zero, 3));
        // At the very centre there is no direction to flee in, so one has to be picked: here X
        // must pass 10 + 3.
        Assert.True(AIBase.OutOfCircle(aim, aim, 3)?.X > 13);
        // Start, end and spot coincide, which would turn a plain normalisation into NaN.
        Assert.True(float.IsFinite(AIBase.AwayFromLine(aim, aim, aim)!.Value.X));
    }

    [Theory]
    [InlineData(SkillRuneType.Circle, "cave_rockfall")]
    [InlineData(SkillRuneType.Fixed, "brute_slam")]
    [InlineData(SkillRuneType.Sector, "tyrant_cleave")]
    public void A_hero_on_his_own_escapes_what_he_is_warned_of(SkillRuneType shape, string skill)
    {
        using var game = new GameHost();
        game.Login();
        // A skill's ID divided by 100 gives its caster, so 900503 would belong to 9005.
        int caster = SkillBench.BattleSkills().Find(data => data.Prefab == skill)!.ID / 100;
        int escapes = 0;
        // Escaping may depend on the seed, so twelve fights are run and three failures are
        // tolerated.
        for (int seed = 1; seed <= 12; seed++)
        {
            var fight = new StagedFight(game, [8001], [caster], seed: seed, apart: 2);
            var (hero, enemy) = (fight.Heroes[0], fight.Enemies[0]);
            // The enemy neither thinks nor looks for a target, which leaves the cast ordered below
            // as his attack.
            enemy.characterAi.IsEnabled = enemy.characterAttack.AutoFindTarget = false;
            hero.characterAi.AutoAvoidSkill = true;
            game.Play(0.5f);
            bool isStruck = false;
            hero.characterHealth.doHurt += (_, _, _, _, _) => isStruck = true;
            var slot = enemy.characterSkill.skillSlots.Find(slot => slot.skillObject?.runeInfo.runeType == shape)!;
            enemy.characterSkill.UseSkill(slot.index, hero.Position);
            game.Play(2);
            if (!isStruck) escapes++;
        }
        Assert.InRange(escapes, 9, 12);
    }

    [Fact]
    public void A_tap_on_an_enemy_sends_all_and_one_on_the_ground_only_the_led_hero()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001, 8002], [9001, 9002], automatic: false);
        game.Play(0.2f);
        var place = new Vector3(-2, 0, 0);
        // This first tap comes while the dialog is still up and must not move anyone. The same tap
        // is repeated once the dialog is closed and the event sent.
        Tap(place);
        Assert.False(fight.Heroes[0].characterControl.move, "The fight is behind a menu.");
        GameUI.UI.Dialog.Host.Active = false;
        Client.EventMgr.SendEvent(EventEnum.UI_EnterGameSight, true);
        Tap(place);
        game.Play(2);
        Assert.InRange(Vector3.Distance(place, fight.Heroes[0].Position), 0, 0.8f);
        // The tap went to Z 0, so the second hero, still behind -4, did not follow.
        Assert.True(fight.Heroes[1].Position.Z < -4);

        Tap(fight.Enemies[1].Host.HigherPosition(1));
        Assert.All(fight.Heroes, hero => Assert.Same(fight.Enemies[1].c, hero.characterAttack.ForceAttackTarget?.c));

        void Tap(Vector3 point)
        {
            // The pixel is taken once, so press and release hit the same spot even if the camera
            // moves between them. Each needs a step of its own, or the press would be overwritten
            // before a frame has seen it.
            var pixel = Camera.Main!.WorldToScreen(point);
            foreach (bool isHeld in new[] { true, false })
            {
                Input.FeedPointer(new Vector2(pixel.X, pixel.Y), isHeld);
                game.Step();
            }
        }
    }

    [Fact]
    public void Opponents_line_up_by_career_then_by_strength_or_reach()
    {
        using var game = new GameHost();
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        EnemyDef[] team = [.. new Fighter[] { 8005, 8011, new("8002", Level: 5), 8009, new("8001", Level: 30) }.Select(one => new EnemyDef(one.Make(10)))];
        var point = World.Enter(new SceneObject());

        var spawned = global::ArenaEnemy.SpawnArenEnemy(point, team, checkHP: false);
        // The expected order differs from the team's: level 30 puts 8001 ahead of 8002 at level 5,
        // and 8005, given first, comes last.
        Assert.Equal([(8001, 0), (8002, 1), (8009, 2), (8011, 3), (8005, 4)], spawned.Select(one => (one.c.info!.Data.Data.ID, one.index)));
        Assert.Equal(new Vector3(-2, 0, -3), spawned[3].Position);
        // Sorting must leave the caller's array as it was.
        Assert.Equal(8005, team[0].HeroInfo!.Data.Data.ID);
    }

    [Fact]
    public void A_boss_takes_the_room_of_his_size_and_a_turned_hero_the_life_of_five()
    {
        using var game = new GameHost();
        // The common enemy and the boss share the ID 9019, so the factor of 1.5 in their radius
        // comes from the rank alone.
        var fight = new StagedFight(game, [8001], [9019, new Fighter("9019", Boss: BossType.Elite), 8001], automatic: false);
        var (common, boss, turned) = (fight.Enemies[0].characterHealth, fight.Enemies[1].characterHealth, fight.Enemies[2].characterHealth);
        Assert.Equal(common.skinRadius * 1.5f, boss.skinRadius, 0.001);
        Assert.True(boss.characterBuff.BuffImmunityControl.isAffect);
        Assert.Equal(turned.c.info!.FightAttrBuff.Attr.Life * 5, turned.originHPMax, 0.1);
        // Life must be filled up to the raised maximum, not left at the old value.
        Assert.Equal(turned.HPMax, turned.HP, 0.1);
        boss.Suicide();
        Assert.Empty(Boss.bossList);
    }
}
