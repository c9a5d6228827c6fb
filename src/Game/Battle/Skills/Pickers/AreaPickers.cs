/*
 * Gathers the characters in an area and hands some or all of them to the skill's effects on one
 * channel. OnSkillAffect does the whole job: it fills AffectCharacters, shows that list to
 * OnAffectPre, then picks from it by AffectType. The subclasses change only the moment of the
 * pick: after a delay, at intervals, on the caster's attacks or after his death. Those that wait
 * override OnSpawned or inherit an override of it, because the base version picks at once.
 */
using System.Numerics;
using Engine;

public enum OverlapMod { Circle, Sector }

public enum OverlapAffectType { All, NearstToSkill, MaxHp, ExceptNearst, AttackTargetOrNearst, NearstToUser }

/// <summary>Picks from a circle round the skill, or from a sector in front of the caster.</summary>
public class SkillAffectOverlapAlive : SkillBaseAssist
{
    public SkillAffectIndex AffectIndex;
    public OverlapMod OverlapMod;
    public float Radius = 2;

    /// <summary>Where the circle's middle lies in the skill's own frame.</summary>
    public Vector3 Offset;

    /// <summary>The sector's whole opening.</summary>
    public float Angle;
    public bool HitEffectOnTarget;

    /// <summary>Only <see cref="OverlapAffectType.All"/> reaches props and shows hit effects.</summary>
    public OverlapAffectType AffectType;
    [State] private readonly List<CharacterCom> AffectCharacters = [];

    protected override void OnSpawned() => OnSkillAffect();

    protected void OnSkillAffect()
    {
        var (skill, user) = (skillBase.Host, User);
        // The circle follows the skill and its Offset, which turns with the skill's rotation. The
        // sector starts from the caster and ignores Offset, so without a caster nothing is picked
        // and OnAffectPre is not raised.
        if (OverlapMod == OverlapMod.Circle)
            CharacterManager.OverlapSphere(skill.Position + Vector3.Transform(Offset, skill.Rotation), Radius, Cast.affectUnion, AffectCharacters);
        else if (user is not null) CharacterManager.OverlapSector(user.Host, Radius, Angle, Cast.affectUnion, AffectCharacters);
        else return;
        // Listeners get the very list that the picks below read, so a change they make to it
        // changes who is picked.
        skillBase.OnAffectPre?.Invoke(AffectCharacters);

        switch (AffectType)
        {
            case OverlapAffectType.All: AffectAll(); break;
            case OverlapAffectType.ExceptNearst: AffectExceptNearst(); break;
            case OverlapAffectType.MaxHp: Hand(Sturdiest()); break;
            case OverlapAffectType.NearstToSkill: Hand(NearestTo(skill)); break;
            case OverlapAffectType.NearstToUser when user is not null: Hand(NearestTo(user.Host)); break;
            // The attack target need not be in the gathered list, so he can be reached from
            // outside the area. If he is gone or a prop, the one nearest to the skill, not to the
            // caster, takes his place.
            case OverlapAffectType.AttackTargetOrNearst when user is not null:
                Hand(user.characterAttack.attackTarget is { } target && target.Exists() && !target.IsDestructible ? target : NearestTo(skill));
                break;
        }
    }

    private void Hand(CharacterCom? character)
    {
        if (character is not null) skillBase.Affect(AffectIndex, character);
    }

    private void AffectAll()
    {
        // Counting by index tolerates a list that changes while an effect answers; a foreach would
        // throw.
        for (int i = 0; i < AffectCharacters.Count; i++)
        {
            var character = AffectCharacters[i];
            Hand(character);
            ShowHitEffect(character, HitEffectOnTarget);
        }
    }

    private void AffectExceptNearst()
    {
        // With characters at 1, 2 and 3 metres, those at 2 and 3 are handed on; a lone character
        // gets nothing.
        var nearest = NearestTo(skillBase.Host);
        for (int i = 0; i < AffectCharacters.Count; i++)
            if (AffectCharacters[i] != nearest && !AffectCharacters[i].IsDestructible) Hand(AffectCharacters[i]);
    }

