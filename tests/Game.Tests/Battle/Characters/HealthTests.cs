/*
 * Drives a victim and an attacker from one staged fight through hits, cures, buffs and death, and
 * compares the life left with figures worked out by hand. The constructor builds a host and a
 * fight for each test and gives the victim 1000 life without damage reduction; Dispose ends the
 * host. Loss is the shared gauge: it refills the victim, strikes once and returns what is gone, so
 * readings do not add up, while buffs stay on from one reading to the next.
 */
namespace Tests.Battle;

using Game;
using GameClient;

[Collection("client")]
public sealed class HealthTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly StagedFight fight;
    private readonly CharacterHealth victim, attacker;

    public HealthTests()
    {
        fight = new StagedFight(game, [8001, 8002], [9001, 9002], automatic: false);
        victim = fight.Heroes[0].characterHealth;
        attacker = fight.Enemies[0].characterHealth;
        victim.HPMax = 1000;
        victim.HP = 1000;
        victim.DeDamage = 0;
    }

    public void Dispose() => game.Dispose();

    private float Loss(float power, bool direct = false)
    {
        // Refilling first makes each reading independent. Power has to stay below HPMax, or the
        // victim dies and later readings mean nothing.
        victim.HP = victim.HPMax;
        victim.Damage(false, power, false, attacker, direct);
        return MathF.Round(victim.HPMax - victim.HP, 2);
    }

    [Fact]
    public void Buffs_change_a_hit_in_their_order_and_a_direct_one_passes_them_all()
    {
        // A hit of 0.3 is raised to a full point, yet zero costs nothing.
        Assert.Equal((1, 0), (Loss(0.3f), Loss(0)));
        // The steps for a hit of 400, in the order they must run: 400 * 0.5 - 20 = 180, 180 * 0.5
        // - 10 = 80, 80 * 1.25 + 20 = 120, 120 * 0.75 = 90.
        BuffReducePower.ReducePower(attacker, 9, 50, 20, null, 0);
        Assert.Equal(180, Loss(400));
        BuffImmunity.Immunity(victim, 9, 50, 10, null, 0);
        Assert.Equal(80, Loss(400));
        BuffAddDamage.AddDamage(victim, 9, 25, 20, null, 0);
        Assert.Equal(120, Loss(400));
        victim.DeDamage = 0.25f / Client.Game.DeDamage;
        Assert.Equal(90, Loss(400));
        BuffImmunity.Immunity(victim, 9, 100, 0, null, 0);
        Assert.Equal((0, 400), (Loss(400), Loss(400, direct: true)));
        victim.isNeverHurt = true;
        Assert.Equal(0, Loss(400, direct: true));
    }

    [Fact]
    public void He_dies_once_though_a_handler_strikes_again_and_then_sinks_away()
    {
        List<float> told = [];
        int deaths = 0;
        GameEvent.Ins.onCharacterHurt += (_, _, damage, _, _, _) => told.Add(damage);
        GameEvent.Ins.OnCharacterDead += (_, _, _) => deaths++;
        victim.doHurt += (_, damage, _, _, _) =>
        {
            // Comparing with 5000 keeps the handler from answering its own hit of 7 without end.
            if (damage == 5000) victim.Damage(false, 7, false, attacker);
        };
        victim.Damage(false, 5000, false, attacker);
        victim.Suicide();
        victim.Cure(100, attacker);

        // The reported damage adds up to the 1000 life he had, not to the 5000 dealt.
        Assert.Equal((1, 0f, 1000f), (deaths, victim.HP, told.Sum()));
        Assert.Same(fight.Heroes[1].characterState, CharacterManager.FindNearstEneny(attacker));
        game.Until(() => !victim.Host.Active, 10);
        victim.Host.DestroyNow();
        Assert.Equal(1, deaths);
    }

    [Fact]
    public void One_handler_saves_him_whatever_the_others_answer()
    {
        victim.doPreDeath += () =>
        {
            victim.HP = 10;
            return true;
        };
        // Invoking a multicast delegate returns the last handler's answer, here false, so the
        // rescue holds only if each handler is asked separately.
        victim.doPreDeath += () => false;
        victim.Suicide();
        Assert.Equal((true, 10f), (victim.isAlive, victim.HP));
    }

    [Fact]
    public void Heals_give_what_is_missing_and_only_indirect_hits_steal_life()
    {
        List<float> cures = [];
        victim.doCure += (amount, _) => cures.Add(amount);
        victim.HP = 880;
        victim.Cure(500, victim);
        victim.Cure(500, victim);
        Assert.Equal([120], cures);

        victim.HP = 400;
        victim.disableCure = true;
        victim.Cure(100, victim);
        // Recovery gets past disableCure and, without isMax, adds half of the current 400.
        victim.CauseRecover(0.5f, isMax: false);
        Assert.Equal(600, victim.HP);

        attacker.HP = 50;
        attacker.Vampire = 0.1f / Client.Game.Vampirism;
        // The direct hit gives 0, the 200 gives 20, and the 4 gives 0.4 raised to 1: 50 becomes
        // 71.
        Loss(200, direct: true);
        Loss(200);
        Loss(4);
        Assert.Equal(71, attacker.HP, 0.01);
    }

    [Fact]
    public void Duels_multiply_life_by_level()
    {
        var hero = fight.Heroes[1];
        float usual = hero.characterHealth.HPMax;
        Client.Game.Mode = GameMode.Arena;
        hero.OnHeroAttrChange(false);
        Assert.Equal(usual * (1 + 20 / hero.characterHealth.LifeRatioDenominator), hero.characterHealth.HP, 0.01);
    }

    [Fact]
    public void A_prop_is_only_found_by_area_and_breaks_once()
    {
        var prop = CharacterManager.InsCharacterFromPreload("9011", victim.Position, victim.Host.Rotation).Add<DestructibleThing>();
        game.Play(0.1f);
        Assert.NotSame(prop.c, CharacterManager.FindNearstEneny(victim)!.c);
        Assert.Equal([prop.characterState], CharacterManager.OverlapSphere(victim.Position, 1, CharacterUnion.Union_4)[CharacterUnion.Union_4]);

        int deaths = 0;
        GameEvent.Ins.OnCharacterDead += (_, _, _) => deaths++;
        // Two hits, one of them without power, must make a single death.
        prop.characterHealth.Damage(false, 0, false, victim);
        prop.characterHealth.Damage(false, 9, false, victim);
        game.Play(2);
        Assert.Equal((1, true), (deaths, prop.Host.IsDestroyed));
    }
}
