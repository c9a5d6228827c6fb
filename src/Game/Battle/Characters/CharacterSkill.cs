using System.Numerics;
using Engine;
using Game;
using Event = CharacterFSM.Event;

/// <summary>Holds a character's skills and leads a cast from the request over the clip to the skill's object.</summary>
public partial class CharacterSkill : CharacterCom
{
    /// <summary>Seconds for which a skill that answers its user's death outlives him.</summary>
    private const float Afterlife = 5;

    public static float extraSkillUseDistance;

    public Engine.MountPoint[] mountPointList = [];
    public List<CharacterSkillSlot> skillSlots = [];
    public readonly Dictionary<MountPointType, SceneObject> mountPointsDic = [];

    /// <summary>The objects of his casts that are still at work.</summary>
    [State] public readonly List<SkillBase> currentSkills = [];
    [State] public SkillUseInfo skillUseInfo = new() { skillIndex = -1 };
    [State] public CharacterCom? nearestEnemy, skillTarget;

    /// <summary>Every request is refused.</summary>
    [State] public bool silent;

    /// <summary>What the player has asked for in the middle of another cast, or of a stagger.</summary>
    [State] private (int Index, Vector3 Place, bool RunToPos, Action Done)? nextOrder;

    public Action<SkillUseInfo, CharacterSkillSlot>? OnSkillPrepare;
    public Action<SkillBase>? OnSkillSpawned;
    public Action? OnSkillInterupted;

    /// <summary>A skill with a clip was asked for, and not refused.</summary>
    public Action<CharacterSkillSlot>? OnActionUseSkill;

    /// <summary>Raised by skills that change what their button shows.</summary>
    public Action<SkillBase, int, float>? OnSkillIconChanged;
    public Action<SkillBase, int>? OnSkillIconAdd;

    private bool IsCasting => characterState.IsCurrentState(CharacterFSM.State.Skill);
    private bool IsStaggering => characterState.fsm.currentState() is CharacterFSM.State.Stun or CharacterFSM.State.Repel;

