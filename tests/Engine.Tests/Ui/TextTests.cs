/*
 * Checks how text is broken, tagged, cut, measured and painted, and how neighbours in a row follow
 * a changed size. The cases for breaking, tags and dots run a TextLayout by itself through LayOut
 * and read its letters back with Shown. The others put a Text on the canvas of UiTest and read its
 * sizes, paint it, or let a typewriter run over frames. For painting, a Painted stands on the same
 * object and keeps the vertices that UiPainter hands to effects, so its array holds something only
 * after Paint.
 */
namespace Tests;

using System.Numerics;
using Engine;

public class TextTests : UiTest
{
    private static TextLayout LayOut(string text, float width, int mostLines = 0)
    {
        var layout = new TextLayout();
        layout.Run(text, new TextSpec { Font = Font.Default, Size = 10, LineHeight = 1.25f, Bold = true, HasTags = true, Wraps = true,
            MostLines = mostLines }, width * 10);
        return layout;
    }

    /// <summary>
    /// Letters hold code points, so one beyond 16 bits becomes a pair of chars here; a letter of 0
    /// adds nothing to the string.
    /// </summary>
    private static string Shown(Span<TextLetter> letters) =>
        string.Concat(letters.ToArray().Select(l => l.Character == 0 ? "" : char.ConvertFromUtf32(l.Character)));

    /// <summary>
    /// The bars show where lines end. A comma may not begin a line, so 三 goes down with it, and an
    /// opening bracket may not end one. A space stays at the end of the line it follows, even past
    /// the width, while a no-break space keeps ab and cd together. Tags take no room.
    /// </summary>
    [Theory]
    [InlineData("一二三四五", 3, "一二三|四五")]
    [InlineData("一二三，四五", 3, "一二|三，四|五")]
    [InlineData("一二（三）四", 3, "一二|（三）|四")]
    [InlineData("一二三 四", 3, "一二三 |四")]
    [InlineData("hello world 你", 3.3, "hello |world |你")]
    [InlineData("一二 ab\u00A0cd", 4, "一二 |ab\u00A0cd")]
    [InlineData("一二\n三四五六", 3, "一二\n|三四五|六")]
    [InlineData("一<color=red>二三四</color>五", 3, "一二三|四五")]
    [InlineData("", 3, "")]
    public void Breaks_lines_where_readers_expect(string text, float width, string lines)
    {
        var layout = LayOut(text, width);
        Assert.Equal(lines, string.Join('|', layout.Lines.ToArray().Select(l => Shown(layout.Letters.Slice(l.First, l.Count)))));
        // The fourth letter of "一二三 " stands beyond 30, so the line passes only because a hanging
        // space is left out of its width. The 0.5 allows for rounding.
        Assert.All(layout.Lines.ToArray(), l => Assert.True(l.Width <= width * 10 + 0.5f));
    }

    /// <summary>
    /// Names of tags ignore case, and values may stand in either kind of quotes or in none. An
    /// inner colour gives way to the outer one when it closes. Tags may cross: &lt;/color&gt; ends
    /// the colour while the size is still open, and &lt;/size&gt; is then hidden too. What cannot
    /// be read as a tag, or closes nothing, stays as plain letters.
    /// </summary>
    [Theory]
    [InlineData("<Color=\"#ff0000\">a</COLOR>b", "ab", "FF0000FF -")]
    [InlineData("<color=#00FF0080>a</color>", "a", "00FF0080")]
    [InlineData("<color=red>a<color='lime'>b</color>c</color>d", "abcd", "FF0000FF 00FF00FF FF0000FF -")]
    [InlineData("<color=red>a<size=20>b</color>c</size>", "abc", "FF0000FF FF0000FF -")]
    [InlineData("<color=red>a\nb</color>", "a\nb", "FF0000FF FF0000FF FF0000FF")]
    [InlineData("<color=#>a</color>", "<color=#>a</color>", null)]
    [InlineData("1<2, 3>2 </color> <i>", "1<2, 3>2 </color> <i>", null)]
    [InlineData("<<b>a</b>", "<a", null)]
    [InlineData("<color=red", "<color=red", null)]
    public void Reads_good_tags_and_shows_broken_ones(string text, string shown, string? colours)
    {
        var letters = LayOut(text, 1000).Letters;
        Assert.Equal(shown, Shown(letters));
        // Packed holds red in its lowest byte, so the bytes are turned round to read as RRGGBBAA.
        // A letter without a colour of its own gives a dash, and a line break carries the colour
        // around it.
        if (colours is not null)
            Assert.Equal(colours, string.Join(' ',
                letters.ToArray().Select(l => l.Color is { } c ? $"{System.Buffers.Binary.BinaryPrimitives.ReverseEndianness(c.Packed):X8}" : "-")));
    }

