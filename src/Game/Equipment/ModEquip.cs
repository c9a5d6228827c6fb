namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>The pieces that nobody wears. Each of them takes a room of the bag.</summary>
public partial class ModEquip : ClientModule
{
    private readonly Dictionary<int, SortedList<int, EquipInfo>> equipInfoList = [];

    /// <summary>The red dot of the workshop's entry.</summary>
    public NotifyMark notifyMark { get; } = new();

    /// <summary>What smelting has yielded and forging costs.</summary>
    public static int DefuseValue => Client.Item.FindItemByType(ItemType.DefuseValue)?.NowAmount ?? 0;

    /// <summary>The workshop as a whole, and what is done there.</summary>
    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Equip");
    public SystemFunc? GetIntensifyFunc() => Client.FuncMgr.GetFunc("Equip.Intensity");
    public SystemFunc? GetDefuseFunc() => Client.FuncMgr.GetFunc("Equip.Defuse");
    public SystemFunc? GetBuildFunc() => Client.FuncMgr.GetFunc("Equip.Build");
    public SystemFunc? GetInlayFunc() => Client.FuncMgr.GetFunc("Equip.Inlay");

    public override void InitInfo(JObject json)
    {
        foreach (var kind in equipList.Values) kind.NotifyEnable = true;
        foreach (var kind in json["Equip"].OptObject())
        {
            if (kind.OptObject() is not { Count: > 0 } pieces) continue;
            var id = int.Parse(kind.Name!, CultureInfo.InvariantCulture);
            if (!IsKnown(id)) continue;
            var list = PiecesOf(id);
            foreach (var piece in pieces)
            {
                var index = int.Parse(piece.Name!, CultureInfo.InvariantCulture);
                list[index] = new EquipInfo(piece.AsObject(), index);
                list[index].RecallMark();
            }
        }
    }

    /// <summary>A piece whose kind the tables have lost is left out: it must not keep its owner from playing.</summary>
    internal bool IsKnown(int kind)
    {
        if (Item(kind) is not null) return true;
        Engine.Log.Error($"Can not find equipment with ID: {kind}");
        return false;
    }

    public override void ResetInfo()
    {
        foreach (var kind in equipList.Values) kind.NotifyEnable = false;
        equipInfoList.Clear();
    }

    private SortedList<int, EquipInfo> PiecesOf(int id) => equipInfoList.Opt(id);

    public List<EquipInfo> GetInfo() => [.. equipInfoList.Values.SelectMany(pieces => pieces.Values)];
    public List<EquipInfo> GetInfo(int id) => [.. equipInfoList.GetValueOrDefault(id)?.Values ?? []];
    public EquipInfo? GetInfo(int id, int index) => equipInfoList.GetValueOrDefault(id)?.GetValueOrDefault(index);
    public int GetEquipCountById(int equipId) => equipInfoList.GetValueOrDefault(equipId)?.Count ?? 0;
    public bool IsMyEquip(EquipInfo info) => ReferenceEquals(GetInfo(info.Data.ID, info.Index), info);

    /// <summary>The pieces that nobody wears, the best first.</summary>
    public List<EquipInfo> allEquipList => [.. GetInfo().OrderByDescending(piece => piece.GearScore)];

    /// <summary>The pieces of a kind, those for the highest heroes first.</summary>
    /// <param name="type">-1 for all kinds.</param>
    public List<EquipInfo> GetEquipByType(int type) =>
        [.. OfType(type).OrderByDescending(piece => piece.HeroLevel).ThenByDescending(piece => piece.Grade)
            .ThenByDescending(piece => piece.IntensifyLevel).ThenByDescending(piece => piece.Data.ID)];

    /// <summary>The same pieces, the best first.</summary>
    public List<EquipInfo> GetUnSortEquipByID(int type) => [.. OfType(type).OrderByDescending(piece => piece.GearScore)];

    /// <summary>The same pieces in no order, for whoever looks for a single one.</summary>
    internal IEnumerable<EquipInfo> OfType(int type) =>
        equipInfoList.Values.SelectMany(pieces => pieces.Values).Where(piece => type == -1 || piece.Data.Type?.ID == type);

    /// <summary>Everything that heroes up to a level can wear: what they have on, then the bag.</summary>
    public List<EquipInfo> GetEquipLVList(int level) =>
        [.. Client.Me.GetMyHeros().SelectMany(hero => hero.Equips).OfType<EquipInfo>().Concat(allEquipList).Where(piece => piece.HeroLevel <= level)];

    /// <summary>A new piece.</summary>
    public void AddInfo(EquipInfo info)
    {
        UseRoom(1);
        Set(info);
        info.BeginAsNew();
    }

    /// <summary>Puts a piece among the others; one without a number gets the lowest that is free.</summary>
    public void Set(EquipInfo info)
    {
        var pieces = PiecesOf(info.Data.ID);
        if (info.Index == 0)
            for (info.Index = 1; pieces.ContainsKey(info.Index);) info.Index++;
        if (pieces.ContainsKey(info.Index)) Log.Error($"Add equip, id={info.Data.ID}, index={info.Index} exists!");
        pieces[info.Index] = info;
    }

    /// <summary>Takes a piece from among the others, since somebody wears it now.</summary>
    public void UnSet(EquipInfo info)
    {
        UnSet(info.Data.ID, info.Index);
        info.ForgetMark();
    }

    public void UnSet(int id, int index) => equipInfoList.GetValueOrDefault(id)?.Remove(index);

    /// <summary>The piece is gone for good.</summary>
    public void RemoveInfo(EquipInfo info)
    {
        RemoveInfo(info.Data.ID, info.Index);
        info.ForgetMark();
    }

    public void RemoveInfo(int id, int index)
    {
        if (equipInfoList.GetValueOrDefault(id)?.Remove(index) == true) UseRoom(-1);
    }

    public void UseRoom(int room) => Client.Bag.GetBagInfoByType(ItemClass.Equipment)?.UseRoom(room);
}
