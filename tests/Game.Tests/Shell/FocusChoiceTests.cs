/*
 * Plays the client with the keys of a remote control at level 60 and checks which element has the
 * focus after a board opens, a button vanishes or the player goes back. TelevisionPlay supplies
 * the game and the helpers MoveTo, Press and Focused; where the way to an element does not matter,
 * a test sets the focus through FocusManager.Ins. A board usually gets a second of play before the
 * focus is read, since the focus settles while frames run. Where a key must not spend anything,
 * the test compares the player's currency before and after it.
 */
namespace Tests.Shell;

using Engine;
using Game;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>Where the focus of a remote control goes by itself.</summary>
[Collection("client")]
public sealed class FocusChoiceTests() : TelevisionPlay(level: 60)
{
    [Fact]
    public void The_towers_ranking_begins_on_its_tab_and_the_back_key_returns_to_the_tower_however_soon()
    {
        MazeTowerBoard.Show();
        game.Play(1);
        // The back key follows the confirm key after these pauses, from at once to long after the
        // board has settled.
        foreach (float pause in new[] { 0, 0.03f, 0.1f, 0.8f })
        {
            MoveTo("排行");
            Press(Key.Confirm, pause);
            Assert.Equal(RankingBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
            // Only the pause of 0.8 is long enough to expect the focus on the tab; the shorter
            // ones test just the way back.
            if (pause > 0.5f) Assert.Equal("登塔", Focused);
            Press(Key.Escape);
            Assert.Equal((MazeTowerBoard.ThisInfo.Type, "挑战"), (UI.Dialog.CurrentMenu, Focused));
        }
    }

    [Fact]
    public void A_trial_begins_on_the_highest_level_that_the_player_is_up_to_and_the_back_key_returns_to_its_chapter()
    {
        TrialsBoard.Show();
        game.Play(1);
        // The expected chapter comes from the client's own data, so the test holds whichever
        // chapters are open today.
        var open = Client.Trial.GetAllChapters().Last(static chapter => chapter.TodayCanEnter);
        MoveTo(open.Name);
        Press(Key.Confirm);
        Assert.Equal(TrialsLevelBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
        // The 60 must match the level given to the base class. Last finds the highest level only
        // because the levels are listed in rising order.
        Assert.Equal(open.Trials.Values.Last(static level => level.Data.EnterLevel <= 60).Data.MapName, Focused);

        // From there he is led no more.
        var lowest = open.Trials.Values.First().Data.MapName;
        MoveTo(lowest);
        Press(Key.Confirm);
        Assert.Equal(UIType.Dialog_GetItemPreview, UI.Dialog.CurrentDialog);
        // The first press closes just the preview and must leave the focus on the lowest level;
        // the second leaves the menu.
        Press(Key.Escape);
        Assert.Equal((UIType.None, lowest), (UI.Dialog.CurrentDialog, Focused));
        Press(Key.Escape);
        Assert.Equal((TrialsBoard.ThisInfo.Type, open.Name), (UI.Dialog.CurrentMenu, Focused));
    }

    [Fact]
    public void The_campaigns_map_begins_on_the_wanted_level_or_on_that_of_the_team()
    {
        var here = Client.Campaign.GetNowHookCampaign()!;
        // The null in front stands for opening the map without a wish, which must lead to the
        // level where the team is now.
        foreach (var wanted in here.Data.Chapter!.Campaigns.Values.Prepend(null))
        {
            AdventureWorldBoard.Show(wanted?.Data);
            game.Play(1);
            // If the focus is on no level item the left out part yields null, which differs from
            // the expected level and fails the test.
            Assert.Equal(wanted ?? here, FocusManager.Ins.CurrentFocusItem!.GetAbove<AdventureLevelItem>()?.info);
            Press(Key.Escape);
        }
    }

    [Fact]
    public void On_a_new_level_of_the_road_the_focus_waits_beside_the_button_that_calls_the_boss()
    {
        Press(Key.Confirm);
        game.Until(() => Focused == "进入下一关");
        // As after each boss before, when arrows have led away and back.
        Press(Key.Right);
        Press(Key.Left);
        Press(Key.Confirm);
        // Both conditions are needed: the boss can be called only when its button is there and the
        // slider has gone.
        game.Until(() => GameHost.IsShown("挑战大妖") && !GameHost.IsShown("mazeTimeSlider"), 60);
        // One step to the left reaches the button, which shows that the focus waited beside it and
        // that a confirm key pressed too often would not have called the boss.
        Press(Key.Left);
        Assert.Equal("挑战大妖", Focused);

        // It is still marked when the server has refused the fight.
        game.OnServer(me => me.Energy(-Client.Me.AdventureValue.NowValue));
        Press(Key.Confirm);
        // The refusal leads back to the board, where the same button must have both the focus and
        // its mark.
        game.Until(() => UI.Dialog.CurrentMenu == AdventurePlayBoard.ThisInfo.Type);
        game.Play(1);
        Assert.Equal("挑战大妖", Focused);
        Assert.True(GameHost.IsShown("traContent"), "no mark");
    }

    [Fact]
    public void The_tower_moves_to_the_current_floor_and_not_past_it()
    {
        MazeTowerBoard.Show();
        game.Until(() => Focused == "挑战");
        MoveTo("当前层");
        Press(Key.Confirm);
        // The tap is the check: it needs the button of the current floor within reach after the
        // tower has moved.
        game.Tap("挑战");
    }

    [Fact]
    public void The_back_key_returns_to_the_entry_that_unfolds_with_the_main_screen()
    {
        MoveTo("神器");
        Press(Key.Confirm);
        Assert.Equal(ArtifactBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
        // The entry belongs to those that unfold, so the screen has to bring them out again before
        // the focus can return to it.
        Press(Key.Escape);
        Assert.Equal("神器", Focused);
    }

    [Fact]
    public void The_back_key_leaves_the_choice_of_heroes_to_give_up_before_their_list()
    {
        HeroListBoard.Show();
        game.Play(1);
        MoveTo("分解英雄");
        Press(Key.Confirm);
        Assert.True(HeroListBoard.instance!.IsDefuse);
        // Giving up heroes is a mode of the same board. The first press ends only the mode, so the
        // menu stays; the second goes to the main screen.
        Press(Key.Escape);
        Assert.Equal((HeroListBoard.ThisInfo.Type, false), (UI.Dialog.CurrentMenu, HeroListBoard.instance.IsDefuse));
        Press(Key.Escape);
        Assert.Equal(UIType.Dialog_MainMenu_Main, UI.Dialog.CurrentMenu);
    }

    [Fact]
    public void The_event_shop_begins_on_what_an_item_is_not_on_its_price()
    {
        ActivityShopBoard.Show();
        game.Play(1);
        // Confirming without any move tells where the focus began: the item opens its description,
        // the price would not.
        Press(Key.Confirm);
        Assert.Equal(ItemInfoTipDialog.ThisInfo.Type, UI.Dialog.CurrentDialog);
    }

    [Fact]
    public void From_the_adverts_an_arrow_leads_on_to_the_building_beside_them()
    {
        MoveTo("nextAdvert");
        Press(Key.Right);
        Assert.NotNull(FocusManager.Ins.CurrentFocusItem!.GetAbove<OfficerName>());
    }

    [Fact]
    public void The_arena_begins_on_its_first_opponent_also_after_a_fight()
    {
        game.Join(level: 60).Ask("Arena.GetArenaState");
        ArenaBoard.Show();
        game.Play(1);
        Assert.Equal("挑战", Focused);
        Press(Key.Confirm);
        Press(Key.Confirm);
        game.Until(static () => GameManager.ins is { NotInBattle: false, GameMode: GameMode.Arena });
        // Declares the fight won at once instead of playing it out. The loop below then confirms
        // its way through the results until the arena's board is back.
        GameManager.ins!.GameWin(null);
        game.See("伤害统计");
        while (UI.Dialog.CurrentMenu != ArenaBoard.ThisInfo.Type) Press(Key.Confirm, 1);
        game.Play(2);
        Assert.Equal("挑战", Focused);
    }

    [Fact]
    public void A_button_that_comes_in_the_place_of_the_focused_one_gets_the_focus()
    {
        RingTaskBoard.Show();
        game.Play(1);
        Assert.NotNull(FocusManager.Ins.CurrentFocusItem!.Get<RingTaskItem>());
        Press(Key.Confirm);
        Assert.Equal("接受任务", Focused);
        // Accepting the task takes the accept button away, and the button that finishes the task
        // for gems appears in its place.
        Press(Key.Confirm);
        Assert.Equal("元宝完成", Focused);
    }

    [Fact]
    public void The_key_that_puts_a_chest_in_pays_for_nothing_when_pressed_again()
    {
        HomeAdmireStarBoard.Show();
        game.Play(1);
        MoveTo("放入木匣");
        Press(Key.Confirm);
        // The second press goes to whatever has the focus after the first. It must bring up what
        // the chest can hold, not a payment.
        Press(Key.Confirm);
        game.See("木匣可获得物品");
    }

    [Fact]
    public void The_key_that_closes_what_a_call_has_brought_calls_no_second_time()
    {
        AltarBoard.Show();
        game.Play(1);
        var altar = ShownElements.Find("灵霄宝鉴").First().GetAbove<AltarItem>()!;
        FocusManager.Ins.Focus(altar.AltarButton1.Get<FocusItem>());
        Press(Key.Confirm);
        Assert.Equal(UIType.Dialog_CallItem, UI.Dialog.CurrentDialog);
        // Read after the first call was paid, so any later difference would come from a second
        // call.
        var gems = Client.Me.Gem.Amount;
        while (UI.Dialog.CurrentDialog == UIType.Dialog_CallItem) Press(Key.Confirm);
        // Closing the dialog must bring the focus back to the same altar, or the next press would
        // test some other button.
        Assert.Equal(altar, FocusManager.Ins.CurrentFocusItem!.GetAbove<AltarItem>());
        Press(Key.Confirm);
        // A call would be paid for only with the server's answer, so the amount is compared after
        // the answers are in.
        game.WaitForAnswers();
        Assert.Equal(gems, Client.Me.Gem.Amount);
    }

    [Fact]
    public void The_key_that_brings_a_piece_to_the_workshop_does_nothing_to_it()
    {
        PackageBoard.Show();
        EquipBoard.ShowPiece(3, Client.Equip.allEquipList.First());
        game.Play(1);
        Assert.Equal(EquipBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
        // The board has been open for a second and nothing was chosen, so the confirm key must not
        // start work that costs gold.
        var gold = Client.Me.Gold.NowValue;
        Press(Key.Confirm);
        game.WaitForAnswers();
        Assert.Equal(gold, Client.Me.Gold.NowValue);
    }

    [Fact]
    public void The_confirm_key_explains_a_piece_on_the_anvil_when_held_and_chooses_it_when_pressed()
    {
        EquipBoard.Show(0);
        game.Play(1);
        var cell = Newest.Of<EquipDefuseItem>()!;
        FocusManager.Ins.Focus(cell.Get<FocusItem>());
        // The key goes down without coming up, which Press cannot do; a second of play turns it
        // into a long press.
        Input.FeedKey(Key.Confirm, true);
        game.Play(1);
        Assert.Equal(UIType.Dialog_EquipInfoTip, UI.Dialog.CurrentDialog);
        Input.FeedKey(Key.Confirm, false);
        game.Play(1);
        Press(Key.Escape);
        // Lifting the key after a long press must not also choose the piece, hence the false for
        // goSelected.
        Assert.Equal((UIType.None, cell.Get<FocusItem>(), false), (UI.Dialog.CurrentDialog, FocusManager.Ins.CurrentFocusItem, cell.goSelected.Active));
        Press(Key.Confirm);
        Assert.True(cell.goSelected.Active);
    }

    [Fact]
    public void From_a_button_that_vanishes_the_focus_goes_to_the_nearest()
    {
        RankingBoard.Show();
        game.Play(1);
        Press(Key.Right);
        MoveTo("官职");
        // Switching the element off is the first way to vanish. The focus moves once some frames
        // have run.
        FocusManager.Ins.CurrentFocusItem!.Host.Active = false;
        game.Play(0.5f);
        Assert.Equal("神器", Focused);

        // Transparency is the second way: the element stays active, yet at alpha 0 it may not keep
        // the focus.
        FocusManager.Ins.CurrentFocusItem!.Host.Add<CanvasGroup>().alpha = 0;
        game.Play(0.5f);
        Assert.Equal("侠义", Focused);
    }

    [Fact]
    public void The_main_screen_gives_the_focus_back_to_the_entry_that_led_away()
    {
        MoveTo("排行榜");
        Press(Key.Confirm);
        Assert.Equal(RankingBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
        Press(Key.Escape);
        Assert.Equal((UIType.Dialog_MainMenu_Main, "排行榜"), (UI.Dialog.CurrentMenu, Focused));

        // Buildings are told from flat buttons by their type; the name that identifies one belongs
        // to the parent of its focus item.
        var building = FocusManager.Ins.CurrentFocusItems!.Find(item => item is Focus3DItem && item.Host.Parent?.Name == "Arena");
        FocusManager.Ins.Focus(building);
        game.Play(1);
        Press(Key.Confirm);
        Assert.Equal(ArenaBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
        Press(Key.Escape);
        Assert.Equal((UIType.Dialog_MainMenu_Main, building), (UI.Dialog.CurrentMenu, FocusManager.Ins.CurrentFocusItem));

        // Also after a dialog that came by itself.
        Press(Key.Right);
        // Whatever lies to the right will do, as it is only compared with the focus after the
        // dialog has closed.
        building = FocusManager.Ins.CurrentFocusItem;
        OptionDialog.Show();
        game.Play(1);
        Press(Key.Escape);
        Assert.Equal((UIType.None, building), (UI.Dialog.CurrentDialog, FocusManager.Ins.CurrentFocusItem));
    }

    [Theory]
    [InlineData("召唤", Key.Left, "练武台")]
    [InlineData("试炼", Key.Left, "召唤")]
    [InlineData("太古邪神", Key.Up, "镇妖塔")]
    [InlineData("封神台", Key.Down, "登仙台")]
    public void Beside_a_building_comes_the_next(string from, Key key, string next)
    {
        FocusManager.Ins.Focus(FocusManager.Ins.CurrentFocusItems!.Find(item => SignOf(item) == from));
        game.Play(1);
        Press(key);
        Assert.Equal(next, SignOf(FocusManager.Ins.CurrentFocusItem));

        // Flat items give null, so a button with the same caption as a building cannot be found by
        // mistake.
        static string? SignOf(FocusItem? item) => item is Focus3DItem ? item.Host.Parent!.AllBelow<Text>().First().Value : null;
    }

    [Fact]
    public void Between_the_top_bars_amounts_and_its_portrait_no_arrow_leaves_it()
    {
        var gold = FocusManager.Ins.CurrentFocusItems!.Find(item => item.Get<TopGoldButton>() is not null);
        FocusManager.Ins.Focus(gold);
        // Left must end on the portrait and right on the same gold button again; an arrow that
        // slipped out of the bar would fail one of the two checks.
        Press(Key.Left);
        Assert.NotNull(FocusManager.Ins.CurrentFocusItem!.Get<MyPlayerIcon>());
        Press(Key.Right);
        Assert.Equal(gold, FocusManager.Ins.CurrentFocusItem);
    }

    [Fact]
    public void Down_from_a_tab_comes_its_list_and_from_the_lowest_bar_nothing_that_is_out_of_sight()
    {
        RankingBoard.Show();
        game.Play(1);
        Press(Key.Down);
        // Index 0 is the first entry of the list. Outside a list the chain gives null and the
        // comparison fails.
        Assert.Equal(0, FocusManager.Ins.CurrentFocusItem?.GetAbove<BaseLoopListItem>()?.itemIndex);
        MoveTo("主城");
        Press(Key.Down);
        Assert.Equal("主城", Focused);
    }

    [Fact]
    public void Down_from_any_place_of_the_team_comes_the_button_that_ends_its_choice()
    {
        FightPrepareBoard.Show(FightPrepareClass.Adventure);
        game.Play(1);
        // The board opens with the focus on the button that ends the choice, so this first focus
        // is the target for the places below.
        var end = FocusManager.Ins.CurrentFocusItem;
        foreach (var place in FocusManager.Ins.CurrentFocusItems!.Where(item => item.Get<TeamMemberButton>() is not null))
        {
            FocusManager.Ins.Focus(place);
            Press(Key.Down);
            Assert.Equal(end, FocusManager.Ins.CurrentFocusItem);
        }
    }

    [Fact]
    public void A_closed_dialog_gives_the_focus_back_also_where_a_fight_waits()
    {
        UI.Dialog.ShowUI<WorldBossBoard>(WorldBossBoard.ThisInfo);
        game.Play(1);
        Assert.Equal("挑战", Focused);
        // Moving off the button that was focused first makes sure that the focus comes back to
        // where the player was and not to the start of the board.
        MoveTo("奖励");
        Press(Key.Confirm);
        Assert.NotEqual(UIType.None, UI.Dialog.CurrentDialog);
        Press(Key.Escape);
        Assert.Equal((UIType.None, "奖励"), (UI.Dialog.CurrentDialog, Focused));
    }

    [Fact]
    public void A_fights_result_marks_its_button_when_keys_count_again()
    {
        AdventureWinDialog.Show(null);
        game.Play(0.3f);
        // The button has the focus from the beginning, but the finger that marks it is missing at
        // 0.3 seconds and must be there after 1 second in all.
        Assert.Equal(("确定", UIType.None), (Focused, UI.Focus.CurrentFocus));
        game.Play(0.7f);
        Assert.Equal(("确定", UIType.Focus_FingerTip), (Focused, UI.Focus.CurrentFocus));
    }
}
