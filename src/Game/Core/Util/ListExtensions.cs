/*
 * Adds null-tolerant checks and random picks to lists, and shuffles them in place. Shuffle and
 * Unset both end in ShuffleRange, which relies on Dice.Range leaving out its upper bound for
 * integers.
 */
namespace Vesk;

using System.Diagnostics.CodeAnalysis;
using Engine;

public static class IListExtensions
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IList<T>? collection) => collection is not { Count: > 0 };

    /// <summary>Any element; the type's empty value when there is none.</summary>
    public static T? Random<T>(this IList<T>? collection) => collection.IsNullOrEmpty() ? default : collection[Dice.Range(0, collection.Count)];

    public static void Swap<T>(this IList<T> collection, int firstIndex, int secondIndex) =>
        (collection[firstIndex], collection[secondIndex]) = (collection[secondIndex], collection[firstIndex]);

    public static void Shuffle<T>(this IList<T> list) => list.ShuffleRange(0, list.Count - 1);

    /// <summary>
    /// Both indexes are inclusive. For 0 to 3 it fills places 3, 2 and 1 in turn, each from the
    /// places not yet settled, itself included. An empty list gives the range 0 to -1 and no step.
    /// </summary>
    public static void ShuffleRange<T>(this IList<T> list, int startIndex, int endIndex)
    {
        for (; startIndex < endIndex; endIndex--) list.Swap(Dice.Range(startIndex, endIndex + 1), endIndex);
    }
}

public static class ArrayExtension
{
    /// <summary>Shuffles in place.</summary>
    public static void Unset<T>(this T[] array) => array.Shuffle();
}
