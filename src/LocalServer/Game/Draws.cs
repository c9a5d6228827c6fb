/*
 * Extends Random with percentage chances, even and weighted picks, and samples without repeated
 * positions, all drawn from the dice passed in.
 */
namespace LocalServer.Game;

/// <summary>The usual ways to ask the dice.</summary>
internal static class Draws
{
    public static bool Chance(this Random dice, double percent) => dice.NextDouble() * 100 < percent;

    public static T Pick<T>(this Random dice, IEnumerable<T> choices)
    {
        var list = choices as IReadOnlyList<T> ?? [.. choices];
        return list[dice.Next(list.Count)];
    }

    public static T Pick<T>(this Random dice, IEnumerable<T> choices, Func<T, double> weight)
    {
        var list = choices.Where(choice => weight(choice) > 0).ToList();
        var left = dice.NextDouble() * list.Sum(weight);
        foreach (var choice in list)
        {
            // Weights 1 and 3 with a draw of 0.5 start at 2, fall to 1, then to -2: the second is
            // chosen.
            left -= weight(choice);
            if (left < 0) return choice;
        }
        // Catches a remainder left by rounding. With no positive weight the list is empty and this
        // throws.
        return list[^1];
    }

    /// <summary>So many different ones, or all there are.</summary>
    public static List<T> Some<T>(this Random dice, IEnumerable<T> choices, int count)
    {
        var all = choices.ToArray();
        dice.Shuffle(all);
        return [.. all.Take(count)];
    }
}
