/*
 * Holds the named looks of texts and works out what kind of ground a text stands on. Find turns a
 * style name into a row of a fixed table, whose size, spacing and two colours belong together. A
 * row may name its own ground; with Auto the answer has to come from GroundBelow, which climbs
 * from the text's parent and compares sprite names with a list of prefixes. Colours, table and
 * name index are static fields that build on one another, so their order in the source matters.
 */
namespace Engine;

/// <summary>What a text stands on. It decides colour, shadow and outline.</summary>
public enum Ground
{
    /// <summary>As the nearest picture below the text says.</summary>
    Auto,
    Paper,
    Dark,
    Scenery,
}

/// <summary>One line of the table of text looks.</summary>
/// <param name="Light">The colour on dark grounds and over scenery.</param>
/// <param name="Ink">The colour on paper.</param>
/// <param name="Runs">May be running text, which turns regular and airier once it needs a third line.</param>
internal sealed record TextStyle(string Name, float Size, float Spacing, Color Light, Color Ink, Ground Ground = Ground.Auto, bool Runs = false)
{
    /// <summary>
    /// Static fields are set from top to bottom, so these colours must stay above Table; further
    /// down, the rows would be built with colours not yet set.
    /// </summary>
    private static readonly Color Main = Color.Parse("on-dark"), Second = Color.Parse("on-dark-second"), Value = Color.Parse("value"),
        Heading = Color.Parse("heading"),
        Ink1 = Color.Parse("on-paper"), Ink2 = Color.Parse("on-paper-second"), OnGold = Color.Parse("on-gold");

    /// <summary>
    /// The first row is also the fallback of Find for an empty or unknown name, so "body" must stay
    /// in front.
    /// </summary>
    private static readonly TextStyle[] Table =
    [
        //  name               size spacing  on dark  on paper
        new("body",              30,  0,     Main,    Ink1, Runs: true),
        new("body-dark",         30,  0,     Main,    Main, Ground.Dark, Runs: true),
        new("second",            28,  0,     Second,  Ink2, Runs: true),
        new("name",              36,  0,     Main,    Ink1),
        new("value",             30,  0,     Value,   Ink1),
        new("price",             32,  0,     Main,    Ink1),
        new("big-value",         48,  0,     Value,   Ink1),
        new("title",             46, 14,     Heading, Heading, Ground.Dark),
        new("heading",           34,  6,     Heading, Heading, Ground.Dark),
        new("ribbon",            58, 16,     Main,    Main,    Ground.Scenery),
        new("question",          38,  0,     Main,    Ink1),
        new("tip",               28,  0,     Main,    Ink1, Runs: true),
        new("toast",             34,  0,     Main,    Main, Ground.Dark),
        new("tab",               34,  4,     Second,  Second,  Ground.Dark),
        new("tab-on",            36,  6,     Ink1,    Ink1,    Ground.Paper),
        new("button",            38,  6,     Main,    Main,    Ground.Dark),
        new("button-primary",    38,  6,     Main,    Main,    Ground.Dark),
        new("button-secondary",  38,  6,     Main,    Main,    Ground.Dark),
        new("button-danger",     38,  6,     Main,    Main,    Ground.Dark),
        new("button-gold",       40,  6,     OnGold,  OnGold,  Ground.Paper),
        new("button-small",      30,  3,     Main,    Main,    Ground.Dark),
        new("bar",               26,  0,     Main,    Main,    Ground.Scenery),
        new("scenery",           30,  0,     Main,    Main,    Ground.Scenery),
        new("scenery-label",     28,  0,     Main,    Main,    Ground.Scenery),
        new("sign",              32,  3,     Heading, Heading, Ground.Dark),
        new("badge",             28,  0,     Value,   Value,   Ground.Dark),
        new("bar-tab",           30,  4,     Color.Parse("#E3CFA2"), Ink1, Ground.Dark),
        new("fight",             56,  4,     Color.Parse("#FFF0CC"), Ink1, Ground.Scenery),
        new("input",             32,  0,     Main,    Ink1),
        new("hint",              32,  0,     Second,  Ink2),
    ];

