namespace Engine;

using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>The interface as a reader sees it: elements that are shown, by name or by text.</summary>
public static partial class ShownElements
{
    public static IEnumerable<SceneObject> All => Canvas.All.Where(static c => c.IsRoot).SelectMany(static c => Below(c.Host));

    public static IEnumerable<SceneObject> Find(string nameOrText) => All.Where(o => o.Name == nameOrText || TextOf(o) == nameOrText);

    public static IEnumerable<string> Texts => All.Select(TextOf).OfType<string>().Where(static t => t.Length > 0);

    /// <summary>The middle of an element if a press there hits it or what is around it. Not while a group keeps it from being pressed.</summary>
    public static Vector2? Reach(SceneObject element)
    {
        if (element.GetAbove<Canvas>()?.Camera is not { } camera || Button.IsBlocked(element)) return null;
        var rect = element.Rect!;
        var middle = camera.WorldToScreen(element.PointToWorld(new((rect.Min + rect.Max) / 2, 0)));
        var point = new Vector2(middle.X, middle.Y);
        for (var hit = UiInput.HitAt(point); hit is not null && hit.Get<Canvas>() is null; hit = hit.Parent)
            if (IsWithin(element, hit) || IsWithin(hit, element)) return point;
        return null;
    }

    /// <summary>Not beyond a canvas: a mask of another layer stands below the same root.</summary>
    private static bool IsWithin(SceneObject o, SceneObject above)
    {
        for (var at = o; at is not null && at.Get<Canvas>() is null; at = at.Parent)
            if (at == above) return true;
        return false;
    }

    private static IEnumerable<SceneObject> Below(SceneObject o) =>
        o.Active && o.Rect is not null && o.Get<CanvasGroup>() is not { alpha: <= 0 } ? o.Children.SelectMany(Below).Prepend(o) : [];

    /// <summary>What an element says, without tags; null when it says nothing.</summary>
    private static string? TextOf(SceneObject o) => o.Get<Text>() is { IsEnabled: true } text ? Tag().Replace(text.Value, "").Trim() : null;

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Tag();

    /// <summary>Letters that are on the screen and in no font.</summary>
    public static IEnumerable<Rune> MissingLetters =>
        Texts.SelectMany(static t => t.EnumerateRunes()).Distinct()
            .Where(static r => !Rune.IsWhiteSpace(r) && !Rune.IsControl(r) && !Font.Default.Has(r.Value));
}
