namespace GameClient;

/// <summary>What several points of the meridians give together.</summary>
public class MeridianAttrInfo
{
    /// <summary>The colours of levels that are reached, and of those that aren't.</summary>
    public const string attrColor1 = "359040FF", attrColor2 = "7F7F7FFF";

    private static readonly (string Keyword, Func<AttrBuff, float> Of)[] Keywords =
    [
        ("#Life#", a => a.Attr.Life), ("#Attack#", a => a.Attr.Attack), ("#Armor#", a => a.Attr.Armor), ("#Critical#", a => a.Buff.Critical),
        ("#CriticalLv#", a => a.Buff.CriticalLv), ("#DeCritical#", a => a.Buff.DeCritical), ("#Vampirism#", a => a.Buff.Vampirism),
        ("#Hit#", a => a.Buff.Hit), ("#Dodge#", a => a.Buff.Dodge), ("#DeDamage#", a => a.Buff.DeDamage), ("#DeArmor#", a => a.Buff.DeArmor),
    ];

    public PrimaryAttr BaseAttr, PercentAttr;
    public ExtraBuff BaseBuff, PercentBuff;

    /// <summary>Tells of a single level, with keywords in the places of its numbers.</summary>
    public string attrDesc = "";

    public void AddAttr(MeridianAttrInfo attr)
    {
        BaseAttr += attr.BaseAttr;
        PercentAttr += attr.PercentAttr;
        BaseBuff += attr.BaseBuff;
        PercentBuff += attr.PercentBuff;
    }

    /// <summary>One level reached at a rank. What a level doesn't give at first it never gives.</summary>
    public static MeridianAttrInfo CalcRankLevelAdded(int meridianAttrID, int rank, int meridianLevel)
    {
        if (Client.Meridian.GetMeridianAttr(meridianAttrID, meridianLevel) is not { } row) return new();
        return new()
        {
            attrDesc = row.Detail,
            BaseAttr = AttrFields.Grow(row.BaseAttr, row.AttrGrowth, rank - 1),
            PercentAttr = AttrFields.Grow(row.PercentAttr, row.AttrGrowth, rank - 1),
            BaseBuff = AttrFields.Grow(row.BaseBuff, row.BuffGrowth, rank - 1),
            PercentBuff = AttrFields.Grow(row.PercentBuff, row.BuffGrowth, rank - 1),
        };
    }

    /// <summary>Every level below a rank, and those reached in it; null when there are none.</summary>
    public static MeridianAttrInfo? CalcTotalAttrAdded(HeroInfo info, int rank, int level)
    {
        MeridianAttrInfo? total = null;
        for (int r = 1; r <= rank; r++)
            for (int l = 1; l <= (r < rank ? Client.Meridian.RankLastLevel(r) : level); l++)
                (total ??= new()).AddAttr(CalcRankLevelAdded(info.Data.Data.MeridianID, r, l));
        return total;
    }

    /// <summary>What a level gives at a rank, in words. Before each number stands a "|", at which a new column begins.</summary>
    public static string GetMeridianAttrDescription(int meridianAttrID, int level, int rank, string baseColor)
    {
        var bonus = CalcRankLevelAdded(meridianAttrID, rank, level);
        var text = bonus.attrDesc;
        foreach (var (keyword, of) in Keywords)
        {
            var (amount, percent) = (of(new(bonus.BaseAttr, bonus.BaseBuff)), of(new(bonus.PercentAttr, bonus.PercentBuff)));
            if (amount == 0 && percent == 0) continue;
            var number = "+ " + AttrText.Number(amount + percent, AttrText.Decimal) + (percent != 0 ? "%" : "");
            text = text.Replace(keyword, baseColor.Length > 0 ? $"|<color=#{baseColor}>{number}</color>" : "|" + number);
        }
        return text;
    }

    /// <summary>All levels of a rank as columns with a line for each; after a tab the last column says whether it is reached. Null without levels.</summary>
    public static List<string>? GetMeridianAttrAllDescription(int meridianAttrID, int curLevel, int rank, int descCount, string baseColorEnable,
        string baseColorDisable)
    {
        var last = Client.Meridian.RankLastLevel(rank);
        if (descCount == 0 || last == 0) return null;
        var lines = Enumerable.Range(1, last).Select(Cells).ToList();
        return [.. Enumerable.Range(0, descCount).Select(column => string.Join('\n', lines.Select(cells => cells[column])))];

        // A level with too few or too many numbers keeps to its own line.
        string[] Cells(int level)
        {
            var isReached = level <= curLevel;
            var parts = GetMeridianAttrDescription(meridianAttrID, level, rank, isReached ? baseColorEnable : baseColorDisable).Split('|', descCount);
            var cells = Enumerable.Range(0, descCount).Select(column => parts.ElementAtOrDefault(column)?.Replace('|', ' ') ?? "").ToArray();
            cells[^1] += isReached ? "\t（已解锁）"
                : $"\t<color=#053945FF>（激活<color=#359040FF>{Client.Meridian.GetMeridianData(rank, level)?.name}</color>）</color>";
            return cells;
        }
    }
}
