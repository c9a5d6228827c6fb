/*
 * Exercises the ordinary shop and the activity shops, from taps on the screen to the server's
 * answers: prices, refreshes, refusals, paid orders, opening days and damaged cache files. The
 * tests enter as a customer and compare the client's balances before and after. Where the server
 * itself must refuse, a second player joins and asks it directly, past the client's screens.
 */
namespace Tests.Economy;

using GameClient;
using GameUI;
using LocalServer.Modules;

[Collection("client")]
public sealed class ShopTests : Customer
{
    private static ShopInfo General => Client.Shop.GetShop(ShopType.Normal)!;
    /// <summary>
    /// The first shop in the list, looked up at each use. It is not a fixed shop: a week later
    /// another ID stands here, so a test that needs the old one must keep its ID.
    /// </summary>
    private static ActivityShopInfo Treasury => Client.ActivityShop.GetShopList()[0];

    [Fact]
    public void Goods_are_sold_once_and_new_ones_cost_more_and_more()
    {
        Enter();
        Tap("杂货铺");
        var goods = General.OnSaleItems!.First(item => item.Data.Currency.ID == Gold);
        var (gold, owned) = (Amount(Gold), goods.Data.Item.NowAmount);
        Tap(goods.Data.Item.Name, "确认购买");
        Assert.Equal((gold - goods.Data.CurrencyAmount, owned + goods.Data.ItemAmount), (Amount(Gold), goods.Data.Item.NowAmount));
        Tap(goods.Data.Item.Name);
        Game.See("该物品已售罄");

        // The price steps up after the third refresh: four of them take 10 + 10 + 10 + 20 = 50
        // gems, and the next would cost 20 again.
        foreach (int price in (int[])[10, 10, 10, 20])
        {
            int gems = Gems;
            Tap("刷新", "确定");
            Assert.Equal(gems - price, Gems);
        }
        Assert.DoesNotContain(General.OnSaleItems!, item => item.IsSoldOut);
        TheServerAgrees();
        Assert.Equal(20, General.RefreshCost);
    }

    [Fact]
    public void The_hour_brings_new_goods_and_ends_a_purchase_of_the_old_ones()
    {
        Enter();
        Tap("杂货铺");
        var old = General.OnSaleItems!;
        Tap(old[0].Data.Item.Name);
        // After 5.9 hours the purchase still stands; the next 0.2 cross the refresh, which closes
        // the dialog and replaces the list of goods.
        Skip(5.9);
        Assert.Equal(UIType.Dialog_StoreBuy, UI.Dialog.CurrentDialog);
        Skip(0.2);
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);
        Assert.NotSame(old, General.OnSaleItems);

