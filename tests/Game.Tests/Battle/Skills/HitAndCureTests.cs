/*
 * Tries the parts that damage, heal, set or reflect life, each as a small template written and
 * cast on the bench, and compares how far the five lives have moved. Expected changes are in the
 * order User, Ally, Near, Far, Aside and follow from the round numbers of the stage. Each case
 * stages five new fighters, so the before and then actions must look them up when they run, not
 * earlier. Mismatches are gathered and fail the test only when the bench is disposed.
 */
namespace Tests.Battle;

using Game;
using GameClient;
using NorPlugin.Data.Json;

[Collection("client")]
public sealed class HitAndCureTests : IDisposable
{
    private readonly SkillBench bench = new();

    public void Dispose() => bench.Dispose();

    private void OnTarget(string parts, float target, float user = 0, Action? before = null, Action? then = null) =>
        bench.Changes($"SkillAffectTargetAtSpawn; {parts}", [user, 0, target, 0, 0], before, then);

    /// <summary>
    /// Radius 9 takes in all three enemies, who stand 2 to 4 metres from the caster.
    /// </summary>
    private void OnEnemies(string parts, float near, float far, float aside, Action? before = null) =>
        bench.Changes($"SkillAffectOverlapAlive Radius='9'; {parts}", [0, 0, near, far, aside], before);

    private void AlwaysCritical() => bench.User.characterAttack.Critical = 1e6f;

    /// <summary>
    /// Reads the last cast when it runs, so it repeats that same template with User as the caster.
    /// </summary>
    private void CastAgain() => bench.Cast($"skill/{bench.Skill.Host.Name}");

    [Fact]
    public void Damage_comes_in_its_variants()
    {
        // Parameters count from 0, so arg 2 is 50 and the hit is 100 + 50.
        OnTarget("SkillDamageSimple damagePower='arg 2'", -150);
        // The stage sets the critical factor to 2, so the hit is 100 * 2 / 4 = 50.
        OnTarget("SkillDamageSimple damageSeparate='4'", -50, before: AlwaysCritical);
        OnTarget("SkillDamageSimple", 0, before: () => BuffImmunity.Immunity(bench.Near, 9, 100, 0, null, 0));
        OnTarget("SkillDamageSimple IsDirect='true'", -100, before: () => BuffImmunity.Immunity(bench.Near, 9, 100, 0, null, 0));
        OnTarget("SkillDamageDelay delayTime='.5'", -100);
        // The cast ends at .2 s and takes the hit due at .5 s with it.
        OnTarget("SkillDamageDelay delayTime='.5'; SkillAutoDespawn time='.2'", 0);
        OnTarget("SkillDamageBaseOnArmor pct='50'", -40, before: () => bench.Near.characterHealth.Armor = 80);
        // The share is of the maximum life: 20 percent of 1000, not of the 500 that Near has left.
        OnTarget("SkillDamageBaseOnHp Pct='20'", -200);
        OnTarget("SkillDamageBaseOnHp Pct='20' MaxDamage='70'", -70);
        OnTarget("SkillDamageSimpleWithHp mode='Current' Pct='10'", -150);
        // Lost life is 1000 less the present life: 500, 700 and 200, of which a tenth is taken.
        OnEnemies("SkillDamageBaseOnHp mode='LostHp' Pct='10'", -50, -70, -20);
        // The sum is 100 attack, half of the caster's 80 armour and the flat 20.
        OnTarget("SkillDamageSimpleWithArmorEarning Pct='50' Earning='20'", -160, before: () => bench.User.characterHealth.originArmor = 80);
        OnTarget("SkillDamageSimpleWithImprove Percent='50' Value='30'", -180);
        OnTarget("SkillDamageSimpleWithSpecialShow", -100);
        OnTarget("SkillDamageVampirism VampPct='50' VampValue='10'", -100, 60);
        OnTarget("SkillCureWhenDamageTarget CurePct='30'", -100, 30);
        // The hit is 100 + 50 for the earning + 100 for a tenth of the maximum life, and a fifth
        // of these 250 comes back. The next case leaves out the MaxDamage of -1 and loses the life
        // share, which gives 150.
        OnTarget("SkillCureWhenDamageWithHpWithSkillEarning Pct='10' MaxDamage='-1' Earning='.5' CurePct='20'", -250, 50);
        OnTarget("SkillCureWhenDamageWithHpWithSkillEarning Pct='10' Earning='.5'", -150);
        // The 150 of one hit is shared out among three, 50 each.
        OnEnemies("SkillDamageAverage damagePower='50'", -50, -50, -50);
        // Far is hit although the radius is only .1, because the attack target is taken first.
        // With no seconds played, only what the cast does at once counts.
        bench.Changes("SkillAffectOverlapAlive Radius='.1' AffectType='AttackTargetOrNearst'; SkillDamageAverage", [0, 0, 0, -100, 0],
            () => bench.User.characterAttack.AttackTarget(bench.Far), seconds: 0);
    }

