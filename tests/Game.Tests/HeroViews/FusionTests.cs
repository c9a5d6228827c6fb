/*
 * Plays one rank-up through the dialogs, tapping texts and element names, and compares the outcome
 * with the hero, the bag and the red dot. The two helpers at the end read whatever page or dialog
 * exists at that moment, so their answers change from tap to tap.
 */
namespace Tests.HeroViews;

using GameClient;
using GameUI;
using Tests.Heroes;

[Collection("client")]
public class FusionTests
{
    [Fact]
    public void A_copy_lifts_a_hero_to_his_next_rank()
    {
        // 8002002 is the copy to be spent, and the 5 of item 21401 cover the price exactly, which
        // is why 0 are left at the end.
        using var game = HeroListTests.Begin([Belongings.Hero(8001001), Belongings.Hero(8002001, level: 9), Belongings.Hero(8002002)], (21401, 5));
        var hero = Client.Me.GetMyHero(8002001)!;
        CharacterBoard.Show(hero, 0, false);
        game.See("升星");
        // He has dots as if he were in a team.
        hero.NotifyEnabled = true;
        CharacterBoard.instance!.ShowNowPage();
        Assert.True(HasFuseDot);
        game.Tap("升星");
        game.Tap("btnRank");
        game.See("材料英雄数量不足");
        game.Tap("iconHeroMat");
        game.Tap("0");
        game.Until(() => HeroFuseDialogMats.Count == 1);

        // A second tap takes him out, a third brings him back.
        game.Tap("0");
        game.Tap("0");
        game.Tap("btnOk");
        game.See("1/1");
        game.Tap("btnRank");
        game.See("升星成功");
        Assert.Equal(2, hero.Rank.Rank);
        Assert.Null(Client.Me.GetMyHero(8002002));
        Assert.Equal(0, Client.Item.Item(21401)!.NowAmount);
        Assert.False(HasFuseDot);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// False as well while there is no page, so a missing page fails the first check but would pass
    /// the last.
    /// </summary>
    private static bool HasFuseDot => CharacterPage.instance?.goFuse.redPoint!.sprRedPoint is { IsEnabled: true, Host.ActiveInTree: true };
    private static List<HeroInfo> HeroFuseDialogMats => Engine.World.Find<HeroFuseDialog>()?.heroMats ?? [];
}
