/*
 * Checks how a fight ends through GameManager and what the client keeps of it. Two tests stage
 * fights on a GameHost and read the result from PlayOut or from the Ends list; the last reads the
 * fight switches after a restart. GameManager.ins is shared state, so it is read anew once a
 * StagedFight has been made.
 */
namespace Tests.Battle;

using Game;
using GameClient;

[Collection("client")]
public class GameManagerTests
{
    [Fact]
    public void Two_sides_fight_to_the_death_and_the_damage_is_counted()
    {
        using var game = new GameHost();
        var won = new StagedFight(game, ["云归鹤", 8003, "慧明"], [new Fighter("9001", Level: 5), new Fighter("9002", Level: 5)]);
        Assert.Equal("Win", won.PlayOut());
        Assert.Equal(3, UIInterface.MineDamageStatis.Count);
        Assert.Equal(UIInterface.MineDamageStatis.OrderByDescending(record => record.Damage), UIInterface.MineDamageStatis);
        // Damage may exceed the enemies' total health, but may fall short of it by 1 at most.
        Assert.True(UIInterface.MineDamageStatis.Sum(record => record.Damage) >= won.Enemies.Sum(enemy => enemy.characterHealth.HPMax) - 1);

        var lost = new StagedFight(game, [new Fighter("8003", Level: 1)], [9001, 9008], level: 60);
        Assert.Equal("Fail", lost.PlayOut());
    }

    [Fact]
    public void Only_the_first_end_counts_and_a_stopped_clock_brings_none()
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001], [9001], automatic: false);
        var manager = GameManager.ins;
        // With 1 second on the clock, the 2 played would end the fight if the pause didn't hold;
        // the 1.2 after resuming use it up, so the later win and fail add nothing.
        manager.AreaTime = 1;
        manager.PauseTimer();
        game.Play(2);
        Assert.Empty(fight.Ends);

        manager.ResumeTimer();
        game.Play(1.2f);
        manager.GameWin(null);
        manager.GameFail();
        game.Play(2);
        Assert.Equal(["TimeUp"], fight.Ends);

        // He has left before the report of his win, which isn't for the map that comes next.
        var left = new StagedFight(game, [8001], [9001], automatic: false);
        GameManager.ins.GameWin(null);
        Client.Game.Mode = GameMode.Campaign;
        game.Play(2);
        Assert.Empty(left.Ends);
    }

    [Fact]
    public void The_switches_are_kept_for_each_mode_over_a_restart()
    {
        using var game = new GameHost();
        game.Login();
        Client.Game.Mode = GameMode.Arena;
        Client.Game.IsAutoFight = true;
        game.Restart();
        game.Login();
        Assert.False(Client.Game.IsAutoFight);
        Client.Game.Mode = GameMode.Arena;
        Assert.Equal((true, false), (Client.Game.IsAutoFight, Client.Game.IsBoostFight));
    }
}
