namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Wearing single pieces.</summary>
internal sealed partial class Hero
{
    public void SetEquip(Player me, int hero, int kind, int number) => OnekeyEquip(me, hero, [new Pair(kind, number)]);

    /// <summary>Takes a piece from one hero for another. What that one wore goes into the bag.</summary>
    public void RobEquip(Player me, int hero, int wearer, int place)
    {
        var piece = Worn(me, wearer, place);
        Check.That(hero != wearer, "英雄已穿戴该装备！");
        var taker = me.Hero(hero);
        Check.That(piece.Int("HeroLevel", 1) <= taker.Int("Level"), "英雄等级不足！");
        var places = taker.Array("Equip");
        if (places[place] is JsonObject { Count: > 0 } old)
        {
            me.CheckEquipRoom(1);
            me.Store(old);
        }
        places[place] = piece.DeepClone();
        me.Hero(wearer).Array("Equip")[place] = new JsonObject();
    }

    /// <returns>The piece's number in the bag, its holes, and the gems that came out.</returns>
    public JsonArray UnsetEquip(Player me, int hero, int place, bool withoutGems)
    {
        var gems = Player.Gems(Worn(me, hero, place));
        var reply = OnekeyUnEquip(me, hero, [place], withoutGems ? [place] : []);
        return [reply[0]![0]!.DeepClone(), gems.DeepClone(), reply[2]!.DeepClone()];
    }

    private JsonObject Worn(Player me, int hero, int place) =>
        place is >= 0 and < Places && me.Hero(hero).Array("Equip")[place] is JsonObject { Count: > 0 } piece ? piece : throw new Refusal("装备不存在！");
}