    /// <summary>
    /// Must come after Table, which it reads. Two rows of the same name would make ToDictionary
    /// throw, and the whole type would then fail to initialise.
    /// </summary>
    private static readonly Dictionary<string, TextStyle> ByName = Table.ToDictionary(s => s.Name);

    internal static readonly Color Shadow = Color.Parse("#080402BF"), Outline = Color.Parse("#1A0C08"), Dull = Color.Parse("#D8D3C5");
    internal const float OutlineWidth = 3, ShadowDrop = 2;
    /// <summary>
    /// Factors of the largest letter size in a line: at size 30 they give 37.5 and 42.
    /// TextLayout.Run uses the second as a minimum, so a spec that is already airier keeps its own
    /// value.
    /// </summary>
    internal const float LineHeight = 1.25f, RunningLineHeight = 1.4f;

    internal static TextStyle Find(string name)
    {
        if (name.Length == 0) return Table[0];
        if (ByName.TryGetValue(name, out var style)) return style;
        Log.Warning($"No text style is called {name}");
        // The unknown name is stored with the fallback row, so the next lookup succeeds and the
        // warning appears once for a name, not at every call.
        return ByName[name] = Table[0];
    }

    // By the beginning of the sprite's name; the first line that fits counts.
    private static readonly (string Sprite, Ground Ground)[] Grounds =
    [
        ("panel-paper", Ground.Paper), ("cell-dark", Ground.Dark), ("cell-", Ground.Paper), ("dialog-frame-dark", Ground.Dark), ("dialog-frame", Ground.Paper),
        ("tab-on", Ground.Paper), ("input-dark", Ground.Dark), ("input", Ground.Paper), ("btn-gold", Ground.Paper), ("backdrop-", Ground.Scenery),
        ("panel-", Ground.Dark), ("tooltip", Ground.Dark), ("toast", Ground.Dark), ("bar-top", Ground.Dark), ("bar-bottom", Ground.Dark),
        ("bar-", Ground.Scenery),
        ("pill", Ground.Dark), ("title-plaque", Ground.Dark), ("btn-", Ground.Dark), ("tab-off", Ground.Dark), ("chat-strip", Ground.Dark),
        ("ground-ink", Ground.Dark),
        ("sign", Ground.Dark), ("level-badge", Ground.Dark), ("label-plate", Ground.Dark), ("amount-plate", Ground.Dark), ("dim", Ground.Dark),
        ("heading", Ground.Dark),
        ("red-badge", Ground.Dark), ("ribbon", Ground.Scenery), ("item-", Ground.Dark), ("card-", Ground.Dark), ("seal", Ground.Dark),
    ];

    /// <summary>Looks downwards through the pictures that a text stands on.</summary>
    internal static Ground GroundBelow(SceneObject o)
    {
        // Begins at the parent, so a picture on the text's own object has no say.
        for (var at = o.Parent; at is not null; at = at.Parent)
        {
            Image? image = null;
            // No break here: with several images on one object, the last one counts.
            foreach (var c in at.components)
                if (c is Image found) image = found;
            // An image without a sprite, or whose sprite has no name, tells nothing, so the search
            // goes on one parent up.
            if (image?.Sprite?.Name is not { Length: > 0 } name) continue;
            // Order decides, so a longer prefix must stand before a shorter one that covers it:
            // "cell-dark" gives Dark only because it comes before "cell-", which is Paper. When no
            // prefix fits, the loop ends and the next parent is tried.
            foreach (var (sprite, ground) in Grounds)
                if (name.StartsWith(sprite, StringComparison.Ordinal)) return ground;
        }
        // Reached when no ancestor has a known picture. Auto is never returned, as no entry of
        // Grounds holds it.
        return Ground.Scenery;
    }
}
