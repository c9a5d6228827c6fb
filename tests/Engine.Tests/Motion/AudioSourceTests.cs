/*
 * Checks when a source counts as playing and which voices it holds. The clips are silent ones of a
 * given length, so time alone decides. The constructor enters a source with a clip of two seconds;
 * the tests then move the world on by World.Tick and read IsPlaying, Time and Voices.
 */
namespace Tests;

using Engine;

public sealed class AudioSourceTests : EngineTest
{
    private readonly AudioSource source;

    public AudioSourceTests()
    {
        source = Enter().Add<AudioSource>();
        source.clip = AudioClip.Silence("music", 2);
    }

    [Fact]
    public void A_clip_ends_by_its_length_in_real_time_and_a_hold_does_not_count()
    {
        // With the scaled clock at a halt the clip runs on all the same. It plays for 1.5 s, is
        // held for 5 s that don't count, and plays 0.25 s more, which makes 1.75; the last half
        // second passes its end at 2.
        Clock.TimeScale = 0;
        source.Play();
        World.Tick(1.5f);
        Assert.True(source.IsPlaying);
        source.Pause();
        World.Tick(5);
        Assert.False(source.IsPlaying);
        source.Resume();
        World.Tick(0.25f);
        Assert.True(source.IsPlaying);
        Assert.Equal(1.75f, source.Time, 3);
        World.Tick(0.5f);
        Assert.False(source.IsPlaying);
        Assert.Empty(source.Voices);
    }

    [Fact]
    public void Single_sounds_overlap_a_loop_and_stop_with_it()
    {
        source.loops = true;
        source.Play();
        source.PlayOnce(AudioClip.Silence("a", 1));
        source.PlayOnce(AudioClip.Silence("b", 3));
        // After 2.5 s the sound of one second is over and that of three still runs, while the loop
        // of two seconds is 0.5 s into its second round.
        World.Tick(2.5f);
        Assert.Equal(["music", "b"], source.Voices.Select(v => v.Clip.Name));
        Assert.Equal(0.5f, source.Time, 3);
        source.Stop();
        Assert.Empty(source.Voices);
    }

    [Fact]
    public void What_is_switched_off_falls_silent_and_starts_nothing()
    {
        source.Play();
        source.IsEnabled = false;
        // Calls made while switched off are dropped, not saved up: there is still no voice after
        // switching on. Showing the object again starts the clip only because playsAtOnce is set.
        source.Play();
        source.PlayOnce(source.clip!);
        Assert.DoesNotContain(source, AudioSource.All);
        source.IsEnabled = true;
        Assert.Empty(source.Voices);
        source.playsAtOnce = true;
        source.Host.Active = false;
        source.Host.Active = true;
        Assert.True(source.IsPlaying);
    }

    /// <summary>
    /// Read turns the failure of the loader into an empty result and doesn't pass the exception on.
    /// </summary>
    [Fact]
    public void A_sound_whose_file_is_gone_is_silent() => Assert.Empty(new AudioClip(static () => throw new FileNotFoundException(), 1).Read());
}
