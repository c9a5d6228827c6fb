/*
 * Sells stamina for gems while the balance is below a limit, and answers with the settled value.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Stamina for gems, at a price that doubles.</summary>
internal sealed class Stamina : Module
{
    public JsonArray BuyStamina(Player me)
    {
        Check.That(me.Balance("Stamina") < Misc.Int("Stamina.LimitValue"), "活力已达上限！");
        // Taken before CountToday is called on the same key; the whole-number division keeps the
        // price level for several purchases.
        var steps = me.Today.Int("BuyStamina") / Math.Max(1, Misc.Int("Stamina.RechargeGemCost_b"));
        // With a = 50 and b = 2, earlier counts of 0 and 1 cost 50, 2 and 3 cost 100, up to the
        // maximum.
        var price = Math.Min(Misc.Int("Stamina.RechargeGemCost_Max"), Misc.Int("Stamina.RechargeGemCost_a") * Math.Pow(2, steps));
        var bought = me.CountToday("BuyStamina", me.VipRow.Int("LimitBuyStamina"));
        new Receipt(me).Take(ItemType.Gem, (long)Math.Ceiling(price));
        me.Change("Stamina", Misc.Int("Stamina.RechargeAmount"));
        var (value, start) = me.Settle("Stamina");
        return [bought, me.Amount(ItemType.Gem), value, start];
    }
}
