/// <summary>
/// What a character is doing, and what may end it. The machine only changes its state and tells who listens; a handler may
/// raise the next event at once.
/// </summary>
public class CharacterFSM
{
    public enum State { Attack, Death, Faint, Idle, Repel, Run, Skill, Stun }

    public enum Event
    {
        Death, Enemy_miss, Faint, Faint_over, Find_enemy, Reach_attack_range, Reach_position, Repel, Repel_over, Run_to_position,
        Skill_end, Stun, Stun_over, Use_skill,
    }

    /// <summary>
    /// _backState has no initial value, so until setBackState is called it reads as Attack, the
    /// enum's first member.
    /// </summary>
    private State _currentState = State.Idle, _lastState = State.Idle, _backState;

    public event Action<object?>? OnAttackEnter, OnDeathEnter, OnFaintEnter, OnIdleEnter, OnRepelEnter, OnRunEnter, OnSkillEnter, OnStunEnter;
    public event Action<object?>? OnAttackLeave, OnDeathLeave, OnFaintLeave, OnIdleLeave, OnRepelLeave, OnRunLeave, OnSkillLeave, OnStunLeave;

    /// <summary>A run has ended where it was meant to.</summary>
    public event Action<object?>? OnReachPos;

    public State currentState() => _currentState;
    public State lastState() => _lastState;
    public State getBackState() => _backState;
    /// <summary>
    /// Only stores the value. No transition reads it, so going back takes an event raised by the
    /// caller.
    /// </summary>
    public State setBackState(State stat) => _backState = stat;
    public string stateName(State state) => Enum.GetName(state) ?? "Unknown";

    /// <summary>An event that the present state doesn't know is passed over.</summary>
    /// <param name="obj">Handed to every handler.</param>
    public void processEvent(Event events, object? obj)
    {
        // The target is fixed here, before any handler runs. An event that is passed over calls
        // nobody and leaves lastState alone.
        if (Next(_currentState, events) is not { } next) return;
        // Leave handlers still see the old state in currentState().
        Leaving(_currentState)?.Invoke(obj);
        // Comes between OnRunLeave and OnIdleEnter. Reach_attack_range ends a run too, but without
        // this call.
        if (events == Event.Reach_position) OnReachPos?.Invoke(obj);
        _lastState = _currentState;
        _currentState = next;
        // The new state is stored first, so an event raised by an enter handler is judged from it.
        // If Faint breaks a run and its handler raises Faint_over, he ends in Idle with Faint as
        // lastState.
        Entering(next)?.Invoke(obj);
    }

    /// <summary>
    /// No row leads out of Death. Run_to_position while running and Stun while stunned enter the
    /// same state again, so its leave and enter handlers both run, whereas a second Faint or Repel
    /// is ignored. Repel can break a stun; Repel_over then leads to Idle, and the late Stun_over is
    /// passed over.
    /// </summary>
    private static State? Next(State state, Event happened) => (happened, state) switch
    {
        (Event.Death, not State.Death) => State.Death,
        (Event.Enemy_miss, State.Attack or State.Run) => State.Idle,
        (Event.Faint, State.Attack or State.Idle or State.Run or State.Skill) => State.Faint,
        (Event.Faint_over, State.Faint) => State.Idle,
        (Event.Find_enemy, State.Idle) => State.Attack,
        (Event.Reach_attack_range or Event.Reach_position, State.Run) => State.Idle,
        (Event.Repel, not (State.Death or State.Faint or State.Repel)) => State.Repel,
        (Event.Repel_over, State.Repel) => State.Idle,
        (Event.Run_to_position, State.Attack or State.Idle or State.Run) => State.Run,
        (Event.Skill_end, State.Skill) => State.Idle,
        (Event.Stun, not (State.Death or State.Faint)) => State.Stun,
        (Event.Stun_over, State.Stun) => State.Idle,
        (Event.Use_skill, State.Attack or State.Idle or State.Run) => State.Skill,
        _ => null,
    };

    private Action<object?>? Entering(State state) => state switch
    {
        State.Attack => OnAttackEnter,
        State.Death => OnDeathEnter,
        State.Faint => OnFaintEnter,
        State.Idle => OnIdleEnter,
        State.Repel => OnRepelEnter,
        State.Run => OnRunEnter,
        State.Skill => OnSkillEnter,
        State.Stun => OnStunEnter,
        _ => null,
    };

    private Action<object?>? Leaving(State state) => state switch
    {
        State.Attack => OnAttackLeave,
        State.Death => OnDeathLeave,
        State.Faint => OnFaintLeave,
        State.Idle => OnIdleLeave,
        State.Repel => OnRepelLeave,
        State.Run => OnRunLeave,
        State.Skill => OnSkillLeave,
        State.Stun => OnStunLeave,
        _ => null,
    };
}
