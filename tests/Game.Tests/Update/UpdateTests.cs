/*
 * Takes the client through its update check, from the first start to downloads during play, and
 * looks at the screens shown and the files left on the device. Most tests offer a patch through
 * GameHost, wait for a text with See, then change the offer, the device or the network and go on.
 * Others hand UpdateManager a made-up reply, or point the client at a StubbornBackend. Patches go
 * to the Update folder below the player's folder, resources to ResManager's own. The client's
 * state is static, hence the "client" collection.
 */
namespace Tests.Update;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer;

[Collection("client")]
public sealed class UpdateTests : IDisposable
{
    /// <summary>
    /// The same screen as a resource path and as the file name that Offer makes of it.
    /// </summary>
    private const string LoginPath = "UI/Load/Login", LoginFile = "UI_!_Load_!_Login";
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A login screen with only the two inputs and a title; the title tells which version is on
    /// show.
    /// </summary>
    private static string Login(string title) =>
        $"""<LoginUI><Input name="inpAccount"/><Input name="inpPassword"/><Text text="{title}"/></LoginUI>""";

    private string PathOf(string file) => Path.Combine(game.PlayerFolder, "Update", file);
    /// <summary>
    /// Sorted by ordinal value, so that it can be compared with a fixed list.
    /// </summary>
    private string[] Downloaded => [.. Directory.GetFiles(PathOf("")).Select(f => Path.GetFileName(f)).Order(StringComparer.Ordinal)];

