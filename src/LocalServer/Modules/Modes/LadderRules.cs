namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>What arena, glory and mine have in common.</summary>
internal static class LadderRules
{
    public static void SetLedTeam(this Player me, string mode, JsonArray ids)
    {
        Check.That(me.TeamAtHome(ids).FirstOrDefault() is not null, "请先设置出战阵容！");
        me.SetTeam(mode, ids);
    }

    /// <summary>Gives all of the day's fights back, once they are used up. The reply is the gems left and the tickets of the day.</summary>
    /// <param name="played">The day's counter of fights.</param>
    /// <param name="tickets">The day's counter of tickets.</param>
    public static JsonArray BuyLadderTicket(this Player me, string played, int playLimit, string tickets, int ticketLimit, int price)
    {
        Check.That(me.Today.Int(played) >= playLimit, "挑战次数有剩余，无需购买门票");
        var bought = me.CountToday(tickets, ticketLimit);
        new Receipt(me).Take(ItemType.Gem, price);
        me.Today[played] = 0;
        return [me.Amount(ItemType.Gem), bought];
    }
}
