namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A copy of an artifact: one of the player's, or the main one of somebody else.</summary>
public partial class ArtifactInfo
{
    public const int SKILL_COUNT = 3;

    public ArtifactData Data { get; }

    /// <summary>Tells the copies of one artifact apart, from 1 on.</summary>
    public int Index { get; internal set; }
    public ArtifactLevel Level { get; } = new(0, 0);

    /// <summary>What the player fires in a fight.</summary>
    public ArtifactSkillInfo MainSkill { get; private set; }

    /// <summary>The talents by slot. Closed slots have theirs, too; any slot may be empty.</summary>
    public List<ArtifactSkillData?> Skills { get; } = [null, null, null];

    /// <summary>By the server's clock; 0 for one that lasts.</summary>
    public long EndTime { get; }

    /// <summary>As they were last asked for; null until then.</summary>
    public List<DiscardArtifactData>? DiscardedTalents { get; private set; }

    /// <param name="json">{"ID", "Level", "Exp", "MainSkill", "EndTime", "Skill": [talent, …]}</param>
    public ArtifactInfo(JObject json, int index)
    {
        Data = Client.Artifact.Item(json["ID"].AsInt()) ?? throw new JInvalidTypeException($"No artifact {json["ID"]}!");
        Index = index;
        Level.SetValue(json["Level"].AsInt(), json["Exp"].AsInt());
        MainSkill = new ArtifactSkillInfo(json["MainSkill"].AsInt(), Data.Grade, Level);
        EndTime = json["EndTime"].OptLong();
        LoadSkill(json["Skill"].OptArray());
    }

    /// <summary>A likeness that belongs to nobody.</summary>
    public ArtifactInfo(ArtifactInfo info)
    {
        Data = info.Data;
        Level.SetValue(info.Level);
        MainSkill = new ArtifactSkillInfo(info.MainSkill.Data?.ID ?? 0, Data.Grade, Level);
        Skills = [.. info.Skills];
    }

    public bool IsMain => Client.Me.Artifact == this;
    public bool IsExpired => Data.TimeType != TimeType.Always && Client.System.NowTimeStamp >= EndTime;

    /// <summary>What every hero of the team gains.</summary>
    public PrimaryAttr Attr => Data.BaseAttr + Data.PlusAttr * Level.Level;

    /// <summary>The experience that it gives when it is eaten.</summary>
    public int ExpConvert => Data.Grade.ExpBase + (int)(Data.Grade.ExpConvert * Level.Exp);

    public bool IsSkillUnlock(int index) => index is >= 0 and < SKILL_COUNT && !Data.IsMat && Level >= GetUnLockLevel(index);
    public int GetUnLockLevel(int index) => Client.System.GetMiscValue<int>("Artifact.SkillUnlock_" + index);

    /// <param name="highlightColor">For the lines that the artifact is known for; empty for none.</param>
    public string GetAttrDesc(string highlightColor)
    {
        var (attr, marks) = (Attr, Data.HighLight);
        return string.Join('\n', Line("基础生命+", attr.Life, marks.Life), Line("物理攻击+", attr.Attack, marks.Attack),
            Line("法术攻击+", attr.Attack, marks.Attack), Line("物理护甲+", attr.Armor, marks.Armor), Line("法术护甲+", attr.Armor, marks.Armor));

        string Line(string label, float value, float mark)
        {
            var line = label + AttrText.Number(value, AttrText.Decimal);
            return mark > 0 && highlightColor.Length > 0 ? $"<color=\"{highlightColor}\">{line}</color>" : line;
        }
    }

    /// <summary>Talents count whether their slot is open or not.</summary>
    public int GetBattlePoint()
    {
        var attr = Attr;
        var point = attr.Life * 0.244f + (attr.Attack + attr.Attack) * 0.323f + (attr.Armor + attr.Armor) * 0.125f + Level * 65;
        foreach (var talent in Skills) point += 100 * (talent?.Rating.Grade ?? 0);
        return (int)point;
    }

    /// <summary>Slots beyond the list keep their talents.</summary>
    public void LoadSkill(JArray list)
    {
        for (int i = 0; i < Math.Min(list.Count, SKILL_COUNT); i++)
            Skills[i] = list[i].IsNumber ? Client.Artifact.Skills.GetValueOrDefault(list[i].AsInt()) : null;
    }

    public ArtifactIntensifier GetIntensifier() => new(this);
    public void Remove() => Client.Artifact.RemoveInfo(Data.ID, Index);

    /// <summary>The main skill grows with the level.</summary>
    internal void SetLevel(int level, int exp)
    {
        Level.SetValue(level, exp);
        MainSkill = new ArtifactSkillInfo(MainSkill.Data?.ID ?? 0, Data.Grade, level);
    }
}
