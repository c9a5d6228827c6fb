namespace GameUI;

using GameClient;

/// <summary>Attributes as the rows of a <see cref="ValueTable"/>.</summary>
internal static class AttrRows
{
    private const string Line = "{0}\t{1}\t{2}";

    /// <summary>Every attribute that the hero has: what is his own, and what everything else adds.</summary>
    public static IEnumerable<(string Name, string Value, string Extra)> WithBonus(HeroInfo hero)
    {
        var (own, added) = (hero.BaseAttrBuff, hero.PlusAttrBuff);
        return Split(PrimaryAttr.ToString(Line, own.Attr, added.Attr) + ExtraBuff.ToString(Line, own.Buff, added.Buff));
    }

    /// <summary>The primary attributes, without what is added to them.</summary>
    public static IEnumerable<(string Name, string Value)> Own(HeroInfo hero) =>
        Split(PrimaryAttr.ToString(Line, hero.BaseAttrBuff.Attr, hero.PlusAttrBuff.Attr)).Select(row => (row.Name, row.Value));

    /// <summary>Life, armour and attack.</summary>
    public static IEnumerable<(string Name, string Value, string Extra)> Simple(PrimaryAttr attr, PrimaryAttr bonus) =>
        Split(PrimaryAttr.ToStringSimple(Line, attr, bonus));

    /// <summary>Always the same eight, so that the table stands still from hero to hero.</summary>
    public static IEnumerable<(string Name, string Value)> Summary(AttrBuff sum) => ((List<(string Name, float Value)>)
    [
        ("生命", sum.Attr.Life), ("攻击", sum.Attr.Attack), ("护甲", sum.Attr.Armor), ("暴击", sum.Buff.Critical),
        ("命中", sum.Buff.Hit), ("闪避", sum.Buff.Dodge), ("破防", sum.Buff.DeArmor), ("吸血", sum.Buff.Vampirism),
    ]).Select(row => (row.Name, AttrText.Number(row.Value)));

    private static IEnumerable<(string Name, string Value, string Extra)> Split(string lines) => lines.Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select(line => line.Split('\t')).Select(cells => (cells[0].TrimEnd('：'), cells[1].Length > 0 ? cells[1] : "0", cells[2]));
}
