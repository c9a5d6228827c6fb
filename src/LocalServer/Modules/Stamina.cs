/*
 * Sells a fixed amount of stamina for gems, within a daily limit set by the VIP row and only while
 * the balance is below its cap.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Stamina for gems, at a price that doubles.</summary>
internal sealed class Stamina : Module
{
    public JsonArray BuyStamina(Player me)
    {
        var tables = World.Tables;
        if (me.Balance("Stamina") >= tables.Misc("Stamina.LimitValue", int.MaxValue))
            throw new Refusal("活力已达上限！");
        // The count is read before this purchase is added. With a = 50 and b = 2, five earlier
        // purchases give 5 / 2 = 2 steps and a price of 50 * 4 = 200.
        var steps = me.Today.Int("BuyStamina") / Math.Max(1, tables.Misc("Stamina.RechargeGemCost_b", 1));
        var price = Math.Min(tables.Misc("Stamina.RechargeGemCost_Max", int.MaxValue), tables.Misc("Stamina.RechargeGemCost_a", 0) * Math.Pow(2, steps));
        var bought = me.CountToday("BuyStamina", me.VipRow?.Int("LimitBuyStamina") ?? 0);
        new Receipt(me).Take(ItemType.Gem, (long)Math.Ceiling(price));
        me.Change("Stamina", tables.Misc("Stamina.RechargeAmount", 0));
        var (value, start) = me.Settle("Stamina");
        return [bought, me.Amount(tables.FirstItem(ItemType.Gem)!.Int("ID")), value, start];
    }
}
