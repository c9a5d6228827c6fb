namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Whether things fit into the bags, more rooms, and what waits outside because it didn't fit.</summary>
public partial class ModBag
{
    /// <summary>After any of these a bag may be fuller or emptier than before.</summary>
    public static readonly EventEnum[] RoomEvents =
    [
        EventEnum.Item_AmountChange, EventEnum.Bag_ExtendBags, EventEnum.Hero_WearEquipment, EventEnum.Hero_UnWearEquipment,
        EventEnum.Hero_OnekeyWearEquipment, EventEnum.Hero_OnekeyUnWearEquipment, EventEnum.Equip_BuildEquip, EventEnum.Equip_DefuseEquip,
    ];

    private readonly List<ItemAmount> cacheList = [];

    /// <summary>What didn't fit. The server keeps it until the player makes room or lets it go.</summary>
    public List<ItemAmount> GetCache() => cacheList;

    /// <summary>The rooms that more of an item would take; null when it needs none.</summary>
    public BagRoom? CalculateRoom(ItemAmount item)
    {
        if (item.Data is not { } data || GetBagInfoByType(data.ItemClass) is not { } bag) return null;
        int owned = Item(data.ID)?.Amount ?? 0, need = data.GetRooms(owned + item.Amount) - data.GetRooms(owned);
        return need > 0 ? new BagRoom(bag.Data.BagID, need) : null;
    }

    /// <summary>The rooms that all of it takes, bag by bag, as far as each can still grow: the free ones must do for the rest.</summary>
    public List<BagRoom> CalculateRooms(List<ItemAmount> list)
    {
        List<BagRoom> rooms = [];
        foreach (var item in list)
        {
            if (CalculateRoom(item) is not { } need) continue;
            if (rooms.Find(room => room.ID == need.ID) is { } known) known.Room += need.Room;
            else rooms.Add(need);
        }
        foreach (var room in rooms)
            if (GetBagInfoByID(room.ID) is { } bag) room.Room = Math.Min(room.Room, bag.Data.MaxRoom - bag.AllRoom);
        rooms.RemoveAll(room => room.Room <= 0);
        return rooms;
    }

    public bool IsBagRoomEnough(ItemAmount item) => CalculateRoom(item) is not { } need || GetBagInfoByID(need.ID)!.RemainRoom >= need.Room;

    public bool IsBagRoomsEnough(IEnumerable<ItemAmount>? rewards)
    {
        bool isEnough = true;
        CheckBagRooms(rewards, (fits, _, _, _) => isEnough = fits);
        return isEnough;
    }

    /// <summary>Whether everything fits at once.</summary>
    /// <param name="onDone">Called at once: whether it fits, and the rooms lacking for equipment, consumables and materials.</param>
    public void CheckBagRooms(IEnumerable<ItemAmount>? rewards, Action<bool, int, int, int>? onDone)
    {
        Dictionary<ItemClass, int> needs = [];
        foreach (var same in (rewards ?? []).Where(item => item.Data is not null).GroupBy(item => item.Data!))
        {
            int owned = same.Key.NowAmount;
            needs[same.Key.ItemClass] = needs.GetValueOrDefault(same.Key.ItemClass)
                + same.Key.GetRooms(owned + same.Sum(item => item.Amount)) - same.Key.GetRooms(owned);
        }
        int equips = Lacks(ItemClass.Equipment), consumables = Lacks(ItemClass.Consumable), materials = Lacks(ItemClass.Material);
        if (equips > 0 || consumables > 0 || materials > 0) onDone?.Invoke(false, equips, consumables, materials);
        else onDone?.Invoke(true, 0, 0, 0);

        int Lacks(ItemClass c) => needs.GetValueOrDefault(c) - (GetBagInfoByType(c)?.RemainRoom ?? 0);
    }

    /// <summary>What rooms cost in gems.</summary>
    public long CalculateExtend(List<BagRoom> bags, bool isGem = true) =>
        bags.Sum(room => GetBagInfoByID(room.ID)?.GetExtendCost(room.Room, ItemType.Gem) ?? 0);

    /// <param name="CurrencyID">The item that pays.</param>
    public void ExtendBags(List<BagRoom> bags, int CurrencyID, Action<bool>? OnDone)
    {
        var wanted = RoomList(bags);
        Extend(bags, CurrencyID, OnDone, [wanted, CurrencyID]);
    }

    internal void Extend(List<BagRoom> bags, int currencyID, Action<bool>? onDone, object?[] eventArgs) =>
        Client.DataPack.Request("Bag", "ExtendBags", [RoomList(bags), currencyID], reply =>
    {
        ApplyItemAmount(reply[0].GetArray());
        ApplyBagInfo(reply[1].GetArray());
        Client.EventMgr.SendEvent(EventEnum.Bag_ExtendBags, eventArgs);
    }, onDone);

    private static JArray RoomList(List<BagRoom> bags) => JArray.From(bags, room => new JArray { room.ID, room.Room });

    /// <summary>Replaces the list of what didn't fit.</summary>
    public void ApplyBagCache(JArray? itemArr)
    {
        cacheList.Clear();
        foreach (var entry in itemArr ?? []) cacheList.Add(new ItemAmount(entry.AsArray()));
    }

    /// <summary>Buys rooms and takes things from the cache into them.</summary>
    /// <param name="OnDone">Gets what the player received.</param>
    public void ExtendBagsAndGetCache(List<BagRoom> bags, int CurrencyID, List<ItemAmount> addItems, Action<bool, List<RewardItemInfo>?>? OnDone) =>
        ExtendBags(bags, CurrencyID, isExtended =>
        {
            if (!isExtended)
            {
                OnDone?.Invoke(false, null);
                return;
            }
            Client.DataPack.RequestValue("Bag", "GetCacheItem", [JArray.From(addItems, item => item.ToArray())], reply =>
            {
                var lines = TakeIn(reply[0], reply[1]);
                ApplyBagCache(reply[2].GetArray());
                return lines;
            }, (success, lines) => OnDone?.Invoke(success, lines ?? []));
        });

    /// <summary>Lets everything in the cache go.</summary>
    public void AbandonCacheItem(Action<bool>? onDone) => Client.DataPack.Request("Bag", "AbandonCacheItem", null, _ => ApplyBagCache(null), onDone);

    /// <param name="onDone">Gets the gold that they brought.</param>
    public void SellItems(List<GridBagItemInfo> items, Action<bool, int>? onDone)
    {
        // The grids follow their stacks, so what they hold is noted before the sale.
        List<ItemAmount> sold = [.. items.Select(grid => new ItemAmount(grid.Data, grid.Amount))];
        Client.DataPack.RequestValue("Bag", "SellItems", [JArray.From(sold, item => item.ToArray())], reply =>
        {
            Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
            ApplyItemAmount(reply[3].GetArray());
            Client.EventMgr.SendEvent(EventEnum.Item_Sell, sold);
            return reply[2].AsInt();
        }, onDone);
    }
}
