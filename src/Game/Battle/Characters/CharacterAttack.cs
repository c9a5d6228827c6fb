using System.Numerics;
using Engine;
using GameClient;
using Event = CharacterFSM.Event;

/// <summary>A character's attack values, and whom he attacks. The blows themselves are in the other half.</summary>
public partial class CharacterAttack : CharacterCom
{
    private const float SightLength = 100;

    public static float extraAttackDistance;

    /// <summary>At this rate his attack clips play as they are.</summary>
    public float baseAttackRate = 1;

    /// <summary>The blows of his combination, in order.</summary>
    public List<CharacterAttackSlot> AttackSlots = [];

    /// <summary>He follows a target that leaves his reach; else he looks for another one.</summary>
    public bool lockTarget;

    /// <summary>His reach is only judged between two blows.</summary>
    public bool alwaysFinishAttack;
    public float attackRadius = 2, alertRadius = 10;

    /// <summary>How far he looks, and for how long, after one of his side was hurt or saw an enemy.</summary>
    public float extraHurtAlertRadius = 35, extraAlertTime = 0.2f;
    public bool AutoFindTarget = true;

    /// <summary>Scripts let his casts take a share of their victim's life.</summary>
    public bool DirectDamage;
    public float DirectDamagePercentage = 0.5f;

    [State] public CharacterUnion enemyUnion, allyUnion;
    [State] public LayerMask attackLayer, allyLayer;

    /// <summary>Each with what buffs add, and as the hero has it.</summary>
    [State] public float Power, originPower, Critical, originCritical, Hit, OriginHit, CriticalLv, OriginCriticalLv, DeArmor, OriginDeArmor;
    [State] public float atackEarning;

    /// <summary>Added to the chance of others to hit him critically.</summary>
    [State] public float ExtraBeCritical;
    [State] public CharacterCom? attackTarget, lastAttackTarget, ForceAttackTarget;

    /// <summary>From his first frame on.</summary>
    public Hatred? Hatred;
    public Action<CharacterCom>? doFindTarget;

    [State] private float _originAlertRadius;
    [State] private Countdown extraAlert;
    [State] private readonly List<CharacterCom> enemyInRadius = [];

    public CharacterCom? LastAttackTarget => lastAttackTarget.Exists() ? lastAttackTarget : CharacterManager.FindNearstEneny(this);

    private bool IsAttacking => characterState.IsCurrentState(CharacterFSM.State.Attack);
    private CharacterCom? Forced => IsAlive(ForceAttackTarget) ? ForceAttackTarget : null;

    [State] private double keepsOffUntil;

    protected override void OnCreated()
    {
        base.OnCreated();
        characterState.doAttackEnd += OnAttackEndManual;
    }

    protected override void OnStarted()
    {
        _originAlertRadius = alertRadius;
        Hatred = new Hatred(this);
    }

