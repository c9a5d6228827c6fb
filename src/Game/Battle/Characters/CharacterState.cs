/*
 * Events enter the state machine through ProcessEvent, and the handlers hooked up in OnCreated
 * answer each change of state with animator flags, movement, voice and calls into the attack, idle
 * and skill components. In return the animator reports every finished clip, and OnAnimatorStateEnd
 * picks the callback that fits the current state; CharacterSkill, for one, ends its cast on
 * doSkillEnd. A cast travels in characterSkill.skillUseInfo, which must be filled before Use_skill
 * is processed, because EnterSkill takes the slot's index from it. Slots and animator states are
 * matched by number, so the order of the slot lists has to stay as AssignClips found it.
 */
using System.Numerics;
using Engine;
using Game;
using GameClient;
using Doing = CharacterFSM.State;
using Event = CharacterFSM.Event;

/// <summary>Owns a character's state machine and turns its changes into motion, sound and looks.</summary>
public class CharacterState : CharacterCom
{
    private const string Stand = "stand";

    public Animator animator;

    /// <summary>Which of the figure's clips he plays for what; empty for none.</summary>
    public string deathClip = "death", runClip = "run", faintClip = "faint", stunClip = "stun", repelClip = "repel", ShowClip = "show", JumpClip = "jump";

    /// <summary>Takes the place of the death clip, for those who burst or melt.</summary>
    public Component? deathEffectController;

    /// <summary>
    /// Tested bit by bit against the masks of others: 2 matches a mask of 6, while Union_0 matches
    /// no mask and makes him neither friend nor foe.
    /// </summary>
    [State] public CharacterUnion union;
    public HeroInfo heroInfo;
    public readonly CharacterFSM fsm = new();

    /// <summary>The clip of a state is as good as over.</summary>
    public Action? doSkillEnd, doIdleEnd, doAttackEnd, doDeathEnd, DoRepelEnd;

    /// <summary>The battle or a script keeps him from doing anything.</summary>
    [State] public bool isHoldState;
    /// <summary>
    /// Stays null for destructibles, which therefore get no clip ends reported through it.
    /// </summary>
    [State] public AnimatorCheckEnd? animatorCheckEnd;

    /// <summary>For scripts.</summary>
    public readonly Dictionary<string, object?> CustomValue = [];

    /// <summary>
    /// Where the next run leads when its event carries no place of its own.
    /// </summary>
    [State] private Vector3 destination;

    /// <summary>
    /// Null when the figure lacks the clip; Stagger then leaves a running skill alone.
    /// </summary>
    public Clip? StunClip => ClipOf(stunClip);
    public Clip? RepelClip => ClipOf(repelClip);

