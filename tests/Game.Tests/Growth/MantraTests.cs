/*
 * Raises a mantra with potions and gems, then its buffs with soul stones. The first test goes
 * through the dialog with its refusals and costs. The second uses the intensifier without a
 * screen, to find where picking stops before the last level.
 */
namespace Tests.Growth;

using GameClient;
using GameUI;

public class MantraTests : GrowthTest
{
    private const int Small = 30401, Large = 30403, Greatest = 30405;

    /// <summary>
    /// The second mantra of the hero, found anew on each use.
    /// </summary>
    private static MantraInfo Mantra => Hero.Mantras[1];

    [Fact]
    public void Potions_and_gems_raise_a_mantra_and_soul_stones_its_buffs()
    {
        Enter((Small, 9), (Large, 2), (Gem, 5), (OwnStone, 4), (Common, 4));
        MantraDialog.Show(Hero);
        game.See("真言 : 清心诀 （未参悟）");
        game.Tap("Buffs");
        game.Tap("btnBuff");
        game.See("无法升级属性点，请参悟真言并破境");

        game.Tap("参悟");
        game.Tap("30402");
        game.See("当前材料已用完");
        game.Tap($"{Large}");
        // Two large potions would cost more than the 5 gems he has. With one put back and three
        // small ones added, the cost is 2.
        game.Tap($"{Large}");
        game.Tap("破境");
        game.See("元宝不足，是否充值？");
        game.Tap("取消");
        game.Tap("cutButton");
        game.Hold($"{Small}", 1.2f);
        game.See("3/9");
        game.Tap("破境");
        game.See("破境成功");
        // Left over are 3 of 5 gems, 6 of 9 small potions and 1 of 2 large ones; the refused
        // attempt before took nothing.
        Assert.Equal((1, 2300, 3, 6, 1), (Mantra.Level.Level, Mantra.Level.Exp, Amount(Gem), Amount(Small), Amount(Large)));
        Assert.Equal([$"{Lead} 1 0 1"], Raised(EventEnum.Hero_UpgradeMantra));

        Win(Gem, 10);
        game.Tap($"{Large}");
        game.Tap("破境");
        game.Until(() => Mantra.Level == 2);
        UI.Dialog.CloseUI();
        var life = Hero.FightAttrBuff.Attr.Life;
        game.Tap("btnBuff");
        game.See("(1/20)");
        game.Tap("btnBuff");
        game.See("英雄精魄不足，是否使用本源精魄？");
        game.Tap("确定");
        game.See("(2/20)");
        // The two raises take 8 soul stones together. His own 4 don't last for the second, so the
        // common ones fill the gap once he agrees.
        Assert.Equal((0, 0), (Amount(OwnStone), Amount(Common)));
        Assert.True(Hero.FightAttrBuff.Attr.Life > life);
        TheServerAgrees();
    }

    [Fact]
    public void The_last_level_takes_no_more_than_the_pick_that_reaches_it()
    {
        Enter((Greatest, 99), (Gem, 420));
        var intensifier = Mantra.GetIntensifier();
        var potion = new MantraIntensifierMat(intensifier, new(Greatest, 99));
        while (potion.Add() == MantraIntensifyState.OK) { }
        // The tuple is evaluated from left to right, so the amount is read after one more refused
        // Add and must still be 23. The gems come to exactly the 420 he has.
        Assert.Equal((MantraIntensifyState.ExpFull, 23, 420), (potion.Add(), potion.UsedAmount, intensifier.TotalGem));

        intensifier.Intensify(null);
        game.Until(() => Mantra.IsMaxLevel);
        // Refused for another reason than before: the level itself is at its end now, not just the
        // room for picks.
        Assert.Equal(MantraIntensifyState.AlreadyMaxLevel, potion.Add());
        TheServerAgrees();
    }
}
