/*
 * Checks the request queue between client and game server: how a result is read, in which order
 * requests go out, and what happens when answers are lost, delayed or cut off. Faults are set on
 * the server, requests are queued with a callback, and the game is played until these have run.
 * Whether a request was carried out once is judged after a new login, from the count the server
 * then tells.
 */
namespace Tests.Core;

using GameClient;
using LocalServer;
using NorPlugin.Common;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;

[Collection("client")]
public class PacketTests
{
    /// <summary>
    /// A success needs its values: [0] alone becomes 1002 with Retry. A failure comes flat, as
    /// code, type, two texts and values, or with type and texts in an inner array and no values. A
    /// missing part makes either form 1002, and a number in place of a text is taken as text.
    /// </summary>
    [Theory]
    [InlineData("[0,[5,\"a\"]]", 0, ErrorCodeType.Success, "成功", "[5,\"a\"]")]
    [InlineData("[0]", 1002, ErrorCodeType.Retry, null, null)]
    [InlineData("[0,null]", 1002, ErrorCodeType.Retry, null, null)]
    [InlineData("[17,2,\"x\",\"y\",[]]", 17, ErrorCodeType.Notify, "x", "[]")]
    [InlineData("[17,2,\"x\",\"y\"]", 1002, ErrorCodeType.Retry, null, null)]
    [InlineData("[17,[3,\"x\",\"y\"]]", 17, ErrorCodeType.Retry, "x", null)]
    [InlineData("[17,[3,\"x\"]]", 1002, ErrorCodeType.Retry, null, null)]
    [InlineData("[17,1,5,6,[]]", 17, ErrorCodeType.Tip, "5", "[]")]
    [InlineData("no array", 1002, ErrorCodeType.Retry, null, null)]
    public void A_result_becomes_an_outcome(string result, int code, ErrorCodeType type, string? info, string? values)
    {
        var pack = new PackItem();
        pack.SetNetMsg(result);
        Assert.Equal((code, type, values), (pack.RetCode.Code, pack.RetCode.Type, pack.Msg?.ToString()));
        // Null in a case means that the text is not checked.
        if (info is not null) Assert.Equal(info, pack.RetCode.Info);
    }

    [Fact]
    public void Packets_go_out_one_at_a_time_and_a_batch_ends_with_its_last()
    {
        using var game = new GameHost();
        game.Login();
        List<string> order = [];
        PackItem Ask(string name, Action<bool>? onDone = null)
        {
            var pack = new PackItem { M = "System", A = "TimeStamp", CallBack = p => order.Add($"{name} {p.SendTimes}"), OnDone = onDone };
            Client.DataPack.AddPack(pack);
            return pack;
        }
        var (first, second) = (Ask("first"), Ask("second"));
        bool? batch = null;
        Client.DataPack.AddCallBack(success => batch = success);
        // Adding a waiting request again moves it to the end under a new id. It is still sent
        // once, and the batch callback registered before now waits for it there.
        Client.DataPack.AddPack(first);
        Assert.Null(batch);
        game.Until(() => batch is not null);
        Assert.True(batch);
        Assert.Equal(["second 1", "first 1"], order);
        Assert.Equal(second.id + 1, first.id);
        // With nothing queued the callback runs inside the call.
        Client.DataPack.AddCallBack(success => order.Add("at once"));
        Assert.Equal("at once", order[^1]);
    }

    [Fact]
    public void A_failure_shows_as_its_kind_asks_and_the_log_keeps_the_token()
    {
        using var game = new GameHost(settings => settings["LogEnable"] = true);
        game.Expect("[System.ReportPlayer]");
        game.Login();
        var token = Client.Login.Info.Token;
        bool? done = null;
        // The token is passed as an argument, so that it would show up in the logged request if it
        // were not masked.
        Client.DataPack.AddPack("System", "ReportPlayer", ["nobody", token, ""], success => done = success);
        game.Until(() => GameHost.IsShown("举报尚未开启！"));
        Assert.False(done);
        game.Play(3);
        Assert.Contains(game.Log, line => line.Contains("ReportPlayer") && line.Contains("***"));
        Assert.DoesNotContain(game.Log, line => line.Contains(token));
    }

    [Fact]
    public void A_lost_answer_is_asked_for_again_and_the_request_carried_out_once()
    {
        using var game = new GameHost();
        game.Login();
        var done = new List<bool>();
        game.Server.GameFaults.Next(Fault.Drop);
        Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes", onDone: done.Add);
        game.Play(19);
        // A lost answer is not reported as a failure; the request stays open until the player
        // chooses to retry.
        Assert.Empty(done);
        game.Tap("重试");
        game.Until(() => done.Count > 0);
        Assert.Equal([true], done);
        // The server had carried out the first sending, so the repeated one must not count again.
        Assert.Equal(1, WatchedAds(game));
    }

    [Theory]
    [InlineData(Fault.Drop, false)]
    [InlineData(Fault.Close, false)]
    [InlineData(Fault.Drop, true)]
    [InlineData(Fault.Close, true)]
    public void Later_requests_wait_behind_one_whose_answer_is_lost(Fault fault, bool isShown)
    {
        using var game = new GameHost();
        game.Login();
        // The next request may go into the connection while it closes.
        if (fault == Fault.Close) game.ExpectLosses();
        List<string> answered = [];
        game.Server.GameFaults.Next(fault);
        Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes", onDone: _ => answered.Add("lost"), showWaiting: isShown);
        Client.DataPack.AddPack("System", "TimeStamp", onDone: _ => answered.Add("later"));
        game.Play(25, step: 0.1f);
        // Only a request that shows its waiting asks the player; a silent one is repeated without
        // a question.
        if (isShown)
        {
            game.Tap("重试");
            game.Until(() => !GameHost.IsShown("重试"));
        }
        // When the connection took the later one with it, the player is asked for that one, too.
        game.Until(() => answered.Count == 2 || (fault == Fault.Close && GameHost.IsShown("重试")));
        if (GameHost.IsShown("重试")) game.Tap("重试");
        game.WaitForAnswers();
        Assert.Equal(["lost", "later"], answered);
        Assert.False(GameHost.IsShown("连接中...") || GameHost.IsShown("重试"));
        Assert.Equal(1, WatchedAds(game));
    }

