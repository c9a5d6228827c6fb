/*
 * Checks that activities survive faults: disturbed answers, payments the client never heard of,
 * full bags, damaged caches and pictures, unreadable records and forged scripts. Most tests call
 * Enter, cause the damage, and then use ComeBack or a restart to make the client load its data
 * again. Those about purchases compare gems and progress before and after, and end with
 * TheServerAgrees. Tests on single records build them with Record and need no activity from the
 * server.
 */
namespace Tests.Economy;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Backend;
using LocalServer.Modules;
using NorPlugin.Data.Json;
using static ActivityTests;

[Collection("client")]
public sealed class ActivityFaultTests : Customer
{
    private static string Cache => CacheFile.RootDir + "Activity";

    [Theory]
    [InlineData(Fault.Drop)]
    [InlineData(Fault.Repeat)]
    [InlineData(Fault.Close)]
    public void A_paid_package_arrives_once_whatever_happens_to_the_answer(Fault fault)
    {
        Enter();
        Game.ExpectLosses();
        if (fault == Fault.Repeat) Game.Expect("not found!");
        Tap("福利", "蟠桃盛宴");
        int gems = Gems;
        Game.Tap("30元");
        // Waits until the claim itself is queued, so that the fault hits its answer and not that
        // of the order or the payment.
        Game.Until(() => Client.DataPack.FindPack(pack => pack.A == "GetGiftPackageReward") is not null);
        Game.Server.GameFaults.Next(fault);
        Game.Until(() =>
        {
            // Checked on each poll, because a failure message that shows only for a moment would
            // be missed at the end.
            Assert.False(GameHost.IsShown("购买活动礼包失败"));
            if (GameHost.IsShown("重试")) Game.Tap("重试");
            return GameHost.IsShown("成功购买");
        }, step: 0.2f);
        // 300 gems more means one delivery; a repeated answer that was credited twice would give
        // 600.
        Assert.Equal((gems + 300, "1/1"), (Gems, Task("瑶池礼包").ProgressStr));
        TheServerAgrees();
    }

    [Fact]
    public void A_package_paid_at_the_end_of_its_round_is_shown_in_the_next_and_only_once()
    {
        Enter();
        var (package, gems) = (Task("瑶池礼包"), Gems);
        // The payment is made on the server alone, and the week skipped next ends the round before
        // the client learns of it.
        PayUnheard(me => me.World.Get<Activity>().RequestGiftPackageOrder(me, package.Activity.ID, package.Data.ID));
        Skip(7 * 24);
        ComeBack();
        Tap("福利", "蟠桃盛宴");
        Game.See("成功购买");
        // Leaves the page and opens it again, to see that the notice does not come a second time.
        Tap("确定", "成长基金", "蟠桃盛宴");
        // The goods arrive, but the purchase belongs to the old round: the new one still stands at
        // 0/1 and can be bought.
        Assert.Equal((gems + 300, "0/1", false), (Gems, Task("瑶池礼包").ProgressStr, GameHost.IsShown("成功购买")));
        TheServerAgrees();
    }

