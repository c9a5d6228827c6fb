/*
 * Hands groups of characters to skillBase.Affect: the caster's allies, his enemies, or everybody
 * in the cast's affectUnion. OnSpawned picks at once, starts a timer that the frame methods ask,
 * or registers a callback for arrivals or for the caster's death. Pick then fills the object's own
 * list and passes on those who are alive. Subclasses mostly replace the timing and keep Pick.
 */
using Engine;
using Game;

public enum TeamAffectType { All, MinHp, ExceptSelf }

/// <summary>Picks the caster's team.</summary>
public class SkillAffectTeamAtSpawned : SkillBaseAssist
{
    public SkillAffectIndex affectIndex;
    public TeamAffectType AffectType;

    /// <summary>With <see cref="TeamAffectType.ExceptSelf"/>: him too, once <see cref="Arg"/> reaches <see cref="ArgValue"/>.</summary>
    public bool IncludeSelfByArg;
    public SkillArg Arg;
    public float ArgValue;
    public bool HitEffectOnTarget;
    public MountPointType Point;

    /// <summary>Picks allies as they enter the battle, not those who are there.</summary>
    public bool Passive;
    [State] private readonly List<CharacterCom> team = [];

    protected override void OnSpawned()
    {
        if (Passive) WatchArrivals(Greet);
        else Pick();
    }

    private void Greet(CharacterCom character)
    {
        if (User is not { } user || !CharacterUtility.IsAlly(user, character)) return;
        // MinHp needs a whole team to compare, so a single arrival is not handed over under it.
        if (AffectType == TeamAffectType.All || AffectType == TeamAffectType.ExceptSelf && !character.IsSameAs(user)) Hand(character);
    }

    protected void Pick()
    {
        if (User is not { } user) return;
        CharacterManager.GetAllAlly(user, team);
        if (AffectType == TeamAffectType.MinHp)
        {
            if (Weakest() is { } weakest) Hand(weakest);
            return;
        }
        // With ExceptSelf, IncludeSelfByArg and an ArgValue of 3, the user is skipped while Arg
        // gives 2 and included once it gives 3.
        bool skipsUser = AffectType == TeamAffectType.ExceptSelf && !(IncludeSelfByArg && Of(Arg) >= ArgValue);
        // Goes by index because foreach would throw if the list were changed while Hand runs.
        for (int i = 0; i < team.Count; i++)
            if (team[i].Lives() && !(skipsUser && team[i].IsSameAs(user))) Hand(team[i]);
    }

    /// <summary>The last of equals, so that somebody is found in a team at full life.</summary>
    private CharacterCom? Weakest()
    {
        // Starts from a share of 1 and accepts equals: shares of 1, 0.4 and 0.4 yield the third
        // ally. Null when no living ally has a share of 1 or less.
        CharacterCom? weakest = null;
        foreach (var ally in team)
            if (ally.Lives() && ally.LifeShare <= (weakest?.LifeShare ?? 1)) weakest = ally;
        return weakest;
    }

    private void Hand(CharacterCom ally)
    {
        skillBase.Affect(affectIndex, ally);
        ShowHitEffect(ally, HitEffectOnTarget, Point);
    }
}

public class SkillAffectTeamDelay : SkillAffectTeamAtSpawned
{
    public float DelayTime;
    private Countdown wait;

    protected override void OnSpawned() => wait = new(DelayTime);

    protected override void OnFrame()
    {
        if (wait.IsDue()) Pick();
    }
}

public class SkillAffectTeamArgDelay : SkillAffectTeamAtSpawned
{
    public SkillArg DelayTime;
    private Countdown wait;

    /// <summary>
    /// The argument is read once, at the spawn; a later change of it doesn't move the countdown.
    /// </summary>
    protected override void OnSpawned() => wait = new(Of(DelayTime));

    protected override void OnFrame()
    {
        if (wait.IsDue()) Pick();
    }
}

/// <summary>Picks all the caster's enemies.</summary>
public class SkillAffectTargetTeamDelay : SkillBaseAssist
{
    public SkillAffectIndex affectIndex;

