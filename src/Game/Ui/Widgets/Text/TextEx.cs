using System.Numerics;
using System.Text;
using Engine;

/// <summary>
/// Lets the text beside it understand [FF0000]coloured[-] and [u]underlined[/u] runs, as goals in the configuration tables have them.
/// The text gets the plain characters; whenever its triangles are made, this colours them and puts lines under them.
/// </summary>
[UiElement]
public partial class TextEx : Component, IMeshEffect
{
    /// <summary>What a template writes.</summary>
    public string Text = "";

    /// <summary>Moves the line, and makes each piece of it reach beyond its letter, in shares of the font size.</summary>
    public float uOffsetY, uScaleFactor;

    [State] private string content = "";
    [State] private float nowLineHeight;
    [State] private readonly List<UiVertex> made = [];
    [State] private readonly Stack<Color> colors = [];
    private Text? text;

    public Text mText => text ??= this.Get<Text>()!;

    private uint Tone => mText.ToneOf(colors.Peek()).Packed;

    public string mContent
    {
        get => content;
        set
        {
            if (value is null || value == content) return;
            content = Text = value;
            mText.Value = ParseChar(content);
            // Other marks on the same letters look different too.
            mText.Redraw();
        }
    }

    protected override void OnCreated()
    {
        mText.HasTags = false;
        if (Text.Length > 0) mContent = Text;
    }

    /// <summary>The text without what stands in brackets.</summary>
    public static string ParseChar(string orignStr)
    {
        var plain = new StringBuilder(orignStr.Length);
        var walk = new Walk();
        for (int i = 0; i < orignStr.Length; i++)
            if (walk.IsShown(orignStr, i)) plain.Append(orignStr[i]);
        return plain.ToString();
    }

    /// <summary>Tells, character by character, what is seen.</summary>
    private struct Walk()
    {
        private bool isShowing = true, isInGroup;

        internal bool IsShown(string text, int i)
        {
            char c = text[i];
            if (c == '[')
            {
                isShowing = false;
                isInGroup = true;
                return false;
            }
            if (c != ']' || !isInGroup) return isShowing;
            isInGroup = false;
            isShowing |= i + 1 < text.Length && text[i + 1] is not (']' or '[');
            return false;
        }
    }

    public void Change(UiMesh mesh)
    {
        if (mesh.Vertices.Count == 0 || content.Length == 0) return;
        nowLineHeight = float.MaxValue;
        made.Clear();
        colors.Clear();
        colors.Push(mText.Color);
        var line = GetGlyph('_');
        bool isUnderlined = false;
        int quad = 0;
        var walk = new Walk();
        for (int i = 0; i < content.Length; i++)
        {
            int behind = i;
            ParseSymbol(content, ref behind, ref isUnderlined, colors);
            if (!walk.IsShown(content, i)) continue;
            int first = 6 * quad++;
            if (first + 6 > mesh.Vertices.Count)
            {
                Log.Warning("vert count error");
                break;
            }
            if (isUnderlined && line is not null) Underline(mesh.Vertices, first, line);
            for (int corner = first; corner < first + 6; corner++) made.Add(mesh.Vertices[corner] with { Color = Tone });
        }
        mesh.Vertices.Clear();
        mesh.Vertices.AddRange(made);
    }

    /// <summary>A stretched underscore below a letter. All pieces of one line of text lie at the height of its first one.</summary>
    private void Underline(List<UiVertex> letters, int first, GlyphInfo glyph)
    {
        float size = mText.FontSize, bottom = letters[first + 4].Position.Y;
        if (MathF.Abs(nowLineHeight - bottom) > size) nowLineHeight = bottom;
        float left = letters[first].Position.X - uScaleFactor * size, right = letters[first + 1].Position.X + uScaleFactor * size;
        float y = nowLineHeight + uOffsetY * size;
        var upperLeft = Corner(left, y + glyph.v1.Y, glyph.u0);
        var lowerRight = Corner(right, y + glyph.v0.Y, glyph.u2);
        made.AddRange([upperLeft, Corner(right, y + glyph.v1.Y, glyph.u1), lowerRight, lowerRight, Corner(left, y + glyph.v0.Y, glyph.u3), upperLeft]);

        UiVertex Corner(float x, float y, Vector2 uv) => new() { Position = new(x, y), Uv = uv, Color = Tone };
    }

    private GlyphInfo? GetGlyph(char ch) => mText.FindLetter(ch) is not { } letter ? null : new GlyphInfo
    {
        v0 = letter.Min,
        v1 = letter.Max,
        advance = letter.Advance,
        u0 = letter.UvMin,
        u1 = new(letter.UvMax.X, letter.UvMin.Y),
        u2 = letter.UvMax,
        u3 = new(letter.UvMin.X, letter.UvMax.Y),
    };
}
