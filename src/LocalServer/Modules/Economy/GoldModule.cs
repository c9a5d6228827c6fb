/*
 * Lets a player shake a money tree for gold, a limited number of times. Shake_Free and Shake_Pay
 * share Shake and differ in the counter they raise and the limit from the VIP row. Counters, total
 * and log are kept in the player's "MoneyTree" object for today.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The money tree. Gold and price of a shake follow the client's formulas; only the multiplier is drawn.</summary>
internal sealed class GoldModule : Module
{
    public JsonArray GetMoneyTreeInfo(Player me) => [Tree(me).Int("FreeCount"), Tree(me).Int("PayCount"), Now, Tree(me).Array("Log").Copy()];

    [Needs("MoneyTree")]
    public JsonArray Shake_Free(Player me, int count) => Shake(me, count, "FreeCount", me.VipRow.Int("MoneyTreeCount_Free"));

    [Needs("MoneyTree")]
    public JsonArray Shake_Pay(Player me, int count)
    {
        var reply = Shake(me, count, "PayCount", me.VipRow.Int("MoneyTreeCount_Pay"));
        reply.Add(0);
        reply.Add(0);
        reply.Add(me.Amount(ItemType.Gem));
        return reply;
    }

    private JsonArray Shake(Player me, int count, string counter, int limit)
    {
        var tree = Tree(me);
        Check.That(count > 0);
        // Subtracting from the limit keeps a huge count from overflowing, as adding it to the
        // counter could.
        Check.That(count <= limit - tree.Int(counter), "今日次数已用完");
        Receipt receipt = new(me);
        JsonArray entries = [];
        for (int i = 0; i < count; i++)
        {
            // Read again for each shake, because paid shakes raise it within the loop and so
            // change the next price and yield. Free shakes use it for their gold but leave it as
            // it is.
            var paid = tree.Int("PayCount");
            if (counter == "PayCount") receipt.Take(ItemType.Gem, Price(paid));
            var gold = Misc.Int("MoneyTree.Gold_a") + Misc.Int("MoneyTree.Gold_b") * me.Level
                + paid * (Misc.Int("MoneyTree.Gold_c") + Misc.Int("MoneyTree.Gold_d") * me.Level);
            // Pairs each multiplier with its weight, draws by the weight and keeps the multiplier.
            var multiplier = Dice.Pick(Misc.Ints("MoneyTree.Crit").Zip(Misc.Ints("MoneyTree.CritWeight")), crit => crit.Second).First;
            receipt.Give(ItemType.Gold, gold * multiplier);
            tree.Increase("AccumulatedGold", gold * multiplier);
            tree.Increase(counter, 1);
            entries.Add(new JsonArray(Now, gold, multiplier));
            // The log needs its own copy, since a JSON node can have only one parent.
            tree.Array("Log").Add(entries[^1]!.Copy());
        }
        return [entries, .. me.Settled("Gold"), tree.Int("AccumulatedGold"), tree.Int(counter)];
    }

    /// <summary>
    /// The price rises at each square number of paid shakes. As a multiple of "MoneyTree.Gem" it is
    /// 1 for the first shake, 2 after 1 to 3 paid ones, 4 after 4 to 8, and 7 after 9 to 15.
    /// </summary>
    private int Price(int paid)
    {
        var step = (int)Math.Sqrt(paid);
        return Misc.Int("MoneyTree.Gem") * (step * (step + 1) / 2 + 1);
    }

    private static JsonObject Tree(Player me) => me.Today.Object("MoneyTree");
}
