/*
 * Decides for one CharacterAI what to do next and passes it on as state machine events, attack
 * targets and skill calls. Update drives the steady part: an idle fighter looks for an enemy, and
 * an attacking one casts a random ready skill at intervals. Dodging runs beside it: the global
 * OnSkillPrepare event starts a routine that waits, works out a safe place and runs there. The
 * constructor subscribes to that event, so Dispose must be called, or the object stays reachable
 * and keeps reacting.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Game;
using GameClient;
using Event = CharacterFSM.Event;

/// <summary>A fighter's mind: it seeks enemies, casts what is ready, steps out of warned areas and calls his side to arms.</summary>
public class AIBase : IDisposable
{
    /// <summary>
    /// The square root of 7 is about 2.65, less than SideStep, so one step clears the line even
    /// from its middle.
    /// </summary>
    private const float SlowestReaction = 0.5f, SideStep = 3, SafeFromLineSquared = 7;

    /// <summary>A hit reaches as far as his skin, and a run ends a little before its goal.</summary>
    private const float Clearance = 1;

    /// <summary>Seconds from the end of a warning to the last blow.</summary>
    private const float LateStrike = 0.4f;

    public readonly CharacterAI ai;
    public readonly Hero? Hero;
    public float useSkillInterval, timer;
    /// <summary>
    /// A list drawn up by ChooseSkills, null before its first call. It doesn't follow later changes
    /// of the slots or of AutoUseSkill; UpdateUseableSkill has to run again.
    /// </summary>
    public List<CharacterSkillSlot>? useableSkills;

    private readonly GameEvent events = GameEvent.Ins;
    private readonly List<CharacterCom> allies = [];
    private readonly List<int> ready = [];

    public AIBase(CharacterAI ai)
    {
        this.ai = ai;
        Hero = ai.Get<Hero>();
        useSkillInterval = RandomBetweenSkillInterval;
        events.OnSkillPrepare += OnSkillPrepare;
    }

    public float RandomBetweenSkillInterval => Dice.Range(Client.Game.SkillScanIntervalMin, Client.Game.SkillScanIntervalMax);

    protected CharacterState State => ai.characterState;

    public virtual void Dispose() => events.OnSkillPrepare = (events.OnSkillPrepare - OnSkillPrepare)!;

    public virtual void Update()
    {
        CheckFindPath();
        CheckUseSkill();
    }

    public virtual void OnIdleEnd() { }
    public virtual void OnHurt(float damage, CharacterCom? muderer) => AlertAllies();
    public virtual void OnFindTarget(CharacterCom target) => AlertAllies();

    private void AlertAllies()
    {
        CharacterManager.GetAllAlly(ai, allies);
        foreach (var ally in allies) ally.characterAttack.ExtraHurtAlert();
    }

    public void CheckFindPath()
    {
        // Set anew at each update, so path finding can't stay switched off in this mode.
        if (Client.Game.Mode == GameMode.Conquest) ai.AutoFindPath = true;
        // IsKeepingOff holds back a fighter who has just dodged; otherwise he would walk straight
        // back into the warned area once idle.
        if (!ai.AutoFindPath || ai.characterAttack.IsKeepingOff || !State.IsCurrentState(CharacterFSM.State.Idle)) return;
        if (ai.characterAttack.attackTarget is not null) State.ProcessEvent(Event.Find_enemy);
        else if (CharacterManager.FindNearstEneny(ai) is { } enemy)
        {
            ai.characterAttack.AttackTarget(enemy);
            // Runs to where the enemy is now; the target was set first, so a later idle check
            // takes the branch above.
            State.ProcessEvent(Event.Run_to_position, enemy.Position);
        }
    }

    public virtual void CheckUseSkill()
    {
        if (useableSkills is not { Count: > 0 }) return;
        timer += Clock.Delta;
        if (timer < useSkillInterval) return;
        // Starts over even if he isn't attacking. With an interval of 2 seconds that runs out on
        // the way, the next chance comes 2 seconds later, not on arrival.
        timer = 0;
        if (!State.IsCurrentState(CharacterFSM.State.Attack)) return;
        ready.Clear();
        foreach (var slot in useableSkills)
            if (slot.Useable) ready.Add(slot.index);
        if (ready.Count > 0) UseSkill(ready[Dice.Range(0, ready.Count)]);
    }

    /// <summary>
    /// Aims at the target's place, or at his own feet without one, and draws a new interval. The
    /// timer is left alone; CheckUseSkill has already reset it.
    /// </summary>
    public void UseSkill(int index)
    {
        ai.characterSkill.UseSkill(index, (ai.characterAttack.attackTarget ?? ai).Position);
        useSkillInterval = RandomBetweenSkillInterval;
    }

    /// <summary>
    /// With AutoUseSkill he may use each active slot, otherwise only those the player doesn't
    /// control.
    /// </summary>
    public virtual void UpdateUseableSkill() => ChooseSkills(slot => ai.AutoUseSkill || !slot.controlByPlayer);

    protected void ChooseSkills(Predicate<CharacterSkillSlot> isHis) =>
        useableSkills = ai.characterSkill.skillSlots.FindAll(slot => !slot.isPassive && isHis(slot));

    /// <summary>Anybody on the field prepares a skill.</summary>
    public virtual void OnSkillPrepare(CharacterCom c, SkillUseInfo useInfo, CharacterSkillSlot slot)
    {
        // Reacts only to an enemy's skill that is meant for enemies and has a shape to step out
        // of, and never breaks off a cast of his own.
        if (ai.AutoAvoidSkill && ai.IsEnemy(c) && slot.skillObject is { affectUnionType: AffectUnionType.Enemy, runeInfo: { } shape }
            && !State.IsCurrentState(CharacterFSM.State.Skill))
            ai.StartRoutine(Dodge(c, useInfo, shape, slot.TriggerTime));
    }

    private IEnumerator Dodge(CharacterCom caster, SkillUseInfo useInfo, SkillRuneInfo shape, float warning)
    {
        float reaction = Dice.Range(0f, SlowestReaction);
        yield return Wait.Seconds(reaction);
        // Positions are read after the wait, so he dodges from where he stands by then. Circle and
        // Fixed halve reachRadius, Sector takes it whole: a value of 6 means keeping 4 away from
        // the centre of a circle, but 7 from the caster of a sector.
        var safe = shape.runeType switch
        {
            SkillRuneType.Line => AwayFromLine(ai.Position, caster.Position, useInfo.skillPosition),
            SkillRuneType.Sector => OutOfSector(ai.Position, caster.Position, useInfo.skillPosition, shape.reachRadius + Clearance),
            SkillRuneType.Circle => OutOfCircle(ai.Position, useInfo.skillPosition, shape.reachRadius / 2 + Clearance),
            SkillRuneType.Fixed => OutOfCircle(ai.Position, caster.Position, shape.reachRadius / 2 + Clearance),
            _ => null,
        };
        if (safe is not { } place) yield break;
        // Lasts until LateStrike after the warning ends: with a warning of 1.5 and a reaction of
        // .3 that is 1.6 seconds from now. It comes before the run, so that the search for enemies
        // is already held back.
        ai.characterAttack.KeepOff(warning - reaction + LateStrike);
        State.ProcessEvent(Event.Run_to_position, place);
    }

    /// <summary>Beside the caster, who doesn't turn during his cast, or beyond his reach if that is nearer.</summary>
    internal static Vector3? OutOfSector(Vector3 own, Vector3 caster, Vector3 aimed, float radius)
    {
        var (from, ahead) = (own - caster, Unit(aimed - caster));
        float distance = from.Length();
        var side = new Vector3(ahead.Z, 0, -ahead.X);
        if (Vector3.Dot(from, side) < 0) side = -side;
        // More than about 72 degrees off the aim counts as beside the caster, and so as safe.
        if (Vector3.Dot(from, ahead) < distance * 0.3f) return null;
        // With radius 5 and distance 3, the way out is 2 and shorter, so he backs off. At distance
        // 2 it would be 3, so he goes to the side, still 2 from the caster.
        return radius - distance < distance ? OutOfCircle(own, caster, radius) : caster + side * distance;
    }

    /// <summary>Where to go; null for one who is safe where he stands.</summary>
    internal static Vector3? AwayFromLine(Vector3 own, Vector3 caster, Vector3 aimed)
    {
        // Gives the line a direction even if caster, aim and fighter share one spot. The parameter
        // is a copy, so the skill's own aim stays as it was.
        if (aimed == own) aimed.X += 0.1f;
        var along = Unit(aimed - caster);
        var away = own - (caster + along * Vector3.Dot(own - caster, along));
        // Standing on the line he has no side to prefer; a vector across it picks one.
        if (away.LengthSquared() < 0.01f) away = new Vector3(along.Z, 0, -along.X) * 0.1f;
        return away.LengthSquared() < SafeFromLineSquared ? own + SideStep * Unit(away) : null;
    }

    internal static Vector3? OutOfCircle(Vector3 own, Vector3 centre, float radius)
    {
        var away = own - centre;
        if (away.LengthSquared() < 0.1f) away = new Vector3(0.1f, 0, 0);
        // Goes a fifth further than the edge requires. With radius 4 and distance 1 the step is
        // 1.2 * 3 = 3.6, which ends 4.6 from the centre. Near the centre the direction is +X.
        return away.LengthSquared() < radius * radius ? own + Unit(away) * 1.2f * (radius - Vector3.Distance(centre, own)) : null;
    }

    /// <summary>
    /// Normalize would give NaN for a zero vector; here it stays zero.
    /// </summary>
    private static Vector3 Unit(Vector3 v) => v.Length() > 1e-5f ? Vector3.Normalize(v) : Vector3.Zero;
}
