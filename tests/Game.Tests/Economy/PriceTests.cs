/*
 * Checks that the price the client shows before a purchase is exactly what leaves the purse. Each
 * Offer holds delegates for a balance, a price and the purchase, so one loop serves goods paid in
 * gems, gold, stamina or items. The server's player is prepared before login and the client's
 * objects are fetched after it.
 */
namespace Tests.Economy;

using GameClient;
using LocalServer.Game;

[Collection("client")]
public class PriceTests
{
    private const int Ruby = 60601;

    /// <summary>
    /// Purse and Price are delegates because both must be read anew on each pass; a rising offer
    /// would otherwise be held to its first price.
    /// </summary>
    private sealed record Offer(string What, Func<long> Purse, Func<long> Price, Action Buy);

    [Fact]
    public void What_was_shown_is_what_is_taken()
    {
        using var game = new GameHost();
        game.Begin(level: 60);
        game.OnServer(me =>
        {
            // Taking away the whole balance leaves zero, whatever the player began with.
            me.Change("Stamina", -me.Balance("Stamina"));
            me.Energy(-me.Energy().Value);
            me.SkillPoints(-me.SkillPoints().Value);
            new Receipt(me).Give(Ruby, 12);
        });
        game.Login();
        var (me, home, points) = (Client.Me, Client.Home.Info!, Client.Hero.SkillPoint);
        var (ruby, recipe, piece) = (Client.Equip.GetGemCompoundData(Ruby)!, Client.Equip.GetBuildDataList(60)[0], Client.Equip.GetInfo()[0]);
        var (shop, building) = (Client.Shop.GetShop(ShopType.Normal)!, home.Family);

        Offer[] rising =
        [
            new("energy", Gems, () => me.AdventureValue.BuyGemCost, () => me.AdventureValue.BuyAdvValue(null)),
            new("stamina", Gems, () => me.Stamina.BuyGemCost, () => me.Stamina.BuyStamina(null)),
            new("skill points", Gems, () => points.BuyGemCost, () => points.BuySkillPoint()),
            new("other ring tasks", Gems, () => Client.RingTask.TodayResetCost, () => Client.RingTask.ResetRefresh(null)),
            new("other goods", () => shop.Data.RefreshCurrency.NowAmount, () => shop.RefreshCost, () => shop.RefreshShopItem(null)),
        ];
        Offer[] steady =
        [
            new("a name for the mansion", Gems, () => home.RenameGemCost, () => home.ChangeName("听雨轩", null)),
            new("a larger house", () => building.BaseData.NeedItem.Data!.NowAmount, () => building.BaseData.NeedItem.Amount, () => building.Upgrade(null)),
            new("a better gem, in gold", () => me.Gold.NowValue, () => ruby.GoldCost, () => Client.Equip.GemCompound(Ruby, null)),
            new("a better gem, in stamina", Stamina, () => ruby.StaminaCost, () => Client.Equip.GemCompound(Ruby, null)),
            new("a smelted piece", Stamina, () => piece.GetGradeData()!.DefuseStamin, () => Client.Equip.Defuse([piece], (_, _, _) => { })),
            new("a forged piece", Stamina, () => recipe.Stamina, Forge),
        ];
        // No income comes between.
        game.Until(() => me.Gold.RestoreNextTime > 50, step: 1);
        // Five rising offers run three times and six steady ones once, 21 purchases in all. A cost
        // that climbs between rounds has to be charged as newly shown.
        foreach (var offer in (Offer[])[.. rising, .. rising, .. rising, .. steady])
        {
            var (before, price) = (offer.Purse(), offer.Price());
            // With a price of zero the comparison below would pass even if nothing were sold.
            Assert.True(price > 0, offer.What);
            offer.Buy();
            game.WaitForAnswers();
            // The name is the same on both sides, so it never decides the result; it only tells
            // which offer failed.
            Assert.Equal((offer.What, before - price), (offer.What, offer.Purse()));
        }

        long Gems() => me.Gem.Amount;
        long Stamina() => me.Stamina.NowValue;
        void Forge()
        {
            Client.Equip.Build(recipe.ID, [], null);
            // The reply leaves the materials to whoever asked.
            foreach (var material in recipe.SubItems) material.Data!.ChangeAmount(-material.Amount);
        }
    }
}
