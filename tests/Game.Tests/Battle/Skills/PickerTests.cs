/*
 * Checks whom the picking parts of a skill choose, when and how often, by letting every pick
 * change a life by a known amount. Picks adds two such effects to the picker under test, and the
 * bench stages, casts, plays the seconds and compares the lives. The counts are in the order User,
 * Ally, Near, Far, Aside. The then action runs after the playing and no time follows it unless it
 * steps the game itself, which decides what a delay means in the event cases.
 */
namespace Tests.Battle;

using Game;
using GameClient;

[Collection("client")]
public sealed class PickerTests : IDisposable
{
    /// <summary>
    /// In one second it flies 8 metres straight ahead, through Near at 2 and Far at 4, and passes
    /// well clear of Aside.
    /// </summary>
    private const string Ball = "SphereVolume trigger='true' radius='.6' centre='0 1 0'; Move Speed='0 0 8'";

    private readonly SkillBench bench = new();

    public void Dispose() => bench.Dispose();

    /// <summary>Each pick on the first channel adds 1 life, each on the second 10.</summary>
    private void Picks(string picker, float[] counts, Action? before = null, Action? then = null, float seconds = 1) =>
        bench.Changes($"{picker}; SkillChangeHP Add='true' HP='1'; SkillChangeHP AffectIndex='AffectIndex_2' Add='true' HP='10'", counts,
            before, then, seconds);

    [Fact]
    public void Roles_are_picked_at_their_time()
    {
        Picks("SkillAffectTargetAtSpawn", [0, 0, 1, 0, 0], seconds: 0);
        Picks("SkillAffectTargetDelay delayTime='.5'", [0, 0, 0, 0, 0], seconds: 0.4f);
        Picks("SkillAffectTargetDelay delayTime='.5'", [0, 0, 1, 0, 0]);
        // An interval of .25 fits three times into .9, at .25, .5 and .75.
        Picks("SkillAffectTargetInterval interval='.25' during='.9'", [0, 0, 3, 0, 0], seconds: 2);
        Picks("SkillAffectUserAtSpawned", [1, 0, 0, 0, 0], seconds: 0);
        Picks("SkillAffectUserDelay _delay='.5'", [1, 0, 0, 0, 0]);
        Picks("SkillAffectUserOnArenaAtSpawned", [0, 0, 0, 0, 0]);
        Picks("SkillAffectUserOnArenaDelay _delay='.5'", [1, 0, 0, 0, 0], () => Client.Game.Mode = GameMode.Arena);
        Picks("SkillAffectTeamAtSpawned", [1, 1, 0, 0, 0]);
        // Ally has 400 life against User's 500.
        Picks("SkillAffectTeamDelay DelayTime='.5' AffectType='MinHp'", [0, 1, 0, 0, 0]);
        // The delay is arg 0, which is 1 second, so the usual single second would be too tight.
        Picks("SkillAffectTeamArgDelay DelayTime='arg 0' AffectType='ExceptSelf'", [0, 1, 0, 0, 0], seconds: 1.2f);
        // The caster is left out by the type but let in again, because arg 1 equals the ArgValue
        // of 2.
        Picks("SkillAffectTeamAtSpawned AffectType='ExceptSelf' IncludeSelfByArg='true' Arg='arg 1' ArgValue='2'", [1, 1, 0, 0, 0]);
        Picks("SkillAffectTargetTeamDelay", [0, 0, 1, 1, 1], seconds: 0);
        Picks("SkillAffectAllCharacterDelay Delay='.5'", [0, 0, 1, 1, 1]);
        Picks("SkillAffectAllCharacterInterval Delay='.2' Interval='.3' During='.8'", [0, 0, 2, 2, 2], seconds: 2);
    }

