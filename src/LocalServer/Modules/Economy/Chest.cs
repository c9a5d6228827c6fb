namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Slots in which a chest waits until it opens. Keys shorten the wait.</summary>
internal sealed class Chest : Module
{
    private sealed record Waiting(int Chest, long Start);

    private sealed class ChestSlots
    {
        public Dictionary<int, Waiting> Filled { get; set; } = [];
    }

    public JsonArray Refresh(Player me, int slot) =>
        [me.Part<ChestSlots>().Filled.GetValueOrDefault(slot) is var (chest, start) ? new JsonObject { ["ChestID"] = chest, ["StartTime"] = start } : []];

    [Needs("Chest")]
    public JsonArray PutIn(Player me, int slot, int chest)
    {
        var (field, item) = (Tables.Get("ChestField", slot), Tables.Get("Chest", chest).Int("ItemID"));
        Check.That(Meets(me, field, 1) || Meets(me, field, 2), field.Text("Description"));
        Check.That(me.Part<ChestSlots>().Filled.TryAdd(slot, new Waiting(chest, Now)), "该位置已有宝箱！");
        new Receipt(me).Take(item, 1);
        return [me.Amount(item), Now];
    }

    public JsonArray Open(Player me, int slot)
    {
        var (chest, left) = TakeOut(me, slot);
        Check.That(left == 0, "宝箱尚未解锁！");
        return [.. Unpack(me, chest)];
    }

    public JsonArray OpenNow(Player me, int slot)
    {
        var (chest, left) = TakeOut(me, slot);
        return UnpackEarly(me, chest, left);
    }

    /// <summary>Gives what is in a row of "Chest": the lines, the new amounts, and all that waits outside the bags.</summary>
    internal JsonNode[] Unpack(Player me, Row chest)
    {
        var found = Dice.Some(Tables.Where("ChestItem", "ChestID", chest.Id), chest.Int("Draws"));
        var receipt = new Receipt(me, Overflow.Cache).Give(found.Select(row => row.Goods()));
        return [receipt.Lines, receipt.Amounts(), me.Cache.Copy()];
    }

    /// <summary>The same before its time, at a price that falls with the wait. What is left of the currency comes first.</summary>
    internal JsonArray UnpackEarly(Player me, Row chest, long left)
    {
        new Receipt(me).Take(chest.Int("CurrencyID"), (int)MathF.Ceiling(left / chest.Float("UnlockTime") * chest.Float("Cost")));
        return [me.Balance(chest.Int("CurrencyID")), .. Unpack(me, chest)];
    }

    private (Row Chest, long Left) TakeOut(Player me, int slot)
    {
        Check.That(me.Part<ChestSlots>().Filled.Remove(slot, out var waiting), "该位置没有宝箱！");
        var chest = Tables.Get("Chest", waiting.Chest);
        return (chest, Math.Max(0, waiting.Start + chest.Int("UnlockTime") - Now));
    }

    private static bool Meets(Player me, Row field, int n) =>
        field.Text($"RequireType_{n}") is var kind && kind == "" || me.Progress(kind, field.Text($"RequireParam_{n}")) >= field.Int($"RequireGoal_{n}");
}