        Tap("主城");
        Skip(3);
        // Hours count on past midnight, so 33 is 24 + 9, shown as tomorrow at 9. Three hours later
        // the day has turned and the same refresh reads as today.
        Assert.Equal((true, 33), (General.NotifyMark.IsNotify, General.GetNextAutoRefreshTime()));
        Tap("杂货铺");
        Game.See("下次刷新时间：明日9点");
        Skip(3);
        Game.See("下次刷新时间：今日9点");
        Skip(8);
        Assert.False(General.IsAutoRefresh());
    }

    [Fact]
    public void The_server_sells_nothing_that_is_locked_gone_or_for_money()
    {
        Enter();
        var other = Game.Join(level: 10);
        Assert.Contains("尚未开启", other.Refused("Shop.GetShopItem", 6));
        // The same purchase is tried three times: refused before the goods have been fetched,
        // accepted afterwards, and refused again once they are sold.
        other.Refused("Shop.Buy", 1, 0);
        other.Ask("Shop.GetShopItem", 1);
        other.Ask("Shop.Buy", 1, 0);
        Assert.Equal("该物品已售罄", other.Refused("Shop.Buy", 1, 0));

        other.Ask("ActivityShop.GetShopItem", Treasury.ID);
        Assert.Equal("VIP等级不足！", other.Refused("ActivityShop.Buy", Treasury.ID, 4));
        // Slot 5 is sold for money and cannot be had through Buy; slot 0 is free and takes no
        // order.
        other.Refused("ActivityShop.Buy", Treasury.ID, 5);
        other.Refused("ActivityShop.RequestOrder", Treasury.ID, 0);
        Assert.Equal("不在活动时间内！", other.Refused("ActivityShop.GetShopItem", Treasury.ID - 1));
    }

    [Fact]
    public void An_event_shop_sells_for_nothing_for_gold_and_for_money()
    {
        Enter();
        var (boxes, paid) = (Amount(1010011), Client.Me.VIPLevel.PaidGem);
        Tap("活动商店", "免费", "确定", "12元");
        Tap("确定");
        Assert.Equal((boxes + 1, paid + 12), (Amount(1010011), Client.Me.VIPLevel.PaidGem));
        // Slot 0 was the free item, slot 5 the one for 12 yuan.
        Assert.Equal([0, 5], Treasury.OnSaleItems!.Where(goods => goods.IsSoldOut).Select(goods => goods.Slot));

        int points = Client.Me.Score.Amount;
        Tap("积分兑换");
        Game.See($"{points:#,0}");
        Tap("刷新", "确定");
        Assert.Equal(points - 2, Client.Me.Score.Amount);
        TheServerAgrees();
    }

    [Fact]
    public void What_was_paid_comes_once_even_after_its_shop_has_closed()
    {
        Enter();
        Tap("活动商店");
        var (shop, boxes) = (Treasury.ID, Amount(1010011));
        // The order goes through the server's own module. When the client returns a week later,
        // the shop is no longer the first listed and its cache file is gone, yet the goods are
        // still owed.
        PayUnheard(me => me.World.Get<ActivityShop>().RequestOrder(me, shop, 5));
        Game.Time.Advance(TimeSpan.FromDays(7));
        ComeBack();
        Assert.NotEqual(shop, Treasury.ID);
        Assert.False(CacheFile.IsFileExist($"ActivityShop/{shop}"));

        // The first visit hands over the paid box in a dialog. The second must open none, and the
        // count stays just one higher.
        Tap("活动商店", "确定", "主城", "活动商店");
        Assert.Equal((boxes + 1, UIType.None), (Amount(1010011), UI.Dialog.CurrentDialog));
    }

    [Fact]
    public void Shops_come_and_go_with_their_days()
    {
        Enter();
        // The days add up: the shops are counted on days 0, 3, 5 and 6.
        foreach (var (days, open) in ((int, int)[])[(0, 2), (3, 3), (2, 3), (1, 2)])
        {
            Skip(24 * days);
            Client.ActivityShop.QueryShop();
            Settle();
            Assert.Equal(open, Client.ActivityShop.GetShopList().Count);
        }
    }

    [Theory]
    [InlineData("ActivityShop/Index", "Load local activityshop index failed")]
    [InlineData("ActivityShop/2000", "Load local activityshop [2000] cache failed")]
    [InlineData("SignIn", "Load SignIn cache failed")]
    public void A_damaged_cache_is_fetched_again(string file, string complaint)
    {
        Enter();
        CacheFile.Save(file, "{broken");
        Game.Expect(complaint);
        // A damaged index brings only its complaint; the other files are expected to log an
        // exception as well.
        if (!file.EndsWith("Index", StringComparison.Ordinal)) Game.Expect("Exception");
        ComeBack();
        Assert.Contains(Game.Errors, line => line.Contains(complaint));
        Assert.Equal(2, Client.ActivityShop.GetShopList().Count);
        Assert.NotNull(Client.SignIn.SignInList);
    }

    [Fact]
    public void A_damaged_picture_is_fetched_again_and_read_marks_last()
    {
        Enter();
        Tap("活动商店");
        Game.Until(() => Treasury.DetailPic.Pic is not null);
        // The largest file in the folder is taken to be the picture.
        var picture = Directory.GetFiles(Treasury.DetailPic.Dir).MaxBy(file => new FileInfo(file).Length)!;
        File.WriteAllText(picture, "no picture");
        ComeBack();
        // Only the first shop was opened before the return, so its read mark alone must have
        // lasted.
        Assert.Equal([true, false], Client.ActivityShop.GetShopList().Select(shop => shop.IsRead));
        Tap("活动商店");
        Game.Until(() => Treasury.DetailPic.Pic is not null);
    }
}
