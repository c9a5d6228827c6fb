namespace LocalServer.Game;

using System.Diagnostics.CodeAnalysis;

/// <summary>Refuses what a request must not bring.</summary>
internal static class Check
{
    /// <param name="refusal">What the player reads when it doesn't hold.</param>
    public static void That([DoesNotReturnIf(false)] bool holds, string? refusal = null)
    {
        if (!holds) throw refusal is null ? Refusal.BadRequest : new Refusal(refusal);
    }

    /// <summary>An amount or a number, both bounds included.</summary>
    public static int Range(long value, int least, int most) => value >= least && value <= most ? (int)value : throw Refusal.BadRequest;

    /// <summary>The element that an index from the wire means.</summary>
    public static T At<T>(IList<T> list, int index) => list[Range(index, 0, list.Count - 1)];

    /// <summary>A list in which nothing stands twice.</summary>
    public static T[] Distinct<T>(T[] list) => list.Distinct().Count() == list.Length ? list : throw Refusal.BadRequest;

    /// <summary>What one player writes for others, trimmed: it has a limit, and can't carry markup.</summary>
    public static string Text(string text, int longest, bool mayBeEmpty = false, bool hasLines = false)
    {
        text = text.Trim();
        That(mayBeEmpty || text.Length > 0, "内容不能为空！");
        That(text.Length <= longest, "内容过长！");
        That(!text.Any(c => c == '<' || char.IsControl(c) && !(hasLines && c == '\n')), "内容含有非法字符！");
        return text;
    }
}
