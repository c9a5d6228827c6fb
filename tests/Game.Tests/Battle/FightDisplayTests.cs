/*
 * Checks what is seen of a fight: numbers, bars, rings and timers over the fighters, the cameras,
 * and the effects that tint or slow the picture. Most tests stage a fight between given heroes and
 * enemies, call Watch to bring up the HUD, play some time and then measure on screen or in the
 * world. With automatic set to false the test itself causes the wounds and moves it measures; the
 * tests of a melee and of the main camera let the fighters act. Each test owns its host and
 * disposes of it at its end.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class FightDisplayTests
{
    /// <summary>
    /// Tells the client that the fight is in sight, turns the HUD on and lets one frame pass, so
    /// that both have taken hold when the test goes on.
    /// </summary>
    private static void Watch(GameHost game)
    {
        Client.EventMgr.SendEvent(EventEnum.UI_EnterGameSight, true);
        UI.HUD.Host.Active = true;
        game.Step();
    }

    /// <summary>
    /// Read afresh at each use: the name of a number's object tells its look, and hidden numbers
    /// are left out.
    /// </summary>
    private static List<(string Look, string Text)> Numbers => UI.HUD.AllBelow<HUDText>().ConvertAll(text => (text.Host.Name, text.txtHUD.Value));

    [Fact]
    public void Each_kind_of_wound_has_its_number_and_none_is_made_unseen()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        var (ours, theirs) = (fight.Heroes[0].characterHealth.hud, fight.Enemies[0].characterHealth.hud);
        UI.HUD.CloseUI();
        // This wound falls while the HUD is closed. After the wait the list has to be empty, so it
        // may not turn up later.
        theirs.LessHP(5, false, false, false);
        Watch(game);
        game.Play(1.5f);
        (Action Show, string Look, string Text)[] cases =
        [
            (() => theirs.LessHP(0.6f, false, false, false), "Damage", "-0"),
            (() => ours.LessHP(30, false, false, false), "DamageAlly", "-30"),
            (() => ours.LessHP(31, critical: true, false, isDie: true), "DamageCritical", "-31"),
            (() => theirs.LessHP(32, critical: true, extra: true, false), "DamageExtra", "-32"),
            (() => theirs.LessHP(33, false, false, isDie: true), "OneHitKill", "一击必杀"),
            (() => ours.AddHP(12.9f, false), "Heal", "+12"),
        ];
        foreach (var (show, look, text) in cases)
        {
            // Each number has to be gone before the next is made; 1.2 seconds are enough for that.
            Assert.Empty(Numbers);
            show();
            Assert.Equal([(look, text)], Numbers);
            game.Play(1.2f);
        }
    }

    [Fact]
    public void Stolen_life_shows_only_on_who_lacks_some()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        var (thief, victim) = (fight.Heroes[0].characterHealth, fight.Enemies[0].characterHealth);
        Watch(game);
        game.Play(1.5f);
        // Dividing by the game's own factor leaves a tenth of the damage, so a blow of 200 gives
        // back 20 whatever that factor is.
        thief.Vampire = 0.1f / Client.Game.Vampirism;
        thief.Vampirism(200, victim);
        Assert.Empty(Numbers);
        // At full health the blow above showed nothing. Now 50 are missing, which leaves room for
        // all 20.
        thief.HP -= 50;
        thief.Vampirism(200, victim);
        Assert.Equal([("Heal", "+20")], Numbers);
    }

    [Fact]
    public void Numbers_that_come_together_stand_apart()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        Watch(game);
        game.Play(1.5f);
        // All three come in one frame over one fighter, where they would otherwise share a place.
        for (int i = 0; i < 3; i++) fight.Enemies[0].characterHealth.hud.LessHP(100, false, false, false);
        var places = UI.HUD.AllBelow<HUDText>().ConvertAll(text => text.Host.LocalPosition);
        // Each number finds itself within 70 by 28 units; a second match would mean that two
        // overlap.
        Assert.All(places, a => Assert.Single(places, b => MathF.Abs(a.X - b.X) < 70 && MathF.Abs(a.Y - b.Y) < 28));
    }

    [Fact]
    public void A_crowd_of_numbers_leaves_no_room_for_small_ones()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001, 9001, 9001, 9001, 9001, 9001, 9001, 9001, 9001], automatic: false);
        // Nine enemies stand in three rows of three, 4 apart, so their numbers don't crowd over
        // one spot. The sixth, with i = 5, stands at X 4 and Z 4.
        foreach (var (i, enemy) in fight.Enemies.Index()) enemy.Host.Position = new(i % 3 * 4 - 4, 0, i / 3 * 4);
        Watch(game);
        game.Play(1.5f);
        fight.Enemies[0].characterHealth.hud.LessHP(5000, false, false, false);
        // This small number comes while there is still room and has to stay. The one after the 27
        // big wounds is just as small but comes too late.
        fight.Heroes[0].characterHealth.hud.LessHP(30, false, false, false);
        for (int i = 0; i < 3; i++)
            foreach (var enemy in fight.Enemies) enemy.characterHealth.hud.LessHP(4000, false, false, false);
        fight.Heroes[0].characterHealth.hud.LessHP(31, false, false, false);
        game.Step();
        Assert.Contains("-30", Read());
        Assert.DoesNotContain("-31", Read());
        // Thirty numbers were asked for and twelve can be read.
        Assert.Equal(12, Read().Count);

        // A number scaled to nothing still exists, so it is left out here by its scale.
        static List<string> Read() => UI.HUD.AllBelow<HUDText>().FindAll(text => text.Host.LocalScale.X > 0).ConvertAll(text => text.txtHUD.Value);
    }

    [Fact]
    public void Texts_over_a_melee_dont_cover_each_other()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001, 8002, 8003, 8005, 8006], [8007, 8008, 8009, 8010, 8011], level: 60);
        Watch(game);
        int seen = 0, covered = 0;
        // Up to 30 seconds of fighting, less if one side falls earlier.
        for (int looks = 0; looks < 100 && fight.Ends.Count == 0; looks++)
        {
            game.Play(0.3f);
            // Texts that have mostly faded or are scaled to nothing don't count, as nobody would
            // read them.
            var boxes = TextBoxes();
            seen += boxes.Count;
            // The smaller upper corner minus the larger lower one is the size of the overlap,
            // negative where boxes are apart. Up to 4 pixels are let pass, and so are texts of the
            // same owner.
            covered += boxes.Count(a => boxes.Exists(b => a.Owner != b.Owner && Vector2.Min(a.High, b.High) - Vector2.Max(a.Low, b.Low) is { X: > 4, Y: > 4 }));
        }
        // The first condition keeps the test from passing because hardly any text was there to be
        // covered.
        Assert.True(seen > 150 && covered < seen * 0.05f, $"{covered} of {seen} texts were covered by another");
    }

    /// <summary>What can be read over the fighters, in pixels.</summary>
    private static List<(HUDText Owner, Vector2 Low, Vector2 High)> TextBoxes() =>
    [
        .. from owner in UI.HUD.AllBelow<HUDText>()
        where owner.groText.alpha > 0.3f && owner.Host.LocalScale.X > 0
        from text in owner.AllBelow<Text>()
        let middle = ShownElements.Middle(text.Host)!.Value
        let half = new Vector2(text.PreferredWidth, text.FontSize) * owner.Host.LocalScale.X / 2
        select (owner, middle - half, middle + half),
    ];

    [Fact]
    public void Flying_lines_keep_their_distance()
    {
        using var game = new GameHost();
        game.Begin(level: 60);
        game.Login();
        UI.HUD.Host.Active = true;
        var screen = Templates.CopyInto(Resources.Load<SceneObject>("kit/BulletScreen")!, UI.HUD.Host);
        screen.Get<BulletScreenPlay>()!.OnFightBoss(isFromClose: false);
        game.WaitForAnswers();
        int seen = 0;
        for (int looks = 0; looks < 60; looks++)
        {
            game.Play(0.5f);
            var lines = screen.AllBelow<BulletMsgItem>().ConvertAll(line => line.Host.Rect!);
            seen += lines.Count;
            // Each line matches itself. Another one at the same height matches too if it overlaps
            // or follows within 40 units, and then Single fails.
            Assert.All(lines, a => Assert.Single(lines, b => a.AnchoredPosition.Y == b.AnchoredPosition.Y
                && MathF.Max(a.AnchoredPosition.X, b.AnchoredPosition.X) < MathF.Min(a.AnchoredPosition.X + a.Width, b.AnchoredPosition.X + b.Width) + 40));
        }
        // The check above also passes on an empty screen, so enough lines must have been seen.
        Assert.True(seen > 60, $"{seen} lines");
    }

    [Fact]
    public void Rings_tell_the_sides_of_a_duel_until_a_fighter_falls()
    {
        using var game = new GameHost();
        // The same hero stands on both sides, so the ring can't be told from the figure but only
        // from the side.
        var fight = new StagedFight(game, [8001], [8001], automatic: false);
        CharacterCom ours = fight.Heroes[0], theirs = fight.Enemies[0];
        foreach (var fighter in new[] { ours, theirs }) fighter.characterHealth.hud.ShowSide();
        Assert.Equal(("friendRing", "foeRing"), (Ring(ours), Ring(theirs)));
        theirs.characterHealth.Suicide();
        Assert.Equal(("friendRing", null), (Ring(ours), Ring(theirs)));

        // Gives null when no ring is left, which is what a fallen fighter is expected to have.
        static string? Ring(CharacterCom fighter) => fighter.AllBelow<SpriteRenderer>().Find(sprite => sprite.Host.Name.EndsWith("Ring"))?.Host.Name;
    }

    [Fact]
    public void A_timer_over_a_fighter_runs_down_and_goes()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        Watch(game);
        var timer = Pool.SpawnHUD(Resources.Load<SceneObject>("UI/HUD/SkillTimer"), UI.HUD.Host)!.Get<HUDSkillTimer>()!;
        timer.Show(fight.Heroes[0].Host, 2);
        game.Play(1.5f);
        // Of 2 seconds, 1.5 are gone, so a quarter is left. Another .6 goes past the end.
        Assert.Equal(0.25f, timer.ForeSlider.Value, 0.04f);
        game.Play(0.6f);
        Assert.False(timer.Host.Active);
    }

    [Fact]
    public void Bars_follow_health_and_go_with_their_fighters()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001, 9002], automatic: false);
        Watch(game);
        var health = fight.Enemies[0].characterHealth;
        var bar = health.hud.mHPProgress!;
        // The front slider has to be at a quarter after one frame, while the one behind it trails
        // and is still above .8.
        health.HP = health.HPMax / 4;
        game.Step();
        Assert.Equal(0.25f, bar.ForeSlider.Value, 0.01f);
        Assert.InRange(bar.CenterSlider.Value, 0.8f, 0.95f);
        // The fighter's anchor is projected to the screen, and the bar has to stand within 2
        // pixels of it.
        var over = BrsCamera.Instance.Cam.WorldToScreen(health.hud.target.Position);
        Assert.InRange(Vector2.Distance(over.AsVector2(), ShownElements.Middle(bar.Host)!.Value), 0, 2);

        // One enemy dies and the other is removed without dying. Both ways have to take the bar
        // along, which leaves the hero's.
        health.Suicide();
        fight.Enemies[1].Host.DestroyNow();
        Assert.Single(UI.HUD.AllBelow<HUDProgressBase>());
        Client.Game.CloseGame();
        game.Play(1);
        // Hidden bars are counted too, so one that was merely switched off would be found.
        Assert.Empty(UI.HUD.AllBelow<HUDProgressBase>(hiddenToo: true));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_camera_keeps_the_fighters_in_view_and_never_jumps(bool isTv)
    {
        using var game = new GameHost(settings => settings["TVMode"] = isTv);
        Screen.SetSize(isTv ? 1920 : 1080, isTv ? 1080 : 1920);
        try
        {
            var fight = new StagedFight(game, [8001, 8002, 8003, 8005, 8006], [9001, 9002, 9003, 9004, 9009, 9001, 9002, 9006]);
            Watch(game);
            game.Play(1);
            var camera = BrsCamera.Instance;
            // The position is noted at the start and again after every round, so each frame is
            // compared with the one before. It ends with the fight or with the death of the
            // character the camera follows.
            for (var before = camera.Host.Position; !GameManager.ins.gameIsOver
                && camera.TargetCharacter!.characterHealth.isAlive; before = camera.Host.Position)
            {
                game.Step();
                // No frame may move the camera by more than .6.
                Assert.InRange(Vector3.Distance(before, camera.Host.Position), 0, 0.6f);
                foreach (var fighter in fight.Heroes.Concat<CharacterCom>(fight.Enemies).Where(fighter => fighter.characterHealth.isAlive))
                    Assert.True(UIFollowTarget.isTargetVisible(camera.Cam.WorldToViewport(fighter.Position)), $"{fighter} at {fighter.Position}");
            }
        }
        finally
        {
            // The size is static, so it is put back even when an assertion fails.
            Screen.SetSize(1080, 1920);
        }
    }

    [Fact]
    public void The_picture_of_a_duel_stays_calm_while_its_leader_leaps_about()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001, 8002, 8003], [9001, 9002], automatic: false);
        Watch(game);
        // The main camera's own control is off, so that the duel camera alone moves the picture.
        BrsCamera.Instance.IsEnabled = false;
        var camera = GameModeConquestCamera.Ins;
        camera.IsEnabled = true;
        // Without easing, so the measuring starts from a settled view.
        camera.Follow(fight.Heroes[0], islerp: false);
        game.Play(3);
        var home = fight.Heroes[0].Position;
        foreach (var leap in new Vector3[] { new(4, 0, 0), new(-3, 0, 2), default })
        {
            // Each leap starts from home, not from the last place; the third brings the leader
            // back.
            fight.Heroes[0].Host.Position = home + leap;
            for (int frame = 0; frame < 90; frame++)
            {
                var before = camera.Host.Position;
                game.Step();
                // The leader jumps up to 4 at once, but the camera may move no more than .35 in a
                // frame. Only after 90 frames does everyone have to be in view again.
                Assert.InRange(Vector3.Distance(before, camera.Host.Position), 0, 0.35f);
            }
            Assert.All(fight.Heroes, hero => Assert.True(UIFollowTarget.isTargetVisible(BrsCamera.Instance.Cam.WorldToViewport(hero.Position)), $"{hero}"));
        }
    }

    [Fact]
    public void What_hides_the_fighters_is_left_out_and_nothing_beside_or_behind_them()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001, 8002], [9001], automatic: false);
        Watch(game);
        game.Play(0.2f);
        var camera = BrsCamera.Instance;
        // The level direction from the fighters to the camera. Height is dropped, so that points
        // along it stay at the same height.
        var towardsUs = -Vector3.Normalize(camera.Host.Forward with { Y = 0 });
        Vector3[] places = [.. fight.Heroes.Concat<CharacterCom>(fight.Enemies).Select(fighter => fighter.Position)];
        Assert.All(places, place => Assert.False(IsLeftOut(place + Vector3.UnitY)));
        // The fighter furthest along that direction is nearest to the camera; what stands before
        // him would hide him.
        var nearest = places.MaxBy(place => Vector3.Dot(place, towardsUs));
        // Two steps before him a point at height 1 is left out but the ground below it stays. It
        // also proves that a clearing is set, without which the check on the fighters would pass
        // by itself.
        Assert.True(IsLeftOut(nearest + towardsUs * 2 + Vector3.UnitY));
        Assert.False(IsLeftOut(nearest + towardsUs * 2));

        // The first three numbers of the clearing give a line on the ground and the fourth a
        // height. A point is left out when it is beyond the line and above that height.
        bool IsLeftOut(Vector3 point) =>
            camera.Cam.clearing is { } clearing && point.X * clearing.X + point.Z * clearing.Y + clearing.Z > 0 && point.Y > clearing.W;
    }

    [Fact]
    public void The_camera_of_the_boss_room_circles_within_its_limits()
    {
        using var game = new GameHost();
        var middle = new StagedFight(game, [8001], [9001], automatic: false).Heroes[0].Host;
        var camera = GameModeWorldBossCamera.Ins;
        BrsCamera.Instance.IsEnabled = false;
        camera.IsEnabled = true;
        camera.SetTarget(middle);
        // One long drag over 900 pixels both ways, then the lift. The angles have to stop at 30
        // and -60.
        foreach (var (point, isHeld) in ((Vector2, bool)[])[(new(100, 1500), true), (new(1000, 600), true), (new(1000, 600), false)])
        {
            Input.FeedPointer(point, isHeld);
            game.Step();
        }
        Assert.Equal(new Vector2(30, -60), camera.nowAngle);
        // Going forward by the radius from the camera leads to the target, so it looks straight at
        // him from that distance.
        Assert.InRange(Vector3.Distance(middle.Position, camera.Host.Position + camera.Host.Forward * camera.Radius), 0, 0.01f);
        Assert.True(camera.Host.Position.Y > camera.Radius / 2);
    }

    [Fact]
    public void A_highlight_tints_the_rest_and_puts_everything_back()
    {
        using var game = new GameHost();
        var hero = new StagedFight(game, [8001], [9001], automatic: false).Heroes[0];
        // Set before the state is noted, so that the speed to be restored is the boosted one.
        GameManager.ins.IsBoostingGame = true;
        // The last value is the tint, expected to be off again at the end.
        var before = (hero.Host.Layer, BrsCamera.Instance.Cam.cullingMask, Clock.TimeScale, false);
        HighLightCamera.ins!.Enable = true;
        hero.characterSkill.UseSkill(0, hero.Position + Vector3.UnitZ);
        HighLightCamera.StartHighLight(hero);
        game.Play(0.2f);
        Assert.True(Clock.TimeScale < 1 && BrsScreenColorMulti.instance!.IsEnabled && hero.Host.Layer != before.Layer);

        game.Until(() => !HighLightCamera.ins.highLighting);
        Assert.Equal(before, (hero.Host.Layer, BrsCamera.Instance.Cam.cullingMask, Clock.TimeScale, BrsScreenColorMulti.instance!.IsEnabled));
    }

    [Fact]
    public void The_end_of_a_fight_slows_zooms_and_greys_and_only_the_grey_stays()
    {
        using var game = new GameHost();
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        var camera = BrsCamera.Instance.Cam;
        float usual = camera.fieldOfView;
        // Speed falls from a half to zero and the view is held at 30, both for a tenth of a
        // second; the colour goes from full to none.
        TimeScaleTween.StartAnimation(Curve.Linear(0, 0.5f, 1, 0), 0.1f);
        FOVTween.StartAnimation(Curve.Linear(0, 30, 1, 30), 0.1f);
        BrsLuminanceHolder.ins.StartAnim(Curve.Linear(0, 1, 1, 0), 0.1f, false);
        game.Step();
        Assert.True(Clock.TimeScale < 0.5f && camera.fieldOfView == 30);

        game.Play(3);
        Assert.Equal(usual, camera.fieldOfView, 1f);
        // Speed and view are back, but the grey is still on, with no saturation.
        Assert.Equal((1, true, 0), (Clock.TimeScale, BrsLuminance.ins!.IsEnabled, BrsLuminance.ins.EffectMaterial.GetFloat("_Saturation", 1)));
    }

    [Theory]
    [InlineData(EffectLevel.Low, false, false)]
    [InlineData(EffectLevel.Middle, true, false)]
    [InlineData(EffectLevel.High, true, true)]
    public void The_quality_decides_about_shadows_and_garnish(EffectLevel level, bool hasShadows, bool hasGarnish)
    {
        using var game = new GameHost();
        game.Login();
        // The level is chosen before the fight is staged and the smoke is spawned, so both come up
        // under it.
        Client.System.EffectLevel = (int)level;
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        var smoke = Pool.SpawnEffect(GameObjectManager.Ins.EnemySpawnWithSmokeEffect)!;
        // At the highest level the smoke has three particle systems; at the lower ones the number
        // has to differ.
        Assert.Equal((hasShadows, hasGarnish), (BrsCamera.Instance.Cam.drawsShadows, smoke.AllBelow<Particles>().Count == 3));
    }

    [Fact]
    public void The_effects_that_modes_spawn_end_themselves()
    {
        using var game = new GameHost();
        _ = new StagedFight(game, [8001], [9001], automatic: false);
        var looks = GameObjectManager.Ins;
        ResObject[] templates = [looks.EnemySpawnEffect, looks.HeroSpawnEffect, looks.EnemySpawnWithSmokeEffect, looks.coinEffectPrefab];
        var effects = Array.ConvertAll(templates, template => Pool.SpawnEffect(template)!);
        game.Play(3);
        // Nothing in the test returns the effects, so after 3 seconds none may still be handed out
        // by the pool.
        Assert.DoesNotContain(effects, BrsUtility.Pool.HasHandedOut);
    }
}