    [Theory]
    [InlineData("福利", "蟠桃盛宴", "30元")]
    [InlineData("节日", "花灯集市", "goExButton", "兑换")]
    [InlineData("10级礼包")]
    public void What_has_no_room_in_the_bags_comes_by_mail(params string[] taps)
    {
        Enter();
        // The bags are filled on the server's side, so the client has to come back to know of it.
        Game.FillBags();
        ComeBack();
        Tap(taps);
        Game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_GetItem);
        Client.Mailbox.FetchMailList(null);
        Game.WaitForAnswers();
        var sent = Client.Mailbox.GetMailList().Single(mail => mail.Title == "背包已满").Attachment;
        // What was mailed must all be among the rewards shown. The dialog may show more, since
        // some of them may still have fitted into the bags.
        Assert.All(sent, line => Assert.Contains(GetItemDialog.Rewards, shown => (shown.Data, shown.Amount) == (line.Data, line.Amount)));
    }

    [Theory]
    [InlineData("Activity/Index", "Load local activity index failed")]
    [InlineData("Activity/1180003000", "Load local activity [1180003000] cache failed")]
    [InlineData("Carnival/CarnivalActivity", "Exception")]
    public void A_damaged_cache_is_fetched_again(string file, string complaint)
    {
        Enter();
        Game.Expect(complaint, "Exception");
        // Noted before the file is spoiled: the refetch must bring back exactly these activities,
        // not just some.
        var held = Client.Activity.activityDict.Keys.Order().ToList();
        File.WriteAllText(CacheFile.RootDir + file, "{ nonsense");
        ComeBack();
        Assert.Contains(Game.Errors, line => line.Contains(complaint));
        Assert.Equal(held, Client.Activity.activityDict.Keys.Order());
        Assert.NotNull(Client.Carnival.Activity);
    }

    [Fact]
    public void A_damaged_picture_is_fetched_again_and_one_that_cannot_be_had_is_passed_over()
    {
        Enter();
        int Adverts() => Client.Activity.GetAllShowActivity(ActivityShowType.All).Count(activity => activity.AdvPic.Pic is not null);
        // Tells pictures from the other cache files by their first byte, 0x89, with which a PNG
        // begins.
        List<string> Pictures() => [.. Directory.GetFiles(Cache).Where(file => File.ReadAllBytes(file) is [0x89, ..])];
        int all = Adverts();
        // The first byte survives the cut, so Pictures still finds these files, and a length above
        // 500 proves that they were fetched anew.
        Pictures().ForEach(file => File.WriteAllBytes(file, File.ReadAllBytes(file)[..500]));
        ComeBack();
        Game.Until(() => Adverts() == all);
        Assert.Equal(all, Pictures().Count(file => new FileInfo(file).Length > 500));

        Game.Expect("Download Texture Fail!");
        Pictures().ForEach(File.Delete);
        // With the files deleted and the game restarted, the pictures have to come over HTTP
        // again.
        Game.Restart();
        Game.Login();
        // Set after the login and right before the main screen opens, so that the one garbled
        // answer falls on a picture. Hence exactly one advert stays without its picture.
        Game.Server.HttpFaults.Next(Fault.Garble);
        MainUI.Show();
        Game.Until(() => Adverts() == all - 1);
        // Takes as many looks as there are adverts. A notice without a texture at any of them
        // would mean that the missing picture got its turn.
        for (int turn = 0; turn < all; turn++)
        {
            Game.Play(3, step: 0.5f);
            Assert.NotNull(Newest.Of<SmallNotice>()!.rawPicture.Texture);
        }
    }

    [Fact]
    public void A_record_that_cannot_be_read_holds_up_no_other()
    {
        Enter();
        Game.Expect("The activity 1 can't be read");
        VersionedCache<ActivityInfo> cache = new("Trial", "activity", json => new(json), activity => activity.Stop());
        // Record 1 has nothing but an ID and cannot be read. It comes first, so record 2 only
        // arrives if the failure is confined to its own record.
        cache.Update(new JObject { ["1"] = new JObject { ["ID"] = 1 }, ["2"] = Record(2, "") });
        Assert.Equal([2], cache.Records.Keys);
    }

    [Fact]
    public void A_script_runs_only_when_its_signature_holds()
    {
        const string script = "Seen = CurrentActivityInfo.ID return {}";
        Enter();
        Game.Expect("has no valid signature");
        using SigningKey key = new(Path.Combine(Game.PlayerFolder, "../server"));
        var globals = LuaApp.Ins.Global!;
        // One script has no signature, the other was changed by a single blank after signing.
        // Neither may load, and Seen staying null shows that neither ran.
        foreach (var forged in (string[])[script, key.Sign(script) + " "])
            Assert.Null(new ActivityInfo(Record(7, forged)).LuaScript);
        Assert.Null(globals["Seen"]);

        Assert.NotNull(new ActivityInfo(Record(8, key.Sign(script))).LuaScript);
        Assert.Equal(8L, globals["Seen"]);
        // The global is there while the script runs, which is how Seen became 8, and is cleared
        // afterwards.
        Assert.Null(globals["CurrentActivityInfo"]);
    }

    [Theory]
    [InlineData("sc:|https://example.com/{3}?{x}&t={4}", true)]
    [InlineData("sc:|http://example.com/{3}?{x}&t={4}", false)]
    public void The_token_goes_only_into_a_private_link(string args, bool hasToken)
    {
        Enter();
        // Reflection sets the token directly, so no pass login is needed.
        typeof(OrvanePassLogin).GetProperty(nameof(OrvanePassLogin.Token))!.SetValue(Client.Login.OrvanePass, "secret");
        var json = Record(9, "");
        json["GotoViewName"] = "url";
        json["GotoViewArgs"] = args;
        Assert.EndsWith("/9?{x}&t=" + (hasToken ? "secret" : ""), new ActivityInfo(json).GetGotoViewArgs());
    }

    /// <summary>
    /// Holds just enough for an ActivityInfo to be built from it; tests add further members where
    /// they need them.
    /// </summary>
    private static JObject Record(int id, string script) => new()
    {
        ["ID"] = id,
        ["Version"] = 1,
        ["ShowTimeBegin"] = 0,
        ["ShowTimeEnd"] = 0,
        ["StartTime"] = 0,
        ["EndTime"] = 0,
        ["Lua"] = script,
    };
}
