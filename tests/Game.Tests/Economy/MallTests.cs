/*
 * Covers the packages, the lucky cat, the draw by shares and the order rows behind prices in
 * money. A tapping player and, where limits or late payments matter, a second one with raw
 * requests work on the same server. Amounts are compared before and after, and TheServerAgrees
 * confirms them with a new login. As that login restarts the client, packages are looked up by
 * name afresh and not kept.
 */
namespace Tests.Economy;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Modules;

[Collection("client")]
public sealed class MallTests : Customer
{
    private static MallPackageItemInfo Package(string name) => Client.Mall.MallPackage.PackageInfos.Values.Single(package => package.Name == name);

    [Fact]
    public void A_daily_package_comes_back_and_a_price_in_gold_takes_gold()
    {
        Enter();
        Assert.True(Client.Mall.MallPackageNotifyMark.IsNotify);
        Tap("特惠礼包", "每日赠礼", "btnBuy", "确定");
        Game.See("明日可再次购买");
        int gold = Amount(Gold);
        Tap("锻造礼包", "btnBuy", "确定", "主城");
        Assert.Equal(gold - 60000, Amount(Gold));
        TheServerAgrees();
        Assert.Equal((true, false), (Package("每日赠礼").IsSoldOut, Client.Mall.MallPackageNotifyMark.IsNotify));
        Assert.Same(Package("每日赠礼"), Client.Mall.MallPackage.GetPackageItemList()[^1]);

        Skip(18);
        Tap("特惠礼包", "每日赠礼", "btnBuy");
        Assert.Equal(UIType.Dialog_GetItem, UI.Dialog.CurrentDialog);
    }

    [Fact]
    public void A_limit_of_the_server_counts_everybody_and_a_paid_package_waits()
    {
        Enter();
        var other = Game.Join(level: 60);
        other.Ask("Mall.BuyPackage", Package("神兵礼包").ID);
        other.Refused("Mall.BuyPackage", Package("名将礼包").ID);
        Assert.Equal("VIP等级不足！", other.Refused("Mall.BuyPackage", Package("尊享礼包").ID));

        var (gems, paid) = (Gems, Client.Me.VIPLevel.PaidGem);
        // The order is paid on the server only. The login alone brings nothing yet; opening the
        // package page fetches the 180 gems.
        PayUnheard(me => me.World.Get<Mall>().RequestPackageOrder(me, Package("名将礼包").ID));
        ComeBack();
        Assert.Equal((1, gems), (Package("神兵礼包").HasBuyTimes, Gems));
        Tap("特惠礼包");
        Assert.Equal((gems + 180, paid + 18, true), (Gems, Client.Me.VIPLevel.PaidGem, Package("名将礼包").IsSoldOut));
        TheServerAgrees();
    }

    [Fact]
    public void The_cat_shows_what_it_pays_and_leaves_no_shield_behind()
    {
        Enter(population: Population.Quiet);
        int gems = Gems;
        LuckyCatBoard.Show();
        Tap("招财");
        Assert.Equal(UIType.Help_Sheild, UI.Help.CurrentHelp);
        Game.Until(() => UI.Help.CurrentHelp == UIType.None);
        var digits = string.Concat(Newest.Of<LuckyCatBoard>()!.cats.Select(wheel => wheel.txtNum.Value));
        // The first go costs 10 gems, so the net change plus 10 is the win: a net 28 reads 00038
        // on the wheels. Further down 60 is added, for both goes at 10 and 50.
        Assert.Equal($"{Gems - gems + 10:00000}", digits);

        Tap("招财");
        MainUI.Show();
        Assert.Equal(UIType.None, UI.Help.CurrentHelp);

        List<IPlayerLeader>? ranking = null;
        Client.Mall.MallLuckyCat!.GetLuckyCatRank((_, rows) => ranking = rows);
        Settle();
        Assert.Equal($"总共获得元宝：{Gems - gems + 60}", ranking!.Single(row => row.Player.PlayerID == Game.PlayerId).RankingText);
        TheServerAgrees();
        Assert.Equal(2, Client.Mall.MallLuckyCat!.NowIndex);
    }

