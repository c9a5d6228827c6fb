/*
 * Checks the loading bar, the loading clouds and the short text tip, largely by how they behave
 * over time. The tests show one of them through its static Show method, let the host play some
 * seconds and compare state, progress or opacity. Two of them set Clock.TimeScale to 0, which
 * proves that the bar and the tip do not depend on the speed of the game.
 */
namespace Tests.Ui;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public class LoadingTests
{
    [Fact]
    public void The_bar_waits_for_the_scene_and_then_lets_the_game_go_on()
    {
        using var game = new GameHost();
        game.PassStart();
        int finished = 0;
        // Left over from an earlier load, as it were: the bar must not take it for the end of its
        // own and finish early.
        LoadingBar.IsLoaded = true;
        LoadingBar.Show("一剑一马", () => finished++);
        Clock.TimeScale = 0;
        game.Play(10);
        Assert.Equal((0, true, UIType.Load_LoadingBar), (finished, LoadingBar.IsShowing, UI.Load.CurrentLoad));

        // Real progress of the same bar takes its place and stands still.
        LoadingBar.Show("加载", 0.5f, false, null);
        game.Play(1);
        Assert.Equal(0.5f, UI.Load.GetBaseUI<LoadingBar>(UIType.Load_LoadingBar)!.sliLoading.Value);

        LoadingBar.Show("一剑一马", () => finished++);
        Scenes.Load("EmptyScene");
        game.Until(() => finished > 0, seconds: 10);
        game.Play(1);
        // Two bars were given a callback but it ran once: the bar that took the place of the first
        // also dropped its callback.
        Assert.Equal((1, false, UIType.None), (finished, LoadingBar.IsShowing, UI.Load.CurrentLoad));
        Assert.Empty(UI.Load.BaseItemList);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_clouds_open_again_when_their_work_is_done()
    {
        using var game = new GameHost();
        game.PassStart();
        bool isDone = false;
        LoadingCloud.Show("载入中...", () => isDone = LoadingBar.IsLoaded = true);
        // Show itself does not run the work; the clouds do so a little later and are still up at
        // that moment.
        Assert.False(isDone);
        game.Until(() => isDone, seconds: 2);
        Assert.Equal(UIType.Load_LoadingCloud, UI.Load.CurrentLoad);
        game.Until(() => UI.Load.CurrentLoad == UIType.None, seconds: 2);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_toast_can_be_read_whatever_the_speed_of_the_fight_also_over_a_question()
    {
        using var game = new GameHost();
        TextTip.Show("背包空间不足");
        var tip = UI.Tip.GetBaseUI<TextTip>(UIType.Tip_Text)!;
        Clock.TimeScale = 0;
        game.Play(1.4f);
        Assert.Equal(1, tip.Group.alpha);
        game.Play(0.6f);
        // Two seconds after it came up the tip is about half faded.
        Assert.InRange(tip.Group.alpha, 0.4f, 0.6f);
        NoticeTip.Show(new("是否继续？", null));
        TextTip.Show("支付失败");
        // Showing the tip again moves it behind the question in the order of children and starts
        // its time anew at full opacity.
        Assert.Equal(tip.Host, tip.Host.Parent!.Children[^1]);
        game.Play(1.4f);
        Assert.Equal(("支付失败", 1), (tip.labTipText.Value, tip.Group.alpha));
        game.Play(1.3f);
        Assert.False(tip.Host.ActiveInTree);
    }
}
