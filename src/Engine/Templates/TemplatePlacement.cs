namespace Engine;

using System.Numerics;

/// <summary>
/// The attributes that belong to the object: where it stands, how large it is, whether it is active.
/// For interface elements "at" counts right and down from the point that "pivot" names, which is the upper left corner
/// unless told otherwise; without "at" an element fills its parent, or stands in its middle when it has a size.
/// "size" takes * for "as the parent has room" and ? for "as the content needs".
/// </summary>
internal sealed class TemplatePlacement
{
    private static readonly HashSet<string> Own = ["name", "active", "on", "tag", "layer", "at", "size", "pivot", "rot", "scale", "grow", "inset", "like"];

    /// <summary>What was written about each element's place so far, since a kit part is placed by its own file and again by its user.</summary>
    private readonly Dictionary<UiRect, Dictionary<string, string>> written = [];

    internal static bool Knows(string key) => Own.Contains(key);

    internal void Apply(Dictionary<string, string> a, SceneObject o, Action<string> report)
    {
        try
        {
            if (a.TryGetValue("active", out var active)) o.Active = active != "false";
            if (a.TryGetValue("tag", out var tag)) o.Tag = tag;
            if (a.TryGetValue("layer", out var layer))
            {
                int number = LayerNames.Find(layer);
                if (number < 0) report($"no layer is called {layer}");
                else o.Layer = number;
            }
            if (a.TryGetValue("rot", out var rot))
                o.LocalAngles = o.Rect is not null && !rot.Contains(' ') ? new(0, 0, TemplateValues.Numbers(rot)[0]) : TemplateValues.Vector3Of(rot);
            if (a.TryGetValue("scale", out var scale)) o.LocalScale = TemplateValues.Vector3Of(scale);
            if (o.Rect is not null) Place(a, o.Rect);
            else if (a.TryGetValue("at", out var at)) o.LocalPosition = TemplateValues.Vector3Of(at);
        }
        catch (FormatException e) { report(e.Message); }
    }

    private static readonly string[] Placing = ["at", "size", "pivot", "inset", "sprite"];

    /// <summary>Whoever places it again changes only what he writes.</summary>
    private void Place(Dictionary<string, string> attributes, UiRect rect)
    {
        if (attributes.TryGetValue("grow", out var grow)) rect.Grow = TemplateValues.Numbers(grow)[0];
        bool isFirst = !written.TryGetValue(rect, out var a);
        if (a is null) written[rect] = a = [];
        bool anyNew = false;
        foreach (var key in Placing)
            if (attributes.TryGetValue(key, out var value))
            {
                a[key] = value;
                anyNew = true;
            }
        if (!isFirst && !anyNew) return;

        if (a.TryGetValue("inset", out var inset))
        {
            var edges = Edges.Parse(inset);
            rect.Stretch();
            rect.SizeOffset = new(-edges.Width, -edges.Height);
            rect.AnchoredPosition = new((edges.Left - edges.Right) / 2, (edges.Bottom - edges.Top) / 2);
            return;
        }

        bool hasAt = a.TryGetValue("at", out var at);
        var (x, y, size) = SizeOf(a, hasAt);
        var point = a.TryGetValue("pivot", out var pivot) ? TemplateValues.Vector2Of(pivot) : hasAt ? new Vector2(0, 1) : new Vector2(0.5f);
        rect.Pivot = point;
        rect.AnchorMin = new(x == Extent.Fill ? 0 : point.X, y == Extent.Fill ? 0 : point.Y);
        rect.AnchorMax = new(x == Extent.Fill ? 1 : point.X, y == Extent.Fill ? 1 : point.Y);
        rect.SizeOffset = size;
        rect.ExtentX = x;
        rect.ExtentY = y;
        if (!hasAt) return;
        var p = TemplateValues.Vector2Of(at!);
        rect.AnchoredPosition = new(p.X, -p.Y);
        rect.IgnoresLayout = true;
    }

    private static (Extent, Extent, Vector2) SizeOf(Dictionary<string, string> a, bool hasAt)
    {
        if (!a.TryGetValue("size", out var text))
        {
            // Pictures and placed elements are as large as what they show; everything else fills its parent.
            var extent = hasAt || a.ContainsKey("sprite") ? Extent.Content : Extent.Fill;
            return (extent, extent, Vector2.Zero);
        }
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length is 0 or > 2) throw new FormatException($"size=\"{text}\" should be two values");
        var (x, width) = Axis(parts[0]);
        var (y, height) = Axis(parts[^1]);
        return (x, y, new(width, height));

        static (Extent, float) Axis(string part) => part switch
        {
            "*" => (Extent.Fill, 0),
            "?" => (Extent.Content, 0),
            _ => (Extent.Fixed, TemplateValues.Numbers(part)[0]),
        };
    }
}
