namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>What the player owns: one stack for each item, currencies included, and how full his bags are.</summary>
public partial class ModBag : ClientModule
{
    private readonly Dictionary<int, BagItemInfo> itemList = [];
    private readonly SortedDictionary<ItemClass, BagData> itemBags = [];
    private readonly SortedDictionary<int, BagInfo> bagList = [];
    private int nextItemIndex;

    /// <summary>Something new lies in a bag; each class has a mark below it.</summary>
    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark NewMaterialItemNotify { get; } = new();
    public NotifyMark NewConsumableItemNotify { get; } = new();
    public NotifyMark NewEquipNotify { get; } = new();
    private NotifyMark[] NewsMarks => [NewMaterialItemNotify, NewConsumableItemNotify, NewEquipNotify];

    public List<BagData> BagDatas { get; } = [];

    /// <summary>What was last asked for by <see cref="GetGridItems"/>.</summary>
    public ItemClass currentItemClass { get; private set; }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Bag");

    public override void InitData(DbAccess db)
    {
        BagDatas.Clear();
        foreach (var reader in db.Rows("Bag"))
        {
            var bag = new BagData(reader);
            BagDatas.Add(bag);
            itemBags.Add(bag.ItemClass, bag);
        }
        foreach (var mark in NewsMarks) mark.SetParentNotify(NotifyMark);
    }

    public override void ResetData()
    {
        BagDatas.Clear();
        itemBags.Clear();
        bagList.Clear();
        foreach (var mark in NewsMarks.Append(NotifyMark)) mark.Reset();
    }

    public override void InitInfo(JObject json)
    {
        foreach (var record in json["Bag"].OptObject())
        {
            if (record["Amount"].OptInt() < 1) continue;
            var stack = new BagItemInfo(record.AsObject());
            if (stack.Data is null) continue;
            // Whoever keeps hold of a currency may have asked for its stack already.
            if (Item(stack.Data.ID) is { } known) known.SetAmount(stack.Amount, null);
            else itemList.Add(stack.Data.ID, stack);
        }
        // After the stacks, since the server has counted their rooms.
        var rooms = json["BagRoom"].OptObject();
        foreach (var bag in itemBags.Values)
        {
            var info = new BagInfo(0, 0, bag);
            info.SetInfo(rooms[$"{bag.BagID}"].OptObject());
            bagList[bag.BagID] = info;
        }
        if (json["CacheData"].Get("BagCache.Items").GetArray() is { } cache) ApplyBagCache(cache);
        GetLocalReadInfo();
        isReadInfoKnown = true;
        ShowNews();
    }

    public override void ResetInfo()
    {
        itemList.Clear();
        cacheList.Clear();
        foreach (var marks in (Dictionary<string, bool>[])[EquipReadList, MatReadList, ConsumableReadList]) marks.Clear();
        isReadInfoKnown = false;
        foreach (var mark in NewsMarks) mark.CleanSub();
        nextItemIndex = 0;
    }

    public int NextItemIndex() => nextItemIndex++;

    /// <summary>The stack of an item, or null.</summary>
    public BagItemInfo? Item(int itemID) => itemList.GetValueOrDefault(itemID);

    /// <summary>The stack of an item, an empty one when there was none; null for an item that the catalogue lacks.</summary>
    public BagItemInfo? AcquireItemInfo(int itemID)
    {
        if (Item(itemID) is { } known) return known;
        if (Client.Item.Item(itemID) is not { } data) return null;
        return itemList[itemID] = new BagItemInfo(data, 0, NextItemIndex());
    }

    public void AddItem(int itemID, int amount) => AcquireItemInfo(itemID)?.ChangeAmount(amount);

    public void RemoveItem(int itemID) => itemList.Remove(itemID);

    /// <summary>The first stack of a type.</summary>
    public BagItemInfo? FindItemByType(ItemType itemType)
    {
        foreach (var stack in itemList.Values)
            if (stack.Data!.ItemType == itemType) return stack;
        return null;
    }

    public bool CheckCashTicket(int amount) => FindItemByType(ItemType.CashTicket) is { } tickets && tickets.Amount >= amount;
    public bool CheckRechargeCard() => FindItemByType(ItemType.RechargeCard) is not null;

    public bool HasVisableItem => itemList.Values.Any(IsListed);

    private static bool IsListed(BagItemInfo stack) => stack.Data!.InBag && stack.Amount > 0;

