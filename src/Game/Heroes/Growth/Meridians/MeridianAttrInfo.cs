namespace GameClient;

/// <summary>What several points of the meridians give together.</summary>
public class MeridianAttrInfo
{
    public PrimaryAttr BaseAttr, PercentAttr;
    public ExtraBuff BaseBuff, PercentBuff;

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
        for (var r = 1; r <= rank; r++)
            for (var l = 1; l <= (r < rank ? Client.Meridian.RankLastLevel(r) : level); l++)
                (total ??= new()).AddAttr(CalcRankLevelAdded(info.Data.Data.MeridianID, r, l));
        return total;
    }
}
