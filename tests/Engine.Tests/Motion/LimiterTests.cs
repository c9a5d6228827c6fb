/*
 * Sends a quiet, a loud and again a quiet tone through one limiter and checks what Apply leaves in
 * the arrays, which it changes in place. The order matters, because the gain is carried from one
 * call to the next.
 */
namespace Tests;

using Engine;

public class LimiterTests
{
    private static float[] Tone(float loudness, int samples) => [.. Enumerable.Range(0, samples).Select(i => loudness * MathF.Sin(i * 0.05f))];

    [Fact]
    public void A_burst_is_turned_down_and_what_is_quiet_stays_as_it_is()
    {
        var limiter = new Limiter();
        float[] before = Tone(0.5f, 1000), burst = Tone(2, 1000), after = Tone(0.5f, 48000);
        foreach (var part in new[] { before, burst, after }) limiter.Apply(part);

        Assert.Equal(Tone(0.5f, 1000), before);
        Assert.InRange(burst.Max(MathF.Abs), 0.9f, 1);
        // A burst of 2 brought down to about 1 is halved, and right afterwards 0.5 still comes out
        // near 0.25.
        Assert.InRange(after[..200].Max(), 0.2f, 0.3f);
        Assert.Equal(0.5f, after[^200..].Max(), 0.01f);
    }
}
