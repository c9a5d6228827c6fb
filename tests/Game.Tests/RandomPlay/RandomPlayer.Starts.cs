/*
 * Brings the player to a starting point before each outing. GoToStartingPoint keeps a shuffled
 * queue of actions, runs one per call and refills the queue when it is empty, so that each start
 * has its turn before any comes again. An action opens a screen directly or feeds lines of a walk
 * to Follow, which splits each into a word and its rest and carries it out, with Soon waiting for
 * what must appear first. Play calls it while isSenseless is false, so taps made here aren't
 * counted as inputs.
 */
namespace Tests.RandomPlay;

using System.Globalization;
using System.Text.RegularExpressions;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// Starting points. Chance alone seldom gets five screens deep, so outings begin by turns on every screen that a link may lead to,
/// and somewhere along each of the walks in docs/walks.
/// </summary>
internal sealed partial class RandomPlayer
{
    private const int MostMisses = 6;

    /// <summary>
    /// Sorted because the file system promises no order, and the same seed should meet the same
    /// walks.
    /// </summary>
    private static readonly string[][] Walks =
    [
        .. Directory.GetFiles(Path.Combine(GameHost.Content, "../../docs/walks"), "*.txt").Order(StringComparer.Ordinal).Select(File.ReadAllLines)
            // The others are a newcomer's.
            .Where(lines => lines.Any(line => line.StartsWith("level ", StringComparison.Ordinal))),
    ];

    private readonly Queue<Action> starts = [];

    /// <summary>Those of a fight and its result can't stand by themselves, nor those of a newcomer.</summary>
    private static IEnumerable<string> LinkedScreens =>
        from screen in BaseUIInfo.ScreenClasses
        where screen.IsAssignableTo(typeof(DialogUI)) && GotoViewRegistry.Find(screen.Name) is not null && !NotByLink().IsMatch(screen.Name)
        select screen.Name;

    [GeneratedRegex("PlayBoard|Fight|Victory|Defeat|Win|Finish|Pause|TimeUp|BossName|BossEnd|MazeBoard|ChooseHero|BlackScreen|Poem|Story|NewFunc")]
    private static partial Regex NotByLink();

    private void GoToStartingPoint()
    {
        if (starts.Count == 0)
        {
            // The repeats are weights: each linked screen once, each walk twice and 33 others.
            // With 40 screens and 10 walks that makes 93 outings before the next shuffle.
            Action[] all =
            [
                .. LinkedScreens.Select(name => (Action)(() => Open(name))),
                .. Walks.Concat(Walks).Select(walk => (Action)(() => FollowPartOf(walk))),
                .. Enumerable.Repeat(() => way.Add("(from home)"), 15),
                .. Enumerable.Repeat(OpenAHero, 10),
                .. Enumerable.Range(0, 4).Select(page => (Action)(() => EquipBoard.Show(page))),
                .. Enumerable.Repeat(PrepareTrial, 2),
                .. Enumerable.Repeat(OpenBossStanding, 2),
            ];
            random.Shuffle(all);
            foreach (var start in all) starts.Enqueue(start);
        }
        starts.Dequeue()();
    }

    private void Open(string screen)
    {
        way.Add($"(open {screen})");
        // A name without a link opens nothing; he then starts from where he is.
        GotoViewRegistry.Find(screen)?.Invoke();
        Wait(Rest / 2);
    }

    private void OpenAHero()
    {
        // GetItems throws on an empty array, so he must own at least one hero.
        var hero = random.GetItems(Client.Me.GetMyHeros().ToArray(), 1)[0];
        way.Add($"(open hero {hero.Data.ID})");
        CharacterBoard.Show(hero, random.Next(5), false);
        if (OneIn(5)) SpecialSkillBoard.Show(hero);
    }

    private void PrepareTrial()
    {
        // With no such chapter open today the outing simply begins where he stands.
        if (Client.Trial.GetAllChapters().FirstOrDefault(chapter => chapter is { TodayCanEnter: true, HeroType: 0 }) is not { } chapter) return;
        way.Add("(open a trial)");
        TrialsLevelBoard.Show(chapter);
        Follow([$"tap {chapter.Trials[0].Data.MapName}", "tap 挑战", "tap 开始战斗"]);
    }

    private void OpenBossStanding()
    {
        // Follow doesn't read the hour after "clock": UntilBoss leads to noon or eight in the
        // evening, whichever is nearer, and up to 119 seconds beyond.
        Follow(["clock 20:00", "screen WorldBossBoard", "tap 战况", "until 我的伤害"]);
        if (OneIn(2)) Skip(1800);
    }

    /// <summary>
    /// The first lines, from a quarter of the walk to all of it: 10 to 40 of 40. A walk under four
    /// lines may give none.
    /// </summary>
    private void FollowPartOf(string[] walk) => Follow(walk[..random.Next(walk.Length / 4, walk.Length + 1)]);

    /// <summary>His game isn't the one that the walk was written for: he passes over what he doesn't find, and soon gives up.</summary>
    private void Follow(string[] steps)
    {
        int misses = 0;
        foreach (var line in steps)
        {
            // && binds before ||, so quitting ends the walk whether or not the line was found.
            // Misses add up over the whole walk, and the sixth ends it. A line without a space is
            // no miss.
            if (line.Split(' ', 2) is [var word, var rest] && !Follow(word, rest) && ++misses == MostMisses || World.IsQuitting) return;
            Check();
        }
    }

    /// <summary>
    /// False means a miss. Words that aren't listed, such as "level", do nothing and count as done.
    /// </summary>
    private bool Follow(string word, string rest)
    {
        switch (word)
        {
            case "clock": Skip(UntilBoss); break;
            case "skip": Skip(long.Parse(rest, CultureInfo.InvariantCulture)); break;
            case "screen": Open(rest); break;
            case "type": Input.FeedText(rest); break;
            case "key": Strike(Enum.Parse<Key>(rest)); break;
            case "until": return Soon(() => GameHost.IsShown(rest), Place.IsFight ? LongestShow : Rest);
            case "tap" or "choose":
                if (Place.IsHome && ShownElements.Find(rest).FirstOrDefault()?.GetAbove<CitySign>() is { } sign) ScrollTo(sign);
                if (!Soon(() => ShownElements.Reach(rest) is not null, 2 * Rest)) return false;
                // Soon tells only that a point exists, so it is asked for again; no frame has run
                // since, hence no null check.
                Tap(ShownElements.Reach(rest)!.Value, rest);
                Wait(0.3f);
                break;
        }
        return true;
    }

    /// <summary>
    /// Looks before it counts, so even 0 seconds allow one look. A busy screen uses up only a
    /// tenth: 3 seconds last about 30 while Place.IsBusy holds. The budget shrinks even when Wait
    /// returns at once because the game is quitting, so the loop ends.
    /// </summary>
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
