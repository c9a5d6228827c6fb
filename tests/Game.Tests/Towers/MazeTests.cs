/*
 * Plays a tower whose floors are grids of cards, crossed line by line to a boss, and checks the
 * floor data, the sweeps and the server's rules. Enter puts the player on a floor, Meet turns
 * cards until a fight begins, and Beat also wins it and closes the result. Cards are tapped by
 * names such as "1-3", where lines count from zero and columns from one. A step may go straight on
 * or one column aside, so the routes in the tests follow the first floor's layout.
 */
namespace Tests.Towers;

using System.Numerics;
using Engine;
using Game;
using GameClient;
using GameUI;
using Tests.Campaign;

/// <summary>The first floor is: wall, hidden way, trap; chest, wall, monster; hidden trap, monster, wall; wall, boss, wall.</summary>
[Collection("client")]
public class MazeTests
{
    private static ModMaze Maze => Client.Maze;
    private static MazeChallenge Grid => MazeChallenge.instance!;

    /// <summary>
    /// The floor is written into the server's state before the login, so a test can begin high up
    /// without climbing.
    /// </summary>
    private static GameHost Enter(int floor = 1)
    {
        var game = TowerPlay.Begin(20, prepare: state => state["Maze"]!["MazeID"] = floor);
        MazeTowerBoard.Show();
        game.Tap("挑战");
        // Not a repeated tap: this text has spaces, and belongs to the second of two buttons on
        // the way to the set-up board.
        game.Tap("挑  战");
        game.SetOut(GameMode.Maze);
        return game;
    }

    /// <summary>
    /// Taps the cards in order and waits for the fight to which the last one leads. With no cards
    /// it waits for a fight already set off. The count of living fighters must match the team, so a
    /// missing or doubled hero fails here.
    /// </summary>
    private static GameModeMaze Meet(GameHost game, params string[] cards)
    {
        foreach (var card in cards) game.Tap(card);
        game.Until(() => GameModeMaze.Ins!.isFighting);
        game.Step();
        Assert.Equal(Maze.Team.ActualCount, CharacterManager.allCharacters[CharacterUnion.Union_2].Count(fighter => fighter.Exists()));
        return GameModeMaze.Ins!;
    }

    private static void Beat(GameHost game, params string[] cards)
    {
        TowerPlay.Kill(Meet(game, cards).WaveEnemies);
        game.Tap("点击任意位置继续");
    }

    [Fact]
    public void Every_floor_has_a_way_to_its_boss_and_rewards_for_its_chests()
    {
        using var game = TowerPlay.Begin(1);
        Assert.True(Maze.MazeDatas.Count >= 30);
        Assert.All(Maze.MazeDatas.Values, floor =>
        {
            var path = floor.Path;
            Assert.Equal(3, path.GetLength(1));
            Assert.True(LeadsToBoss(0, 1));
            Assert.NotEmpty(floor.CurCampaignInfo!.Data.GetEnemyList(isBoss: true));
            // Called for its errors: bad enemy data is reported to the game, and Errors must be
            // empty after all floors and trials.
            floor.CurCampaignInfo.InitEnemy();
            // A hidden chest takes its number only if it is turned, so none may come after it.
            Assert.DoesNotContain(path.Cast<int>().Where(code => Math.Abs(code) == MazeCard.ChestCode).SkipLast(1), code => code < 0);
            // Hidden chests have negative codes, hence Abs. Each chest on the grid, open or
            // hidden, needs one list of rewards that is not empty.
            Assert.Equal(path.Cast<int>().Count(code => Math.Abs(code) == MazeCard.ChestCode), floor.BoxRewardList.Values.Count(chest => chest.Count > 0));

            // Tries the columns at most one away from the last: from column 0 it may go to 0 or 1,
            // not to 2. Code 6 ends the search, codes 2, 3 and 4 lead on to the next line, others
            // block. Running past the last line counts as no way.
            bool LeadsToBoss(int line, int from) => line < path.GetLength(0) && Enumerable.Range(0, 3).Any(column => Math.Abs(column - from) <= 1
                && Math.Abs(path[line, column]) is var code && (code == 6 || code is 2 or 3 or 4 && LeadsToBoss(line + 1, column)));
        });

        foreach (var trial in Client.Trial.GetAllChapters().SelectMany(chapter => chapter.Trials.Values)) trial.InitEnemy();
        Assert.Empty(game.Errors);

        // Announces the two errors that the broken text below must raise, by line and column
        // counted from one.
        game.Expect("ID = 7 , 行:1, 列:2", "ID = 7, 行:2, 列:3");
        // The grid takes the width of the first line, two. "x" becomes 0 with an error, the
        // surplus 4 in line two is dropped with an error, and the cell missing beside 6 becomes 0
        // without one. The leading space does no harm.
        Assert.Equal(new[,] { { -3, 0 }, { 1, 2 }, { 6, 0 } }, MazeData.GetPath(7, " -3|x,1|2|4,6"));
        Assert.Equal(2, game.Errors.Count());
    }

