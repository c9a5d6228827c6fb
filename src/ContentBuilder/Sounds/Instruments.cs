namespace ContentBuilder.Sounds;

/// <summary>
/// Adds one note to a track: from a sample on, at a pitch that may glide to another, held for some seconds. Most instruments
/// ring on by themselves.
/// </summary>
public delegate void Instrument(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice);

public static class Instruments
{
    public const int Rate = 22050;

    /// <summary>Samples between two looks at what changes slowly: pitch, loudness, brightness.</summary>
    private const int Look = 16;

    public static readonly IReadOnlyDictionary<string, Instrument> All = new Dictionary<string, Instrument>
    {
        ["zither"] = (t, f, e, s, v, d) => Pluck(t, f, e, s, v, 3.2f, 2, .22f, d),
        ["lute"] = Lute,
        ["flute"] = Flute,
        ["strings"] = Strings,
        ["bell"] = (t, f, _, _, v, _) => Ring(t, f, v, [1, 2, 2.76f, 5.4f, 8.9f], [1, .6f, .35f, .2f, .08f], 1.6f, 0),
        ["gong"] = (t, f, _, _, v, _) => Ring(t, f, v, [1, 1.006f, 1.48f, 1.96f, 2.41f, 2.97f, 2.99f, 3.63f, 4.31f, 5.2f, 6.7f, 8.3f],
            [.8f, .6f, .6f, .55f, .5f, .4f, .4f, .35f, .3f, .25f, .18f, .12f], 4, .12f),
        ["wood"] = (t, f, _, _, v, _) => Ring(t, f, v, [1, 2.58f, 4.1f], [1, .5f, .2f], .09f, 0),
        ["drum"] = Drum,
        ["wind"] = Wind,
    };

    /// <summary>
    /// A string after one pluck: a burst of noise that runs round a delay line and loses its edge. The hand that doesn't pluck
    /// presses the string to another pitch, or shakes it when the note is long.
    /// </summary>
    /// <param name="place">Where it is plucked, as a share of its length: near the end it sounds thin.</param>
    private static void Pluck(Span<float> track, float pitch, float endPitch, float seconds, float volume, float ring, int softness, float place, Random dice)
    {
        var period = Rate / pitch + .5f;
        var length = (int)period;
        var tune = (1 - (period - length)) / (1 + (period - length));
        Span<float> noise = stackalloc float[length], line = stackalloc float[length];
        foreach (ref var sample in noise)
            sample = dice.NextSingle() * 2 - 1;
        for (int pass = 0; pass < softness; pass++)
            for (int i = 0; i < length; i++)
                noise[i] = (noise[i] + noise[(i + 1) % length]) / 2;
        var power = 0f;
        for (int i = 0; i < length; i++)
        {
            line[i] = noise[i] - noise[(i + Math.Max(1, (int)(length * place))) % length];
            power += line[i] * line[i];
        }
        // High notes have little noise to choose from; none may come out weak by chance.
        volume *= .45f / MathF.Sqrt(power / length + 1e-6f);
        var loss = MathF.Pow(.001f, 1 / (pitch * ring));
        float lastIn = (line[^1] + line[0]) / 2, lastOut = line[^1], before = 0, now = 0, part = 0, speed = 1;
        var isBent = endPitch != pitch || seconds > .6f;
        int at = 0, end = Math.Min(track.Length, (int)(Rate * ring));
        for (int i = 0; i < end; i++)
        {
            if (isBent && i % Look == 0)
            {
                var time = i / (float)Rate;
                speed = Glide(1, endPitch / pitch, (time - .07f) * 8) * (1 + .005f * Math.Clamp(time * 2 - .6f, 0, 1) * MathF.Sin(time * 34));
            }
            for (part += speed; part >= 1; part--)
            {
                before = now;
                now = line[at];
                var next = at + 1 == length ? 0 : at + 1;
                var soft = loss * (now + line[next]) / 2;
                line[at] = lastOut = tune * (soft - lastOut) + lastIn;
                lastIn = soft;
                at = next;
            }
            track[i] += (before + (now - before) * part) * volume * MathF.Min(1, MathF.Min(i / 20f, (end - i) / 60f));
        }
    }

