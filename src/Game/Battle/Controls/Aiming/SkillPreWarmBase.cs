using Engine;

/// <summary>A part of a skill's template that acts while the skill is still being prepared.</summary>
public class SkillPreWarmBase : Component
{
    public virtual void OnSkillPrepare(Game.SkillInfo info, SkillBase skillBase) { }
}

/// <summary>Puts a marker where the skill will appear. The marker has to end itself.</summary>
public class SkillPreWarmShowRune : SkillPreWarmBase
{
    public SceneObject RunePrefab;

    public override void OnSkillPrepare(Game.SkillInfo info, SkillBase skillBase)
    {
        var marker = Templates.Copy(RunePrefab);
        marker.Position = skillBase.GetSpawnPos(info);
        World.Enter(marker);
    }
}