    [Fact]
    public void A_floor_is_crossed_and_won_and_a_trap_forgets_neither_chest_nor_monster()
    {
        using var game = Enter();
        // Recording begins and the gems are noted before the first card, so the checks at the end
        // see the whole walk.
        var (boxes, fights, gems) = (game.Heard(EventEnum.Game_Maze_GetBox), game.Heard(EventEnum.Game_Maze_Fight), Client.Me.Gem.Amount);
        game.Tap("0-1");
        game.See("此路不通！");
        game.Tap("0-2");
        game.Tap("1-1");
        game.Tap("确定");
        Beat(game, "2-2");
        game.Until(() => Grid.CurrentLine == 3);
        Grid.ReChallenge();
        foreach (var card in new[] { "0-2", "1-1", "2-1" }) game.Tap(card);
        game.Until(() => Grid.CurrentLine == 0);
        // The third walk crosses the beaten monster at "2-2" without a fight; the one that Meet
        // awaits is the boss's.
        Meet(game, "0-2", "1-1", "2-2", "3-2");
        game.See("胜利", 90);
        game.Tap("确定");
        game.ComeBackTo(UIType.Menu_MazeTower);

        Assert.Single(boxes);
        // The second argument tells a boss from a monster. The monster's card was crossed twice
        // but fought once, then came the boss.
        Assert.Equal([false, true], fights.Select(args => args[1]));
        Assert.Equal([MazeTowerState.CanSweep, MazeTowerState.Unlocked, MazeTowerState.Locked], Maze.MazeDatas.Values.Take(3).Select(floor => floor.State));
        game.LoginAgain();
        Assert.Equal((2, gems + 20, 5), (Maze.CurMazeID, Client.Me.Gem.Amount, Maze.Team.ActualCount));
    }

    [Fact]
    public void A_monster_from_which_he_fled_takes_no_part_in_the_next_win()
    {
        using var game = Enter();
        Meet(game, "0-2", "1-3");
        game.Play(1);
        game.Tap("逃跑");
        game.Tap("是");
        // From "0-2" both "1-1" and "1-3" are in reach, so after the flight he goes round the
        // monster by the chest.
        game.Tap("1-1");
        game.Tap("确定");
        Meet(game, "2-2");
        game.Tap("点击任意位置继续", 90);
        game.Until(() => Grid.CurrentLine == 3);
        // Leaves time for a wrong end of the floor to show before the grid is checked to be still
        // on top.
        game.Play(3);
        Assert.True(UI.Dialog.IsOnTop(UIType.Menu_Maze));
        // Null means that no answer has come yet, which must not pass for the answer that the
        // monster is unbeaten.
        bool? isBeaten = null;
        Maze.GetMazeMonsterInfo(6, (_, beaten) => isBeaten = beaten);
        game.Until(() => isBeaten == false);
    }

