using System.Numerics;
using Engine;
using Game;

/// <summary>Casts another skill, with a copy of this cast's data, for each character on a channel.</summary>
public class SkillSpawnSubSkill : SkillEffectBase
{
    public SkillAffectIndex AcceptIndex;
    public SkillBase SubSkill;

    protected override SkillAffectIndex Channel => AcceptIndex;

    protected override void HandleOnSkillAffect(CharacterCom target) => CastAnother(SubSkill, CastFor(target));

    protected virtual SkillInfo CastFor(CharacterCom reached) => Cast;
}

public class SkillSpawnSubSkillAtNewMp : SkillSpawnSubSkill
{
    public MountPointType NewMp;

    protected override SkillInfo CastFor(CharacterCom reached) => Cast with { skillMountPoint = User?.MountOf(NewMp) };
}

public class SkillSpawnSubSkillAtNewMpWithTarget : SkillSpawnSubSkillAtNewMp
{
    protected override SkillInfo CastFor(CharacterCom reached) => base.CastFor(reached) with { target = reached };
}

/// <summary>The one reached becomes the sub-skill's mount point, not its target.</summary>
public class SkillSpawnSubSkillAtTarget : SkillSpawnSubSkill
{
    protected override SkillInfo CastFor(CharacterCom reached) => Cast with { skillMountPoint = reached.Host };
}

/// <summary>Each character on the channel earns one cast of a skill when the caster dies.</summary>
public class SkillSpawnedSkillOnDeath : SkillEffect
{
    public SkillBase Skill;

    protected override void HandleOnSkillAffect(CharacterCom target) => WatchDeath(cast => CastAnother(Skill, cast));
}

/// <summary>Casts a skill when the caster dies.</summary>
public class SkillBlew : SkillBaseAssist
{
    public SkillBase subSkill;

    protected override void OnSpawned() => WatchDeath(cast => CastAnother(subSkill, cast));
}

/// <summary>Puts an effect on whom a picker above it has reached at the spawn.</summary>
public class SkillSpawnEffect : SkillBaseAssist
{
    public bool NeedFollow;
    public SceneObject Effect;

    protected override void OnSpawned()
    {
        foreach (var character in skillBase.CharacterAffected)
        {
            var effect = Pool.SpawnEffect(Effect, character.Host.Position, Quaternion.Identity);
            if (NeedFollow) effect?.Get<SkillFollowTargetMountPointPos>()?.Target = character;
        }
    }
}