    [Fact]
    public void What_grows_grows_with_its_caster_and_not_with_the_pooled_copy()
    {
        const string Growing = "SkillDamageSimpleGrowing GrowthPct='50' MaxGrowthLevel='1'";
        // Three casts give 100 + 150 + 150, since growth stops after one level of 50 percent.
        OnTarget(Growing, -400, then: () =>
        {
            CastAgain();
            CastAgain();
        });
        // The first copy is given back at once, and then Ally casts the same template. Both hits
        // stay at 100, so User's growth does not pass to Ally.
        OnTarget($"{Growing}; SkillAutoDespawn time='0'", -200, then: () => bench.Cast($"skill/{bench.Skill.Host.Name}", bench.Ally));
        bench.Changes("SkillAffectUserAtSpawned; SkillCureSimpleGrowing growthPct='20'", [220, 0, 0, 0, 0], then: CastAgain);
        // Near's immunity stops all but direct damage. Out of four casts with three attacks
        // between them, exactly one gets through.
        OnTarget("SkillDamageDirectByAttackCount DirectCount='2.9'", -100, before: () => BuffImmunity.Immunity(bench.Near, 9, 100, 0, null, 0), then: () =>
        {
            for (int i = 0; i < 3; i++)
            {
                bench.Attack();
                CastAgain();
            }
        });
    }

    [Fact]
    public void Extra_damage_waits_for_its_condition()
    {
        // Half of the 100 attack plus 100 makes 150, which the separation halves to 75.
        OnTarget("SkillExtraDamage Percent='50' ExtraValue='100' DamageSeparate='2'", -75);
        OnEnemies("SkillExtraDamageToSpecificEthnic EthnicType='Monster' ExtraValue='9'", 0, -9, -9);
        // The parameter acts as a switch: arg 0 is 1 and turns the extra on, while arg 1 is 2 and
        // leaves it off in the next case.
        OnEnemies("SkillExtraDamageToSpecificEthnicBySkillArg EthnicType='Human' Arg='arg 0' ExtraValue='9'", -9, 0, 0);
        OnEnemies("SkillExtraDamageToSpecificEthnicBySkillArg EthnicType='Human' Arg='arg 1' ExtraValue='9'", 0, 0, 0);
        OnEnemies("SkillExtraDamageToSpecificSex IsGirl='true' ExtraValue='9'", 0, 0, -9);
        // Only the original armour is raised, so Far's present armour of 0 counts as reduced.
        OnEnemies("SkillExtraDamageToWhosPhysicsArmorReduced ExtraValue='9'", 0, -9, 0, () => bench.Far.characterHealth.originArmor = 5);
        OnEnemies("SkillExtraDamageWithSwitch Enable='true' ExtraValue='9'", -9, 0, 0);
        OnTarget("SkillExtraDamageWhenCritical ExtraValue='9'", 0);
        OnTarget("SkillExtraDamageWhenCritical ExtraValue='9'", -9, before: AlwaysCritical);
        // Each of the three picks adds its 9 to the weakest, Far, which makes 27.
        OnEnemies("SkillExtraDamageToWhoLowestHp ExtraValue='9'", 0, -27, 0);
        OnEnemies("SkillExtraDamageToWhoLowestHpWhenCritical ExtraValue='9'", 0, 0, 0);
        OnTarget("SkillExtraDamageToTargetAndSelf ExtraValue='9'", -9, -9);
        OnTarget("SkillExtraDamageByArmor Percent='50'", -40, before: () => bench.Near.characterHealth.Armor = 80);
        OnTarget("SkillExtraDamageByHp Percent='10' MaxDamage='60'", -60);
        OnEnemies("SkillExtraDamageByHitCount ExtraDamagePerHit='5'", -15, -15, -15);
    }

    [Fact]
    public void Life_is_given_set_swapped_and_taken()
    {
        OnTarget("SkillCureSimple power='20'", 120);
        // Both team members are picked and each pick heals the caster, so he gains 2 * 100.
        bench.Changes("SkillAffectTeamAtSpawned; SkillCureSimple CureSelf='true'", [200, 0, 0, 0, 0]);
        OnEnemies("SkillCureBaseOnHp CureType='LostHp' power='50'", 250, 350, 100);
        OnTarget("SkillCureByUserMagicAttack powerPct='50' powerFixed='7'", 57);
        OnTarget("SkillChangeHP IsChange='true' ChangeByPct='true' Pct='50'", -250);
        // Here the percentage is of the present life: 100 + a tenth of 500.
        OnTarget("SkillChangeHP HP='100' Pct='10'", -150);
        const string Swap = "SkillAffectUserAtSpawned; SkillChangeHPWithTarget IsMaxHp='1' sendAffectIndex='AffectIndex_2'";
        // User's 500 and the 800 of Aside, who has the most life, change places. In the next case
        // Aside is immune and loses nothing, yet User rises to his full 1000.
        bench.Changes(Swap, [300, 0, 0, 0, -300]);
        bench.Changes(Swap, [500, 0, 0, 0, 0], () => bench.Aside.characterBuff.BuffSpecialSkillImmunity.Start(-1, 0));
        OnTarget("Skill_KillCharacter", -500);
        // The limit itself is spared: Near has exactly half of his maximum and lives, while Far
        // with 300 dies.
        OnEnemies("SkillKillCharacterWhoLowHp HpPct='50'", 0, -300, 0);
        OnEnemies("SkillKillCharacterWhoLowHp HpPct='50'", 0, 0, 0, () => bench.Far.characterBuff.BuffSpecialSkillImmunity.Start(-1, 0));
    }

