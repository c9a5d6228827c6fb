/*
 * Loads the altar names by ID and tells items which altars drop them. Items that the item module
 * does not find are skipped.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

public class ModAltar : ClientModule
{
    private readonly Dictionary<int, AltarData> altars = [];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Altar");

    public override void InitData(DbAccess db)
    {
        // Add throws on a repeated ID, so ResetData must empty the map before the table is read
        // again.
        var row = db.ReadFullTable("Altar");
        while (row.Read()) altars.Add((int)row.GetValue("ID"), new AltarData(row.OptValue("Name", "")));
        row = db.ReadFullTable("AltarItem");
        while (row.Read()) Client.Item.Item((int)row.GetValue("ItemID"))?.GetWayInfo.DroppedAltars.AddOnce((int)row.GetValue("AltarID"));
    }

    public override void ResetData() => altars.Clear();

    public AltarData? Item(int id) => altars.GetValueOrDefault(id);

    public void RefreshAllAltars(Action<bool>? onDone = null) => Client.DataPack.AddCallBack(onDone);
}

public record AltarData(string Name);
