namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.SQLite;

/// <summary>A skill with all its ratings. What is the same for each of them comes from the rating read first.</summary>
public class SkillData
{
    public int ID { get; }
    public int MinRating { get; set; }
    public int MaxRating { get; set; }

    /// <summary>In the order of the table.</summary>
    public Dictionary<int, SkillParam> SkillParam { get; } = [];

    private readonly SkillParam? first;

    private SkillData() { }

    public SkillData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        MinRating = MaxRating = 1;
        first = new SkillParam(row);
        AddSkillParam(first);
    }

    /// <summary>Stands for no skill.</summary>
    public static SkillData CreateDefault() => new();

    public bool IsNullSkill => ID == 0;

    private SkillParam First => first ?? throw new InvalidOperationException("No skill has no properties.");
    public string Name => First.Name;
    public SpriteData Icon => First.Icon;
    public string Description => First.Description;
    public float CDTime => First.CDTime;
    public float CDTimeDamping => First.CDTimeDamping;
    public bool Initiative => First.Initiative;
    public bool IsGameSkill => First.IsGameSkill;
    public bool IsShowInGame => First.IsShowInGame;
    public string Prefab => First.Prefab;
    public float Earnings => First.Earnings;
    public List<float?> EffectParams_a => First.EffectParams_a;
    public List<float?> EffectParams_b => First.EffectParams_b;

    public void AddSkillParam(SkillParam sp)
    {
        if (!SkillParam.TryAdd(sp.Rating, sp))
        {
            Log.Error(sp.Name + "rating 数据重复");
            return;
        }
        MinRating = Math.Min(MinRating, sp.Rating);
        MaxRating = Math.Max(MaxRating, sp.Rating);
    }

    public SkillParam? GetSkillParam(int Grade) => SkillParam.GetValueOrDefault(Grade);
    public int GetEffectParamCount(int Grade) => SkillParam[Grade].EffectParams_a.Count;

    /// <summary>What an effect is worth at a level; null when the rating has no such effect.</summary>
    public float? GetEffectParam(int index, int level, int Grade)
    {
        var param = SkillParam[Grade];
        if (index >= param.EffectParams_a.Count) return null;
        return param.EffectParams_a[index] + param.EffectParams_b[index] * (Math.Max(level, 1) - 1);
    }

    /// <summary>The description with its numbers at level 1.</summary>
    public string GetDescription(int Grade) =>
        FillDescription(SkillParam[Grade].Description, GetEffectParamCount(1), index => GetEffectParam(index, 1, 1));

    /// <summary>Puts numbers in the places of "$1", "$2" and so on.</summary>
    internal static string FillDescription(string text, int count, Func<int, float?> value)
    {
        for (int i = 1; i <= count; i++)
            text = text.Replace("$" + i.ToString(CultureInfo.InvariantCulture), (value(i - 1) ?? 0).ToString("0.##", CultureInfo.InvariantCulture));
        return text;
    }
}
