using Engine;
using GameClient;

/// <summary>Picks the caster.</summary>
public class SkillAffectUserAtSpawned : SkillBaseAssist
{
    public SkillAffectIndex affectIndex;
    private Countdown wait;

    /// <summary>Seconds from the spawn to <see cref="Begin"/>; none for at once.</summary>
    protected virtual float? Delay => null;

    protected override void OnSpawned()
    {
        if (Delay is { } seconds) wait = new(seconds);
        else Begin();
    }

    protected override void OnFrame()
    {
        if (wait.IsDue()) Begin();
    }

    protected virtual void Begin() => Pick(User);

    protected void Pick(CharacterCom? character)
    {
        if (character.Exists()) skillBase.Affect(affectIndex, character);
    }
}

public class SkillAffectUserDelay : SkillAffectUserAtSpawned
{
    public float _delay = 1;
    protected override float? Delay => _delay;
}

public class SkillAffectUserOnArenaAtSpawned : SkillAffectUserAtSpawned
{
    protected override void Begin()
    {
        if (Client.Game.Mode == GameMode.Arena) base.Begin();
    }
}

public class SkillAffectUserOnArenaDelay : SkillAffectUserOnArenaAtSpawned
{
    public float _delay = 1;
    protected override float? Delay => _delay;
}

/// <summary>Picks the caster by chance whenever he begins a normal attack.</summary>
public class SkillAffectUserOnAttackAtSpawned : SkillAffectUserAtSpawned
{
    public SkillArg rate;

    protected override void Begin() => WatchAttacks(() =>
    {
        if (!Roll(rate)) return;
        ShowSkillName();
        Pick(User);
    });
}

public class SkillAffectUserOnAttackDelay : SkillAffectUserOnAttackAtSpawned
{
    public float _delay = 1;
    protected override float? Delay => _delay;
}

/// <summary>Picks whoever hurts the caster.</summary>
public class SkillAffectMurdererAtSpawned : SkillAffectUserAtSpawned
{
    [State] private bool isAnswering;

    protected override void Begin()
    {
        if (User?.characterHealth is not { } health) return;
        health.doHurt += OnHurt;
        skillBase.Tie(() => health.doHurt -= OnHurt);
    }

    protected virtual void Answer(CharacterCom murderer) => Pick(murderer);

    private void OnHurt(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
    {
        // Two fighters who both strike back would go on until one of them falls.
        if (isAnswering || !murderer.Exists()) return;
        isAnswering = true;
        try { Answer(murderer); }
        finally { isAnswering = false; }
    }
}

public class SkillAffectMurdererDelay : SkillAffectMurdererAtSpawned
{
    public float _delay = 1;
    protected override float? Delay => _delay;
}

/// <summary>In spite of its name it picks the attacker, by chance.</summary>
public class SkillAffectUserOnHurtAtSpawned : SkillAffectMurdererAtSpawned
{
    public SkillArg rate;

    protected override void Answer(CharacterCom murderer)
    {
        if (!Roll(rate)) return;
        ShowSkillName();
        Pick(murderer);
    }
}

public class SkillAffectUserOnHurtDelay : SkillAffectUserOnHurtAtSpawned
{
    public float _delay = 1;
    protected override float? Delay => _delay;
}

/// <summary>Picks the caster each time his life enters a band.</summary>
public class SkillAffectUserOnHp : SkillBaseAssist
{
    public SkillAffectIndex AffectIndex;

    /// <summary>Percent of his maximum: from the first, up to but without the second.</summary>
    public SkillArg HpPct0, HpPct1;

    /// <summary>Outlasts the cast: fresh hero data casts passive skills anew, which is no new fall of his life.</summary>
    [State] private bool _hasEffected;

    protected override void OnSpawned() => OnFrame();

    protected override void OnFrame()
    {
        if (User is not { characterHealth: var health } user) return;
        bool wasInside = _hasEffected;
        _hasEffected = health.HP >= health.HPMax * Share(HpPct0) && health.HP < health.HPMax * Share(HpPct1);
        if (wasInside || !_hasEffected) return;
        ShowSkillName();
        skillBase.Affect(AffectIndex, user);
    }
}