    /// <summary>
    /// The dots need room themselves: with three places and seven letters, two letters and the dots
    /// remain. Text that just fits keeps its last letter, and with two lines only the second is
    /// cut.
    /// </summary>
    [Fact]
    public void Cuts_with_dots_what_does_not_fit()
    {
        Assert.Equal("一二…", Shown(LayOut("一二三四五六七", 3, mostLines: 1).Letters));
        Assert.Equal("一二三", Shown(LayOut("一二三", 3, mostLines: 1).Letters));
        Assert.Equal("一二三四五…", Shown(LayOut("一二三四五六七", 3, mostLines: 2).Letters));
    }

    private sealed class Painted : Component, IMeshEffect
    {
        public UiVertex[] seen = [];
        /// <summary>
        /// Copies the vertices into an array of its own, so the test can read them once painting is
        /// over.
        /// </summary>
        void IMeshEffect.Change(UiMesh mesh) => seen = [.. mesh.Vertices];
    }

    /// <summary>
    /// Paper makes a bright lime darker and a dark ground makes a deep green lighter, while a
    /// colour that already reads well, such as #123456, is left alone. Transparency is kept: 80
    /// goes in and 80 comes out.
    /// </summary>
    [Theory]
    [InlineData("lime", Ground.Paper, "00680F")]
    [InlineData("#00680F", Ground.Dark, "B9EBAE")]
    [InlineData("#FF000080", Ground.Scenery, "FFB8A480")]
    [InlineData("#123456", Ground.Paper, "123456")]
    public void A_tag_is_drawn_in_the_tone_that_reads_on_its_ground(string tag, Ground ground, string drawn)
    {
        var o = Box(canvas, 0, 0, 400, 100);
        var (text, effect) = (o.Add<Text>(), o.Add<Painted>());
        text.Ground = ground;
        text.Value = $"<color={tag}>天</color>";
        UiPainter.Paint(camera, new UiDrawList());
        // The text has one character, so the first vertex carries the colour of the tag.
        Assert.Equal(Color.Parse(drawn).Packed, effect.seen[0].Color);
    }

    /// <summary>
    /// The five characters are 天, the space, a, the line break and 地. The space and the break get
    /// corners although they have no shape; the tags get none.
    /// </summary>
    [Fact]
    public void Effects_get_six_corners_for_each_character_and_nothing_else()
    {
        var o = Box(canvas, 0, 0, 400, 100);
        var text = o.Add<Text>();
        var effect = o.Add<Painted>();
        text.OutlineWidth = 3;
        text.Value = "天 <b>a</b>\n地";
        var list = new UiDrawList();
        UiPainter.Paint(camera, list);

        var v = effect.seen;
        // The effect sees 30 vertices and no outline, though the outline is set; the outline is
        // found only in the finished list.
        Assert.Equal(5 * 6, v.Length);
        var (upperLeft, lowerRight) = (v[0].Position, v[2].Position);
        Assert.True(upperLeft.X < lowerRight.X && upperLeft.Y > lowerRight.Y);
        // Two triangles share the diagonal from upper left to lower right. An effect that reads
        // corners by their index relies on this order, and Y grows upwards.
        Vector2[] order = [upperLeft, new(lowerRight.X, upperLeft.Y), lowerRight, lowerRight, new(upperLeft.X, lowerRight.Y), upperLeft];
        Assert.Equal(order, v[..6].Select(c => c.Position));
        Assert.True(v[7].Position.X > v[6].Position.X, "a space is as wide as it is, so that lines can be drawn under it");
        // Six vertices a character put the fifth one, 地, at 24.
        Assert.True(v[24].Position.Y < v[0].Position.Y, "the second line stands below the first");
        // The outline is drawn under the three letters that have a shape.
        Assert.Equal((5 + 3) * 6, list.Vertices.Length);
    }

