/*
 * Turns database rows into read-only property objects: SkillParam holds a skill at one rating,
 * HeroSkillBuffData what a rating adds. SkillParam's constructor reads its columns one by one,
 * splits the packed texts at "|", and leaves the effects to ReadEffects, which fills two lists in
 * step. SkillInfo later reads both lists with the same index and adds its own sums, partly taken
 * from the buff rows. A wrong number of cooldown parts or an unreadable effect is logged and
 * loading goes on, while a malformed upgrade cost throws.
 */
namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.SQLite;

/// <summary>A skill at one rating.</summary>
public class SkillParam
{
    public string Name { get; }
    public int Rating { get; }
    public SpriteData Icon { get; }
    public string Description { get; }

    /// <summary>Seconds at level 1, and what each further level changes.</summary>
    public float CDTime { get; } = -1;
    public float CDTimeDamping { get; }

    /// <summary>Cast by somebody, not always there.</summary>
    public bool Initiative { get; }

    /// <summary>Fought with; any other skill raises attributes.</summary>
    public bool IsGameSkill { get; }
    public bool IsShowInGame { get; }

    /// <summary>The skill's template, or the attributes that it raises, joined by "|".</summary>
    public string Prefab { get; }
    public float Earnings { get; }

    /// <summary>Each effect's value at level 1, and what each further level adds.</summary>
    public List<float?> EffectParams_a { get; } = [];
    /// <summary>
    /// Must stay as long as EffectParams_a: SkillInfo.GetEffectParam checks its index against that
    /// list only, then reads both.
    /// </summary>
    public List<float?> EffectParams_b { get; } = [];
    public int UnlockNeedRating { get; }
    public int UnlockNeedGold { get; }
    /// <summary>
    /// The ceiling at this rating. SkillInfo.IsMaxLevel compares BaseLevel with it, so levels added
    /// by histories or equipment do not count.
    /// </summary>
    public int MaxLevel { get; }
    public int UpgradeGoldCost_a { get; }
    public int UpgradeGoldCost_b { get; }
    public ItemData? UpRatingNeedItem { get; }
    public int UpRatingNeedAmount { get; }

    public SkillParam(DbReader row)
    {
        Name = (string)row.GetValue("Name");
        Rating = (int)row.GetValue("Rating");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        Description = (string)row.GetValue("Description");
        // One part is a fixed cooldown, two are base and change: with "12|-0.5" a skill takes 12
        // seconds at level 1 and 12 - 0.5 * 4 = 10 at level 5.
        switch (((string)row.GetValue("CDTime")).Split('|'))
        {
            case [var only]:
                CDTime = AttrFields.Number(only);
                break;
            case [var time, var damping]:
                CDTime = AttrFields.Number(time);
                CDTimeDamping = AttrFields.Number(damping);
                break;
            // With three or more parts CDTime keeps its initial -1 and the damping stays 0.
            default:
                Log.Error("技能参数个数错误：" + Name);
                break;
        }
        Initiative = (bool)row.GetValue("Initiative");
        IsGameSkill = (bool)row.GetValue("IsGameSkill");
        IsShowInGame = (bool)row.GetValue("IsShowInGame");
        Prefab = (string)row.GetValue("Prefab");
        Earnings = (float)row.GetValue("Earnings");
        ReadEffects((string)row.GetValue("EffectParam"));
        UnlockNeedRating = (int)row.GetValue("UnlockNeedRating");
        UnlockNeedGold = (int)row.GetValue("UnlockNeedGold");
        MaxLevel = (int)row.GetValue("MaxLevel");
        // Needs two whole numbers joined by "|"; with a single part, reading cost[1] throws and
        // the row is not built.
        var cost = ((string)row.GetValue("UpgradeGoldCost")).Split('|');
        UpgradeGoldCost_a = int.Parse(cost[0], CultureInfo.InvariantCulture);
        UpgradeGoldCost_b = int.Parse(cost[1], CultureInfo.InvariantCulture);
        UpRatingNeedItem = Client.Item.Item((int)row.GetValue("UpRatingNeedItem"));
        UpRatingNeedAmount = (int)row.GetValue("UpRatingNeedAmount");
    }

    /// <param name="text">"value|growth" for each effect, joined by "_"; an effect may be empty.</param>
    private void ReadEffects(string text)
    {
        foreach (var entry in text.Split('_'))
        {
            var parts = entry.Split('|');
            // An empty effect still takes a place, so that those behind it keep their index:
            // "5|1__3|0" gives the values 5, null, 3.
            if (entry.Length == 0)
            {
                EffectParams_a.Add(null);
                EffectParams_b.Add(null);
            }
            else if (parts.Length < 2 || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out var value)
                || !float.TryParse(parts[1], CultureInfo.InvariantCulture, out var growth))
                Log.Error("SkillParam incorrect! Param=" + text);
            else
            {
                // Surplus parts are only reported; the first two have parsed and are still used.
                if (parts.Length > 2) Log.Error("SkillParam incorrect! Param=" + text);
                EffectParams_a.Add(value);
                EffectParams_b.Add(growth);
            }
        }
    }
}

/// <summary>What a rating of a hero's skill adds to it.</summary>
public class HeroSkillBuffData
{
    /// <summary>
    /// Tied to the column names: the constructor reads EffectParam1 up to EffectParam6, so a higher
    /// count needs further columns.
    /// </summary>
    public const int EFFECTPARAM_COUNT = 6;

    public int ID { get; }
    public int Rating { get; }
    public SkillData? Skill { get; }
    public string Description { get; }
    public float CDTime { get; }
    public float AttackEarnings { get; }
    public List<float?> EffectParams { get; } = [];

    public HeroSkillBuffData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Rating = (int)row.GetValue("Rating");
        Skill = Client.Skill.Item((int)row.GetValue("Skill"));
        Description = (string)row.GetValue("Description");
        CDTime = row.OptValue("CDTime", 0f);
        AttackEarnings = row.OptValue("AttackEarnings", 0f);
        // Columns count from 1 and the list from 0, so EffectParam1 lands at index 0, matching the
        // first effect of the skill.
        for (int i = 1; i <= EFFECTPARAM_COUNT; i++) EffectParams.Add(row.OptValue("EffectParam" + i.ToString(CultureInfo.InvariantCulture), 0f));
    }
}
