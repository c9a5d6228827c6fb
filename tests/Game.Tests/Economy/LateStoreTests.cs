/*
 * Buys through a device whose store reports back before the server knows of the payment, and
 * checks that the page goes on offering 重试 until it does. The device's hook catches the order's
 * ID, the server later marks that order as paid, and the next 重试 must hand over the goods.
 */
namespace Tests.Economy;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Game;
using NorPlugin.Data.Json;
using NorPlugin.Native;
using Tests.Payment;
using ItemType = LocalServer.Game.ItemType;

[Collection("client")]
public sealed class LateStoreTests
{
    [Theory]
    [InlineData("成长基金", "98元购买", "购买成功", 0)]
    [InlineData("蟠桃盛宴", "30元", "成功购买", 300)]
    public void What_the_store_confirms_late_is_asked_for_again_and_never_called_a_failure(string page, string button, string thanks, int gems)
    {
        var order = "";
        using var game = new GameHost(adjust: new TestDevice().On("Order", args =>
        {
            order = JObject.OptParse((string)args[0])["CpOrder_Id"].AsString();
            DesktopDevice.Answer(() => ("SDKPay", "_IAPCallback"), """{"code":4,"msg":"a receipt"}""");
            return null;
        }).Connect);
        game.Begin(60, Population.None);
        // With cash tickets left, those could pay and the store would not be asked.
        game.OnServer(me => new Receipt(me).Take(ItemType.CashTicket, me.Amount(ItemType.CashTicket)));
        game.Login();
        int before = Client.Me.Gem.Amount;
        ActivityBoard.Show(ActivityShowType.Welfare);
        game.Tap(page);
        game.Tap(button);
        game.Tap("重试");
        game.Play(1);
        game.See("重试");
        Assert.DoesNotContain(ShownElements.Texts, text => text.Contains("失败"));

        game.OnServer(me => me.FindOrder(order)!.IsPaid = true);
        game.Tap("重试");
        game.See(thanks);
        Assert.Equal(before + gems, Client.Me.Gem.Amount);
    }
}
