/*
 * Works the equipment screens by tapping captions and element names, then checks both what is
 * shown and the client's objects behind it. PieceTests.Begin supplies the player and the rings.
 * EquipBoard.Show opens a page by number: 0 for smelting, 1 for gems, 2 for forging and 3 for
 * strengthening. Answers arrive some frames after a tap, so a step that depends on one is preceded
 * by a wait for the state it needs.
 */
namespace Tests.Equipment;

using GameClient;
using GameUI;
using Tests.Heroes;
using Tests.Tasks;

/// <summary>The screens, worked by hand.</summary>
[Collection("client")]
public class WorkshopTests
{
    private const int Ring = 2001, Lead = 8001001;

    private static EquipInfo Piece(int number = 1) => Client.Equip.GetInfo(Ring, number)!;

    [Fact]
    public void A_piece_is_put_on_strengthened_and_taken_off()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 20, 1.9, 2.9));
        var ring = Piece();
        EquipInfoTipDialog.Show(ring, null);
        game.Tap("穿戴");
        // Only one of the two heroes is up to it.
        game.See("Lv.30");
        Assert.False(GameHost.IsShown("Lv.10"));
        game.Tap("装备");
        game.Until(() => ring.Hero is not null);

        game.Tap("强化");
        // The page must hold this ring before the furnace is filled, or the taps could meet a page
        // that isn't ready.
        game.Until(() => IntensifyPage.Instance?.info == ring);
        game.Tap("goAdd");
        game.Tap("确定");
        // The chosen charm lifts the chance to 100, and only then is the start tapped; otherwise
        // the attempt could fail and the level never reach 1.
        game.Until(() => IntensifyPage.Instance!.successRate == 100);
        game.Tap("btnStart");
        game.Until(() => ring.IntensifyLevel == 1);
        game.See("下级属性（+2）");
        // The charm would make the next try certain, too, and has left the furnace.
        Assert.Equal(ring.GetEquipIntensifyData()!.SucProbability, IntensifyPage.Instance!.successRate);
        // The amount shown for each charm must equal what is owned, so none is still set aside for
        // the furnace.
        Assert.All(IntensifyPage.Charms, charm => Assert.Equal(charm.NowAmount, IntensifyPage.Instance.GetSymbolAmount(charm)));
        Assert.True(game.Claim(Client.Task.Item(1041101)!.GetReward));

        EquipInfoTipDialog.Show(ring, null);
        game.Tap("卸下");
        game.Until(() => ring.IsMyEquip);
        game.See("穿戴");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_tap_explains_a_material_and_the_piece_on_the_anvil()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 20, 1.9, 2.9));
        EquipBoard.Show(2);
        game.Tap("matIcons");
        game.See("获取途径");
        UI.Dialog.CloseUI();
        game.Tap("强化");
        game.Tap("equipIcon");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_EquipInfoTip);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Stamina_and_gold_that_have_grown_back_pay_for_the_work()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 5, 2.5), Belongings.Piece(Ring, 1, 5, 2.5));
        // The second ring gets a hole and a gem while there is still stamina to pay for them.
        Piece(2).Trepan(0, 77101, null);
        game.WaitForAnswers();
        Piece(2).Inlay(0, 60601, null);
        game.WaitForAnswers();
        // Sets both balances to zero as of a day ago, 86400 seconds, so that whatever can be spent
        // has grown back since. A check that looked at the stored value instead of the present one
        // would find nothing to pay with.
        void SpendAllADayAgo()
        {
            long then = Client.System.NowTimeStamp - 86400;
            Client.Me.Stamina.SetValue(0, then);
            Client.Me.Gold.SetValue(0, then);
        }

        SpendAllADayAgo();
        Assert.Equal(StoneState.CanUpdate, Piece(2).GetStoneInfos[0].State);
        EquipBoard.Show(0);
        game.Tap("多选");
        // Green selects the second ring, which holds the gem; the first counts as purple.
        game.Tap("绿");
        game.Tap("btnSmelt");
        game.See("熔炼获得");
        game.Tap("确定");

        // Smelting has touched the balances, so they are set back once more before the compounding
        // is tried.
        SpendAllADayAgo();
        GemStoneComposeDialog.Show();
        // The gem is tapped by its count: nine in stock, less the one set, plus the one returned.
        game.Tap("btnChoose");
        // The smelted piece has given its gem back.
        game.Tap("9");
        game.Tap("合成");
        game.See("合成获得");
    }

    [Fact]
    public void A_drill_for_other_levels_is_refused()
    {
        // The ring is for level 50, beyond the 40 that the offered drill reaches.
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 50, 2.5));
        EquipBoard.Show(1);
        game.Tap("stones");
        game.See("选择开孔物品");
        game.Tap("确定");
        game.See("青铜钻 只能开启 1 - 40 等级的装备！");
    }

    [Fact]
    public void The_strip_marks_the_piece_on_the_anvil()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 5, 2.5), Belongings.Piece(Ring, 1, 5, 2.5));
        EquipBoard.Show(3);
        game.Play(1);
        var page = IntensifyPage.Instance!;
        // The query runs afresh at each call and walks the cells as they are then, so a mark left
        // on the old piece would show up as a second entry.
        IEnumerable<EquipInfo?> Marked() =>
            page.Content.GetItemList().Cast<EquipListPageItem>().Where(cell => cell.goSelected.Active).Select(cell => cell.info);
        // Nothing has been chosen yet: the page puts the first ring on the anvil by itself.
        Assert.Equal([Piece(1)], Marked());
        page.SetData(Piece(2));
        Assert.Equal([Piece(2)], Marked());
    }

    [Fact]
    public void Gems_are_set_by_hand()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 20, 1.9, 2.9));
        EquipBoard.Show(1);
        game.Tap("goLock");
        game.Tap("确定");
        // The second confirmation must wait until the notice has been queued, since both are
        // tapped by the same caption.
        game.Until(() => NoticeTip.TipDatas.Count > 0);
        game.Tap("确定");
        game.See("可镶嵌");
        game.Tap("1级赤玉\n攻击+8");
        game.Tap("确定");
        game.See("攻击+8");
        Assert.Equal(60601, Piece().GetGems[0]);

        // There are more of them: the first tap offers a better gem, the second takes this one out.
        game.Tap("stones");
        game.See("升级");
        game.Tap("stones");
        game.Tap("确定");
        game.See("可镶嵌");
        // Zero, not -1: taking the gem out leaves the hole open.
        Assert.Equal(0, Piece().GetGems[0]);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Forging_shows_what_it_made_and_smelting_takes_what_is_chosen()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 1, 5, 2.5), Belongings.Piece(Ring, 3, 5, 2.5));
        EquipBoard.Show(2);
        // The simplest recipe, whose materials are there.
        BuildPage.instance!.SetData(Client.Equip.EquipBuilds[101]);
        game.Tap("普通铸造");
        game.See("获得打造装备");
        Assert.Equal(3, Client.Equip.GetInfo().Count);
        game.Tap("确定");
        // Going to the store and back has to return to the forging page.
        StoreBoard.Show();
        game.Tap("btnBack");
        game.See("普通铸造");

        game.Tap("熔炼");
        game.Tap("多选");
        // Purple takes the second ring and spares the first. Smelting purple asks for
        // confirmation, which green did not, so cancelling is tried first and must leave the ring
        // in the bag.
        game.Tap("紫");
        game.Tap("btnSmelt");
        game.Tap("取消");
        Assert.NotNull(Client.Equip.GetInfo(Ring, 2));
        game.Tap("btnSmelt");
        game.Tap("确认");
        game.See("熔炼获得");
        Assert.Null(Client.Equip.GetInfo(Ring, 2));
        Assert.NotNull(Client.Equip.GetInfo(Ring, 1));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_chosen_piece_that_is_put_on_from_its_tip_is_not_smelted()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 3, 20, 2.5), Belongings.Piece(Ring, 3, 20, 2.4));
        var ring = Piece();
        EquipBoard.Show(0);
        game.Tap("多选");
        // Both rings are purple, so both are chosen here, including the one about to be put on.
        game.Tap("紫");
        EquipInfoTipDialog.Show(ring, null);
        game.Tap("穿戴");
        game.See("Lv.30");
        game.Tap("装备");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_EquipInfoTip);
        UI.Dialog.CloseUI();

        game.Tap("btnSmelt");
        game.Tap("确认");
        game.See("熔炼获得");
        // The worn ring has dropped out of the choice and is still the same object. GetInfo lists
        // only unworn pieces, so an empty list means the other ring was smelted.
        Assert.Same(ring, Client.Me.GetMyHero(Lead)!.Equips[0]);
        Assert.Empty(Client.Equip.GetInfo());
    }

    [Fact]
    public void What_was_being_forged_at_logout_is_not_shown_to_the_next_player()
    {
        using var game = PieceTests.Begin(Belongings.Piece(Ring, 1, 5, 2.5));
        EquipBoard.Show(2);
        BuildPage.instance!.SetData(Client.Equip.EquipBuilds[101]);
        game.Tap("普通铸造");
        // The shield is up while the forging is under way, so the logout falls before its result
        // has been shown.
        game.Until(() => UI.Help.CurrentHelp == UIType.Help_Sheild);
        game.Logout();
        game.Login();
        // Fifty steps of 0.1 cover five seconds. Looking after each step catches a dialog that
        // appears only briefly.
        for (int i = 0; i < 50; i++)
        {
            game.Play(0.1f);
            Assert.False(GameHost.IsShown("获得打造装备"));
        }
    }
}
