/*
 * Varies the common behaviour of AIBase for each kind of fighter. CharacterAI drives the one it
 * holds, calling Update every frame and UpdateUseableSkill whenever AutoUseSkill is set. The arena
 * and glory kinds differ in which slots they let ChooseSkills take, while the egg replaces Update
 * and strolls.
 */
using System.Numerics;
using BrsUtility;
using Engine;

public class HeroAI(CharacterAI ai, Hero hero) : AIBase(ai)
{
    public readonly Hero hero = hero;

    /// <summary>Dodging is the player's business while he leads this hero by hand.</summary>
    public override void OnSkillPrepare(CharacterCom c, SkillUseInfo useInfo, CharacterSkillSlot slot)
    {
        if (ai.AutoUseSkill || !hero.isControled) base.OnSkillPrepare(c, useInfo, slot);
    }
}

public class EnemyAI(CharacterAI ai) : AIBase(ai);

public class ArenaEnemyAI(CharacterAI ai, ArenaEnemy hero) : AIBase(ai)
{
    public readonly ArenaEnemy hero = hero;

    public override void UpdateUseableSkill() => ChooseSkills(_ => true);
}

public class GloryEnemyAI(CharacterAI ai, GloryEnemy hero) : AIBase(ai)
{
    public readonly GloryEnemy hero = hero;

    public override void UpdateUseableSkill() => ChooseSkills(slot => slot.unlocked);
}

/// <summary>Wanders about the place where it began, and never fights.</summary>
public class EnemyEggAI : AIBase
{
    public Vector3 spawnPos;
    public float escapeRadius = 35;
    public readonly RangeFloat idleTimeRange = new(2, 3);

    private float idleTimer, idleTime;

    public EnemyEggAI(CharacterAI ai) : base(ai)
    {
        spawnPos = ai.Position;
        ai.characterAttack.AutoFindTarget = false;
        idleTime = idleTimeRange.Random;
    }

    public override void Update()
    {
        // Repeated every frame, because CharacterControl makes a runner chase his attackTarget
        // instead of going to the chosen spot.
        ai.characterAttack.StopAttack();
        if (State.IsCurrentState(CharacterFSM.State.Run)) return;
        idleTimer += Clock.Delta;
        if (idleTimer < idleTime) return;
        idleTimer = 0;
        idleTime = idleTimeRange.Random;
        // Measured from spawnPos, so strolls don't add up to a drift. The area is a square: at 35
        // its corners lie about 49.5 away.
        var offset = new Vector3(Dice.Range(-escapeRadius, escapeRadius), 0, Dice.Range(-escapeRadius, escapeRadius));
        State.ProcessEvent(CharacterFSM.Event.Run_to_position, spawnPos + offset);
    }
}
