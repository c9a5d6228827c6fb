namespace GameUI;

using Engine;
using GameClient;

/// <summary>Says when a shop replaces its goods next.</summary>
internal static class RefreshHour
{
    /// <summary>It is looked at each frame, since tomorrow's hour becomes today's at midnight.</summary>
    /// <param name="sentence">Gets the hour, as in "明日9".</param>
    public static void ShowRefreshHour<TGoods>(this Text label, ShelfShop<TGoods> shop, Func<string, string> sentence) =>
        label.Follow(() => shop.GetNextAutoRefreshTime(), hour => sentence(hour > 24 ? $"明日{hour - 24}" : $"今日{hour}"));
}
