/*
 * Loads the item table into a dictionary by ID and answers lookups from it by ID, type, class or
 * handbook page. InitData reads the grades first, then builds each item as the subclass its type
 * calls for, and last links items to the boxes and functions that give them. While the module is
 * loaded, it also listens for the server's Item.ChangeAmount message and passes the new amount to
 * the item concerned. ResetData empties both tables and stops listening, so that InitData can run
 * again.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The catalogue of items.</summary>
public class ModItem : ClientModule
{
    private readonly Dictionary<int, ItemData> itemList = [];

    public SortedDictionary<int, ItemGradeData> Grades { get; } = [];

    /// <summary>All items in the order of the table.</summary>
    public IReadOnlyCollection<ItemData> Items => itemList.Values;

    public override void InitData(DbAccess db)
    {
        // Items take their frames from the grades.
        db.Read("ItemGrade", "Grade", Grades, row => new(row));
        // The row's ItemType picks the class to build, so the type must be read before the item
        // exists.
        db.Read("Item", "ID", itemList, row => CreateItemData((ItemType)(int)row.GetValue("ItemType"), row));
        Client.DataPack.RegisterRPC("Item.ChangeAmount", OnChangeAmount);
        // Needs the full item table, since both ends of the link are looked up by ID. The box is
        // noted on the item that lies in it, not the other way round. A row is skipped when either
        // ID is unknown.
        foreach (var row in db.Rows("RewardBox"))
            if (Item((int)row.GetValue("ID")) is { } box) Item((int)row.GetValue("ItemID"))?.GetWayInfo.DroppedRewardBoxs.AddOnce(box);
        foreach (var row in db.Rows("ItemSource")) Item((int)row.GetValue("ItemID"))?.GetWayInfo.GivingFuncs.AddOnce((string)row.GetValue("FuncName"));
    }

    /// <summary>
    /// Undoes InitData, including the message handler that it registered.
    /// </summary>
    public override void ResetData()
    {
        Grades.Clear();
        itemList.Clear();
        Client.DataPack.RemoveRPC("Item.ChangeAmount");
    }

    /// <summary>The item of a number, or null.</summary>
    public ItemData? Item(int id) => itemList.GetValueOrDefault(id);

    /// <summary>The first item of a type: the one item of a currency.</summary>
    public ItemData? FindItemByType(ItemType itemType)
    {
        foreach (var item in itemList.Values)
            if (item.ItemType == itemType) return item;
        return null;
    }

    public List<ItemData> GetItems(ItemType itemType) => [.. itemList.Values.Where(item => item.ItemType == itemType)];

    /// <summary>
    /// ItemClass.All lets every item through; any other class must match exactly.
    /// </summary>
    public List<ItemData> GetItems(ItemClass itemClass) =>
        [.. itemList.Values.Where(item => itemClass == ItemClass.All || item.ItemClass == itemClass)];

    /// <summary>A page of the handbook, lower grades first.</summary>
    public List<ItemData> GetItemsInBook(EquipmentType itemClass) =>
        [.. itemList.Values.Where(item => item.InBook && (itemClass == EquipmentType.All || item.KindInBook == itemClass)).OrderBy(item => item.Grade)];

    /// <summary>
    /// A type with behaviour of its own needs a case here; without one its items become plain
    /// ItemData and the subclass is never used.
    /// </summary>
    public static ItemData CreateItemData(ItemType itemType, DbReader reader) => itemType switch
    {
        ItemType.RewardGold => new RewardGold(reader),
        ItemType.RewardHonour => new RewardHonour(reader),
        ItemType.RewardVIPCard => new RewardVIPCard(reader),
        ItemType.RewardPlayerExp => new RewardPlayerExp(reader),
        ItemType.RewardHero => new RewardHero(reader),
        ItemType.RewardEquip => new RewardEquip(reader),
        ItemType.RewardStamina => new RewardStamina(reader),
        ItemType.RewardMonthCard => new RewardMonthCard(reader),
        ItemType.RewardExtremeCard => new RewardExtremeCard(reader),
        ItemType.RewardVIPLevel => new RewardVIPLevel(reader),
        ItemType.RewardVIPExp => new RewardVIPExp(reader),
        ItemType.RewardGuildExp => new RewardGuildExp(reader),
        ItemType.RewardStaminaCard => new RewardStaminaCard(reader),
        ItemType.RewardArtifact => new RewardArtifact(reader),
        ItemType.ExpPotion => new ExpPotion(reader),
        ItemType.StaminaPotion => new StaminaPotion(reader),
        ItemType.SkillPotion => new SkillPotion(reader),
        ItemType.RewardBox => new RewardBox(reader),
        ItemType.AgentiaItem => new AgentiaItem(reader),
        ItemType.BossBuff => new BossBuff(reader),
        ItemType.SilkBag => new SilkBag(reader),
        ItemType.RewardEquipBox => new RewardEquipBox(reader),
        ItemType.DefinedRewardEquipBox => new DefinedRewardEquipBox(reader),
        ItemType.RechargeCard => new RechargeCard(reader),
        ItemType.SoulStone => new SoulStone(reader),
        _ => new ItemData(reader),
    };

    /// <param name="args">[id, new amount, a number for the listeners]; of gold [value, start of its growth] in the amount's place.</param>
    private void OnChangeAmount(JArray args)
    {
        int id = args[0].AsInt();
        if (Item(id) is { } item)
        {
            // Gold carries a pair where other items carry a number, so it is flattened into the
            // entry that Sync reads: [7, [500, 90], 2] becomes [7, 500, 90]. The empty list stands
            // for no reward lines.
            if (item.ItemType == ItemType.RewardGold) item.Sync([id, args[1][0], args[1][1]], []);
            else item.SetAmount(args[1].AsInt(), null);
        }
        // Sent after the amount was handed over, and also for an ID that the catalogue lacks, so
        // listeners must cope with an unknown item.
        Client.EventMgr.SendEvent(EventEnum.Item_RPCChangeAmount, id, args[2].AsInt());
    }
}