    /// <summary>What a bag lists: higher grades first, and of one grade what came last.</summary>
    public List<BagItemInfo> GetItems(ItemClass c) =>
        [.. itemList.Values.Where(stack => IsListed(stack) && (c == ItemClass.All || stack.Data!.ItemClass == c))
            .OrderByDescending(stack => stack.Data!.ItemClass).ThenByDescending(stack => stack.Data!.Grade).ThenByDescending(stack => stack.Index)];

    public List<BagItemInfo> GetItems(ItemType t) =>
        [.. itemList.Values.Where(stack => IsListed(stack) && stack.Data!.ItemType == t).OrderByDescending(stack => stack.Index)];

    /// <summary>The same room by room.</summary>
    public List<GridBagItemInfo> GetGridItems(ItemClass c)
    {
        currentItemClass = c;
        List<GridBagItemInfo> grids = [];
        foreach (var stack in GetItems(c))
            for (int k = 0, rooms = stack.Data!.GetRooms(stack.Amount); k < rooms; k++) grids.Add(new GridBagItemInfo(stack, grids.Count, k));
        return grids;
    }

    public List<BagItemInfo> GetCanGiveItems() => [.. itemList.Values.Where(stack => stack.Data is { CanGive: true, InBag: true })];

    public IEnumerator<BagItemInfo> GetEnumerator() => itemList.Values.GetEnumerator();

    public int GetBagIDByType(ItemClass c) => itemBags.TryGetValue(c, out var bag) ? bag.BagID : -1;
    public ItemClass GetBagTypeByID(int id) => GetBagDataByID(id)?.ItemClass ?? ItemClass.Other;
    public BagData? GetBagDataByID(int id) => BagDatas.Find(bag => bag.BagID == id);
    public BagInfo? GetBagInfoByID(int id) => bagList.GetValueOrDefault(id);
    public BagInfo? GetBagInfoByType(ItemClass c) => GetBagInfoByID(GetBagIDByType(c));
    public List<BagInfo> GetBagList() => [.. bagList.Values];
    public BagInfo? GetNotifyByName(string name) => bagList.Values.FirstOrDefault(bag => bag.Data.Name == name);

    public NotifyMark? GetNotify(BagInfo bagInfo) => bagInfo.Data.ItemClass switch
    {
        ItemClass.Material => NewMaterialItemNotify,
        ItemClass.Consumable => NewConsumableItemNotify,
        ItemClass.Equipment => NewEquipNotify,
        _ => null,
    };

    /// <summary>Takes in the rewards of a reply and gives their lines, to be shown.</summary>
    /// <param name="lines">[item, amount] of what was given.</param>
    /// <param name="amounts">What the player has of each now.</param>
    public List<RewardItemInfo> TakeIn(JToken lines, JToken amounts)
    {
        var rewards = RewardItemInfo.ListOf(lines);
        ApplyItemAmount(amounts.GetArray(), rewards);
        return rewards;
    }

    /// <summary>The same when the reply only has the new amounts: each item of which there is more has a line.</summary>
    public List<RewardItemInfo> TakeIn(JArray amounts)
    {
        var items = amounts.Select(entry => Client.Item.Item(entry[0].AsInt())).OfType<ItemData>().Distinct();
        var before = items.ToDictionary(item => item, item => item.NowAmount);
        ApplyItemAmount(amounts);
        return [.. before.Where(held => held.Key.NowAmount > held.Value).Select(held => new RewardItemInfo(held.Key, held.Key.NowAmount - held.Value))];
    }

    /// <summary>Applies the new amounts that a reply brings. Each item reads its own entry.</summary>
    /// <param name="itemList">The reply's reward lines; a hero that the player had already changes his.</param>
    public void ApplyItemAmount(JArray? itemArr, List<RewardItemInfo>? itemList = null)
    {
        if (itemArr is null) return;
        itemList ??= [];
        // However much experience there is among it, the player rises once.
        Client.Me.BeforeAddExp();
        try
        {
            foreach (var entry in itemArr) Client.Item.Item(entry[0].AsInt())?.Sync(entry.AsArray(), itemList);
        }
        finally
        {
            Client.Me.AfterAddExp();
        }
    }

    /// <param name="itemArr">[bag, rooms bought, rooms used] of each bag that changed.</param>
    public void ApplyBagInfo(JArray? itemArr)
    {
        foreach (var entry in itemArr ?? []) GetBagInfoByID(entry[0].AsInt())?.SetInfo(entry.AsArray());
    }
}
