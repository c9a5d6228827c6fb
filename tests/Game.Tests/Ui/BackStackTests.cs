/*
 * Drives the dialog stack through UI.Dialog and compares text pictures of the result. xUnit builds
 * the class anew for each test, so a test begins with Home open on a fresh GameHost and with
 * Page.Story emptied before that. Tests then open pages with Open or ShowWith, close them, and
 * read three records: Seen for what is visible, Stack for the entries to step back through, and
 * Page.Story for pages being made. The entered list is filled by an event listener from the
 * constructor on, so it already holds Home's events when a test starts.
 */
namespace Tests.Ui;

using Engine;
using GameClient;
using GameUI;

/// <summary>
/// Classes of one xUnit collection run one after another, which matters here because UI, Client and
/// Page.Story are static and shared.
/// </summary>
[Collection("client")]
public sealed class BackStackTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly List<UIType> entered = [];

    public BackStackTests()
    {
        // Source and component types must be in place before Home opens at the end. The story is
        // cleared first too, so that "Home()" is its first line in a test.
        Resources.AddSource(new PageFiles());
        ComponentTypes.Register(typeof(Page).Assembly);
        Page.Story.Clear();
        Client.EventMgr.AddSysListener(EventEnum.UI_EnterDialog, (_, args) => entered.Add((UIType)args[0]!));
        Open<Home>(Home.ThisInfo);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Passes the argument through ShowUI, whose setup isn't repeated when a step back makes the
    /// page again. Tests that need it repeated call ShowWith instead.
    /// </summary>
    private static void Open<T>(BaseUIInfo info, string argument = "") where T : Page => UI.Dialog.ShowUI<T>(info, page => page.argument = argument);

    /// <summary>What can be seen, from the lowest canvas up.</summary>
    private static string Seen => string.Join(", ",
        from layer in UI.Dialog.Host.Children
        from part in layer.Children
        where part.ActiveInTree
        select part.Get<Page>()?.ToString() ?? "dim");

    /// <summary>
    /// DialogStack yields its top first, so the reversal puts the oldest entry on the left and the
    /// current one on the right.
    /// </summary>
    private static string Stack => string.Join(" | ", UI.Dialog.DialogStack.Reverse());

    [Fact]
    public void A_screen_made_anew_by_a_step_back_gets_its_arguments_again()
    {
        UI.Dialog.ShowWith<Board>(Board.ThisInfo, page => page.argument = "third floor");
        UI.Dialog.ShowWith<Question>(Question.ThisInfo, page => page.argument = "why");
        // IsChangeStack = false keeps the entries of Board and Question below Detour, so closing
        // it has something to bring back.
        UI.Dialog.ShowUI<Detour>(Detour.ThisInfo with { IsChangeStack = false });
        game.Step();
        Page.Story.Clear();
        // Question is in the stack but Detour covers it, so this call must change nothing. The
        // empty story proves that no page was made.
        UI.Dialog.CloseIfOnTop(Question.ThisInfo.Type);
        Assert.Empty(Page.Story);
        UI.Dialog.CloseIfOnTop(Detour.ThisInfo.Type);
        // Both pages are made again, menu first, with the arguments given to ShowWith. After a
        // plain ShowUI the same step back yields "Question()".
        Assert.Equal(["Board(third floor)", "Question(why)"], Page.Story);
    }

    [Fact]
    public void A_dialog_lies_over_its_menu_until_it_is_closed()
    {
        (string, string)? back = null;
        UI.Dialog.OnBack += (left, now) => back = (left.ToString(), now.ToString());

        Open<Question>(Question.ThisInfo, "why");
        Assert.Equal("Home@0 Pause, dim, Question@1 Show", Seen);
        Assert.Equal(100, UI.Dialog.GetLayer(1).Get<Canvas>()!.Order);
        Open<Details>(Details.ThisInfo);
        // Only one dim is visible, and it moves up to lie directly below the topmost dialog.
        // Question stays visible but paused.
        Assert.Equal("Home@0 Pause, Question@1 Pause, dim, Details@2 Show", Seen);

        entered.Clear();
        UI.Dialog.CloseUI();
        Assert.Equal("Home@0 Pause, dim, Question@1 Show", Seen);
        // Stepping back enters the menu first and then the dialog on it, though neither page was
        // made again.
        Assert.Equal([UIType.Menu_Adventure, UIType.Dialog_HeroChose], entered);
        Assert.Equal(("Menu_Adventure + Dialog_HeroChose + Dialog_GoldContinue", "Menu_Adventure + Dialog_HeroChose"), back);
        // The first call closes Question; the second finds only Home, which must stay.
        UI.Dialog.CloseUI();
        UI.Dialog.CloseUI();
        Assert.Equal("Home@0 Show", Seen);
        // Three pages were made in the whole test: those covered by a dialog were paused and
        // resumed, not rebuilt.
        Assert.Equal(["Home()", "Question(why)", "Details()"], Page.Story);
    }

    [Fact]
    public void A_menu_hides_the_entry_before_it_and_a_step_back_restores_it_whole()
    {
        Open<Question>(Question.ThisInfo, "why");
        Open<Board>(Board.ThisInfo);
        Assert.Equal("dim, Board@0 Show", Seen);
        // With false the current menu doesn't count: Home's type is found below, while Board's own
        // type, the one now on top, is not.
        Assert.True(UI.Dialog.HasMenuType(UIType.Menu_Adventure, false));
        Assert.False(UI.Dialog.HasMenuType(UIType.Menu_AdventureLevel, false));
        UI.Dialog.CloseUI();
        Assert.Equal("Home@0 Pause, dim, Question@1 Show", Seen);
        // The page was made again by the step back, and without "why", since Open uses ShowUI.
        Assert.Equal("Question()", Page.Story[^1]);

        Open<Detour>(Detour.ThisInfo);
        // Detour took the place of the entry with the dialog, so "Menu_Adventure +
        // Dialog_HeroChose" is gone from the stack.
        Assert.Equal("Menu_Adventure | Menu_RaidVictory", Stack);
        // Home's entry is still at the bottom, so opening it goes back there and drops what lies
        // above instead of adding a second entry.
        Open<Home>(Home.ThisInfo);
        Assert.Equal("Menu_Adventure", Stack);
        Assert.Equal("Home@0 Show", Seen);
    }

    [Fact]
    public void A_way_back_ends_at_the_entry_that_is_like_the_wanted_one()
    {
        Open<Board>(Board.ThisInfo);
        Open<Question>(Question.ThisInfo);
        Open<Detour>(Detour.ThisInfo with { IsChangeStack = false });
        Open<Details>(Details.ThisInfo);
        // None as the menu matches whichever menu the dialog lies on: the way back drops Details
        // and Detour and ends at Question over Board.
        UI.Dialog.UIBackTo(new UIStack(UIType.None, UIType.Dialog_HeroChose));
        Assert.Equal("Menu_Adventure | Menu_AdventureLevel | Menu_AdventureLevel + Dialog_HeroChose", Stack);
        Assert.Equal("dim, Board@0 Pause, dim, Question@1 Show", Seen);
        UI.Dialog.UIBackTo(new UIStack(UIType.Menu_AdventureLevel));
        Assert.Equal("dim, Board@0 Show", Seen);

        // No entry has this menu, so the way back goes on to Home. The short play lets the change
        // finish before it is read.
        UI.Dialog.BackToMainMenu(new UIStack(UIType.Menu_FightPrepare));
        game.Play(0.1f);
        Assert.Equal("Menu_Adventure", Stack);
        Assert.Equal("Home@0 Show", Seen);

        // Even with an empty stack the main menu has to come up.
        UI.Dialog.ClearUI();
        UI.Dialog.BackToMainMenu(new UIStack(UIType.Menu_Adventure));
        game.Play(0.1f);
        Assert.Equal("Home@0 Show", Seen);
    }

    /// <summary>A beginner's road is open before the main screen ever was. What only stands in for another menu leads nowhere.</summary>
    [Fact]
    public void Below_the_first_menu_lies_the_main_screen()
    {
        UI.Dialog.ClearUI();
        Open<Detour>(Detour.ThisInfo);
        Assert.Equal("None | Menu_RaidVictory", Stack);
        UI.Dialog.CloseUI();
        Open<Board>(Board.ThisInfo);
        Assert.Equal("Dialog_MainMenu_Main | Menu_AdventureLevel", Stack);
    }

    [Fact]
    public void A_dialog_may_close_others_while_it_closes()
    {
        Open<Question>(Question.ThisInfo);
        Open<Chained>(Chained.ThisInfo);
        UI.Dialog.CloseUI();
        // One CloseUI removed both dialogs, as Chained closes Question while it is closing itself.
        Assert.Equal(("Menu_Adventure", "Home@0 Show"), (Stack, Seen));

        Open<Question>(Question.ThisInfo);
        // AfterChange puts the opening off until the running step back is done, so Details lands
        // on layer 1, where Question was.
        UI.Dialog.OnBack += (_, _) => UI.Dialog.AfterChange(() => Open<Details>(Details.ThisInfo));
        UI.Dialog.CloseUI();
        Assert.Equal("Home@0 Pause, dim, Details@1 Show", Seen);
    }

    [Fact]
    public void A_screen_with_a_missing_part_leaves_the_player_where_he_was()
    {
        game.Expect("Show Item UI");
        Open<Question>(Question.ThisInfo);
        Open<Torn>(Torn.ThisInfo);
        Assert.Equal(["Error: Show Item UI/Test/Torn is Null!"], game.Errors);
        Assert.Equal("Home@0 Pause, dim, Question@1 Show", Seen);
        // One close leads from Question to Home, which shows that the failed page left no entry
        // behind.
        UI.Dialog.CloseUI();
        Assert.Equal("Home@0 Show", Seen);
    }

    [Fact]
    public void Logout_empties_every_layer()
    {
        Open<Question>(Question.ThisInfo);
        WaitingTip.Show("连接中...");
        NoticeTip.Show(new("old", null));
        UI.Ins.ResetUI();
        // Checked before any time passes, and with hidden layers included: the lists must be empty
        // as soon as ResetUI returns.
        Assert.All(UI.Ins.AllBelow<UIModule>(hiddenToo: true), layer => Assert.Empty(layer.BaseItemList));
        game.Play(0.1f);
        Assert.Empty(Seen);
        Assert.Equal(UIType.None, UI.Dialog.CurrentMenu);
        NoticeTip.Show(new("new", null));
        // The notice shows "new" at once, so "old" neither stayed on screen nor held its turn in
        // front of it.
        Assert.Equal("new", UI.Tip.GetBaseUI<NoticeTip>(UIType.Tip_Notice)!.labText.Value);
    }
}
