/*
 * Loads the equipment tables into dictionaries and answers lookups and attribute formulas from
 * them. InitData has to run before InitInfo, which leaves out pieces whose kind isn't in
 * equipList; ResetData empties the dictionaries again. An unknown key gives null, or 0 for a
 * ratio, and the formulas carry that on instead of throwing. One pair of formulas builds
 * attributes from grade, type and hero level, and another scales them by rating and level.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The catalogue of equipment, of gems, and of what the workshop can do.</summary>
public partial class ModEquip
{
    private readonly Dictionary<int, EquipDropData> dropList = [];
    private readonly Dictionary<int, EquipData> equipList = [];
    private readonly Dictionary<int, EquipAttrFac> equipAttrFacs = [];
    /// <summary>
    /// Keyed by hero level; CalcEquipAttr and CalcEquipBuff multiply by the ratio found here.
    /// </summary>
    private readonly Dictionary<int, float> attrRatioDic = [];
    private readonly Dictionary<int, EquipSuitData> suitDic = [];
    private readonly Dictionary<int, EquipSkillData> skillDic = [];

    /// <summary>By the hero's slot.</summary>
    public SortedDictionary<int, EquipType> typeList { get; } = [];
    /// <summary>
    /// Sorted, so that walking through it goes from the lowest grade to the highest.
    /// </summary>
    public SortedDictionary<int, EquipGrade> Grades { get; } = [];
    public Dictionary<int, EquipIntensifyData> EquipIntensifyDic { get; } = [];
    public Dictionary<int, EquipBuildData> EquipBuilds { get; } = [];
    public Dictionary<int, EquipGemData> GemDatas { get; } = [];
    public Dictionary<int, GemCompoundData> GemCompounds { get; } = [];

    /// <summary>
    /// Starts at 1 and is only ever raised by InitData, so it is at least 1 even when the table is
    /// empty.
    /// </summary>
    public int MaxIntensifyLevel { get; private set; } = 1;

    /// <summary>The level of the simplest recipes, which everybody can see.</summary>
    public int MinBuildLevel { get; private set; } = 100;
    public int MinHeroLevel { get; private set; }
    public int MaxHeroLevel { get; private set; }

    public override void InitData(DbAccess db)
    {
        db.Read("EquipType", "EqIndex", typeList, row => new(row));
        db.Read("EquipGrade", "Grade", Grades, row => new(row));
        db.Read("EquipDrop", "ID", dropList, row => new(row));
        // The two hero levels are fixed here and not read from a table; until this runs both are
        // 0.
        MinHeroLevel = 1;
        MaxHeroLevel = 100;
        db.Read("Equip", "ID", equipList, row => new(row));
        db.Read("EquipAttrFac", "Level", equipAttrFacs, row => new(row));
        foreach (var levels in db.Rows("HeroLevel")) attrRatioDic[(int)levels.GetValue("Level")] = (float)levels.GetValue("EquipAttrRatio");
        db.Read("EquipIntensify", "Level", EquipIntensifyDic, row => new(row));
        foreach (var level in EquipIntensifyDic.Keys) MaxIntensifyLevel = Math.Max(MaxIntensifyLevel, level);
        db.Read("EquipBuild", "ID", EquipBuilds, row => new(row));
        // Starts from 100 and only falls: recipes of level 20 and 35 leave 20, while a table
        // without recipes leaves 100.
        foreach (var recipe in EquipBuilds.Values) MinBuildLevel = Math.Min(MinBuildLevel, recipe.Level);
        db.Read("Gem", "ItemID", GemDatas, row => new(row));
        db.Read("CompoundGem", "ItemID", GemCompounds, row => new(row));
        db.Read("EquipSuit", "ID", suitDic, row => new(row));
        db.Read("EquipSkill", "ID", skillDic, row => new(row));
    }

    public override void ResetData()
    {
        // The non-generic interface lets one loop clear dictionaries with different types of rows.
        // A table added to InitData needs its place in this list too, or its rows outlive the
        // reset.
        foreach (var rows in (System.Collections.IDictionary[])[typeList, Grades, dropList, equipList, equipAttrFacs, attrRatioDic,
            EquipIntensifyDic, EquipBuilds, GemDatas, GemCompounds, suitDic, skillDic]) rows.Clear();
        notifyMark.Reset();
    }

    public EquipData? Item(int id) => equipList.GetValueOrDefault(id);
    /// <summary>
    /// A new list each time, so the caller may sort or cut it without touching the catalogue; the
    /// rows in it are the shared ones.
    /// </summary>
    public List<EquipData> GetDataList() => [.. equipList.Values];

    /// <summary>By its own number; <see cref="GetTypeByIndex"/> goes by the hero's slot.</summary>
    public EquipType? GetTypeByID(int id) => typeList.Values.FirstOrDefault(type => type.ID == id);
    public EquipType? GetTypeByIndex(int index) => typeList.GetValueOrDefault(index);
    public EquipDropData? GetDropData(int id) => dropList.GetValueOrDefault(id);
    public EquipAttrFac? GetAttrFac(int level) => equipAttrFacs.GetValueOrDefault(level);
    public EquipSuitData? GetSuitData(int id) => suitDic.GetValueOrDefault(id);
    public EquipSkillData? GetSkillData(int id) => skillDic.GetValueOrDefault(id);
    public EquipIntensifyData? GetEquipIntensifyData(int level) => EquipIntensifyDic.GetValueOrDefault(level);
    public GemCompoundData? GetGemCompoundData(int id) => GemCompounds.GetValueOrDefault(id);
    public EquipGemData? GetGemData(int id) => GemDatas.GetValueOrDefault(id);

    /// <summary>What a level of strengthening adds, as a share of what the piece gives by itself.</summary>
    public float GetIntensifyRate(int level) => (GetEquipIntensifyData(level)?.AttrAdd ?? 0) / 100;
    /// <summary>
    /// A level without a row gives 0, which turns whatever is multiplied by it into nothing.
    /// </summary>
    public float GetAttrLevelRatio(int level) => attrRatioDic.GetValueOrDefault(level);

    /// <summary>
    /// The pattern matches only when Factors has found all three parts; otherwise the number 0 is
    /// converted into an attribute, so a gap in the tables yields no bonus rather than an
    /// exception.
    /// </summary>
    public PrimaryAttr GetEquipBaseAttr(List<float> floatValues, int grade, EquipInfo info) =>
        Factors(grade, info) is var (gradeFac, type, equipFac) ? new PrimaryAttr(floatValues, gradeFac, type, equipFac) : 0;

    public ExtraBuff GetEquipBaseBuff(List<float> floatValues, int grade, EquipInfo info) =>
        Factors(grade, info) is var (gradeFac, type, equipFac) ? new ExtraBuff(floatValues, gradeFac, type, equipFac) : 0;

    /// <summary>
    /// Null as soon as the grade has no row, the kind has no type, or the hero level of the piece
    /// has no factors. Both base formulas share this, so they accept and refuse the same pieces.
    /// </summary>
    private (float, EquipType, EquipAttrFac)? Factors(int grade, EquipInfo info) =>
        Grades.TryGetValue(grade, out var row) && info.Data.Type is { } type && GetAttrFac(info.HeroLevel) is { } factors
            ? (row.GenerateFac, type, factors) : null;

    /// <summary>
    /// Changes the caller's value in place, so calling it twice scales twice. A rating of 200 at a
    /// level ratio of 0.5 multiplies by 100.
    /// </summary>
    public void CalcEquipAttr(ref PrimaryAttr attr, int rating, int level) => attr = attr * rating * GetAttrLevelRatio(level);
    public void CalcEquipBuff(ref ExtraBuff buff, int rating, int level) => buff = buff * rating * GetAttrLevelRatio(level);

    /// <summary>
    /// Weighs the attributes and the buffs separately and cuts off the fraction. Life 100, armor 20
    /// and attack 10 make (100 + 20 + 133) * 0.125 = 31.625; buffs that sum to 8 add 4, and 35.625
    /// becomes 35.
    /// </summary>
    public static int CalcBattlePoint(PrimaryAttr attr, ExtraBuff buff) =>
        (int)((attr.Life + attr.Armor + attr.Attack * 13.3f) * 0.125f
            + (buff.Critical + buff.CriticalLv + buff.DeCritical + buff.Vampirism + buff.DeArmor + buff.Hit + buff.Dodge + buff.DeDamage) * 0.5f);
}
