/*
 * Enters the game in three ways with logging on and then searches the log and the files in the
 * player's folder for the password, its digest and the tokens. The secrets are collected while the
 * account is logged in and once more after the logout. Two checks before the search make sure that
 * something was logged and that there is something to look for.
 */
namespace Tests.Login;

using System.Text.Json.Nodes;
using GameClient;
using NorPlugin.Security;

[Collection("client")]
public class SecretTests
{
    /// <summary>With every log line switched on, on each way into the game and with both kinds of failure.</summary>
    [Theory]
    [InlineData()]
    [InlineData("Login")]
    [InlineData("Login", "OrvanePass")]
    public void No_password_digest_or_token_stands_in_a_log_or_file(params string[] features)
    {
        using var game = new GameHost(settings =>
        {
            settings["LogEnable"] = true;
            settings["Desktop"] = new JsonObject { ["Support"] = new JsonArray([.. features.Select(f => JsonValue.Create(f))]) };
        });
        const string password = "Qingshan77";
        // The account's own switch turns the log off after its login.
        Client.EventMgr.AddSysListener(EventEnum.AllEvent, (_, _) => Client.Config.IsLogEnable = true);
        // With Login alone the platform brings its own user. In the other two cases an account has
        // to be registered, each in a form with its own field names.
        if (!features.Contains("Login") || features.Contains("OrvanePass"))
        {
            var prefix = features.Length == 0 ? "inp" : "inpRegister";
            game.Tap("注册");
            game.Type(features.Length == 0 ? "inpAccount" : "inpRegisterUserName", "yunxia");
            game.Type(prefix + "Password", password);
            game.Type(features.Length == 0 ? "inpCheckPassword" : "inpRegisterCheck", password);
            game.Tap("注册");
        }
        game.Tap("同意");
        Client.Config.IsLogEnable = true;
        game.Tap("进入游戏");
        game.Until(() => Client.Inited);
        var login = Client.Login.Info;
        // These are copied before the logout below, after which the login info may hold other
        // values.
        var secrets = new List<string>
        {
            password, MD5Util.GetMD5(password), login.Token, login.Password, Client.Login.OrvanePass.Token, Client.Login.OrvanePass.Password,
        };
        Client.Network.QueryServer(_ => { });
        Client.Login.OpenUserCenter();
        game.Play(3);
        Client.Login.Logout();
        game.Play(5);
        secrets.Add(Client.Login.Info.Token);
        // A string of length zero is contained in every text and would make the search fail each
        // time.
        secrets.RemoveAll(secret => secret.Length == 0);

        Assert.Contains(game.Log, line => line.Contains("[Login] OnLogin: 0"));
        Assert.True(secrets.Count >= 3);
        // The files are read one by one as the loop reaches them, after the log lines.
        var files = Directory.EnumerateFiles(game.PlayerFolder, "*", SearchOption.AllDirectories).Select(File.ReadAllText);
        foreach (var text in game.Log.ToList().Concat(files))
            Assert.DoesNotContain(secrets, secret => text.Contains(secret, StringComparison.OrdinalIgnoreCase));
    }
}
