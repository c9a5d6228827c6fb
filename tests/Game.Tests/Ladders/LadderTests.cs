/*
 * Runs one complete round of the arena, the season ladder and the mine through the client, and
 * checks the server's rules with accounts that send their requests directly. Each test creates its
 * own host through Enter and disposes of it at the end. Client tests start a fight through a board
 * or the client's own model and hand it to FightToTheEnd; they note scores, coins or ranks
 * beforehand to compare with the outcome.
 */
namespace Tests.Ladders;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;

[Collection("client")]
public class LadderTests
{
    private static GameHost Enter()
    {
        var game = new GameHost();
        game.Begin(level: 60);
        game.Login();
        return game;
    }

    /// <summary>
    /// Waits for a duel of the expected mode, lets it run until damage can be checked on either
    /// side, then forces the win. The last Play leaves time for the result to be reported and
    /// shown.
    /// </summary>
    private static void FightToTheEnd(GameHost game, GameMode mode)
    {
        game.Until(() => Client.Game.Mode == mode && Game.GameManager.ins is { NotInBattle: false, gameModeBase: Game.GameModeDuel });
        game.Play(3);
        Assert.Contains(UIInterface.MineDamageStatis.Concat(UIInterface.EnemyDamageStatis), record => record.Damage > 0);
        Game.GameManager.ins.GameWin(null);
        game.Play(6);
    }

    [Fact]
    public void A_win_in_the_arena_takes_the_place_of_the_beaten_and_starts_a_cool_down()
    {
        using var game = Enter();
        ArenaBoard.Show();
        game.Play(2);
        // Rank and gems are read before the fight, because the win changes both.
        var (enemy, gems, before) = (Client.Arena.EnemyPlayers[0], Client.Me.Gem.Amount, Client.Arena.Ranking);
        Client.Arena.SetBattleTeam(Client.Campaign.Team);
        Client.Arena.StartGame(enemy);
        FightToTheEnd(game, GameMode.Arena);
        // The climb pays one gem for each place: from rank 500 to 480 it would be 500 - 480 = 20
        // gems. One attempt is used, which leaves 4.
        Assert.Equal((enemy.Ranking, gems + before - enemy.Ranking, 4), (Client.Arena.Ranking, Client.Me.Gem.Amount, Client.Arena.RemainPlayTimes));
        game.Tap("收下");
        game.Play(1);
        game.Tap("确定");
        // The menu alone is not enough; the client must also have gone back to campaign mode.
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Menu_Arena && Client.Game.Mode == GameMode.Campaign);
    }

    [Fact]
    public void A_win_of_the_season_brings_points_and_a_chest()
    {
        using var game = Enter();
        Client.Glory.SaveDefenceTeam(Client.Campaign.Team, null);
        GloryBoard.Show();
        game.Play(2);
        int score = Client.Glory.Score;
        game.Tap("挑战");
        FightToTheEnd(game, GameMode.Glory);
        game.Tap("确定");
        // The chest unlocks some time after the result is confirmed, so its state is awaited
        // before it is opened.
        game.Until(() => Client.Glory.GloryChests[0]!.State == GloryChestState.UnLocked);
        // Read after the fight, so the increase awaited below comes from the chest.
        int coins = Client.Me.GloryCoin.Amount;
        Client.Glory.GloryChests[0]!.GetReward((_, _) => { });
        game.Until(() => Client.Me.GloryCoin.Amount > coins);
        Assert.Equal(score + 30, Client.Glory.Score);
    }

    [Fact]
    public void A_robbery_brings_a_share_of_the_pile_and_leaves_the_spot_to_its_owner()
    {
        using var game = Enter();
        MineBoard.Show();
        game.Play(2);
        MineBoard.instance!.pages.MineInfos[0].Open();
        game.Play(2);
        var (ore, share) = (Client.Me.MineCoin.Amount, Client.Mine.CurrentMine!.ExpectRobProfit[1].Amount);
        game.Tap("抢夺");
        game.Play(2);
        game.Tap("开始战斗");
        FightToTheEnd(game, GameMode.Mine);
        // The share was read before the fight and the pile can grow meanwhile, hence the margin of
        // one.
        Assert.InRange(Client.Me.MineCoin.Amount - ore, share, share + 1);
        // Robbing does not make the robber the owner.
        Assert.Null(Client.Mine.MyMine);
    }

    [Fact]
    public void Of_two_who_go_for_a_free_spot_one_gets_it_and_is_paid_once()
    {
        const int free = 82;
        using var game = Enter();
        var (first, second) = (game.Join(level: 60), game.Join(level: 60));
        first.Ask("Mine.Start", free, true);
        // Starting locks the spot for the first player before he has occupied it.
        Assert.Equal("资源位正在被攻打", second.Refused("Mine.Start", free, true));
        first.Ask("Mine.Occupy", free);
        Assert.Equal("战斗尚未开始！", first.Refused("Mine.Occupy", free));
        // Once the spot is taken, the refusal changes from being fought over to being protected.
        Assert.Equal("资源位处于保护时间", second.Refused("Mine.Start", free, false));
        game.Time.Advance(TimeSpan.FromMinutes(2));
        Assert.NotEmpty(first.Ask("Mine.GetOccupyReward")[3]!.AsArray());
        // No time has passed since the first claim, so the same two minutes are not paid again.
        Assert.Empty(first.Ask("Mine.GetOccupyReward")[3]!.AsArray());
    }

    [Fact]
    public void An_arena_result_counts_once_and_only_against_the_chosen_opponent()
    {
        using var game = Enter();
        var rival = game.Join(level: 60);
        string enemy = (string)rival.Ask("Arena.GetEnemy")[0]![0]!["ID"]!;
        // The player's account exists, but it is not an opponent this rival may challenge now.
        Assert.Equal("对手已变化，请刷新！", rival.Refused("Arena.Start", game.PlayerId));
        rival.Ask("Arena.Start", enemy);
        Assert.Equal("战斗尚未开始！", rival.Refused("Arena.Win", game.PlayerId, new JsonArray(), new JsonArray()));
        rival.Ask("Arena.Win", enemy, new JsonArray(), new JsonArray());
        // The accepted win used up the fight, so the identical report finds none.
        Assert.Equal("战斗尚未开始！", rival.Refused("Arena.Win", enemy, new JsonArray(), new JsonArray()));
    }

    [Fact]
    public void Each_night_and_the_end_of_a_season_are_paid_once_however_long_the_player_is_away()
    {
        using var game = Enter();
        ArenaBoard.Show();
        game.Play(1);
        game.Time.Advance(TimeSpan.FromDays(16));
        var late = game.Join(level: 60);
        Assert.Equal(2, (int)late.Ask("Glory.GetState")[0]!);
        // The state already names season 2, yet matching is still refused, so the number alone
        // does not tell whether a season is open.
        Assert.Equal("赛季未开启", late.Refused("Glory.RefreshEnemy", 1));
        game.OnServer(me =>
        {
            int Sent(string title) => me.Mails.Count(mail => (string)mail!["Title"]! == title);
            // Sixteen nights give sixteen ranking mails, while the season that ended in that time
            // gives one.
            Assert.Equal((16, 1), (Sent("练武台排名奖励"), Sent("封神台赛季奖励")));
        });
    }
}
