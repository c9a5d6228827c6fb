/*
 * Loads the kinds of chests, their possible contents and the slots, and finds chests and slots by
 * ID. InitData fills the collections, InitInfo then switches on the slots' unlock conditions, and
 * ResetData empties it all. The module's mark hangs under the main one and gathers the marks of
 * the slots.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The kinds of chests, and the slots in which they wait until they open.</summary>
public class ModChest : ClientModule
{
    private readonly List<ChestItemData> chestItemList = [];

    public NotifyMark NotifyMark { get; } = new();
    public Dictionary<int, ChestData> ChestDic { get; } = [];
    public Dictionary<int, ChestFieldInfo> ChestFieldDic { get; } = [];

    /// <summary>The player owns a chest of any kind.</summary>
    public bool IsChestNotify => ChestDic.Values.Any(chest => chest.Item.NowAmount > 0);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Chest");

    public override void InitData(DbAccess db)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        db.Read("Chest", "ID", ChestDic, row => new(row));
        db.Read("ChestField", "ID", ChestFieldDic, row => new(new ChestFieldData(row)));
        chestItemList.AddRange(db.Rows("ChestItem", row => new ChestItemData(row)));
    }

    public override void InitInfo(JObject json)
    {
        // The checkers come into being with the slots, so this has an effect only after InitData.
        foreach (var field in ChestFieldDic.Values) field.Data.Checker.Enabled = true;
    }

    public override void ResetData()
    {
        NotifyMark.Reset();
        ChestDic.Clear();
        ChestFieldDic.Clear();
        // InitData appends to this list, so contents left here would be doubled by the next load.
        chestItemList.Clear();
    }

    public ChestFieldInfo? Item(int fieldID) => ChestFieldDic.GetValueOrDefault(fieldID);
    public ChestData? GetChest(int chestId) => ChestDic.GetValueOrDefault(chestId);
    public BagItemInfo? GetChestInBag(ChestData? chest) => chest is null ? null : Client.Bag.AcquireItemInfo(chest.Item.ID);
    public IEnumerable<ChestItemData> GetChestItemEnumrator() => chestItemList;

    public void RefreshAllChests(Action<bool>? onDone = null)
    {
        foreach (var field in ChestFieldDic.Values) field.Refresh(null);
        // The caller's callback is handed over once, after the requests of all slots, and not to
        // each of them.
        Client.DataPack.AddCallBack(onDone);
    }
}
