/*
 * Plays the logins of devices with a user system of their own by telling the desktop which
 * features to claim. The first test follows a platform user through a restart, a change of user
 * before and inside the game, and a logout. The second registers with the account service and then
 * cuts that service off. User IDs noted on the way are compared later, so each step rests on the
 * ones before it.
 */
namespace Tests.Login;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;

/// <summary>The ways of devices that know their users, played by the desktop.</summary>
[Collection("client")]
public class RouteTests
{
    /// <summary>
    /// The agreement isn't marked as read here, so the first login has to accept it.
    /// </summary>
    private static GameHost Device(params string[] features) =>
        new(settings =>
        {
            settings["IgnoreUpdate"] = true;
            settings["Desktop"] = new JsonObject { ["Support"] = new JsonArray([.. features.Select(f => JsonValue.Create(f))]) };
        });

    [Fact]
    public void The_platforms_user_comes_in_by_himself_and_another_one_takes_his_place()
    {
        using var game = Device("Login", "Logout", "ChangeUser", "VistorLogin");
        game.Tap("账号登陆");
        game.Tap("同意");
        game.See("进入游戏");
        var first = Client.Login.Info.UserID;

        game.Restart();
        game.See("进入游戏");
        Assert.Equal(first, Client.Login.Info.UserID);
        game.Tap("账号");
        game.Tap("确定");
        // The enter button may still be up from the first user, so the change of ID is awaited
        // before the screen.
        game.Until(() => Client.Login.Info.UserID != first);
        game.See("进入游戏");

        // In the game a new user can't simply move in: the client starts over with him.
        game.Tap("进入游戏");
        game.Until(() => Client.Inited);
        var second = Client.Login.Info.UserID;
        SDKManager.ChangeUser();
        game.Until(() => !Client.Inited);
        game.See("进入游戏");
        // Zero is ruled out with the two earlier IDs, so that an unset one can't pass for a new
        // user.
        Assert.DoesNotContain(Client.Login.Info.UserID, new[] { 0, first, second });

        Client.Login.Logout();
        game.See("账号登陆");
        game.Play(5);
        Assert.Equal(UIType.Load_SDKLogin, UI.Load.CurrentLoad);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_account_service_opens_the_games_own_account()
    {
        using var game = Device("Login", "OrvanePass");
        game.Expect("Device active error");
        game.Tap("注册");
        game.Type("inpRegisterUserName", "yun_xia");
        // Eleven characters fit the allowed 6 to 16, so it is the hyphen that gets refused. The @,
        // ^ and _ of the second password pass.
        game.Type("inpRegisterPassword", "with-hyphen");
        game.Type("inpRegisterCheck", "with-hyphen");
        game.Tap("注册");
        game.See("密码错误，请输入6-16个字母或数字且不含特殊字符");
        game.Type("inpRegisterPassword", "a@b^c_d");
        game.Type("inpRegisterCheck", "a@b^c_d");
        game.Tap("注册");
        game.Tap("同意");
        game.See("进入游戏");
        var user = Client.Login.Info.UserID;

        game.Restart();
        game.See("进入游戏");
        Assert.Equal(user, Client.Login.Info.UserID);

        // The form is there again when the service is not.
        game.Server.HttpFaults.Chance(LocalServer.Fault.Close, 1);
        // With a chance of 1 the fault hits requests until Clear is called, while Next is used up
        // by one.
        game.Restart();
        game.See("登录失败，请检查网络");
        game.Server.HttpFaults.Clear();
        game.Tap("登录");
        game.See("进入游戏");

        string? page = null;
        Links.Opened += uri => page = uri.AbsoluteUri;
        Client.Login.OpenUserCenter();
        Assert.StartsWith(game.Server.AccountServiceUrl + "/user/my.html?data=", page);
        game.See("请到浏览器中查看");
        // A browser that returns false stands for a device without one, and the same call must
        // then say so.
        Links.Browser = static _ => false;
        Client.Login.OpenUserCenter();
        game.See("没有找到浏览器，无法打开网页");
    }
}
