/*
 * Drives the focus of the TV layout by simulated keys, on a GameHost that each test starts at
 * level 60 and logs in. Both tests open one dialog after another over MainUI, let it settle, act
 * on FocusManager's current item and clear the layers before the next. Walk searches
 * breadth-first: it focuses a known item, presses each arrow from there and queues whatever item
 * it lands on for the first time. Findings gather in problems and are asserted after the last
 * screen, so one run lists them together.
 */
namespace Tests.EveryScreen;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>Walks every screen and each of its tabs by the arrows of a remote control, from where the focus begins.</summary>
[Collection("client")]
public sealed class ArrowTests : IDisposable
{
    private static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    private readonly GameHost game = new(settings => settings["TVMode"] = true);
    private readonly List<string> problems = [];
    private int walked;

    private static FocusManager Manager => FocusManager.Ins;

    public void Dispose()
    {
        // The host goes first, because its Dispose may still step frames to compare client and
        // server, and those should run in the landscape size of the test. The portrait size is
        // then put back for later tests in the process.
        game.Dispose();
        Screen.SetSize(1080, 1920);
    }

    [Fact]
    public void Arrows_reach_every_control_and_skip_none_of_a_list()
    {
        Screen.SetSize(1920, 1080);
        game.Begin(60, LocalServer.Population.Lively);
        game.Login();
        foreach (var screen in BaseUIInfo.ScreenClasses.Where(type => type.IsAssignableTo(typeof(DialogUI)) && type != typeof(Gallery) && type != typeof(GalleryStage)))
        {
            var info = BaseUIInfo.Of(screen)!;
            if (!UI.Dialog.IsOnTop(MainUI.ThisInfo.Type)) MainUI.Show();
            UI.Dialog.ShowUI<BaseUI>(info);
            game.Play(2, step: 0.1f);
            game.WaitForAnswers();
            UI.Tip.ClearUI();
            game.Play(0.3f, step: 0.1f);
            // A dialog that takes no focus leaves it on MainUI behind it, and walking from there
            // would test the wrong screen. With no focus at all the condition holds too, but Walk
            // then returns at once.
            if (screen == typeof(MainUI) || Manager.CurrentFocusItem?.GetAbove<MainUI>() is null) Walk(screen.Name, info.Type);
            foreach (var layer in (UIModule[])[UI.Load, UI.Help, UI.Tip, UI.Dialog]) layer.ClearUI();
            game.Step();
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
        // A screen without focus adds no problem, so this lower bound on arrow presses is what
        // fails when the walk hardly gets anywhere.
        Assert.InRange(walked, 1500, int.MaxValue);
    }

    /// <summary>The key that opened a menu may be pressed once too often. A dialog that sells something is the question itself.</summary>
    [Fact]
    public void Where_a_menu_begins_the_confirm_key_pays_for_nothing()
    {
        Screen.SetSize(1920, 1080);
        game.Begin(60, LocalServer.Population.Lively);
        game.Login();
        foreach (var screen in BaseUIInfo.ScreenClasses.Where(type => type.IsAssignableTo(typeof(DialogUI)) && BaseUIInfo.Of(type)!.SortIndex >= 0))
        {
            if (!UI.Dialog.IsOnTop(MainUI.ThisInfo.Type)) MainUI.Show();
            UI.Dialog.ShowUI<BaseUI>(BaseUIInfo.Of(screen)!);
            game.Play(1.5f, step: 0.1f);
            game.WaitForAnswers();
            UI.Tip.ClearUI();
            game.Play(0.3f, step: 0.1f);
            // Name and balances are taken before the key, since the press may close the dialog or
            // move the focus.
            var (first, gems, gold) = (Manager.CurrentFocusItem is { } item ? Name(item) : "", Client.Me.Gem.Amount, Client.Me.Gold.NowValue);
            Press(Key.Confirm);
            game.WaitForAnswers();
            // Any change of gems counts, but only a loss of gold: from 500, a balance of 520
            // passes and 480 is reported.
            if (Client.Me.Gem.Amount != gems || Client.Me.Gold.NowValue < gold) problems.Add($"{screen.Name}: {first} pays at once");
            foreach (var layer in (UIModule[])[UI.Load, UI.Help, UI.Tip, UI.Dialog]) layer.ClearUI();
            game.Step();
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    private void Press(Key key)
    {
        Input.FeedKey(key, true);
        game.Step(0.01f);
        Input.FeedKey(key, false);
        game.Play(0.5f, step: 0.125f);
    }

    /// <summary>
    /// Tabs are pressed before their arrows are tried, so that items of the page they open can be
    /// found from them. The closing checks look at the items present when the queue has run empty.
    /// </summary>
    private void Walk(string screen, UIType type)
    {
        if (Manager.CurrentFocusItem is not { } first) return;
        HashSet<FocusItem> seen = [first];
        var left = new Queue<FocusItem>([first]);
        while (left.TryDequeue(out var from))
        {
            if (from.Exists() && from.IsActive && from.Get<Toggle>() is not null) PressTab(screen, from);
            foreach (var arrow in Arrows)
            {
                // The tab press or an earlier arrow may have removed or disabled the item.
                if (!from.Exists() || !from.IsActive) break;
                Manager.Focus(from);
                // The city scrolls to a building.
                game.Play(from is Focus3DItem ? 1 : 0.125f, step: 0.125f);
                // The row is read before the key, because scrolling can bind the same item to
                // another row. With a rowCount of 3, going from index 4 to 7 is accepted, while 8
                // is reported as a skip.
                int row = RowOf(from);
                Input.FeedKey(arrow, true);
                game.Step(0.01f);
                Input.FeedKey(arrow, false);
                game.Step(0.125f);
                // Some close by themselves.
                if (!UI.Dialog.IsOnTop(type)) return;
                walked++;
                if (Manager.CurrentFocusItem is not { } next || !next.Exists()) problems.Add($"{screen}: {arrow} loses the focus from {Name(from)}");
                else
                {
                    if (ListOf(next) is { } list && list == ListOf(from) && Math.Abs(RowOf(next) - row) > list.rowCount)
                        problems.Add($"{screen}: {arrow} leads from {Name(from)} in row {row} to row {RowOf(next)}");
                    if (seen.Add(next)) left.Enqueue(next);
                }
            }
        }
        // Entries of a list are bound to other rows on the way.
        foreach (var item in Manager.CurrentFocusItems!.Where(item => item.IsActive && !seen.Contains(item) && ListOf(item) is null))
            problems.Add($"{screen}: {Name(item)} can't be reached");
        foreach (var item in Manager.CurrentFocusItems!.Where(item => item is not FocusBackdrop && !item.IsActive && IsForFingers(item)))
            problems.Add($"{screen}: {Name(item)} can be pressed, but not have the focus");
    }

    /// <summary>
    /// True when a tap at the item's reachable point would go to the item itself. An item without
    /// an Image passes the grey test.
    /// </summary>
    private static bool IsForFingers(FocusItem item) =>
        item.Get<Image>() is not { IsGrey: true } && ShownElements.Reach(item.Host) is { } point && UiInput.HitAt(point) is { } hit
        && UiInput.ClickTaker(hit) == item.Host;

    /// <summary>The second of two presses must not start or spend anything.</summary>
    private void PressTab(string screen, FocusItem tab)
    {
        Manager.Focus(tab);
        game.Play(0.5f, step: 0.125f);
        Press(Key.Confirm);
        // The focus may stay on the tab or go to another BaseUI that the press opened. Only a move
        // to a different item within the tab's own BaseUI is a problem.
        if (Manager.CurrentFocusItem is { } now && now != tab && now.GetAbove<BaseUI>() == tab.GetAbove<BaseUI>())
            problems.Add($"{screen}: the pressed {Name(tab)} leaves the focus to {Name(now)}");
        // Some ask first.
        UI.Tip.ClearUI();
        game.Play(0.25f, step: 0.125f);
    }

    /// <summary>
    /// Null outside a loop list. RowOf then gives 0, which does no harm since rows are compared
    /// only when both items share a list.
    /// </summary>
    private static LoopListContent? ListOf(FocusItem item) => item.GetAbove<BaseLoopListItem>()?.Host.Parent?.Get<LoopListContent>();
    private static int RowOf(FocusItem item) => item.GetAbove<BaseLoopListItem>()?.itemIndex ?? 0;
    private static string Name(FocusItem item) => $"{item.Host.Name} ({item.Host.AllBelow<Text>().FirstOrDefault()?.Value})";
}
