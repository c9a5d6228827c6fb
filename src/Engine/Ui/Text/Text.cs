namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

public enum TextAlign { Start, Center, End }

/// <summary>
/// Chinese text with tags for colour, size and weight. Its look comes from <see cref="Style"/> and from what it stands on;
/// everything can be set apart. The mesh holds six vertices for each character that is shown, spaces and line breaks included:
/// upper left, upper right, lower right, lower right, lower left, upper left. Shadow and outline are not in it.
/// </summary>
public class Text : Graphic, IMeasured
{
    private string text = "", style = "";
    private float fontSize, spacing = float.NaN, lineHeight, outlineWidth = -1;
    private bool? bold;
    private bool wraps = true, hasTags = true, ellipsis;
    private TextAlign align = TextAlign.Center, alignY = TextAlign.Center;
    private Ground ground;
    private Color? outlineColor, shadowColor;
    private Vector2? shadowOffset;
    private Font? font;

    [State] private TextStyle? look;
    [State] private readonly UiMesh under = new();
    [State] private GlyphPage? page;
    [State] private float pixels = 1, zoom = 1, lastZoom = 1;
    [State] private int shown = int.MaxValue;
    [State] private bool isDull;
    /// <summary>The ground, found once for all who ask while the text is laid out.</summary>
    [State] private Ground? found;
    [State] private Vector2 freeSize = new(-1), boundSize;
    [State] private float boundWidth = -1;

