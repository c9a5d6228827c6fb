namespace GameClient;

using System.Globalization;
using NorPlugin.Data.Json;

/// <summary>A skill held at a level, which strengthens its owner's heroes.</summary>
public class BuffInfo
{
    protected int level;

    public SkillData? Data { get; }

    /// <summary>When a timed buff ends, by the server's clock; 0 for none, and once a team looks after it.</summary>
    public long EndTime { get; set; }

    public BuffInfo(SkillData? data) => Data = data;
    public BuffInfo(SkillData? data, int level) : this(data) => this.level = Math.Max(level, 0);
    public BuffInfo(int skillID) : this(Client.Skill.Item(skillID)) { }

    /// <param name="json">{"ID": …, "Level": …}</param>
    public BuffInfo(JObject json) : this(Client.Skill.Item(json["ID"].AsInt()), json["Level"].AsInt()) { }

    /// <param name="text">"skill|level,skill|level", as tables write it.</param>
    public static List<BuffInfo> ReadList(string text) => [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(entry =>
    {
        var parts = entry.Split('|');
        return new BuffInfo(int.Parse(parts[0], CultureInfo.InvariantCulture)) { Level = int.Parse(parts[1], CultureInfo.InvariantCulture) };
    })];

    public virtual int Level { get => level; set => level = Math.Max(value, 0); }

    /// <summary>What an effect is worth at the level.</summary>
    public virtual float? GetEffectParam(int index) => Data!.GetEffectParam(index, Level, 1) ?? 0;

    public int GetEffectParamCount() => Data!.GetEffectParamCount(1);

    public string GetDescription() => SkillData.FillDescription(Data!.Description, GetEffectParamCount(), GetEffectParam);

    /// <summary>
    /// Adds what a skill that isn't fought with does for attributes. Each of its words changes the sums as the words and
    /// buffs before it have left them.
    /// </summary>
    public void ApplySkillAttr(ref PrimaryAttr baseAttr, ref ExtraBuff baseBuff)
    {
        if (Data is not { IsNullSkill: false, IsGameSkill: false }) return;
        var words = Data.Prefab.Split('|');
        for (int i = 0; i < words.Length; i++)
            if (GetEffectParam(i) is { } amount) Apply(words[i], amount, ref baseAttr, ref baseBuff);
    }

    private static void Apply(string word, float amount, ref PrimaryAttr attr, ref ExtraBuff buff)
    {
        var factor = amount / 100 + 1;
        switch (word)
        {
            case "AddLife": attr.Life += amount; break;
            case "AddLifePct": attr.Life *= factor; break;
            case "AddAttack": attr.Attack += amount; break;
            case "AddAttackPct": attr.Attack *= factor; break;
            case "AddPArmor": attr.Armor += amount; break;
            case "AddArmorPct": attr.Armor *= factor; break;
            case "AddAttr":
                attr.Life *= factor;
                attr.Attack *= factor;
                attr.Armor *= factor;
                break;
            case "AddMoveSpeed": attr.MoveSpeed *= factor; break;
            case "AddAttackRate": attr.AttackRate *= factor; break;
            case "AddCritical": buff.Critical += amount; break;
            case "AddCriticalPct": buff.Critical *= factor; break;
            case "AddCriticalLvPct": buff.CriticalLv *= factor; break;
            case "AddDeCritical": buff.DeCritical += amount; break;
            case "AddDeCriticalPct": buff.DeCritical *= factor; break;
            case "AddPVampirism": buff.Vampirism += amount; break;
            case "AddVampirismPct": buff.Vampirism *= factor; break;
            case "AddDeArmor": buff.DeArmor += amount; break;
            case "AddDeArmorPct": buff.DeArmor *= factor; break;
            case "AddHit": buff.Hit += amount; break;
            case "AddHitPct": buff.Hit *= factor; break;
            case "AddDodge": buff.Dodge += amount; break;
            case "AddDodgePct": buff.Dodge *= factor; break;
            case "AddDeDamage": buff.DeDamage += amount; break;
            case "AddDeDamagePct": buff.DeDamage *= factor; break;
        }
    }
}
