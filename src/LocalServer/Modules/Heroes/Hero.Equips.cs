namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Pieces go between the bag and the heroes. In the bag each has a number among those of its kind.</summary>
internal sealed partial class Hero
{
    private const int Places = 6;

    /// <param name="pieces">[kind, number] of each piece that the hero puts on.</param>
    public void OnekeyEquip(Player me, int hero, Pair[] pieces)
    {
        var state = me.Hero(hero);
        foreach (var (kind, number) in pieces)
        {
            var found = me.Piece(kind, number, hero: 0);
            Check.That(found.Int("HeroLevel", 1) <= state.Int("Level"), "英雄等级不足！");
            var worn = state.Array("Equip");
            var place = PlaceOf(found);
            // The old piece is put away first, as the client does it; both number it alike.
            if (worn[place] is JsonObject { Count: > 0 } old)
                me.Store(old);
            worn[place] = found.DeepClone();
            found.Parent!.AsObject().Remove(number.ToString());
        }
    }

    /// <param name="withoutGems">The places whose gems go back into the bag.</param>
    public JsonArray OnekeyUnEquip(Player me, int hero, int[] places, int[] withoutGems)
    {
        var worn = me.Hero(hero).Array("Equip");
        me.CheckEquipRoom(places.Length);
        JsonArray numbers = [], holes = [];
        Receipt receipt = new(me);
        foreach (var place in Check.Distinct(withoutGems))
        {
            var gems = Worn(me, hero, place).Array("Gems");
            for (int i = 0; i < gems.Count; i++)
                if (gems[i].AsLong() is > 0 and var gem)
                {
                    receipt.Give((int)gem, 1);
                    gems[i] = 0;
                }
            holes.Add(gems.DeepClone());
        }
        foreach (var place in places)
        {
            numbers.Add(me.Store(Worn(me, hero, place)));
            worn[place] = new JsonObject();
        }
        return [numbers, holes, receipt.Amounts()];
    }

    private int PlaceOf(JsonObject piece) =>
        Tables.Find("EquipType", Tables.Find("Equip", piece.Int("ID"))?.Int("Type") ?? 0)?.Int("EqIndex") is >= 0 and < Places and var place
            ? place : throw new Refusal("装备不存在！");
}
