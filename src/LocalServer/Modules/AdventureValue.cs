/*
 * Sells exploration energy for gems, up to a daily count set by the VIP row and while energy is
 * below a limit.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class AdventureValue : Module
{
    public JsonArray BuyAdventureValue(Player me)
    {
        var tables = World.Tables;
        if (tables.Misc("AdventureValue.LimitValue", 0) is > 0 and var limit && me.Energy().Value >= limit)
            throw new Refusal("探索次数已达上限！");
        var bought = me.CountToday("BuyAdventureValue", me.VipRow?.Int("LimitBuyAdventureValue") ?? 0);
        // The day's count multiplies the price: at a base of 20, a count of 3 costs 60.
        new Receipt(me).Take(ItemType.Gem, tables.Misc("AdventureValue.RechargeGemCost_a", 0) * bought);
        var (value, start) = me.Energy(tables.Misc("AdventureValue.RechargeAmount", 0));
        return [bought, me.Amount(tables.FirstItem(ItemType.Gem)!.Int("ID")), value, start];
    }
}
