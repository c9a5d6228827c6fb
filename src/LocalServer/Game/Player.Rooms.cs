namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>Bags hold so many stacks of one class of items. What finds no room waits in the cache.</summary>
internal sealed partial class Player
{
    private const int Equipment = 5;

    /// <summary>[item, amount] of what found no room.</summary>
    public JsonArray Cache => State.Object("CacheData").Object("BagCache").Array("Items");

    private static int Rooms(Row item, int amount) => (amount + Math.Max(1, item.Int("MaxAmount")) - 1) / Math.Max(1, item.Int("MaxAmount"));

    public JsonObject RoomsOf(Row bag) => State.Object("BagRoom").Object(bag.Text("ID"));

    public int UsedRooms(Row bag) => bag.Int("ItemClass") == Equipment
        ? State.Object("Equip").Sum(kind => kind.Value!.AsObject().Count)
        : State.Object("Bag").Select(s => Tables.Find("Item", int.Parse(s.Key)))
            .Where(i => i?.Int("ItemClass") == bag.Int("ItemClass")).Sum(i => Rooms(i!, Amount(i!.Int("ID"))));

    private int FreeRooms(Row bag) => bag.Int("BaseRoom") + RoomsOf(bag).Int("ExtendRoom") - UsedRooms(bag);

    private Row? BagOf(int itemClass) => Tables.Find("Bag", "ItemClass", itemClass);

    /// <summary>Whether so many more of an item find room.</summary>
    public bool HasRoom(Row item, int amount) => HasRoom([new Pair(item.Id, amount)]);

    /// <summary>Whether all of these find room together.</summary>
    public bool HasRoom(IEnumerable<Pair> goods) =>
        goods.GroupBy(line => Tables.Find("Item", line.Id)).Where(same => same.Key is not null).GroupBy(same => BagOf(same.Key!.Int("ItemClass")))
            .All(bag => bag.Key is null || bag.Sum(same => MoreRooms(same.Key!, same.Sum(line => line.Amount))) <= Math.Max(0, FreeRooms(bag.Key)));

    private int MoreRooms(Row item, int amount) => Rooms(item, Amount(item.Id) + amount) - Rooms(item, Amount(item.Id));

    public bool HasEquipRoom(int pieces) => BagOf(Equipment) is not { } bag || FreeRooms(bag) >= pieces;

    /// <summary>Refuses more pieces of equipment than find room.</summary>
    public void CheckEquipRoom(int pieces) => Check.That(HasEquipRoom(pieces), "装备背包空间不足！");

    private void CountRooms()
    {
        foreach (var bag in Tables["Bag"])
        {
            var rooms = RoomsOf(bag);
            rooms["ExtendRoom"] = rooms.Int("ExtendRoom");
            rooms["UseRoom"] = UsedRooms(bag);
        }
    }
}
