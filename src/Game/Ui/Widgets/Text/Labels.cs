namespace GameUI;

using Engine;

/// <summary>What labels say again and again.</summary>
public static class Labels
{
    /// <summary>Lets the label count down while it is shown, in the place of whatever it counted before.</summary>
    /// <param name="format">Null for 59:59, and 01:00:00 from an hour on.</param>
    /// <param name="onEnd">When the count reaches 0; not if it begins there.</param>
    public static void CountDown(this Text label, Func<long> secondsLeft, Func<long, string>? format = null, Action? onEnd = null) =>
        label.Host.GetOrAdd<CountDownLabel>().Begin(label, secondsLeft, format, onEnd);

    /// <summary>Keeps the label at a number that changes by itself, such as a price that falls or stamina that grows.</summary>
    public static void Follow(this Text label, Func<long> number, Func<long, string> format) => label.CountDown(number, format);

    /// <summary>Before a label that may be counting is given another text.</summary>
    public static void StopCountDown(this Text label) => label.Get<CountDownLabel>()?.Stop();

    /// <summary>A price, in red when the player has less.</summary>
    /// <param name="text">Null for the price itself.</param>
    public static void ShowCost(this Text label, long cost, long owned, string? text = null)
    {
        text ??= CommonUtil.GetAbbreviatedNumber(cost);
        label.Value = owned < cost ? UIData.StrColorDarkRed + text + UIData.StrColorEnd : text;
    }
}
