/*
 * Plays fights through the game client and checks what can be heard of them. Both tests drive a
 * host until a condition holds while a Tape keeps each sound's peak and the mix of them, then
 * assert on that record. One watches a fight up to its statistics board; the other lets a campaign
 * fight run on behind the main menu.
 */
namespace Tests.Battle;

using Engine;
using Game;
using GameClient;
using GameUI;
using Tests.Campaign;
using Xunit.Abstractions;

[Collection("client")]
public class FightSoundTests(ITestOutputHelper output)
{
    [Fact]
    public void Swings_hits_casts_and_deaths_are_heard_and_leave_the_limiter_little_to_do()
    {
        using var game = CampaignPlay.Begin(30);
        GalleryFight.Show();
        game.Play(0.2f);
        Dice.Seed(1);
        UIInterface.ToggleAutoAttack(true);
        var tape = new Tape(game, until: () => GameHost.IsShown("伤害统计"));

        Assert.All(["Swing_", "Hit_", "Skill_", "_Die"], kind => Assert.Contains(tape.Peaks, heard => heard.Key.Contains(kind)));
        // Names with Step_ are exempt, so they may peak below 0.05 or above 0.95 without failing.
        Assert.All(tape.Peaks.Where(heard => !heard.Key.Contains("Step_")), heard => Assert.InRange(heard.Value, 0.05f, 0.95f));
        float loudest = tape.Mix.Max(MathF.Abs);
        output.WriteLine($"{tape.Peaks.Count} sounds; their sum peaks at {loudest:0.00} before the limiter");
        Assert.InRange(loudest, 0.3f, 1.25f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_fight_behind_the_menus_is_not_heard_and_has_no_camera_to_shake(bool wasWatched)
    {
        using var game = new GameHost();
        game.Begin(30, LocalServer.Population.None);
        game.Login();
        Client.Campaign.EnterDefaultHook();
        game.Until(() => !LoadingBar.IsShowing && GameModeCampaign.Ins is not null);
        // The second case first proves the river audible, so the silence asserted later comes from
        // leaving the board.
        if (wasWatched)
        {
            AdventurePlayBoard.Show();
            game.Step();
            Assert.True(IsRiverHeard);
            game.SeeAWaveEnd();
        }
        MainUI.Show();
        game.Play(3);
        Assert.False(IsRiverHeard);
        // Counting starts here, so the tape covers three wave ends after the three seconds already
        // played.
        var waves = game.Heard(EventEnum.GameScene_EndWave);
        var tape = new Tape(game, until: () => waves.Count == 3);

        Assert.All(tape.Peaks.Keys, name => Assert.Matches("^(Music|City)_", name));
        Assert.DoesNotContain(Camera.All, camera => camera.shakes);
    }

    private static bool IsRiverHeard => AudioSource.All.Any(static source => source is { clip.Name: "Air_Water", IsPlaying: true, Loudness: > 0 });
}