    private CharacterCom? NearestTo(SceneObject place)
    {
        CharacterCom? nearest = null;
        // Squared distances keep the order without a root: 3 and 4 compare as 9 and 16. Props are
        // passed over, a tie keeps the earlier one, and the result is null if nobody is left.
        float least = float.PositiveInfinity;
        foreach (var character in AffectCharacters)
        {
            float distance = Vector3.DistanceSquared(character.Host.Position, place.Position);
            if (distance < least && !character.IsDestructible)
            {
                nearest = character;
                least = distance;
            }
        }
        return nearest;
    }

    private CharacterCom? Sturdiest()
    {
        CharacterCom? sturdiest = null;
        // The comparison starts from 0, so someone without HP is not picked. Of 300, 500 and 500
        // the first 500 wins.
        foreach (var character in AffectCharacters)
            if (!character.IsDestructible && character.characterHealth.HP > (sturdiest?.characterHealth.HP ?? 0)) sturdiest = character;
        return sturdiest;
    }
}

public class SkillAffectOverlapAliveDelay : SkillAffectOverlapAlive
{
    public float delay;
    private Countdown wait;

    protected override void OnEnabled() => wait = new(delay);

    /// <summary>
    /// Left empty to hold back the base class's pick at spawn; OnFrame makes it when the wait is
    /// over.
    /// </summary>
    protected override void OnSpawned() { }

    protected override void OnFrame()
    {
        if (wait.IsDue()) OnSkillAffect();
    }
}

public class SkillAffectOverlapAliveInterval : SkillAffectOverlapAliveDelay
{
    public float interval = 0.5f, during = 1;
    private Pulse pulse;

    /// <summary>
    /// The inherited wait is not started, since the pulse takes the delay itself.
    /// </summary>
    protected override void OnEnabled() => pulse = default;

    protected override void OnFrame()
    {
        if (pulse.IsDue(delay, interval, during)) OnSkillAffect();
    }
}

public class SkillAffectOverlapAliveInterval2 : SkillAffectOverlapAliveInterval
{
    /// <summary>Replaces the interval if it is a fixed number above 0.</summary>
    public SkillArg IntervalByArg;

    /// <summary>
    /// Runs after the field initialisers, so 0 replaces the inherited default of 0.5.
    /// </summary>
    public SkillAffectOverlapAliveInterval2() => interval = 0;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (IntervalByArg.manualValue > 0) interval = IntervalByArg.manualValue;
    }
}

/// <summary>Goes off round the caster, by chance, whenever he begins a normal attack.</summary>
public class SkillAffectOverlapAliveOnAttackAtSpawned : SkillAffectOverlapAlive
{
    public SkillArg rate;

    protected override void OnSpawned() => WatchAttacks(() =>
    {
        if (User is not { } user || !Roll(rate)) return;
        // Must come before the pick, because the circle is measured from the skill's position.
        skillBase.Host.Position = user.Host.Position;
        ShowSkillName();
        OnSkillAffect();
    });
}

public class SkillAffectOverlapAliveOnAttackDelay : SkillAffectOverlapAliveOnAttackAtSpawned
{
    public float _delay = 1;
    private Countdown wait;

    protected override void OnSpawned() => wait = new(_delay);

    protected override void OnFrame()
    {
        // Only now does the watching begin, so attacks made during the delay set nothing off.
        if (wait.IsDue()) base.OnSpawned();
    }
}

/// <summary>Picks on every frame from the delay after the caster's death on, for as long as the skill lasts.</summary>
public class SkillAffectOverlapWhenUserDeath : SkillAffectOverlapAliveDelay
{
    [State] private float timer;

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame()
    {
        if (User is not { characterHealth.isAlive: false }) return;
        // Time counts only while the caster is dead. With a delay of 1 and frames of 0.25 seconds,
        // the fourth such frame is the first to pick.
        timer += Clock.Delta;
        if (timer >= delay) OnSkillAffect();
    }
}
