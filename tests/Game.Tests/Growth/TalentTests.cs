/*
 * Raises, redraws and exchanges talents on the hero's page, and grinds soul stones into the dust
 * that pays for them. The tests choose their amounts so that a stack just runs out or just fills
 * up. They also check that the page, the bag and the notify mark tell the same after each change.
 */
namespace Tests.Growth;

using Engine;
using GameClient;
using GameUI;

public class TalentTests : GrowthTest
{
    /// <summary>
    /// The list makes its items only when the page is up, so a test has to let the game run a
    /// little before it asks for one.
    /// </summary>
    private static TalentListItem Cell(int slot) => (TalentListItem)TalentPage.instance!.Content.GetItem(slot)!;

    [Fact]
    public void Dust_raises_a_talent_as_far_as_the_rank_allows()
    {
        Enter((Dust, 100));
        CharacterBoard.Show(Hero, 4, false);
        var (talent, power, life) = (Hero.Talents[0], Hero.BattlePoint, Hero.FightAttrBuff.Attr.Life);
        Assert.True(Hero.TalentNotifyMark);

        game.Tap("升级");
        game.Until(() => talent.Level == 2);
        game.Tap("升级");
        game.Until(() => talent.Level == 3);
        // Each entry ends with the old level, the new one and the dust paid: 40 and 60 use up all
        // 100.
        Assert.Equal([$"{Lead} 0 1 2 40", $"{Lead} 0 2 3 60"], Raised(EventEnum.Hero_UpgradeTalent));
        Assert.True(Hero.BattlePoint > power && Hero.FightAttrBuff.Attr.Life > life);
        Assert.False(Hero.TalentNotifyMark);
        game.Tap("升级");
        game.See("当前天赋已是最高级");

        // The stack was at 0. What is won now must reach the page, the bag and the dot alike.
        Win(Dust, 55);
        Assert.Equal((55, 55), (Client.Me.CommonSoulStuff.Amount, Amount(Dust)));
        Assert.Equal("55", TalentPage.instance!.labHeroShip.Value);
        // The first talent can go no higher, so the mark must come from another one that 55 dust
        // can raise.
        Assert.True(Hero.TalentNotifyMark);
        TheServerAgrees();
    }

    [Fact]
    public void A_locked_talent_outlasts_a_draw_and_a_discarded_one_comes_back()
    {
        Enter((Dust, 100), (Gem, 10));
        CharacterBoard.Show(Hero, 4, false);
        // Of the talent to be lost only its data is kept, because the draw puts another talent
        // into slot 0.
        var (kept, lost) = (Hero.Talents[1], Hero.Talents[0].Data);
        game.Play(0.2f);
        Cell(1).TalentLockButton();
        game.See("当前天赋锁不足，是否购买天赋锁？");
        game.Tap("确定");
        game.Tap("购买");
        game.Until(() => Amount(Lock) == 1 && UI.Dialog.CurrentDialog == UIType.None);

        Cell(1).TalentLockButton();
        game.Tap("洗炼");
        game.Tap("确定");
        game.See("天赋锁不足，已打开被锁天赋！");
        Assert.Same(kept, Hero.Talents[1]);
        // The draw costs 40 dust and the one lock, and afterwards no slot counts as locked.
        Assert.Equal((60, 0, 0), (Amount(Dust), Amount(Lock), TalentPage.instance!.UseLockNum()));

        game.Tap("天赋置换");
        // Pressed with nothing chosen, which must be refused and leave the dialog open.
        game.Tap("置换");
        game.See("请选择正确的组合置换");
        var dialog = DiscardedTalentDialog.Ins!;
        game.Until(() => dialog.contentUsing.GetItem(2) is not null && dialog.contentDiscarded.GetItem(0) is not null);
        // Nobody has a talent twice: where the draw has brought the same kind again, the old one takes that place.
        int place = Hero.Talents[2].Data == lost ? 2 : 0;
        // The other open slot is clicked first, so the click after it has to replace that choice.
        // With place 0 this is slot 2 and the other way round; slot 1 is the locked one.
        UiInput.Click(dialog.contentUsing.GetItem(2 - place)!.Host);
        UiInput.Click(dialog.contentUsing.GetItem(place)!.Host);
        UiInput.Click(dialog.contentDiscarded.GetItem(0)!.Host);
        game.Tap("置换");
        game.Tap("确定");
        game.See("置换成功");
        Assert.Same(lost, Hero.Talents[place].Data);
        Assert.Same(Hero.Talents[place], Cell(place).butShowInfo.Info);
        TheServerAgrees();
    }

    [Fact]
    public void What_is_ground_is_what_looked_picked_also_after_scrolling()
    {
        // One common stone and twenty kinds of his own, 18001 to 18020, fill more rows than a few
        // cells would, and 18020 is the last of them.
        Enter([(Common, 3), .. Enumerable.Range(OwnStone, 20).Select(stone => (stone, 2))]);
        SoulStonePowderDialog.Show();
        game.Tap("btnGrind");
        game.See("请添加精魄");

        // A hold stops at what he has; the minus puts one back.
        game.Hold($"{Common}", 2);
        game.Tap("cutButton");
        // So short a hold picks nothing but by the click that ends it.
        game.Hold("18020", 0.6f);
        var dialog = SoulStonePowderDialog.instance!;
        // Setting the data anew gives the cells other items. The picks must follow the item and
        // not the cell, so exactly the same two may be marked.
        dialog.scrollContent.setData([.. Client.Bag.GetItems(ItemType.SoulStone), Client.Me.CommonSoulStone], false);
        var marked = dialog.scrollContent.GetItemList().Cast<SoulStonePowderListItem>().Where(cell => cell.picked.cutButton.Host.Active);
        Assert.Equal([("18020", "1/2"), ($"{Common}", "2/3")], marked.Select(cell => (cell.Host.Name, cell.picked.txtAmount.Value)));

        game.Tap("btnGrind");
        game.See("化魂成功");
        // The two common stones give 1 dust each, and the one of 18020 gives what DustOf says.
        Assert.Equal((1, 1, 2 + SoulStonePowderDialog.DustOf(Client.Item.Item(18020)!)), (Amount(Common), Amount(18020), Amount(Dust)));
        TheServerAgrees();
    }

    [Fact]
    public void No_more_is_picked_than_the_dust_can_hold()
    {
        Enter((Common, 5), (Dust, 9997));
        SoulStonePowderDialog.Show();
        // From 9997 there is room for 2 more, so the third tap is refused although he has 5
        // stones.
        for (int i = 0; i < 3; i++) game.Tap($"{Common}");
        game.See("可容纳魂晶数已满！");
        game.See("9999/9999");
    }
}
