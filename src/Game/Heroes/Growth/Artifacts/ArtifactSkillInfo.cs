namespace GameClient;

/// <summary>An artifact's main skill, or the skill behind one of its talents. It has no hero, and its <see cref="SkillInfo.Level"/> reads 0.</summary>
public class ArtifactSkillInfo : SkillInfo
{
    /// <summary>The one effect of a main skill that grows with the artifact's level; the others follow its grade.</summary>
    public const int CustomColumn = 0;

    /// <summary>Only a main skill has one.</summary>
    public ArtifactGradeData? Grade { get; }

    public ArtifactSkillInfo(int skillID, int level) : base(skillID) => this.level = Math.Max(level, 0);

    /// <param name="level">That of the artifact.</param>
    public ArtifactSkillInfo(int skillID, ArtifactGradeData grade, int level) : this(skillID, level + 1)
    {
        Grade = grade;
        CalcCdTime();
    }

    public void CalcCdTime()
    {
        if (Data is { IsNullSkill: false }) CDTimePlus = Data.CDTime * (1 - (Grade?.SkillBoost ?? 0));
    }

    public override float? GetEffectParam(int index) =>
        index == CustomColumn || Grade is null ? base.GetEffectParam(index) : Data!.GetEffectParam(index, Grade.SkillLevel, 1);
}