    [Fact]
    public void The_camera_glides_on_when_the_leader_falls()
    {
        using var game = Enter();
        Meet(game, "0-2", "1-3");
        game.Play(1);
        var camera = GameModeConquestCamera.Ins;
        var before = camera.Host.Position;
        TowerPlay.Kill([Hero.CurrentAliveLeader]);
        game.Step();
        // After one step the camera may have moved by its own speed at most; a jump to the next
        // leader would exceed that.
        Assert.InRange(Vector3.Distance(before, camera.Host.Position), 0, camera.smoothMoveSpeed + 0.01f);
    }

    [Theory]
    [InlineData("quit")]
    [InlineData("fall")]
    [InlineData("flee the boss")]
    [InlineData("win refused")]
    public void Every_other_end_leads_back_to_the_same_floor_of_the_tower(string how)
    {
        using var game = Enter();
        if (how == "quit")
        {
            game.Tap("QuitButton");
            game.Tap("butOK");
        }
        else if (how == "fall")
        {
            Meet(game, "0-2", "1-3");
            TowerPlay.Kill(Hero.HeroList);
        }
        else
        {
            Beat(game, "0-2", "1-3");
            Beat(game, "2-2");
            var fight = Meet(game, "3-2");
            if (how == "win refused")
            {
                // Without its record of fights the server refuses the win, so the boss's death
                // must not raise the floor.
                game.OnServer(me => me.Private.Remove("Fights"));
                TowerPlay.Kill(fight.WaveEnemies);
            }
            else
            {
                game.Tap("逃跑");
                game.See("是否逃回镇妖塔？");
                game.Tap("是");
            }
        }
        // The two other ends show no result to tap away and go straight back.
        if (how is "fall" or "flee the boss") game.Tap("点击任意位置继续");
        game.ComeBackTo(UIType.Menu_MazeTower);
        Assert.Equal(1, Maze.CurMazeID);
    }

    [Theory]
    [InlineData(6, "0-2 确定 1-2 2-2 3-2", "是", "否")]
    [InlineData(26, "0-3 点击任意位置继续 1-3 2-2", "重新挑战", "退出挑战")]
    public void Past_the_boss_or_before_walls_he_begins_anew_or_leaves(int floor, string steps, string again, string leave)
    {
        using var game = Enter(floor);
        var restarts = game.Heard(EventEnum.Game_Maze_ReChallenge);
        foreach (var answer in new[] { again, leave })
        {
            foreach (var step in steps.Split(' '))
            {
                // A chest pays once, while a hidden monster is fought each time.
                if (step == "确定" && answer == leave) continue;
                // This step stands for a whole fight: the card before it hid a monster, so Beat
                // gets no cards.
                if (step == "点击任意位置继续") Beat(game);
                else game.Tap(step);
            }
            game.Tap(answer);
        }
        game.ComeBackTo(UIType.Menu_MazeTower);
        Assert.Single(restarts);
        Assert.Equal(floor, Maze.CurMazeID);
    }

    [Fact]
    public void Above_the_top_floor_there_are_only_sweeps_and_every_task_is_done()
    {
        using var game = TowerPlay.Begin(20, prepare: state => state["Maze"]!["MazeID"] = 61);
        MazeTowerBoard.Show();
        game.Tap("goSweep");
        game.Tap("扫  荡");
        game.Tap("确定");
        Assert.False(GameHost.IsShown("挑战"));
        game.Tap("任务");
        game.Tap("8006");
        game.Tap("确定");
        Assert.Equal(2, Maze.Tickets);
    }

