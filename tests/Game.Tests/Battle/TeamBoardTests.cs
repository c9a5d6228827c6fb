/*
 * Works the board on which a team is chosen before a fight through taps and drags, as a player
 * would. The constructor logs in and opens the board for the adventure, and the tests compare
 * `Team`, the board's own list, with what the client has saved or offers. `AssertIconsFit` checks
 * that the flying icons have settled where that list says. The kind of fight matters: places can
 * be reordered for the world boss, while in the adventure drags change nothing.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class TeamBoardTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly FightPrepareBoard board;

    public TeamBoardTests()
    {
        game.Begin(level: 30);
        game.Login();
        MainUI.Show();
        FightPrepareBoard.Show(FightPrepareClass.Adventure);
        game.Play(1);
        // Read only after a second of play, when the board has opened. Tests that open further
        // boards ask for the instance again.
        board = FightPrepareBoard.instance!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// One entry per place, with null for an empty one.
    /// </summary>
    private List<int?> Team => board.TeamInfo.GetIDList();
    /// <summary>
    /// The first owned hero outside the team. The answer changes with the team, so tests store it
    /// before they change anything.
    /// </summary>
    private int Spare => Client.Me.GetMyHeros().Find(hero => !board.TeamInfo.IsInTeam(hero.Data.ID))!.Data.ID;

    private Vector2 Place(int index) => ShownElements.Reach(board.places[index].Host)!.Value;

    /// <summary>
    /// `hold` is the time the finger rests before it moves. Drags between places use the short
    /// default, while heroes from the list are held for 0.7 seconds. The finger moves while pressed
    /// and is lifted only at the goal.
    /// </summary>
    private void Drag(Vector2 from, Vector2 to, float hold = 0.1f)
    {
        Input.FeedPointer(from, true);
        game.Play(hold);
        Input.FeedPointer(to, true);
        game.Play(0.1f);
        Input.FeedPointer(to, false);
        game.Step();
    }

    /// <summary>Once everything has flown, each place holds the icon of its hero, and there is no other.</summary>
    private void AssertIconsFit()
    {
        game.Play(1.5f);
        Assert.Equal(Team, board.places.Select(place => place.anchor.GetBelow<HeroIconFlyItem>()?.data.heroInfo.Data.ID));
        // Counts the icons on the whole board, so one left over outside the places is noticed.
        Assert.Equal(board.TeamInfo.ActualCount, board.AllBelow<HeroIconFlyItem>().Count);
    }

    [Fact]
    public void Taps_change_a_copy_which_the_server_keeps_once_it_is_confirmed()
    {
        var (before, spare) = (Team, Spare);
        game.Tap($"{spare}");
        game.See("当前队伍已满!");

        // Tapping a hero of the team takes him out, and so does tapping his place; that makes room
        // for the spare one.
        game.Tap($"{before[1]}");
        game.Tap("place0");
        game.Tap($"{spare}");
        AssertIconsFit();
        Assert.Equal(new[] { before[2], before[3], before[4], spare, null }.Order(), Team.Order());
        // Until the fight is confirmed, the saved team is still the old one.
        Assert.Equal(before, Client.Campaign.Team.GetIDList());

        var chosen = Team;
        game.Tap("开始战斗");
        game.Tap("继续");
        game.Until(() => UI.Dialog.CurrentMenu != UIType.Menu_FightPrepare);
        // After a restart and a new login the team can only come from what the server has kept.
        game.Restart();
        game.Login();
        Assert.Equal(chosen, Client.Campaign.Team.GetIDList());
    }

    [Fact]
    public void The_maze_begins_with_the_campaigns_team_and_then_keeps_its_own()
    {
        // As long as the maze has no team of its own, it offers the one that the board shows for
        // the campaign.
        Assert.Equal(Team, Offered());
        var own = new TeamInfo();
        own.SetHero(Spare);
        Client.Maze.SaveTeam(own, null);
        game.WaitForAnswers();
        Assert.Equal(own.GetIDList(), Offered());

        static List<int?> Offered() => FightPreparation.Of(FightPrepareClass.Maze).CopyTeam().GetIDList();
    }

    [Fact]
    public void Back_from_other_menus_the_board_is_still_for_the_same_fight()
    {
        UIInfo.battleLevel = Client.Trial.Item(3101);
        FightPrepareBoard.Show(FightPrepareClass.Trials);
        game.Play(1);
        PackageBoard.Show();
        game.Play(1);
        // Opening the package clears the chosen level, so finding it again at the end shows that
        // going back restores it.
        Assert.Null(UIInfo.battleLevel);
        FightPrepareBoard.Show(FightPrepareClass.ArenaDefence);
        game.Play(1);
        Assert.IsType<DefencePreparation>(FightPrepareBoard.instance!.Preparation);
        // Closes the two menus that lie above the trial's board: the defence and the package.
        for (int step = 0; step < 2; step++)
        {
            UI.Dialog.CloseUI();
            game.Play(1);
        }
        Assert.IsType<TrialPreparation>(FightPrepareBoard.instance!.Preparation);
        Assert.Equal(Client.Trial.Item(3101), UIInfo.battleLevel);
    }

    [Fact]
    public void An_empty_team_is_refused()
    {
        // The first place is tapped five times, which empties the team only if those who are left
        // move up.
        for (int i = 0; i < 5; i++) game.Tap("place0");
        AssertIconsFit();
        game.Tap("开始战斗");
        game.See("请先设置出战阵容！");
    }

    [Fact]
    public void Where_the_order_is_the_players_own_heroes_are_dragged()
    {
        var (before, spare) = (Team, Spare);
        // In the adventure the same drag that works below must leave the team alone.
        Drag(Place(3), Place(1));
        Assert.Equal(before, Team);

        FightPrepareBoard.FightClass = FightPrepareClass.WorldBoss;
        Drag(Place(3), Place(1));
        AssertIconsFit();
        // The two heroes have changed places, and nobody else has moved.
        Assert.Equal([before[0], before[3], before[2], before[1], before[4]], Team);

        // Dropped away from the places, the last hero leaves the team. Then the spare one is
        // dropped on the third place and takes it from its holder.
        Drag(Place(4), new(540, 400));
        Drag(ShownElements.Reach($"{spare}")!.Value, Place(2), hold: 0.7f);
        AssertIconsFit();
        int?[] ordered = [before[0], before[3], spare, before[1], null];
        Assert.Equal(ordered, Team);
        Assert.True(board.rect.IsEnabled);

        FightPrepareBoard.FightClass = FightPrepareClass.Adventure;
        // Place 4 is empty and this hero is free, so only the kind of fight can be the reason that
        // the drag does nothing.
        Drag(ShownElements.Reach($"{before[2]}")!.Value, Place(4), hold: 0.7f);
        AssertIconsFit();
        Assert.Equal(ordered, Team);
    }
}
