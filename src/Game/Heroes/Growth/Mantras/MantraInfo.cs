/*
 * Models one mantra of one hero: its level with experience, and a buff for each skill. The
 * constructor from catalogue data sets up the buffs at level 0; the JSON constructor runs it first
 * and then replaces those that the JSON names, and toJson writes the same shape back. MantraLevel
 * supplies LevelModel with the limits and the experience table from the catalogue.
 */
namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>A mantra as far as a hero has comprehended it.</summary>
public class MantraInfo
{
    public MantraData Data { get; }
    public HeroInfo Hero { get; }
    public MantraLevel Level { get; }

    /// <summary>By skill, in the order of the catalogue.</summary>
    public Dictionary<int, MantraBuffInfo> Buffs { get; } = [];

    public MantraInfo(HeroInfo hero, MantraData data, int level, int exp)
    {
        Hero = hero;
        Data = data;
        Level = new MantraLevel(level, exp);
        // The buffs start at 0 even for a mantra with a level, so a copy made this way, such as
        // the intensifier's forecast, doesn't carry the real buff levels.
        foreach (var skill in data.Buffs) Buffs[skill.ID] = new MantraBuffInfo(this, skill, 0);
    }

    /// <param name="json">{"ID": …, "Level": …, "Exp": …, "Buff": {skill: level}}</param>
    public MantraInfo(HeroInfo hero, JObject json)
        : this(hero, Client.Mantra.GetMantraData(json["ID"].AsInt()) ?? throw new JInvalidTypeException($"No mantra {json["ID"]}!"),
            json["Level"].AsInt(), json["Exp"].AsInt())
    {
        // Skills unknown to the catalogue are skipped. Replacing an existing key keeps its place,
        // on which the views rely when they pick buffs by position.
        foreach (var level in json["Buff"].OptObject())
            if (Client.Skill.Item(int.Parse(level.Name!, CultureInfo.InvariantCulture)) is { } skill)
                Buffs[skill.ID] = new MantraBuffInfo(this, skill, level.AsInt());
    }

    public bool Unlocked => Level > 0;
    public int MaxLevel => Level.MaxLevel;
    public bool IsMaxLevel => Level.IsMaxLevel;

    /// <summary>Its experience stays, and nobody is told.</summary>
    public void SetLevel(int level) => Level.Put(level);

    public MantraIntensifier GetIntensifier() => new(this);

    public JObject toJson()
    {
        var buffs = new JObject();
        foreach (var (skill, buff) in Buffs) buffs[skill] = buff.BuffInfo.Level;
        return new() { ["ID"] = Data.ID, ["Level"] = Level.Level, ["Exp"] = Level.Exp, ["Buff"] = buffs };
    }
}

/// <summary>Mantras begin at level 0, uncomprehended.</summary>
public class MantraLevel(int level, int exp) : LevelModel(level, exp)
{
    public override int MinLevel => 0;
    public override int MaxLevel => Client.Mantra.MaxLevel;

    public MantraLevelData? NextLevelData => IsMaxLevel ? null : Client.Mantra.GetLevelData(Level + 1);
    public string DisplayNowLevel => $"{Level}级";
    public string DisplayNextLevel => IsMaxLevel ? "满级" : $"{Level + 1}级";

    /// <summary>
    /// With a MaxLevel of 10, 12 becomes 10 and 7 stays 7.
    /// </summary>
    internal void Put(int level) => Level = Math.Min(level, MaxLevel);

    public override int GetExpByLevel(int level)
    {
        // A level without a row is logged and counts as 0 experience instead of throwing.
        if (Client.Mantra.GetLevelData(level) is { } row) return row.MantraExp;
        Log.Error($"MantraLevel level {level} not exist!");
        return 0;
    }
}
