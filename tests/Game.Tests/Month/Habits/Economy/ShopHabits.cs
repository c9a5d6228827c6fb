/*
 * Spends his means in the shops, on packages and on games of luck. Thrift holds the judgement for
 * all of them: Desire ranks the offers, Buys decides on a purchase and CanSpare on a gamble. Both
 * kinds of shop fetch their goods before OnSaleItems is read, since it is taken to be filled by
 * then.
 */
namespace Tests.Month;

using GameClient;

public sealed class ShopHabit : Habit
{
    public override Stage When => Stage.Spend;

    public override void Play(Visit visit)
    {
        foreach (var shop in Client.Shop.GetAllShops(unlockedOnly: true))
        {
            visit.Get<bool>(shop.GetShopItem);
            // The order is fixed before the first purchase, but CanBuy and Buys are asked offer by
            // offer, so what he has just spent counts against the less desired goods.
            foreach (var offer in shop.OnSaleItems!.OrderByDescending(offer => Thrift.Desire(Goods(offer))))
                if (offer.CanBuy && Thrift.Buys(Goods(offer), new(offer.Data.Currency, offer.Data.CurrencyAmount))) visit.Do(offer.Buy);
        }
    }

    private static ItemAmount Goods(ShopItemInfo offer) => new(offer.Data.Item, offer.Data.ItemAmount);
}

public sealed class ActivityShopHabit : Habit
{
    public override Stage When => Stage.Spend;
    public override string Function => "Activity.Shop";

    public override void Play(Visit visit)
    {
        foreach (var shop in Client.ActivityShop.GetShopList())
        {
            visit.Get<bool>(shop.GetShopItem);
            foreach (var offer in shop.OnSaleItems!.OrderByDescending(offer => Thrift.Desire(offer.Item)))
                if (offer.CanBuy && Thrift.Buys(offer.Item, offer.Currency)) visit.Get<List<RewardItemInfo>>(offer.Buy);
        }
    }
}

public sealed class PackageHabit : Habit
{
    public override Stage When => Stage.Spend;
    public override string Function => "Activity.MallPackage";

    public override void Play(Visit visit)
    {
        // The first item alone speaks for the whole package, which must therefore hold at least
        // one.
        foreach (var package in Client.Mall.MallPackage.GetPackageItemList())
            if (package.CanBuy && Thrift.Buys(package.Items[0], package.Currency)) visit.Get<List<RewardItemInfo>>(package.Buy);
    }
}

/// <summary>The cat always pays. The wheel gets what he can spare, and the limited hero a draw when he is rich.</summary>
public sealed class LuckHabit : Habit
{
    public override Stage When => Stage.Spend;
    public override string Function => "Activity.Turntable";

    public override void Play(Visit visit)
    {
        while (Client.Mall.MallLuckyCat is { CanBuy: true } cat) visit.Get<int>(cat.GetLuckyGem);
        while (Client.Turntable.ActivityInfo is { CanBuy: true } turntable && Thrift.CanSpare(turntable.NowBuyInfo!)) visit.Get<RewardItemInfo>(turntable.Buy);
        // Without a limited hero under way the turn ends here, and the chests below are not looked
        // at either.
        if (Client.LimitHero.LimitHeroInfo is not { IsBegin: true } altar) return;
        if (Thrift.CanSpare(new(Client.Me.Gem.Data, altar.OnceCost))) visit.Get<List<RewardItemInfo>>(altar.Call_1);
        // The chests' states are fetched after the draw, so that a draw just made can count for
        // them.
        visit.Do(altar.GetPackageRewardState);
        foreach (var chest in altar.Items.Where(chest => chest.CanGetReward)) visit.Get<List<RewardItemInfo>>(chest.GetReward);
    }

    /// <summary>
    /// A missing cat or wheel leaves its number blank instead of failing.
    /// </summary>
    public override IEnumerable<string> Beliefs() =>
        [$"cat at step {Client.Mall.MallLuckyCat?.NowIndex}", $"{Client.Turntable.ActivityInfo?.HasBuyTimes} spins"];
}
