namespace Tests.Battle;

using System.Runtime.InteropServices;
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
        if (wasWatched)
        {
            AdventurePlayBoard.Show();
            game.SeeAWaveEnd();
        }
        MainUI.Show();
        game.Play(3);
        var waves = game.Heard(EventEnum.GameScene_EndWave);
        var tape = new Tape(game, until: () => waves.Count == 3);

        Assert.All(tape.Peaks.Keys, name => Assert.Contains("Music_", name));
        Assert.DoesNotContain(Camera.All, camera => camera.shakes);
    }

    /// <summary>What the speakers would give out while the game is played.</summary>
    private sealed class Tape
    {
        private const int Rate = 44100, RateAt = 24, Header = 44, Frame = Rate / 30;

        public List<float> Mix { get; } = [];

        /// <summary>How loud each sound was at most, by its name.</summary>
        public Dictionary<string, float> Peaks { get; } = [];

        public Tape(GameHost game, Func<bool> until) => game.Until(() => Record() && until(), seconds: 120);

        private bool Record()
        {
            var frame = new float[Frame];
            foreach (var source in AudioSource.All.Where(source => source.Loudness > 0))
                foreach (var voice in source.Voices.Where(voice => !voice.IsHeld))
                    Peaks[voice.Clip.Name] = MathF.Max(Peaks.GetValueOrDefault(voice.Clip.Name), Add(voice, source.Loudness * voice.Share, frame));
            Mix.AddRange(frame);
            return true;
        }

        private static float Add(Voice voice, float loudness, float[] frame)
        {
            var samples = MemoryMarshal.Cast<byte, short>(voice.Clip.Data.AsSpan(Header));
            float rate = BitConverter.ToInt32(voice.Clip.Data, RateAt), peak = 0;
            for (int i = 0; i < Frame && (int)(voice.Time * rate + i * rate / Rate) is var at && at < samples.Length; i++)
            {
                float sample = loudness * samples[at] / short.MaxValue;
                frame[i] += sample;
                peak = MathF.Max(peak, MathF.Abs(sample));
            }
            return peak;
        }
    }
}
