/*
 * Covers the life of a mine spot: taking it, its protection time, robbery, being driven off,
 * shielding, giving it up and running out. Some tests act through the board, others let joined
 * accounts send Mine requests to the server, and many combine both to compare what the two sides
 * see. A spot is claimed by Mine.Start, which locks it, and then settled by Mine.Occupy or
 * Mine.Win. Since a newly taken spot is protected, tests move the clock by PastSafeTime before
 * attacking it.
 */
namespace Tests.Ladders;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using LocalServer;

[Collection("client")]
public class MineTests : LadderPlay
{
    /// <summary>The second spot of the first page for level 60, which no resident holds.</summary>
    private const int Free = 82;
    /// <summary>
    /// The board's cell for the same spot as Free; the two have to be changed together.
    /// </summary>
    private const string FreeCell = "MineInfos #2";

    /// <summary>
    /// Longer than the protection a newly taken spot has, and shorter than what stacked signs give.
    /// </summary>
    private static readonly TimeSpan PastSafeTime = TimeSpan.FromMinutes(40);

    private static ModMine Mine => Client.Mine;
    private static int Ore => Client.Me.MineCoin.Amount;

    private void OpenMine() => Open(MineBoard.Show, UIType.Menu_Mine);

    /// <summary>
    /// Start has to come first, because Occupy is refused without a begun attempt. The true
    /// declares an attempt to occupy; false is used for a robbery.
    /// </summary>
    private static void Take(OtherPlayer player, int spot = Free)
    {
        player.Ask("Mine.Start", spot, true);
        player.Ask("Mine.Occupy", spot);
    }

    /// <summary>
    /// An unheld spot needs no fight: saving the team is enough, and the discard button then shows
    /// that the spot is the player's own.
    /// </summary>
    private void TakeFreeSpot()
    {
        OpenMine();
        game.Tap(FreeCell);
        game.Tap("占领");
        Await(UIType.Menu_FightPrepare);
        game.Tap("保存阵容");
        game.See("丢弃");
        game.Tap("btnClose");
    }

    /// <summary>
    /// For a spot that someone holds, where saving the team leads into a fight. The board must be
    /// open with the cell in view.
    /// </summary>
    private void GoFor(string action)
    {
        game.Tap(FreeCell);
        game.Tap(action);
        game.Tap("保存阵容");
    }

    /// <summary>
    /// Entries come newest first, and Win is told from the side of the player whose log it is.
    /// </summary>
    private static IEnumerable<(MineOperationType, bool)> LogOf(OtherPlayer player) =>
        player.Ask("Mine.GetLog")[0]!.AsArray().Select(log => ((MineOperationType)(int)log!["Type"]!, (bool)log["Win"]!));

    /// <summary>Of reward lines.</summary>
    private static int OreIn(JsonNode? lines) =>
        lines!.AsArray().Where(line => (int)line![0]! == Client.Me.MineCoin.Data!.ID).Sum(line => (int)line![1]!);

    [Fact]
    public void A_robber_gets_what_the_owner_loses_and_a_lost_fight_is_logged_on_both_sides()
    {
        Enter(population: Population.None);
        var owner = game.Join(level: 60);
        Take(owner);
        Skip(PastSafeTime);
        OpenMine();
        GoFor("抢夺");
        Surrender();
        LeaveFight(UIType.Menu_Mine);

        int ore = Ore;
        GoFor("抢夺");
        Win();
        // Two attacks were made, but the surrendered one is not counted. After the robbery the
        // player holds no spot and his mine team has no leader.
        Assert.Equal((null, null, 1), (Mine.MyMine, Mine.Team!.Leader, Counted("MineAttack_3")));
        var collected = owner.Ask("Mine.GetOccupyReward");
        Assert.InRange(Ore - ore, OreIn(collected[4]) - 1, OreIn(collected[4]) + 1);
        // Element 3 is what the owner still collects and element 4 what was robbed. If 100 had
        // grown, 20 would be gone and 80 left, so 20 / (80 + 20) = 0.2; the tolerance absorbs
        // rounding.
        Assert.Equal(0.2, OreIn(collected[4]) / (double)(OreIn(collected[3]) + OreIn(collected[4])), 0.02);
        Assert.Equal([(MineOperationType.Defend, false), (MineOperationType.Defend, true), (MineOperationType.Get, true)], LogOf(owner));
        game.Time.Advance(PastSafeTime);
        // The robbed amount is reported with one collection and does not come back in the next.
        Assert.Equal(0, OreIn(owner.Ask("Mine.GetOccupyReward")[4]));
    }

