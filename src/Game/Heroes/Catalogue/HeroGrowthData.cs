/*
 * Turns the growth tables into objects, one per row, covering ranks, ratings, grades, the spirit
 * stones worn for a rating, and the special skill. Each constructor reads its columns at once, and
 * the numbers don't change afterwards. Items and icons are looked up during that reading, so their
 * catalogues have to be loaded before grades and special skills. Numbered columns become lists or
 * a dictionary, and unused ones are left out of the lists.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

// What each step of a hero's growth costs and brings.

public class HeroRankData(DbReader row)
{
    public int UnlockSoulStone { get; } = (int)row.GetValue("UnlockSoulStone");
    public int SoulStoneConvert { get; } = (int)row.GetValue("SoulStoneConvert");
    public int UpgradeGold { get; } = (int)row.GetValue("UpgradeGold");
    public int TalentMaxLevel { get; } = (int)row.GetValue("TalentMaxLevel");
    public int MaxRating { get; } = (int)row.GetValue("MaxRating");
    public int FuseItemAmount { get; } = (int)row.GetValue("FuseStoneAmount");

    /// <summary>Other copies of the hero, or packs of common soul stones, that go into the next rank.</summary>
    public int NeedHeroCount { get; } = (int)row.GetValue("NeedHeroCount");
}

public class HeroRatingData(DbReader row)
{
    public int GoldCost { get; } = (int)row.GetValue("GoldCost");
    public int Exp { get; } = (int)row.GetValue("Exp");
    public float Life { get; } = (float)row.GetValue("Life");
    public float Attack { get; } = (float)row.GetValue("Attack");
    public float Armor { get; } = (float)row.GetValue("Armor");
    public int Probability { get; } = (int)row.GetValue("Probability");
    public int LoseExp { get; } = (int)row.GetValue("LoseExp");
    public int BreakCost { get; } = (int)row.GetValue("BreakCost");
    public string Name { get; } = (string)row.GetValue("Name");

    /// <summary>
    /// Built anew at each read, so a caller that changes the result leaves the row as it was.
    /// </summary>
    public PrimaryAttr Attr => new() { Life = Life, Attack = Attack, Armor = Armor };

    /// <summary>
    /// Looks the row up in the loaded ratings instead of converting anything, so the cast works
    /// just for a rating that the table has, and after it is filled.
    /// </summary>
    public static explicit operator HeroRatingData(int rating) => Client.Hero.Ratings[rating];
}

/// <summary>The spirit stones that a hero must wear to leave a rating.</summary>
public class HeroRatingSuit
{
    public List<SpiritSlot> Slots { get; } = [];

    public HeroRatingSuit(DbReader row)
    {
        // Skips columns without a stone, which closes the gaps: with stones 1 and 3 set, Slots
        // holds two entries and the third column's stone is at index 1. An index therefore doesn't
        // tell the column.
        for (int i = 1; i <= 6; i++)
            if (row.GetNullable<int>($"SpiritStone{i}_ID") is { } stone)
                Slots.Add(new SpiritSlot(stone, (int)row.GetValue($"SpiritStone{i}_Amount"), (int)row.GetValue($"SpiritStone{i}_Level")));
    }
}

public class HeroGradeData(DbReader row)
{
    public int Grade { get; } = (int)row.GetValue("Grade");
    public ItemData? BreakItem { get; } = Client.Item.Item((int)row.GetValue("BreakItem"));
    public int GoldCost { get; } = (int)row.GetValue("GoldCost");
    public int MaxRank { get; } = (int)row.GetValue("MaxRank");
    public string Name { get; } = (string)row.GetValue("Name");
    public ItemAmount FuseItem { get; } = new((int)row.GetValue("FuseItem"), (int)row.GetValue("FuseItemAmount"));
    public int FuseNeedExp { get; } = (int)row.GetValue("FuseNeedExp");
    public int ExtraSoul { get; } = (int)row.GetValue("ExtraSoul");
    public int? FusionStone { get; } = row.GetNullable<int>("FusionStone");
    public int? MinNum { get; } = row.GetNullable<int>("MinNum");
    public int? MaxNum { get; } = row.GetNullable<int>("MaxNum");

    /// <summary>
    /// Lets a grade stand wherever a number is expected, as in comparisons; converting a null grade
    /// throws.
    /// </summary>
    public static implicit operator int(HeroGradeData data) => data.Grade;
    public override string ToString() => $"{Grade}";
}

/// <summary>A grade of the special skill, and what the next one takes.</summary>
public class HeroSpecialSkillData
{
    public int Grade { get; }
    public string Name { get; }
    public SpriteData Icon { get; }
    /// <summary>
    /// Fields and not properties, because the constructor hands them to ReadPairs by ref.
    /// </summary>
    public PrimaryAttr BaseAttr, PercentAttr;
    public ExtraBuff BaseBuff, PercentBuff;
    public string Describe { get; }
    public List<ItemAmount> NeedItems { get; } = [];

    /// <summary>By the place of a skill, the level that it must have.</summary>
    public Dictionary<int, int> NeedSkillLevel { get; } = [];

    public HeroSpecialSkillData(DbReader row)
    {
        Grade = (int)row.GetValue("Grade");
        Name = (string)row.GetValue("Name");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        AttrFields.ReadPairs(row, PrimaryAttr.Columns, ref BaseAttr, ref PercentAttr);
        Describe = (string)row.GetValue("Describe");
        // An amount of 0 means that no item is needed; its ID column is then not read at all.
        for (int i = 1; i <= 2; i++)
            if ((int)row.GetValue($"Item{i}_Amount") is > 0 and var amount) NeedItems.Add(new ItemAmount((int)row.GetValue($"Item{i}_ID"), amount));
        // Keys count from 0 but columns from 1, so place 0 takes Skill1_Level and place 2 takes
        // Skill3_Level.
        for (int skill = 0; skill < 3; skill++) NeedSkillLevel[skill] = (int)row.GetValue($"Skill{skill + 1}_Level");
    }
}
