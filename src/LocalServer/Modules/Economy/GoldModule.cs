namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The money tree. Gold and price of a shake follow the client's formulas; only the multiplier is drawn.</summary>
internal sealed class GoldModule : Module
{
    public JsonArray GetMoneyTreeInfo(Player me) => [Tree(me).Int("FreeCount"), Tree(me).Int("PayCount"), Now, Tree(me).Array("Log").Copy()];

    [Needs("MoneyTree")]
    public JsonArray Shake_Free(Player me, int count) => Shake(me, count, "Free");

    [Needs("MoneyTree")]
    public JsonArray Shake_Pay(Player me, int count)
    {
        var reply = Shake(me, count, "Pay");
        reply.Add(0);
        reply.Add(0);
        reply.Add(me.Amount(ItemType.Gem));
        return reply;
    }

    private JsonArray Shake(Player me, int count, string kind)
    {
        var tree = Tree(me);
        Check.That(count > 0);
        Check.That(count <= me.VipRow.Int($"MoneyTreeCount_{kind}") - tree.Int($"{kind}Count"), "今日次数已用完");
        Receipt receipt = new(me);
        JsonArray entries = [];
        for (var i = 0; i < count; i++)
        {
            var paid = tree.Int("PayCount");
            if (kind == "Pay") receipt.Take(ItemType.Gem, Price(paid));
            var gold = Term("a") + Term("b") * me.Level + paid * (Term("c") + Term("d") * me.Level);
            var multiplier = Dice.Pick(Misc.Ints("MoneyTree.Crit").Zip(Misc.Ints("MoneyTree.CritWeight")), crit => crit.Second).First;
            receipt.Give(ItemType.Gold, gold * multiplier);
            tree.Increase("AccumulatedGold", gold * multiplier);
            tree.Increase($"{kind}Count", 1);
            entries.Add(new JsonArray(Now, gold, multiplier));
            tree.Array("Log").Add(entries[^1]!.Copy());
        }
        return [entries, .. me.Settled("Gold"), tree.Int("AccumulatedGold"), tree.Int($"{kind}Count")];
    }

    private int Price(int paid)
    {
        var step = (int)Math.Sqrt(paid);
        return Misc.Int("MoneyTree.Gem") * (step * (step + 1) / 2 + 1);
    }

    private int Term(string name) => Misc.Int("MoneyTree.Gold_" + name);

    private static JsonObject Tree(Player me) => me.Today.Object("MoneyTree");
}
