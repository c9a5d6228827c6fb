namespace Engine;

using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>The interface as a reader sees it: elements that are shown, by name or by text.</summary>
public static partial class ShownElements
{
    public static IEnumerable<SceneObject> All => Canvas.All.Where(static c => c.IsRoot).SelectMany(static c => Below(c.Host));

    /// <param name="nameOrText">"挑战 #2" is the second of several; "云中君 > 挑战" the one nearest to another, as in a row of a list.</param>
    public static IEnumerable<SceneObject> Find(string nameOrText)
    {
        if (nameOrText.Split(" > ") is [var near, var wanted]) return Find(near).SelectMany(anchor => Nearest(anchor, [.. Find(wanted)]));
        if (nameOrText.Split(" #") is [var several, var place] && int.TryParse(place, out int number)) return Find(several).Skip(number - 1).Take(1);
        return All.Where(o => o.Name == nameOrText || TextOf(o) == nameOrText);
    }

    private static IEnumerable<SceneObject> Nearest(SceneObject anchor, List<SceneObject> among)
    {
        for (var at = anchor; at is not null; at = at.Parent)
            if (among.FindAll(o => IsWithin(o, at)) is { Count: > 0 } found) return found;
        return [];
    }

    public static IEnumerable<string> Texts => All.Select(TextOf).OfType<string>().Where(static t => t.Length > 0);

    /// <summary>The middle of an element if a press there hits it or what is around it. Not while a group keeps it from being pressed.</summary>
    public static Vector2? Reach(SceneObject element)
    {
        if (Middle(element) is not { } point || Button.IsBlocked(element)) return null;
        if (BodyOf(element) is not null) return point.X > 0 && point.X < Screen.Width && !UiInput.IsOverUi(point) ? point : null;
        for (var hit = UiInput.HitAt(point); hit is not null && hit.Get<Canvas>() is null; hit = hit.Parent)
            if (IsWithin(element, hit) || IsWithin(hit, element)) return point;
        return null;
    }

    /// <summary>The middle of the first element of a name or text that can be pressed.</summary>
    public static Vector2? Reach(string nameOrText) => Find(nameOrText).Select(Reach).FirstOrDefault(static point => point is not null);

    /// <summary>What takes the presses for a sign that stands in the scenery, such as a building; null for an element of the interface.</summary>
    public static SceneObject? BodyOf(SceneObject element) => element.GetAbove<Canvas>() is { takesPointer: false } ? element.GetAbove<Volume>()?.Host : null;

    /// <summary>In pixels of the window.</summary>
    public static Vector2? Middle(SceneObject element)
    {
        if (element.GetAbove<Canvas>()?.Camera is not { } camera) return null;
        var middle = camera.WorldToScreen(element.Middle());
        return new Vector2(middle.X, middle.Y);
    }

    /// <summary>As it is seen, in pixels of the window.</summary>
    public static Vector2 SizeOf(SceneObject element)
    {
        if (element is not { Rect: { } rect } || element.GetAbove<Canvas>()?.Camera is not { } camera) return Vector2.Zero;
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetCorners(corners);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var corner in corners)
        {
            var seen = camera.WorldToScreen(corner);
            min = Vector3.Min(min, seen);
            max = Vector3.Max(max, seen);
        }
        return (max - min).AsVector2();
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