    [Fact]
    public void Hits_are_answered_and_an_answer_is_not()
    {
        const string Self = "SkillAffectUserAtSpawned";
        // Near rebounds all damage himself, but the 20 + 5 sent back to him is not sent on, or
        // User would lose more than 100.
        bench.Changes("SkillBuffReboundDamage percent='20' reboundDamage='5'", [-100, 0, -25, 0, 0],
            () => bench.Cast(bench.Write("SkillBuffReboundDamage percent='100'"), bench.Near), () => bench.Hurt(100));
        bench.Changes("SkillBuffReboundDamageByImmunity reboundDamage='5'", [-100, 0, -5, 0, 0], then: () => bench.Hurt(100));
        bench.Changes($"{Self}; SkillAddSimpleReboundBuff time='2' percent='50' reboundDamage='10'", [-100, 0, -60, 0, 0], then: () => bench.Hurt(100));
        // The buff has run out when the blow comes after one second.
        bench.Changes($"{Self}; SkillAddSimpleReboundBuff time='.5' percent='50'", [-100, 0, 0, 0, 0], then: () => bench.Hurt(100));
        bench.Changes($"{Self}; SkillVampireBySufferDamageWhenCritical Pct='30'", [-70, 0, 0, 0, 0], then: () => bench.Hurt(100, critical: true));
        // Both buffs count together: 30 percent of 100 is healed.
        bench.Changes($"{Self}; SkillBuffVampireBySufferDamage Time='2' Percent='10'; SkillBuffVampireBySufferDamage Time='2' Percent='20'",
            [-70, 0, 0, 0, 0], then: () => bench.Hurt(100));
        // The limit of 10 is a percentage of the maximum life, so 100 of the 400 get through.
        bench.Changes("SkillBuffImmunityMaxDamage hurtMax='10'", [-100, 0, 0, 0, 0], then: () => bench.Hurt(400), root: "side='Ally'");
        // Both sides answer a hit with 1. User loses 10 + 1 and Near 1, and then the exchange
        // stops instead of running on.
        bench.Changes("SkillAffectMurdererAtSpawned; SkillExtraDamage ExtraValue='1'", [-11, 0, -1, 0, 0],
            () => bench.Cast(bench.Write("SkillAffectMurdererAtSpawned; SkillExtraDamage ExtraValue='1'"), bench.Near), () => bench.Hurt(10));
    }

    [Fact]
    public void Artifacts_lend_their_strength_to_their_own_side()
    {
        // Without an artifact even the basic 50 does nothing.
        Client.Me.Artifact = null;
        OnTarget("SkillArtifactDamagePhysic damageBasic='50'", 0);
        Client.Me.Artifact = new ArtifactInfo(new JObject { ["ID"] = 3001, ["Level"] = 1, ["Exp"] = 0, ["MainSkill"] = 740001 }, 0);
        // Expected values are built from the artifact's own attributes, so they follow the tables.
        var (attack, armour) = (Client.Me.Artifact.Attr.Attack, Client.Me.Artifact.Attr.Armor);
        OnTarget("SkillArtifactDamagePhysic damageBasic='50' damageGrowth='2'", -50 - 2 * attack);
        OnTarget("SkillArtifactDamageMagic damageGrowth='1'", -attack);
        OnTarget("SkillArtifactCure damageBasic='50'", 50);
        OnEnemies("SkillArtifactKill damagePercent='50'", 0, -300, 0);
        bench.Changes("SkillAffectUserAtSpawned; SkillBuffArtifactImmunity time='5' damageBasic='50' damageGrowth='1'", [attack - 100, 0, 0, 0, 0],
            then: () => bench.Hurt(200));
        // The stage leaves User with no armour, so the whole value must come from the two buffs.
        bench.Holds("SkillAffectUserAtSpawned; SkillBuffArtifactPhysicsArmor damageGrowth='2'; SkillBuffArtifactMagicArmor damageGrowth='1'",
            () => bench.User.characterHealth.Armor == 6 * armour);
        // The last of the five are killed before the cast, Aside first and then Far; a range from
        // ^0 is empty. The plain part needs all three enemies alive to make Near faint, the Buff
        // one only two.
        foreach (var (giver, fallen, faints) in ((string, int, bool)[])[("", 0, true), ("", 1, false), ("Buff", 1, true), ("Buff", 2, false)])
            bench.Holds($"SkillAffectTargetAtSpawn; Skill{giver}ArtifactFaint faintTime='3'", () => bench.Near.characterBuff.buffFaint.isAffect == faints,
                () => Array.ForEach(bench.All[^fallen..], enemy => enemy.characterHealth.Suicide()));
    }
}
