/*
 * Plays short scores and examines the samples: pitch, length, and loudness in given seconds. Each
 * test reads a score with Score.ReadAll, plays its single track and measures it, most of them with
 * Strength.
 */
namespace Tests.Content;

using ContentBuilder.Sounds;

public class SoundTests
{
    [Theory]
    [InlineData("zither", "D3", 146.83f)]
    [InlineData("lute", "A5", 880)]
    [InlineData("flute", "D5", 587.33f)]
    [InlineData("strings", "F#4", 369.99f)]
    public void An_instrument_plays_in_tune(string instrument, string note, float pitch)
    {
        var track = Score.ReadAll($"[A] tempo=30 room=0\n{instrument} 1: {note}", "a.txt").Single().Play();
        // The track resembles itself most when it is moved by one period.
        var near = (int)(Instruments.Rate / pitch);
        // Shifts under 0.7 of a period score zero, since a track resembles itself best when hardly
        // moved. Stopping at one and a half periods keeps two whole periods from winning.
        var likeness = Enumerable.Range(0, near * 3 / 2)
            .Select(shift => shift < near * .7 ? 0 : Enumerable.Range(2000, 3000).Sum(i => (double)track[i] * track[i + shift])).ToList();
        var best = likeness.IndexOf(likeness.Max());
        var (a, b, c) = (likeness[best - 1], likeness[best], likeness[best + 1]);
        // A parabola through the best shift and its neighbours finds the peak between whole
        // samples, which high notes need, as their periods are short.
        var heard = Instruments.Rate / (best + (a - c) / (a - 2 * b + c) / 2);
        // The distance is in cents, 1200 to an octave. Eight cents are about 0.46%, or 4 Hz at
        // 880.
        Assert.InRange(1200 * Math.Log2(heard / pitch), -8, 8);
    }

    [Fact]
    public void A_loop_keeps_its_beat_and_rings_on_over_its_start()
    {
        // The % repeats the bar before it, so three bars of four half-second steps make 6 seconds.
        // The track begins with rests, so any sound there is the last D4 ringing on.
        var track = Score.ReadAll("[A] tempo=60 step=.5 loop\nzither 1: . . D4 . | % | . . . D4", "a.txt").Single().Play();
        Assert.Equal(6 * Instruments.Rate, track.Length);
        Assert.True(track.Take(2000).Max(MathF.Abs) > .02);
    }

    [Fact]
    public void A_piece_goes_on_after_an_empty_line_with_all_voices_together()
    {
        // The longest voice sets the length of the first part, 3 seconds, and both lines go on
        // from there. The second D4 therefore sounds at second 4, though its own voice had only
        // one rest before.
        var track = Score.ReadAll("[A] tempo=60 room=0 loop\nwood 1: D4 . .\nwood 1: .\n\nwood 1: . D4\n", "a.txt").Single().Play();
        Assert.Equal(5 * Instruments.Rate, track.Length);
        Assert.All([0, 4], second => Assert.True(Strength(track, second) > .01));
        Assert.All([1, 2, 3], second => Assert.True(Strength(track, second) < .001));
    }

    /// <summary>By their peaks the whistle would be three times as loud as the drum.</summary>
    [Fact]
    public void A_whistle_is_no_louder_than_a_drum_of_the_same_setting()
    {
        float Loudness(string voice) => Strength(Score.ReadAll($"[A] tempo=150 room=0 loud=.4\n{voice}", "a.txt").Single().Play(), 0);
        Assert.InRange(Loudness("flute 1: D6") / Loudness("drum 1: D3"), .7f, 1.5f);
    }

    /// <summary>
    /// The root mean square over the first half of the given second, which is nearer to how loud a
    /// sound seems than its peak.
    /// </summary>
    private static float Strength(float[] track, int second) =>
        MathF.Sqrt(track.Skip(second * Instruments.Rate).Take(Instruments.Rate / 2).Average(static sample => sample * sample));
}
