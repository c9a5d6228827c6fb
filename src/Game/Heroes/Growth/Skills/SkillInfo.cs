namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// A skill as somebody holds it, at a rating and a level, with what his histories, his equipment and the rating itself
/// add. The level that skills are paid for is <see cref="BaseLevel"/>; effects grow with the level of the buff below.
/// </summary>
public partial class SkillInfo : BuffInfo
{
    public HeroInfo? Hero { get; }

    /// <summary>The place among the hero's skills, by which the server knows it.</summary>
    public int Index { get; private set; }
    public int Rating { get; private set; } = 1;
    public bool unlocked;
    public NotifyMark? NotifyMark { get; private set; }

    /// <summary>Added to the seconds of the cooldown.</summary>
    public float CDTimePlus { get; protected set; }
    public float AttackEarnings { get; private set; }

    /// <summary>Added to each effect's value and growth.</summary>
    public List<float?> EffectParams_a { get; } = [];
    public List<float?> EffectParams_b { get; } = [];
    public int BaseLevel { get; set; }
    public int ExtraLevel { get; private set; }

    public SkillInfo(int skillID) : this(null, Client.Skill.Item(skillID), 0) { }
    public SkillInfo(HeroInfo? hero, int skillID, int index) : this(hero, Client.Skill.Item(skillID), index) { }

    public SkillInfo(HeroInfo? hero, SkillData? data, int index) : base(data)
    {
        Hero = hero;
        Index = index;
        CalcBaseAttr();
    }

    public SkillInfo(HeroInfo? hero, SkillData? data, int index, int level) : this(hero, data, index) => BaseLevel = level;

    /// <param name="ja">[skill, rating, unlocked, level]; the level may be missing.</param>
    public void InitInfo(JArray ja, int index)
    {
        Rating = ja[1].AsInt();
        unlocked = ja[2].AsBool();
        BaseLevel = ja.Opt(3).OptInt(1);
        Index = index;
    }

    public JArray ToJsonArray() => [Data!.ID, Rating, unlocked, BaseLevel];

    public override int Level { get => BaseLevel + ExtraLevel; set => base.Level = value; }

    /// <summary>Only the player's own heroes have to learn their skills.</summary>
    public bool Unlocked { get => unlocked || Hero is not { Data.IsHero: true }; set => unlocked = value; }
    public bool IsMaxRating => Rating >= Data!.MaxRating;
    public int MaxLevel => Hero is null ? Level : Param.MaxLevel;
    public bool IsMaxLevel => BaseLevel >= MaxLevel;
    public bool IsReachHeroLevel => Hero is not null && BaseLevel >= Math.Max(1, (int)Hero.Level!);

    /// <summary>Seconds between two casts.</summary>
    public virtual float CDTime => CDTimePlus + OwnCDTime;

    private float OwnCDTime => Data!.CDTime + Data.CDTimeDamping * (Level - 1);
    private SkillParam Param => Data!.GetSkillParam(Rating) ?? Data.GetSkillParam(1)!;

    public override float? GetEffectParam(int index)
    {
        var param = Param;
        if (index >= param.EffectParams_a.Count) return null;
        level = Math.Max(level, 1);
        return Sum(param.EffectParams_a[index], EffectParams_a.ElementAtOrDefault(index)) is { } value
            ? value + (Sum(param.EffectParams_b[index], EffectParams_b.ElementAtOrDefault(index)) ?? 0) * (level - 1) : null;
    }

    private static float? Sum(float? a, float? b) => a is null ? b : b is null ? a : a + b;

    /// <summary>Back to what the skill and its rating give, before anything is applied anew.</summary>
    public void CalcBaseAttr()
    {
        ExtraLevel = 0;
        CDTimePlus = 0;
        EffectParams_a.Clear();
        EffectParams_b.Clear();
        if (Data is not { IsNullSkill: false }) return;
        AttackEarnings = Data.Earnings;
        for (int i = GetEffectParamCount(); i > 0; i--)
        {
            EffectParams_a.Add(null);
            EffectParams_b.Add(null);
        }
        if (Client.Skill.GetSkillBuffData(Data.ID, Rating) is not { } buffs) return;
        foreach (var buff in buffs)
        {
            CDTimePlus += buff.CDTime;
            AttackEarnings += buff.AttackEarnings;
            for (int i = 0; i < Math.Min(EffectParams_a.Count, buff.EffectParams.Count); i++)
                EffectParams_a[i] = Sum(EffectParams_a[i], buff.EffectParams[i]);
        }
    }

    public void ApplyHistoryArr(HistoryInfo history)
    {
        CDTimePlus += OwnCDTime * history.Data.CDTime;
        ExtraLevel += history.Data.ExtraLevel;
    }

    public void ApplySuitArr(EquipSuitData suit)
    {
        CDTimePlus += suit.CDTime;
        ExtraLevel += suit.ExtraLevel;
        AttackEarnings += suit.Earnings;
        for (int i = 0; i < suit.EffectParams.Count; i++)
        {
            if (suit.EffectParams[i] is not { } text) continue;
            var parts = text.Split('|');
            if (parts.Length != 2) Log.Error("SkillParam incorrect! Param=" + text);
            Add(EffectParams_a, i, parts[0]);
            if (parts.Length > 1) Add(EffectParams_b, i, parts[1]);
        }
    }

    private static void Add(List<float?> sums, int place, string text)
    {
        if (place < sums.Count && float.TryParse(text, CultureInfo.InvariantCulture, out var value)) sums[place] = Sum(sums[place], value);
    }
}