    /// <summary>Picks enemies as they enter the battle, not those who are there.</summary>
    public bool Passive;
    public bool despawnAfterAffect, hitEffectOnTarget, HitEffectOnSkillPos = true;
    public MountPointType point;
    public float delayTime;
    [State] private readonly List<CharacterCom> enemies = [];
    private Countdown wait;

    protected override void OnSpawned()
    {
        // Passive comes first, so delayTime has no say in it; a delay of 0 or less strikes within
        // the spawn itself.
        if (Passive) WatchArrivals(Greet);
        else if (delayTime > 0) wait = new(delayTime);
        else Strike();
    }

    protected override void OnFrame()
    {
        if (wait.IsDue()) Strike();
    }

    private void Greet(CharacterCom character)
    {
        if (User is { } user && CharacterUtility.IsEnemy(user, character)) skillBase.Affect(affectIndex, character);
    }

    private void Strike()
    {
        Pick();
        // Comes after the whole list has been served, and also when nobody was found.
        if (despawnAfterAffect) skillBase.Despawn();
    }

    protected void Pick()
    {
        if (User is not { } user) return;
        CharacterManager.GetAllEnemy(user, enemies);
        for (int i = 0; i < enemies.Count; i++)
        {
            var enemy = enemies[i];
            if (!enemy.Lives()) continue;
            skillBase.Affect(affectIndex, enemy);
            // Either flag brings the effect, but hitEffectOnTarget alone decides what is passed
            // on, so it wins when both are set.
            if (hitEffectOnTarget || HitEffectOnSkillPos) ShowHitEffect(enemy, hitEffectOnTarget, point);
        }
    }
}

/// <summary>Picks all enemies at the moment the caster dies. With a delay it picks nobody: his skills end with him.</summary>
public class SkillAffectTargetTeamWhenUserDied : SkillAffectTargetTeamDelay
{
    protected override void OnSpawned()
    {
        if (Passive) base.OnSpawned();
        else if (delayTime <= 0) WatchDeath(Avenge);
    }

    private void Avenge(SkillInfo cast)
    {
        // By now this object may serve another caster.
        (Cast, cast) = (cast, Cast);
        // Runs under the dead caster's cast, while the parameter holds the present one until it is
        // put back. Pick is called instead of Strike, so despawnAfterAffect can't end an object
        // that already serves another cast.
        Pick();
        Cast = cast;
    }
}

/// <summary>Picks everybody on the cast's sides, and then those who enter the battle while it lasts.</summary>
public class SkillAffectAllCharacterDelay : SkillBaseAssist
{
    public SkillAffectIndex AffectIndex;
    public SkillArg Delay;
    [State] private readonly List<CharacterCom> everyone = [];
    private Countdown wait;

    protected override void OnEnabled() => wait = default;

    protected override void OnSpawned() => wait = new(Of(Delay));

    protected override void OnLateFrame()
    {
        if (!wait.IsDue()) return;
        Pick();
        // Watching starts after Pick, so those already present are served by Pick and later ones
        // by Greet. It is left out if the skill is no longer effective by then.
        if (skillBase.effective) WatchArrivals(Greet);
    }

    private void Greet(CharacterCom character)
    {
        if (CharacterUtility.IsInUnion(character, Cast.affectUnion)) skillBase.Affect(AffectIndex, character);
    }

    protected void Pick()
    {
        SkillTargets.FindFighters(Cast.affectUnion, everyone);
        // The host is checked before each character, since an Affect may switch it off; the rest
        // of the list then gets nothing.
        for (int i = 0; i < everyone.Count && Host.ActiveInTree; i++)
            if (everyone[i].Lives()) skillBase.Affect(AffectIndex, everyone[i]);
    }
}

public class SkillAffectAllCharacterInterval : SkillAffectAllCharacterDelay
{
    public SkillArg Interval, During;
    private Pulse pulse;

    protected override void OnEnabled() => pulse = default;

    protected override void OnLateFrame()
    {
        // The three arguments are read anew each frame. Arrivals need no watching here, as each
        // pulse gathers the fighters again.
        if (pulse.IsDue(Of(Delay), Of(Interval), Of(During))) Pick();
    }
}
