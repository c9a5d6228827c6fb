namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The catalogue of items.</summary>
public class ModItem : ClientModule
{
    private readonly Dictionary<int, ItemData> itemList = [];

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("Item");
        while (row.Read())
        {
            int id = (int)row.GetValue("ID");
            itemList.Add(id, new ItemData { ID = id, Name = row.OptValue("Name", ""), ItemType = (ItemType)(int)row.GetValue("ItemType") });
        }
    }

    public override void ResetData() => itemList.Clear();

    public ItemData? Item(int id) => itemList.GetValueOrDefault(id);
}