    [Fact]
    public void Who_is_driven_off_gets_his_pile_by_mail_and_can_be_driven_off_in_turn()
    {
        Enter(population: Population.None);
        TakeFreeSpot();
        Skip(PastSafeTime);
        var rival = game.Join(level: 60);
        // Noted before the attack, because the spot and its pile are gone from the client's view
        // afterwards.
        string pile = Lines(Mine.MyMine!.NowResourceCount);
        rival.Ask("Mine.Start", Free, true);
        rival.Ask("Mine.Win", Free, (int)MineOperationType.Occupy);
        Assert.Equal([pile], Mailed("矿场失守"));

        // The rival's own protection has to run out before he can be attacked in turn.
        Skip(PastSafeTime);
        MineBoard.instance!.pages.Reload();
        game.See("未占领");
        GoFor("抢夺");
        Win();
        LeaveFight(UIType.Menu_Mine);
        GoFor("占领");
        Win();
        // The new holding starts afresh: it is protected again, and the robbery made just before
        // is not carried over into its count.
        Assert.Equal((Free, true, 0), (Mine.MyMine!.ID, Mine.MyMine.InSafeTime, Mine.MyMine.RobCount));
        Assert.Equal("未占领任何资源位", rival.Refused("Mine.GetOccupyReward"));
    }

    [Fact]
    public void Of_two_who_go_for_a_free_spot_one_gets_it_and_is_paid_once()
    {
        Enter(population: Population.None);
        var (first, second) = (game.Join(level: 60), game.Join(level: 60));
        first.Ask("Mine.Start", Free, true);
        Assert.Equal("资源位正在被攻打", second.Refused("Mine.Start", Free, true));
        // The lock belongs to the first player, so the second has no fight to settle.
        Assert.Equal(NoFight, second.Refused("Mine.Occupy", Free));
        first.Ask("Mine.Occupy", Free);
        Assert.Equal(NoFight, first.Refused("Mine.Occupy", Free));
        Assert.Equal("资源位处于保护时间", second.Refused("Mine.Start", Free, false));
        // A player who holds one spot cannot begin to occupy another.
        Assert.Equal("请先丢弃现有的资源位！", first.Refused("Mine.Start", Free + 2, true));
        Assert.Equal("当前等级无法进入该区域", second.Refused("Mine.Start", 2, true));

        game.Time.Advance(TimeSpan.FromSeconds(150));
        Assert.NotEmpty(first.Ask("Mine.GetOccupyReward")[3]!.AsArray());
        Assert.Empty(first.Ask("Mine.GetOccupyReward")[3]!.AsArray());
        game.Time.Advance(TimeSpan.FromSeconds(30));
        // The waits add up to 180 seconds. If output is counted in whole minutes, 150 seconds pay
        // two and leave 30, and this claim is paid only when that rest was kept.
        Assert.NotEmpty(first.Ask("Mine.GetOccupyReward")[3]!.AsArray());
    }

    [Fact]
    public void A_win_counts_only_for_what_was_begun_and_while_the_lock_holds()
    {
        Enter(population: Population.None);
        var (owner, robber) = (game.Join(level: 60), game.Join(level: 60));
        Take(owner);
        game.Time.Advance(PastSafeTime);
        robber.Ask("Mine.Start", Free, false);
        // The attempt was begun as a robbery of this spot, so neither another kind of win nor
        // another spot is accepted.
        robber.Refused("Mine.Win", Free, (int)MineOperationType.Occupy);
        robber.Refused("Mine.Win", Free + 2, (int)MineOperationType.Attack);
        game.Time.Advance(TimeSpan.FromMinutes(4));
        Assert.Equal(NoFight, robber.Refused("Mine.Win", Free, (int)MineOperationType.Attack));
        // The expired attempt stands as one lost attack; the refused reports add no entries.
        Assert.Equal([(MineOperationType.Attack, false)], LogOf(robber));

        // The owner leaves with his whole pile while he is being fought.
        robber.Ask("Mine.Start", Free, false);
        owner.Ask("Mine.Abandon", Free);
        Assert.Equal("资源位已易主！", robber.Refused("Mine.Win", Free, (int)MineOperationType.Attack));
    }

