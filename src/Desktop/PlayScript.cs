namespace Desktop;

using System.Globalization;
using System.Numerics;
using Engine;

/// <summary>
/// Plays the game by a short list, one step a line:
/// <code>
/// until 进入游戏          until an element of that name, or with that text, can be seen
/// tap 进入游戏            press and release it, as soon as it can be reached
/// wait 0.5               seconds
/// type 云中君
/// key Escape
/// shot city.png
/// time 主城               tell the seconds since the last such line, or since the start
/// frames 300             tell what each of so many frames costs
/// </code>
/// Lines that start with # are for readers.
/// </summary>
internal sealed class PlayScript
{
    private readonly record struct Line(int Number, string Word, string Argument);

    private const float Patience = 30;
    private static readonly string[] Measures = ["time", "frames"];

    private readonly string file;
    private readonly List<Line> steps = [];
    private readonly Meter meter = new();
    private bool isCounting;
    private int at;
    private double since;
    private Vector2? pressed;

    /// <exception cref="FormatException">With the file and line of what cannot be followed.</exception>
    public PlayScript(string file)
    {
        this.file = file;
        int number = 0;
        foreach (var line in File.ReadLines(file))
        {
            number++;
            var text = line.Trim();
            if (text.Length == 0 || text[0] == '#') continue;
            var parts = text.Split(' ', 2, StringSplitOptions.TrimEntries);
            var step = new Line(number, parts[0], parts.Length > 1 ? parts[1] : "");
            Check(step);
            steps.Add(step);
        }
    }

    private void Check(Line step)
    {
        bool isGood = step.Word switch
        {
            "until" or "tap" or "type" or "shot" or "time" => step.Argument.Length > 0,
            "wait" => float.TryParse(step.Argument, NumberStyles.Float, CultureInfo.InvariantCulture, out _),
            "frames" => int.TryParse(step.Argument, NumberStyles.None, CultureInfo.InvariantCulture, out int count) && count > 0,
            "key" => Enum.TryParse<Key>(step.Argument, out _),
            _ => false,
        };
        if (!isGood) throw new FormatException($"{file}:{step.Number}: expected \"until NAME\", \"tap NAME\", \"wait SECONDS\", \"type TEXT\", "
                + "\"key KEY\", \"shot FILE\", \"time NAME\" or \"frames COUNT\"");
    }

    /// <summary>Saves a picture.</summary>
    public Action<string> Save { get; set; } = static _ => { };

    /// <summary>Measures something, so nothing may be left out that a player's frames have.</summary>
    public bool IsMeasuring => steps.Exists(step => Measures.Contains(step.Word));

    /// <summary>Plays or draws a frame.</summary>
    public void Measure(bool isPicture, Action work)
    {
        if (isCounting) meter.Measure(isPicture, work);
        else work();
    }

    public bool IsDone => at == steps.Count;

    /// <summary>Does what is next. Called before each frame.</summary>
    /// <exception cref="TimeoutException">With the line that waits for something that never shows.</exception>
    public void Step(double now)
    {
        if (pressed is { } point)
        {
            Input.FeedPointer(point, false);
            pressed = null;
            return;
        }
        if (IsDone) return;
        var (line, word, rest) = steps[at];
        if (!Try(word, rest, now - since))
        {
            if (word is not ("wait" or "frames") && now - since > Patience)
                throw new TimeoutException($"{file}:{line}: {rest} can't be {(word == "tap" ? "reached" : "seen")} after {Patience} seconds. "
                + $"On the screen: {string.Join(", ", ShownElements.Texts.Take(20))}");
            return;
        }
        at++;
        since = now;
    }

    private bool Try(string word, string rest, double waited)
    {
        switch (word)
        {
            case "wait": return waited >= float.Parse(rest, CultureInfo.InvariantCulture);
            case "until": return ShownElements.Find(rest).Any();
            case "type": Input.FeedText(rest); return true;
            case "shot": Save(rest); return true;
            case "time": meter.TellTime(rest); return true;
            case "frames": return Count(int.Parse(rest, CultureInfo.InvariantCulture));
            case "key":
                Input.FeedKey(Enum.Parse<Key>(rest), true);
                Input.FeedKey(Enum.Parse<Key>(rest), false);
                return true;
            default:
                foreach (var element in ShownElements.Find(rest))
                    if (ShownElements.Reach(element) is { } point)
                    {
                        Input.FeedPointer(point, true);
                        pressed = point;
                        return true;
                    }
                return false;
        }
    }

    private bool Count(int frames)
    {
        if (!isCounting) meter.BeginFrames();
        isCounting = meter.Frames < frames;
        if (!isCounting) meter.TellFrames();
        return !isCounting;
    }
}
