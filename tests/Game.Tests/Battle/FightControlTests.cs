/*
 * Plays the gallery's staged fight through its buttons, gestures and keys, and checks what casts,
 * boards and labels make of them. Open builds the host, logs in and brings up the fight; Ready
 * quiets the fighters and picks a skill to aim; Draw feeds the pointer frame by frame. The tests
 * about results skip Open and show the defeat board over a plain login. Whichever way a test
 * begins, it has to set game, because Dispose tears that down and puts the screen size back.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>The controls over the gallery's staged fight.</summary>
[Collection("client")]
public sealed class FightControlTests : IDisposable
{
    /// <summary>
    /// Null until the test has opened its game, since level and television mode differ from test to
    /// test.
    /// </summary>
    private GameHost game = null!;

    public void Dispose()
    {
        game.Dispose();
        // The size is static and outlives the game, so a television test would otherwise pass its
        // wide screen on to the next.
        Screen.SetSize(1080, 1920);
    }

    /// <summary>
    /// The level is set before the login, and the main screen is up before the fight is shown over
    /// it. The second played lets the board come up before it is looked for.
    /// </summary>
    private GalleryFight Open(int level = 30, bool isTv = false)
    {
        game = new GameHost(settings => settings["TVMode"] = isTv);
        if (isTv) Screen.SetSize(1920, 1080);
        game.Begin(level);
        game.Login();
        MainUI.Show();
        GalleryFight.Show();
        game.Play(1);
        return Newest.Of<GalleryFight>()!;
    }

    /// <summary>The button of the first hero whose skill is aimed, ready, with nobody else acting.</summary>
    private SkillButton Ready(GalleryFight board)
    {
        // With its AI off, no fighter casts or moves by itself, so what follows comes from the
        // test's own input. Places in the hero list may be empty.
        foreach (var fighter in Hero.HeroList.Concat<CharacterCom?>(Enemy.enemies)) fighter!.characterAi.IsEnabled = false;
        var button = Array.Find(board.team.buttons, button => button.skillInfo!.skillObject!.runeInfo.runeType == SkillRuneType.Circle)!;
        // The cooldown is cleared first and the frame comes after it, so that the button can take
        // up the change.
        button.skillInfo!.ResetCD();
        game.Step();
        return button;
    }

    /// <summary>
    /// Holds the pointer down for one frame at each point and lifts it at the last. One point makes
    /// a tap; naming a point twice holds the finger still there for a frame. At least one point is
    /// needed.
    /// </summary>
    private void Draw(params Vector2[] points)
    {
        foreach (var point in points)
        {
            Input.FeedPointer(point, true);
            game.Step();
        }
        Input.FeedPointer(points[^1], false);
        game.Step();
    }

    [Fact]
    public void The_first_skill_waits_for_a_tap_until_the_fight_is_automatic()
    {
        var button = Open().team.buttons[3];
        var (slot, casts) = (button.skillInfo!, 0);
        // Other skills of this hero raise the same event, so only those prepared from this slot
        // count.
        Hero.HeroList[3]!.characterSkill.OnSkillPrepare += (_, prepared) => casts += prepared == slot ? 1 : 0;
        slot.ResetCD();
        game.Play(5);
        Assert.Equal(0, casts);

        // The tap waits until the hero is in its attack, with the slot ready since before the five
        // idle seconds.
        game.Until(() => Hero.HeroList[3]!.characterState.IsCurrentState(CharacterFSM.State.Attack));
        Draw(ShownElements.Reach(button.Host)!.Value);
        game.Play(2);
        // One tap gives one cast, and the label shows the remaining cooldown rounded up: 7.2
        // seconds would read 8.
        Assert.Equal((1, $"{MathF.Ceiling(slot.currentCD)}"), (casts, button.cdTimeLabel.Value));

        game.Tap("btnAuto");
        // The cooldown of the tapped cast is cleared, so the second cast depends on the automatic
        // fight alone.
        slot.ResetCD();
        game.Until(() => casts == 2, 15);
    }

    [Fact]
    public void A_tap_in_the_middle_of_another_cast_is_not_lost()
    {
        var button = Ready(Open());
        var skills = Hero.HeroList[button.heroIndex]!.characterSkill;
        List<int> casts = [];
        skills.OnSkillPrepare += (use, _) => casts.Add(use.skillIndex);
        // Skill 1 starts first, so the tap below falls into a cast that is under way. The list has
        // to stay at 1 at once and gain the tapped skill when that cast is over.
        Assert.True(skills.UseSkill(1, Enemy.enemies[0].Position));
        Draw(ShownElements.Reach(button.Host)!.Value);
        Assert.Equal([1], casts);
        game.Play(4);
        Assert.Equal([1, button.skillIndex], casts);
    }

    [Fact]
    public void A_drag_aims_at_the_ground_and_a_drag_back_takes_it_back()
    {
        var button = Ready(Open());
        var hero = Hero.HeroList[button.heroIndex]!;
        Vector3? aimed = null;
        hero.characterSkill.OnSkillPrepare += (use, _) => aimed = use.skillPosition;
        var (home, ground) = (ShownElements.Reach(button.Host)!.Value, new Vector2(400, 1100));

        // Ending on the button takes the aim back. A second is played before the check, so a late
        // cast would be caught as well.
        Draw(home, ground, ground, home);
        game.Play(1);
        Assert.Null(aimed);

        Draw(home, ground, ground);
        // The marked point is read after the finger has lifted. It has to lie within 20 pixels of
        // the finger on screen, and the cast has to use exactly this point even though it comes
        // later.
        var marked = SkillRune.Ins.circle.targetPoint;
        Assert.InRange(Vector2.Distance(ground, BrsCamera.Instance.Cam.WorldToScreen(marked).AsVector2()), 0, 20);
        Assert.False(SkillRune.Ins.circle.Host.Active);
        game.Until(() => aimed is not null, 5);
        Assert.Equal(marked, aimed);
        game.Until(() => !button.lockTag!.Host.Active, 5);
    }

    [Fact]
    public void A_press_that_outlasts_the_skill_casts_nothing_and_leaves_no_marker()
    {
        var button = Ready(Open());
        // The finger goes from the button to the ground and is not lifted, so the aim is still
        // open when the cooldown starts.
        foreach (var point in (Vector2[])[ShownElements.Reach(button.Host)!.Value, new(400, 1100)])
        {
            Input.FeedPointer(point, true);
            game.Step();
        }
        Assert.True(SkillRune.Ins.circle.Host.Active);
        button.skillInfo!.StartCd();
        // Keeps the finger down for one more frame at the same spot and only then lifts it.
        Draw(new Vector2(400, 1100));
        game.Step();
        Assert.False(SkillRune.Ins.circle.Host.Active || button.lockTag!.Host.Active);
    }

    [Fact]
    public void A_pause_holds_the_fight_and_gives_double_speed_back()
    {
        Open();
        // Double speed is turned on before the pause, so that going on has something other than
        // the normal speed to return to.
        game.Tap("btnBoost");
        game.Tap("btnPause");
        Assert.Equal(0, Clock.TimeScale);
        game.Tap("继续战斗");
        Assert.Equal((Client.Game.BoostTimeScale, UIType.None), (Clock.TimeScale, UI.Dialog.CurrentDialog));
    }

    [Fact]
    public void The_player_chooses_whom_he_leads_and_a_mark_shows_who_it_is()
    {
        var board = Open();
        Assert.Equal([0], Marked());
        game.Tap("btnLead");
        Assert.Equal([1], Marked());
        // With hero 2 dead, the next tap has to pass over him and go from 1 to 3.
        Hero.HeroList[2]!.characterHealth.Suicide();
        game.Tap("btnLead");
        Assert.Equal([3], Marked());
        Assert.Same(Hero.HeroList[3], Hero.currentControledHero);

        IEnumerable<int> Marked()
        {
            // A frame passes before the marks are read, so that they can follow the tap.
            game.Step();
            return board.team.buttons.Where(button => button.IconControled!.Host.ActiveInTree).Select(button => button.heroIndex);
        }
    }

    [Fact]
    public void Locked_switches_say_when_they_open()
    {
        Open(level: 2);
        game.Tap("btnAuto");
        game.See(Client.Game.GetAutoFightFunc()!.Description);
        Assert.False(Client.Game.IsAutoFight);
    }

    [Fact]
    public void On_television_the_keys_reach_every_control_and_cast()
    {
        var board = Open(isTv: true);
        HashSet<SceneObject> reached = [];
        // Seven presses in each of the four directions, noting where the focus lands each time.
        // More places may be reached than the board has, but none of the board's may be missing.
        foreach (var key in (Key[])[Key.Down, Key.Left, Key.Right, Key.Up])
            for (int i = 0; i < 7; i++)
            {
                game.Press(key);
                reached.Add(FocusManager.Ins.CurrentFocusItem!.Host);
            }
        Assert.Superset(board.AllBelow<FocusItem>().Select(item => item.Host).ToHashSet(), reached);

        var button = Ready(board);
        FocusManager.Ins.Focus(button.Get<FocusItem>()!);
        // Confirm is pressed only once the hero is out of a running skill. The cooldown that
        // starts then shows that the cast took place.
        game.Until(() => !Hero.HeroList[button.heroIndex]!.characterState.IsCurrentState(CharacterFSM.State.Skill));
        game.Press(Key.Confirm);
        game.Until(() => button.skillInfo!.currentCD > 0, 3);
    }

    [Fact]
    public void The_boss_bar_shows_health_in_layers()
    {
        var bar = Open().bossBar;
        // The fight stands still, so no blow changes the health between setting it and reading the
        // bar.
        Clock.TimeScale = 0;
        var health = bar.characterHealths[0];
        (float Most, float Left, string Count, float Share)[] cases =
        [
            (5000, 5000, "x1", 1), (5001, 5001, "x2", 1), (12000, 10000, "x3", 0.5f), (12000, 8000, "x2", 1), (12000, 8020, "x3", 1),
            (5000, 40, "x1", 0.008f), (0.5f, 0, "x1", 0),
        ];
        // The cases fit layers of at most 5000, all of one size: 12000 makes three of 4000, so
        // 10000 is two and a half, "x3" and half a bar. With 8020 a sliver of 20 is left in the
        // third layer, and the bar is expected full. At zero health the count is hidden.
        foreach (var (most, left, count, share) in cases)
        {
            health.HPMax = most;
            health.HP = left;
            game.Step();
            Assert.Equal((count, share, left > 0), (bar.txtCount!.Value, bar.ForeSlider.Value, bar.txtCount.Host.Active));
        }
    }

    [Fact]
    public void The_ranking_begins_with_the_first_wound_of_the_boss_and_sorts_by_damage()
    {
        var board = Open();
        var ranking = board.GetBelow<RealTimeDamage>()!;
        game.Until(() => ranking.goContent.Active);
        game.Play(8);
        ranking.RefreshRanking();
        var rows = ranking.goContent.AllBelow<RealTimeDamageItem>();
        // Rows are compared by whole damage. The sort is stable, so rows that differ by a fraction
        // alone may stand in either order.
        Assert.Equal(rows.OrderByDescending(row => (int)row.Damage).Select(row => row.Damage), rows.Select(row => row.Damage));
        Assert.StartsWith("1、" + UIInterface.MineDamageStatis.MaxBy(record => record.Damage)!.Hero.Data.Data.Name, rows[0].txtName.Value);
    }

    [Fact]
    public void Time_up_turns_into_a_defeat_from_which_a_guide_leads_on()
    {
        Open();
        GameManager.ins.GameTimeUp();
        game.See("时间到");
        game.See("战败", 4);
        var guide = Newest.Of<DefeatBoard>()!.gotoButtons[0];
        // The first guide is pointed at a known board, so the result doesn't hang on which advice
        // the defeat came up with.
        guide.strGotoViewName = "EquipBoard";
        guide.strGotoViewArgs = "3";
        game.Tap(guide.txtName.Value);
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Menu_Equip);
        Assert.Equal(GameMode.Campaign, Client.Game.Mode);
    }

    [Fact]
    public void Drops_fly_into_a_row_that_slides_until_the_gold_at_its_end_is_seen()
    {
        var board = Open();
        // Six drops and the gold make the seven tiles counted below.
        Client.Game.GameInfo.Reward.DroppedItems.AddRange(Enumerable.Range(18001, 6).Select(id => Client.Item.Item(id)!));
        var row = Templates.CopyInto(Resources.Load<SceneObject>("kit/DropRow")!, board.Host);
        game.Play(3);
        var tiles = row.AllBelow<VictoryGoodsItem>();
        Assert.Equal((7, "金币"), (tiles.Count(tile => tile.labName.Host.Active), tiles[^1].labName.Value));
        // After the slide the last tile can be reached on screen, and the first has moved out of
        // reach.
        Assert.NotNull(ShownElements.Reach(tiles[^1].itemIcon.Host));
        Assert.Null(ShownElements.Reach(tiles[0].itemIcon.Host));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(7)]
    public void A_defeat_first_shows_what_automatic_fights_have_earned(int lines)
    {
        game = new GameHost();
        game.Begin(level: 30);
        game.Login();
        MainUI.Show();
        Client.Campaign.AutoFightBossRewards.AddRange(Enumerable.Range(18001, lines).Select(id => new RewardItemInfo(Client.Item.Item(id), 3)));
        DefeatBoard.Show();
        game.Play(1);
        Assert.Equal(lines, Newest.Of<DefeatBoard>()!.AllBelow<RewardListItem>().Count);
        // Showing the board also empties the list, so the same rewards aren't shown twice.
        Assert.Empty(Client.Campaign.AutoFightBossRewards);

        // The first tap only goes on from the rewards to the tips; the second leaves the board.
        game.Tap("点击任意位置继续");
        Assert.True(Newest.Of<DefeatBoard>()!.goTips.Active);
        game.Tap("点击任意位置继续");
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main);
    }

    /// <summary>The skill buttons stood where its own are.</summary>
    [Fact]
    public void A_result_takes_no_tap_that_was_meant_for_the_fight()
    {
        game = new GameHost();
        game.Login();
        DefeatBoard.Show();
        // The board has to ignore taps at .4 seconds and take them at .6.
        game.Play(0.4f);
        Assert.Null(ShownElements.Reach("点击任意位置继续"));
        game.Play(0.2f);
        Assert.NotNull(ShownElements.Reach("点击任意位置继续"));
    }
}
