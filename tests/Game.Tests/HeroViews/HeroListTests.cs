/*
 * Checks the hero list on screen: its sorting, the choice by grade and the giving up of heroes.
 * The test stays in a single session, so each step starts from the list that the step before it
 * left. Begin also serves the other tests of this namespace as their way into a logged-in game.
 */
namespace Tests.HeroViews;

using GameClient;
using GameUI;
using Tests.Heroes;

[Collection("client")]
public class HeroListTests
{
    /// <summary>A player who is far enough for everything that heroes can do.</summary>
    internal static GameHost Begin(System.Text.Json.Nodes.JsonObject[] heroes, params (int, int)[] items)
    {
        // The state has to be in place before the login reads it. The caller owns the host and
        // must dispose of it.
        var game = new GameHost();
        game.Begin(Belongings.Player(1_000_000, 400_000, heroes, items));
        game.Login();
        MainUI.Show();
        return game;
    }

    /// <summary>
    /// Evaluated anew at each use. Inactive entries are left out, and itemIndex gives the order, so
    /// that the order of GetItemList does not matter.
    /// </summary>
    private static IEnumerable<int> Listed => HeroListBoard.instance!.scrollContent.GetItemList().OfType<ChosenHeroItem>()
        .Where(entry => entry.Host.ActiveInTree).OrderBy(entry => entry.itemIndex).Select(entry => entry.info!.ID);

    [Fact]
    public void Heroes_are_sorted_filtered_and_given_up()
    {
        using var game = Begin([Belongings.Hero(8001001), Belongings.Hero(8002001, level: 9), Belongings.Hero(8004001, level: 5),
            Belongings.Hero(8011001, rank: 4, level: 20)]);
        game.Tap("英雄");
        game.Until(() => Listed.Count() == 4);
        game.Tap("txtSort");
        game.Tap("等级");
        // Highest level first: 20, 9, 5, 1.
        game.Until(() => Listed.SequenceEqual([8011001, 8002001, 8004001, 8001001]));

        game.Tap("分解英雄");
        game.Tap("8001001");
        game.See("初始英雄无法分解");
        game.Tap("分解");
        game.See("请先选择要分解的英雄！");

        // A chosen grade chooses its heroes. Whoever is taken out again stays out, even when his entry is drawn anew.
        HeroListBoard.instance!.gradeItems[0].toggle.IsOn = true;
        game.Until(() => Listed.SequenceEqual([8002001, 8001001]));
        game.Tap("8002001");
        HeroListBoard.instance!.RefreshData();
        Assert.False(HeroListBoard.instance.ContainsHero(Client.Me.GetMyHero(8002001)!));

        HeroListBoard.instance.gradeItems[0].toggle.IsOn = false;
        game.Until(() => Listed.Count() == 4);
        game.Tap("8004001");
        game.Tap("分解");
        game.See("分解获得");
        Assert.Null(Client.Me.GetMyHero(8004001));
        Assert.Equal(3, Client.Me.UnSortMyHeros.Count);

        // Nobody of a high rank leaves by one slip.
        UI.Dialog.CloseUI();
        game.Tap("分解英雄");
        game.Tap("8011001");
        game.Tap("分解");
        game.Tap("取消");
        // Had the cancelled request been sent after all, its answer would arrive here and the
        // count below would be 2.
        game.WaitForAnswers();
        Assert.Equal(3, Client.Me.UnSortMyHeros.Count);
        Assert.Empty(game.Errors);
    }
}
