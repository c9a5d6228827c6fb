/*
 * Follows orders from the shop to the goods, including the ways in which payment and delivery come
 * apart. A test either pays through the client's own Pay, or requests an order, pays it at the
 * store behind the client's back and watches how the client finds out. TestDevice replaces the
 * answers of the payment device where a test needs it silent, failing or confirming. Gem amounts
 * and callbacks then show whether each order was settled.
 */
namespace Tests.Payment;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Native;
using NorPlugin.Pack;

/// <summary>Purchases by the real client, paid at the local server's store unless a test's device says otherwise.</summary>
[Collection("client")]
public class PurchaseTests
{
    /// <summary>
    /// Waits for any answer and ignores what it says, so a code that is refused passes here as
    /// well; callers check the amounts afterwards.
    /// </summary>
    private static void Redeem(GameHost game, string code)
    {
        var isDone = false;
        Client.System.UseRewardCode(code, (_, _, _) => isDone = true);
        game.Until(() => isDone);
    }

    /// <summary>
    /// An item the bag does not hold counts as 0.
    /// </summary>
    private static int Amount(ItemType type) => Client.Bag.FindItemByType(type)?.Amount ?? 0;

    /// <summary>Asks the server for an order and leaves it unpaid.</summary>
    private static PayOrderReq Request(GameHost game, int order)
    {
        PayOrderReq? made = null;
        Client.IAP.Item(order)!.RequestOrder((_, req) => made = req);
        game.Until(() => made is not null);
        return made!;
    }

    /// <summary>The player pays, and the client knows nothing of it.</summary>
    private static void PayAtStore(GameHost game, string order)
    {
        // The order goes straight to the server's payment address, past the client's payment code,
        // which therefore gets no callback.
        var form = new WebForm();
        form.AddField("order", order);
        var isDone = false;
        HttpManager.SimplePost(game.Server.PaymentUrl, form, (_, _) => isDone = true);
        game.Until(() => isDone);
    }

    [Fact]
    public void Gems_and_a_card_are_bought_from_the_list()
    {
        using var game = new GameHost();
        game.Login();
        var paid = new List<object?[]>();
        // The gems are read at the moment of the event, not at the end, so the recorded 760 proves
        // that they were there before listeners were told.
        Client.EventMgr.AddListener(EventEnum.System_OrderPaied, (_, args) => paid.Add([.. args, Client.Me.Gem.Amount]));
        DiamondDialog.Show();
        game.See("再充值 6元 即可成为 VIP1");
        game.Tap("68元");
        game.See("充值成功！");
        game.See("68/128");
        Assert.Equal((760, 3, 1), (Client.Me.Gem.Amount, Client.Me.VIPLevel.Level, Client.IAP.Item(3)!.PaiedTimes));
        // Who hears of the order finds its gems there already.
        Assert.Equal([3, OrderType.Gem, 760], Assert.Single(paid));

        // The gifts for a first payment push the cards out of sight.
        game.Play(1);
        Newest.Of<DiamondInfoShow>()!.diamondList.GetAbove<ScrollView>()!.Position = new(0, 0);
        game.Play(1);
        game.Tap("12元");
        game.See("剩余\n30\n天");
        Assert.Equal(30, Client.Me.StaminaCard.RemainDays);

        game.Tap("特权");
        game.See("VIP3特权");
        game.Tap("goRightButton");
        game.See("VIP4特权");
        Assert.Empty(game.Errors);

        // Its gift comes every day up to the last, and the days of a second card are added to what is left.
        game.OnServer(me => new LocalServer.Game.Receipt(me).Give(LocalServer.Game.ItemType.StaminaCard, 1));
        for (int day = 0; day < 2; day++)
        {
            // The clock moves while the client still runs; the restart and login then make it meet
            // the new day.
            game.Time.Advance(TimeSpan.FromDays(1));
            game.Restart();
            game.Login();
        }
        // The two cards make 60 days, of which two have passed. Another 57 leave 1.
        Assert.Equal(58, Client.Me.StaminaCard.RemainDays);
        game.Time.Advance(TimeSpan.FromDays(57));
        game.Restart();
        game.Login();
        Assert.Equal(1, Client.Me.StaminaCard.RemainDays);
        // Three mails match the three logins since the purchase. The 57 days that were skipped
        // brought none of their own.
        game.OnServer(me => Assert.Equal(["[[204,120]]", "[[204,120]]", "[[204,120]]"],
            me.Mails.Where(mail => (string?)mail!["Title"] == "活力卡奖励").Select(mail => mail!["Attachment"]!.ToJsonString())));
    }

