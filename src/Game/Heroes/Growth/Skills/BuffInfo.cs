namespace GameClient;

/// <summary>A skill held at a level, which strengthens its owner's heroes.</summary>
public class BuffInfo(int skillID)
{
    private int level;

    public SkillData? Data { get; } = Client.Skill.Item(skillID);
    public virtual int Level { get => level; set => level = Math.Max(value, 0); }
}