    [Fact]
    public void Sweeps_are_free_then_take_tickets_then_gems()
    {
        using var game = TowerPlay.Begin(30);
        MazeTowerBoard.Show();
        var (left, gems, crystals) = (Maze.LeftSweepTimes, Client.Me.Gem.Amount, Client.Item.Item(31201)!.NowAmount);
        // The count is taken beforehand because LeftSweepTimes falls with each sweep; waiting for
        // the answer keeps it up to date.
        for (int i = 0; i < left; i++)
        {
            Maze.Sweep(4, null);
            game.WaitForAnswers();
        }
        Assert.Equal(0, Maze.LeftSweepTimes);
        MazeTowerStartDialog.Show(Maze.MazeDatas[4]);
        game.Tap("扫  荡");
        game.See("扫荡奖励");
        game.LoginAgain();
        // Each sweep brings 3 crystals, and the bought one counts too: with left at 2 it would be
        // 3 * 3 = 9. The purchase cost 20 gems, and the next one costs 40.
        Assert.Equal((gems - 20, crystals + 3 * (left + 1), 0, 40),
            (Client.Me.Gem.Amount, Client.Item.Item(31201)!.NowAmount, Maze.LeftSweepTimes, Maze.BuySweepGemCost));

        // The wait is the loop's step, so the answer has lowered the count before the condition
        // reads it again.
        for (; Maze.LeftBuySweepTimes > 0; game.WaitForAnswers()) Maze.BuySweep(null);
        MazeTowerBoard.Show();
        game.Tap("购买扫荡");
        game.See("今日购买次数已经达上限");
    }

    [Fact]
    public void The_server_holds_to_the_rules()
    {
        using var game = TowerPlay.Begin(1);
        var player = game.Join(20);
        player.Ask("Maze.SaveTeam", player.Snapshot["Campaign"]!["Team"]!.DeepClone());
        Assert.Equal("当前层数不可进入", player.Refused("Maze.Start", 2));
        Assert.Equal("请先进入镇妖塔！", player.Refused("Maze.GetMazeReward", 1, 0));
        Assert.Equal("请先通关这一层！", player.Refused("Maze.Sweep", 1));
        player.Refused("Maze.GM_UnlockMaze", 9);

        player.Ask("Maze.Start", 1);
        player.Ask("Maze.GetMazeReward", 1, 0);
        Assert.Equal("宝箱已经领取过啦！", player.Refused("Maze.GetMazeReward", 1, 0));
        player.Refused("Maze.GetMazeReward", 1, 1);
        Assert.Equal("这里没有小妖！", player.Refused("Maze.SetMazeMonsterInfo", 1, 1));
        Assert.Equal("战斗尚未开始！", player.Refused("Maze.GameWin", 1));
        player.Ask("Maze.FightBoss", 1);
        // Starting the floor anew drops the boss fight that was open, so the win after it is
        // refused until FightBoss is asked again.
        player.Ask("Maze.Start", 1);
        Assert.Equal("战斗尚未开始！", player.Refused("Maze.GameWin", 1));
        player.Ask("Maze.FightBoss", 1);
        Assert.Equal(2, (int)player.Ask("Maze.GameWin", 1)[2]!);
        Assert.Equal("战斗尚未开始！", player.Refused("Maze.GameWin", 1));

        player.Ask("Maze.Start", 2);
        // Chest 0 was claimed on floor 1; on floor 2 the same number must be unclaimed.
        Assert.False((bool)player.Ask("Maze.GetMazeBoxInfo", 2, 0)[0]!);
        Assert.Equal(2, (int)Assert.Single(player.Ask("Maze.GetLeaderBoard")[1]!.AsArray())!["Maze.MazeID"]!);

        var climber = game.Join(34);
        climber.Ask("Maze.SaveTeam", climber.Snapshot["Campaign"]!["Team"]!.DeepClone());
        // At level 34 floor 10 can be started at once, while the account of level 20 was refused
        // floor 2 above.
        climber.Ask("Maze.Start", 10);
        // Compares the client's table with what the server pays, as pairs of ID and amount in the
        // same order. Numbers without rewards are passed over.
        foreach (var (chest, goods) in Maze.MazeDatas[10].BoxRewardList.Where(chest => chest.Value.Count > 0))
            Assert.Equal(goods.Select(line => (line.Data!.ID, line.Amount)),
                climber.Ask("Maze.GetMazeReward", 10, chest)[0]!.AsArray().Select(line => ((int)line![0]!, (int)line[1]!)));
    }
}