    [Fact]
    public void Signs_shield_a_spot_up_to_their_limit_and_giving_it_up_pays_its_pile()
    {
        Enter(population: Population.None);
        TakeFreeSpot();
        int signs = Mine.ProtectSign.NowAmount, ore = Ore;
        for (int used = 1; used <= Mine.MaxUseProtectCount; used++)
        {
            game.Tap("保护");
            game.Tap("使用");
            // Waits for the sign to be deducted before the next one is used, so that each use is
            // counted separately.
            game.Until(() => Mine.ProtectSign.NowAmount == signs - used);
        }
        game.Tap("保护");
        game.See("使用次数达到上限");
        Skip(TimeSpan.FromMinutes(100));
        // 100 minutes is well beyond PastSafeTime, so it is the signs that still protect the spot.
        Assert.Equal("资源位处于保护时间", game.Join(level: 60).Refused("Mine.Start", Free, false));

        // Read after the skip, so it includes what grew in those 100 minutes.
        int pile = Mine.MyMine!.NowResourceCount[1].Amount;
        game.Tap("btnMyMine");
        game.Tap("丢弃");
        game.Tap("butOK");
        game.See("未占领");
        Assert.Equal(ore + pile, Ore);
    }

    [Fact]
    public void A_shield_that_would_outlast_the_spot_is_asked_about_first()
    {
        Enter(population: Population.None);
        TakeFreeSpot();
        // Leaves 300 seconds of the holding, less than the protection a sign adds.
        Skip(TimeSpan.FromSeconds(Mine.MyMine!.EndTime - Client.System.NowTimeStamp - 300));
        int signs = Mine.ProtectSign.NowAmount;
        game.Tap("保护");
        game.Tap("使用");
        game.See("保护时间将溢出，是否继续？");
        // The question alone costs nothing; the sign is spent after the confirmation.
        Assert.Equal(signs, Mine.ProtectSign.NowAmount);
        game.Tap("butOK");
        game.Until(() => Mine.ProtectSign.NowAmount == signs - 1);
    }

    [Theory]
    [InlineData("MineAttackTimes", "抢夺", "今日攻打次数已用完，是否查看VIP？")]
    [InlineData("MineOccupyTimes", "占领", "今日占领次数已用完，是否查看VIP？")]
    public void Who_has_used_up_the_day_is_led_to_the_privileges(string count, string action, string question)
    {
        game.Begin(level: 60, Population.None);
        // Another account has to hold the spot, since both actions are aimed at an occupied one.
        Take(game.Join(level: 60));
        game.OnServer(me => me.Today[count] = 99);
        game.Login();
        // Past the protection time, the used-up count is what stops the action.
        Skip(PastSafeTime);
        OpenMine();
        game.Tap(FreeCell);
        game.Tap(action);
        game.See(question);
        game.Tap("butOK");
        game.Until(() => UI.Dialog.IsOnTop(DiamondDialog.ThisInfo.Type));
    }

    [Fact]
    public void A_spot_that_ran_out_long_ago_pays_its_hours_once_and_is_free_again()
    {
        Enter(population: Population.None);
        TakeFreeSpot();
        // Kept now, because MyMine is null once the spot has been paid out.
        var kind = Mine.MyMine!.Data;
        game.Time.Advance(TimeSpan.FromDays(9));
        game.Restart();
        game.Login();
        Assert.True(Mine.NotifyMark.IsNotify);
        // No time is skipped; the call closes the dialogs that are open after the login.
        Skip(TimeSpan.Zero);
        int ore = Ore;
        OpenMine();
        game.Tap("收取");
        game.See("成功收取");
        // Output stops at OwnTime however long the player is away: an amount of 30 with an OwnTime
        // of 120 would pay 30 * 120 / 60 = 60, not nine days' worth.
        Assert.Equal((ore + kind.OutPutItems[1].Amount * kind.OwnTime / 60, null, false), (Ore, Mine.MyMine, Mine.NotifyMark.IsNotify));
        Take(game.Join(level: 60));
    }

    [Fact]
    public void Residents_raid_an_unshielded_spot()
    {
        Enter(population: Population.Lively);
        var owner = game.Join(level: 60);
        Take(owner);
        game.Play(2);
        Skip(TimeSpan.FromHours(2));
        // How many raids come is left open; one defence in the log is enough.
        Assert.Contains(LogOf(owner), log => log.Item1 == MineOperationType.Defend);
    }
}
