/*
 * Sends remote control keys to the main screen, its dialogs, notices and guides, and checks where
 * the focus lies, what is open and which callbacks ran. The base class logs a level 2 player in
 * and shows the main screen before each test. A test then opens something or moves the focus,
 * presses keys and compares. The focus manager, the UI and the notices are static, so the tests
 * share one collection, which keeps them from running in parallel.
 */
namespace Tests.Shell;

using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>The main screen by remote control.</summary>
[Collection("client")]
public sealed class TelevisionTests() : TelevisionPlay(level: 2)
{
    [Fact]
    public void The_focus_begins_on_a_dialogs_main_button_and_on_the_first_entry_of_a_list_that_leads()
    {
        UI.Dialog.ShowUI<InviteCodeDialog>(InviteCodeDialog.ThisInfo);
        game.Play(1);
        Assert.Equal("兑换", Focused);
        // Also when something was typed.
        Press(Key.Up);
        Press(Key.Down);
        Assert.Equal("兑换", Focused);
        Press(Key.Escape);
        UI.Dialog.ShowUI<PackageBoard>(PackageBoard.ThisInfo);
        game.Play(1);
        Assert.Equal(0, FocusManager.Ins.CurrentFocusItem?.Get<ItemPackageGrid>()?.itemIndex);
    }

    [Fact]
    public void After_a_question_the_focus_is_where_it_was()
    {
        MoveTo("更多");
        NoticeTip.Show(new NoticeTipData("去吗？", 1, "确定", null));
        game.Play(1);
        // The question has one button, so the key must leave the focus there and not move it on
        // the screen behind.
        Press(Key.Down);
        Assert.Equal("确定", Focused);
        Press(Key.Confirm);
        Assert.Equal("更多", Focused);

        MoveTo("任务");
        // Here the back key itself raises the question. A second press takes it away, and the
        // focus must return to the entry it came from.
        Press(Key.Escape);
        Assert.Equal("退出", Focused);
        Press(Key.Escape);
        Assert.Equal("任务", Focused);
    }

    [Fact]
    public void The_focus_comes_back_with_the_city_when_a_dialog_closes()
    {
        MoveTo("设置");
        // The first round closes the dialog by confirming on its close button, the second by the
        // back key. The second can only open the dialog again because the first gave the focus
        // back to the same entry.
        foreach (var close in new[] { Key.Confirm, Key.Escape })
        {
            Press(Key.Confirm);
            Assert.Equal(UIType.Dialog_Option, UI.Dialog.CurrentDialog);
            FocusManager.Ins.Focus(ShownElements.Find("btnClose").First().Get<FocusItem>());
            Press(close);
            Assert.Equal((UIType.None, "设置"), (UI.Dialog.CurrentDialog, Focused));
        }
        // With nothing left to close the back key asks whether to leave.
        Press(Key.Escape);
        Assert.True(GameHost.IsShown("是否确认退出游戏？"));
        Press(Key.Escape);
        Assert.False(GameHost.IsShown("是否确认退出游戏？"));
    }

    [Fact]
    public void The_confirm_key_closes_a_dialog_that_has_nothing_to_press()
    {
        OptionDialog.Show();
        game.Play(1);
        // With GetWayContent hidden the tip offers nothing to press. The confirm key must then
        // close the tip alone and leave the options dialog below it open.
        UI.Dialog.ShowUI<ItemInfoTipDialog>(ItemInfoTipDialog.ThisInfo, tip => tip.GetWayContent.Host.Active = false);
        game.Play(1);
        Press(Key.Confirm);
        Assert.Equal(UIType.Dialog_Option, UI.Dialog.CurrentDialog);
        Assert.IsNotType<FocusBackdrop>(FocusManager.Ins.CurrentFocusItem);
    }

    [Fact]
    public void A_step_back_passes_over_a_reveal_whose_heroes_have_all_been_seen()
    {
        var hero = Client.Hero.GetBaseData(8002)!;
        GetHeroBoard.Show(hero, null);
        HeroListBoard.Show();
        // The list now lies over the reveal. With no heroes waiting the reveal has nothing to
        // show, so closing the list must lead past it to the main menu.
        GetHeroBoard.ForgetWaiting();
        UI.Dialog.CloseUI();
        game.Play(1);
        Assert.Equal(UIType.Dialog_MainMenu_Main, UI.Dialog.CurrentMenu);
    }

    [Fact]
    public void The_main_screen_begins_on_its_call_and_the_hero_list_on_its_first_hero()
    {
        Assert.NotNull(MainUI.instance!.goFirstFocus.AllBelow<FocusItem>().Find(item => item == FocusManager.Ins.CurrentFocusItem));
        HeroListBoard.Show();
        game.Play(2);
        Assert.Equal(0, FocusManager.Ins.CurrentFocusItem?.Get<HeroListItem>()?.itemIndex);
    }

