/*
 * Follows the state machine of a character and what hangs on it: animation, movement, attacks,
 * casts and their warnings. The first test feeds events to a bare CharacterFSM; the others stage a
 * fight or show a figure, send events or orders, step the host and read state, clip or position.
 * Casts report through callbacks and events, which several tests collect in a list or counter to
 * check their order and number. Time passes only while the host is stepped, so what is asserted
 * right after an order has happened within the call.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using Event = CharacterFSM.Event;
using State = CharacterFSM.State;

[Collection("client")]
public class StateTests
{
    /// <summary>
    /// In the third row, Repel ignores Faint but gives way to Stun, which then ignores both Faint
    /// and Repel_over, the end of a state already left. The fifth row shows that Death is final:
    /// neither the end of the faint nor a new stun leads out of it.
    /// </summary>
    [Theory]
    [InlineData(State.Skill, Event.Use_skill, Event.Run_to_position, Event.Enemy_miss, Event.Find_enemy)]
    [InlineData(State.Faint, Event.Faint, Event.Stun, Event.Repel, Event.Use_skill, Event.Stun_over)]
    [InlineData(State.Stun, Event.Repel, Event.Faint, Event.Stun, Event.Faint, Event.Repel_over)]
    [InlineData(State.Attack, Event.Run_to_position, Event.Find_enemy, Event.Reach_attack_range, Event.Find_enemy, Event.Reach_position)]
    [InlineData(State.Death, Event.Faint, Event.Death, Event.Faint_over, Event.Stun)]
    public void What_a_state_does_not_know_leaves_it_alone(State end, params Event[] events)
    {
        var machine = new CharacterFSM();
        foreach (var happened in events) machine.processEvent(happened, null);
        Assert.Equal(end, machine.currentState());
    }

    [Fact]
    public void A_marcher_sent_on_in_every_frame_keeps_his_stride_and_arrives()
    {
        using var game = new GameHost();
        var hero = new StagedFight(game, [8001], [9001], automatic: false).Heroes[0];
        var goal = hero.Position + new Vector3(5, 0, 4);
        for (int i = 0; i < 30; i++)
        {
            hero.characterState.ProcessEvent(Event.Run_to_position, goal);
            game.Step();
        }
        // More than one full round of the clip must have been played. If each repeated order
        // restarted the clip, its time would stay near zero.
        Assert.True(hero.characterState.animator is { State: "run", NormalizedTime: > 1 });
        game.Until(() => hero.characterState.IsCurrentState(State.Idle), 2);
        Assert.InRange(Vector3.Distance(goal, hero.Position), 0, 0.8f);
    }

    [Theory]
    [InlineData(8001, 4)]
    [InlineData(8001, 7)]
    [InlineData(8002, 4)]
    [InlineData(8008, 5)]
    [InlineData(8012, 4)]
    public void A_runner_plays_his_clip_as_fast_as_the_ground_passes(int who, float speed)
    {
        using var game = new GameHost();
        var hero = new StagedFight(game, [who], [9001], automatic: false).Heroes[0];
        var animator = hero.characterState.animator;
        hero.characterControl.ChangeMoveSpeed(speed, true, 0);
        hero.characterState.ProcessEvent(Event.Run_to_position, new Vector3(10, 0, 24));
        game.Play(1);
        float own = animator.Figure!.Poser!.Model.GroundSpeed(animator.Clip!);
        // The clip's own speed is bounded first, since a nonsensical value could still balance the
        // product below.
        Assert.InRange(own, 2, 8);
        // Rounds times length are the clip seconds played during the one second of running, and
        // times the clip's own speed they give the ground covered. For example, 1.25 rounds of 0.8
        // s at 4 per second make 4. A tenth of the speed is allowed as error.
        Assert.Equal(speed, animator.NormalizedTime * animator.Clip!.Length * own, speed * 0.1);
    }

    [Fact]
    public void A_hold_also_catches_one_who_was_staggering_and_leaves_him_upright()
    {
        using var game = new GameHost();
        var state = new StagedFight(game, [8001], [9001], automatic: false).Heroes[0].characterState;
        state.ProcessEvent(Event.Stun);
        GameManager.ins.HoldGame();
        // The end of the stagger arrives while the game is held and must not free him; that is
        // left to ResumeHoldGame, which acts without a further step.
        state.ProcessEvent(Event.Stun_over);
        game.Play(1);
        Assert.Equal((State.Faint, "stand"), (state.fsm.currentState(), state.animator.State));
        GameManager.ins.ResumeHoldGame();
        Assert.Equal(State.Idle, state.fsm.currentState());
    }

    [Fact]
    public void Every_character_lands_each_blow_once_and_releases_each_cast()
    {
        using var game = new GameHost();
        game.Login();
        foreach (var path in Directory.GetFiles(Path.Combine(GameHost.Content, "Resources/hero")).Where(path => !path.EndsWith("base.xml")))
        {
            var one = UIInterface.ShowUIHero(Path.GetFileNameWithoutExtension(path), false)!;
            // The clip's event is what lands the blow: without one it would never land, with two
            // it would land twice. Casts follow the same rule with OnUseSkill.
            Assert.All(one.characterAttack.AttackSlots, slot => Assert.Single(slot.animation!.Events, e => e.Operation == "OnAttack"));
            Assert.All(one.characterSkill.skillSlots, slot => Assert.Single(slot.animation!.Events, e => e.Operation == "OnUseSkill"));
            Assert.All(one.characterVoice.clipInfos, voice => Assert.NotNull(voice.Clip));
        }
    }

    [Fact]
    public void A_figure_on_show_strikes_nobody_gets_up_again_and_is_not_mourned()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        int deaths = 0;
        GameEvent.Ins.OnCharacterDead += (_, _, _) => deaths++;
        var shown = UIInterface.ShowUIHero("8002", false)!;
        // The attack clip is played directly, so its OnAttack event comes up without a target
        // having been chosen. The enemy's full life at the end shows that it hurt nobody.
        shown.Animator.CrossFade("attack0", 0);
        game.Play(1);
        shown.PlaySkillAnim(1);
        game.Play(2);
        Assert.False(shown.Animator.GetBool("skill1"));
        shown.PlayDeathAnim();
        game.Play(2);
        // After the death clip the figure must stand again at normal speed, ready for the next
        // showing.
        Assert.Equal(("stand", 1f), (shown.Animator.State, shown.Animator.speed));
        // Removing the figure must not be announced as a death, so the counter stays at zero.
        shown.Host.DestroyNow();
        Assert.Equal((0, fight.Enemies[0].characterHealth.HPMax), (deaths, fight.Enemies[0].characterHealth.HP));
    }

    [Fact]
    public void The_player_in_the_city_begins_where_he_was_left()
    {
        using var game = new GameHost();
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        var template = Resources.Load<SceneObject>("hero/8001")!;
        // The stored text holds no coordinates, so the walker has to begin at the default place,
        // between 30 and 45 on Z.
        CommonUtil.SetDataString(MenuCharacter.Originpos, "x_");
        var walker = MenuCharacter.CreateMenuCharacter(template);
        Assert.InRange(walker.Position.Z, 30, 45);
        game.Step();
        walker.Host.Position = new Vector3(3.5f, 0, 40.25f);
        // Destroying the walker is what stores his place. X and Z come back as they were, while
        // the height is 2.15 and not the 0 he was left at.
        walker.Host.DestroyNow();
        Assert.Equal(new Vector3(3.5f, 2.15f, 40.25f), MenuCharacter.CreateMenuCharacter(template).Position);
    }

    [Fact]
    public void Blows_follow_each_other_at_the_attack_rate_also_in_long_frames()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false, apart: 2);
        var (attack, dummy) = (fight.Heroes[0].characterAttack, fight.Enemies[0].characterHealth);
        // The maximum is assigned before the life, and it is large enough for the dummy to survive
        // all three counts.
        dummy.HP = dummy.HPMax = 1e9f;
        attack.AutoFindTarget = true;
        // One second passes before counting, so the way to the target does not lower the first
        // result.
        game.Play(1);
        int hits = 0;
        dummy.doHurt += (_, _, _, _, _) => hits++;

        int usual = HitsIn20Seconds(1 / 30f);
        Assert.InRange(usual, 17, 21);
        attack.ChangeAttackSpeed(2);
        // The bounds use integer arithmetic: with 19 usual hits, 28 to 38 are accepted.
        Assert.InRange(HitsIn20Seconds(1 / 30f), usual * 3 / 2, usual * 2);
        attack.ChangeAttackSpeed(10);
        // Steps of a third of a second leave 60 frames in 20 seconds, so 25 hits need a blow at
        // least every 2.4 frames on average.
        Assert.True(HitsIn20Seconds(1 / 3f) >= 25);

        int HitsIn20Seconds(float step)
        {
            // The handler above adds to this same variable, so it must be cleared before each
            // count.
            hits = 0;
            game.Play(20, step);
            return hits;
        }
    }

    [Fact]
    public void A_cast_is_released_by_its_clip_and_a_faint_before_that_wastes_it()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        var (skills, aim) = (fight.Heroes[0].characterSkill, fight.Enemies[0].Position);
        var slot = skills.skillSlots[0];
        // A slot begins the fight with half of its cooldown still to run.
        Assert.Equal(slot.CD / 2, slot.currentCD, 0.1);
        slot.skillObject = CharacterManager.GetPreloadSkill("attack_melee");
        List<string> told = [];
        skills.OnSkillSpawned += _ => told.Add("spawned");

        Assert.True(skills.UseSkill(0, aim, false, null, () => told.Add("over")));
        // A refusal calls the callback before UseSkill returns, which is why "refused" is the
        // first entry although the other cast began earlier.
        Assert.False(skills.UseSkill(1, aim, false, () => told.Add("refused")));
        Assert.False(skills.UseSkill(1, aim));
        // The full cooldown is charged when the cast begins, not when the clip releases it.
        Assert.Equal(slot.CD, slot.currentCD);
        game.Play(2);
        Assert.Equal(["refused", "spawned", "over"], told);

        told.Clear();
        skills.UseSkill(0, aim, false, () => told.Add("cancelled"), () => told.Add("over"));
        BuffFaint.Faint(skills, 1, null, 0);
        game.Play(2);
        // Two seconds outlast both the faint and the cast, so a late release or a late "over"
        // would show up here.
        Assert.Equal(["cancelled"], told);

        skills.silent = true;
        Assert.False(skills.UseSkill(0, aim));
    }

    [Theory]
    [InlineData(Event.Stun, Event.Stun_over)]
    [InlineData(Event.Repel, Event.Repel_over)]
    public void A_cast_ordered_in_a_stagger_comes_after_it(Event begins, Event ends)
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        var (skills, state) = (fight.Heroes[0].characterSkill, fight.Heroes[0].characterState);
        // The cooldown must be cleared, or the order would be turned down for that reason and not
        // kept until the stagger ends.
        skills.ResetCD();
        state.ProcessEvent(begins);
        skills.Order(0, fight.Enemies[0].Position, runToPos: false, () => { });
        game.Step();
        state.ProcessEvent(ends);
        game.Until(() => state.IsCurrentState(State.Skill), 0.2f);

        game.Until(() => state.IsCurrentState(State.Idle), 5);
        state.ProcessEvent(begins);
        bool isDone = false;
        // This time the cooldown is not reset, so slot 0 is still spent from the first cast. The
        // waiting order then has to end in its callback instead of a cast.
        skills.Order(0, fight.Enemies[0].Position, runToPos: false, () => isDone = true);
        state.ProcessEvent(ends);
        game.Until(() => isDone, 0.2f);
        Assert.False(state.IsCurrentState(State.Skill));
    }

    [Fact]
    public void A_lunge_that_kills_brings_the_body_back()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001, 9001], automatic: false, apart: 2);
        var (attack, looks, victim) = (fight.Heroes[0].characterAttack, fight.Heroes[0].characterRenderer, fight.Enemies[0].characterHealth);
        // With 1 life left the first blow kills, so death comes in the middle of the lunge.
        victim.HP = 1;
        attack.AutoFindTarget = true;
        game.Until(() => !victim.isAlive, 5);
        // There is a second enemy, and a new lunge at him would move the body again.
        attack.AutoFindTarget = false;
        // The body must be out of place now, otherwise the check after two seconds would prove
        // nothing.
        Assert.NotEqual(looks.OriginBodyPos, looks.BodyScale.LocalPosition);
        game.Play(2);
        Assert.Equal(looks.OriginBodyPos, looks.BodyScale.LocalPosition);
    }

    [Fact]
    public void A_warning_ends_with_its_own_cast_and_with_no_other()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9005, 9005], automatic: false);
        var (first, second) = (fight.Enemies[0].characterSkill, fight.Enemies[1].characterSkill);
        first.UseSkill(0, first.Position);
        game.Play(3);
        second.UseSkill(0, second.Position);
        // Two casts have asked for a warning, yet Single demands that one object exists by now.
        // Interrupting the first caster must not switch off the warning that belongs to the
        // second.
        var warning = GameManager.ins.Host.Parent!.AllBelow<RunePreWarnBase>().Single();
        first.InteruptSkill();
        Assert.True(warning.Host.Active);
        second.characterHealth.Suicide();
        Assert.False(warning.Host.Active);
    }

    [Fact]
    public void A_warning_lies_where_the_skill_will_strike()
    {
        using var game = new GameHost();
        game.Login();
        int archer = SkillBench.BattleSkills().Find(data => data.Prefab == "arrow_rain")!.ID / 100;
        var enemy = new StagedFight(game, [8001], [archer], automatic: false).Enemies[0];
        var slot = enemy.characterSkill.skillSlots.Find(slot => slot.skillObject?.runeInfo.runeType == SkillRuneType.Circle)!;
        // The aim lies 3 ahead of the caster, so a warning laid at his own feet would fail.
        var aim = enemy.Position + enemy.Host.Forward * 3;
        Assert.True(enemy.characterSkill.UseSkill(slot.index, aim));
        Assert.InRange(Vector3.Distance(aim, GameManager.ins.Host.Parent!.AllBelow<RunePreWarnBase>().Single().Host.Position), 0, 0.1f);
    }

    [Fact]
    public void An_enemy_whose_template_names_no_casts_has_his_skills_when_he_appears()
    {
        using var game = new GameHost();
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        var slots = CharacterManager.Ins.preloadedCharacter["9001"].characterSkill.skillSlots;
        var own = slots.ToArray();
        // The list belongs to the shared preloaded template, so its slots are copied and their
        // return is registered before it is emptied. AddRange puts them back into the same list.
        CharacterManager.UndoAtEnd(() => slots.AddRange(own));
        slots.Clear();
        var enemy = Enemy.CreateEnemy(Vector3.Zero, Quaternion.Identity, new GameClient.EnemyDef(new Fighter("9001").Make(10)))!;
        enemy.ActiveSelf();
        game.Play(1);
        Assert.NotNull(Assert.Single(enemy.characterSkill.skillSlots).skillObject);
    }

    [Fact]
    public void A_cast_beyond_reach_runs_first_and_is_cancelled_once_when_the_run_is_broken()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false, apart: 10);
        var (skills, aim) = (fight.Heroes[0].characterSkill, fight.Enemies[0].Position);
        skills.skillSlots[0].skillObject = CharacterManager.GetPreloadSkill("attack_melee");
        // A use distance of 3 is far below the staged 10, which forces a run before the cast.
        skills.skillSlots[0].skillObject!.useDistance = 3;
        int cancels = 0;

        skills.UseSkill(0, aim, runToPos: true, () => cancels++);
        // The arrival is announced long before he is there. That breaks the run, and the callback
        // must come once, not again in the frames that follow.
        skills.characterState.ProcessEvent(Event.Reach_position);
        game.Play(0.5f);
        Assert.Equal(1, cancels);

        skills.UseSkill(0, aim, runToPos: true);
        game.Until(() => skills.characterState.IsCurrentState(State.Skill), 3);
        // He casts from about the use distance, so he neither ran up to the target nor cast from
        // where he stood.
        Assert.InRange(Vector3.Distance(aim, skills.Position), 2.5f, 4);
    }
}
