namespace ContentBuilder.Sounds;

/// <summary>
/// Adds one note to a track: from a sample on, at a pitch that may glide to another, held for some seconds. Most instruments
/// ring on by themselves.
/// </summary>
public delegate void Instrument(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice);

public static class Instruments
{
    public const int Rate = 22050;

    public static readonly IReadOnlyDictionary<string, Instrument> All = new Dictionary<string, Instrument>
    {
        ["zither"] = (t, f, _, _, v, d) => Pluck(t, f, v, 3.2f, 2, d),
        ["lute"] = (t, f, _, _, v, d) => Pluck(t, f, v, 1.1f, 1, d),
        ["flute"] = Flute,
        ["strings"] = Strings,
        ["bell"] = (t, f, _, _, v, _) => Ring(t, f, v, [1, 2, 2.76f, 5.4f, 8.9f], [1, .6f, .35f, .2f, .08f], 1.6f, 0),
        ["gong"] = (t, f, _, _, v, _) =>
            Ring(t, f, v, [1, 1.006f, 1.48f, 1.96f, 2.41f, 2.97f, 3.63f, 4.31f, 5.2f], [1, .8f, .6f, .5f, .4f, .3f, .25f, .2f, .12f], 4, .12f),
        ["wood"] = (t, f, _, _, v, _) => Ring(t, f, v, [1, 2.58f, 4.1f], [1, .5f, .2f], .09f, 0),
        ["drum"] = Drum,
        ["wind"] = Wind,
    };

    /// <summary>A string after one pluck: a burst of noise that runs round a delay line and loses its edge.</summary>
    private static void Pluck(Span<float> track, float pitch, float volume, float ring, int softness, Random dice)
    {
        var period = Rate / pitch + .5f;
        var length = (int)period;
        var tune = (1 - (period - length)) / (1 + (period - length));
        var line = new float[length];
        for (var i = 0; i < length; i++)
            line[i] = dice.NextSingle() * 2 - 1;
        for (var pass = 0; pass < softness; pass++)
            for (var i = 0; i < length; i++)
                line[i] = (line[i] + line[(i + 1) % length]) / 2;
        var middle = line.Average();
        for (var i = 0; i < length; i++)
            line[i] -= middle;
        var loss = MathF.Pow(.001f, 1 / (pitch * ring));
        float lastIn = 0, lastOut = 0;
        for (var i = 0; i < track.Length && i < Rate * ring; i++)
        {
            var at = i % length;
            var now = line[at];
            var soft = loss * (now + line[(at + 1) % length]) / 2;
            lastOut = tune * (soft - lastOut) + lastIn;
            lastIn = soft;
            line[at] = lastOut;
            track[i] += now * volume * MathF.Min(1, i / 20f);
        }
    }

    private static void Flute(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        var length = Math.Min(track.Length, (int)((seconds + .12f) * Rate));
        float phase = 0, breath = 0;
        for (var i = 0; i < length; i++)
        {
            var time = i / (float)Rate;
            var vibrato = 1 + .006f * MathF.Min(1, time * 2) * MathF.Sin(time * 33);
            var slide = time < .05f ? .97f + .6f * time : 1;
            phase += Glide(pitch, endPitch, time / seconds) * vibrato * slide / Rate * MathF.Tau;
            breath += (dice.NextSingle() * 2 - 1 - breath) * .35f;
            var tone = MathF.Sin(phase) + .3f * MathF.Sin(2 * phase) + .1f * MathF.Sin(3 * phase) + .04f * MathF.Sin(4 * phase);
            track[i] += (tone * .8f + breath * .12f) * volume * Swell(time, seconds, .07f, .12f);
        }
    }

    private static void Strings(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        var length = Math.Min(track.Length, (int)((seconds + .8f) * Rate));
        Span<float> phases = [dice.NextSingle(), dice.NextSingle(), dice.NextSingle()];
        float soft = 0, softer = 0;
        for (var i = 0; i < length; i++)
        {
            var time = i / (float)Rate;
            var sum = 0f;
            for (var voice = 0; voice < 3; voice++)
            {
                phases[voice] = (phases[voice] + Glide(pitch, endPitch, time / seconds) * (1 + (voice - 1) * .003f) / Rate) % 1;
                sum += phases[voice] * 2 - 1;
            }
            soft += (sum / 3 - soft) * .12f;
            softer += (soft - softer) * .12f;
            track[i] += softer * volume * Swell(time, seconds, .35f, .8f);
        }
    }

    /// <summary>Metal and wood: tones that fade each at its own pace, the high ones first.</summary>
    private static void Ring(Span<float> track, float pitch, float volume, ReadOnlySpan<float> tones, ReadOnlySpan<float> shares, float ring, float bloom)
    {
        for (var tone = 0; tone < tones.Length; tone++)
        {
            var step = pitch * tones[tone] / Rate * MathF.Tau;
            if (step > 3) continue;
            var fade = 5 / (ring / (1 + tone * .45f));
            for (var i = 0; i < track.Length && i < Rate * ring; i++)
            {
                var time = i / (float)Rate;
                var rise = bloom == 0 ? MathF.Min(1, time * 900) : 1 - MathF.Exp(-time / (bloom * (.1f + tone * .15f)));
                track[i] += MathF.Sin(step * i) * shares[tone] * MathF.Exp(-time * fade) * rise * volume * .5f;
            }
        }
    }

    private static void Drum(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        float phase = 0, skin = 0;
        for (var i = 0; i < track.Length && i < Rate; i++)
        {
            var time = i / (float)Rate;
            phase += pitch * (1 + 1.3f * MathF.Exp(-time * 35)) / Rate * MathF.Tau;
            skin += (dice.NextSingle() * 2 - 1 - skin) * .3f;
            track[i] += (MathF.Sin(phase) * MathF.Exp(-time * 7) + skin * .8f * MathF.Exp(-time * 55)) * volume;
        }
    }

    /// <summary>Noise around a moving pitch: gusts, blades, paper, water.</summary>
    private static void Wind(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        float low = 0, band = 0;
        for (var i = 0; i < track.Length && i < seconds * Rate; i++)
        {
            var share = i / (seconds * Rate);
            var f = 2 * MathF.Sin(MathF.PI * MathF.Min(Glide(pitch, endPitch, share), Rate / 6f) / Rate);
            low += f * band;
            band += f * (dice.NextSingle() * 2 - 1 - low - .45f * band);
            track[i] += band * volume * MathF.Sin(MathF.PI * MathF.Sqrt(share)) * .7f;
        }
    }

    private static float Glide(float from, float to, float share) => from == to ? from : from * MathF.Pow(to / from, Math.Clamp(share, 0, 1));

    private static float Swell(float time, float seconds, float rise, float fall) =>
        MathF.Min(1, time / rise) * Math.Clamp((seconds + fall - time) / fall, 0, 1);
}
