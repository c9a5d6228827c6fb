/*
 * Turns the words of the command line into one object that others can only read. Parse takes the
 * words from left to right, fills the properties and throws a FormatException at the first word or
 * value it can't accept. Levels and sizes are checked as they are read, while rules that tie two
 * options together wait until no words are left. An option that isn't given leaves its property
 * null or false, and of one given twice the later value holds.
 */
namespace Desktop;

using System.Globalization;

/// <summary>What the command line asks for.</summary>
internal sealed class Options
{
    public string? Shot { get; private set; }
    public string? Screen { get; private set; }
    public string? Play { get; private set; }
    public string? Config { get; private set; }
    public string? Data { get; private set; }
    public DateTimeOffset? Clock { get; private set; }
    public int? Level { get; private set; }
    public bool IsTv { get; private set; }
    public bool IsVerbose { get; private set; }
    public bool LimitsPlayTime { get; private set; }
    public bool IsHelp { get; private set; }
    public (int Width, int Height)? Size { get; private set; }

    /// <summary>
    /// Parse adds this text to its errors for an unknown option or a missing value. It isn't
    /// derived from the switch there, so a new option must be entered in both places.
    /// </summary>
    public const string Usage = """
        run [options]
          --shot FILE      save a picture once the first screen stands still, then end
          --screen NAME    open one screen directly; a path such as kit/Button shows that template alone
          --play FILE      follow a list of taps, keys and pictures, then end (see docs/walks)
          --config FILE    start configuration (JSON) that comes before the shipped one; one with a URL table names the server
          --data FOLDER    keep the player's files there
          --level N        with --data: go straight in; a new account begins as a resident of that level, with a stocked bag
          --clock TIME     with --data: the time of client and server, such as "Sat 20:05" or "2030-05-14 20:05"
          --size WxH       size of the window
          --tv             the wide layout for television
          --play-limits    the health rules hold: visitors play for an hour, minors by day and not for long
          --verbose        also log details, such as each control that a fighter resists
        """;

    /// <exception cref="FormatException">With a text for whoever typed it.</exception>
    public static Options Parse(string[] args)
    {
        var options = new Options();
        var words = new Queue<string>(args);
        // Value takes from this same queue, so an option and its value leave it together: with
        // "--size 540x960 --tv" the loop sees "--size", Value takes "540x960", and the next round
        // begins at "--tv".
        while (words.TryDequeue(out var option))
            switch (option)
            {
                case "--shot": options.Shot = Value(); break;
                case "--screen": options.Screen = Value(); break;
                case "--play": options.Play = Value(); break;
                case "--config": options.Config = Value(); break;
                case "--data": options.Data = Value(); break;
                case "--level": options.Level = ReadLevel(Value()); break;
                case "--clock": options.Clock = PlayClock.Parse(Value()); break;
                case "--size": options.Size = ReadSize(Value()); break;
                case "--tv": options.IsTv = true; break;
                case "--play-limits": options.LimitsPlayTime = true; break;
                case "--verbose": options.IsVerbose = true; break;
                case "--help" or "-h": options.IsHelp = true; break;
                default:
                    throw new FormatException($"{option} is no option\n{Usage}");

                    // Serves the whole switch, though it stands in its last section, and names the
                    // current option in its error. An empty word counts as missing.
                    string Value() =>
                        words.TryDequeue(out var value) && value.Length > 0 ? value : throw new FormatException($"{option} needs a value\n{Usage}");
            }
        // Checked only after the loop, so "--clock" may come before or after "--data".
        if (options is { Clock: not null, Data: null }) throw new FormatException("--clock needs --data, so that it can't touch a real game");
        if (options is { Level: not null, Data: null }) throw new FormatException("--level needs --data, so that it can't touch a real game");
        return options;
    }

    /// <summary>
    /// Zero, negative numbers and those too large for an int end in the same error as text that is
    /// no number.
    /// </summary>
    private static int ReadLevel(string text) =>
        int.TryParse(text, out int level) && level > 0 ? level : throw new FormatException($"--level wants a number from 1; found {text}");

    private static (int, int) ReadSize(string text)
    {
        // Exactly two parts must come out: "540x960" gives 540 and 960, while "540x960x2" gives
        // three parts and "540X960" only one, so both fail. NumberStyles.None also refuses signs
        // and spaces, and each side must lie between 1 and 8192.
        var parts = text.Split('x');
        return parts.Length == 2
            && int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out int width)
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int height)
            && width is > 0 and <= 8192 && height is > 0 and <= 8192
                ? (width, height)
                : throw new FormatException($"--size wants a width and a height, such as 540x960; found {text}");
    }
}
