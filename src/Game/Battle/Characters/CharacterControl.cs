using System.Collections;
using System.Numerics;
using Engine;
using Game;
using GameClient;
using Event = CharacterFSM.Event;

/// <summary>Moves a character over the ground, and tells his state machine when a run is over.</summary>
public class CharacterControl : CharacterCom
{
    /// <summary>So many frames lie between two looks at a target that runs away.</summary>
    public const int FollowFrame = 20;

    private const int RingPlaces = 9;
    private const float RoomNeeded = 0.8f, Straying = 9, FurthestFromGround = 20;

    [Own] public NavAgent agent;

    /// <summary>Loose enemies make for a ring of this radius around their target.</summary>
    public float targetRaduis = 4;

    /// <summary>He is on his way.</summary>
    [State] public bool move;
    [State] public float originMoveSpeed;
    [State] public bool IsBoss;
    [State] public AudioSource? audioSource;

    [State] private float animatorRate = 1;
    [State] private readonly Vector3[] posRange = new Vector3[RingPlaces];
    private readonly NavPath path = new();
    private Routine? lerpSpd;

    /// <summary>How fast the run clip plays. What is set is the share of his own speed.</summary>
    public float AnimatorRate { get => animatorRate; set => animatorRate = value / 0.6f; }

    /// <summary>So near counts as arrived.</summary>
    public float StopCheckDis => Clock.Delta / 0.064f + 0.2f;

    private bool IsRunning => characterState.IsCurrentState(CharacterFSM.State.Run);

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < RingPlaces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RingPlaces);
            posRange[i] = new Vector3(sin, 0, cos) * targetRaduis;
        }
    }

    protected override void OnStarted()
    {
        IsBoss = this.Get<Boss>() is not null;
        audioSource = this.Get<AudioSource>();
        if (GameManager.ins.Exists()) AudioControl(GameManager.ins.IsShow);
    }

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) => agent.speed = originMoveSpeed = heroInfo.Data.Data.MoveSpeed;

    /// <param name="isSlience">True lets him be heard.</param>
    public void AudioControl(bool isSlience) => audioSource?.IsEnabled = isSlience;

    public void DisableAgent() => agent.IsEnabled = false;
    public void EnableAgent() => agent.IsEnabled = true;

    public void Move(Vector3 offset)
    {
        if (!agent.IsEnabled) return;
        agent.Move(offset);
        agent.turnsCharacter = true;
    }

    /// <summary>Walks to a place, or as near to it as the ground goes.</summary>
    public void MoveWithPathFind(Vector3 target)
    {
        if (!agent.IsEnabled) return;
        agent.ResetPath();
        agent.turnsCharacter = true;
        if (agent.speed <= 0) target = Position;
        move = true;
        if (agent.CalculatePath(target, path)
            || NavMesh.Current is { } ground && ground.Nearest(target, FurthestFromGround, -1, out var nearest) && agent.CalculatePath(nearest, path))
            agent.SetPath(path);
    }

    public void Stop()
    {
        if (agent.IsEnabled)
        {
            move = false;
            agent.IsStopped = true;
            agent.turnsCharacter = false;
        }
    }

    public void Continue()
    {
        if (agent.IsEnabled)
        {
            agent.IsStopped = false;
            agent.turnsCharacter = true;
        }
    }

    /// <summary>Whether a place is far enough away to be worth a step.</summary>
    public bool CanMove(Vector3 targetPos) => ((targetPos - Position) with { Y = 0 }).Length() >= characterHealth.skinRadius + 0.5f;

    /// <summary>Passed over while the agent is off.</summary>
    public void ChangeMoveSpeed(float value, bool applyAnimatorSpeed, float lerptime)
    {
        if (!agent.IsEnabled) return;
        lerpSpd?.Stop();
        if (lerptime > 0) lerpSpd = this.StartRoutine(lerpSpeed(value, lerptime, applyAnimatorSpeed));
        else SetSpeed(value, applyAnimatorSpeed);
    }

    private IEnumerator lerpSpeed(float disSpeed, float time, bool applyAnimatorSpeed)
    {
        float start = agent.speed;
        for (float timer = 0; timer < time; timer += Clock.Delta)
        {
            SetSpeed(Smoothing.Blend(start, disSpeed, timer / time), applyAnimatorSpeed);
            yield return null;
        }
        SetSpeed(disSpeed, applyAnimatorSpeed);
    }

    private void SetSpeed(float speed, bool applyAnimatorSpeed)
    {
        agent.speed = speed;
        if (!applyAnimatorSpeed || originMoveSpeed <= 0) return;
        AnimatorRate = speed / originMoveSpeed;
        if (IsRunning) characterState.animator.speed = AnimatorRate;
    }

    protected override void OnFrame()
    {
        if (!agent.IsEnabled)
        {
            if (IsRunning) characterState.ProcessEvent(Event.Reach_position);
            return;
        }
        if (!characterHealth.isAlive) return;

        if (characterBuff.buffRepel is { isAffect: true } repel) Push(repel.direction * repel.speed);
        else if (characterBuff.buffSprint is { isAffect: true } sprint) Push(sprint.direction * sprint.speed);
        else if (move && agent.RemainingDistance < agent.stoppingDistance + StopCheckDis) Stop();

        if (!IsRunning) return;
        characterState.animator.groundSpeed = agent.speed;
        characterState.animator.SetBool("run", !agent.IsHeldUp);
        if (characterAttack.attackTarget is { } target && target.Exists()) Chase(target);
        else if (!move) characterState.ProcessEvent(Event.Reach_position);
    }

    private void Push(Vector3 velocity)
    {
        Stop();
        Move(velocity * Clock.Delta);
    }

    private void Chase(CharacterCom target)
    {
        float distance = DistanceTo(target);
        bool isInReach = distance <= characterAttack.ReachFor(target) - 0.1f;
        if (!isInReach && Clock.SceneFrame % FollowFrame != 0) return;

        var aim = Aim(target, distance);
        if (isInReach && !IsBarred(aim, Vector3.Distance(Position, aim))) characterState.ProcessEvent(Event.Reach_attack_range);
        else characterState.ProcessEvent(Event.Run_to_position, aim);
    }

    /// <summary>Where enemies are loose, they don't all come at a hero in one straight line.</summary>
    private Vector3 Aim(CharacterCom target, float distance)
    {
        bool isLoose = Client.Game.MakeEnemyFoolish && !IsBoss && distance > targetRaduis
            && target.cacheTransform.Layer == LayerManager.GetLayerIndex(LayerManager.ins.player);
        if (!isLoose) return target.Position;
        var spot = CaculateTargetPositon(target);
        return Vector3.Distance(spot, target.Position) <= distance ? spot : target.Position;
    }

    /// <summary>Whether a wall or a door stands in the direction of a place.</summary>
    internal bool IsBarred(Vector3 towards, float length) =>
        Physics.Raycast(Position, towards - Position, length, LayerManager.ins.wall | LayerManager.ins.door);

    /// <summary>Somewhere about the first free place on the ring around a target.</summary>
    public Vector3 CaculateTargetPositon(CharacterCom target)
    {
        foreach (var offset in posRange)
            if (!Physics.OverlapsSphere(target.Position + offset, RoomNeeded, LayerManager.ins.enemy))
                return target.Position + offset + new Vector3(Dice.Range(-Straying, Straying), 0, Dice.Range(-Straying, Straying));
        return target.Position;
    }
}

public static class NavmeshAgentExtension
{
    public static bool IsArrive(this NavAgent agent) => agent.RemainingDistance <= agent.stoppingDistance + 0.5f;
}
