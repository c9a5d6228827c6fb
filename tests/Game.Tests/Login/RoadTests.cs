/*
 * Walks from program start to the main screen by taps, typed text and keys. One test takes a
 * visitor through agreement, notices, server choice and first hero and then restarts, the others
 * cover the remote control and an account that registers, logs out and returns. Later steps count
 * on what a restart keeps, so the order of the steps is part of each test.
 */
namespace Tests.Login;

using Engine;
using GameClient;
using GameUI;

/// <summary>From the start of the program into the game, as players walk it.</summary>
[Collection("client")]
public class RoadTests
{
    [Fact]
    public void The_first_start_leads_to_the_first_hero_and_the_second_one_to_the_main_screen()
    {
        using var game = new GameHost();
        // Notices 1 and 3 share sort 1 and 2 has sort 2. The test expects 3 to open first, so of
        // the two equals the later one leads here.
        File.WriteAllText(Path.Combine(game.PatchFolder, "notices.json"),
            """
            [{"id":1,"version":1,"title":"更早","content":"c","sort":1},{"id":2,"version":1,"title":"旧闻","content":"a","sort":2},
            {"id":3,"version":1,"title":"新闻","content":"b","sort":1}]
            """);
        game.Tap("游客登录");
        game.Tap("继续");
        game.Tap("下一页");
        game.See("2/" + Client.Words.GetUserProtocal().Length);
        game.Tap("同意");
        game.See("新闻");
        game.See("b");
        Assert.False(GameHost.IsShown("a"));
        game.Tap("旧闻");
        game.See("a");
        game.Tap("知道了");
        game.See("初入江湖");
        game.Tap("换区");
        game.Tap("3区 听雨楼台");

        // The list is asked for anew each time, and with it the choice begins anew.
        game.Tap("换区");
        game.See("选择服务器");
        // 3区 was tapped a moment ago, yet the choice is back at the last server of the new list.
        Assert.Equal(Client.Network.ServerList[^1], Client.Network.NowServer);
        game.Tap("3区 听雨楼台");
        game.Tap("进入游戏");
        game.Tap("跳过");
        game.Tap("踏入江湖");
        // The hero screen has to be left before the restart, since the second start is meant to
        // find a hero.
        game.Until(() => UI.Dialog.CurrentMenu != UIType.Menu_ChooseHero);

        game.Restart();
        // No login and no agreement are tapped this time: both were kept from the first start.
        game.Tap("知道了");
        game.Tap("进入游戏");
        Assert.Equal("听雨楼台", Client.Network.NowServer!.Name);
        game.See("MainBoard");
        game.Until(() => UI.Load.CurrentLoad == UIType.None);
        Assert.Equal(UIType.Dialog_MainMenu_Main, UI.Dialog.CurrentMenu);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void With_a_remote_control_a_newcomer_begins_as_a_visitor_and_can_leave()
    {
        using var game = new GameHost(settings => settings["TVMode"] = true);
        game.See("游客登录");
        game.Play(1);
        game.Press(Key.Escape);
        // Single checks that there is exactly one box and returns it, so its text can be compared
        // at once.
        Assert.Equal("是否确认退出游戏？", Assert.Single(NoticeTip.TipDatas).Content);
        game.Play(1);
        game.Press(Key.Escape);
        Assert.Empty(NoticeTip.TipDatas);
        game.Play(1);
        // Escape has closed the box again, so Confirm falls on the visitor's login, which asks to
        // continue.
        game.Press(Key.Confirm);
        game.See("继续");
    }

    [Fact]
    public void Who_logs_out_chooses_anew_and_an_account_works_from_its_registration_on()
    {
        using var game = new GameHost();
        // This tap opens the registration form, the second one sends it.
        game.Tap("注册");
        game.Type("inpAccount", "yunxia");
        game.Type("inpPassword", "qingshan1");
        game.Type("inpCheckPassword", "qingshan1");
        game.Tap("注册");
        game.Tap("同意");
        game.See("进入游戏");

        // Somebody else's account, which isn't there; then the own one with a wrong password.
        Client.Login.Logout();
        game.See("inpPassword");
        game.Play(3);
        Assert.Equal(UIType.Load_Login, UI.Load.CurrentLoad);
        // The account with the wrong password comes last, so its name stays in the form and only
        // the password is typed afterwards.
        foreach (var (account, password) in new[] { ("nobody", "qingshan1"), ("yunxia", "wrong") })
        {
            game.Type("inpAccount", account);
            game.Type("inpPassword", password);
            game.Tap("登录");
            game.See("账号或密码错误！");
            // The message has to be gone before the next round, or See would find the old one.
            game.Play(3);
            Assert.False(GameHost.IsShown("账号或密码错误！"));
        }
        game.Type("inpPassword", "qingshan1");
        game.Press(Key.Confirm);
        game.See("进入游戏");

        // The back key asks once, however often it is pressed.
        for (int presses = 0; presses < 3; presses++)
        {
            Input.FeedKey(Key.Escape, true);
            game.Step();
            Input.FeedKey(Key.Escape, false);
            game.Step();
        }
        Assert.Equal("是否确认退出游戏？", Assert.Single(NoticeTip.TipDatas).Content);
        game.Tap("取消");
        Assert.False(World.IsQuitting);

        game.Restart();
        game.See("进入游戏");
        Assert.Equal("yunxia", Client.Login.Info.Account);
        Assert.Empty(game.Errors);
    }
}
