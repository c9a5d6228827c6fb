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
        var likeness = Enumerable.Range(0, near * 3 / 2)
            .Select(shift => shift < near * .7 ? 0 : Enumerable.Range(2000, 3000).Sum(i => (double)track[i] * track[i + shift])).ToList();
        var best = likeness.IndexOf(likeness.Max());
        var (a, b, c) = (likeness[best - 1], likeness[best], likeness[best + 1]);
        var heard = Instruments.Rate / (best + (a - c) / (a - 2 * b + c) / 2);
        Assert.InRange(1200 * Math.Log2(heard / pitch), -8, 8);
    }

    [Fact]
    public void A_loop_keeps_its_beat_and_rings_on_over_its_start()
    {
        var track = Score.ReadAll("[A] tempo=60 step=.5 loop\nzither 1: . . D4 . | % | . . . D4", "a.txt").Single().Play();
        Assert.Equal(6 * Instruments.Rate, track.Length);
        Assert.True(track.Take(2000).Max(MathF.Abs) > .02);
    }
}
