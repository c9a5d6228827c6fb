/*
 * Plays the same prologue in television mode, with keys alone once the constructor has tapped
 * through the login. One test confirms its way to the end, the other moves the focus to the skip
 * button.
 */
namespace Tests.Scripted;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class TelevisionPrologueTests : IDisposable
{
    private readonly GameHost game = new(settings => settings["TVMode"] = true);

    public TelevisionPrologueTests()
    {
        Screen.SetSize(1920, 1080);
        foreach (var button in new[] { "游客登录", "继续", "同意", "进入游戏" }) game.Tap(button);
        game.See("跳过");
    }

    public void Dispose()
    {
        game.Dispose();
        // Screen is static, so the upright size must be put back for the tests that follow.
        Screen.SetSize(1080, 1920);
    }

    private void Press(Key key)
    {
        game.Press(key);
        game.Play(0.3f);
    }

    [Fact]
    public void The_confirm_key_alone_plays_it_to_its_end()
    {
        bool isSkipped = false;
        Client.EventMgr.AddListener(EventEnum.CG_SkipTutorial, (_, _) => isSkipped = true);
        // The bound of 300 presses, each followed by 0.3 seconds, ends the loop after some 90
        // seconds if the button never comes.
        for (int presses = 0; presses < 300 && !GameHost.IsShown("踏入江湖"); presses++) Press(Key.Confirm);
        // The end must be reached without the skip event, or Confirm would have hit the skip
        // button.
        Assert.Equal((true, false), (GameHost.IsShown("踏入江湖"), isSkipped));
    }

    [Fact]
    public void An_arrow_leads_to_the_button_that_skips_it()
    {
        game.Play(1);
        Press(Key.Left);
        Press(Key.Confirm);
        game.Until(() => ChooseHeroBoard.Ins is { GoThis.Active: true }, seconds: 2);
    }
}
