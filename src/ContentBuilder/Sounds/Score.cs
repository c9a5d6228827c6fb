/*
 * Turns the text of sounds into samples. ReadAll cuts a text into blocks, makes a score of each
 * and reads its settings, then its voices line by line, which ReadVoice lays as notes on one
 * common count of steps. Play needs that finished state: it turns steps into seconds, hands each
 * note to its instrument together with the rest of the track, and then adds echo and sets the
 * loudness. Settings, notes and step counters change only while reading.
 */
namespace ContentBuilder.Sounds;

using System.Globalization;

/// <summary>
/// One sound as text. First line: [name] and settings (tempo, step, room, loud, seconds, loop). Then a line for each voice:
/// instrument, volume, colon, notes. Every sign fills one step: D5 a note, D5+A5 several, D5>A5 a glide, - holds the last note, . rests;
/// the first note of a bar | is stressed, and % repeats the bar before. An empty line begins the next part, where all voices go on together.
/// </summary>
public sealed class Score
{
    /// <summary>
    /// Step and Steps are start and length in steps, not seconds, so only Play deals with the
    /// tempo. Pitches are in hertz.
    /// </summary>
    private sealed record Note(Instrument Instrument, float Volume, int Step, int Steps, float Pitch, float EndPitch);

    private readonly List<Note> notes = [];
    /// <summary>
    /// The keys are also the names that ReadSettings accepts, so a new setting needs its default
    /// here.
    /// </summary>
    private readonly Dictionary<string, float> settings = new() { ["tempo"] = 60, ["step"] = 1, ["room"] = .2f, ["loud"] = .7f, ["seconds"] = 0, ["loop"] = 0 };

    /// <summary>How long it is, and where the part begins that is being read.</summary>
    private int steps, part;

    public string Name { get; }
    public string Text { get; }

    private Score(string name, string text)
    {
        Name = name;
        Text = text;
    }

    public static IEnumerable<Score> ReadAll(string text, string shownPath)
    {
        var lines = text.Split('\n');
        for (int i = 0; i < lines.Length;)
        {
            var start = i++;
            if (lines[start].Trim() is "" or ['#', ..]) continue;
            var close = lines[start].IndexOf(']');
            if (lines[start][0] != '[' || close < 2)
                throw new ContentException(shownPath, start + 1, "expected a sound such as [Audio_Normal_Button]");
            // Only a bracket in the first column ends a sound, so remarks above the next sound
            // belong to this one's Text.
            while (i < lines.Length && lines[i] is not ['[', ..])
                i++;
            var score = new Score(lines[start][1..close], string.Join('\n', lines[start..i]));
            score.ReadSettings(lines[start][(close + 1)..], shownPath, start + 1);
            // A new part begins where the longest voice so far ended; a second empty line in a row
            // changes nothing.
            for (int line = start + 1; line < i; line++)
                if (lines[line].Trim() == "")
                    score.part = score.steps;
                else if (lines[line].Trim() is not ['#', ..])
                    score.ReadVoice(lines[line], shownPath, line + 1);
            yield return score;
        }
    }

    /// <summary>The sound, one sample after the other. What still rings at the end of a loop goes on at its start.</summary>
    public float[] Play()
    {
        var step = 60 / settings["tempo"] * settings["step"];
        var length = (int)(MathF.Max(steps * step, settings["seconds"]) * Instruments.Rate);
        var isLoop = settings["loop"] > 0;
        // Space for what rings on: five seconds to fold into a loop, two after a sound, none when
        // seconds is set.
        var track = new float[length + (isLoop ? 5 * Instruments.Rate : settings["seconds"] > 0 ? 0 : 2 * Instruments.Rate)];
        // The fixed seed gives the same numbers on each run. The instruments receive the dice too,
        // so the order of notes matters.
        var dice = new Random(Name.Length * 31 + notes.Count);
        foreach (var note in notes)
        {
            // Nobody plays music like a clock.
            float late = isLoop ? dice.NextSingle() * .008f : 0, strength = isLoop ? .88f + .24f * dice.NextSingle() : 1;
            var rest = track.AsSpan((int)((note.Step * step + late) * Instruments.Rate));
            note.Instrument(rest, note.Pitch, note.EndPitch, note.Steps * step, note.Volume * strength, dice);
        }
        Room.Fill(track, settings["room"]);
        Level.Centre(track);
        if (isLoop)
        {
            // Folding after the echo lets the echo wrap as well; Level.Set must come later, to
            // measure the summed samples.
            for (int i = length; i < track.Length; i++)
                track[i - length] += track[i];
            Array.Resize(ref track, length);
        }
        // With loud at .7, a drive of 1.5 lets peaks reach 1.05 before they are bent back below
        // .7; a loop's 1 bends nothing.
        Level.Set(track, settings["loud"], isLoop ? 4 : .4f, isLoop ? 1 : 1.5f);
        return isLoop ? track : FadeOut(track);
    }