    [Fact]
    public void Tickets_pay_before_money_does_and_a_card_pays_for_its_own_order()
    {
        var asked = 0;
        // The handler counts requests for payment but reports no result, so an order that gets
        // this far stays unpaid.
        using var game = new GameHost(adjust: new TestDevice().On("Order", _ => asked++).Connect);
        game.Login();
        // However it is typed, a code counts once.
        Redeem(game, "daijin40");
        Redeem(game, "DAIJIN40");
        Redeem(game, "CHONGZHI");
        DiamondDialog.Show();
        game.Tap("30元");
        game.See("充值成功！");
        // Of 40 tickets 30 were spent, which leaves 10, and the device was not asked.
        Assert.Equal((10, 330, 0), (Amount(ItemType.CashTicket), Amount(ItemType.Gem), asked));

        // Two cards are used at once: each pays for order 81 and brings 60 gems, so 330 becomes
        // 450.
        Client.Item.FindItemByType(ItemType.RechargeCard)!.OnUse(2, [], null);
        game.Until(() => Amount(ItemType.Gem) == 450);
        Assert.Equal((1, 2), (Amount(ItemType.RechargeCard), Client.IAP.Item(81)!.PaiedTimes));
        game.See("x120");
        game.Tap("确定");

        game.Tap("68元");
        game.Play(2);
        // The 10 tickets left cannot cover 68, so none are taken and the whole price goes to the
        // device.
        Assert.Equal((10, 450, 1), (Amount(ItemType.CashTicket), Amount(ItemType.Gem), asked));
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Once the same order twice, once two different ones.
    /// </summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(3, 4)]
    public void An_order_that_came_with_the_one_before_is_not_called_missing(int first, int second)
    {
        using var game = new GameHost();
        game.Login();
        List<(bool, bool)> outcomes = [];
        // Both are paid by the time the server hears the first request for goods.
        game.Server.GameFaults.Next(LocalServer.Fault.None, 2);
        // Faults are used up in the order they are queued: two requests pass untouched and the
        // third, the first for goods, is not heard. Without the two before it, the fault would
        // strike the making of the orders.
        game.Server.GameFaults.Next(LocalServer.Fault.Unheard);
        // The second payment starts without waiting for the first, so one delivery can bring the
        // goods of both.
        foreach (int order in (int[])[first, second]) Client.IAP.Item(order)!.Pay(new NormalPay(), (paid, got) => outcomes.Add((paid, got)));
        game.Tap("重试");
        game.Until(() => outcomes.Count == 2);
        // The order whose goods came along with the other must still report that it was paid and
        // received.
        Assert.Equal([(true, true), (true, true)], outcomes);
    }

    [Fact]
    public void Without_a_way_to_pay_nothing_is_ordered()
    {
        using var game = new GameHost(adjust: new TestDevice().On("IsSupport", _ => false).Connect);
        game.Login();
        DiamondDialog.Show();
        game.Tap("30元");
        game.See("支付功能未开启");
        // Starts as the opposite of what is expected, so the check also proves that the callback
        // ran, and did so before Pay returned.
        var outcome = (true, true);
        Client.IAP.Item(1)!.Pay(new NormalPay(), (paid, got) => outcome = (paid, got));
        Assert.Equal((false, false), outcome);
    }

    [Fact]
    public void An_order_paid_before_the_end_of_the_program_is_delivered_at_the_next_login()
    {
        using var game = new GameHost();
        game.Login();
        PayAtStore(game, Request(game, 2).CpOrderID);
        Assert.Equal(0, Client.Me.Gem.Amount);
        game.Restart();
        game.Login();
        // Logging in alone does not show the gems yet; they come once the listeners are registered
        // and the activities are queried.
        Assert.Equal(0, Client.Me.Gem.Amount);
        UI.EventMgr.RegisterListener();
        Client.Activity.QueryActivity();
        game.See("30/68");
        Assert.Equal(330, Client.Me.Gem.Amount);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Code 5 is a failed payment and ends there. Code 4 claims success, but the store has no
    /// payment, so the client reports that it cannot find the order.
    /// </summary>
    [Theory]
    [InlineData("""{"code":5,"msg":"cancelled"}""", "支付失败")]
    [InlineData("""{"code":4,"msg":"a receipt"}""", "未查询到相应订单，请稍后重试！\n如果充值成功但未到账，请联系客服！")]
    public void The_player_hears_how_the_device_answered(string answer, string text)
    {
        var order = "";
        using var game = new GameHost(settings => settings["LogEnable"] = true, new TestDevice().On("Order", args =>
        {
            // Kept so that the test can later pay this very order at the store.
            order = JObject.OptParse((string)args[0])["CpOrder_Id"].AsString();
            DesktopDevice.Answer(() => ("SDKPay", "_IAPCallback"), answer);
            return null;
        }).Connect);
        game.Login();
        Client.Config.IsLogEnable = true;
        DiamondDialog.Show();
        game.Tap("30元");
        game.See(text);
        Assert.Equal(0, Client.Me.Gem.Amount);
        // The device's message must stay out of the log, which is why logging was switched on
        // above.
        Assert.DoesNotContain(game.Log, line => line.Contains("receipt"));
        if (text == "支付失败") return;

        // The store is late. The player asks again, first in vain.
        game.Tap("重试");
        // Lets the retry be answered first, or the text of the earlier attempt could be taken for
        // the new one.
        game.Play(1);
        game.See(text);
        PayAtStore(game, order);
        game.Tap("重试");
        game.See("充值成功！");
    }

    [Fact]
    public void Orders_of_a_silent_device_are_settled_by_the_backend_or_given_up()
    {
        using var game = new GameHost(adjust: new TestDevice().On("Order", _ => null).Connect);
        game.Login();
        var outcomes = new Dictionary<string, bool>();
        // Both orders are known to the server, but the device will never report on either.
        var (late, lost) = (Request(game, 2), Request(game, 3));
        // Goes to the payment plugin directly, so only the result of paying is watched and no
        // goods are fetched. Add would throw if an order were reported twice.
        foreach (var req in new[] { late, lost }) Client.IAP.PayPlugin!.Pay(req, new NormalPay(), paid => outcomes.Add(req.CpOrderID, paid));
        game.Play(60, step: 0.5f);
        Assert.Empty(outcomes);
        PayAtStore(game, late.CpOrderID);
        // Without any word from the device, the client learns of the payment within these 8
        // seconds.
        game.Play(8, step: 0.5f);
        Assert.Equal([late.CpOrderID], outcomes.Keys);
        Assert.True(outcomes[late.CpOrderID]);

        // By now 218 seconds have been played and the client has stopped asking about the second
        // order. Paying it brings no callback, neither true nor false.
        game.Play(150, step: 0.5f);
        PayAtStore(game, lost.CpOrderID);
        game.Play(10, step: 0.5f);
        Assert.Single(outcomes);
        // Nobody waits for it any more, and still nothing is lost.
        var gotReward = false;
        Client.IAP.GetReward((_, got) => gotReward = got);
        game.Until(() => gotReward);
        // One call collects the goods of both orders, 1090 gems in all.
        Assert.Equal(330 + 760, Client.Me.Gem.Amount);
    }

    [Fact]
    public void What_the_device_confirms_holds_though_the_backend_knows_nothing_of_it()
    {
        // Order queries are sent to the address meant for device reports, so the backend cannot
        // confirm the payment.
        using var game = new GameHost(settings =>
        {
            var urls = settings[(string)settings["Environment"]!]!["URL"]!;
            urls["Order"] = (string)urls["Device"]!;
        }, new TestDevice().On("Order", _ => null).Connect);
        game.Login();
        bool? isPaid = null;
        Client.IAP.PayPlugin!.Pay(Request(game, 2), new NormalPay(), paid => isPaid = paid);
        // The device's confirmation has to arrive while a request is still under way, so that the
        // two compete.
        game.Until(() => Traffic.Running > 0);
        ((SDKPay)Client.IAP.PayPlugin).PayCallback(true);
        game.Play(1);
        Assert.True(isPaid);
    }

    [Fact]
    public void Receipts_reach_the_server_and_no_log()
    {
        var consumed = new List<string>();
        string? record = null;
        using var game = new GameHost(settings => settings["LogEnable"] = true, new TestDevice().Support("GetPaidOrder", "ConsumeOrder")
            .On("GetPaidOrder", _ => record ?? "")
            .On("ConsumeOrder", args =>
            {
                consumed.Add((string)args[0]);
                return null;
            }).Connect);
        game.Login();
        Client.Config.IsLogEnable = true;
        var (paid, open) = (Request(game, 2), Request(game, 3));
        PayAtStore(game, paid.CpOrderID);
        // Assigned only now because it needs the order numbers; until then the device reports an
        // empty string. Beside the two receipts stands an entry that is no text, which must not
        // upset the reading.
        record = new JArray { 1, new JObject { [paid.CpOrderID] = "signed-receipt-1", [open.CpOrderID] = "signed-receipt-2", ["x"] = 5 } }.ToString();
        (bool, bool)? outcome = null;
        Client.IAP.GetReward((ok, got) => outcome = (ok, got));
        game.Until(() => outcome is not null);
        Assert.Equal((true, true), outcome);
        // Only the order that the store knows as paid is consumed. The open one stays with the
        // device although it has a receipt too.
        Assert.Equal($$"""{"{{paid.CpOrderID}}":"1"}""", Assert.Single(consumed));
        // Shows that the request was logged at all; otherwise the absence of receipts below would
        // prove nothing.
        Assert.Contains(game.Log, line => line.Contains("Pay.VerifyOrder"));
        Assert.DoesNotContain(game.Log, line => line.Contains("signed-receipt"));
    }
}
