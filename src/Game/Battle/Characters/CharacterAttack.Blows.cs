using Engine;

/// <summary>The combination of normal attacks: each blow starts a clip, lands at the clip's event, and leads to the next at its end.</summary>
public partial class CharacterAttack
{
    /// <summary>Seconds for which a blow that has landed plays at half speed.</summary>
    private const float HitPause = 0.3f;

    [State] public float originAttackSpeed;

    /// <summary>Seconds from one combination to the next; -1 when there is no pause between them.</summary>
    [State] public float AttackCd, AttackCdTimer;

    /// <summary>The present blow ends the combination.</summary>
    [State] public bool LastAttack;
    [State] public int nowAttackCounter;

    /// <summary>A blow begins.</summary>
    public Action? DoAttack;

    [State] private float _animationSpeed = 1, _attackSpeedMul = 1;
    [State] private float _shiftTimer = float.PositiveInfinity, _attackTime;
    [State] private Countdown pause;

    private Animator Animator => characterState.animator;

    public void InitAttackRate(float targetAttackRate)
    {
        if (targetAttackRate > baseAttackRate) AttackCd = -1;
        else AttackCd = AttackCdTimer = 0.5f / targetAttackRate + (AttackSlots is [.., { animation: { } last }] ? last.Length : 0);
        originAttackSpeed = targetAttackRate;
        PlayAt(targetAttackRate);
    }

    public void ChangeAttackSpeed(float targetAttackRate)
    {
        if (originAttackSpeed > 0) _attackSpeedMul = targetAttackRate / originAttackSpeed;
        PlayAt(targetAttackRate);
    }

    private void PlayAt(float rate)
    {
        _animationSpeed = rate / baseAttackRate;
        if (IsAttacking) Animator.speed = _animationSpeed;
    }

    public void OnAttackStateEnter()
    {
        nowAttackCounter = 0;
        OnAttackStart();
    }

    public void OnAttackStart() => OnAttackStartRPC(attackTarget?.characterHealth);

    public void OnAttackStartRPC(CharacterHealth? target)
    {
        if (target is null) return;
        var slot = AttackSlots[nowAttackCounter];
        if (slot is { Shift: true, animation: { } clip })
        {
            _shiftTimer = 0;
            _attackTime = clip.Length / _animationSpeed;
        }
        AttackCdTimer = 0;
        pause = default;
        LastAttack = nowAttackCounter == AttackSlots.Count - 1;
        Animator.CrossFade(SlotStates.Attack(nowAttackCounter), 0.08f);
        Animator.speed = _animationSpeed;
        slot.Prepare(null);
        DoAttack?.Invoke();
    }

    public void NextAttack() => nowAttackCounter = (nowAttackCounter + 1) % AttackSlots.Count;

    /// <summary>The event of every attack clip. Figures on show play those clips too.</summary>
    public void OnAttack()
    {
        if (!IsAttacking) return;
        var slot = AttackSlots[nowAttackCounter];
        NextAttack();
        Animator.speed = _animationSpeed / 2;
        pause = new(HitPause);
        // Last, since the blow may come back at once and end this attack.
        if (attackTarget.Exists() && slot.skillInfo.user is not null) slot.Spawn();
    }

    public void OnAttackEndManual()
    {
        if (!IsAttacking || attackTarget is not { } target || !IsAlive(target)) return;
        if (DistanceTo(target) > ReachFor(target) + extraAttackDistance)
        {
            if (alwaysFinishAttack) FollowOrDrop(target);
        }
        else if (LastAttack && AttackCd >= 0) characterState.ProcessEvent(CharacterFSM.Event.Enemy_miss);
        else OnAttackStart();
    }

    private void StepBlow()
    {
        if (pause.IsDue()) Animator.speed = _animationSpeed;
        // A combination that outlasts its pause, slowed as it is by its own hits, still finishes its last blow.
        if (LastAttack && AttackCd > 0 && AttackCdTimer >= AttackCd && nowAttackCounter == 0) OnAttackStart();
    }

    /// <summary>Also when the attack is over before its clip, as at every kill: the body has to come back.</summary>
    private void StepLunge()
    {
        if (_shiftTimer >= _attackTime) return;
        _shiftTimer += Clock.Delta;
        characterRenderer.ShiftBody(-characterRenderer.HurtAnimCurve.At(_shiftTimer / _attackTime));
    }
}