    [Fact]
    public void Events_of_the_caster_pick_for_as_long_as_the_cast_lasts()
    {
        Picks("SkillAffectUserOnAttackAtSpawned rate='100'", [1, 0, 0, 0, 0], then: bench.Attack);
        Picks("SkillAffectUserOnAttackAtSpawned rate='-1'", [0, 0, 0, 0, 0], then: bench.Attack);
        // The delay holds back the listening, not the pick: an attack after one second goes
        // unheard with a delay of 2, but is answered at once with .5 three cases below.
        Picks("SkillAffectUserOnAttackDelay rate='100' _delay='2'", [0, 0, 0, 0, 0], then: bench.Attack);
        Picks("SkillAffectUserOnAttackAtSpawned rate='100'; SkillAutoDespawn time='.5'", [0, 0, 0, 0, 0], then: bench.Attack);
        Picks("SkillAffectOverlapAliveOnAttackAtSpawned rate='100'", [0, 0, 1, 0, 0], then: bench.Attack);
        Picks("SkillAffectOverlapAliveOnAttackDelay rate='100' _delay='.5' Radius='5'", [0, 0, 1, 1, 1], then: bench.Attack);
        Picks("SkillAffectMurdererDelay _delay='.5'", [-20, 0, 1, 0, 0], then: () => bench.Hurt(20));
        // The pick lands on Near, who struck, and not on the caster.
        Picks("SkillAffectUserOnHurtDelay rate='100' _delay='.5'", [-20, 0, 1, 0, 0], then: () => bench.Hurt(20));
        // User stands at 50 percent of his life, which is inside 20 to 60; an upper limit of 50
        // leaves him out.
        Picks("SkillAffectUserOnHp HpPct0='20' HpPct1='60'", [1, 0, 0, 0, 0]);
        Picks("SkillAffectUserOnHp HpPct1='50'", [0, 0, 0, 0, 0]);
        Picks("SkillAffectTargetTeamWhenUserDied", [-500, 0, 1, 1, 1], then: () => bench.Hurt(999));
        // This delay runs from the death, and no time is played after it, so nobody has been
        // picked yet.
        Picks("SkillAffectTargetTeamWhenUserDied delayTime='.5'", [-500, 0, 0, 0, 0], then: () => bench.Hurt(999));
        Picks("SkillAffectOverlapWhenUserDeath", [-500, 0, 1, 0, 0], then: () =>
        {
            bench.Hurt(999);
            // This picker needs one more frame after the death.
            bench.Game.Step();
        });
    }

    [Fact]
    public void Those_who_come_late_are_picked_too()
    {
        // The newcomer is made only when the question is asked, a second after the cast, and has
        // one frame in which to be picked.
        foreach (var picker in (string[])["SkillAffectTargetTeamDelay Passive='true'", "SkillAffectAllCharacterDelay"])
            bench.Holds($"{picker}; SkillBuffImmunityControl Time='9'", () => bench.Arrive().characterBuff.BuffImmunityControl.isAffect);
        // A passive team pick must reach neither the late enemy nor Ally.
        bench.Holds("SkillAffectTeamAtSpawned Passive='true'; SkillBuffImmunityControl Time='9'",
            () => !bench.Arrive().characterBuff.BuffImmunityControl.isAffect && !bench.Ally.characterBuff.BuffImmunityControl.isAffect);
    }

    [Fact]
    public void Areas_are_picked_from_by_their_rule()
    {
        Picks("SkillAffectOverlapAlive", [0, 0, 1, 0, 0]);
        Picks("SkillAffectOverlapAlive Radius='1' Offset='0 0 4'", [0, 0, 0, 1, 0]);
        // A sector of 90 degrees opens 45 to each side of the caster's view along z, so Aside at a
        // right angle is outside.
        Picks("SkillAffectOverlapAlive Radius='5' OverlapMod='Sector' Angle='90'", [0, 0, 1, 1, 0]);
        Picks("SkillAffectOverlapAlive Radius='5' AffectType='NearstToSkill'", [0, 0, 1, 0, 0]);
        Picks("SkillAffectOverlapAlive Radius='5' AffectType='NearstToUser'", [0, 0, 1, 0, 0]);
        Picks("SkillAffectOverlapAlive Radius='5' AffectType='MaxHp'", [0, 0, 0, 0, 1]);
        Picks("SkillAffectOverlapAlive Radius='5' AffectType='ExceptNearst'", [0, 0, 0, 1, 1]);
        // Far is beyond the default radius, which reaches only Near in the first case, but is
        // chosen as the attack target.
        Picks("SkillAffectOverlapAlive AffectType='AttackTargetOrNearst'", [0, 0, 0, 1, 0],
            () => bench.User.characterAttack.AttackTarget(bench.Far), seconds: 0);
        Picks("SkillAffectOverlapAliveDelay delay='2'", [0, 0, 0, 0, 0]);
        Picks("SkillAffectOverlapAliveInterval delay='.2' interval='.3' during='.8'", [0, 0, 2, 0, 0], seconds: 2);
        Picks("SkillAffectOverlapAliveInterval2 IntervalByArg='.3'", [0, 0, 3, 0, 0], seconds: 2);
    }

