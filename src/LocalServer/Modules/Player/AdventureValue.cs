/*
 * Sells a player more adventure value for gems, within a daily limit that his VIP row sets.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed class AdventureValue : Module
{
    public JsonArray BuyAdventureValue(Player me)
    {
        // A limit of zero or less switches this check off.
        if (Misc.Int("AdventureValue.LimitValue") is > 0 and var limit && me.Energy().Value >= limit)
            throw new Refusal("探索次数已达上限！");
        var bought = me.CountToday("BuyAdventureValue", me.VipRow.Int("LimitBuyAdventureValue"));
        // The price grows evenly with the day's count: at 20 gems a step, a count of 3 costs 60.
        new Receipt(me).Take(ItemType.Gem, Misc.Int("AdventureValue.RechargeGemCost_a") * bought);
        var (value, start) = me.Energy(Misc.Int("AdventureValue.RechargeAmount"));
        return [bought, me.Amount(ItemType.Gem), value, start];
    }
}
