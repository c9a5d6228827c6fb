using System.Numerics;
using Engine;
using Game;

/// <summary>Makes the one reached flinch for the length of his stun clip.</summary>
public class SkillBuffStun : SkillBuffGiver
{
    public bool enableLevelControl = true;
    public SkillArg hitLevel, hitRate;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (target.characterState.StunClip is not { } clip || target.ResistsControl("[buff]这个角色由于免疫控制，无受击效果")) return;
        if (enableLevelControl && !GameFormula.CalcControlSkillLevelHit(target, Of(hitLevel), Of(hitRate))) return;
        BuffStun.Stun(target, clip.Length, buffEffect, IconId);
    }
}

public enum RepelDirType { FromUser, FromSkill }

/// <summary>Throws the one reached back: the farther off he stands, the faster.</summary>
public class SkillBuffRepel : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public RepelDirType repelDirType;
    public SkillArg repelTime;

    /// <summary>Times his distance, per second. Below 0 it draws him in.</summary>
    public float repelSpeed = 10;
    public bool Fly = true;
    public float MaxHeight = 2;
    public bool EnableLevelControl = true;
    public SkillArg HitLevel, HitLevelRate;

    /// <summary>Who has more than the share <see cref="HitLifePercent"/> (0 to 1) of his life may resist.</summary>
    public bool EnableLifeControl = true;
    public SkillArg HitLifePercent, HitLifeRate;
    public bool MakeAttackTargetNull = true;
    public int IconId;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (!target.Lives() || target.ResistsControl("[buff]这个角色由于免疫控制，无击退效果")) return;
        bool byLevel = !EnableLevelControl || GameFormula.CalcControlSkillLevelHit(target, Of(HitLevel), Of(HitLevelRate));
        bool byLife = !EnableLifeControl || GameFormula.CalcControlSkillLifeHit(target, Of(HitLifePercent), Of(HitLifeRate));
        if (!byLevel || !byLife) return;
        var from = repelDirType == RepelDirType.FromUser && User is { } user ? user.Host : Host;
        if (Fly) BuffRepel.Init(target, true, MaxHeight, Of(repelTime));
        BuffRepel.Repel(target, Of(repelTime), repelSpeed, target.Host.Position - from.Position, IconId);
        if (MakeAttackTargetNull) User?.characterAttack.MakeAttackTargetNull();
    }
}

/// <summary>The one reached has to attack the caster, even if he is immune to control.</summary>
public class SkillBuffSarcasm : SkillBuffGiver
{
    public SkillArg time;
    public bool enableLevelControl = true;
    public SkillArg hitLevel, hitRate;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User is not { } user || enableLevelControl && !GameFormula.CalcControlSkillLevelHit(target, Of(hitLevel), Of(hitRate))) return;
        BuffSarcasm.Sarcasm(target, user, Of(time) * GameFormula.CalcTough(target, true), buffEffect, IconId);
        HUDText.SpawnDeBuff(target, "嘲讽");
    }
}

/// <summary>The one reached dashes the way from the caster to the point aimed at, up to the next wall.</summary>
public class SkillBuffSprint : SkillEffectBase
{
    private const float Farthest = 100;

    public SkillAffectIndex affectIndex;
    public float time = 1;

    /// <summary>Below 0 backwards.</summary>
    public float speed;
    public int IconId;

    protected override SkillAffectIndex Channel => affectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User is not { Host: var user }) return;
        var direction = SkillTargets.LevelWay(user.Position, Cast.position);
        if (direction == Vector3.Zero) direction = user.Forward;
        var ray = new Ray(user.Position, speed < 0 ? -direction : direction);
        var end = Physics.Raycast(ray, Farthest, LayerManager.ins.wall | LayerManager.ins.door, out var wall) ? wall.Point : ray.At(Farthest);
        BuffSprint.Sprint(target, speed, direction, end, time, IconId);
    }
}
