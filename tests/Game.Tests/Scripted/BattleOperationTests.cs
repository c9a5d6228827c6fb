/*
 * Checks what calls to GameLuaInterface do to a running fight of two heroes against two enemies.
 * The constructor stages the fight anew for each test; a test then makes the calls and reads
 * health or skill range from the fighters themselves.
 */
namespace Tests.Scripted;

using Game;

/// <summary>
/// xUnit runs the classes of one collection one after another, which they need because the game's
/// state is static.
/// </summary>
[Collection("client")]
public sealed class BattleOperationTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly StagedFight fight;

    public BattleOperationTests() => fight = new StagedFight(game, ["雷震山", "程羽"], [9002, 9002], automatic: false);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_registered_blow_comes_with_the_next_skill_only()
    {
        var far = fight.Enemies[1];
        far.Host.Position += new System.Numerics.Vector3(0, 0, 3);
        game.Play(1);
        GameLuaInterface.RegisterSkillAction(0, 1, 0.3f);
        for (int cast = 0; cast < 2; cast++)
        {
            // The second cast comes three seconds after the first and mustn't fail for a cooldown.
            GameLuaInterface.ClearSkillCD();
            Assert.True(fight.Heroes[0].characterSkill.UseSkill(2, fight.Heroes[0].Position));
            game.Play(3);
            // 1 - 0.3 = 0.7 after the first cast, and still 0.7 after the second: the blow is used
            // up, and the skill itself takes nothing from him.
            Assert.Equal(0.7f, far.characterHealth.HP / far.characterHealth.HPMax, 0.01f);
        }
    }

    [Fact]
    public void Who_must_not_die_keeps_a_tenth_until_he_is_let_go()
    {
        var health = fight.Heroes[1].characterHealth;
        GameLuaInterface.MakeHeroNotDie(health, true);
        health.Suicide();
        Assert.Equal((true, 0.1f * health.HPMax), (health.isAlive, health.HP));
        GameLuaInterface.MakeHeroNotDie(health, false);
        health.Suicide();
        Assert.False(health.isAlive);
    }

    [Fact]
    public void A_changed_range_comes_back_and_absent_people_are_passed_over()
    {
        var area = Engine.ComponentExtensions.GetBelow<SkillAffectOverlapAlive>(fight.Heroes[0].characterSkill.skillSlots[0].skillObject!, hiddenToo: true)!;
        float radius = area.Radius;
        GameLuaInterface.SetHeroSkillRange(0, 0, 20);
        Assert.Equal(20, area.Radius);
        // There are only heroes and enemies 0 and 1. These calls must neither throw nor disturb
        // the range remembered for hero 0, which the reset then brings back.
        GameLuaInterface.SetHeroSkillRange(4, 0, 1);
        GameLuaInterface.SetEnemySkillRange(7, 0, 1);
        GameLuaInterface.SetHeroSkillRange(0, 9, 1);
        GameLuaInterface.ResetHeroSKillRange(0, 0);
        Assert.Equal(radius, area.Radius);
    }
}
