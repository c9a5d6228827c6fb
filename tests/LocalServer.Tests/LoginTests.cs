/*
 * Covers the way into the game: registering, logging in by password, device or account service,
 * the web page that manages an account, the list of servers, and the session on the game socket.
 * Account requests go over HTTP through TestClient and return JSON whose code is 0 on success,
 * while game routes are asked on the socket. Several tests restart the server halfway, to show
 * what survives in the state folder and what must not be found there.
 */
namespace Tests;

using System.Text.Json.Nodes;
using LocalServer;

public sealed class LoginTests : ServerTest
{
    [Fact]
    public async Task Accounts_open_only_with_their_password()
    {
        using TestClient client = new(Server);
        var digest = TestClient.Digest("secret");
        Assert.Equal(0, (int)(await client.Account("register", "player", digest))["code"]!);
        // A taken name is refused even though the digest differs, and the logins below show that
        // the first digest still holds.
        Assert.NotEqual(0, (int)(await client.Account("register", "player", TestClient.Digest("other")))["code"]!);
        var wrong = await client.Account("login", "player", TestClient.Digest("wrong"));
        Assert.Equal("账号或密码错误！", (string?)wrong["error"]!["info"]);
        Assert.Equal(digest, (string?)(await client.Account("login", "player", digest))["result"]!["password"]);
        Restart();
        // The folder is searched as plain text. Neither the digest a client sends nor his token
        // may stand there, and the token must not appear in the log either.
        var stored = string.Concat(Directory.EnumerateFiles(State, "*", SearchOption.AllDirectories).Select(File.ReadAllText));
        Assert.DoesNotContain(digest, stored);
        Assert.DoesNotContain(client.Token, stored + Log);
    }

    [Fact]
    public async Task A_page_changes_the_password_and_binds_the_card_that_brings_it_back()
    {
        using HttpClient browser = new();
        using TestClient client = new(Server);
        await client.Account("register", "player", TestClient.Digest("secret"));
        var page = await browser.GetStringAsync(Server.BackendUrl + "/login?c=Index&a=index&token=" + client.Token);
        Assert.Contains("修改密码", page);
        // The form depends on the token in the address: one that belongs to nobody gets a page
        // without it.
        Assert.DoesNotContain("修改密码", await browser.GetStringAsync(Server.BackendUrl + "/login?c=Index&a=index&token=other"));

        (string, string) token = ("token", client.Token), name = ("cardName", "云归鹤"), number = ("cardID", "11010119900307001X");
        Assert.Contains("账号或密码错误！", await Send("password", token, ("old", "guess"), ("new", "another")));
        Assert.Contains("密码已修改", await Send("password", token, ("old", "secret"), ("new", "another")));
        // The card data are the right ones here, but no card is bound yet, so they must not open
        // the account. After the binding, a number that differs only in its last character fails
        // too.
        Assert.Contains("身份证信息不符", await Send("forgotten", ("account", "player"), name, number, ("new", "stolen")));
        Assert.Contains("已绑定", await Send("card", token, name, number));
        Assert.Contains("身份证信息不符", await Send("forgotten", ("account", "player"), name, ("cardID", "110101199003070010"), ("new", "stolen")));
        Assert.True((bool)(await client.Account("login", "player", TestClient.Digest("another")))["result"]!["is_bindcard"]!);
        Assert.Contains("密码已重设", await Send("forgotten", ("account", "player"), name, number, ("new", "third one")));
        // The password set last must have reached the disk, so it is tried against a restarted
        // server.
        Restart();
        using TestClient later = new(Server);
        Assert.Equal(0, (int)(await later.Account("login", "player", TestClient.Digest("third one")))["code"]!);

        // Posts the fields as a form to the named account action and returns the text of the page
        // that answers, in which the callers look for the message.
        async Task<string> Send(string action, params (string Name, string Value)[] fields)
        {
            using FormUrlEncodedContent form = new(fields.Select(field => KeyValuePair.Create(field.Name, field.Value)));
            using var answer = await browser.PostAsync(Server.BackendUrl + "/account/" + action, form);
            return await answer.Content.ReadAsStringAsync();
        }
    }

