/*
 * Breaks into the way from login to game at chosen frames and checks that the client comes to rest
 * on the right screen with nothing left over. Device starts a host whose desktop claims the given
 * features, HeadForTheGame walks on for some frames, and AssertIsWaitingForThePlayer checks the
 * state of rest. The two tests that go through Moments use one host for all rounds, so each round
 * starts from what the previous one left. The last two tests are played with keys alone, through
 * Press.
 */
namespace Tests.Login;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;

/// <summary>Somebody leaves, or somebody else comes, or the player can't wait, while the game is on its way.</summary>
[Collection("client")]
public class InterruptionTests
{
    /// <summary>Frames after the login: while each answer is awaited, while the modules start, and in the game.</summary>
    private static readonly int[] Moments = [0, 1, 2, 3, 4, 5, 6, 60, 200, 300];

    private static GameHost Device(params string[] features)
    {
        var game = new GameHost(settings =>
        {
            settings["IgnoreUpdate"] = true;
            settings["Desktop"] = new JsonObject { ["Support"] = new JsonArray([.. features.Select(f => JsonValue.Create(f))]) };
        });
        // With the agreement marked as read, a login leads on without a tap on 同意.
        Preferences.SetInt("ReadUserAgreement", 1);
        return game;
    }

    /// <summary>Goes on towards the game for some frames, and stops right after the last wish.</summary>
    private static void HeadForTheGame(GameHost game, int frames)
    {
        // The enter screen is looked for before the frames are compared, so the wish comes once
        // more than the steps: with 0 frames the game is entered and no frame runs, with 2 there
        // are three looks and two steps.
        for (int i = 0; ; i++)
        {
            if (UI.Load.CurrentLoad == UIType.Load_EnterServer) EnterServer.DoEnter();
            if (i == frames) return;
            game.Step();
        }
    }

    /// <summary>
    /// The screen alone would not prove rest: a waiting tip or a box from the interrupted requests
    /// could still lie over it.
    /// </summary>
    private static void AssertIsWaitingForThePlayer(UIType screen)
    {
        Assert.Equal(screen, UI.Load.CurrentLoad);
        Assert.False(WaitingTip.IsUp);
        Assert.False(Client.Inited);
        Assert.Empty(NoticeTip.TipDatas);
    }

    [Fact]
    public void A_logout_at_any_moment_ends_before_the_login()
    {
        using var game = Device();
        game.ExpectLosses();
        game.Tap("游客登录");
        game.Tap("继续");
        game.See("进入游戏");
        // The visitor's login goes first because it leaves the form filled, so each round only has
        // to tap 登录.
        Client.Login.Logout();
        foreach (var moment in Moments)
        {
            game.Tap("登录");
            HeadForTheGame(game, moment);
            Client.Login.Logout();
            // Late answers get time to arrive here, and none of them may move the client off the
            // login form.
            game.Play(5);
            AssertIsWaitingForThePlayer(UIType.Load_Login);
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_new_user_of_the_device_takes_over_at_any_moment()
    {
        using var game = Device("Login", "Logout", "ChangeUser");
        foreach (var moment in Moments)
        {
            game.See("进入游戏");
            var before = Client.Login.Info.UserID;
            HeadForTheGame(game, moment);
            SDKManager.ChangeUser();
            game.Play(8);
            // The new user is already logged in, so the client rests at the enter screen and not
            // at a login form.
            AssertIsWaitingForThePlayer(UIType.Load_EnterServer);
            Assert.NotEqual(before, Client.Login.Info.UserID);
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_is_sent_away_hears_why_also_when_the_device_logs_him_out()
    {
        using var game = Device("Login", "Logout");
        game.Tap("进入游戏");
        game.Until(() => Client.Inited);
        Client.DataPack.OnDisconnected("您的账号在其他设备上登录！");
        game.Play(5);
        game.See("您的账号在其他设备上登录！");
        // A device with its own login returns to its own login screen, not to the form with
        // account and password.
        Assert.Equal(UIType.Load_SDKLogin, UI.Load.CurrentLoad);
    }

    /// <summary>Everything is confirmed at once, as often as the remote control allows.</summary>
    [Fact]
    public void An_impatient_player_with_a_remote_control_gets_into_the_game()
    {
        using var game = new GameHost(settings => settings["TVMode"] = true);
        game.See("游客登录");
        Client.Login.QuickLogin();
        // The condition also acts: each time Until asks, a key is pressed, and that drives the
        // game forward.
        game.Until(() =>
        {
            Assert.False(GameHost.IsShown("已经创建过角色！"));
            // The first choice comes by itself; an arrow leads there.
            if (UI.Dialog.CurrentMenu == UIType.Menu_ChooseHero) Press(game, Key.Down);
            Press(game, Key.Confirm);
            return UI.Dialog.CurrentMenu == UIType.Menu_AdventurePlay && UI.Load.CurrentLoad == UIType.None;
        }, 120);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_remote_control_chooses_a_server()
    {
        using var game = new GameHost(settings =>
        {
            settings["TVMode"] = true;
            settings["IgnoreUpdate"] = true;
        });
        Preferences.SetInt("ReadUserAgreement", 1);
        game.See("游客登录");
        Client.Login.QuickLogin();
        game.Until(() =>
        {
            Press(game, Key.Confirm);
            return UI.Load.CurrentLoad == UIType.Load_EnterServer;
        });
        ServerList.Show();
        game.See("上次登录");
        game.Play(1);
        // NotSame below compares references, so the server is read only once the list is up.
        // Objects replaced by a reload would otherwise pass for a choice.
        var chosen = Client.Network.NowServer;
        Press(game, Key.Down);
        Press(game, Key.Confirm);
        Assert.Equal(UIType.Load_EnterServer, UI.Load.CurrentLoad);
        Assert.NotSame(chosen, Client.Network.NowServer);
    }

    private static void Press(GameHost game, Key key)
    {
        Input.FeedKey(key, true);
        // Key down and key up need frames of their own to be noticed. One press takes 0.5 in all:
        // one step of 0.2 held, then three of 0.1 released.
        game.Step(0.2f);
        Input.FeedKey(key, false);
        game.Play(0.3f, step: 0.1f);
    }
}
