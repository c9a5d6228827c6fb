using System.Numerics;

/// <summary>One request to use a skill.</summary>
public class SkillUseInfo
{
    public int skillIndex;
    public Vector3 skillPosition;

    /// <summary>Called when the use is refused or given up.</summary>
    public Action? cancelSkillCallback;
    public Action? skillOverCallback;

    /// <summary>The point lies beyond reach, and the caster runs there first.</summary>
    public bool runToSkillPos;
}
