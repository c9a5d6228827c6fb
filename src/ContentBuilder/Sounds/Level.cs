namespace ContentBuilder.Sounds;

/// <summary>
/// Makes sounds of the same setting equally loud to the ear, which counts what lasts and hears little of the lowest tones.
/// With equal peaks a whistle would be four times as loud as a giant's blow.
/// </summary>
public static class Level
{
    /// <summary>How strong a sound's loudest moment is on the average, as a share of the setting, which no peak exceeds.</summary>
    private const float Body = .25f;

    /// <summary>Takes away what is too low to be heard but would cost loudness, and lets a sound begin and end at nothing.</summary>
    public static void Centre(Span<float> track)
    {
        float low = 0;
        foreach (ref var sample in track)
        {
            low += (sample - low) * .01f;
            sample -= low;
        }
    }

    /// <param name="moment">Seconds that the ear takes to judge: fewer for a blow than for music.</param>
    /// <param name="drive">How far peaks may be pressed into the setting: a short blow gains by it, a chord would growl.</param>
    public static void Set(Span<float> track, float loud, float moment, float drive)
    {
        var (loudness, peak) = Measure(track, (int)(moment / 4 * Instruments.Rate));
        if (peak == 0) return;
        var gain = loud * MathF.Min(Body / loudness, drive / peak);
        float knee = gain * peak > loud ? loud * .6f : loud, rest = loud - knee;
        foreach (ref var sample in track)
        {
            sample *= gain;
            if (MathF.Abs(sample) > knee) sample = MathF.CopySign(knee + rest * MathF.Tanh((MathF.Abs(sample) - knee) / rest), sample);
        }
    }

    private static (float Loudness, float Peak) Measure(ReadOnlySpan<float> track, int part)
    {
        var parts = new float[track.Length / part + 4];
        float low = 0, peak = 0, most = 0;
        for (int i = 0; i < track.Length; i++)
        {
            low += (track[i] - low) * .04f;
            parts[i / part + 3] += (track[i] - low) * (track[i] - low);
            peak = MathF.Max(peak, MathF.Abs(track[i]));
        }
        for (int i = 3; i < parts.Length; i++)
            most = MathF.Max(most, parts[i] + parts[i - 1] + parts[i - 2] + parts[i - 3]);
        return (MathF.Sqrt(most / (4 * part)), peak);
    }
}
