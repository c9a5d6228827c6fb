/*
 * Describes a forge recipe: what it costs, whether the player can pay it now, and what range of
 * attributes its pieces may have. CheckState compares materials, stamina and defuse value with
 * what the player owns and puts the answer in NotifyMark. The Min and Max methods go through Attr
 * and Buff, which build the worst and best piece from Factors, a grade and a level; the two range
 * descriptions print them side by side.
 */
namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

/// <summary>A recipe of the forge.</summary>
public class EquipBuildData(DbReader row)
{
    /// <summary>
    /// Attribute numbers 1 to 3 are primary ones, 4 to 11 are buffs. Materials counts the recipe's
    /// pairs of columns.
    /// </summary>
    private const int Materials = 3, FirstBuff = 4, LastBuff = 11;

    /// <summary>A forged piece is up to so many levels above its recipe, and its factors begin here.</summary>
    private const int LevelRange = 9;
    private const float WorstFactor = 0.8f;

    private const string RangeLine = "<Color=#3D7D92FF>{0}</Color><Color=green>{1}</Color>~<Color=green>{2}</Color>";

    private bool notifyEnable;

    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = (string)row.GetValue("Name");
    public EquipType? Type { get; } = Client.Equip.GetTypeByID((int)row.GetValue("Type"));
    public int Level { get; } = (int)row.GetValue("Level");
    public SpriteData Icon { get; } = Client.Icon.Item((int)row.GetValue("Icon"));
    public int MaxGem { get; } = (int)row.GetValue("MaxGem");
    public int MaxEffect { get; } = (int)row.GetValue("Effect");
    public int Emboitement { get; } = (int)row.GetValue("Emboitement");
    /// <summary>
    /// Reads MatID_1 with Amount_1, and so on up to 3. The invariant culture keeps the column names
    /// the same on every device.
    /// </summary>
    public List<ItemAmount> SubItems { get; } = [.. Enumerable.Range(1, Materials).Select(n => n.ToString(CultureInfo.InvariantCulture))
        .Select(n => new ItemAmount((int)row.GetValue("MatID_" + n), (int)row.GetValue("Amount_" + n)))];
    public int DefuseValue { get; } = (int)row.GetValue("Smelt");
    public int Stamina { get; } = (int)row.GetValue("Stamina");
    public int ItemNeed { get; } = (int)row.GetValue("ItemAmount");

    /// <summary>Everything is there to forge it. Each check makes a new mark, so whoever shows it asks again.</summary>
    public NotifyMark NotifyMark { get; private set; } = new();

    /// <summary>
    /// Turning it on checks at once; turning it off clears the present mark without replacing it.
    /// </summary>
    public bool NotifyEnable
    {
        get => notifyEnable;
        set
        {
            notifyEnable = value;
            if (value) CheckState();
            else NotifyMark.ChangeNotify(false);
        }
    }

    public void CheckState()
    {
        NotifyMark = new NotifyMark();
        // All three conditions must hold, and an exact amount is enough. A material without data
        // compares as null, which is false, so the recipe then counts as not ready.
        NotifyMark.ChangeNotify(SubItems.TrueForAll(item => item.Data?.NowAmount >= item.Amount)
            && Client.Me.Stamina.NowValue >= Stamina && ModEquip.DefuseValue >= DefuseValue);
    }

    /// <summary>
    /// Both grades must exist in Grades. The last two lines are the same for every recipe.
    /// </summary>
    public string GetEquipDesc(int minGrade, int maxGrade) =>
        $"装备名称：<Color=green>{Name}</Color>"
        + $"\n最低品质：<Color=green>{Client.Equip.Grades[minGrade].Name}</Color>"
        + $"\n最高品质：<Color=red>{Client.Equip.Grades[maxGrade].Name}</Color>"
        + $"\n最低等级：<Color=green>{Level}</Color>"
        + $"\n宝石孔位：<Color=green>0~{MaxGem}</Color>"
        + "\n装备特效：<Color=green>可能出现</Color> "
        + "\n套装属性：<Color=green>可能出现</Color> ";

    /// <summary>
    /// The worst piece has the recipe's own level and the factor 0.8.
    /// </summary>
    public PrimaryAttr MinBaseAttr(int minGrade) => Attr(WorstFactor, minGrade, Level);
    /// <summary>
    /// The best piece is 9 levels higher, so a recipe of level 30 reaches 39. Its factor 0 adds
    /// nothing behind the point, which stands for a full 1.
    /// </summary>
    public PrimaryAttr MaxBaseAttr(int maxGrade) => Attr(0, maxGrade, Level + LevelRange);
    public ExtraBuff MinBaseBuff(int minGrade) => Buff(WorstFactor, minGrade, Level);
    public ExtraBuff MaxBaseBuff(int maxGrade) => Buff(0, maxGrade, Level + LevelRange);

    /// <summary>What a forged piece may give, from the worst to the best.</summary>
    public string MinMaxAttrDesc(int minGrade, int maxGrade) => PrimaryAttr.ToStringWithRange(RangeLine, MinBaseAttr(minGrade), MaxBaseAttr(maxGrade));
    public string MinMaxBuffrDesc(int minGrade, int maxGrade) => ExtraBuff.ToStringWithRange(RangeLine, MinBaseBuff(minGrade), MaxBaseBuff(maxGrade));

    /// <summary>
    /// Factors gives 1.8, 2.8 and 3.8 for the worst piece, and 1, 2 and 3 for the best. An unknown
    /// type yields 0 instead of failing; for a known one, the level must have an attribute factor.
    /// </summary>
    private PrimaryAttr Attr(float factor, int grade, int level) =>
        Type is null ? 0 : new PrimaryAttr(Factors(1, FirstBuff - 1, factor), Client.Equip.Grades[grade].GenerateFac, Type, Client.Equip.GetAttrFac(level)!);

    /// <summary>
    /// Works like Attr, but over the eight buff numbers: 4.8 to 11.8 at worst, 4 to 11 at best.
    /// </summary>
    private ExtraBuff Buff(float factor, int grade, int level) =>
        Type is null ? 0 : new ExtraBuff(Factors(FirstBuff, LastBuff, factor), Client.Equip.Grades[grade].GenerateFac, Type, Client.Equip.GetAttrFac(level)!);

    /// <summary>Attribute numbers, each with the same factor behind the point; none stands for 1.</summary>
    private static List<float> Factors(int first, int last, float factor) =>
        [.. Enumerable.Range(first, last - first + 1).Select(code => MathF.Round(code + factor, 2))];
}
