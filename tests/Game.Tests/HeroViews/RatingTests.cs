namespace Tests.HeroViews;

using GameClient;
using GameUI;
using Tests.Heroes;
using Tests.Tasks;

[Collection("client")]
public class RatingTests
{
    [Fact]
    public void A_hero_breaks_through()
    {
        using var game = HeroListTests.Begin([Belongings.Hero(8001001, level: 5)], [.. Enumerable.Range(50101, 6).Select(stone => (stone, 1))]);
        var hero = Client.Me.GetMyHero(8001001)!;
        CharacterBoard.Show(hero, 3, false);
        game.Tap("突破");
        game.See("英雄元神镶嵌齐全才可进阶");
        game.Tap("一键镶嵌");
        game.Until(() => hero.EquitAllSpiritStones);

        // The price follows the purse, which a dialog over the page may fill.
        var (price, gold) = (Engine.World.Find<PrimordialPage>()!.txtCoinCost, (int)Client.Me.Gold.NowValue);
        Client.Me.Gold.ChangeValue(-gold);
        Assert.StartsWith(UIData.StrColorRed, price.Value);
        game.Tap("突破");
        game.See("金币不足，是否使用万宝窟？");
        game.Tap("取消");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_MoneyTree);
        UI.Dialog.CloseUI();
        Client.Me.Gold.ChangeValue(gold);
        Assert.StartsWith(UIData.StrColorDarkGreen, price.Value);

        game.Tap("突破");
        game.Tap("确定");
        game.See("进阶成功");
        Assert.Equal(1, hero.Rating.Rating);
        game.See("+1");

        // The effect ends by refreshing the board.
        game.Until(() => CharacterBoard.instance!.txtTitle.Value == "云归鹤+1");

        // Setting stones in and breaking through are first deeds, each with a reward.
        Assert.All([1041102, 1041103], deed => Assert.True(game.Claim(Client.Task.Item(deed)!.GetReward)));
        Assert.Empty(game.Errors);
    }
}
