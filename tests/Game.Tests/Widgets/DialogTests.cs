/*
 * Drives the game's common dialogs as a player would, by taps, typed text and pointer input, and
 * in places by calling their handlers directly. Every test starts from the main menu, which the
 * constructor brings up after a login. Top gives the dialog in front, and where a test closes all
 * its dialogs, the dialog stack or CurrentDialog tells whether anything was left open. Many of the
 * checks concern order: what a callback may open, and what happens to a dialog that lies under
 * another.
 */
namespace Tests.Widgets;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;

[Collection("client")]
public sealed class DialogTests : IDisposable
{
    private readonly GameHost game = new();

    public DialogTests()
    {
        game.Login();
        MainUI.Show();
        UI.Load.CloseUI();
        game.Step();
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Assert.IsType wants the exact type, so each call also checks which dialog is in front.
    /// </summary>
    private static T Top<T>() where T : DialogUI => Assert.IsType<T>(UI.Dialog.GetBaseUI(UI.Dialog.CurrentDialog));
    /// <summary>
    /// The amount is the place in the list, counted from 1: Lines(30401, 30402) gives one of the
    /// first and two of the second.
    /// </summary>
    private static List<RewardItemInfo> Lines(params int[] ids) => [.. ids.Select((id, i) => new RewardItemInfo(id, i + 1))];

    [Fact]
    public void Rewards_gather_until_they_are_taken()
    {
        var story = new List<string>();
        GetItemDialog.Show("获得奖励", Lines(30401, 30402, 101, 102), () => story.Add("lost"));
        var dialog = Top<GetItemDialog>();
        // Four rewards fit into the fixed cells, of which there are five; the scrolling list stays
        // hidden.
        Assert.Equal((true, false, "恭喜你获得以下物品"), (dialog.goSimpleItems.Active, dialog.goLooplist.Active, dialog.labTip.Value));
        Assert.Equal([true, true, true, true, false], dialog.itemList.Select(cell => cell.Host.Active));
        Assert.Equal("x2", dialog.itemList[1].item.labAmount!.Value);

        // A second gift takes the place of the callback, and its own answer gives a third one and closes what lies below.
        GetItemDialog.Show("扫荡奖励", Lines(30501, 30502, 30503), () =>
        {
            story.Add("closed");
            GetItemDialog.Show("又一份", Lines(60101), () => story.Add("closed again"));
        }, "", canClick: false);
        game.Play(1);
        // The same dialog now holds 4 + 3 = 7 rewards, too many for the cells, and has taken the
        // title and tip of the second call.
        Assert.Equal((false, 7, "扫荡奖励", ""),
            (dialog.goSimpleItems.Active, dialog.scrollContent.GetItemList().Length, dialog.labTitle.Value, dialog.labTip.Value));
        Assert.True(dialog.GoEmptyClick.Active);

        game.Tap("确定");
        var next = Top<GetItemDialog>();
        Assert.NotSame(dialog, next);
        // The seven rewards must be cleared before the callback runs, or the third gift would join
        // them and make eight.
        Assert.Single(GetItemDialog.Rewards);
        game.Tap("确定");
        Assert.Equal(["closed", "closed again"], story);
        Assert.Equal("Dialog_MainMenu_Main", UI.Dialog.CurrentStack.ToString());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_long_list_of_rewards_comes_back_from_under_a_menu()
    {
        GetItemDialog.Show("获得奖励", Lines(30401, 30402, 30403, 30501, 30502, 30503));
        game.Play(1);
        PackageBoard.Show();
        game.Play(1);
        UI.Dialog.CloseUI();
        game.Play(1);
        // The list has to be filled again when the menu above it closes, with the same six entries
        // and none twice.
        Assert.Equal(6, Top<GetItemDialog>().scrollContent.GetItemList().Length);
    }

    [Fact]
    public void Rewards_join_those_that_lie_under_another_dialog()
    {
        GetItemDialog.Show("获得奖励", Lines(30401));
        CommonRuleDialog.Show("规则", "一");
        GetItemDialog.Show("获得奖励", [new EquipInfo([2001, 1, 3, 0, 10, new JArray(), new JArray(), new JArray()])]);
        UI.Dialog.CloseUI();
        Assert.Equal(2, Top<GetItemDialog>().itemList.Count(cell => cell.Host.Active));
        game.Tap("确定");
        // One tap is enough, since the second gift went into the dialog below and opened none of
        // its own.
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);
    }

    [Fact]
    public void A_dialog_is_as_high_as_its_text_until_that_has_to_scroll()
    {
        // Measures the frame around the text, half a second after opening so that the layout has
        // settled, and closes the dialog again for the next measurement.
        float HeightWith(int lines)
        {
            CommonRuleDialog.Show("规则", string.Join('\n', Enumerable.Repeat("每日可挑战五次。", lines)));
            game.Play(0.5f);
            float height = Top<CommonRuleDialog>().txtTitle.Host.GetAbove<Layers>()!.Host.Parent!.Rect!.Height;
            UI.Dialog.CloseUI();
            game.Step();
            return height;
        }

        // Six more lines must add 240 to 360 units, which is 40 to 60 for each line.
        Assert.InRange(HeightWith(12) - HeightWith(6), 6 * 40, 6 * 60);
        // Both texts are beyond the greatest height, so the frame no longer grows.
        Assert.Equal(HeightWith(40), HeightWith(80));
    }

    [Fact]
    public void A_dialog_that_asks_for_one_text_takes_it_without_a_tap()
    {
        string? answer = null;
        TextInputDialog.Show("", text => answer = text, "修改公告");
        game.Play(0.5f);
        // No field has been tapped, so the text arrives only if the dialog took the focus by
        // itself.
        Input.FeedText("云起");
        game.Step();
        game.Tap("确定");
        Assert.Equal("云起", answer);
    }

    [Fact]
    public void The_plus_beside_the_gems_leads_to_more()
    {
        var plus = ShownElements.Find("labGem").Single().AllBelow<Image>().Last();
        // Reach gives a point at which the element can be hit; without one, Value throws and the
        // test fails here.
        var point = ShownElements.Reach(plus.Host)!.Value;
        Input.FeedPointer(point, true);
        Input.FeedPointer(point, false);
        game.Until(() => UI.Dialog.CurrentStack.GetTypeList().Contains(DiamondDialog.ThisInfo.Type), seconds: 3);
    }

    [Fact]
    public void A_hero_among_the_rewards_is_introduced_once()
    {
        var met = new List<string>();
        // A hero without a reward line adds only the name, as a null amount appends nothing. 南宫墨
        // comes with the 20 of the line whose OriginItem is the hero.
        Client.EventMgr.OnGetNewHero = (hero, line) => met.Add(hero.Name + line?.Amount);
        GetItemDialog.Show("获得奖励", new List<RewardItemInfo> { new(8001, 1), new(18004, 20) { OriginItem = new(8004, 1) } });
        game.Step();
        GetItemDialog.Show("获得奖励", Lines(8002));
        game.Step();
        Assert.Equal(["云归鹤", "南宫墨20"], met);
    }

    /// <summary>
    /// The limits are 1 and 99. An opening amount of 0 or of 99 itself becomes 1, while typed
    /// amounts are held to the nearer limit, even one too large for an int. A lone minus sign is no
    /// number and leaves the 50 as it was.
    /// </summary>
    [Theory]
    [InlineData(50, "", 50)]
    [InlineData(99, "", 1)]
    [InlineData(0, "", 1)]
    [InlineData(50, "500", 99)]
    [InlineData(50, "0", 1)]
    [InlineData(50, "99999999999", 99)]
    [InlineData(50, "-", 50)]
    public void An_amount_stays_within_its_limits(int first, string typed, int expected)
    {
        int confirmed = 0;
        CommonAmountInputDialog.Show(1, 99, amount => confirmed = amount, first);
        var dialog = Top<CommonAmountInputDialog>();
        if (typed.Length > 0) dialog.OnValueChange(typed);
        Assert.Equal(expected.ToString(), dialog.iptfAmount.Value);
        dialog.OnClickReduce();
        dialog.OnClickAdd();
        dialog.OnClickConfig();
        // Reducing and adding cancel out, 50 to 49 to 50, except at the lower limit: 1 can't be
        // reduced, so adding makes it 2.
        Assert.Equal(Math.Max(2, expected), confirmed);
    }

    [Fact]
    public void Choosing_goes_on_until_it_is_cancelled()
    {
        Client.Bag.AcquireItemInfo(30402)!.SetAmount(2, null);
        var used = new List<ItemData>();
        CommonChooseDialog.Show([new(30401, 0), new(30402, 2)], item =>
        {
            used.Add(item);
            item.ChangeAmount(-1);
        }, "选择", "", isCloseOK: false);
        var dialog = Top<CommonChooseDialog>();
        Assert.Equal([true, true, false, false, false, false], dialog.Item.Select(entry => entry.Host.Parent!.Active));
        // Nothing has been picked by hand, yet 30402 is used, because he has none of 30401. The
        // dialog stays open through both taps, which bring the amount from 2 to 0 and turn the
        // icon grey.
        game.Tap("确定");
        game.Tap("确定");
        Assert.Equal([30402, 30402], used.Select(item => item.ID));
        Assert.True(dialog.Item[1].sprIcon.IsGrey);
        // What he lacks is explained, not chosen.
        dialog.Item[0].OnPointerClick(new PointerEvent());
        // The amount carries markup tags, which are stripped before comparing.
        Assert.Equal("拥有 0 件", System.Text.RegularExpressions.Regex.Replace(Top<ItemInfoTipDialog>().txtAmount.Value, "<.*?>", ""));
        UI.Dialog.CloseUI();
        game.Tap("取消");
        Assert.Equal("Dialog_MainMenu_Main", UI.Dialog.CurrentStack.ToString());
    }

    [Fact]
    public void An_answer_may_open_another_dialog()
    {
        TextInputDialog.Show("", text => CommonRuleDialog.Show(text, "rule"), "first");
        Top<TextInputDialog>().IpfInput.Value = "typed";
        game.Tap("确定");
        // The new dialog must survive the closing of the one whose callback opened it.
        Assert.Equal("typed", Top<CommonRuleDialog>().txtTitle.Value);
        UI.Dialog.CloseUI();
        game.Step();
        Assert.Equal("Dialog_MainMenu_Main", UI.Dialog.CurrentStack.ToString());
    }
}
