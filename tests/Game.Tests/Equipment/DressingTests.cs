/*
 * Works the hero screen by taps and waits until the client's objects agree: a ring is put on,
 * looked at, exchanged, passed to another hero and taken off. The second test dresses a hero in
 * six kinds of equipment and watches a task goal complete. Both start from the player that
 * PieceTests.Begin prepares.
 */
namespace Tests.Equipment;

using GameClient;
using GameUI;
using Tests.Heroes;

[Collection("client")]
public class DressingTests
{
    [Fact]
    public void A_hero_is_dressed_on_his_page()
    {
        using var game = PieceTests.Begin(Belongings.Piece(2001, 1, 5, 2.5), Belongings.Piece(2001, 3, 5, 2.9), Belongings.Piece(2001, 2, 5, 2.5));
        var fine = Client.Equip.GetInfo(2001, 2)!;
        var hero = Client.Me.GetMyHero(8001001)!;
        CharacterBoard.Show(null, 0, false);
        game.See("云归鹤");
        // One tap must pick the second ring, whose 3 and 2.9 are the highest values among the
        // three.
        game.Tap("一键装备");
        game.Until(() => hero.Equips[0] == fine);

        game.Until(() => CharacterPage.instance!.equIcons[0].info == fine);
        // Holding the icon shows the score without opening a dialog, while the tap further down
        // leads to the comparison.
        game.Hold("equIcons", 0.8f);
        game.See($"{fine.GearScore}");
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);
        game.Tap("返回");
        game.Tap("equIcons");
        game.Tap("比较");
        game.Tap("换上");
        game.Until(() => hero.Equips[0] != fine && UI.Dialog.CurrentDialog == UIType.None);
        Assert.True(fine.IsMyEquip);

        // Somebody else's piece can be had, too.
        var worn = hero.Equips[0]!;
        game.Tap("8002001");
        game.Until(() => CharacterBoard.ShowHeroInfo!.Data.ID == 8002001);
        CharacterBoard.instance!.Equip(worn);
        game.Until(() => worn.Hero == CharacterBoard.ShowHeroInfo);
        Assert.Null(hero.Equips[0]);

        game.Tap("一键卸下");
        game.Until(() => worn.IsMyEquip);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Putting_everything_on_at_once_meets_the_goal_of_a_fully_dressed_hero()
    {
        using var game = PieceTests.Begin();
        game.OnServer(me =>
        {
            for (int kind = 2001; kind <= 2006; kind++) me.Store(Belongings.Piece(kind, 1, 5, 2.5));
        });
        // The pieces were stored on the server after the first login, so the client has to start
        // and log in again to load them.
        game.Restart();
        game.Login();
        var goal = TaskChecker.CreateChecker("HeroEquipFull", "", 1, NormalTaskStat.Create());
        goal.Enabled = true;
        CharacterBoard.Show(null, 0, false);
        game.Tap("一键装备");
        game.Until(() => goal.Completed, seconds: 2);
    }
}
