/*
 * Feeds taps, drags and wheel turns to the interface and checks who hears them. Ear logs pointer
 * callbacks, Seen places a component on a visible box, and List builds a scrolling list of such
 * rows. Boxes, Tap, Press and Move count y from the top, whereas UiInput.HitAt and
 * Input.FeedPointer count it from the bottom of a screen 1920 high, so 50 in one is 1870 in the
 * other.
 */
namespace Tests;

using System.Numerics;
using Engine;

public class PointerTests : UiTest
{
    /// <summary>Writes down what it hears.</summary>
    private sealed class Ear : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public readonly List<string> heard = [];
        public void OnPointerDown(PointerEvent e) => heard.Add("down");
        public void OnPointerUp(PointerEvent e) => heard.Add("up");
        public void OnPointerClick(PointerEvent e) => heard.Add("click");
    }

    /// <summary>
    /// The Image gives the element a surface the pointer can hit. Boxes without one, like the group
    /// further down, are passed over.
    /// </summary>
    private static T Seen<T>(SceneObject o) where T : Component, new()
    {
        o.Add<Image>();
        return o.Add<T>();
    }

    /// <summary>A list 400 × 300 at the upper left corner with ten rows of 100.</summary>
    private (ScrollView view, List<Ear> rows) List(SceneObject? parent = null)
    {
        var o = Box(parent ?? canvas, 0, 0, 400, 300, "list");
        var content = Box(o, 0, 0, 400, 1000, "content");
        var view = o.Add<ScrollView>();
        return (view, [.. Enumerable.Range(0, 10).Select(i => Seen<Ear>(Box(content, 0, i * 100, 400, 100)))]);
    }

    [Fact]
    public void Up_goes_to_the_pressed_element_and_a_click_needs_both_on_one()
    {
        var a = Seen<Ear>(Box(canvas, 0, 0, 100, 100));
        var b = Seen<Ear>(Box(canvas, 200, 0, 100, 100));
        Tap(50, 50);
        Assert.Equal(["down", "up", "click"], a.heard);
        a.heard.Clear();
        Press(50, 50);
        // The pointer is let go over b, but the press belongs to a: a hears the up, nobody gets a
        // click.
        Move(250, 50);
        Release();
        Assert.Equal(["down", "up"], a.heard);
        Assert.Empty(b.heard);
    }

    [Fact]
    public void Hits_follow_order_groups_and_masks()
    {
        var below = Seen<Ear>(Box(canvas, 0, 0, 300, 300, "below"));
        var group = Box(canvas, 0, 0, 300, 300, "group");
        var above = Seen<Ear>(Box(group, 0, 0, 300, 300, "above"));
        Assert.Same(above.Host, UiInput.HitAt(new(100, 1820)));
        group.Add<CanvasGroup>().blocksPointer = false;
        Assert.Same(below.Host, UiInput.HitAt(new(100, 1820)));
        group.Get<CanvasGroup>()!.blocksPointer = true;
        // The inset cuts 250 off the right and leaves a strip 50 wide. So x = 100 falls through to
        // the element below, while x = 20 still hits the one above.
        group.Add<Mask>().inset = new Edges(0, 250, 0, 0);
        Assert.Same(below.Host, UiInput.HitAt(new(100, 1820)));
        Assert.Same(above.Host, UiInput.HitAt(new(20, 1820)));

        // A canvas inside keeps what stands above it, but has its own place in the order.
        var inner = Box(below.Host, 0, 0, 300, 300, "inner");
        var canvasInside = inner.Add<Canvas>();
        inner.Add<Image>();
        canvasInside.overridesSorting = true;
        canvasInside.sortingOrder = 5;
        Assert.Same(inner, UiInput.HitAt(new(20, 1820)));
        // The sorted canvas is a child of this group, so it lets the pointer through as well, in
        // spite of its higher order.
        below.Host.Add<CanvasGroup>().blocksPointer = false;
        Assert.Same(above.Host, UiInput.HitAt(new(20, 1820)));
    }

    [Fact]
    public void A_drag_scrolls_and_clicks_nothing()
    {
        var (view, rows) = List();
        Tap(200, 150);
        Assert.Equal(["down", "up", "click"], rows[1].heard);
        Press(200, 250);
        Move(200, 50, frames: 20);
        // The pointer travels 200 upwards. The content may lag behind by up to 50, as the first
        // part of the way can go into recognising the drag.
        Assert.InRange(view.Content!.LocalPosition.Y, 150, 200);
        Release();
        // The pressed row still hears the up, so it can drop its pressed look, but the drag takes
        // the click away.
        Assert.DoesNotContain("click", rows[2].heard);
        Assert.Contains("up", rows[2].heard);
        float let = view.Content.LocalPosition.Y;
        Run(2);
        Assert.True(view.Content.LocalPosition.Y > let + 10, "it glides on");
        Assert.Equal(0, view.Velocity.Y);

        // So does the wheel: turned towards the player, it shows what stands below.
        view.Position = new(0, 1);
        Input.FeedWheel(new(0, -1));
        World.Tick(1 / 60f);
        // A position of 1 is the top, and one step of the wheel moves the content by 120.
        Assert.Equal(120, view.Content.LocalPosition.Y, 0.01);
    }

    [Fact]
    public void A_list_leaves_other_directions_to_the_one_around_it()
    {
        var o = Box(canvas, 0, 0, 400, 300, "pages");
        var pages = Box(o, 0, 0, 1200, 300, "content");
        var outer = o.Add<ScrollView>();
        outer.horizontal = true;
        outer.vertical = false;
        var (inner, _) = List(pages);
        Press(300, 150);
        // 200 sideways against 10 down: the inner list can't scroll that way, so the outer one
        // takes the drag.
        Move(100, 160, frames: 20);
        Release();
        Assert.True(outer.Content!.LocalPosition.X < -100);
        Assert.Equal(0, inner.Content!.LocalPosition.Y);
        // The pages have moved by more than 100, so the list's right edge, once at 400, is now
        // left of 300. Pressing at x = 100 still hits it.
        Press(100, 250);
        Move(110, 100, frames: 20);
        Assert.True(inner.Content.LocalPosition.Y > 100);
    }

    [Fact]
    public void A_position_beyond_the_ends_can_be_set_and_springs_back()
    {
        var (view, _) = List();
        var heard = new List<Vector2>();
        view.change.Add(heard.Add);
        Assert.Equal(1, view.Position.Y, 0.001);
        view.Position = new(0, 0.5f);
        // Halfway along the 700 of hidden content is 350.
        Assert.Equal(350, view.Content!.LocalPosition.Y, 0.01);
        view.Position = new(0, -0.2f);
        Assert.Equal(-0.2f, view.Position.Y, 0.001);
        Run(1.5f);
        Assert.Equal(0, view.Position.Y, 0.001);
        // Springing back is reported like other movement, and the last report must match the
        // resting place.
        Assert.Equal(view.Position, heard[^1]);
        view.overscroll = Overscroll.Clamped;
        // Clamped has no spring: 3 is brought back to 1 within a moment.
        view.Position = new(0, 3);
        Run(0.05f);
        Assert.Equal(1, view.Position.Y, 0.001);
    }

    [Fact]
    public void A_slider_that_only_shows_lets_drags_through()
    {
        var (view, rows) = List();
        var bar = Box(rows[2].Host, 0, 0, 400, 100);
        bar.Add<Image>();
        var slider = bar.Add<Slider>();
        var heard = new List<float>();
        slider.change.Add(heard.Add);
        slider.Value = 0.5f;
        slider.Value = 0.5f;
        slider.Value = 7;
        // Setting the same value again reports nothing, and 7 is cut to 1 before it is reported.
        Assert.Equal([0.5f, 1], heard);
        Press(200, 250);
        Move(200, 100);
        Release();
        // The press began on the slider, which isn't interactable yet, so the list behind it
        // scrolls and the value stays.
        Assert.True(view.Content!.LocalPosition.Y > 50);
        Assert.Equal(1, slider.Value);

        // Back at the top, the slider covers 200 to 300 again, so the press at 250 meets it. At x
        // = 100 of 400 it takes the value 0.25.
        view.Position = new(0, 1);
        slider.Interactable = true;
        Press(100, 250);
        Assert.Equal(0.25f, slider.Value, 0.001);
    }

    [Fact]
    public void Sketched_windows_can_be_pressed_and_dragged()
    {
        var box = new System.Drawing.RectangleF(100, 100, 200, 100);
        int pressed = 0;
        Sketches.Drawing += () =>
        {
            Sketches.Matrix = Matrix3x2.CreateScale(2);
            // The window's new place comes back as the result and must be kept for the next
            // drawing, or dragging would have no effect.
            box = Sketches.Window(1, box, "窗", _ =>
            {
                Sketches.DragHandle(new(0, 0, 200, 20));
                Sketches.Label("字");
                Sketches.FlexibleSpace();
                if (Sketches.Button("关闭")) pressed++;
            });
        };
        // The window has to be drawn before the tap, so that there is something to hit.
        Run(0.05f);
        // At scale 2 the screen point (400, 370) is (200, 185) in the sketch, near the window's
        // lower edge at 200, where the flexible space pushes the button.
        Tap(400, 370);
        Assert.Equal(1, pressed);
        Press(400, 210);
        Move(500, 310);
        Release();
        // The press at 210 is 105 in the sketch, inside the handle's 20 below the window's top.
        // Moving 100 on the screen is 50 there: 100 + 50 = 150.
        Assert.Equal((150f, 150f), (box.X, box.Y));
        Assert.NotEqual(0, Sketches.DrawList.Batches.Length);
        Assert.Empty(problems);
    }

    /// <summary>Touchpads click for less than a frame, and the pointer is elsewhere by then.</summary>
    [Fact]
    public void Each_click_counts_however_short_and_where_it_was_made()
    {
        var ears = Enumerable.Range(0, 2).Select(i => Seen<Ear>(Box(canvas, i * 200, 0, 100, 100))).ToList();
        foreach (int x in (int[])[50, 250, 50])
        {
            // The three clicks are fed without a tick between them, and the pointer ends at (900,
            // 900). Judging by the latest position or state would lose them.
            Input.FeedPointer(new(x, 1870), true);
            Input.FeedPointer(new(x, 1870), false);
            Input.FeedPointer(new(900, 900), false);
        }
        Run(0.2f);
        Assert.Equal((2, 1), (ears[0].heard.Count("click".Equals), ears[1].heard.Count("click".Equals)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_ends_when_the_interface_or_the_window_stops_listening(bool isWindow)
    {
        var button = Seen<Ear>(Box(canvas, 0, 0, 100, 100));
        Press(50, 50);
        if (isWindow) Input.FeedFocusLost();
        else UiInput.IsEnabled = false;
        World.Tick(1 / 60f);
        Assert.Equal(["down", "up"], button.heard);
        UiInput.IsEnabled = true;
        Input.FeedPointer(new(60, 1870));
        World.Tick(1 / 60f);
        // Losing the window's focus also lets go of the button, whereas switching off the
        // interface leaves it held down. Neither may start a new press when the pointer moves
        // again.
        Assert.NotEqual(isWindow, Input.IsPointerHeld);
        if (!isWindow) Release();
        Assert.Equal(["down", "up"], button.heard);
        Tap(50, 50);
        // Down and up from the broken press, then down, up and click from the tap: 2 + 3 = 5.
        Assert.Equal(5, button.heard.Count);
    }

    public class Answer : Component
    {
        public int calls;
        /// <summary>
        /// Runs as the bound operation of a click and hangs a new action on that same click while
        /// it is being handled.
        /// </summary>
        private void Next() => this.Get<Button>()!.click.Set(() => calls++);
    }

    [Fact]
    public void What_a_bound_operation_adds_is_called_the_next_time()
    {
        ComponentTypes.Register(typeof(Answer).Assembly);
        // The button gets its fields and components from XML, with the nested class written by its
        // full name with dots.
        var button = Template("""<Button size="100 100" pivot="0 1" at="0 0" click="Next"><with.Image/><with.Tests.PointerTests.Answer/></Button>""")
            .Get<Answer>()!;
        Tap(50, 50);
        Assert.Equal(0, button.calls);
        Tap(50, 50);
        Assert.Equal(1, button.calls);
    }

    [Fact]
    public void The_second_half_of_a_double_click_doesnt_reach_what_the_first_brought_up()
    {
        var below = Seen<Ear>(Box(canvas, 0, 0, 100, 100, "below"));
        Tap(50, 50);
        var above = Seen<Ear>(Box(canvas, 0, 0, 100, 100, "above"));
        // Falls on the same spot right after the first tap, when the new element already covers
        // the old one.
        Tap(50, 50);
        Assert.Contains("click", below.heard);
        Assert.DoesNotContain("click", above.heard);
    }

    [Fact]
    public void A_group_that_takes_no_presses_keeps_them_from_its_buttons()
    {
        var button = Seen<Button>(Box(canvas, 0, 0, 100, 100));
        button.Host.Add<CanvasGroup>().interactable = false;
        bool isPressed = false;
        button.click.Add(() => isPressed = true);
        Tap(50, 50);
        Assert.False(isPressed);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void A_double_click_spends_once(bool once, int presses)
    {
        var button = Seen<Button>(Box(canvas, 0, 0, 100, 100));
        button.once = once;
        int heard = 0;
        button.click.Add(() => heard++);
        Tap(50, 50);
        Tap(50, 50);
        Assert.Equal(presses, heard);
        // Two ticks of 0.3 bring the pause to 0.6 seconds, after which a button with once set
        // accepts a press again.
        World.Tick(0.3f);
        World.Tick(0.3f);
        Tap(50, 50);
        Assert.Equal(presses + 1, heard);
    }

    [Fact]
    public void What_is_shrunk_to_nothing_is_hit_nowhere()
    {
        var ground = Seen<Ear>(Box(canvas, 0, 0, 1080, 1920, "ground"));
        var dialog = Seen<Ear>(Box(canvas, 300, 300, 400, 400, "dialog"));
        dialog.Host.LocalScale = Vector3.Zero;
        Assert.Same(ground.Host, UiInput.HitAt(new(50, 50)));
        // The point is the dialog's upper left corner, 1920 - 300 = 1620, where all of it gathers
        // at scale 0.
        Assert.Same(ground.Host, UiInput.HitAt(new(300, 1620)));
        // A depth of 0 alone hides nothing. At half size the dialog spans 300 to 500 across and
        // 1420 to 1620 in height, so (310, 1610) is inside and (510, 1410) outside.
        dialog.Host.LocalScale = new(0.5f, 0.5f, 0);
        Assert.Same(dialog.Host, UiInput.HitAt(new(310, 1610)));
        Assert.Same(ground.Host, UiInput.HitAt(new(510, 1410)));
    }
}
