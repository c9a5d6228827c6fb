/*
 * Covers which offers the shop shows, in what order and at what price, and how the player gets to
 * them. Some tests feed platform values through the Desktop settings before the client starts,
 * since the host takes its settings when it is made; others change the client's own state and look
 * at the result.
 */
namespace Tests.Payment;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;

[Collection("client")]
public class OfferTests
{
    [Fact]
    public void Of_a_chain_of_offers_one_stands_at_a_time()
    {
        using var game = new GameHost();
        game.Login();
        var (first, second) = (Client.IAP.Item(41)!, Client.IAP.Item(42)!);
        Assert.Equal((true, false), (first.IsShow, second.IsShow));
        // Only the client's count is changed, which is enough: each payment hides its offer, and
        // the first one uncovers the second.
        first.PaiedTimes = 1;
        Assert.Equal((false, true), (first.IsShow, second.IsShow));
        second.PaiedTimes = 1;
        Assert.Equal((false, false), (first.IsShow, second.IsShow));
        Assert.Equal(PayState.NotAvaliable, second.GetPayState());
    }

    /// <summary>
    /// In the second row the order that costs 30 is removed, the remaining gem orders run backwards
    /// while 11 to 13 keep their places, and 68 times 0.1 gives 6.8 in the other unit.
    /// </summary>
    [Theory]
    [InlineData("{}", "1 2 3 4 5 6 11 12 13", "68元")]
    [InlineData("""{"OrderDesc":"true","RemoveOrder_30":"true","PriceConvert":"0.1","PriceUnit":"两"}""", "6 5 4 3 1 11 12 13", "6.8两")]
    public void The_platform_decides_on_order_and_prices(string values, string orders, string price)
    {
        using var game = new GameHost(settings => settings["Desktop"] = new JsonObject { ["Values"] = JsonNode.Parse(values) });
        game.Login();
        Assert.Equal(orders, string.Join(' ', Client.IAP.GetOrderList().Select(order => order.Data.ID)));
        DiamondDialog.Show();
        game.See(price);
    }

    /// <summary>
    /// An entry is either a text on the screen or the name of an element, as Tap takes both.
    /// </summary>
    [Theory]
    [InlineData("充值", "60元宝")]
    [InlineData("labGem", "60元宝")]
    [InlineData("sprVIP", "VIP2特权")]
    public void The_main_screen_leads_to_it(string entry, string content)
    {
        using var game = new GameHost();
        game.Login();
        Client.Me.VIPLevel.SetLevel(2);
        MainUI.Show();
        game.Tap(entry);
        game.See(content);
    }

    [Fact]
    public void The_platform_can_ask_for_a_second_thought()
    {
        using var game = new GameHost(settings => settings["Desktop"] = new JsonObject { ["Values"] = new JsonObject { ["DisableOrderConfirm"] = "false" } });
        game.Login();
        DiamondDialog.Show();
        game.Tap("30元");
        game.See("是否花费30元购买300元宝？");
        game.Tap("取消");
        // Gives a wrongly started order time to arrive before the gems are found to be 0.
        game.Play(2);
        Assert.Equal(0, Client.Me.Gem.Amount);
        game.Tap("30元");
        game.Tap("确定");
        game.See("充值成功！");
    }
}