    [Fact]
    public void The_cat_keeps_to_the_vip_level_and_tells_of_each_win()
    {
        Enter();
        LuckyCatBoard.Show();
        Settle();
        var (other, cat) = (Game.Join(level: 60), Client.Mall.MallLuckyCat!.ID);
        var wins = Enumerable.Range(0, 5).Select(_ => (int)other.Ask("Mall.GetLuckyGem", cat)[0]!).ToList();
        Assert.Equal("VIP等级不足！", other.Refused("Mall.GetLuckyGem", cat));
        var line = Newest.Of<LuckyCatBoard>()!.broadcastTip.label;
        // Waits for the wins in the order in which they were made, as the line holds one message
        // at a time. The > and < keep a win of 38 from matching 138.
        foreach (int won in wins) Game.Until(() => line.Value.StartsWith("侠士", StringComparison.Ordinal) && line.Value.Contains($">{won}<"), step: 0.25f);
    }

    [Fact]
    public void The_last_share_draws_the_prize_and_a_late_payment_joins_the_next_draw()
    {
        Enter();
        var (score, draw) = (Amount(Score), Client.Mall.MallLuckyOne!);
        var late = Game.Join(level: 60);
        // These two shares are paid for but not claimed before the other player buys the draw out,
        // so they come too late for it.
        var order = (string)late.Ask("Mall.RequestLuckyOneOrder", draw.ID, 2)[1]!;
        late.Ask("Pay.ConsumeCashTicket", order);
        Assert.Equal("购买数量超出剩余数量", late.Refused("Mall.RequestLuckyOneOrder", draw.ID, draw.TotalCount + 1));

        LuckyOneBoard.Show();
        Tap("夺宝", "最大", "购买");
        Game.See($"上期得主：{Client.Me.Nickname}");
        Assert.Equal((MallBuyState.SoldOut, score + draw.TotalCount), (draw.GetBuyState(), Amount(Score)));
        Game.Edit(state => Assert.Contains("[18018,20]", state.ToJsonString()));

        // The first claim puts the 2 late shares into the new draw, and a second claim yields
        // nothing. Three more shares then make 2 + 3 = 5.
        Assert.Equal(2, (int)late.Ask("Mall.GetLuckyOneReward")[1]!);
        Assert.Equal("[0,0,0]", late.Ask("Mall.GetLuckyOneReward").ToJsonString());
        Tap("夺宝");
        Assert.Equal((2, 0), (draw.NowCount, draw.MyCount));
        late.Ask("Pay.ConsumeCashTicket", (string)late.Ask("Mall.RequestLuckyOneOrder", draw.ID, 3)[1]!);
        Assert.Equal(2 + 3, (int)late.Ask("Mall.GetLuckyOneReward")[0]!);
        TheServerAgrees();
    }

    /// <summary>
    /// The number is rounded, not cut off: 138240 seconds are 1.6 days and read as 2, 108000 are
    /// 1.25 days and read as 1, 6000 are 1.67 hours and read as 2.
    /// </summary>
    [Theory]
    [InlineData(138240, "2天")]
    [InlineData(108000, "1天")]
    [InlineData(6000, "2小时")]
    [InlineData(30, "30秒")]
    public void Time_left_is_told_in_its_largest_unit(long seconds, string text) => Assert.Equal(text, MallPackageItem.TimeText(seconds));

    [Fact]
    public void Every_price_in_money_has_an_order_row()
    {
        Enter();
        Game.OnServer(me =>
        {
            // Nothing is compared here; the test relies on OrderRow throwing where a price has no
            // row.
            var tables = me.World.Tables;
            foreach (var (table, currency, price, type) in ((string, string, string, LocalServer.Modules.OrderType)[])
                [
                    ("ActivityShopItem", "CurrencyID", "CurrencyAmount", LocalServer.Modules.OrderType.ActivityShop),
                    ("MallPackage", "CurrencyID", "CurrencyAmount", LocalServer.Modules.OrderType.MallPackage),
                    ("TurntableCost", "ItemID", "ItemAmount", LocalServer.Modules.OrderType.ActivityShop),
                ])
                Assert.All(tables[table].Where(row => tables.IsMoney(row.Int(currency))), row => tables.OrderRow(type, row.Int(price)));
        });
    }
}
