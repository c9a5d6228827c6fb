/*
 * Opens the gallery menu after a login and tests its chest bar, reward row and ranking list there.
 * The constructor plays one second before it fetches the menu, and the tests then call its parts
 * directly or tap its buttons.
 */
namespace Tests.Widgets;

using Engine;
using GameClient;
using GameUI;

/// <summary>The parts that menus are composed of, as the gallery shows them.</summary>
[Collection("client")]
public sealed class KitTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly GalleryStage menu;

    public KitTests()
    {
        game.Login();
        UI.Dialog.ShowUI<GalleryStage>(GalleryStage.ThisInfo);
        game.Play(1);
        menu = UI.Dialog.GetBaseUI<GalleryStage>(UIType.Menu_GalleryStage)!;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_bar_reaches_a_chest_with_its_goal_however_uneven_the_goals_are()
    {
        // Each of the two chests owns half the bar: 55 lies midway from 10 to 100, so the share is
        // 0.5 + 0.25 = 0.75, and 999 stops at 1. The first chest's flag is set from 10 on, so a
        // dot is due only for the second.
        foreach (var (progress, share, due) in (ReadOnlySpan<(int, float, int)>)[(0, 0, 0), (5, 0.25f, 0), (10, 0.5f, 0), (55, 0.75f, 0), (999, 1, 1)])
        {
            menu.chests.Show(progress, [(10, progress >= 10), (100, false)], _ => { });
            Assert.Equal((share, due), (menu.chests.bar.Value, menu.chests.Host.AllBelow<ChestStep>().Count(step => step.dot.ActiveInTree)));
        }
    }

    [Fact]
    public void Many_rewards_shrink_into_their_row_and_few_have_their_size_again()
    {
        List<float> Widths() => [.. menu.rewards.Host.Children.Where(tile => tile.Active).Select(tile => tile.Rect!.Width)];
        Assert.Equal(8, Widths().Count);
        // Eight tiles have seven gaps between them.
        Assert.InRange(Widths().Sum() + 7 * menu.rewards.row.gap, 900, menu.rewards.Host.Rect!.Width);
        menu.rewards.Show([new RewardItemInfo(101, 1)]);
        Assert.Equal([138f], Widths());
    }

    [Fact]
    public void A_list_without_rows_says_so()
    {
        game.Tap("排行");
        game.Play(0.5f);
        Assert.False(GameHost.IsShown("还没有人上榜"));
        game.Tap("清空");
        game.See("还没有人上榜");
    }
}
