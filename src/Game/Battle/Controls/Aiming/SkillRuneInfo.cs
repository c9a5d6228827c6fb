using Engine;

/// <summary>The marker that a skill is aimed with. A fixed one is a circle that an enemy's warning draws around himself.</summary>
public enum SkillRuneType { None, Circle, Sector, Line, Fixed }

/// <summary>What is drawn on the ground before a skill is cast.</summary>
[Record]
public class SkillRuneInfo
{
    /// <summary>An enemy warns of it.</summary>
    public bool ShowPreWarn = true;
    public SkillRuneType runeType;

    /// <summary>The radius of a circle or sector, the length of a line.</summary>
    public float reachRadius = 10;
}