    protected override void OnDestroyed() => Hatred?.StopListening();

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity)
    {
        var (attr, buff) = heroInfo.FightAttrBuff;
        var hero = heroInfo.Data.Data;
        Power = originPower = attr.Attack * (applyIntensity && Client.Game.MapInfo is { } map ? map.AttrFactor.Attack : 1);
        InitAttackRate(hero.AttackRate);
        attackRadius = hero.AttackRange;
        if (alertRadius < attackRadius) alertRadius = attackRadius + 2;
        atackEarning = hero.Earnings;
        Critical = originCritical = buff.Critical;
        Hit = OriginHit = buff.Hit;
        CriticalLv = OriginCriticalLv = buff.CriticalLv;
        DeArmor = OriginDeArmor = buff.DeArmor;
        if (atackEarning == 0) Log.Error("英雄:" + hero.Name + " 收益为0,！！！！！！请检查数值");
    }

    public override void OnFinishApplyHeroInfo()
    {
        for (int i = 0; i < AttackSlots.Count; i++) AttackSlots[i].InitAttackSlot(this, i);
    }

    public void AttackTarget(CharacterCom? target)
    {
        if (target.Exists()) attackTarget = target;
    }

    public void StopAttack() => attackTarget = null;
    public void MakeAttackTargetNull() => attackTarget = null;

    public bool IsKeepingOff => Clock.SceneTime < keepsOffUntil;

    /// <summary>Lets go of his target, and looks for none for so many seconds.</summary>
    public void KeepOff(float seconds)
    {
        StopAttack();
        keepsOffUntil = Clock.SceneTime + seconds;
    }

    public void ExtraHurtAlert()
    {
        extraAlert = new(extraAlertTime);
        alertRadius = extraHurtAlertRadius;
    }

    /// <summary>From his own middle to that of a target he can just hit.</summary>
    public float ReachFor(CharacterCom target) => attackRadius + target.characterHealth.skinRadius;

    public bool IsAlreadyReachAttackRange() =>
        attackTarget.Exists() && DistanceTo(attackTarget) <= ReachFor(attackTarget) - 0.1f + extraAttackDistance
        && !characterControl.IsBarred(attackTarget.Position, SightLength);

    /// <param name="time">The share of the turn that is made now.</param>
    public void SmoothLookAt(SceneObject target, float time)
    {
        // Level, or he would lean back to follow somebody who is thrown into the air.
        var direction = (target.Position - Position) with { Y = 0 };
        if (direction.LengthSquared() < 1e-8f) return;
        if (Vector3.Dot(Host.Forward, direction) < direction.Length() * 0.99999f) Host.Rotation = Quaternion.Lerp(Host.Rotation, Angles3.Look(direction), time);
    }

    private static bool IsAlive(CharacterCom? other) => other.Exists() && other.characterHealth.isAlive;

    protected override void OnFrame()
    {
        if (extraAlert.IsDue()) alertRadius = _originAlertRadius;
        if (attackTarget is not null && !IsAlive(attackTarget))
        {
            characterState.ProcessEvent(Event.Enemy_miss);
            attackTarget = null;
        }
        AttackCdTimer += Clock.Delta * _attackSpeedMul;
        if (AutoFindTarget && !IsKeepingOff && characterState.IsCurrentState(CharacterFSM.State.Idle)) FindTarget();
        else if (IsAttacking) KeepAttacking();
        StepLunge();
    }

    private void FindTarget()
    {
        if ((Forced ?? attackTarget ?? NearestInSight()) is not { } candidate) return;
        var chosen = Hatred?.GetMaxHatredCharacter() ?? candidate;
        AttackTarget(chosen);
        if (DistanceTo(chosen) <= ReachFor(chosen)) characterState.ProcessEvent(Event.Find_enemy);
        else if (characterControl.CanMove(chosen.Position)) characterState.ProcessEvent(Event.Run_to_position, chosen.Position);
        else return;
        doFindTarget?.Invoke(chosen);
    }

    private CharacterCom? NearestInSight()
    {
        CharacterManager.OverlapSphere(Position, alertRadius, enemyUnion, enemyInRadius);
        CharacterCom? nearest = null;
        float least = float.PositiveInfinity;
        foreach (var enemy in enemyInRadius)
            if (!enemy.IsDestructible && DistanceTo(enemy) is var distance && distance < least)
            {
                nearest = enemy;
                least = distance;
            }
        return nearest;
    }

    private void KeepAttacking()
    {
        if (attackTarget is null)
        {
            characterState.ProcessEvent(Event.Enemy_miss);
            return;
        }
        var target = attackTarget = Hatred?.GetMaxHatredCharacter() ?? Forced ?? attackTarget;
        SmoothLookAt(target.cacheTransform, 0.5f);
        StepBlow();
        if (!alwaysFinishAttack && DistanceTo(target) > ReachFor(target) + extraAttackDistance) FollowOrDrop(target);
    }

    private void FollowOrDrop(CharacterCom target)
    {
        if (lockTarget)
        {
            characterState.ProcessEvent(Event.Run_to_position, target.Position);
            return;
        }
        attackTarget = null;
        characterState.ProcessEvent(Event.Enemy_miss);
    }
}
