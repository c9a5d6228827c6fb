namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The kinds of equipment, and the pieces that nobody wears. Each of those takes a room of the bag.</summary>
public partial class ModEquip : ClientModule
{
    private readonly Dictionary<int, EquipData> equipList = [];
    private readonly Dictionary<int, EquipAttrFac> equipAttrFacs = [];
    private readonly Dictionary<int, float> intensifyRates = [];
    private readonly Dictionary<int, EquipGemData> gemDatas = [];
    private readonly Dictionary<int, EquipSuitData> suitDic = [];
    private readonly Dictionary<int, EquipSkillData> skillDic = [];
    private readonly Dictionary<int, SortedDictionary<int, EquipInfo>> equipInfoList = [];

    /// <summary>By the hero's slot.</summary>
    public SortedDictionary<int, EquipType> typeList { get; } = [];
    public SortedDictionary<int, EquipGrade> Grades { get; } = [];
    public int MinHeroLevel => 1;
    public int MaxHeroLevel => 100;

    public override void InitData(DbAccess db)
    {
        Read("EquipType", typeList, row => new EquipType(row), type => type.EqIndex);
        Read("EquipGrade", Grades, row => new EquipGrade(row), grade => grade.Grade);
        Read("Equip", equipList, row => new EquipData(row), equip => equip.ID);
        Read("EquipAttrFac", equipAttrFacs, row => new EquipAttrFac(row), factor => factor.Level);
        Read("Gem", gemDatas, row => new EquipGemData(row), gem => gem.GemID);
        Read("EquipSuit", suitDic, row => new EquipSuitData(row), suit => suit.ID);
        Read("EquipSkill", skillDic, row => new EquipSkillData(row), skill => skill.ID);
        var reader = db.ReadFullTable("EquipIntensify");
        while (reader.Read()) intensifyRates.Add((int)reader.GetValue("Level"), (float)reader.GetValue("AttrAdd") / 100);

        void Read<T>(string table, IDictionary<int, T> rows, Func<DbReader, T> make, Func<T, int> key)
        {
            var reader = db.ReadFullTable(table);
            while (reader.Read())
            {
                var row = make(reader);
                rows.Add(key(row), row);
            }
        }
    }

    public override void ResetData()
    {
        typeList.Clear();
        Grades.Clear();
        equipList.Clear();
        equipAttrFacs.Clear();
        intensifyRates.Clear();
        gemDatas.Clear();
        suitDic.Clear();
        skillDic.Clear();
    }

    public override void InitInfo(JObject json)
    {
        foreach (var kind in json["Equip"].OptObject())
            foreach (var piece in kind.OptObject()) Set(new EquipInfo(piece.AsObject(), int.Parse(piece.Name!, CultureInfo.InvariantCulture)));
    }

    public override void ResetInfo() => equipInfoList.Clear();

    public EquipData? Item(int id) => equipList.GetValueOrDefault(id);
    public EquipType? GetTypeByID(int id) => typeList.Values.FirstOrDefault(type => type.ID == id);
    public EquipType? GetTypeByIndex(int index) => typeList.GetValueOrDefault(index);
    public EquipSuitData? GetSuitData(int id) => suitDic.GetValueOrDefault(id);
    public EquipSkillData? GetSkillData(int id) => skillDic.GetValueOrDefault(id);
    public EquipGemData? GetGemData(int id) => gemDatas.GetValueOrDefault(id);
    public float GetIntensifyRate(int level) => intensifyRates.GetValueOrDefault(level);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Equip");
    public SystemFunc? GetDefuseFunc() => Client.FuncMgr.GetFunc("Equip.Defuse");

    /// <summary>The pieces that nobody wears, the best first.</summary>
    public List<EquipInfo> allEquipList => GetUnSortEquipByID(-1);

    /// <param name="type">-1 for all kinds.</param>
    public List<EquipInfo> GetUnSortEquipByID(int type) =>
        [.. equipInfoList.Values.SelectMany(pieces => pieces.Values).Where(piece => type == -1 || piece.Data.Type?.ID == type)
            .OrderByDescending(piece => piece.GearScore)];

    /// <summary>A new piece.</summary>
    public void AddInfo(EquipInfo info)
    {
        UseRoom(1);
        Set(info);
    }

    /// <summary>Puts a piece among the others; one without a number gets the lowest that is free.</summary>
    public void Set(EquipInfo info)
    {
        if (!equipInfoList.TryGetValue(info.Data.ID, out var pieces)) equipInfoList[info.Data.ID] = pieces = [];
        if (info.Index == 0)
            for (info.Index = 1; pieces.ContainsKey(info.Index);) info.Index++;
        if (pieces.ContainsKey(info.Index)) Log.Error($"Add equip, id={info.Data.ID}, index={info.Index} exists!");
        pieces[info.Index] = info;
    }

    /// <summary>Takes a piece from among the others, since somebody wears it now.</summary>
    public void UnSet(EquipInfo info) => equipInfoList.GetValueOrDefault(info.Data.ID)?.Remove(info.Index);

    public void RemoveInfo(EquipInfo info)
    {
        if (equipInfoList.TryGetValue(info.Data.ID, out var pieces) && pieces.Remove(info.Index)) UseRoom(-1);
        Client.Bag.EquipReadList.Remove(info.ReadID);
    }

    public void UseRoom(int room) => Client.Bag.GetBagInfoByType(ItemClass.Equipment)?.UseRoom(room);

    public PrimaryAttr GetEquipBaseAttr(List<float> floatValues, int grade, EquipInfo info) =>
        Factors(grade, info) is var (gradeFac, type, equipFac) ? new PrimaryAttr(floatValues, gradeFac, type, equipFac) : 0;

    public ExtraBuff GetEquipBaseBuff(List<float> floatValues, int grade, EquipInfo info) =>
        Factors(grade, info) is var (gradeFac, type, equipFac) ? new ExtraBuff(floatValues, gradeFac, type, equipFac) : 0;

    private (float, EquipType, EquipAttrFac)? Factors(int grade, EquipInfo info) =>
        Grades.TryGetValue(grade, out var row) && info.Data.Type is { } type && equipAttrFacs.TryGetValue(info.HeroLevel, out var factors)
            ? (row.GenerateFac, type, factors) : null;

    public static int CalcBattlePoint(PrimaryAttr attr, ExtraBuff buff) =>
        (int)((attr.Life + attr.Armor + attr.Attack * 13.3f) * 0.125f
            + (buff.Critical + buff.CriticalLv + buff.DeCritical + buff.Vampirism + buff.DeArmor + buff.Hit + buff.Dodge + buff.DeDamage) * 0.5f);
}