    /// <summary>Its strings are short of breath, so a long note is a roll of all five fingers.</summary>
    private static void Lute(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        const float Roll = .075f;
        if (seconds < .5f)
        {
            Pluck(track, pitch, endPitch, seconds, volume, 1.1f, 1, .12f, dice);
            return;
        }
        for (float time = 0; time < seconds && (int)(time * Rate) is var start && start < track.Length; time += Roll)
        {
            var isLast = time + Roll >= seconds;
            var stroke = isLast ? track[start..] : track[start..Math.Min(track.Length, start + (int)(Roll * Rate) + 60)];
            var strength = time == 0 ? 1 : .45f + .25f * time / seconds + .1f * dice.NextSingle();
            Pluck(stroke, time == 0 ? pitch : endPitch, endPitch, 0, volume * strength, 1.1f, 1, .12f, dice);
        }
    }

    /// <summary>A bamboo flute: the louder it is, the brighter, with a breath before the tone and a shake in the long ones.</summary>
    private static void Flute(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        var length = Math.Min(track.Length, (int)((seconds + .12f) * Rate));
        // What would lie above half the rate comes back as a wrong tone.
        var room = Rate * .45f / MathF.Max(pitch, endPitch);
        float second = room > 2 ? .42f : 0, third = room > 3 ? .26f : 0, fourth = room > 4 ? .12f : 0, fifth = room > 5 ? .07f : 0;
        float sin = 0, cos = 1, stepSin = 0, stepCos = 1, level = 0, rise = 0, air = 0, breath = 0, low = 0;
        for (int i = 0; i < length; i++)
        {
            if (i % Look == 0)
            {
                var time = i / (float)Rate;
                var shake = Math.Clamp(time * 2.5f - .5f, 0, 1) * MathF.Sin(time * 33);
                var slide = time < .05f ? .975f + .5f * time : 1;
                (stepSin, stepCos) = MathF.SinCos(Glide(pitch, endPitch, time / seconds) * (1 + .007f * shake) * slide / Rate * MathF.Tau);
                var next = Swell(time + Look / (float)Rate, seconds, .05f, .12f) * (1 + .1f * shake);
                rise = (next - level) / Look;
                air = .1f + .5f * MathF.Exp(-time * 30);
                var keep = 1.5f - .5f * (sin * sin + cos * cos);
                sin *= keep;
                cos *= keep;
            }
            level += rise;
            var turned = sin * stepCos + cos * stepSin;
            cos = cos * stepCos - sin * stepSin;
            sin = turned;
            breath += (dice.NextSingle() * 2 - 1 - breath) * .4f;
            low += (breath - low) * .1f;
            float two = 2 * cos * cos - 1, three = cos * (2 * two - 1), four = 2 * two * two - 1, five = 2 * cos * four - three;
            track[i] += (sin + level * (second * two + third * three + fourth * four + fifth * five) + (breath - low) * air) * .8f * volume * level;
        }
    }

    /// <summary>Two bowed strings side by side, with the body they stand on.</summary>
    private static void Strings(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        var rise = MathF.Min(.16f, seconds * .6f);
        const float Fall = .3f;
        var length = Math.Min(track.Length, (int)((seconds + Fall) * Rate));
        float first = dice.NextSingle(), other = dice.NextSingle(), step = 0, level = 0, slope = 0, soft = 0, softer = 0, body = 0, bodyLow = 0;
        var bright = 1 - MathF.Exp(-MathF.Tau * Math.Clamp(pitch * 4, 900, 2600) / Rate);
        var hollow = 2 * MathF.Sin(MathF.PI * 480 / Rate);
        for (int i = 0; i < length; i++)
        {
            if (i % Look == 0)
            {
                var time = i / (float)Rate;
                var shake = Math.Clamp(time * 2 - .5f, 0, 1) * MathF.Sin(time * 35);
                step = Glide(pitch, endPitch, time / seconds) * (1 + .006f * shake) / Rate;
                slope = (Swell(time + Look / (float)Rate, seconds, rise, Fall) - level) / Look;
            }
            level += slope;
            var saw = Saw(ref first, step * 1.0012f) + Saw(ref other, step * .9988f) + (dice.NextSingle() - .5f) * .12f;
            soft += (saw - soft) * bright;
            softer += (soft - softer) * bright;
            bodyLow += hollow * body;
            body += hollow * (softer - bodyLow - .7f * body);
            track[i] += (softer * .3f + body * .3f) * volume * level;
        }
    }

    /// <summary>A saw whose jump is rounded, so that it has no tones above half the rate.</summary>
    private static float Saw(ref float phase, float step)
    {
        phase += step;
        if (phase >= 1) phase--;
        var value = phase * 2 - 1;
        if (phase < step)
        {
            var near = phase / step;
            value -= near + near - near * near - 1;
        }
        else if (phase > 1 - step)
        {
            var near = (phase - 1) / step;
            value -= near * near + near + near + 1;
        }
        return value;
    }