    [Fact]
    public void The_confirm_key_answers_nothing_that_came_while_it_was_held()
    {
        // The key goes down before the question exists and comes up after it. That release must
        // not count as an answer, so the focus is still on the question's button afterwards; only
        // the complete press further down answers it.
        Input.FeedKey(Key.Confirm, true);
        game.Step();
        NoticeTip.Show(new NoticeTipData("去吗？", null));
        game.Play(1);
        Assert.Equal("确定", Focused);
        Input.FeedKey(Key.Confirm, false);
        game.Play(1);
        Assert.Equal("确定", Focused);
        Press(Key.Confirm);
        Assert.Empty(NoticeTip.TipDatas);
    }

    [Fact]
    public void The_back_key_closes_a_question_however_soon()
    {
        NoticeTip.Show(new NoticeTipData("去吗？", null));
        // No time is played between showing the question and the key, so the question must accept
        // the back key from its first step.
        Press(Key.Escape);
        Assert.Empty(NoticeTip.TipDatas);
    }

    [Fact]
    public void The_frame_goes_round_the_name_under_an_entry()
    {
        MoveTo("排行榜");
        game.Play(1);
        // The entry is matched by name, and the first match that carries the text itself is taken.
        // A point on the lower edge of that text, in world coordinates, must lie inside the frame,
        // which fails if the frame surrounds the picture only.
        var name = ShownElements.Find("排行榜").First(o => o.Get<Text>() is not null);
        Assert.True(UI.Focus.GetBaseUI<FocusFingerTip>(UIType.Focus_FingerTip)!.frame.Rect!.Contains(name.PointToWorld(new(0, name.Rect!.Min.Y, 0))));
    }

    [Fact]
    public void No_key_reaches_behind_a_loading_bar()
    {
        MoveTo("任务");
        LoadingBar.Show("");
        game.Play(0.5f);
        Press(Key.Confirm);
        Press(Key.Escape);
        // Without the bar, confirm could open the entry and back would raise the question about
        // leaving. Neither may have happened, and the focus must still be on the entry once the
        // bar is gone.
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);
        Assert.Empty(NoticeTip.TipDatas);
        LoadingBar.IsLoaded = true;
        game.Until(() => UI.Load.CurrentLoad == UIType.None);
        game.Play(0.5f);
        Assert.Equal("任务", Focused);
    }

    [Fact]
    public void The_back_key_leads_from_a_beginners_first_road_to_the_main_screen()
    {
        // Clearing the stack first leaves no main menu beneath the board, so the back key can't
        // simply uncover one.
        UI.Dialog.ClearUI();
        AdventurePlayBoard.Show();
        game.Play(1);
        Press(Key.Escape);
        Assert.Equal(UIType.Dialog_MainMenu_Main, UI.Dialog.CurrentMenu);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_confirm_keys_follow_a_step_of_the_guide(bool hidesFinger)
    {
        int next = 0;
        StoryGuideDialog.Show(new HelpParams
        {
            Content = "前路漫漫，你我同行，风雨兼程，不问归期。",
            Next = () => next++,
            HideFinger = hidesFinger,
            isAutoLocation = true,
            FingerSize = 180,
            traTarget = ShownElements.Find("排行榜").First(),
        });
        game.Play(0.5f);
        Press(Key.Confirm);
        // After half a second the text is still being written. The first press only finishes the
        // writing, so next stays 0; the second press calls Next.
        Assert.Equal((0, false), (next, StoryGuideDialog.Ins!.Left.WriterEffect.isActive));
        Press(Key.Confirm);
        Assert.Equal(1, next);
    }

    [Fact]
    public void The_confirm_key_goes_on_with_a_talk()
    {
        int next = 0;
        StoryDialog.Show(new HelpParams { Content = "前路漫漫。", Next = () => next++ });
        game.Play(0.5f);
        Press(Key.Confirm);
        Press(Key.Confirm);
        // Both presses reach Next here, as this short text is complete before the first of them.
        Assert.Equal(2, next);
    }

    [Fact]
    public void The_shield_keeps_keys_off_too()
    {
        int clicks = 0;
        var more = ShownElements.Find("更多").Select(o => o.GetAbove<FocusItem>()).First(item => item is not null)!;
        more.Get<Button>()!.click.Add(() => clicks++);
        FocusManager.Ins.Focus(more);
        Press(Key.Confirm);
        HelpShield.Show();
        game.Play(0.2f);
        Press(Key.Confirm);
        Press(Key.Down);
        Press(Key.Confirm);
        // Only the press before the shield counted. The later count of 2 also shows that the Down
        // key under the shield didn't move the focus off the button.
        Assert.Equal(1, clicks);
        HelpShield.Close();
        game.Play(0.2f);
        Press(Key.Confirm);
        Assert.Equal(2, clicks);
    }
}
