/*
 * Checks that growth made outside a fight reaches the heroes on the field. Each test begins its
 * own campaign game and disposes it at the end, and the shared collection keeps the tests from
 * running at the same time, as they all use the static Client. Strength sums up the team as it
 * stands in the scene, and the tests compare that sum before and after a change.
 */
namespace Tests.Growth;

using Engine;
using Game;
using GameClient;
using GameUI;
using Tests.Campaign;

[Collection("client")]
public class GrowthInFightTests
{
    [Theory]
    [InlineData(null)]
    [InlineData("Talent")]
    [InlineData("Meridian")]
    [InlineData("Mantra")]
    public void After_a_new_login_a_team_fights_as_strong_as_before_and_weaker_without_a_path(string? path)
    {
        using var game = CampaignPlay.Begin(75);
        // Measured before the server loses a path. The client learns of the loss only through the
        // new login below.
        var grown = Strength(game);
        game.OnServer(me =>
        {
            foreach (var hero in me.Heroes) hero.Remove(path ?? "");
        });
        game.Restart();
        game.Login();
        Client.Campaign.EnterDefaultHook();
        if (path is null) Assert.Equal(grown, Strength(game));
        else Assert.InRange(Strength(game), grown / 4, grown - 1);
    }

    [Fact]
    public void The_main_artifact_strengthens_the_team_and_its_button_casts_its_skill()
    {
        using var game = CampaignPlay.Begin(60, onNewLevel: true);
        game.Tap("挑战大妖");
        game.MeetBoss();
        Assert.All(Client.Campaign.Team.Members, hero => Assert.Same(Client.Me.Artifact, hero.Artifact));
        var button = ShownElements.Find("skiArtifact").Single().Get<SkillButton>()!;
        // With the cooldown at 0 the skill is ready, so any cast would show as a value above 0.
        button.skillInfo!.currentCD = 0;
        // By itself it casts nothing in a fight that stands still.
        GameManager.ins.HoldGame();
        GameManager.ins.AutoUseSkill = true;
        game.Play(0.2f);
        Assert.Equal(0, button.skillInfo.currentCD);
        // Switched off before the game resumes, so that only the tap can be what casts the skill.
        GameManager.ins.AutoUseSkill = false;
        GameManager.ins.ResumeHoldGame();
        game.Tap("skiArtifact");
        game.Until(() => button.skillInfo.currentCD > 5, 2);
    }

    [Theory]
    [InlineData("artifact")]
    [InlineData("medicine")]
    public void What_was_gained_while_the_team_marched_counts_against_the_next_boss(string gain)
    {
        const int Lesser = 3006, Medicine = 33001;
        using var game = CampaignPlay.Begin(60, onNewLevel: true);
        var before = Strength(game);
        if (gain == "artifact") Client.Artifact.GetInfo(Lesser, 1)!.SetMain(null);
        else
        {
            // The medicine is put into the server's stack and the client's, since using it needs
            // both to know of it.
            game.OnServer(me => me.ChangeStack(me.World.Tables.Item(Medicine), 1));
            Client.Item.Item(Medicine)!.SetAmount(1, null);
            Client.Item.Item(Medicine)!.OnUse(1, [], null);
        }
        game.WaitForAnswers();
        game.Tap("挑战大妖");
        game.MeetBoss();
        // Only the direction counts: the lesser artifact takes the place of a better one and
        // weakens the team, while the medicine strengthens it.
        Assert.Equal(gain == "artifact" ? -1 : 1, Math.Sign(Strength(game) - before));
    }

    [Fact]
    public void Gear_that_is_taken_off_in_a_fight_heals_nobody_and_leaves_his_skills_their_rest()
    {
        using var game = CampaignPlay.Begin(60, onNewLevel: true);
        game.Tap("挑战大妖");
        game.MeetBoss();
        var hero = Hero.CurrentAliveLeader!;
        var health = hero.characterHealth;
        var skill = hero.characterSkill.skillSlots.Find(slot => slot is { isPassive: false, unlocked: true })!;
        var (most, whole) = (health.HPMax, skill.CD);
        hero.info.OnekeyUnEquip([.. hero.info.Equips.OfType<EquipInfo>()], null, null);
        health.HP = 0.4f * most;
        skill.currentCD = 0.9f * whole;
        game.Until(() => health.HPMax < most);
        // If the maximum falls from 1000 to 700, a kept share stays at 0.4, but 400 kept points
        // would be 0.57 and a full heal 1. Blows taken meanwhile can only lower it.
        Assert.InRange(health.HP / health.HPMax, 0, 0.45f);
        // The rest may run on a little while the test waits, but must neither be cleared nor start
        // over at its full length.
        Assert.InRange(skill.currentCD, 0.7f * whole, 0.9f * whole);
    }

    /// <summary>Of the team on the field, as it appears.</summary>
    private static float Strength(GameHost game)
    {
        // The heroes appear some time after a login or a march, and a sum taken earlier would miss
        // them.
        game.Until(() => Hero.CurrentAliveLeader is not null);
        return Hero.HeroList.OfType<Hero>().Sum(hero => hero.characterHealth.originHPMax + hero.characterHealth.originArmor + hero.characterAttack.originPower);
    }
}
