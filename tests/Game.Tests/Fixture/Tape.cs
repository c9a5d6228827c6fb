/*
 * Plays the game until a condition holds and mixes the samples of its sounding voices. The
 * constructor does the whole run, so Mix and Peaks are filled once it returns: Record adds 1470
 * samples, a thirtieth of a second, per call, and Add resamples one voice into them.
 */
namespace Tests;

using System.Runtime.InteropServices;
using Engine;

/// <summary>What the speakers would give out while the game is played.</summary>
public sealed class Tape
{
    private const int Rate = 44100, RateAt = 24, Header = 44, Frame = Rate / 30;

    public List<float> Mix { get; } = [];

    /// <summary>How loud each sound was at most, by its name.</summary>
    public Dictionary<string, float> Peaks { get; } = [];

    private readonly Dictionary<AudioClip, byte[]> files = [];

    /// <summary>
    /// Record always returns true and comes first, so the frame in which until() holds is still on
    /// the tape.
    /// </summary>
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

    private float Add(Voice voice, float loudness, float[] frame)
    {
        if (!files.TryGetValue(voice.Clip, out var file)) files[voice.Clip] = file = voice.Clip.Read();
        var samples = MemoryMarshal.Cast<byte, short>(file.AsSpan(Header));
        float rate = BitConverter.ToInt32(file, RateAt), step = rate * voice.Pitch / Rate, peak = 0;
        // Rounds the place in the clip down: at 22050 Hz and pitch 1 the step is 0.5, so each
        // sample serves twice. Past the clip's end the frame stays as it was.
        for (int i = 0; i < Frame && (int)(voice.Time * rate + i * step) is var at && at < samples.Length; i++)
        {
            float sample = loudness * samples[at] / short.MaxValue;
            frame[i] += sample;
            peak = MathF.Max(peak, MathF.Abs(sample));
        }
        return peak;
    }
}
