namespace Tests.RandomPlay;

using System.Globalization;
using Engine;
using GameUI;

/// <summary>Starting points. Chance alone seldom gets five screens deep, so most outings begin somewhere along one of the walks in docs/walks.</summary>
internal sealed partial class RandomPlayer
{
    private const int MostMisses = 4;

    private static readonly string[][] Walks =
    [
        .. Directory.GetFiles(Path.Combine(GameHost.Content, "../../docs/walks"), "*.txt").Order(StringComparer.Ordinal).Select(File.ReadAllLines)
            // The others are a newcomer's.
            .Where(lines => lines.Any(line => line.StartsWith("level ", StringComparison.Ordinal))),
    ];

    /// <summary>His game isn't the one that the walk was written for: he passes over what he doesn't find, and soon gives up.</summary>
    private void FollowAWalk()
    {
        var walk = Walks[random.Next(Walks.Length)];
        int misses = 0;
        foreach (var line in walk.Take(random.Next(5, walk.Length + 1)))
        {
            if (line.Split(' ', 2) is [var word, var rest] && !Follow(word, rest) && ++misses == MostMisses || World.IsQuitting) return;
            Check();
        }
    }

    private bool Follow(string word, string rest)
    {
        switch (word)
        {
            case "clock": Skip(UntilBoss); break;
            case "skip": Skip(long.Parse(rest, CultureInfo.InvariantCulture)); break;
            case "screen": GotoViewRegistry.Find(rest)?.Invoke(); break;
            case "type": Input.FeedText(rest); break;
            case "key": Strike(Enum.Parse<Key>(rest)); break;
            case "until": return Soon(() => GameHost.IsShown(rest), Place.IsFight ? LongestShow : Rest);
            case "tap" or "choose":
                if (Place.IsHome && ShownElements.Find(rest).FirstOrDefault()?.GetAbove<CitySign>() is { } sign) ScrollTo(sign);
                if (!Soon(() => ShownElements.Reach(rest) is not null, 2 * Rest)) return false;
                Tap(ShownElements.Reach(rest)!.Value, rest);
                Wait(0.3f);
                break;
        }
        return true;
    }

    private bool Soon(Func<bool> holds, float seconds)
    {
        const float BetweenLooks = 0.3f;
        for (; !holds(); seconds -= Place.IsBusy ? BetweenLooks / 10 : BetweenLooks)
        {
            if (seconds <= 0) return false;
            Wait(BetweenLooks);
        }
        return true;
    }
}
