/*
 * Loads the altars and what they can give, and keeps them for lookup by ID or in display order.
 * InitData fills both collections and ResetData empties them, which must come before another load
 * because the item rows are appended. Each AltarInfo hangs its own mark under the one held here,
 * which reports to the main mark.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The altars at which heroes and treasures are summoned.</summary>
public class ModAltar : ClientModule
{
    private readonly Dictionary<int, AltarInfo> altarList = [];
    private readonly List<AltarItemData> altarItemList = [];

    /// <summary>A free call waits.</summary>
    public NotifyMark NotifyMark { get; } = new();

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Altar");

    public override void InitData(DbAccess db)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        db.Read("Altar", "ID", altarList, row => new(new AltarData(row)));
        // Has to follow the altars, since each item row looks up its altar through Item while it
        // is built.
        altarItemList.AddRange(db.Rows("AltarItem", row => new AltarItemData(row)));
    }

    public override void ResetData()
    {
        NotifyMark.Reset();
        altarList.Clear();
        altarItemList.Clear();
    }

    public AltarInfo? Item(int altarID) => altarList.GetValueOrDefault(altarID);
    public List<AltarInfo> GetAllAltars() => [.. altarList.Values.OrderBy(altar => altar.Data.Index)];
    public IEnumerable<AltarItemData> GetAltarItemEnumrator() => altarItemList;

    public void RefreshAllAltars(Action<bool>? onDone = null)
    {
        foreach (var altar in altarList.Values) altar.GetFreeState(null);
        // The altars get no callback of their own; onDone is added once, after all their requests.
        Client.DataPack.AddCallBack(onDone);
    }
}