    /// <summary>Metal and wood: tones that fade each at its own pace, the high ones first.</summary>
    /// <param name="bloom">Seconds that the lowest tone takes to come; the high ones follow.</param>
    private static void Ring(Span<float> track, float pitch, float volume, ReadOnlySpan<float> tones, ReadOnlySpan<float> shares, float ring, float bloom)
    {
        for (int tone = 0; tone < tones.Length; tone++)
        {
            var step = pitch * tones[tone] / Rate * MathF.Tau;
            if (step > 2.8f) continue;
            var fade = 5 / (ring / (1 + tone * .45f));
            var start = bloom == 0 ? 900 : 1 / (bloom * (.1f + tone * .15f));
            // Each is a pendulum that loses a little at every swing, less another that loses more: that is its rise.
            Swing(track, step, fade, volume * shares[tone] * .5f);
            Swing(track, step, fade + start, -volume * shares[tone] * .5f);
        }
    }

    private static void Swing(Span<float> track, float step, float fade, float volume)
    {
        var keep = Math.Exp(-fade / Rate);
        double turn = 2 * keep * Math.Cos(step), back = keep * keep, now = keep * Math.Sin(step) * volume, before = 0;
        var length = Math.Min(track.Length, (int)(6.9f / fade * Rate));
        for (int i = 1; i < length; i++)
        {
            track[i] += (float)now;
            var next = turn * now - back * before;
            before = now;
            now = next;
        }
    }

    /// <summary>A skin: its tones are no chord, it sinks a little after the blow, and the stick is heard.</summary>
    private static void Drum(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        ReadOnlySpan<float> tones = [1, 1.59f, 2.14f, 2.92f], shares = [.85f, .5f, .4f, .25f], fades = [6, 9, 13, 18];
        Span<float> sin = stackalloc float[4], cos = stackalloc float[4], level = stackalloc float[4];
        Span<float> stepSin = stackalloc float[4], stepCos = stackalloc float[4];
        cos.Fill(1);
        float skin = 0, dull = 0, stick = 0;
        for (int i = 0; i < track.Length && i < Rate; i++)
        {
            if (i % Look == 0)
            {
                var time = i / (float)Rate;
                var step = pitch * (1 + .5f * MathF.Exp(-time * 30)) / Rate * MathF.Tau;
                for (int tone = 0; tone < 4; tone++)
                {
                    (stepSin[tone], stepCos[tone]) = MathF.SinCos(step * tones[tone]);
                    level[tone] = shares[tone] * MathF.Exp(-time * fades[tone]);
                }
                stick = .9f * MathF.Exp(-time * 60);
            }
            var sum = 0f;
            for (int tone = 0; tone < 4; tone++)
            {
                var turned = sin[tone] * stepCos[tone] + cos[tone] * stepSin[tone];
                cos[tone] = cos[tone] * stepCos[tone] - sin[tone] * stepSin[tone];
                sin[tone] = turned;
                sum += sin[tone] * level[tone];
            }
            skin += (dice.NextSingle() * 2 - 1 - skin) * .35f;
            dull += (skin - dull) * .06f;
            track[i] += (sum + (skin - dull) * stick * MathF.Min(1, i / 12f)) * volume;
        }
    }

    /// <summary>Noise around a moving pitch: gusts, blades, paper, water.</summary>
    private static void Wind(Span<float> track, float pitch, float endPitch, float seconds, float volume, Random dice)
    {
        float low = 0, band = 0, f = 0, level = 0, slope = 0;
        var length = seconds * Rate;
        for (int i = 0; i < track.Length && i < length; i++)
        {
            if (i % Look == 0)
            {
                f = 2 * MathF.Sin(MathF.PI * MathF.Min(Glide(pitch, endPitch, i / length), Rate / 6f) / Rate);
                slope = (MathF.Sin(MathF.PI * MathF.Sqrt(MathF.Min(1, (i + Look) / length))) - level) / Look;
            }
            level += slope;
            low += f * band;
            band += f * (dice.NextSingle() * 2 - 1 - low - .45f * band);
            track[i] += band * volume * level * .7f;
        }
    }

    private static float Glide(float from, float to, float share) => from == to ? from : from * MathF.Pow(to / from, Math.Clamp(share, 0, 1));

    private static float Swell(float time, float seconds, float rise, float fall) =>
        MathF.Min(1, time / rise) * Math.Clamp((seconds + fall - time) / fall, 0, 1);
}
