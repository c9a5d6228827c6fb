using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>One skill of a character: what the hero has learnt, the template that is cast, and the cooldown.</summary>
[Record]
public class CharacterSkillSlot
{
    /// <summary>Cast once, when the fight is set up.</summary>
    public bool isPassive;

    /// <summary>The figure's clip for the cast. Without one the skill is cast at once.</summary>
    public string clip = "";

    /// <summary>The skill's template says where it starts; else <see cref="mountPointType"/> does.</summary>
    public bool useSkillBuildInMountPoint = true;
    public MountPointType mountPointType;
    public string skillObjectName = "";

    /// <summary>Seconds for which the ground warns of an enemy's cast.</summary>
    public float TriggerTime = 1;

    public Clip? animation;
    [State] public SkillBase? skillObject;
    [State] public SceneObject? gatherEffect;

    /// <summary>The skill's uses are spent.</summary>
    [State] public bool NoMoreChance;

    /// <summary>A passive skill that works.</summary>
    [State] public bool isActive;
    [State] public bool unlocked, controlByPlayer;
    [State] public float?[] args = [];
    [State] public float CD, currentCD, attackEarning;
    [State] public int index;
    [State] public CharacterSkill Owner;
    [State] public GameClient.SkillInfo? clientInfo;

    /// <summary>The cast that was prepared last.</summary>
    [State] public Game.SkillInfo skillInfo;

    public bool Useable => clientInfo is not null && unlocked && currentCD <= 0;

    public virtual void InitData(GameClient.SkillInfo skillInfo, int index, CharacterCom? owner)
    {
        clientInfo = skillInfo;
        this.index = index;
        if (owner is not null) Owner = owner.characterSkill;
        if (skillInfo.Data is not { IsNullSkill: false } data) return;

        skillObjectName = data.Prefab;
        unlocked = skillInfo.Unlocked;
        CD = skillInfo.CDTime * (GameManager.ins?.gameModeBase.SkillCdReduce ?? 1);
        if (unlocked && !isPassive) StartHalfCd();
        args = new float?[skillInfo.GetEffectParamCount()];
        for (int i = 0; i < args.Length; i++) args[i] = skillInfo.GetEffectParam(i);
        attackEarning = skillInfo.AttackEarnings;
        if (unlocked && isPassive) isActive = true;
    }

    /// <summary>Fetches the skill's template; a passive skill begins to work.</summary>
    public virtual void Init()
    {
        if (!unlocked) return;
        skillObject = CharacterManager.GetPreloadSkill(skillObjectName);
        InitGatherEffect();
        if (skillObject is null) Log.Info("getNullSkillObject");
        else if (isPassive)
        {
            var cast = Cast(Vector3.Zero, Quaternion.Identity, null, skillObject.mpType);
            Owner.Keep(SkillBase.SpawnSkill(skillObject, cast, true));
        }
    }

    public virtual void InitGatherEffect()
    {
        gatherEffect?.Destroy();
        gatherEffect = null;
        if (!unlocked || skillObject?.gatherEffect is not { } template) return;
        gatherEffect = Templates.Copy(template);
        gatherEffect.Active = false;
        gatherEffect.LocalPosition = Vector3.Zero;
        gatherEffect.LocalRotation = Quaternion.Identity;
        World.Enter(gatherEffect, Owner.MountOf(skillObject.gatherMPType));
    }

    public virtual void Prepare(SkillUseInfo? useInfo)
    {
        StartCd();
        var target = Owner.skillTarget;
        Aim(useInfo?.skillPosition ?? Owner.Position, Quaternion.Identity, target.Exists() && target.characterHealth.isAlive ? target : null);
    }

    private protected void Aim(Vector3 position, Quaternion rotation, CharacterCom? target)
    {
        if (skillObject is null) return;
        gatherEffect.SetShown(true);
        skillInfo = Cast(position, rotation, target, useSkillBuildInMountPoint ? skillObject.mpType : mountPointType);
        if (skillObject is { PlayAudioWhenPrepare: true, skillAudio: { } sound }) Owner.characterVoice.PlayOnce(sound);
        skillObject.CallPreWarm(skillInfo);
    }

    private Game.SkillInfo Cast(Vector3 position, Quaternion rotation, CharacterCom? target, MountPointType mount) =>
        new(this, position, rotation, Owner, target, Owner.MountOf(mount), isPassive, Owner.characterAttack.DirectDamage);

    /// <summary>Casts what was prepared. Null when the skill has no template.</summary>
    public virtual SkillBase? Spawn() => skillObject is null ? null : SkillBase.SpawnSkill(skillObject, skillInfo, true);

    public void StartCd() => currentCD = CD;
    public void StartHalfCd() => currentCD = CD * 0.5f;
    public void ResetCD() => currentCD = 0;

    public void UpdateCd(CharacterCom? character)
    {
        if (unlocked && !isPassive && currentCD > 0) currentCD -= Clock.Delta * (character?.characterBuff.buffSpeedUpCd.finalValue ?? 1);
    }

    public void ResetData()
    {
        unlocked = NoMoreChance = isActive = controlByPlayer = false;
        CD = currentCD = attackEarning = index = 0;
        args = [];
        Owner = null!;
        clientInfo = null;
    }
}
