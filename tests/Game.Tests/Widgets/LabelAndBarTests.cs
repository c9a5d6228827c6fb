/*
 * Builds single widgets from bare scene objects, without a login, and drives them by ticks,
 * pointer events or new data. Make puts each one under the tip layer; the power tip is instead
 * opened by its own Show. Times matter throughout: a test plays part of a move, looks at the state
 * in between, then plays past its end.
 */
namespace Tests.Widgets;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class LabelAndBarTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Sets the size and adds the component before the object enters the world, so the widget has
    /// its 400 by 60 rect from the start.
    /// </summary>
    private static T Make<T>() where T : Component, new()
    {
        var o = new SceneObject();
        o.AddRect().Size = new(400, 60);
        var made = o.Add<T>();
        World.Enter(o, UI.Tip.Host);
        return made;
    }

    /// <summary>
    /// A closing bracket with no opening one is ordinary text, and colour marks drop out, while
    /// "[x]]yz" leaves nothing at all.
    /// </summary>
    [Theory]
    [InlineData("a]b", "a]b")]
    [InlineData("[x]]yz", "")]
    [InlineData("[FF0000]ab[-]c", "abc")]
    public void Marks_are_left_out_of_the_plain_text(string marked, string plain) => Assert.Equal(plain, TextEx.ParseChar(marked));

    [Fact]
    public void Marks_colour_and_underline_their_letters()
    {
        var text = Make<Text>();
        var marks = text.Host.Add<TextEx>();
        text.Color = Color.White;

        // Colours nest, and [-] goes back by one: a is red, b blue at half strength. The third [-]
        // has nothing left to undo, so c is white. GG0000 is no hex colour; it is left out and
        // changes nothing, so d is white too.
        marks.mContent = "[FF0000]a[0000ff80]b[-][-][-]c[GG0000]d";
        uint red = Color.Red.Packed, blue = Color.FromBytes(0, 0, 255, 128).Packed, white = Color.White.Packed;
        // A letter has six vertices, so every sixth one gives the colour of the next letter.
        Assert.Equal([red, blue, white, white], text.Mesh.Vertices.Where((_, i) => i % 6 == 0).Select(v => v.Color));

        Assert.Equal(("FF0000", "0000FF80"), (TextEx.EncodeColor24(Color.Red), TextEx.EncodeColor32(TextEx.ParseColor32("[0000ff80]", 1))));

        marks.mContent = "[u]ab[/u]c";
        var quads = text.Mesh.Vertices.Chunk(6).ToArray();
        // Three letters and two underlines, as c has none.
        Assert.Equal(5, quads.Length);
        // A line lies under its letter, so it comes first; both lines are at one height.
        Assert.True(quads[0][0].Position.Y < quads[1][0].Position.Y && quads[2][0].Position.Y < quads[3][0].Position.Y);
        Assert.Equal(quads[0][0].Position.Y, quads[2][0].Position.Y);
    }

    private sealed class Counter : AmountButton
    {
        internal int steps;
        protected override void Step() => steps++;
    }

    /// <summary>
    /// 105 ticks of 0.01 are just over a second of holding, which gives seven steps, or a single
    /// one with isMax. The count is read after the release, the click and another second, so
    /// stepping that went on past the release would show.
    /// </summary>
    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 1)]
    public void A_held_button_goes_on_stepping(bool isMax, int expected)
    {
        var button = Make<Counter>();
        button.isMax = isMax;
        button.OnPointerDown(new PointerEvent());
        for (int i = 0; i < 105; i++) World.Tick(0.01f);
        button.OnPointerUp(new PointerEvent());
        button.OnPointerClick(new PointerEvent());
        for (int i = 0; i < 100; i++) World.Tick(0.01f);
        Assert.Equal(expected, button.steps);
    }

    [Fact]
    public void Bars_reach_their_value()
    {
        var slider = Make<Slider>();
        var exp = slider.Host.Add<CommonExpBar>();
        exp.bar = slider;
        // The first target is taken at once, with no move. The second is approached over time,
        // hence a value strictly between 0.4 and 0.7 after one step.
        exp.SetTarget(1, 0.4f);
        Assert.Equal(0.4f, slider.Value);
        exp.SetTarget(1, 0.7f);
        game.Step();
        Assert.InRange(slider.Value, 0.41f, 0.69f);
        game.Play(1);
        Assert.Equal(0.7f, slider.Value);
        exp.SetTarget(2, 1);
        game.Play(1);
        Assert.Equal(1, slider.Value);
        exp.SetTarget(3, 0.2f);
        game.Step();
        // Disabling the bar in mid-move must put it on its target at once, not leave it halfway.
        exp.IsEnabled = false;
        Assert.Equal(0.2f, slider.Value);

        var ends = new List<float>();
        var even = slider.Host.Add<CommonSlideBar>();
        even.OnFinishChange = _ => ends.Add(slider.Value);
        // A time of 0 ends at once and is reported as 0.5. The move to 1 is replaced after 0.25
        // seconds, so its end is not reported; the next one is, at 0.25.
        even.SetTarget(0.5f, 0);
        even.SetTarget(1);
        game.Play(0.25f);
        even.SetTarget(0.25f, 0.2f);
        game.Play(0.3f);
        Assert.Equal([0.5f, 0.25f], ends);

        // A move that begins where another has ended can be stopped like any other.
        even.OnFinishChange = _ =>
        {
            // Cleared before the new move starts, or each end would set off another.
            even.OnFinishChange = null;
            even.SetTarget(1, 1);
        };
        even.SetTarget(0, 0);
        game.Play(0.2f);
        // Comes 0.2 seconds into the one-second move to 1 that the callback began. Were that still
        // running, the value would leave 0.5 again.
        even.SetTarget(0.5f, 0);
        game.Play(0.5f);
        Assert.Equal(0.5f, slider.Value);
    }

    [Fact]
    public void A_red_dot_follows_its_mark_while_it_can_be_seen()
    {
        var dot = Make<CommonRedPoint>();
        var shown = dot.goRedPoint = new SceneObject("dot", dot.Host);
        var (first, second) = (new NotifyMark(), new NotifyMark());
        first.ChangeNotify(true);
        dot.SetData(first);
        Assert.True(shown.Active);
        // Taking a new mark lets go of the old one, so the two changes of first must not reach the
        // dot.
        dot.SetData(second);
        first.ChangeNotify(false);
        first.ChangeNotify(true);
        Assert.False(shown.Active);

        // Forgotten when it is hidden. Bound while hidden, it costs its mark nothing until somebody sees it.
        dot.Host.Active = false;
        dot.Host.Active = true;
        second.ChangeNotify(true);
        Assert.False(shown.Active);
        dot.Host.Active = false;
        second.ChangeNotify(false);
        dot.SetData(second);
        second.ChangeNotify(true);
        Assert.False(shown.Active);
        // The mark changed while the dot was hidden, so its state has to be read on becoming
        // visible.
        dot.Host.Active = true;
        Assert.True(shown.Active);
        dot.SetData(null);
        Assert.False(shown.Active);
    }

    [Fact]
    public void A_change_of_power_is_seen_for_two_seconds()
    {
        TeamPowerChangeTip.Show(-56);
        var tip = UI.Tip.GetBaseUI<TeamPowerChangeTip>(UIType.Tip_TeamPowerChange)!;
        // A loss is written without its sign; the down arrow, the grey text and the move to -80
        // tell it.
        Assert.Equal(("56", false, true, true, -80f),
            (tip.txtValueChanged.Value, tip.goUpArrow.Active, tip.goDownArrow.Active, tip.txtValueChanged.IsGrey, tip.twnPosValue.to.Y));
        game.Play(0.9f);
        Assert.Equal(1, tip.Group.alpha);
        // Starts the time anew: 1.5 seconds later the tip is half faded, though 2.4 have passed
        // since the first Show. After 2.2 seconds it is gone.
        TeamPowerChangeTip.Show(0);
        Assert.Equal(("0", false, false), (tip.txtValueChanged.Value, tip.goUpArrow.Active, tip.goDownArrow.Active));
        game.Play(1.5f);
        Assert.InRange(tip.Group.alpha, 0.4f, 0.6f);
        game.Play(0.7f);
        Assert.False(tip.Host.Active);
        // A piece taken from another hero.
        foreach (int change in new[] { -300, -20, 500 }) TeamPowerChangeTip.Show(change);
        Assert.Equal("180", tip.txtValueChanged.Value);
        tip.SetText(1234);
        Assert.Equal(("1234", true), (tip.txtValueChanged.Value, tip.goUpArrow.Active));
    }
}