    [Fact]
    public void A_patch_changes_a_screen_until_it_is_replaced_withdrawn_or_the_program_is_another()
    {
        game.Offer(1, LoginPath, ".xml", Login("新春登录"));
        game.See("新春登录");
        // The last part is the patch version, here 1.
        Assert.Equal("1.0.0.1", Client.Update.CurrentVersion);

        game.Offer(2, LoginPath, ".xml", Login("元宵登录"));
        game.Restart();
        game.See("元宵登录");

        // The index still lists the name, but the file has gone and the entry carries nothing but
        // a version. The client takes that as an order to delete its copy, and the shipped screen
        // returns.
        File.Delete(Path.Combine(game.PatchFolder, "files", LoginFile));
        game.List(3, LoginFile, new JsonObject { ["Version"] = 3 });
        game.Restart();
        game.See("账号登录");
        Assert.Equal([".patchIndex"], Downloaded);

        game.Offer(4, LoginPath, ".xml", Login("清明登录"));
        game.Restart();
        game.See("清明登录");
        // Nothing on the server mentions the patch any more. Only the changed VersionCode can make
        // the client drop what it downloaded for the older program.
        File.Delete(Path.Combine(game.PatchFolder, "index.json"));
        Directory.Delete(Path.Combine(game.PatchFolder, "files"), recursive: true);
        game.Configure(values => values["VersionCode"] = 2);
        game.Restart();
        game.See("账号登录");
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// These are files that the client needs while starting or updating, so damage to them could
    /// keep it from ever fetching the next patch.
    /// </summary>
    [Theory]
    [InlineData("GameConfig", "")]
    [InlineData("PkgID", "")]
    [InlineData("UI/Load/Update", ".xml")]
    [InlineData("UI/Tip/NoticeTip", ".xml")]
    public void A_bad_patch_can_be_mended_by_the_next(string path, string extension)
    {
        game.Expect("Update.xml", "Show Item UI");
        game.Offer(1, path, extension, "<damaged");
        // Steps a fixed number of times instead of waiting for a text, since the damaged file may
        // keep any screen from appearing.
        for (int i = 0; i < 200; i++) game.Step();
        Assert.Contains(path.Replace("/", "_!_"), Downloaded);
        game.List(2, path.Replace("/", "_!_"), new JsonObject { ["Version"] = 2 });
        File.Delete(Path.Combine(game.PatchFolder, "files", path.Replace("/", "_!_")));
        game.Restart();
        game.See("账号登录");
    }

    [Theory]
    [InlineData("a file cut short")]
    [InlineData("a damaged index")]
    [InlineData("an index of something else")]
    [InlineData("a foreign folder in the way")]
    public void Damage_on_the_device_is_repaired_at_the_next_start(string damage)
    {
        game.Offer(1, LoginPath, ".xml", Login("新春登录"));
        game.See("新春登录");
        switch (damage)
        {
            case "a file cut short":
                // Nine bytes fewer: the file is there under the right name, but its content no
                // longer fits the index.
                File.WriteAllBytes(PathOf(LoginFile), File.ReadAllBytes(PathOf(LoginFile))[..^9]);
                break;
            case "a damaged index":
                File.WriteAllText(PathOf(".patchIndex"), File.ReadAllText(PathOf(".patchIndex"))[..^9]);
                break;
            case "an index of something else":
                // Valid JSON, but a number where an object is expected.
                File.WriteAllText(PathOf(".patchIndex"), "7");
                break;
            default:
                // A folder takes the file's name, and without the index nothing tells the client
                // what it once put there.
                File.Delete(PathOf(LoginFile));
                Directory.CreateDirectory(PathOf(LoginFile));
                File.Delete(PathOf(".patchIndex"));
                break;
        }
        game.Restart();
        game.See("新春登录");
        // The repair must leave exactly the index and the patch, and do so without logging an
        // error.
        Assert.Equal([".patchIndex", LoginFile], Downloaded);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(Fault.Close)]
    [InlineData(Fault.Garble)]
    public void A_failed_download_leaves_nothing_and_can_be_tried_again(Fault fault)
    {
        game.Expect("下载补丁包出错");
        game.Offer(1, LoginPath, ".xml", Login("新春登录"));
        // Behind the device's activation and the update check.
        game.Server.HttpFaults.Next(Fault.None, 2);
        // With two requests let through, the fault hits the third, which is the download.
        game.Server.HttpFaults.Next(fault);
        game.See("资源下载失败，请重试！");
        Assert.DoesNotContain(LoginFile, Downloaded);
        game.Tap("重试");
        game.See("新春登录");
    }

    /// <summary>
    /// A lost connection and an unreadable answer are told apart by their messages.
    /// </summary>
    [Theory]
    [InlineData(Fault.Close, "网络访问异常，请检查网络连接是否正常！")]
    [InlineData(Fault.Drop, "网络访问异常，请检查网络连接是否正常！")]
    [InlineData(Fault.Garble, "通信数据异常，请稍后再试！")]
    public void A_failed_check_is_told_and_can_be_tried_again(Fault fault, string message)
    {
        game.ExpectLosses();
        game.Expect("Device active error");
        // The device's activation is sent at the same moment.
        game.Server.HttpFaults.Next(fault, 2);
        game.See(message);
        game.Tap("重试");
        game.See("账号登录");
    }

    [Fact]
    public void Names_that_lead_out_of_the_folder_are_left_out()
    {
        game.Expect("has no name for a file");
        game.Offer(1, LoginPath, ".xml", Login("新春登录"));
        game.See("新春登录");
        var outside = Path.Combine(game.PlayerFolder, "outside");
        // Sits just above the update folder, where "../outside" would lead; its text must survive.
        File.WriteAllText(outside, "mine");
        // The doubled braces leave {1} as a placeholder in the address, while the file name in it
        // is fixed, whatever the entry is called.
        var url = game.Server.BackendUrl + $"/download/{LoginFile}-{{1}}";
        // Names of even length get an empty MD5 and the others "00", so that both kinds of entry
        // are tried: ".." has 2 characters, "con" has 3.
        JsonObject files = [];
        foreach (var name in new[] { "../outside", "..", "GameRes/x", "..\\outside", ".patchIndex", outside, "\\\\host\\share", "a:b", "", "con", "Nul.txt",
            "a ", "a\n", new string('长', 80) })
            files[name] = new JsonObject { ["Version"] = 9, ["MD5"] = name.Length % 2 == 0 ? "" : "00" };
        // One file on some systems: only the first is kept, for the resources.
        foreach (var name in new[] { "twin", "TWIN" }) files[name] = new JsonObject { ["Version"] = 9, ["MD5"] = "00", ["Type"] = 1 };
        var reply = new JsonObject { ["code"] = 0, ["Type"] = 2, ["PatchVersion"] = 1, ["URL"] = url, ["Patches"] = files };
        UpdateManager.Ins.OnReply(0, null, reply.ToJsonString());
        game.Play(3);
        Assert.Equal("mine", File.ReadAllText(outside));
        Assert.Equal([".patchIndex", LoginFile], Downloaded);
        // One error for each refused name: the 14 bad ones and the second twin make 15 of 16
        // entries.
        Assert.Equal(files.Count - 1, game.Errors.Count());
        Assert.True(GameHost.IsShown("新春登录"));
    }

    [Fact]
    public void Files_that_something_takes_away_again_are_not_fetched_without_end()
    {
        game.Expect("下载补丁包出错");
        game.Offer(1, LoginPath, ".xml", Login("新春登录"));
        game.See("新春登录");
        Client.Update.DoUpdate();
        // Deletes the file before each step, so no download is ever found in place. The client
        // must give up with a message within 300 steps; once the deleting stops, a retry works.
        for (int i = 0; i < 300 && !GameHost.IsShown("资源下载失败，请重试！"); i++)
        {
            File.Delete(PathOf(LoginFile));
            game.Step();
        }
        game.Tap("重试");
        game.See("新春登录");
    }

    /// <summary>
    /// Entered as the MD5 of entries a and b, for which StubbornBackend sends the text "file".
    /// </summary>
    private const string FileDigest = "8c7dd922ad47494fc02c388e12c00eac";

    /// <summary>
    /// The first row mixes sound entries with a deletion, a name that leads outside and values of
    /// the wrong kind. The second has an unknown type and a list where an object belongs.
    /// </summary>
    [Theory]
    [InlineData(2, """{"a":{"Version":5,"MD5":"DIGEST"},"b":{"Version":5,"MD5":"DIGEST","Type":1},"gone":{"Version":5},"../out":{"Version":5,"MD5":"00"},"c":7,"d":{"Version":"5","MD5":null,"Type":{}}}""")]
    [InlineData(99, "[1]")]
    public void An_answer_that_never_changes_is_followed_once(int type, string patches)
    {
        game.ExpectLosses();
        game.Expect("has no name for a file");
        game.See("账号登录");
        using var backend = new StubbornBackend();
        // In this kind of string only doubled braces are filled in, so {0}-{1} reaches the client
        // as it stands.
        backend.Answer = $$"""{"code":0,"Type":{{type}},"PatchVersion":5,"URL":"{{backend.Url}}{0}-{1}","Patches":{{patches.Replace("DIGEST", FileDigest)}}}""";
        Client.Config.UpdateURL = backend.Url;
        Client.Update.DoUpdate();
        game.See("账号登录");
        Client.Update.DoCheckResDownload(null);
        game.Play(3);
        // The answer offers version 5 again at each check. A client that kept following it would
        // ask far more often than 6 times, and fewer than 2 requests would mean it hadn't followed
        // it at all.
        Assert.InRange(backend.Requests, 2, 6);
    }

    [Fact]
    public void A_new_package_opens_its_page_and_is_asked_for_again_when_the_player_returns()
    {
        var pages = new List<string>();
        Links.Opened += page => pages.Add(page.ToString());
        game.See("账号登录");
        UpdateManager.Ins.OnReply(0, null, """{"code":0,"Type":1,"Info":"新版本来了","URL":"https://example.com/game"}""");
        game.Tap("更新");
        Assert.Equal(["https://example.com/game"], pages);
        // Pausing and resuming plays the part of the player who leaves for the page and comes
        // back.
        World.RaisePaused(true);
        World.RaisePaused(false);
        Assert.Equal(UIType.Load_Update, UI.Load.CurrentLoad);
        game.See("账号登录");
        // Once the check has gone through, coming back must leave the login screen alone.
        World.RaisePaused(true);
        World.RaisePaused(false);
        Assert.Equal(UIType.Load_Login, UI.Load.CurrentLoad);
    }

    [Fact]
    public void Whoever_reviews_the_game_sees_only_that_it_waits()
    {
        // The waiting text comes first, with the tip up and no bar; the bar appears only later,
        // when the tip has gone.
        game.See("登录服务器中，请稍后...");
        Assert.False(GameHost.IsShown("bar"));
        Assert.True(WaitingTip.IsUp);
        game.See("bar");
        Assert.False(WaitingTip.IsUp);
        game.See("账号登录");
    }

    [Fact]
    public void Resources_come_while_the_player_plays()
    {
        game.Expect("下载补丁包出错");
        game.Offer(1, "hero/8001", ".xml", "<Node tag=\"new\"/>", type: 1);
        game.Login();
        // Type 1 isn't fetched before the login, so the older version still answers.
        Assert.NotEqual("new", UResources.Load<SceneObject>("hero/8001")?.Tag);
        // A folder of that name: writing fails, as on a full disk, and is tried again.
        var folder = Directory.CreateDirectory(Path.Combine(ResManager.Res_FullDownloadDir, "hero_!_8001"));
        Client.Update.DoCheckResDownload(null);
        game.Play(1);
        Assert.Null(UResources.ReqResFile("hero_!_8001"));
        // The failed write must not leave its temporary file behind.
        Assert.DoesNotContain(Directory.GetFiles(ResManager.Res_FullDownloadDir), Storage.IsTemporary);
        folder.Delete();
        game.Until(() => UResources.ReqResFile("hero_!_8001") is not null && UpdateManager.Ins.IsResDownloadComplete, 10);
        Assert.Equal("new", UResources.Load<SceneObject>("hero/8001")!.Tag);
        // The file went to the resource folder and is not to be found among the patches.
        Assert.Null(UResources.ReqFile("hero_!_8001"));
    }
}