    [Fact]
    public async Task A_visitor_comes_back_by_device_or_by_any_digest_he_got_there()
    {
        using TestClient client = new(Server);
        // Two quick logins from one device lead to the same player, yet each hands out a digest of
        // its own.
        var first = (await client.Account("quick_login", "", ""))["result"]!;
        var second = (await client.Account("quick_login", "", ""))["result"]!;
        Assert.Contains("游客", (string?)first["account"]);
        Assert.Equal((int)first["userID"]!, (int)second["userID"]!);
        Assert.NotEqual((string?)first["password"], (string?)second["password"]);
        // The newer digest goes first and the older one after it, which shows that neither a later
        // quick login nor the use of another digest retires the first.
        foreach (var digest in new[] { second["password"], first["password"] })
        {
            var again = await client.Account("login", (string)second["account"]!, (string)digest!);
            Assert.Equal((int)first["userID"]!, (int)again["result"]!["userID"]!);
        }

        // Whoever has lost his device's name gets it back while nobody else plays here.
        Assert.Equal("device-1", Server.OnlyDevice);
        // A second device makes the answer ambiguous, so OnlyDevice turns to null from here on.
        var neighbour = (await client.Post("Login?c=Player&a=quick_login", ("dvID", "device-2")))["result"]!;
        Assert.Null(Server.OnlyDevice);
        // Knowing a visitor's account name is not enough from another device; it takes one of his
        // digests.
        var stranger = await client.Post("Login?c=Player&a=login", ("dvID", "device-2"), ("account", (string)first["account"]!), ("password", "guess"));
        Assert.NotEqual(0, (int)stranger["code"]!);

        // The file of the accounts was damaged and moved away, and the world is still there. Nobody comes into another's game.
        Restart();
        File.Delete(Path.Combine(State, "accounts.db"));
        using TestClient later = new(Server);
        // With the accounts gone no password can be compared, so the device decides. This client
        // comes as device-1: the neighbour's account, which belongs to device-2, stays shut, while
        // its own opens with a wrong password and keeps its old user ID.
        Assert.NotEqual(0, (int)(await later.Account("login", (string)neighbour["account"]!, "lost"))["code"]!);
        Assert.Equal((int)first["userID"]!, (int)(await later.Account("login", (string)first["account"]!, "lost"))["result"]!["userID"]!);
    }

    [Fact]
    public async Task The_account_service_vouches_for_its_own_accounts_only()
    {
        using TestClient client = new(Server);
        var data = (await client.Post("/ucenter/user/register_with_username", ("username", "name"), ("pwd", "word")))["data"]!;
        // The uid is that of the first account in each case; only the token varies. The stranger's
        // token is therefore genuine but issued for somebody else, and must fail just like an
        // invented one.
        string Args(string token) =>
            new JsonObject { ["user_sdk"] = "Orvane", ["uid"] = data["open_id"]!.DeepClone(), ["token"] = token }.ToJsonString();
        var stranger = (await client.Post("/ucenter/user/register_with_username", ("username", "other"), ("pwd", "word")))["data"]!;
        foreach (var token in new[] { "made up", (string)stranger["token"]! })
            Assert.NotEqual(0, (int)(await client.Post("Login?c=Player&a=third_login", ("args", Args(token))))["code"]!);
        Assert.Equal(0, (int)(await client.Post("Login?c=Player&a=third_login", ("args", Args((string)data["token"]!))))["code"]!);
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("0123456789abcdef", "fedcba9876543210")]
    public async Task A_new_player_enters_a_server_with_and_without_the_cipher(string? key, string? iv)
    {
        // The server and the client get the same key and IV. With null for both, the packets
        // travel without the cipher, and entering must work just as well.
        using var bare = LocalServer.Server.Start(Options with { PacketKey = key, PacketIV = iv });
        using var client = await new TestClient(bare, key, iv).Enter("player");
        Assert.Equal(client.UserId, (string?)client.Snapshot["Player"]!["ID"]);
        Assert.Equal(2, (await client.Ask("Hero.FirstUnlockHero", "英雄")).Value(0).AsArray().Count);
        // The client can hold its answer before the server has counted it, so the two counters are
        // given up to 20 seconds to meet.
        Assert.True(SpinWait.SpinUntil(() => bare.Received == bare.Answered, TimeSpan.FromSeconds(20)));
    }

    [Fact]
    public async Task The_list_tells_states_and_characters()
    {
        using var client = await Play("player");
        // Mark notes the server that was chosen last, and Gate must give the same id back as
        // "last".
        await client.Post("Mark", ("userID", client.UserId), ("token", client.Token), ("sID", "4"));
        var result = (await client.Post("Gate", ("userID", client.UserId), ("token", client.Token)))["result"]!;
        var servers = result["servers"]!.AsArray();
        Assert.Equal("4", (string?)result["last"]);
        // Sorting makes the check independent of the list's order: there are exactly four servers,
        // one in each state from 1 to 4.
        Assert.Equal([1, 2, 3, 4], servers.Select(s => (int)s!["status"]!).Order());
        Assert.Equal(["4"], servers.Where(s => s!["MeInfo"] is not null).Select(s => (string?)s!["id"]));
        Assert.NotEqual(0, (int)(await client.Post("Gate", ("userID", client.UserId), ("token", "made up")))["code"]!);

        // The list's uuid is the number that System.Login takes. The player's ID and token are
        // valid here, so only the state 4 of that server can be the reason to refuse him.
        var repairing = int.Parse((string)servers.Single(s => (int)s!["status"]! == 4)!["uuid"]!);
        Assert.NotEqual(0, (await client.Ask("System.Login", repairing, client.UserId, client.Token, 1, "", 1)).Code());
    }

    [Fact]
    public async Task A_second_login_ends_the_first()
    {
        using var first = await Play("player");
        using var second = await Play("player");
        Assert.Equal("OnLogout", (string?)(await first.NextPush())["A"]);
        await first.Connect();
        // Being logged out must last: on a new connection the first client's token no longer
        // resumes the session, and the attempt must not disturb the second client, who is asked
        // afterwards.
        Assert.NotEqual(0, (await first.Ask("System.ReConnect", 4, first.UserId, first.Token)).Code());
        Assert.Equal(0, (await second.Ask("System.TimeStamp")).Code());
    }
}
