/*
 * Plays the season ladder from both ends: through the client's board, and as a second account that
 * sends Glory requests straight to the server. Board tests log in, save a defence team and then
 * tap through the match, while server tests set a team, refresh opponents, start a fight and
 * report its result. That order matters, because a start needs an opponent that was offered and a
 * result needs a fight that was started. Several tests move the clock across the season's end to
 * check what is paid, refused or reset.
 */
namespace Tests.Ladders;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using LocalServer;

[Collection("client")]
public class GloryTests : LadderPlay
{
    private const string SeasonMail = "封神台赛季奖励";

    private static ModGlory Glory => Client.Glory;

    /// <summary>
    /// The clone has no parent, so it can be placed in another JSON tree while the snapshot keeps
    /// its own node.
    /// </summary>
    private static void SetTeam(OtherPlayer player) => player.Ask("Glory.SetTeam", player.Snapshot["Campaign"]!["Team"]!.DeepClone());

    /// <summary>
    /// Refreshes the opponents and starts against the first one offered. The returned ID has to be
    /// handed to Glory.Win, which refuses another one.
    /// </summary>
    private static string Start(OtherPlayer player)
    {
        string enemy = (string)player.Ask("Glory.RefreshEnemy", 1)[0]!["ID"]!;
        player.Ask("Glory.Start", 1, enemy);
        return enemy;
    }

    private void OpenWithTeam()
    {
        Glory.SaveDefenceTeam(Client.Campaign.Team, null);
        Open(GloryBoard.Show, UIType.Menu_Glory);
    }

    [Fact]
    public void A_win_against_another_account_brings_points_and_a_chest_that_opens_once()
    {
        Enter(population: Population.None);
        var rival = game.Join(level: 60);
        OpenWithTeam();
        int score = Glory.Score, coins = Client.Me.GloryCoin.Amount;
        game.Tap("shows");
        game.See("当前宝箱未解锁");
        game.Tap("挑战");
        Win();
        game.Tap("确定");
        Await(UIType.Menu_Glory);
        // One of the day's attempts is spent, which leaves 4.
        Assert.Equal((score + 30, 4), (Glory.Score, Glory.RemainPlayTimes));
        // The rival keeps exactly one entry, written from his side: the attacker's ID, and a fight
        // he did not win.
        var log = rival.Ask("Glory.GetBattleLog", 1)[0]!.AsArray().Single()!;
        Assert.Equal((game.PlayerId, false), ((string)log["ID"]!, (bool)log["Win"]!));

        game.Tap("shows");
        game.Tap("shows");
        game.See("恭喜获得");
        game.Play(2);
        Assert.Equal((coins + 60, GloryChestState.Rewarded), (Client.Me.GloryCoin.Amount, Glory.GloryChests[0]!.State));
    }

    [Fact]
    public void Without_an_opponent_the_board_comes_back_and_a_ticket_renews_the_day()
    {
        game.Begin(level: 60, Population.None);
        // The count is changed between Begin and Login, so the client logs in with its attempts
        // already used up; Enter would leave no room for this.
        game.OnServer(me => me.Today["Glory_Played"] = 5);
        game.Login();
        OpenWithTeam();
        int gems = Gems;
        game.Tap("挑战");
        game.Tap("butOK");
        game.Play(1);
        game.Tap("butOK");
        game.See("封神台门票购买成功");
        // A ticket restores the whole PlayLimit, not a single attempt.
        Assert.Equal((gems - Glory.BuyTicketGemCost, Glory.PlayLimit), (Gems, Glory.RemainPlayTimes));

        game.Tap("挑战");
        game.See("暂时没有合适的对手！");
        Assert.False(GameHost.IsShown("正在匹配对手"));
    }

    [Fact]
    public void Who_may_buy_no_more_tickets_is_led_to_the_privileges()
    {
        game.Begin(level: 60, Population.None);
        game.OnServer(me =>
        {
            // With the ticket count at 99 as well, the board has no ticket to sell and asks about
            // VIP instead.
            me.Today["Glory_Played"] = 99;
            me.Today["Glory_BuyTicket"] = 99;
        });
        game.Login();
        OpenWithTeam();
        game.Tap("挑战");
        game.See("挑战次数已用完，是否查看VIP？");
        game.Tap("butOK");
        game.Until(() => UI.Dialog.IsOnTop(DiamondDialog.ThisInfo.Type));
    }

