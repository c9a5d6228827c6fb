/*
 * Offers the first running round of "Turntable" and sells spins on it. Turn charges game currency
 * and draws at once; for a price in money, RequestOrder places an order and GetReward later draws
 * for it. Both ways of paying ask NextPrice first, which checks limits, currency and bag room.
 * CountSpins goes up only with a draw, not with an order.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The lucky wheel. Each spin has the next price of "TurntableCost"; the VIP level says how many there are.</summary>
internal sealed class TurnModule : Module
{
    private const string Table = "Turntable";

    private Offer? Turntable => Offer.Running(World, Table).FirstOrDefault();

    /// <param name="held">[id, version] of the wheel that the client has.</param>
    public JsonArray GetTurn(Player me, JsonArray held)
    {
        if (Turntable is not { } turntable) return [null, 0];
        var json = turntable.AsActivity(new()
        {
            ["Description"] = turntable.Row.Text("Description"),
            ["LimitType"] = turntable.Row.Int("LimitType"),
            ["VipLimit"] = string.Join(',', turntable.Row.Ints("VipLimit")),
            ["Items"] = Slots(turntable.Row).ToJson(slot => slot.Goods().ToJson()),
            ["Cost"] = Costs(turntable.Row).ToJson(cost => cost.ToJson()),
        });
        // An empty object tells the client to keep its description; null is the reply without a
        // wheel. A held list of any other length gets the full description.
        var isCurrent = held is [var id, var version] && id.AsLong() == turntable.Id && version.AsLong() == json.Int("Version");
        return [isCurrent ? new JsonObject() : json, CountSpins(me, turntable, 0)];
    }

    [Needs("Activity.Turntable")]
    public JsonArray Turn(Player me, int id)
    {
        var turntable = Offer.Get(World, Table, id);
        var price = NextPrice(me, turntable, isForMoney: false);
        var prize = Draw(turntable.Row);
        var receipt = new Receipt(me).Take([price]).Give([prize]);
        return [me.BalancePair(price.Id), prize.ToJson(), receipt.Amounts(), 0, CountSpins(me, turntable, 1)];
    }

    [Needs("Activity.Turntable")]
    public JsonArray RequestOrder(Player me, int id)
    {
        var price = NextPrice(me, Offer.Get(World, Table, id), isForMoney: true);
        return me.PlaceOrder(Tables.OrderRow(OrderType.ActivityShop, price.Amount), Table, $"{id}", left: 1).ToReply(Tables);
    }

    /// <summary>Makes one spin that was paid for, also on a wheel that has ended since; the prize is null when there is none.</summary>
    public JsonArray GetReward(Player me)
    {
        var taken = 0;
        // Takes one order per call, so several paid ones need several calls. An order whose row is
        // gone isn't taken and doesn't use up the turn, as the increment comes second.
        if (me.DeliverOrders(Table, order => RowOf(order) is not null && taken++ == 0) is not [var paid]) return [null, new JsonArray(), 0];
        var prize = Draw(RowOf(paid)!);
        // An order from another round leaves the running wheel's count as it is.
        var spins = Turntable is { } turntable ? CountSpins(me, turntable, $"{turntable.Id}" == paid.Subject ? 1 : 0) : 0;
        return [prize.ToJson(), new Receipt(me).CountPayment(paid).Give([prize]).Amounts(), spins];
    }

    private Pair NextPrice(Player me, Offer turntable, bool isForMoney)
    {
        var (spins, costs, limits) = (CountSpins(me, turntable, 0), Costs(turntable.Row), turntable.Row.Ints("VipLimit"));
        // With limits of 1, 2 and 4, VIP level 5 uses the last, 4; with three cost rows there are
        // still only three spins. VipLimit needs at least one entry.
        Check.That(spins < costs.Count && spins < limits[Math.Min(me.VipLevel, limits.Length - 1)], "您的次数已用完！");
        // Keeps Turn from charging a price in money, and RequestOrder from ordering one in game
        // currency.
        Check.That(Tables.IsMoney(costs[spins].Id) == isForMoney);
        me.CheckRoomForAny(Slots(turntable.Row).Select(slot => slot.Goods()));
        return costs[spins];
    }

    private Pair Draw(Row turntable) => Dice.Pick(Slots(turntable), slot => slot.Int("Weight")).Goods();

    /// <summary>
    /// The subject is the round's id as RequestOrder wrote it: 3007 leads to row 3, even once that
    /// round is over.
    /// </summary>
    private Row? RowOf(Order order) => Offer.RowOf(Tables, Table, int.Parse(order.Subject));

    private IEnumerable<Row> Slots(Row turntable) => Tables.Where("TurntableItem", "TurntableID", turntable.Id);

    /// <summary>
    /// The order of the rows is the order of the spins: the first spin costs the first row.
    /// </summary>
    private List<Pair> Costs(Row turntable) => [.. Tables.Where("TurntableCost", "TurntableID", turntable.Id).Select(cost => cost.Goods())];

    /// <summary>
    /// Returns the count after adding, so 0 just reads it. With LimitType the count is the day's,
    /// under one key for all wheels; without it, each round has its own.
    /// </summary>
    private static int CountSpins(Player me, Offer turntable, int more) =>
        (int)(turntable.Row.Bool("LimitType") ? me.Today.Increase("Turn", more) : me.Private.Object("Turn").Increase($"{turntable.Id}", more));
}
