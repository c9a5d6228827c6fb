namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.SQLite;

/// <summary>A level of combos, and how far each of the heroes must have come for it.</summary>
public class ComboSkillLevelData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public int Exp { get; } = (int)row.GetValue("Exp");
    public int Rating { get; } = (int)row.GetValue("Rating");
    public int Rank { get; } = (int)row.GetValue("Rank");

    public bool CanUpgrade(List<HeroData> heros) =>
        heros.TrueForAll(hero => hero.MyInfo is { } mine && mine.Rating >= Rating && mine.Rank >= Rank);
}

/// <summary>The level of a combo of certain heroes. Their ratings and ranks decide how far it can rise.</summary>
public class ComboSkillLevel : LevelModel
{
    private readonly List<HeroData> heroList;
    private int maxLevel = 1;

    public ComboSkillLevel(List<HeroData> heros, int level, int exp) : base(level, exp)
    {
        heroList = heros;
        RefreshMaxLv(0, 0);
        foreach (var hero in heros)
            if (hero.MyInfo is { } mine) mine.Rank.OnUpgrade += RefreshMaxLv;
    }

    private static IList<ComboSkillLevelData> Rows => Client.Skill.GetIntensifyData();

    /// <summary>A hero's rank has changed; from what to what doesn't matter.</summary>
    public void RefreshMaxLv(int old, int now)
    {
        foreach (var row in Rows)
        {
            if (!row.CanUpgrade(heroList)) return;
            maxLevel = row.Level;
        }
    }

    public override int GetExpByLevel(int level)
    {
        if (Find(level) is { } row) return row.Exp;
        Log.Error($"ComboSkill level {level} not exist!");
        return 0;
    }

    public override int MaxLevel => maxLevel;
    public ComboSkillLevelData? NextLevelData => Level < Rows.Count ? Find(Level + 1) : null;
    public bool IsFinalMaxLevel => NextLevelData is null && IsMaxLevel;
    public string DisplayNowLevel => Level.ToString(CultureInfo.InvariantCulture) + "级";
    public string DisplayNextLevel => Level >= Rows.Count ? "满级" : (Level + 1).ToString(CultureInfo.InvariantCulture) + "级";

    private static ComboSkillLevelData? Find(int level) => Rows.FirstOrDefault(row => row.Level == level);
}