    [Fact]
    public void Sizes_follow_the_text_at_once()
    {
        var row = Template("""<Row size="1000 60" pivot="0 1" at="0 0" justify="Start"><Text name="a" text="一" size="? *"/><Text name="b" text="二" size="? *"/></Row>""");
        var (a, b) = (row.Find("a")!, row.Find("b")!);
        Assert.Equal(30, a.Rect!.Width, 0.01);
        // No frame passes between the change and the next lines, so asking for the width must
        // itself bring the layout up to date.
        a.Get<Text>()!.Value = "一二三";
        Assert.Equal(90, a.Rect.Width, 0.01);
        // Compares left edges, each being the position plus the left side of the rectangle, so the
        // result does not hang on the pivots.
        Assert.Equal(90, b.LocalPosition.X + b.Rect!.Min.X - (a.LocalPosition.X + a.Rect.Min.X), 0.01);
        // Three letters of 30 do not fit in 60, so they take two lines of 37.5 each.
        Assert.Equal(30 * 1.25f * 2, a.Get<Text>()!.Measure(60).Y, 0.01);
    }

    /// <summary>
    /// The file is an empty object: the font gets its name from the path, and its text is as wide
    /// as it was before the font was set.
    /// </summary>
    [Fact]
    public void A_font_of_the_resources_without_shapes_of_its_own_is_the_interface_font()
    {
        var font = Resources.LoadFrom(new OneFile("Fonts/Story.json", "{}"), "Fonts/Story", typeof(Font)) as Font;
        var text = Box(canvas, 0, 0, 400, 100).Add<Text>();
        text.Value = "一二 ab";
        float width = text.PreferredWidth;
        text.Font = font;
        Assert.Equal(("Story", width), (font!.Name, text.PreferredWidth));
    }

    /// <summary>
    /// Two cuts mean that a bold face of the same family was found; one means that both weights
    /// share a face, since a foreign bold would not match. Both names lead to the same file, so
    /// only the names can decide. At least one font must be installed, or First throws.
    /// </summary>
    [Theory]
    [InlineData("LXGWWenKai-Regular", "LXGWWenKai-Medium", 2)]
    [InlineData("LXGWWenKai-Regular", "NotoSansCJK-Bold", 1)]
    [InlineData("NotoSansCJK-Regular", "LXGWWenKai-Medium", 1)]
    [InlineData("simkai", "NotoSansCJK-Bold", 1)]
    [InlineData("msyh", "msyhbd", 2)]
    public void Bold_text_is_written_by_the_same_hand(string one, string other, int cuts)
    {
        var file = FontFiles.Installed().Values.First();
        var (regular, bold) = FontFiles.Find(new() { [one] = file, [other] = file });
        Assert.Equal(cuts, new[] { regular, bold }.Distinct().Count());
    }

    [Fact]
    public void Typewriter_plays_on_real_time_and_tells_only_its_own_end()
    {
        var o = Box(canvas, 0, 0, 400, 100);
        o.Add<Text>().Value = "<color=red>一二三</color>四五六七八九十";
        var writer = o.Add<TypewriterText>();
        int ends = 0;
        writer.OnDone.Add(() => ends++);
        // Game time stands still, so the letters that appear in the next quarter second come from
        // real time.
        Clock.TimeScale = 0;
        Run(0.25f);
        Assert.True(writer.isActive);
        Assert.InRange(o.Get<Text>()!.ShownCharacters, 4, 6);
        // Finish stops the writer without telling OnDone. Only the second run, which reaches the
        // last letter by itself, raises the count to 1.
        writer.Finish();
        Assert.Equal((false, 0), (writer.isActive, ends));
        writer.ResetToBeginning();
        Run(1);
        Assert.Equal((false, 1), (writer.isActive, ends));
    }

    [Fact]
    public void A_row_makes_room_for_another_picture()
    {
        var row = Template("""<Row size="1000 60" pivot="0 1" at="0 0" justify="Start"><RawImage name="a" size="? ?"/><Node name="b" size="50 50"/></Row>""");
        var picture = row.Find("a")!.Get<RawImage>()!;
        // The second, wider picture replaces the first in the same element, so b has to move again
        // and not only at the first layout.
        foreach (int width in new[] { 100, 300 })
        {
            picture.Show(new RenderTexture(width, 40));
            Assert.Equal(width, row.Find("b")!.LocalPosition.X - row.Find("b")!.Rect!.Width / 2, 1);
        }
    }
}
