namespace GameUI;

using Engine;

/// <summary>For a handful of like elements, which need no recycling list.</summary>
public static class CopiedRows
{
    /// <summary>Shows one copy of a template below <paramref name="place"/> for each row. Earlier copies are used again or hidden.</summary>
    public static void ShowCopies<TPart, TRow>(this SceneObject place, TPart template, IEnumerable<TRow> rows, Action<TPart, TRow> draw)
        where TPart : Component
    {
        var parts = place.Children.Select(child => child.Get<TPart>()).OfType<TPart>().ToList();
        int used = 0;
        foreach (var row in rows)
        {
            if (used == parts.Count) parts.Add(Templates.CopyInto(template.Host, place).Get<TPart>()!);
            parts[used].Host.Active = true;
            draw(parts[used++], row);
        }
        foreach (var spare in parts.Skip(used)) spare.Host.Active = false;
    }
}
