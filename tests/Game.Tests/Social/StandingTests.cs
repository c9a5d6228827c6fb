/*
 * Tests ranking titles, locked boards, promotions, stamps and the salary for judging cases, mostly
 * by tapping the boards and comparing what is shown with the client's state. Rules that the server
 * must keep by itself are tried through other players, who send their requests directly with Ask
 * or Refused. Where gold or office is changed on the server, a restart and a login make the client
 * load it.
 */
namespace Tests.Social;

using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>The ranking board, and offices.</summary>
[Collection("client")]
public sealed class StandingTests : IDisposable
{
    private readonly GameHost game = new();

    public StandingTests()
    {
        game.Begin(60, Population.None);
        game.Login();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_title_of_a_place_passes_to_whoever_holds_that_place_and_asks()
    {
        RankingBoard.Show(UIRankingType.UserLevel);
        game.Tap("抢称号");
        game.See("抢夺称号成功");
        var title = Client.Item.Item(Client.System.GetMiscValue<int>("Player.LevelTitleRob_1"))!;
        game.Until(() => !Client.Leaderboard.UserLevelNotify.IsNotify);
        Assert.Equal(1, title.NowAmount);

        // Level 30 stands below the player's 60, so first place isn't his and he is refused. Level
        // 70 takes first place and with it the title, and the player's own seal falls to rank 2 on
        // the board that is still open.
        Assert.Equal("排名已经变化！", game.Join(30).Refused("Player.TitleRob", (int)TitleRobType.Level, 1));
        game.Join(70).Ask("Player.TitleRob", (int)TitleRobType.Level, 1);
        game.Until(() => title.NowAmount == 0);
        game.Until(() => RankingBoard.instance!.ownSeal.imgRankIcon.Sprite == Sprites.Find("Text_Rank_2"));
    }

    [Fact]
    public void The_board_opens_on_the_arena_whose_first_place_has_a_title_too()
    {
        RankingBoard.Show();
        game.Tap("抢夺称号");
        game.Until(() => !Client.Arena.RankingNotify.IsNotify && !GameHost.IsShown("抢夺称号"));
        game.See("防守战斗力：" + Client.Arena.DefenceTeam!.TotalBattlePoint);
        Assert.Equal(1, ModLeaderboard.TitleOf(TitleRobType.Arena, 1)!.NowAmount);
    }

    [Theory]
    [InlineData(UIRankingType.Arena, "未开启", "练武台未开启")]
    [InlineData(UIRankingType.Immortal, "勤务殿未开启", "")]
    public void A_board_of_what_is_still_locked_says_so(UIRankingType type, string place, string value)
    {
        game.Restart();
        game.Begin(10, Population.None);
        game.Login();
        RankingBoard.Show(type);
        game.See(place);
        Assert.Equal((place, value), (RankingBoard.instance!.ownSeal.labRanking.Value, RankingBoard.instance.txtInfo.Value));
    }

    [Fact]
    public void A_promotion_uses_up_the_honour()
    {
        var next = Client.Officer.NextOfficer!;
        OfficerBoard.Show();
        game.Tap("晋升");
        game.Tap("确定");
        Assert.Equal((next, 0, false), (Client.Officer.NowOfficer, (int)Client.Me.Honour, Client.Officer.PromotionNotify.IsNotify));
        // The honour is now 0, so the second try ends in a dialog and leaves the office as it was.
        game.Tap("晋升");
        game.See("butOK");
        Assert.Same(next, Client.Officer.NowOfficer);
    }

    [Fact]
    public void A_promotion_that_lacks_only_gold_is_refused_and_the_top_office_aims_at_nothing()
    {
        // Only the gold is taken away; the honour is still enough, so the refusal comes from the
        // gold alone.
        game.OnServer(me => me.Change("Gold", -me.Gold));
        game.Restart();
        game.Login();
        OfficerBoard.Show();
        game.Tap("晋升");
        game.See("不满足晋升条件");

        // The level equals the number of offices, so there is no next one and the honour needed
        // shows as 0.
        game.OnServer(me => me.State.Object("Officer")["OfficerLevel"] = me.World.Tables["Officer"].Length);
        game.Restart();
        game.Login();
        OfficerBoard.Show();
        game.See($"{Client.Me.Honour}/0");
    }

    [Fact]
    public void A_stamp_is_held_for_its_days()
    {
        var stamp = Client.Officer.GetStampList()[0];
        Client.Officer.ActivateStamp(stamp, null);
        game.Until(() => Client.Officer.GetNowStamp() == stamp);
        // One minute past the full days, so that the check doesn't hang on the exact moment of
        // expiry.
        game.Time.Advance(TimeSpan.FromDays(stamp.Time) + TimeSpan.FromMinutes(1));
        game.Until(() => Client.Officer.GetNowStamp() is null);
    }

    /// <summary>
    /// In ++- two rises are followed by one cut. In --+ the two wrong verdicts meet the base salary
    /// and cut nothing, so only the last one counts: 1 rise, 0 cuts.
    /// </summary>
    [Theory]
    [InlineData("++-", 2, 1)]
    [InlineData("--+", 1, 0)]
    public void The_salary_follows_the_verdicts_but_never_falls_below_its_base(string verdicts, int rises, int cuts)
    {
        var rank = Client.Officer.NowOfficer!;
        OfficerBoard.Show();
        game.Tap("判案");
        game.See("txtAnnotation");
        foreach (char verdict in verdicts)
        {
            bool isProven = ShownElements.Find("txtAnnotation").Single().Get<Text>()!.Value.Contains("证据确凿");
            // A plus gives the right verdict, a minus the wrong one: for a proven case and a
            // minus, true == false is false, so 否 is tapped.
            game.Tap(isProven == (verdict == '+') ? "是" : "否");
            game.Play(1);
        }
        Assert.Equal(rank.Salary + rises * rank.Increase - cuts * rank.Decrease, Client.Officer.JudgeGold);

        game.See("获得判案俸禄", 60);
        game.Tap("确定");
        game.Tap("判案");
        game.See("今天已经判过案了！");
    }

    [Fact]
    public void Leaving_the_court_pays_the_base_and_no_second_salary_is_paid()
    {
        OfficerBoard.Show();
        foreach (var step in new[] { "判案", "btnQuit", "butOK" }) game.Tap(step);
        game.See("获得保底俸禄");
        game.Play(60, 0.5f);
        Assert.False(Client.Officer.IsInJudge || Client.Officer.SalaryNotify.IsNotify);

        var other = game.Join(60);
        other.Refused("Officer.ReceiverSalary", 9_999_999);
        // The refused sum above doesn't use up the day: the base salary is still paid, once.
        other.Ask("Officer.ReceiverSalary", Client.Officer.NowOfficer!.Salary);
        Assert.Equal("今天已经判过案了！", other.Refused("Officer.ReceiverSalary", Client.Officer.NowOfficer.Salary));
    }
}
