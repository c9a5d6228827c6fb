namespace Engine;

using System.Drawing;
using System.Numerics;

/// <summary>
/// Drawing by plain calls, for developers' tools and for what covers the whole screen. Handlers run once a frame, after everything
/// else; what they draw lies above the interface. Rectangles count from the upper left corner of the screen, y downwards,
/// and go through <see cref="Matrix"/>.
/// <code>
/// Sketches.Drawing += () => box = Sketches.Window(1, box, "Tools", _ =>
/// {
///     Sketches.Label("Frames: 60");
///     if (Sketches.Button("Reset")) Reset();
/// });
/// </code>
/// </summary>
public static partial class Sketches
{
    private const float TextSize = 14;
    private static readonly Color Ink = Engine.Color.Parse("on-dark");

    private static UiDrawList? drawList;
    private static Matrix3x2? matrix;

    /// <summary>Called once a frame while somebody listens.</summary>
    public static event Action? Drawing;

    /// <summary>To be drawn last, over everything else, in pixels of the screen.</summary>
    public static UiDrawList DrawList => drawList ??= new();

    /// <summary>From the units of the calls to pixels. Plain again for each handler.</summary>
    public static Matrix3x2 Matrix { get => matrix ?? Matrix3x2.Identity; set => matrix = value; }

    /// <summary>Multiplied into everything that is drawn. White again for each handler.</summary>
    public static Color Tint { get; set; } = Engine.Color.White;

    /// <summary>The pointer in the units of the calls.</summary>
    public static Vector2 Pointer =>
        Matrix3x2.Invert(Matrix, out var back) ? Vector2.Transform(new(Input.Pointer.X, Screen.Height - Input.Pointer.Y), back) : default;

    internal static void Collect()
    {
        drawList?.Clear();
        if (Drawing is null) return;
        BeginWindows();
        foreach (var handler in Delegate.EnumerateInvocationList(Drawing))
        {
            matrix = null;
            Tint = Engine.Color.White;
            try { handler(); }
            catch (Exception e) { Log.Exception(e, handler.Target); }
        }
        GlyphPages.Finish();
    }

    /// <summary>A texture stretched over a rectangle; null gives a plain one in the colour of <see cref="Tint"/>.</summary>
    public static void DrawTexture(RectangleF box, Texture? texture) => Fill(box, texture, Engine.Color.White);

    /// <summary>One or more lines from the upper left corner of the rectangle.</summary>
    public static void Label(RectangleF box, string text, float fontSize = TextSize, Color? color = null) =>
        Write(box, text, fontSize, color ?? Ink, isCentred: false);

    private static void Fill(RectangleF box, Texture? texture, Color color) =>
        Quad(new(box.Left, box.Top), new(box.Right, box.Bottom), Vector2.Zero, Vector2.One, texture, color);

    private static void Quad(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, Texture? texture, Color color)
    {
        var corners = DrawList.Add(6, texture, null, null, 0, 0);
        uint packed = (color * Tint).Packed;
        corners[0] = corners[5] = At(min, uvMin);
        corners[1] = At(new(max.X, min.Y), new(uvMax.X, uvMin.Y));
        corners[2] = corners[3] = At(max, uvMax);
        corners[4] = At(new(min.X, max.Y), new(uvMin.X, uvMax.Y));

        UiDrawVertex At(Vector2 p, Vector2 uv)
        {
            var seen = Vector2.Transform(p, Matrix);
            return new() { Position = new(seen.X, Screen.Height - seen.Y, 0), Uv = uv, Color = packed };
        }
    }

    private static void Write(RectangleF box, string text, float fontSize, Color color, bool isCentred)
    {
        var layout = TextLayout.Shared;
        layout.Run(text, new TextSpec { Font = Font.Default, Size = fontSize, LineHeight = TextStyle.LineHeight, Bold = true, HasTags = true },
            float.PositiveInfinity);
        float scale = MathF.Max(0.01f, Matrix.M22);
        int size = GlyphPages.SizeOf(fontSize * scale);
        float unit = fontSize / size;
        var page = GlyphPages.Newest;
        foreach (ref var line in layout.Lines)
        {
            var start = new Vector2(box.X, box.Y + line.Baseline);
            if (isCentred) start += new Vector2(box.Width - line.Width, box.Height - layout.Size.Y) / 2;
            foreach (ref var letter in layout.Letters.Slice(line.First, line.Count))
            {
                if (letter.Character is 0 or '\n' or '\r') continue;
                if (!page.Find(letter.Face, letter.Shape, size, 0, out var glyph))
                {
                    page = GlyphPages.Begin();
                    if (!page.Find(letter.Face, letter.Shape, size, 0, out glyph)) continue;
                }
                if (glyph.Width == 0) continue;
                var min = start + new Vector2(letter.X + glyph.Left * unit, glyph.Top * unit);
                Quad(min, min + new Vector2(glyph.Width, glyph.Height) * unit, glyph.UvMin, glyph.UvMax, page.Texture, letter.Color ?? color);
            }
        }
    }

    internal static void Reset()
    {
        drawList = null;
        Drawing = null;
        windows = null;
    }
}
