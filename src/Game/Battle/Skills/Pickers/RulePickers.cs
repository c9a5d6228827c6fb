/*
 * Picks a single character without regard to area, either by a health rule or by chance. In the
 * first family RealAffect asks the subclass's Find for the one who fits; in the second, Pick draws
 * an enemy and Hand passes him on. Both families drop a pick who doesn't live, then affect,
 * despawn if asked to, and show the hit effect, in that order. Only the second family also changes
 * the cast's target.
 */
using Engine;

/// <summary>Picks the one character of the whole battle who fits a rule best.</summary>
public abstract class SkillAffectByRuleDelay : SkillBaseAssist
{
    public SkillAffectIndex affectIndex;
    public bool despawnAfterAffect, hitEffectOnTarget;
    public MountPointType point;
    public float delayTime;
    private Countdown wait;

    protected abstract CharacterCom? Find(CharacterCom user);

    protected override void OnSpawned()
    {
        // Find runs when the wait is over, not at spawn, so health is compared as it stands then.
        // A delay of 0 picks within the spawn itself.
        if (delayTime > 0) wait = new(delayTime);
        else RealAffect();
    }

    protected override void OnFrame()
    {
        if (wait.IsDue()) RealAffect();
    }

    private void RealAffect()
    {
        // When nobody fits, the skill is not despawned here either, even with despawnAfterAffect
        // set.
        if (User is not { } user || Find(user) is not { } found || !found.Lives()) return;
        skillBase.Affect(affectIndex, found);
        if (despawnAfterAffect) skillBase.Despawn();
        ShowHitEffect(found, hitEffectOnTarget, point);
    }
}

public class SkillAffectLowestHealthEnemyDelay : SkillAffectByRuleDelay
{
    protected override CharacterCom? Find(CharacterCom user) => CharacterManager.FindLowestHealthEnemy(user);
}

public class SkillAffectLowestPctHealthEnemyDelay : SkillAffectByRuleDelay
{
    protected override CharacterCom? Find(CharacterCom user) => CharacterManager.FindLowestPctHealthEnemy(user);
}

public class SkillAffectLowestPctHealthTeamDelay : SkillAffectByRuleDelay
{
    protected override CharacterCom? Find(CharacterCom user) => CharacterManager.FindLowestPctHealthTeam(user);
}

/// <summary>Picks an enemy by chance and makes him the cast's target.</summary>
public class SkillAffectRandomEnemyAtSpawned : SkillBaseAssist
{
    public SkillAffectIndex AffectIndex;
    public bool DespawnAfterAffect, HitEffectOnTarget;
    public MountPointType Point;

    /// <summary>The hit effect sticks to him, if it has a <see cref="SkillFollowTargetMountPointPos"/>.</summary>
    public bool FollowTarget;
    [State] private readonly List<CharacterCom> enemies = [];

    protected override void OnSpawned() => Pick();

    /// <summary>
    /// Without a caster nobody is drawn and Hand receives null.
    /// </summary>
    protected void Pick() => Hand(User?.DrawEnemy(enemies));

    protected void Hand(CharacterCom? enemy)
    {
        if (!enemy.Lives()) return;
        // Set before Affect, so that effects which read the cast's target during it already find
        // the new one.
        Cast.target = enemy;
        skillBase.Affect(AffectIndex, enemy);
        if (DespawnAfterAffect) skillBase.Despawn();
        var effect = ShowHitEffect(enemy, HitEffectOnTarget, Point);
        // The follower forgets its Target whenever it is disabled, so it has to be told at each
        // showing.
        if (HitEffectOnTarget && FollowTarget) effect?.Get<SkillFollowTargetMountPointPos>()?.Target = enemy;
    }
}

public class SkillAffectRandomEnemyDelay : SkillAffectRandomEnemyAtSpawned
{
    public float DelayTime;
    private Countdown wait;

    protected override void OnSpawned() => wait = new(DelayTime);

    protected override void OnFrame()
    {
        if (wait.IsDue()) DelayAffect();
    }

    protected virtual void DelayAffect() => Pick();
}

public class SkillAffectRandomEnemyInterval : SkillAffectRandomEnemyAtSpawned
{
    public SkillArg Interval, During;
    private Pulse pulse;

    /// <summary>
    /// Replaces the base class's pick at spawn and restarts the pulse for a new cast.
    /// </summary>
    protected override void OnSpawned() => pulse = default;

    protected override void OnFrame()
    {
        // Unlike that of the others, its time includes its last moment.
        if (pulse.IsDue(0, Of(Interval), MathF.BitIncrement(Of(During)))) Pick();
    }
}

/// <summary>When a parameter has a certain value it picks not by chance, but the last one reached on another channel.</summary>
public class SkillAffectSpecificRandomEnemyDelayBySkillArgs : SkillAffectRandomEnemyDelay
{
    public SkillAffectIndex AcceptAffectIndex;
    public SkillArg Arg;
    public float ArgValue;
    [State] private CharacterCom? _acceptAffectCom;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Each new character overwrites the one before: if A and then B are reached during the
        // delay, B is handed on.
        skillBase.Listen(AcceptAffectIndex, character => _acceptAffectCom = character);
    }

    /// <summary>
    /// Keeps a reused skill from handing on someone whom an earlier cast reached.
    /// </summary>
    protected override void OnEnabled() => _acceptAffectCom = null;

    protected override void DelayAffect()
    {
        // The remembered character goes straight to Hand, past the draw. If the parameter differs,
        // or he is missing or dead, chance decides after all.
        if (Is(Arg, ArgValue) && _acceptAffectCom.Lives()) Hand(_acceptAffectCom);
        else Pick();
    }
}