    [Fact]
    public void A_result_and_a_chest_count_once()
    {
        Enter(population: Population.None);
        var player = game.Join(level: 60);
        SetTeam(player);
        // The account exists, but no refresh has offered it as an opponent yet.
        Assert.Equal("请重新匹配对手！", player.Refused("Glory.Start", 1, game.PlayerId));
        string enemy = Start(player);
        // Naming himself instead of the started opponent is refused without ending the fight,
        // since the correct report below still counts.
        Assert.Equal(NoFight, player.Refused("Glory.Win", 1, player.Id, 1));
        player.Ask("Glory.Win", 1, enemy, 1);
        Assert.Equal(NoFight, player.Refused("Glory.Win", 1, enemy, 1));

        player.Ask("Glory.GetReward", 1, 0);
        // Slot 0 has just been emptied, 1 and 3 hold no unlocked chest and -1 is out of range; the
        // four get the same answer.
        foreach (int slot in new[] { -1, 0, 1, 3 }) Assert.Equal("当前宝箱未解锁", player.Refused("Glory.GetReward", 1, slot));

        // The chest of the second win is a better one.
        player.Ask("Glory.Win", 1, Start(player), 1);
        Assert.Equal("[[106,120],[101,20000]]", player.Ask("Glory.GetReward", 1, 1)[0]!.ToJsonString());
    }

    [Fact]
    public void A_fight_without_a_report_is_lost()
    {
        Enter(population: Population.None);
        var player = game.Join(level: 60);
        SetTeam(player);
        int Score() => (int)player.Ask("Glory.GetState", 1)[2]!;
        int score = Score();
        Start(player);
        // The loss is booked at the start: 10 points go before any result is known.
        Assert.Equal(score - 10, Score());
        Start(player);
        string enemy = Start(player);
        player.Ask("Glory.Win", 1, enemy, 1);
        // Three starts take 30 points, and the reported win gives its own 10 back and adds 30.
        // From 100 the score goes to 70 and then to 110, which is 100 - 20 + 30.
        Assert.Equal(score - 20 + 30, Score());
        // The log runs from newest to oldest, so the win comes before the two abandoned fights.
        Assert.Equal([true, false, false], player.Ask("Glory.GetBattleLog", 1)[0]!.AsArray().Select(log => (bool)log!["Win"]!));
    }

    [Fact]
    public void A_season_is_paid_once_and_a_fight_across_its_end_brings_nothing()
    {
        Enter(population: Population.None);
        var player = game.Join(level: 60);
        SetTeam(player);
        long end = (long)player.Ask("Glory.GetState")[1]!;
        // Lost fights put him behind the one who looks on.
        string enemy = "";
        // The last of these starts stays open, so its result can be reported after the season has
        // ended.
        for (int fight = 0; fight < Glory.PlayLimit; fight++) enemy = Start(player);
        game.Time.Advance(TimeSpan.FromSeconds(end - Client.System.NowTimeStamp + 60));
        // A late result is accepted rather than refused, but its first number, the gain, is 0.
        Assert.Equal(0, (int)player.Ask("Glory.Win", 1, enemy, 1)[0]!);
        Assert.Equal("赛季未开启", player.Refused("Glory.RefreshEnemy", 1));
        GloryBoard.Show();
        game.See("赛季未开启");

        // He has no points in the seasons that he misses.
        game.Time.Advance(TimeSpan.FromDays(40));
        game.Restart();
        game.Login();
        Open(GloryBoard.Show, UIType.Menu_Glory);
        Assert.Equal((4, 0, 0), (Glory.season, Glory.Score, Glory.WinCount));
        // Comparing the whole list proves that exactly one mail came, with the first entry of the
        // reward list, although the season number has moved on to 4.
        Assert.Equal([Lines(Glory.RewardList[0].Items)], Mailed(SeasonMail));
    }

    [Fact]
    public void Who_looks_at_the_season_when_it_ends_sees_its_points_go()
    {
        Enter();
        Glory.RefreshInfo(null);
        // EndTime is used for the jump below, so the answer to the refresh has to arrive first.
        game.WaitForAnswers();
        game.Time.Advance(TimeSpan.FromSeconds(Glory.EndTime - Client.System.NowTimeStamp - 3600));
        Open(GloryBoard.Show, UIType.Menu_Glory);
        game.Play(5);
        // Without points at this stage, the zero expected after the end would prove nothing.
        Assert.NotEqual(0, Glory.Score);
        // The hour, added to the 5 already played, passes the end while the board stays open; it
        // has to show the reset without being opened again.
        game.Time.Advance(TimeSpan.FromHours(1));
        game.See("积分：0", 10);
        game.See("我的排名：未上榜", 10);
    }
}
