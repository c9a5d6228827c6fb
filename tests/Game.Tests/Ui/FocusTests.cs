/*
 * Plays the interface in TV mode with key presses alone and checks which element has the focus.
 * The constructor supplies four small pages whose coordinates are chosen so that arrows could lead
 * from one page into another, opens Home and waits until the focus has settled. Tests open
 * dialogs, send keys through Press, which also advances the game, and read Focused. StepButton
 * counts the steps of a held confirm key.
 */
namespace Tests.Ui;

using Engine;
using GameUI;
using NorPlugin.Focus;

/// <summary>The interface with a remote control: everything by keys.</summary>
[Collection("client")]
public sealed class FocusTests : IDisposable
{
    private readonly GameHost game = new(settings => settings["TVMode"] = true);

    public FocusTests()
    {
        game.PassStart();
        // Positions matter: y grows downwards, grey lies between a and b, and c is below a. The
        // dialog buttons d and e sit just below Home's upper row, so a search that ignored the
        // dialog's bounds would find neighbours in Home.
        Resources.AddSource(new ExtraFiles(
            ("UI/Test/Home.xml", """
                <Home>
                  <Node name="a" size="80 80" at="100 100"><with.Toggle/></Node>
                  <Node name="b" size="80 80" at="500 100"><with.Toggle/></Node>
                  <Node name="c" size="80 80" at="100 500"><with.Button/></Node>
                  <Image name="grey" sprite="dim" size="80 80" at="300 100"><with.Toggle/><with.Grey/></Image>
                </Home>
                """),
            ("UI/Test/Question.xml", """
                <Question>
                  <Node name="d" size="80 80" at="100 120"><with.Button/></Node>
                  <Node name="e" size="80 80" at="300 120"><with.Button/></Node>
                </Question>
                """),
            ("UI/Test/Details.xml", """<Details><Node name="f" size="80 80" at="100 900"><with.Button/><with.StepButton/></Node></Details>"""),
            ("UI/Test/Board.xml", "<Board/>")));
        ComponentTypes.Register(typeof(Page).Assembly);
        UI.Dialog.ShowUI<Home>(Home.ThisInfo);
        game.Play(0.6f);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Name of the object that holds the focus, or null when nothing does.
    /// </summary>
    private static string? Focused => FocusManager.Ins.CurrentFocusItem?.Host.Name;

    /// <summary>
    /// A short tap: 0.1 seconds down, then 0.5 seconds of rest, so the next key meets a settled
    /// screen and isn't taken for a quick repeat.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Input.FeedKey(key, true);
            game.Play(0.1f);
            Input.FeedKey(key, false);
            game.Play(0.5f);
        }
    }

    [Fact]
    public void Arrows_move_and_the_confirm_key_clicks()
    {
        Assert.Equal("a", Focused);
        // The nearest element to the right is grey at 300, but the focus passes over it to b at
        // 500.
        Press(Key.Right);
        Assert.Equal("b", Focused);
        // Nothing lies to the right of b or above it, so both arrows leave the focus there and the
        // confirm key switches b on.
        Press(Key.Right, Key.Up, Key.Confirm);
        Assert.Equal("b", Focused);
        Assert.True(FocusManager.Ins.CurrentFocusItem!.Get<Toggle>()!.IsOn);
        Assert.Equal(UIType.Focus_FingerTip, UI.Focus.CurrentFocus);
    }

    [Fact]
    public void A_dialog_that_a_key_opened_takes_the_focus_and_gives_it_back()
    {
        Press(Key.Down);
        Assert.Equal("c", Focused);
        FocusManager.Ins.CurrentFocusItem!.Get<Button>()!.click.Add(() => UI.Dialog.ShowUI<Question>(Question.ThisInfo));
        Press(Key.Confirm);
        Assert.Equal("d", Focused);
        // Right goes to e, Up and Down find nothing inside the dialog, the first Left returns to d
        // and the second has nowhere to go. The focus never slips into Home below.
        Press(Key.Right, Key.Up, Key.Down, Key.Left, Key.Left);
        Assert.Equal("d", Focused);
        Press(Key.Escape);
        Assert.Equal((UIType.None, "c"), (UI.Dialog.CurrentDialog, Focused));
    }

    [Fact]
    public void What_comes_by_itself_takes_the_focus_from_what_it_covers()
    {
        UI.Dialog.ShowUI<Question>(Question.ThisInfo);
        game.Play(0.5f);
        Assert.Equal("d", Focused);

        string answer = "";
        NoticeTip.Warn(new("是否确认退出游戏？", () => answer = "ok", () => answer = "no"));
        game.Play(0.6f);
        // Both keys belong to the notice. Had Escape reached Question, the dialog would be closed
        // afterwards.
        Press(Key.Escape, Key.Confirm);
        Assert.Equal("no", answer);
        game.Play(0.5f);
        Assert.Equal((UIType.Dialog_HeroChose, "d"), (UI.Dialog.CurrentDialog, Focused));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_dialog_that_opens_below_a_question_leaves_it_the_back_key()
    {
        string answer = "";
        NoticeTip.Show(new("是否确认退出游戏？", () => answer = "ok", () => answer = "no"));
        game.Play(0.6f);
        // Opened later, yet it lies below the notice, so the back key must still answer the
        // question and leave this dialog open.
        UI.Dialog.ShowUI<Question>(Question.ThisInfo);
        game.Play(0.6f);
        Press(Key.Escape);
        Assert.Equal(("no", UIType.Dialog_HeroChose), (answer, UI.Dialog.CurrentDialog));
    }

    [Fact]
    public void A_held_confirm_key_goes_on_stepping_and_ends_with_the_key()
    {
        UI.Dialog.ShowUI<Details>(Details.ThisInfo);
        game.Play(0.6f);
        var button = FocusManager.Ins.CurrentFocusItem!.Get<StepButton>()!;
        Press(Key.Confirm);
        // A tap of 0.1 seconds is exactly one step.
        Assert.Equal(1, button.Steps);
        Input.FeedKey(Key.Confirm, true);
        game.Play(1.3f);
        Input.FeedKey(Key.Confirm, false);
        game.Play(0.1f);
        // The range includes the step from the tap before. It is wide because the number depends
        // on how frames fall within the 1.3 seconds.
        Assert.InRange(button.Steps, 10, 17);

        // The second of two quick releases isn't told.
        var steps = button.Steps;
        // This press follows the last release by only 0.1 seconds. The full second after it would
        // reveal a button that goes on stepping because it missed the release.
        Input.FeedKey(Key.Confirm, true);
        game.Play(0.1f);
        Input.FeedKey(Key.Confirm, false);
        game.Play(1);
        Assert.Equal(steps, button.Steps);
    }

    [Fact]
    public void A_kept_dialog_has_the_focus_wherever_it_comes_back()
    {
        // The same descriptor is used for both openings. Question first lies on layer 1 over Home
        // and returns on layer 2 over Board and Details.
        var kept = Question.ThisInfo with { IsNotCloseClear = true };
        UI.Dialog.ShowUI<Question>(kept);
        game.Play(0.3f);
        UI.Dialog.ShowUI<Board>(Board.ThisInfo);
        UI.Dialog.ShowUI<Details>(Details.ThisInfo);
        game.Play(0.3f);
        UI.Dialog.ShowUI<Question>(kept);
        game.Play(0.3f);
        // Button f of Details lies below d on the screen, so the focus would move there if the
        // returned dialog didn't hold it.
        Press(Key.Down);
        Assert.Equal("d", Focused);
    }
}

/// <summary>Counts what it is told.</summary>
public class StepButton : AmountButton
{
    public int Steps;

    /// <summary>
    /// AmountButton decides when a step is due; counting the calls makes its timing visible to the
    /// test.
    /// </summary>
    protected override void Step() => Steps++;
}
