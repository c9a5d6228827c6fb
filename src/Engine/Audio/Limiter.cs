namespace Engine;

/// <summary>Keeps the sum of all voices from clipping: turns it down at once where it would, and slowly up again.</summary>
public sealed class Limiter
{
    private const float Ceiling = 0.95f;

    /// <summary>The share of what it was turned down that comes back with each sample: most of it within a tenth of a second.</summary>
    private const float Recovery = 0.0002f;

    private float gain = 1;

    public void Apply(Span<float> samples)
    {
        foreach (ref float sample in samples)
        {
            gain += (1 - gain) * Recovery;
            if (MathF.Abs(sample) * gain > Ceiling) gain = Ceiling / MathF.Abs(sample);
            sample *= gain;
        }
    }
}