    private static float[] FadeOut(float[] track)
    {
        // A silent track finds -1 and gets end 0, which the next line raises to a twentieth of a
        // second.
        var end = Array.FindLastIndex(track, s => MathF.Abs(s) > .003f) + 1;
        end = Math.Max(end, Instruments.Rate / 20);
        Array.Resize(ref track, end);
        for (int i = 0; i < Math.Min(400, end); i++)
            track[end - 1 - i] *= i / 400f;
        return track;
    }

    private void ReadSettings(string text, string shownPath, int line)
    {
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (word.Split('=') is [var name, var value] && settings.ContainsKey(name) && Number(value) is { } number)
                settings[name] = number;
            else if (word == "loop")
                settings["loop"] = 1;
            else
                throw new ContentException(shownPath, line, $"expected loop or one of {string.Join(", ", settings.Keys.Select(k => k + "=1"))}, not {word}");
    }

    private void ReadVoice(string text, string shownPath, int line)
    {
        if (text.Split(':') is not [var head, var body] || head.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var name, var loud]
            || !Instruments.All.TryGetValue(name, out var instrument) || Number(loud) is not { } volume)
            throw new ContentException(shownPath, line, $"expected an instrument ({string.Join(", ", Instruments.All.Keys)}), a volume, a colon and notes");
        var signs = new List<string>();
        var lastBar = 0;
        var barStarts = new HashSet<int>();
        foreach (var bar in body.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var now = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // Takes the signs already written out, so a second % repeats the same bar again: D5 -
            // | % | % sounds D5 three times.
            if (now is ["%"])
                now = [.. signs.TakeLast(lastBar)];
            lastBar = now.Length;
            barStarts.Add(signs.Count);
            signs.AddRange(now);
        }
        for (int step = 0; step < signs.Count; step++)
        {
            if (signs[step] is "-" or ".") continue;
            var stress = barStarts.Count > 1 && barStarts.Contains(step) ? 1.15f : 1;
            // D5 - - . lasts 3 steps. Bar lines are gone by now, so a note can be held across
            // them.
            var held = signs.Skip(step + 1).TakeWhile(s => s == "-").Count() + 1;
            foreach (var tone in signs[step].Split('+'))
            {
                // A plain note is both its own ends; of D5>E5>A5 only D5 and A5 count.
                var ends = tone.Split('>').Select(Pitch).ToArray();
                if (ends.Contains(null))
                    throw new ContentException(shownPath, line, $"expected a note such as D5, D5+A5, D5>A5, - or ., not {signs[step]}");
                notes.Add(new(instrument, volume * stress, part + step, held, ends[0]!.Value, ends[^1]!.Value));
            }
        }
        steps = Math.Max(steps, part + signs.Count);
    }

    private static float? Pitch(string note)
    {
        // The place in the string is the number of half tones above C: D is 2, A is 9. D5 gives
        // 440 * 2^((2 - 9) / 12 + 1), about 587 hertz.
        var tone = note.Length is 2 or 3 ? "C D EF G A B".IndexOf(note[0]) : -1;
        if (tone < 0 || !char.IsDigit(note[^1])) return null;
        var sharp = note.Length == 3 ? note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 99 : 0;
        return sharp == 99 ? null : 440 * MathF.Pow(2, (tone + sharp - 9) / 12f + note[^1] - '4');
    }

    private static float? Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;
}
