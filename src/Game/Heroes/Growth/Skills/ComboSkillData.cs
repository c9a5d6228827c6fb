namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

/// <summary>When a combo works: as soon as the player owns its heroes, or while they fight in one team.</summary>
public enum ComboSkillType { Own = 1, InTeam, All }

/// <summary>A skill that up to five heroes gain together.</summary>
public class ComboSkillData
{
    public int ID { get; }
    public ComboSkillType Type { get; }
    public SkillData? Skill { get; }

    /// <summary>The heroes' numbers in the catalogue.</summary>
    public List<int> ComboHeros { get; } = [];

    public ComboSkillData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Type = (ComboSkillType)(int)row.GetValue("ComboType");
        Skill = Client.Skill.Item((int)row.GetValue("SkillID"));
        for (int i = 1; i <= 5; i++)
            if (row.GetNullable<int>($"Hero{i}_ID") is { } hero) ComboHeros.Add(hero);
    }

    public int MinLevel => 1;

    /// <summary>Rarer heroes make stronger combos.</summary>
    public int Level => ComboHeros.Sum(id => Client.Hero.GetBaseData(id)?.InitRank ?? 0);

    public bool CheckHero(int heroId) => ComboHeros.Contains(heroId);
    public bool CheckHero(HeroInfo? hero) => hero is not null && CheckHero(hero.Data.Data.ID);

    /// <summary>One hero for each that the combo names, or null when somebody is missing.</summary>
    public List<HeroInfo>? CheckHeros(List<HeroInfo?> heros)
    {
        var group = new List<HeroInfo>();
        foreach (var id in ComboHeros)
        {
            if (heros.Find(hero => hero?.Data.Data.ID == id) is not { } hero) return null;
            group.Add(hero);
        }
        return group;
    }

    public List<List<HeroData>> GetHeroDatas() => ComboHeros.ConvertAll(Client.Hero.GetHeroDatas);

    public string GetDescription()
    {
        if (Skill is null) return "";
        var text = Skill.Description;
        for (int i = 1; i <= Skill.GetEffectParamCount(1); i++)
            text = text.Replace($"${i}", Skill.GetEffectParam(i - 1, Level, 1)?.ToString(CultureInfo.InvariantCulture) ?? "");
        return text;
    }
}

/// <summary>A combo that works.</summary>
public class ComboSkillInfo(ComboSkillData data)
{
    public ComboSkillInfo(int id) : this(Client.Skill.GetComboSkillData(id) ?? throw new ArgumentException($"There is no combo {id}.", nameof(id))) { }

    public BuffInfo SkillInfo { get; } = new(data.Skill, data.Level);
    public ComboSkillData ComboSkillData { get; } = data;
}
