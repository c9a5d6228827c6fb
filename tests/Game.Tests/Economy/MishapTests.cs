/*
 * Runs the same mishaps over the counters of one table: leaving early, lost answers, no store and
 * full bags. StepUpTo opens a counter and stops short of the paying tap, so that a test can read
 * Belongings at the last moment before payment. The test then pays with Game.Tap, which unlike Tap
 * does not settle afterwards, and can interfere at once. ConfirmWhatComes clears the dialogs that
 * follow, and TheServerAgrees compares with a new login.
 */
namespace Tests.Economy;

using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>What can go wrong around a purchase or a draw, tried on all who sell or draw.</summary>
[Collection("client")]
public sealed class MishapTests : Customer
{
    /// <summary>How each is reached; the last tap pays.</summary>
    private static readonly Dictionary<string, (Action Show, string[] Taps)> Counters = new()
    {
        ["altar"] = (AltarBoard.Show, ["450"]),
        ["hundred"] = (AltarBoard.Show, ["历练百次"]),
        ["turntable"] = (MainUI.Show, ["幸运转盘", "抽奖"]),
        ["chest"] = (MainUI.Show, ["宝箱", "放入金匣", "立即开启"]),
        ["tree"] = (MoneyTreeDialog.Show, ["连续使用", "最大", "使用"]),
        ["cat"] = (LuckyCatBoard.Show, ["招财"]),
        ["shop"] = (MainUI.Show, ["杂货铺", "labPrice", "确认购买"]),
        ["package"] = (MainUI.Show, ["特惠礼包", "锻造礼包", "btnBuy"]),
        ["paid package"] = (MainUI.Show, ["特惠礼包", "名将礼包", "btnBuy"]),
        ["paid goods"] = (MainUI.Show, ["活动商店", "12元"]),
        ["paid share"] = (LuckyOneBoard.Show, ["夺宝", "购买"]),
    };

    [Theory]
    [InlineData("altar")]
    [InlineData("hundred")]
    [InlineData("turntable")]
    [InlineData("chest")]
    [InlineData("tree")]
    [InlineData("cat")]
    public void Leaving_a_draw_loses_nothing_and_blocks_nothing(string counter)
    {
        Enter();
        // The order inside the tuple matters: it is evaluated from left to right, so Belongings is
        // read after the steps to the counter.
        var (pay, before) = (StepUpTo(counter), Belongings());
        Game.Tap(pay);
        Game.WaitForAnswers();
        Game.Play(0.3f);
        MainUI.Show();
        ConfirmWhatComes();
        Assert.NotEqual(before, Belongings());
        Tap("背包");
        Assert.Equal(UIType.Menu_Package, UI.Dialog.CurrentMenu);
        TheServerAgrees();
    }

    [Theory]
    [InlineData("paid package", 18, Fault.Drop)]
    [InlineData("paid goods", 12, Fault.Close)]
    [InlineData("paid share", 1, Fault.Drop)]
    public void Money_is_taken_and_its_goods_come_once_whichever_answer_is_lost(string counter, int price, Fault fault)
    {
        Enter();
        Game.ExpectLosses();
        var (pay, paid) = (StepUpTo(counter), Client.Me.VIPLevel.PaidGem);
        // Queues four faults with one good answer after each, or two for Fault.Close, so that
        // losses strike at several points of the purchase. Clear below drops what was not used.
        for (int answer = 0; answer < 4; answer++)
        {
            Game.Server.GameFaults.Next(fault);
            Game.Server.GameFaults.Next(Fault.None, fault == Fault.Close ? 2 : 1);
        }
        Game.Tap(pay);
        // PaidGem rises once the payment is booked; the exact sum checked below then shows that it
        // was booked only once.
        Game.Until(() =>
        {
            if (GameHost.IsShown("重试")) Game.Tap("重试");
            Assert.False(GameHost.IsShown("购买物品失败"));
            return Client.Me.VIPLevel.PaidGem > paid;
        }, seconds: 200, step: 0.25f);
        Game.Server.GameFaults.Clear();
        ConfirmWhatComes();
        Assert.Equal(paid + price, Client.Me.VIPLevel.PaidGem);
        TheServerAgrees();
    }

    [Theory]
    [InlineData("paid package", 18, null)]
    [InlineData("paid goods", 12, "支付功能未开启")]
    [InlineData("paid share", 1, "支付失败")]
    public void Without_a_store_only_cash_tickets_pay(string counter, int price, string? refusal)
    {
        Enter();
        Game.Configure(settings => settings[(string)settings["Environment"]!]!["URL"]!["Store"] = "");
        // One ticket too few must be refused without taking those that are there. The exact number
        // then pays and leaves none.
        HoldTickets(price - 1);
        var (pay, before) = (StepUpTo(counter), Belongings());
        Game.Tap(pay);
        if (refusal is not null) Game.See(refusal);
        Settle();
        Assert.Equal(before, Belongings());

        HoldTickets(price);
        int paid = Client.Me.VIPLevel.PaidGem;
        Game.Tap(StepUpTo(counter));
        ConfirmWhatComes();
        Assert.Equal((paid + price, false), (Client.Me.VIPLevel.PaidGem, Client.Bag.CheckCashTicket(1)));
        TheServerAgrees();

        void HoldTickets(int count)
        {
            const LocalServer.Game.ItemType tickets = LocalServer.Game.ItemType.CashTicket;
            // Changes the stack by the difference to what he has, so he ends with exactly this
            // count; the new login brings it to the client.
            Game.OnServer(me => me.ChangeStack(me.World.Tables.Item(tickets), count - me.Amount(tickets)));
            ComeBack();
        }
    }

    [Theory]
    [InlineData("turntable")]
    [InlineData("shop")]
    [InlineData("package")]
    [InlineData("paid package")]
    [InlineData("paid goods")]
    public void A_full_bag_is_told_before_anything_is_paid(string counter)
    {
        EnterWithFullBags();
        var (pay, before) = (StepUpTo(counter), Belongings());
        Game.Tap(pay);
        Game.Until(() => ShownElements.Texts.Any(text => text.StartsWith("背包空间不足", StringComparison.Ordinal)));
        Settle();
        Assert.Equal(before, Belongings());
    }

    /// <summary>
    /// A chest is opened in spite of full bags, which is why it is not among the counters of the
    /// test above.
    /// </summary>
    [Fact]
    public void What_a_chest_holds_beyond_the_bag_waits_for_a_decision()
    {
        EnterWithFullBags();
        Game.Tap(StepUpTo("chest"));
        Game.Until(() => Newest.Of<GetCacheItemDialog>() is not null);
        TheServerAgrees();
    }

    private string StepUpTo(string counter)
    {
        var (show, taps) = Counters[counter];
        show();
        // A counter with a single step taps nothing here, but Tap still settles once.
        Tap(taps[..^1]);
        return taps[^1];
    }

    private void ConfirmWhatComes()
    {
        // Goes on while a button is shown or a data pack waits, since one confirmed dialog can
        // bring up the next. 重试 is preferred to 确定 if both are shown.
        do
        {
            if (Answer() is { } answer) Game.Tap(answer);
            Game.Play(4, step: 0.1f);
        }
        while (Answer() is not null || Client.DataPack.FindPack(_ => true) is not null);

        static string? Answer() => Array.Find(["重试", "确定"], GameHost.IsShown);
    }

    private void EnterWithFullBags()
    {
        Enter();
        Game.FillBags();
        ComeBack();
    }
}
