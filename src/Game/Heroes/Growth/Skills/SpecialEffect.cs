namespace GameClient;

using System.Globalization;
using NorPlugin.Data.SQLite;

public enum SpecialEffectType { DamageEffect = 101, SkillLvlEffect = 201 }

/// <summary>Something that happens only between certain heroes. One whose kind has no class of its own does nothing.</summary>
public class SpecialEffect
{
    public int ID { get; }

    /// <summary>All of them must hold.</summary>
    public List<IEffectCondition> conditions { get; } = [];
    public string Effect { get; }
    public float Paraml { get; }
    public string Describe { get; }
    public SpecialEffectType Type { get; set; }

    public SpecialEffect(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        var kinds = ((string)row.GetValue("Condition")).Split('|');
        var values = ((string)row.GetValue("CParam")).Split('|');
        for (int i = 0; i < kinds.Length; i++)
            if (CreateCondition(kinds[i], values[i]) is { } condition) conditions.Add(condition);
        Effect = (string)row.GetValue("Effect");
        Paraml = float.Parse(row.OptValue("EParam", "0"), CultureInfo.InvariantCulture);
        Type = (SpecialEffectType)(int)row.GetValue("SpeEffType");
        Describe = (string)row.GetValue("Describe");
    }

    private static IEffectCondition? CreateCondition(string kind, string value) => kind switch
    {
        "TargetHeroID" => new HeroIDCdt(value, true),
        "MurderHeroID" => new HeroIDCdt(value, false),
        "TargetHeroCareer" => new HeroCareerCdt(int.Parse(value, CultureInfo.InvariantCulture), true),
        "MurderHeroCareer" => new HeroCareerCdt(int.Parse(value, CultureInfo.InvariantCulture), false),
        _ => null,
    };

    protected bool Judge(HeroInfo muderer, HeroInfo target) => conditions.TrueForAll(condition => condition.Judge(muderer, target));
}

/// <summary>Changes what a hit takes, on the side of whoever carries it.</summary>
public class DamageEffect(DbReader row) : SpecialEffect(row)
{
    public void EffectDamage(ref float damage, HeroInfo muderer, HeroInfo target)
    {
        if (!Judge(muderer, target)) return;
        switch (Effect)
        {
            case "AddDamagePct": damage *= (float)(Paraml * 0.1 + 1); break;
            case "AddDamage": damage += Paraml; break;
            case "ReduceDamagePct": damage *= (float)(1 - Paraml * 0.1); break;
            case "ReduceDamage": damage -= Paraml; break;
        }
    }
}

/// <summary>Lifts or lowers the level of a skill.</summary>
public class SkillLvlEffect(DbReader row) : SpecialEffect(row)
{
    public void EffectSkill(ref int lvl, HeroInfo murder, HeroInfo target)
    {
        if (!Judge(murder, target)) return;
        switch (Effect)
        {
            case "LvlUP": lvl += (int)Paraml; break;
            case "LvlDown": lvl = Math.Max(1, lvl - (int)Paraml); break;
        }
    }
}

public interface IEffectCondition
{
    /// <param name="muderer">Who hits.</param>
    bool Judge(HeroInfo muderer, HeroInfo target);
}

/// <summary>The hero's number contains some digits; "0" takes everybody.</summary>
public class HeroIDCdt(string heroID, bool isTarget) : IEffectCondition
{
    public bool Judge(HeroInfo muderer, HeroInfo target) =>
        heroID == "0" || (isTarget ? target : muderer).Data.ID.ToString(CultureInfo.InvariantCulture).Contains(heroID, StringComparison.Ordinal);
}

/// <summary>The hero has none of some careers, which add up as bits; 0 takes everybody.</summary>
public class HeroCareerCdt(int heroCrrer, bool isTarget) : IEffectCondition
{
    public bool Judge(HeroInfo muderer, HeroInfo target) =>
        heroCrrer == 0 || ((isTarget ? target : muderer).Data.Data.Career?.ID & heroCrrer) is null or 0;
}