    [Fact]
    public void A_silent_request_that_is_never_answered_does_not_hide_the_trouble_from_the_player_behind_it()
    {
        using var game = new GameHost();
        game.Login();
        // With a chance of 1 the fault meets every answer, so the silent request can never finish
        // by itself.
        game.Server.GameFaults.Chance(Fault.Drop, 1);
        bool? done = null;
        Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes", showWaiting: false);
        Client.DataPack.AddPack("System", "TimeStamp", onDone: success => done = success);
        game.Until(() => GameHost.IsShown("重试"), step: 0.2f);
        // Cleared before the tap, so that the retry can get through.
        game.Server.GameFaults.Clear();
        game.Tap("重试");
        game.Until(() => done is true, step: 0.2f);
        Assert.Equal(1, WatchedAds(game));
    }

    [Fact]
    public void Another_try_does_not_overtake_a_request_that_may_have_been_carried_out()
    {
        using var game = new GameHost();
        game.Login();
        List<string> answered = [];
        game.Server.GameFaults.Next(Fault.Drop);
        Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes", onDone: _ => answered.Add("lost"));
        game.Until(() => GameHost.IsShown("重试"));
        // It asks for the front of the queue, yet must stay behind the open request: the server
        // may have carried that out, and only its answer can tell.
        WebSocketPack.Ins.AddPack(new PackItem { M = "System", A = "TimeStamp", OnDone = _ => answered.Add("tried again") }, first: true, isTry: true);
        game.WaitForAnswers();
        Assert.Equal(["lost", "tried again"], answered);
    }

    [Fact]
    public void A_question_left_over_from_one_login_sends_nothing_into_the_next()
    {
        using var game = new GameHost();
        game.Login();
        game.Server.GameFaults.Next(Fault.Drop);
        Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes");
        game.Until(() => GameHost.IsShown("重试"));
        // Kept beyond the login it belongs to; WatchedAds logs out and in again before its action
        // is run.
        var question = GameUI.NoticeTip.TipDatas[0];
        Assert.Equal(1, WatchedAds(game));
        question.OkAction!();
        game.WaitForAnswers();
        Assert.Equal(1, WatchedAds(game));
    }

    /// <summary>The server's own count, as the next login tells it.</summary>
    private static int WatchedAds(GameHost game)
    {
        // The faults must go first, or they would strike the login that fetches the count. This
        // ends the running session, so callers let their requests finish before.
        game.Server.GameFaults.Clear();
        Client.Login.Logout();
        game.Play(1);
        game.EndLosses();
        game.Login();
        return Client.System.DailyValue["WatchAd"].OptInt();
    }

    /// <summary>REQUESTS=10000 plays the long trial, with about one fault in ten requests for the first seed.</summary>
    private static readonly int Requests = Chance.Setting("REQUESTS", 25);

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(9)]
    public void Bad_weather_loses_nothing_and_repeats_nothing(int seed)
    {
        using var game = new GameHost();
        game.Login();
        game.ExpectLosses();
        game.Expect("OnMessage format error", "FormatException", "Pack with ID");
        // One cell per request: 0 is still waiting, 1 a single success, 2 a callback run twice,
        // and 100 or more a failure.
        var answers = new int[Requests];
        var random = new Random(seed);
        game.Server.GameFaults.DelayBy = TimeSpan.FromSeconds(seed * 7);
        // Each kind of fault gets 0.02 times the seed: 0.02, 0.06 and 0.18 for the three cases.
        foreach (var fault in Enum.GetValues<Fault>()) game.Server.GameFaults.Chance(fault, fault == Fault.None ? 0 : 0.02 * seed);
        for (int i = 0; i < Requests; i++)
        {
            // A for loop has one variable for all rounds, so the callback needs its own copy.
            var index = i;
            Client.DataPack.AddPack("Ad", "UpdateWatchAdTimes", onDone: success => answers[index] += success ? 1 : 100);
            // About two of three rounds queue without playing, so that requests pile up behind
            // each other.
            if (random.Next(3) != 0) continue;
            game.Play(random.NextSingle() * 3, step: 0.1f);
            if (GameHost.IsShown("重试")) game.Tap("重试");
        }
        for (int end = 0; answers.Contains(0); end++)
        {
            // Bounds the wait, at 200 rounds for 25 requests, and shows the end of the log if
            // answers are still missing.
            Assert.True(end < 8 * Requests, $"Still waiting for {answers.Count(a => a == 0)} answers\n{string.Join('\n', game.Log.TakeLast(30))}");
            game.Play(5, step: 0.1f);
            if (GameHost.IsShown("重试")) game.Tap("重试");
        }
        // Leaves time for late answers, which would raise a cell above 1.
        game.Play(30, step: 0.1f);
        Assert.All(answers, count => Assert.Equal(1, count));
        Assert.Equal(Requests, WatchedAds(game));
    }
}
