using System.Numerics;
using Engine;
using Game;

public enum SkillSpawnType { User, MountPoint, BuildIn, Target, None, LookAtTarget, LookAtTargetMountPoint, TargetFoot }

/// <summary>The rules for where a skill appears and where it looks.</summary>
[Record]
public class SkillSpawnInfo
{
    public SkillSpawnType pos, rot;
}

public partial class SkillBase
{
    /// <summary>Whether a cast strikes somebody so far away without a step towards him.</summary>
    public bool Strikes(float distance) => distance <= (runeInfo.runeType == SkillRuneType.Fixed ? runeInfo.reachRadius / 2 : useDistance);

    /// <summary>Where a cast will appear. Warnings ask the template.</summary>
    public Vector3 GetSpawnPos(in SkillInfo info)
    {
        switch (skillSpawnInfo.pos)
        {
            case SkillSpawnType.User when info.user.Exists(): return info.user.Chest;
            case SkillSpawnType.MountPoint when info.skillMountPoint.Exists(): return info.skillMountPoint.Position;
            case SkillSpawnType.BuildIn: return info.position;
            case SkillSpawnType.Target when info.target.Lives(): return info.target.Chest;
            case SkillSpawnType.TargetFoot when info.target.Lives(): return info.target.Host.Position;
            case SkillSpawnType.LookAtTarget:
                this.LogError("SkillSpawnType.LookAtTarget  can not used at position,please check");
                return Vector3.Zero;
            default: return Vector3.Zero;
        }
    }

    /// <summary>A rule that needs a target and has none follows the caster's facing.</summary>
    public Quaternion GetSpawnRot(in SkillInfo info, Vector3 pos)
    {
        var facing = info.user.Exists() ? info.user.Host.Rotation : Quaternion.Identity;
        return skillSpawnInfo.rot switch
        {
            SkillSpawnType.None => Quaternion.Identity,
            SkillSpawnType.BuildIn => info.rotation,
            SkillSpawnType.MountPoint when info.skillMountPoint.Exists() => info.skillMountPoint.Rotation,
            SkillSpawnType.Target or SkillSpawnType.TargetFoot when info.target.Exists() => info.target.Host.Rotation,
            SkillSpawnType.LookAtTarget when info.target.Exists() => Towards(info.target.Chest),
            SkillSpawnType.LookAtTargetMountPoint when info.target.Exists() => Towards(info.target.MountOf(mpType).Position),
            _ => facing,
        };

        Quaternion Towards(Vector3 point) => point == pos ? facing : Angles3.Look(point - pos);
    }
}