    /// <summary>One of the figure's clips, by the name that the figure gives it.</summary>
    public Clip? ClipOf(string name) => name.Length == 0 ? null : animator.Figure?.Poser?.Model.FindClip(name);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsDestructible)
        {
            animatorCheckEnd = Host.Add<AnimatorCheckEnd>();
            animatorCheckEnd.animator = animator;
            animatorCheckEnd.OnAnimatorStateEnd += OnAnimatorStateEnd;
        }
        AssignClips();

        fsm.OnAttackEnter += _ => characterAttack.OnAttackStateEnter();
        // The playback speed belongs to the whole animator, so it has to be back at 1 before other
        // clips play.
        fsm.OnAttackLeave += _ => animator.speed = 1;
        fsm.OnDeathEnter += _ => EnterDeath();
        fsm.OnFaintEnter += _ => EnterFaint();
        fsm.OnFaintLeave += _ => animator.SetBool("faint", false);
        fsm.OnIdleEnter += _ => EnterIdle();
        fsm.OnIdleLeave += _ => characterIdle.StopIdle();
        fsm.OnRepelEnter += _ => Stagger("repel", RepelClip);
        fsm.OnRepelLeave += _ => animator.CrossFade(Stand, 0.08f);
        // A place boxed in the event wins; a null or anything else falls back on the stored
        // destination.
        fsm.OnRunEnter += place => EnterRun(place as Vector3? ?? destination);
        fsm.OnRunLeave += _ => LeaveRun();
        fsm.OnSkillEnter += _ => EnterSkill();
        fsm.OnSkillLeave += _ => LeaveSkill();
        fsm.OnStunEnter += _ => Stagger("stun", StunClip);
        fsm.OnStunLeave += _ => animator.CrossFade(Stand, 0.08f);
    }

    private void AssignClips()
    {
        ReadOnlySpan<(string state, string clip)> common =
        [
            ("death", deathClip), ("run", runClip), ("faint", faintClip), ("stun", stunClip), ("repel", repelClip),
            ("idle", characterIdle.idleClip), (Stand, characterIdle.standClip), ("show", ShowClip), ("jump", JumpClip),
        ];
        foreach (var (state, clip) in common) animator.Assign(state, ClipOf(clip));
        for (int i = 0; i < characterAttack.AttackSlots.Count; i++) Assign(SlotStates.Attack(i), characterAttack.AttackSlots[i]);
        for (int i = 0; i < characterSkill.skillSlots.Count; i++) Assign(SlotStates.Skill(i), characterSkill.skillSlots[i]);

        void Assign(string state, CharacterSkillSlot slot)
        {
            // A slot left without a clip here never enters the Skill state through UseSkill, which
            // casts it at once instead.
            slot.animation = ClipOf(slot.clip);
            animator.Assign(state, slot.animation);
        }
    }

    /// <summary>Whoever is taken away alive counts as dead, so that nobody keeps looking for him.</summary>
    protected override void OnDestroyed()
    {
        if (!characterUiShow.isUIShow && characterHealth.isAlive && GameEvent.Ins.Exists())
            GameEvent.Ins.OnCharacterDead(typeof(CharacterState), this, null);
    }

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) => this.heroInfo = heroInfo;

    public bool IsCurrentState(Doing state) => fsm.currentState() == state;

    public void ProcessEvent(Event eventInfo, object? otherInfo = null) => fsm.processEvent(eventInfo, otherInfo);

    /// <summary>With a place to run to. Marchers are sent on in every frame, so the place isn't boxed.</summary>
    public void ProcessEvent(Event eventInfo, Vector3 place)
    {
        // Stored before the event is processed, because entering the run reads it.
        destination = place;
        fsm.processEvent(eventInfo, null);
    }

    public void HandleServerEvent(Event eventInfo, object? otherInfo) => ProcessEvent(eventInfo, otherInfo);

    /// <summary>
    /// The cast takes its index and place from characterSkill.skillUseInfo, so the caller must have
    /// set that first.
    /// </summary>
    public void SendSkillEventToServer(SkillUseInfo useInfo) => HandleServerEvent(Event.Use_skill, null);

    public void HandleServerSkillEvent(int index, Vector3 skillPos, bool runTo)
    {
        characterSkill.skillUseInfo = new SkillUseInfo { runToSkillPos = runTo, skillIndex = index, skillPosition = skillPos };
        HandleServerEvent(Event.Use_skill, null);
    }

    public void Hold()
    {
        // Set before the event, so that EnterFaint already knows he is only held and keeps him
        // upright.
        isHoldState = true;
        ProcessEvent(Event.Faint);
    }

    public void UnHold()
    {
        // Cleared first, so that a stagger which ends from now on leads to plain idling and not
        // back into the faint.
        isHoldState = false;
        ProcessEvent(Event.Faint_over);
    }

    public void SetCustomValue(string key, object? value) => CustomValue[key] = value;

    /// <summary>
    /// A missing key gives opt. A stored value must really be a T: an int read as a float throws,
    /// since unboxing doesn't convert.
    /// </summary>
    public T? GetCustomValue<T>(string key, T? opt) => CustomValue.TryGetValue(key, out var value) ? (T?)value : opt;

    public void OnAnimatorStateEnd(string state, Clip clip)
    {
        // The order counts: an attack clip that ends after he has fallen back to Idle still
        // reports the end of the attack, and only other clips reach the idle case. Ends that don't
        // fit the state are dropped, such as a run clip finishing during Attack or Skill.
        var ended = fsm.currentState() switch
        {
            Doing.Attack or Doing.Idle when SlotStates.IsAttack(state) => doAttackEnd,
            Doing.Idle => doIdleEnd,
            Doing.Death => doDeathEnd,
            Doing.Repel => DoRepelEnd,
            Doing.Skill when SlotStates.IsSkill(state) => doSkillEnd,
            _ => null,
        };
        ended?.Invoke();
    }

    /// <summary>One who was staggering when everybody was held didn't hear of it.</summary>
    private void EnterIdle()
    {
        if (isHoldState && fsm.lastState() is (Doing.Stun or Doing.Repel)) ProcessEvent(Event.Faint);
    }

    /// <summary>Those who are only held wait upright: winners shouldn't sink to their knees.</summary>
    private void EnterFaint()
    {
        // A blow that has barely begun is broken off, one further on plays out: at 0.2 of the clip
        // he blends to standing, at 0.5 he finishes.
        if (!isHoldState) animator.SetBool("faint", true);
        else if (SlotStates.IsAttack(animator.State) && animator.NormalizedTime < 0.3f) animator.CrossFade(Stand, 0.08f);
        characterSkill.InteruptSkill();
    }

    private void Stagger(string trigger, Clip? clip)
    {
        if (clip is null) return;
        characterSkill.InteruptSkill();
        animator.SetTrigger(trigger);
    }

    private void EnterRun(Vector3 place)
    {
        // With an enemy in reach already, he turns back before any path, run flag or sound has
        // been started.
        if (characterAttack.IsAlreadyReachAttackRange())
        {
            ProcessEvent(Event.Reach_attack_range);
            return;
        }
        // While the agent is held up the flag stays off, so he doesn't run on the spot.
        animator.SetBool("run", !characterControl.agent.IsHeldUp);
        animator.speed = characterControl.AnimatorRate;
        characterControl.MoveWithPathFind(place);
        characterVoice.PlayRunAudio();
    }

    private void LeaveRun()
    {
        animator.SetBool("run", false);
        animator.speed = 1;
        characterControl.Stop();
        characterVoice.StopRunAudio();
    }

    private void EnterSkill()
    {
        animator.SetBool(SlotStates.Skill(characterSkill.skillUseInfo.skillIndex), true);
        characterSkill.OnSkillStateEnter();
    }

    private void LeaveSkill()
    {
        // Every slot is cleared, not just the one in use, because OnSkillEndManual has set
        // skillIndex to -1 before it raises Skill_end.
        for (int i = 0; i < characterSkill.skillSlots.Count; i++)
        {
            animator.SetBool(SlotStates.Skill(i), false);
            characterSkill.skillSlots[i].gatherEffect.SetShown(false);
        }
        // Reached after a cast that went well too, which is what UseSkill promises for this
        // callback.
        characterSkill.skillUseInfo.cancelSkillCallback?.Invoke();
    }

    private void EnterDeath()
    {
        // Without a death clip there is no trigger and no DeathAnimation, and the agent is left
        // enabled.
        bool falls = ClipOf(deathClip) is not null;
        if (falls) animator.SetTrigger("death");
        if (falls && !IsDestructible)
        {
            characterRenderer.SetAsNormal();
            Host.Add<DeathAnimation>().Character = characterControl;
        }
        characterVoice.PlayVoice(CharacterVoiceType.die01, inGame: true);
        Host.Tag = LayerManager.ins.deadTag;
        LayerManager.SetLayerRecursion(Host, LayerManager.ins.dead);
        if (falls) characterControl.DisableAgent();
        if (this.Get<Volume>() is { } body) body.IsEnabled = false;
        characterHealth.enemySelectedTrigger.IsEnabled = false;
        if (!deathEffectController.Exists()) return;
        deathEffectController.IsEnabled = true;
        // Freezes the pose, so that the death clip triggered above doesn't play on beneath the
        // effect.
        animator.speed = 0;
    }
}
