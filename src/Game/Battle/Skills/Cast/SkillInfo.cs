namespace Game;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The data of one cast. Whoever gets it gets a copy.</summary>
public struct SkillInfo
{
    /// <summary>The skill's parameters at its level; read them through <see cref="SkillArg"/>.</summary>
    public float?[]? args;

    /// <summary>The share of the caster's attack that goes into damage and healing.</summary>
    public float attackEarning;

    /// <summary>The sides that the cast reaches.</summary>
    public CharacterUnion affectUnion;

    /// <summary>The point aimed at.</summary>
    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;

    /// <summary>None when a game mode casts.</summary>
    public CharacterCom? user;
    public CharacterCom? target;
    public SceneObject? skillMountPoint;
    public bool isPassive;
    public GameClient.SkillInfo? ClientInfo;

    /// <summary>Hits take the caster's fixed share of the victim's life instead of what the formula gives.</summary>
    public bool DirectDamagePercentage;

    public SkillInfo(CharacterSkillSlot slot, Vector3 position, Quaternion rotation, CharacterCom? user, CharacterCom? target,
        SceneObject? skillMountPoint, bool isPassive, bool directDamagePercentage)
    {
        args = slot.args;
        attackEarning = slot.attackEarning;
        ClientInfo = slot.clientInfo;
        this.position = position;
        this.rotation = rotation;
        this.user = user;
        this.target = target;
        this.skillMountPoint = skillMountPoint;
        this.isPassive = isPassive;
        DirectDamagePercentage = directDamagePercentage;
    }

    public SkillInfo(float?[]? args, CharacterUnion affectUnion)
    {
        this.args = args;
        this.affectUnion = affectUnion;
    }
}
