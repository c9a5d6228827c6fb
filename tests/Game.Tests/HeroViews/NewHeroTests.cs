/*
 * Follows new heroes to their player: the reveal after a win, the call by a drawn stroke or by a
 * button of the handbook, and the raising by potions. Each test begins its own session with hero
 * 8001001 and, where it spends any, the items for it. Both handbook tests register the UI's
 * listeners before they open the handbook. Taps are followed by waits, because answers and
 * animations take several frames.
 */
namespace Tests.HeroViews;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;
using Tests.Heroes;

[Collection("client")]
public class NewHeroTests
{
    [Fact]
    public void New_heroes_are_revealed_one_after_the_other()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001)]);
        MainUI.Show();
        var stones = new ItemAmount(Client.Hero.GetBaseData(8002)!.SoulStone, 30);
        // Both are asked for at once, so 8002 has to wait until 8003, who is shown first, has been
        // confirmed.
        UI.Interface.GetNewHero(Client.Hero.GetBaseData(8003)!, null);
        UI.Interface.GetNewHero(Client.Hero.GetBaseData(8002)!, stones);
        game.See("程羽");
        Assert.False(GameHost.IsShown("txtTip"));
        game.Tap("确定");

        // He appears at a tap, and only once.
        game.Tap("goSkip");
        game.See("苏晚晴", seconds: 2);
        Assert.Contains("30个精魄", GetHeroBoard.instance!.txtTip.Value, StringComparison.Ordinal);
        game.Tap("确定");
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_stroke_through_five_points_calls_a_hero_of_the_handbook()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001)], (18003, 10));
        UI.EventMgr.RegisterListener();
        game.Tap("英雄");
        game.Tap("英雄图鉴");

        // Out of order, or lifted too early, it costs nothing.
        Draw(1, 3, 4, 5, 2);
        // The failed stroke ends with its dialog closed. The next stroke starts from the button
        // again, so it must not begin earlier.
        game.Until(() => UI.Dialog.CurrentDialog != UIType.Dialog_FieldCall);
        Assert.Equal(10, Client.Item.Item(18003)!.NowAmount);
        game.See("不要松手，按顺序连起五枚法印", seconds: 1);

        Draw(1, 2, 3, 4, 5);
        game.See("结识新英雄");
        game.Tap("确定");
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Menu_HeroGuideField);
        Assert.Equal(0, Client.Item.Item(18003)!.NowAmount);
        Assert.True(Client.Me.HasHeroInClass(8003));

        // One unbroken press: the pointer goes down on 召唤, moves over the points without being
        // lifted and is released at the last of them.
        void Draw(params int[] points)
        {
            Vector2 at = default;
            foreach (var name in points.Select(point => $"Point{point}").Prepend("召唤"))
            {
                game.Play(0.3f);
                // A point's position can be read only once it is reachable, and the dialog may
                // still be opening while the press lasts.
                game.Until(() => ShownElements.Reach(name) is not null);
                at = ShownElements.Reach(name)!.Value;
                Input.FeedPointer(at, true);
                game.Step();
            }
            Input.FeedPointer(at, false);
            game.Step();
        }
    }

    [Fact]
    public void Whoever_has_stones_to_spare_calls_a_hero_from_his_entry()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001)], (18003, 21));
        UI.EventMgr.RegisterListener();
        HeroFieldGuideBoard.Show();
        game.Tap("goCall");
        // 21 - 10 = 11 are left, enough for a second call, which leaves 1.
        game.See("x11");
        Assert.Equal((UIType.Menu_HeroGuideField, true), (UI.Dialog.CurrentMenu, Client.Me.HasHeroInClass(8003)));
        game.Tap("goCall");
        game.Until(() => Client.Item.Item(18003)!.NowAmount == 1);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_next_player_meets_none_of_the_last_ones_heroes()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001)]);
        var last = CharacterBoard.ShowHeroInfo;
        // Still waiting when the player logs out. If the queue outlived him, 8003 could come up in
        // place of 8002 below.
        GetHeroBoard.AddGetHero(Client.Hero.GetBaseData(8003)!, null);
        Client.Login.DoLogout();
        game.Play(1);
        game.Login();
        Assert.NotSame(last, CharacterBoard.ShowHeroInfo);
        GetHeroBoard.Show(Client.Hero.GetBaseData(8002)!, null);
        game.See("苏晚晴");
    }

    [Fact]
    public void Potions_raise_a_hero_level_by_level()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001)], (30401, 6), (30402, 1));
        var hero = Client.Me.GetMyHero(8001001)!;
        CharacterBoard.Show(hero, 0, false);
        CharacterLvUpDialog.Show(hero);
        // Reckons 100 experience for one potion of 30401 and rounds up, because a potion is spent
        // whole.
        var need = (int)Math.Ceiling(hero.Level.NowLevelMaxExp / 100.0);
        game.Tap("btnUpgrade");
        game.Until(() => hero.Level.Level > 1);
        Assert.Equal(6 - need, Client.Item.Item(30401)!.NowAmount);

        // The kind that has run out gives way to the next.
        while (Client.Item.Item(30401)!.NowAmount > 0)
        {
            // Waiting for the experience to rise keeps the next tap, and the loop's look at the
            // amount, from coming before the answer.
            var exp = hero.Level.Exp;
            game.Tap("btnUpgrade");
            game.Until(() => hero.Level.Exp > exp);
        }
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_CharacterLvUp);
        game.Tap("btnUpgrade");
        game.Until(() => Client.Item.Item(30402)!.NowAmount == 0);
        game.Tap("btnUpgrade");
        game.See("大还丹已用完");
        Assert.Empty(game.Errors);
    }
}
