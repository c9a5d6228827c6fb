/*
 * Checks what UiPainter puts into a draw list for small scenes: batching, order, clipping, fading,
 * sliced images, failures and memory. Picture places a textured square, and Paint fills the shared
 * list and sums up its batches as text such as "a5 b5". Further assertions read the batches and
 * vertices left in that list by the latest paint.
 */
namespace Tests;

using Engine;

public class PainterTests : UiTest
{
    private readonly UiDrawList list = new();
    /// <summary>
    /// Two textures that differ by name, so that pictures of A and B cannot share a batch and can
    /// be told apart in the summary.
    /// </summary>
    private static readonly Texture A = Texture.FromPixels(1, 1, new byte[4], "a"), B = Texture.FromPixels(1, 1, new byte[4], "b");

    private static SceneObject Picture(SceneObject parent, float x, float y, Texture texture, float size = 100)
    {
        var o = Box(parent, x, y, size, size);
        o.Add<RawImage>().Show(texture);
        return o;
    }

    /// <summary>Texture names with the number of rectangles in each batch.</summary>
    private string Paint()
    {
        UiPainter.Paint(camera, list);
        // A rectangle takes six vertices, two triangles of three, so the count divided by 6 gives
        // rectangles.
        return string.Join(' ', list.Batches.ToArray().Select(b => $"{b.Texture.Name}{b.Count / 6}"));
    }

    [Fact]
    public void Lookalikes_share_a_batch_unless_something_lies_between()
    {
        // In tree order A and B alternate, but no B touches the A of another row, so the five A
        // can be drawn together before the five B.
        for (int i = 0; i < 5; i++) Picture(Picture(canvas, 0, i * 110, A), 10, 10, B, 20);
        Assert.Equal("a5 b5", Paint());
        // This A covers 15 to 35 and so overlaps the first B, at 10 to 30. Joining the earlier A
        // batch would put it underneath, so it needs a batch of its own.
        Picture(canvas, 15, 15, A, 20);
        Assert.Equal("a5 b5 a1", Paint());
    }

    [Fact]
    public void Orders_clips_and_fades_as_the_tree_says()
    {
        var group = Box(canvas, 0, 0, 1080, 1920);
        group.Add<CanvasGroup>().alpha = 0.5f;
        var window = Box(group, 0, 0, 300, 300);
        window.Add<Mask>();
        // The first picture lies inside the window, the second crosses its edge at 300, and the
        // third is outside. The one at 2000 is off the screen. The last two are left out.
        Picture(window, 100, 100, A);
        Picture(window, 250, 100, A);
        Picture(window, 600, 100, A);
        Picture(group, 2000, 0, A);
        var over = Picture(group, 0, 0, B);
        var sorted = over.Add<Canvas>();
        sorted.overridesSorting = true;
        sorted.sortingOrder = -1;

        Assert.Equal("b1 a1 a1", Paint());
        var batches = list.Batches;
        Assert.Equal([-1, 0, 0], batches.ToArray().Select(b => b.SortingOrder));
        // A picture wholly inside the mask needs no clip, so clipping splits off just the one that
        // crosses the edge.
        Assert.Null(batches[1].Clip);
        // Clips count from the bottom of the screen: 1920 - 300 = 1620.
        Assert.Equal(new UiClip(0, 1620, 300, 300), batches[2].Clip);
        // Half of 255 is 127.5, so either neighbour will do. The nested canvas with its own order
        // fades with the group too.
        Assert.All(list.Vertices.ToArray(), v => Assert.InRange(v.Color >> 24, 127u, 128u));

        group.Get<CanvasGroup>()!.alpha = 0;
        Assert.Equal("", Paint());
    }

    /// <summary>A frame around a picture ends in the middle of a pixel in every second window: the picture must end with it.</summary>
    [Theory]
    [InlineData(10.5f, 10, 1609)]
    [InlineData(11.5f, 11, 1608)]
    public void A_mask_ends_where_a_picture_in_its_place_would(float at, int left, int bottom)
    {
        var window = Box(canvas, at, at, 300, 300);
        window.Add<Mask>();
        Picture(window, -50, -50, A, 400);
        Paint();
        // For 10.5 the bottom is 1920 - 10.5 - 300 = 1609.5. Halves go down in both cases;
        // rounding to even would turn 11.5 into 12 and leave a seam.
        Assert.Equal(new UiClip(left, bottom, 300, 300), Assert.Single(list.Batches.ToArray()).Clip);
    }

    /// <summary>Drawn much smaller, a picture comes from its smallest copies, in which its edges lie across its middle.</summary>
    [Fact]
    public void A_panel_hardly_higher_than_its_corners_shows_no_part_much_smaller()
    {
        // Corners of 24 leave a middle only 50 - 48 = 2 high for 72 rows of the texture, which
        // would shrink them 36 times. The check allows 8 texture rows for one unit of height, so
        // 16 for this part.
        var texture = Texture.FromPixels(120, 120, new byte[120 * 120 * 4], "panel");
        Box(canvas, 0, 0, 400, 50).Add<Image>().Sprite = new() { Name = "panel", Texture = texture, Area = (0, 0, 120, 120), Slice = new(24, 24, 24, 24) };
        Assert.Equal("panel9", Paint());
        var vertices = list.Vertices.ToArray();
        float pixel = Height(vertices, v => v.Position.Y) / 50;
        Assert.All(vertices.Chunk(6), part => Assert.InRange(Height(part, v => v.Uv.Y) * 120, 0, Height(part, v => v.Position.Y) / pixel * 8));

        static float Height(UiDrawVertex[] part, Func<UiDrawVertex, float> of) => part.Max(of) - part.Min(of);
    }

    private sealed class Broken : Component, IMeshEffect
    {
        void IMeshEffect.Change(UiMesh mesh) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void An_element_that_fails_costs_a_line_in_the_log_and_nobody_else_his_place()
    {
        Picture(canvas, 0, 0, A).Add<Broken>();
        Picture(canvas, 0, 200, B);
        // Whether the failing picture itself is drawn is left open. What counts is that the one
        // after it appears and that one problem is reported.
        Assert.Contains("b1", Paint());
        Assert.Contains("broken", Assert.Single(problems));
    }

    [Fact]
    public void A_frame_that_changes_nothing_takes_no_memory()
    {
        var list = Box(canvas, 0, 0, 1000, 1000);
        var content = Box(list, 0, 0, 1000, 3000);
        list.Add<ScrollView>();
        for (int i = 0; i < 40; i++)
        {
            var row = Picture(content, 0, i * 50, A);
            row.Add<Button>();
            Box(row, 0, 0, 200, 40).Add<Text>().Value = "第" + i + "行";
        }
        Run(0.2f);
        // The first rounds may allocate, for layout, text and growing buffers, so they run before
        // the counting starts.
        for (int i = 0; i < 3; i++) Paint();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
        {
            World.Tick(1 / 60f);
            // Calls the painter directly, since the Paint helper builds arrays and strings that
            // would be counted. The field needs "this" because a local of the same name hides it.
            UiPainter.Paint(camera, this.list);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_picture_that_is_made_anew_every_frame_takes_no_memory()
    {
        var picture = Picture(canvas, 0, 0, A).Get<RawImage>()!;
        for (int i = 0; i < 3; i++) Paint();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
        {
            // Forces the picture to be built again in each round, where the test above measures a
            // scene left alone.
            picture.Redraw();
            UiPainter.Paint(camera, list);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