    [Fact]
    public void Volumes_pick_whom_they_touch()
    {
        Picks($"{Ball}; SkillAffectTriggerAlive", [0, 0, 1, 1, 0]);
        Picks($"{Ball}; SkillAffectTriggerAlive despawnAfterAffect='true'", [0, 0, 1, 0, 0]);
        Picks($"{Ball}; SkillAffectTriggerAlive onlyAffectTarget='true'", [0, 0, 1, 0, 0]);
        Picks($"{Ball}; SkillAffectTriggerWithDivision AnotherAffectIndex='AffectIndex_2'", [0, 0, 1, 10, 0]);
        // The ball bursts at Near, who gets 1 + 10. Far is 2 metres from there and gets the
        // blast's 10; Aside is more than 4 away and gets nothing.
        Picks($"{Ball}; SkillAffectTriggerAlive; SkillAffectTriggerExplosion radius='3.2' affectIndex_invoke='AffectIndex_2'", [0, 0, 11, 10, 0]);
        Picks("SphereVolume trigger='true' radius='2.5'; SkillAffectTriggerInterval Interval='.4'", [0, 0, 2, 0, 0], seconds: 2);

        // The volume goes 6 metres out and comes back within 1.6 s, so it meets Near and Far
        // twice.
        const string OutAndBack = "SphereVolume trigger='true' centre='0 1 0'; MoveByCurve offsetZ='0 0, .5 6, 1 0' time='1.6'; SkillAffectTriggerAlive";
        Picks(OutAndBack, [0, 0, 1, 1, 0], seconds: 2);
        // Someone touched is remembered and not picked again on the way back. Clearing that memory
        // at .8 s, the turning point, lets the return pick both once more.
        Picks($"{OutAndBack}; SkillClearAffecedRigidbodyDelay delay='.8'", [0, 0, 2, 2, 0], seconds: 2);
    }

    [Fact]
    public void Rules_pick_from_the_whole_field()
    {
        Picks("SkillAffectLowestHealthEnemyDelay", [0, 0, 0, 1, 0], seconds: 0);
        // A maximum of 9000 puts Aside at about 9 percent, below Far's 30, though Far has less
        // life.
        Picks("SkillAffectLowestPctHealthEnemyDelay delayTime='.5'", [0, 0, 0, 0, 1], () => bench.Aside.characterHealth.HPMax = 9000);
        Picks("SkillAffectLowestPctHealthTeamDelay", [0, 1, 0, 0, 0]);
        // Near is first marked through the second channel, for 10, and the random pick is then
        // confined to those marked, which adds the 1.
        Picks("SkillAffectTargetAtSpawn affectIndex='AffectIndex_2'; "
            + "SkillAffectSpecificRandomEnemyDelayBySkillArgs AcceptAffectIndex='AffectIndex_2' Arg='arg 1' ArgValue='2'", [0, 0, 11, 0, 0]);
        // Chance decides who is picked, so the sum is checked: 500 + 300 + 800, less 1 for each
        // pick.
        foreach (var (picker, picks) in ((string, int)[])[("AtSpawned", 1), ("Delay DelayTime='.5'", 1), ("Interval Interval='.25' During='.9'", 3)])
            bench.Holds($"SkillAffectRandomEnemy{picker}; SkillChangeHP HP='1'", () => bench.All[2..].Sum(enemy => enemy.characterHealth.HP) == 1600 - picks);
    }

    [Fact]
    public void Props_are_smashed_by_areas_and_in_passing_but_never_chosen()
    {
        int smashed = 0;
        Picks("SkillAffectOverlapAlive", [0, 0, 1, 0, 0], MakeProp);
        Picks("SkillAffectOverlapAlive Radius='5' AffectType='NearstToSkill'", [0, 0, 0, 1, 0], MakeProp);
        Picks("SkillAffectAllCharacterDelay", [0, 0, 0, 1, 1], MakeProp);
        Picks($"{Ball}; SkillAffectTriggerAlive despawnAfterAffect='true'", [0, 0, 0, 1, 0], MakeProp);
        // Counted over all four cases together.
        Assert.Equal(1, smashed);

        void MakeProp()
        {
            bench.Near.Host.Tag = LayerManager.ins.DestructibleThing;
            // An ordinary enemy with so much dodge would escape; the first case shows that a prop
            // is picked all the same.
            bench.Near.characterHealth.dodge = 1e6f;
            // Assigning instead of adding replaces the handlers already there, so a hurt on the
            // prop is only counted.
            bench.Near.characterHealth.doHurt = (_, _, _, _, _) => smashed++;
        }
    }

    [Fact]
    public void One_roll_decides_a_cast_and_spares_no_ally()
    {
        // The target is picked at two different times on two channels, so a second roll would show
        // as a second dodge. Ally dodges as well as Near but still gets his 1.
        const string Twice = "SkillAffectTargetAtSpawn; SkillAffectTargetDelay affectIndex='AffectIndex_2'; SkillAffectTeamAtSpawned";
        int dodges = 0;
        Picks(Twice, [1, 1, 0, 0, 0], () =>
        {
            bench.Near.characterHealth.dodge = bench.Ally.characterHealth.dodge = 1e6f;
            bench.Near.characterHealth.DoDodge += () => dodges++;
        });
        Assert.Equal(1, dodges);
    }
}