    /// <summary>His own object stands in for a point that he lacks.</summary>
    public SceneObject MountOf(MountPointType type) => mountPointsDic.GetValueOrDefault(type) ?? Host;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var point in mountPointList) mountPointsDic[(MountPointType)point.mount] = point.Host;
        characterState.doSkillEnd += OnSkillEndManual;
        characterHealth.doDeath += _ => DespawnAllSkill(includePassive: true);
        OnSkillPrepare += (use, slot) => GameEvent.Ins?.OnSkillPrepare(this, use, slot);
    }

    protected override void OnFrame()
    {
        if (GameManager.ins is { } battle)
        {
            foreach (var resting in skillSlots) resting.UpdateCd(this);
            if (!battle.NotInBattle && characterHealth.isAlive) FindSkillTarget();
        }
        if (nextOrder is { } order && !IsCasting && !IsStaggering)
        {
            nextOrder = null;
            if (skillSlots[order.Index].Useable) Order(order.Index, order.Place, order.RunToPos, order.Done);
            else order.Done();
        }
        if (!skillUseInfo.runToSkillPos) return;
        var agent = characterControl.agent;
        var slot = skillSlots[skillUseInfo.skillIndex];
        bool isThere = characterState.IsCurrentState(CharacterFSM.State.Run)
            ? agent.RemainingDistance <= agent.stoppingDistance + characterControl.StopCheckDis + ReachOf(slot)
            : CanCastFromHere(slot);
        if (isThere) StartCast();
        else if (!characterState.IsCurrentState(CharacterFSM.State.Run)) CancelSkill();
    }

    /// <summary>Somebody may stand on the very place: his run has ended before it, and the skill still covers it.</summary>
    private bool CanCastFromHere(CharacterSkillSlot slot) => characterState.fsm.currentState() is CharacterFSM.State.Idle or CharacterFSM.State.Attack
        && slot.skillObject?.Strikes(Vector3.Distance(Position, skillUseInfo.skillPosition)) == true;

    private void FindSkillTarget()
    {
        if (characterAttack.attackTarget is { } attacked)
        {
            skillTarget = attacked;
            return;
        }
        nearestEnemy = CharacterManager.FindNearstEneny(this);
        if (nearestEnemy is { characterHealth.isAlive: true }) skillTarget = nearestEnemy;
    }

    private static float ReachOf(CharacterSkillSlot slot) => (slot.skillObject?.useDistance ?? 0) + extraSkillUseDistance;

    /// <summary>Asks for a cast. True when a clip or the run towards the place has begun; false when refused, and after a cast without a clip.</summary>
    /// <param name="runToPos">He first runs until the place is within the skill's reach.</param>
    /// <param name="cancelSkillCallback">Called whenever the request is done with, also after a cast that went well.</param>
    public bool UseSkill(int index, Vector3 skillPos, bool runToPos = false, Action? cancelSkillCallback = null, Action? skillOverCallback = null)
    {
        bool isUnable = GameManager.ins is { NotInBattle: true }
            || characterState.fsm.currentState() is CharacterFSM.State.Faint or CharacterFSM.State.Death or CharacterFSM.State.Skill;
        if (isUnable && cancelSkillCallback is not null)
        {
            cancelSkillCallback();
            return false;
        }
        var slot = skillSlots[index];
        if (silent || slot.NoMoreChance) return false;

        var request = new SkillUseInfo
        {
            skillIndex = index, skillPosition = skillPos, cancelSkillCallback = cancelSkillCallback, skillOverCallback = skillOverCallback,
        };
        // The clip that is playing still has to release the skill it was started for.
        if (!IsCasting) skillUseInfo = request;
        if (slot.animation is null)
        {
            CastAtOnce(request, slot);
            return false;
        }
        if (IsCasting) return false;
        if (runToPos && Vector3.Distance(Position, skillPos) > ReachOf(slot))
        {
            request.runToSkillPos = true;
            characterAttack.StopAttack();
            characterState.ProcessEvent(Event.Run_to_position, skillPos);
        }
        else StartCast();
        OnActionUseSkill?.Invoke(slot);
        return true;
    }

    /// <summary>A cast that the player asks for. If he staggers, or is at a skill that he casts unasked, it waits for the end of that.</summary>
    public bool Order(int index, Vector3 skillPos, bool runToPos, Action done)
    {
        var mustWait = IsStaggering || IsCasting && skillUseInfo.skillIndex != index;
        if (!mustWait) return UseSkill(index, skillPos, runToPos, done);
        nextOrder = (index, skillPos, runToPos, done);
        return true;
    }

    private void StartCast()
    {
        skillUseInfo.runToSkillPos = false;
        Host.LookAt(skillUseInfo.skillPosition with { Y = Position.Y });
        characterState.SendSkillEventToServer(skillUseInfo);
    }

    private void CastAtOnce(SkillUseInfo request, CharacterSkillSlot slot)
    {
        slot.Prepare(request);
        OnSkillPrepare?.Invoke(request, slot);
        SpawnSkill(request);
        slot.StartCd();
        request.skillOverCallback?.Invoke();
    }

    public void OnSkillStateEnter()
    {
        var slot = skillSlots[skillUseInfo.skillIndex];
        slot.Prepare(skillUseInfo);
        OnSkillPrepare?.Invoke(skillUseInfo, slot);
    }

    /// <summary>The event of every skill clip.</summary>
    public void OnUseSkill()
    {
        if (!GameManager.ins.Exists() || !IsCasting) return;
        var voice = skillUseInfo.skillIndex switch { 1 => CharacterVoiceType.skill02, 2 => CharacterVoiceType.skill03, _ => CharacterVoiceType.skill01 };
        SpawnSkill(skillUseInfo);
        characterVoice.PlayVoice(voice, inGame: true);
    }

    public void SpawnSkill(SkillUseInfo useInfo)
    {
        if (useInfo.skillIndex < 0 || useInfo.skillIndex >= skillSlots.Count) return;
        var slot = skillSlots[useInfo.skillIndex];
        if (slot.skillInfo.user is null || slot.Spawn() is not { } skill) return;
        Keep(skill);
        OnSkillSpawned?.Invoke(skill);
    }

    /// <summary>One that ended within its own cast is back in the pool, and may be somebody else's before long.</summary>
    internal void Keep(SkillBase skill)
    {
        if (skill.effective) currentSkills.Add(skill);
    }

    public void OnSkillEndManual()
    {
        skillUseInfo.skillOverCallback?.Invoke();
        skillUseInfo.skillIndex = -1;
        characterState.ProcessEvent(Event.Skill_end);
    }

    public void CancelSkill()
    {
        var cancelled = skillUseInfo.cancelSkillCallback;
        skillUseInfo.runToSkillPos = false;
        skillUseInfo.cancelSkillCallback = null;
        cancelled?.Invoke();
    }

    public void InteruptSkill()
    {
        if (IsCasting)
        {
            characterState.animator.Play("stand");
            characterState.ProcessEvent(Event.Skill_end);
            CancelSkill();
            DespawnAllSkill(includePassive: false);
        }
        OnSkillInterupted?.Invoke();
    }

    public void DespawnAllSkill(bool includePassive)
    {
        for (int i = 0; i < currentSkills.Count;)
        {
            var skill = currentSkills[i];
            if (skill.Exists() && (includePassive || !skill.skillInfo.isPassive))
            {
                if (skill.skillInfo.isPassive && skill.Get<SkillActiveOnUserDeath>() is not null) this.StartRoutine(skill.DespawnDelay(Afterlife));
                else skill.Despawn();
            }
            if (i < currentSkills.Count && currentSkills[i] == skill) i++;
        }
    }

    public void ResetCD()
    {
        foreach (var slot in skillSlots) slot.ResetCD();
    }
}
