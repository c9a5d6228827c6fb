/*
 * Gathers what the random player did and which screens came up, and prints it as a summary.
 * RandomPlayer calls CountInput for each senseless input, and Look from Wait and Check, so that
 * screens which open only briefly are noticed too.
 */
namespace Tests.RandomPlay;

using Game;
using GameClient;
using GameUI;

/// <summary>What random play has done and seen, to judge how much its passing is worth.</summary>
internal sealed class Tally
{
    private readonly SortedDictionary<string, int> kinds = [];
    private readonly SortedDictionary<GameMode, int> fights = [];
    private readonly HashSet<UIType> seen = [];

    public int WaysHome { get; set; }

    public void CountInput(string kind)
    {
        kinds[kind] = kinds.GetValueOrDefault(kind) + 1;
        // An input in a fight counts twice, under its kind and under the mode, but the total in
        // ToString sums the kinds alone.
        if (Place.IsFight && GameManager.ins is { GameMode: not GameMode.None } fight) fights[fight.GameMode] = fights.GetValueOrDefault(fight.GameMode) + 1;
    }

    public void Look()
    {
        seen.UnionWith([UI.Dialog.CurrentMenu, UI.Dialog.CurrentDialog, UI.Load.CurrentLoad, UI.Help.CurrentHelp, UI.Focus.CurrentFocus]);
        seen.UnionWith(UI.Tip.ShowList);
    }

    public override string ToString()
    {
        var screens = BaseUIInfo.RegisterAll().Select(info => info.Type).ToList();
        // Counted over the registered screens, so other values that Look has put into the set
        // don't raise the number.
        return $"""
            {kinds.Values.Sum()} inputs: {Listed(kinds)}; {WaysHome} ways home
            In fights: {Listed(fights)}
            {screens.Count(seen.Contains)} of {screens.Count} screens seen. Never: {string.Join(' ', screens.Except(seen))}
            """;
    }

    private static string Listed<T>(SortedDictionary<T, int> counts) where T : notnull =>
        string.Join(", ", counts.Select(count => $"{count.Key} {count.Value}"));
}