    /// <summary>The text as written, tags included.</summary>
    public string Value
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value) return;
            text = value;
            Reshape();
        }
    }

    /// <summary>A named look of the interface style: size, spacing, colour, shadow and outline at once.</summary>
    public string Style { get => style; set { style = value; look = null; Reshape(); } }

    /// <summary>Where the style leaves colours open, this decides them.</summary>
    public Ground Ground { get => ground; set { ground = value; Redraw(); } }

    public float FontSize { get => fontSize > 0 ? fontSize : Look.Size; set { if (fontSize != value) { fontSize = value; Reshape(); } } }
    public bool IsBold { get => bold ?? true; set { if (bold != value) { bold = value; Reshape(); } } }
    /// <summary>Null is the interface's font.</summary>
    public Font? Font { get => font; set { if (!ReferenceEquals(font, value)) { font = value; Reshape(); } } }

    /// <summary>Added between two characters.</summary>
    public float Spacing { get => float.IsNaN(spacing) ? Look.Spacing : spacing; set { spacing = value; Reshape(); } }
    /// <summary>In shares of the font size.</summary>
    public float LineHeight { get => lineHeight > 0 ? lineHeight : TextStyle.LineHeight; set { lineHeight = value; Reshape(); } }

    /// <summary>Off: lines end only where the text says so.</summary>
    public bool Wraps { get => wraps; set { wraps = value; Reshape(); } }
    /// <summary>What doesn't fit the rectangle is cut off behind "…".</summary>
    public bool Ellipsis { get => ellipsis; set { ellipsis = value; Redraw(); } }
    /// <summary>Off: tags are shown as they are written.</summary>
    public bool HasTags { get => hasTags; set { hasTags = value; Reshape(); } }

    public TextAlign Align { get => align; set { if (align != value) { align = value; Redraw(); } } }
    public TextAlign AlignY { get => alignY; set { if (alignY != value) { alignY = value; Redraw(); } } }

    /// <summary>Right and up.</summary>
    public Vector2 ShadowOffset { get => shadowOffset ?? new(0, -TextStyle.ShadowDrop); set { shadowOffset = value; Redraw(); } }
    public Color ShadowColor { get => shadowColor ?? (GroundNow == Ground.Dark ? TextStyle.Shadow : Color.Clear); set { shadowColor = value; Redraw(); } }

    /// <summary>0 for none.</summary>
    public float OutlineWidth
    {
        get => outlineWidth >= 0 ? outlineWidth : GroundNow == Ground.Scenery ? TextStyle.OutlineWidth : 0;
        set { outlineWidth = value; Redraw(); }
    }

    public Color OutlineColor { get => outlineColor ?? TextStyle.Outline; set { outlineColor = value; Redraw(); } }

    /// <summary>As wide as its longest line when nothing limits it.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).X;
    /// <summary>As high as it needs to be at its present width.</summary>
    public float PreferredHeight => Measure(Host.Rect!.Size.X).Y;

    /// <summary>Only so many characters are drawn; the others keep their place.</summary>
    public int ShownCharacters { get => shown; set { if (shown != value) { shown = value; Redraw(); } } }

    /// <summary>How many characters the text shows, tags left out.</summary>
    public int CharacterCount => LayOut().Letters.Length;

    /// <summary>Shown as the label of a button that can't be pressed; its own colour stays.</summary>
    internal bool IsDull { get => isDull; set { if (isDull != value) { isDull = value; Redraw(); } } }

    public override Texture? Texture => page?.Texture;

    internal override UiMesh Under => under;

    private TextStyle Look => look ??= TextStyle.Find(style);

    private Ground GroundNow => found ?? (ground != Ground.Auto ? ground : Look.Ground != Ground.Auto ? Look.Ground : TextStyle.GroundBelow(Host));

    protected override Color DefaultColor => GroundNow == Ground.Paper ? Look.Ink : Look.Light;

    /// <summary>The text that is laid out. A derived class may put <c>&lt;quad size=…/&gt;</c> where pictures stand in it.</summary>
    protected virtual string ShownText => text;

    private TextSpec Spec => new()
    {
        Font = font ?? Font.Default,
        Size = FontSize,
        Spacing = Spacing,
        LineHeight = LineHeight,
        Bold = bold ?? true,
        HasTags = hasTags,
        Wraps = wraps,
        Runs = bold is null && lineHeight <= 0 && Look.Runs,
    };

    /// <summary>What it shows has another size or shape now.</summary>
    protected void Reshape()
    {
        freeSize.X = boundWidth = -1;
        Redraw();
        Host?.Rect?.ContentChanged();
    }

    int IMeasured.MeasurePriority => 2;

    public virtual Vector2 Measure(float width)
    {
        bool isFree = float.IsPositiveInfinity(width) || !wraps;
        if (isFree && freeSize.X >= 0) return freeSize;
        if (!isFree && boundWidth == width) return boundSize;
        var layout = TextLayout.Shared;
        layout.Run(ShownText, Spec, isFree ? float.PositiveInfinity : width);
        if (isFree) return freeSize = layout.Size;
        boundWidth = width;
        return boundSize = layout.Size;
    }

    /// <summary>Told for each frame how much it is enlarged. Letters are made anew for a scale that stays, not for each step of a tween.</summary>
    internal void SeenAt(float scale)
    {
        scale = MathF.Round(scale, 3);
        if (scale == lastZoom && scale is > 0.3f and < 3) zoom = scale;
        lastZoom = scale;
    }

    /// <summary>Called before drawing with the pixels that one design pixel takes, so that letters are made as large as they are seen.</summary>
    internal override void Prepare(float pixelsPerUnit)
    {
        pixelsPerUnit *= zoom;
        if (pixels == pixelsPerUnit && page is not { IsGone: true }) return;
        pixels = pixelsPerUnit;
        Redraw();
    }

    private TextLayout LayOut()
    {
        var spec = Spec;
        var size = Host.Rect!.Size;
        if (ellipsis) spec.MostLines = wraps ? Math.Max(1, (int)((size.Y + 1) / (spec.Size * spec.LineHeight))) : 1;
        TextLayout.Shared.Run(ShownText, spec, size.X);
        return TextLayout.Shared;
    }

    private Vector2 StartOf(in TextLine line, float textHeight)
    {
        var rect = Host.Rect!;
        var (min, size) = (rect.Min, rect.Size);
        return new(min.X + Share(align) * (size.X - line.Width), min.Y + size.Y - Share(alignY) * (size.Y - textHeight) - line.Baseline);

        static float Share(TextAlign a) => a switch { TextAlign.Start => 0, TextAlign.Center => 0.5f, _ => 1 };
    }

    protected override void Fill(UiMesh mesh)
    {
        under.Clear();
        if (ShownText.Length == 0) return;
        var layout = LayOut();
        found = GroundNow;
        // All letters come from one page. When it is full, the text starts again on a new one; when even that can't hold them, it stays empty.
        if (!TryFill(mesh, layout, GlyphPages.Newest) && !TryFill(mesh, layout, GlyphPages.Begin()))
        {
            mesh.Clear();
            under.Clear();
        }
        found = null;
    }

    /// <summary>The palette's tone for a colour on this text's ground. Over scenery it stays as it is: numbers in a fight are meant to be loud.</summary>
    public Color ToneOf(Color written) => GroundNow == Ground.Scenery ? written : TextTones.On(GroundNow, written);

    private bool TryFill(UiMesh mesh, TextLayout layout, GlyphPage from)
    {
        page = from;
        under.Clear();
        var letters = layout.Letters;
        CollectionsMarshal.SetCount(mesh.Vertices, letters.Length * 6);
        var face = CollectionsMarshal.AsSpan(mesh.Vertices);
        var own = isDull ? TextStyle.Dull : ToneOf(Color);
        int rim = (int)MathF.Round(OutlineWidth * pixels);
        if (OutlineWidth > 0) rim = Math.Clamp(rim, 1, 12);
        var drop = ShadowOffset;
        var (outline, shadow) = (OutlineColor, ShadowColor);
        bool hasShadow = shadow.A > 0 && drop != Vector2.Zero;
        if (rim > 0 || hasShadow) under.Vertices.EnsureCapacity(face.Length);

        foreach (ref var line in layout.Lines)
        {
            var start = StartOf(line, layout.Size.Y);
            for (int i = line.First; i < line.First + line.Count; i++)
            {
                ref var letter = ref letters[i];
                var quad = face.Slice(i * 6, 6);
                var color = letter.Color is { } c ? TextTones.On(GroundNow, c).WithAlpha(c.A * own.A) : own;
                var pen = new Vector2(Snap(start.X + letter.X), Snap(start.Y));
                int size = GlyphPages.SizeOf(letter.Size * pixels);
                Glyph glyph = default;
                if (letter.Character is not (0 or '\n' or '\r') && !from.Find(letter.Face, letter.Shape, size, 0, out glyph)) return false;
                if (glyph.Width == 0 || i >= shown)
                {
                    // Nothing to see, but a place: effects draw lines under it, and pictures stand in kept room.
                    var top = letter.IsRoom ? letter.Size * 0.85f : 0;
                    Put(quad, pen, pen + new Vector2(letter.Advance, top), Vector2.Zero, Vector2.Zero, color.Packed);
                    continue;
                }
                Place(quad, pen, size, letter.Size, glyph, color);
                if (rim > 0)
                {
                    if (!from.Find(letter.Face, letter.Shape, size, rim, out var thick)) return false;
                    Place(under.AddQuad(), pen, size, letter.Size, thick, outline.WithAlpha(outline.A * color.A));
                }
                if (hasShadow)
                    Place(under.AddQuad(), pen + drop, size, letter.Size, glyph, shadow.WithAlpha(shadow.A * color.A));
            }
        }
        return true;
    }

    // Letters stand on whole pixels, else they would be blurred.
    private float Snap(float v) => MathF.Round(v * pixels) / pixels;

    private void Place(Span<UiVertex> quad, Vector2 pen, int size, float wanted, in Glyph glyph, Color color)
    {
        float unit = size is GlyphPages.Smallest or GlyphPages.Largest ? wanted / size : 1 / pixels;
        var min = pen + new Vector2(glyph.Left, -glyph.Top - glyph.Height) * unit;
        Put(quad, min, min + new Vector2(glyph.Width, glyph.Height) * unit, glyph.UvMin, glyph.UvMax, color.Packed);
    }

    private static void Put(Span<UiVertex> quad, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color)
    {
        var upperLeft = new UiVertex { Position = new(min.X, max.Y), Uv = uvMin, Color = color };
        var lowerRight = new UiVertex { Position = new(max.X, min.Y), Uv = uvMax, Color = color };
        quad[0] = quad[5] = upperLeft;
        quad[1] = new UiVertex { Position = max, Uv = new(uvMax.X, uvMin.Y), Color = color };
        quad[2] = quad[3] = lowerRight;
        quad[4] = new UiVertex { Position = min, Uv = new(uvMin.X, uvMax.Y), Color = color };
    }

    /// <summary>
    /// A letter of the text's font at its size: its box from the pen on the baseline, its place in <see cref="Texture"/> and its width. Null
    /// when it has no shape.
    /// </summary>
    public (Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax, float Advance)? FindLetter(char character)
    {
        var face = (font ?? Font.Default).Face(IsBold);
        var letter = face.Find(character);
        int size = GlyphPages.SizeOf(FontSize * pixels);
        page ??= GlyphPages.Newest;
        if (letter.Shape == 0 || !page.Find(face, letter.Shape, size, 0, out var g) || g.Width == 0) return null;
        return (new Vector2(g.Left, -g.Top - g.Height) / pixels, new Vector2(g.Left + g.Width, -g.Top) / pixels, g.UvMin, g.UvMax, letter.Advance * FontSize);
    }

    /// <summary>Which character of the mesh one of the written text became, or -1 inside a tag.</summary>
    public int FindQuad(int index)
    {
        var letters = LayOut().Letters;
        for (int i = 0; i < letters.Length; i++)
            if (letters[i].Source == index) return i;
        return -1;
    }

    /// <summary>
    /// The place before a character of the written text, on its baseline, and how high its line is; behind the last one for the text's length.
    /// </summary>
    internal (Vector2 at, float height) PlaceOf(int index)
    {
        var layout = LayOut();
        var letters = layout.Letters;
        foreach (ref var line in layout.Lines)
        {
            var start = StartOf(line, layout.Size.Y);
            for (int i = line.First; i < line.First + line.Count; i++)
                if (letters[i].Source >= index) return (start + new Vector2(letters[i].X, 0), line.Height);
        }
        ref var last = ref layout.Lines[^1];
        var end = last.Count == 0 ? 0 : letters[last.First + last.Count - 1].X + letters[last.First + last.Count - 1].Advance;
        return (StartOf(last, layout.Size.Y) + new Vector2(end, 0), last.Height);
    }

    /// <summary>The character of the written text that begins nearest to a point of the element.</summary>
    internal int IndexAt(Vector2 point)
    {
        var layout = LayOut();
        var letters = layout.Letters;
        int best = 0;
        foreach (ref var line in layout.Lines)
        {
            var start = StartOf(line, layout.Size.Y);
            bool isLast = line.First + line.Count == letters.Length;
            if (!isLast && point.Y < start.Y - line.Height * 0.3f) continue;
            for (int i = line.First; i < line.First + line.Count; i++)
            {
                if (point.X < start.X + letters[i].X + letters[i].Advance / 2) return letters[i].Source;
                best = letters[i].Character == '\n' ? letters[i].Source : letters[i].Source + 1;
            }
            return best;
        }
        return best;
    }
}
