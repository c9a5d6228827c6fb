/*
 * Exercises the one AudioController through its three sources: music, interface sounds and the
 * guide voice. The tests ask for clips, let game.Play pass the time that fades and clips need, and
 * then read the clip, volume and voices of each source. The switches for music and sound are
 * checked together with the preferences in which they are kept.
 */
namespace Tests.Widgets;

using Engine;

[Collection("client")]
public sealed class AudioTests : IDisposable
{
    private readonly GameHost game = new();
    /// <summary>
    /// Stays below game, because field initializers run in textual order and Instance is read when
    /// the host has been built.
    /// </summary>
    private readonly AudioController audio = AudioController.Instance!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Music_plays_on_until_another_is_asked_for()
    {
        audio.PlayBGM(AudioName.Music_Menu, true);
        game.Play(1);
        audio.PlayBGM(AudioName.Music_Menu, true);
        // Asking for the music that is already playing must not start it afresh: its time still
        // shows the second played before.
        Assert.True(audio.asBGM.Time > 0.9f);
        audio.PlayBGM(AudioName.Music_Arena, true);
        Assert.Equal((0, "Music_Arena"), (audio.asBGM.Time, audio.asBGM.clip!.Name));
        game.Play(0.5f);
        // The old music fades for about a second: its share is near one half after 0.5 s, and
        // after 1.1 s its voice is gone.
        Assert.InRange(audio.asBGM.Voices.Single(static voice => voice.Clip.Name == "Music_Menu").Share, 0.4f, 0.6f);
        game.Play(0.6f);
        Assert.Single(audio.asBGM.Voices);
        Assert.Throws<ArgumentException>(() => audio.PlayBGM(AudioName.None, true));
        Assert.True(audio.asBGM.IsPlaying);

        // What was asked for in silence is forgotten.
        audio.IsMusicOn = false;
        audio.PlayBGM(AudioName.Music_Menu, true);
        Assert.False(audio.asBGM.IsPlaying);
        audio.IsMusicOn = true;
        Assert.Equal((true, "Music_Arena", 1), (audio.asBGM.IsPlaying, audio.asBGM.clip.Name, Preferences.GetInt("IsMusicOn")));
    }

    [Fact]
    public void What_starts_while_the_last_fades_is_heard_in_full()
    {
        audio.PlayBGM(AudioName.Music_Menu, true);
        audio.PlayGuideAudio("tutorial_FirstStartGame_Poem");
        // Fades have to go on while the game's time stands still. Halfway through two seconds the
        // music has gone from 0.8 to about 0.4, the voice from 1 to about 0.5.
        Clock.TimeScale = 0;
        audio.FadeOutBGM(2);
        audio.FadeOutGudie(2);
        game.Play(1);
        Assert.InRange(audio.asBGM.volume, 0.35f, 0.45f);
        Assert.InRange(audio.asGuideVoice.volume, 0.45f, 0.55f);

        audio.PlayBGM(AudioName.Music_Arena, true);
        audio.asGuideVoice.loops = true;
        audio.PlayGuideAudio("tutorial_FirstStartGame_Poem");
        // Now 2.5 s have passed since the fades began, so a fade of two seconds that was still
        // alive would have silenced the new clips.
        game.Play(1.5f);
        Assert.Equal((true, 0.8f, true, 1f), (audio.asBGM.IsPlaying, audio.asBGM.volume, audio.asGuideVoice.IsPlaying, audio.asGuideVoice.volume));
        audio.FadeOutBGM(0.1f);
        game.Play(0.2f);
        Assert.False(audio.asBGM.IsPlaying);
        audio.ResumeBGM();
        Assert.Equal((true, 0.8f), (audio.asBGM.IsPlaying, audio.asBGM.volume));
    }

    [Fact]
    public void The_sound_switch_silences_all_but_the_music()
    {
        var heard = new List<bool>();
        audio.PlayBGM(AudioName.Music_Menu, true);
        audio.PlayUISfx(AudioName.Audio_Get_Reward);
        audio.OnSfxChange += heard.Add;
        audio.IsAudioOn = false;
        audio.PlayUISfx(AudioName.Audio_Get_Reward);
        // Neither the sound that was playing nor the one asked for in silence has a voice. The
        // default of 1 shows that the 0 was really stored.
        Assert.Equal((0, true, 0), (audio.asUISfx.Voices.Count, audio.asBGM.IsPlaying && audio.asBGM.Loudness > 0, Preferences.GetInt("IsAudioOn", 1)));
        audio.IsAudioOn = true;
        // The first true comes from subscribing, before the switch is touched.
        Assert.Equal([true, false, true], heard);

        audio.PlayUISfxWithPauseBgm(AudioName.Audio_Get_Reward);
        Assert.Equal((false, 1), (audio.asBGM.IsPlaying, audio.asUISfx.Voices.Count));
        game.Play(audio.asUISfx.Voices[0].Clip.Length + 0.2f);
        Assert.True(audio.asBGM.IsPlaying);
    }
}
