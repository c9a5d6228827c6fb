namespace Desktop;

using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using NorPlugin.Focus;

/// <summary>Plays the game by a short list, one step a line. docs/walks/README.md tells the steps.</summary>
internal sealed class PlayScript
{
    /// <summary>Seconds of play that something may take to appear: a whole fight.</summary>
    private const float Patience = 150;

    /// <summary>Lines at the top that stand for the options of the same name.</summary>
    private static readonly string[] SetUpWords = ["level", "clock", "tv", "size", "screen"];

    private readonly List<Func<IEnumerator>> steps = [];
    private readonly Meter meter = new();
    private readonly IEnumerator playing;
    private bool isCounting;

    /// <exception cref="FormatException">With the file and line of what cannot be followed.</exception>
    public PlayScript(string file)
    {
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            var text = line.Trim();
            if (text.Length == 0 || text[0] == '#') continue;
            var parts = text.Split(' ', 2, StringSplitOptions.TrimEntries);
            var (word, rest, place) = (parts[0], parts.ElementAtOrDefault(1) ?? "", $"{file}:{index + 1}");
            if (steps.Count == 0 && SetUpWords.Contains(word)) SetUp.AddRange(["--" + word, .. parts.Skip(1)]);
            else steps.Add(Read(word, rest, place) ?? throw new FormatException($"{place}: expected a step as docs/walks/README.md tells them"));
            IsMeasuring |= word is "time" or "frames";
            IsSkipping |= word is "skip";
        }
        playing = Play();
    }

    /// <summary>The options that the list asks for.</summary>
    public List<string> SetUp { get; } = [];

    /// <summary>Measures something, so nothing may be left out that a player's frames have.</summary>
    public bool IsMeasuring { get; }

    /// <summary>Lets time pass, which takes a clock of its own.</summary>
    public bool IsSkipping { get; }

    public bool IsDone { get; private set; }

    /// <summary>Saves a picture.</summary>
    public Action<string> Save { get; set; } = static _ => { };

    /// <summary>Plays one frame of so many seconds.</summary>
    public Action<float> Skip { get; set; } = static _ => { };

    /// <summary>Does what is next. Called before each frame.</summary>
    /// <exception cref="TimeoutException">With the line that waits for something that never shows.</exception>
    public void Step() => IsDone = IsDone || !playing.MoveNext();

    /// <summary>Plays or draws a frame.</summary>
    public void Measure(bool isPicture, Action work)
    {
        if (isCounting) meter.Measure(isPicture, work);
        else work();
    }

    private Func<IEnumerator>? Read(string word, string rest, string place)
    {
        var words = rest.Split(' ');
        return word switch
        {
            _ when rest.Length == 0 => null,
            "until" => () => Await(() => ShownElements.Find(rest).Any(), $"{place}: {rest} can't be seen"),
            "gone" => () => Await(() => !ShownElements.Find(rest).Any(), $"{place}: {rest} doesn't go"),
            "tap" => () => Press(rest, 0, null, place),
            "choose" => () => Choose(rest, place),
            "hold" when words.Length > 1 && Number(words[^1]) is { } seconds => () => Press(string.Join(' ', words[..^1]), seconds, null, place),
            "drag" when rest.Split(" to ") is [var from, var to] => () => Press(from, 0, to, place),
            "carry" when rest.Split(" to ") is [var from, var to] => () => Press(from, 0, to, place, isReleased: false),
            "drop" => () => Once(() => Input.FeedPointer(Target(rest, place), false)),
            "wait" when Number(rest) is { } seconds => () => Wait(seconds),
            "follow" when Number(words[0]) is { } level => () => Beginner.Follow((int)level, words.ElementAtOrDefault(1), Save, place),
            "skip" when Number(rest) is > 0 and var seconds => () => Once(() => Skip(seconds)),
            "type" => () => Once(() => Input.FeedText(rest)),
            "key" when Enum.TryParse<Key>(rest, out var key) => () => Strike(key),
            "shot" => () => Once(() => Save(rest)),
            "time" => () => Once(() => meter.TellTime(rest)),
            "frames" when Number(rest) is >= 1 and var count => () => Count((int)count),
            _ => null,
        };
    }

    private static float? Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : null;

    private IEnumerator Play()
    {
        foreach (var step in steps)
            foreach (var frame in FramesOf(step())) yield return frame;
    }

    /// <summary>A step may yield others, which are played before it goes on.</summary>
    private static IEnumerable FramesOf(IEnumerator step)
    {
        while (step.MoveNext())
            if (step.Current is not IEnumerator inner) yield return null;
            else
                foreach (var frame in FramesOf(inner)) yield return frame;
    }

    private static IEnumerator Once(Action action)
    {
        action();
        yield return null;
    }

    internal static IEnumerator Wait(float seconds)
    {
        for (float waited = 0; waited < seconds - 1e-3f; waited += Clock.RealDelta) yield return null;
    }

    private static IEnumerator Await(Func<bool> holds, string complaint)
    {
        // Play may run far ahead of real time, in which files are read in the background.
        var real = Stopwatch.StartNew();
        for (float waited = 0; !holds(); waited += Clock.RealDelta)
        {
            if (waited > Patience && real.Elapsed.TotalSeconds > 3)
                throw new TimeoutException($"{complaint} after {Patience} seconds. On the screen: {string.Join(", ", ShownElements.Texts.Take(60))}");
            yield return null;
        }
    }

    internal static IEnumerator Strike(Key key)
    {
        Input.FeedKey(key, true);
        Input.FeedKey(key, false);
        yield return null;
    }

    /// <summary>With a remote control: arrows until the element has the focus, then the key that confirms.</summary>
    private static IEnumerator Choose(string name, string place)
    {
        const float BetweenKeys = 0.6f;
        (Key Key, Vector2 Way)[] arrows = [(Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX)];
        yield return Await(() => ShownElements.Reach(name) is not null, $"{place}: {name} can't be reached");
        yield return Wait(BetweenKeys);
        var target = ShownElements.Find(name).First(element => ShownElements.Reach(element) is not null);
        var wanted = (ShownElements.BodyOf(target)?.AllBelow<FocusItem>().FirstOrDefault() ?? target.GetAbove<FocusItem>())?.Host;
        Dictionary<(SceneObject?, Key), int> tries = [];
        for (var key = Key.Down; key != Key.Confirm;)
        {
            var focused = FocusManager.Ins.CurrentFocusItem is var item && item.Exists() ? item.Host : null;
            var way = ShownElements.Middle(target) - PlaceOf(focused) ?? -Vector2.UnitY;
            key = focused is not null && focused == wanted ? Key.Confirm
                : arrows.OrderBy(arrow => tries.GetValueOrDefault((focused, arrow.Key))).ThenByDescending(arrow => Vector2.Dot(arrow.Way, way)).First().Key;
            tries[(focused, key)] = tries.GetValueOrDefault((focused, key)) + 1;
            if (tries[(focused, key)] > 3) throw new TimeoutException($"{place}: no keys lead to {name}");
            yield return Strike(key);
            yield return Wait(BetweenKeys);
        }

        static Vector2? PlaceOf(SceneObject? focused) =>
            (focused?.Rect is null ? focused?.Parent?.AllBelow<Text>().FirstOrDefault()?.Host : focused) is { } shown ? ShownElements.Middle(shown) : null;
    }

    /// <param name="target">Where the pointer is drawn to before it is released.</param>
    private static IEnumerator Press(string name, float seconds, string? target, string place, bool isReleased = true)
    {
        const int DragFrames = 12;
        yield return Await(() => Reached() is { } point && !UiInput.IsDoubleClick(point), $"{place}: {name} can't be reached");
        var start = Reached()!.Value;
        var end = target is null ? start : Target(target, place);
        Input.FeedPointer(start, true);
        yield return null;
        yield return Wait(seconds);
        for (int i = 1; i <= DragFrames && target is not null; i++)
        {
            Input.FeedPointer(Vector2.Lerp(start, end, (float)i / DragFrames), true);
            yield return null;
        }
        Input.FeedPointer(end, !isReleased);
        yield return null;

        Vector2? Reached() => PointOf(name) ?? ShownElements.Reach(name);
    }

    private static Vector2 Target(string name, string place) =>
        PointOf(name) ?? ShownElements.Find(name).Select(ShownElements.Middle).FirstOrDefault()
        ?? throw new TimeoutException($"{place}: {name} can't be seen");

    /// <summary>"50% 30%": so far from the left and from the top of the window.</summary>
    private static Vector2? PointOf(string text) =>
        text.Split(' ') is [[.. var left, '%'], [.. var top, '%']] && (Number(left), Number(top)) is ({ } x, { } y)
            ? new Vector2(Screen.Width * x, Screen.Height * (100 - y)) / 100
            : null;

    private IEnumerator Count(int frames)
    {
        meter.BeginFrames();
        for (isCounting = true; meter.Frames < frames;) yield return null;
        isCounting = false;
        meter.TellFrames();
    }
}
