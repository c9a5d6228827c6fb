/*
 * Checks that client and server agree again after an answer was delayed or lost, or the connection
 * was cut. Each test arms a fault on game.Server.GameFaults, makes a request for it to meet, and
 * steps simulated time until the client has recovered. The result is read from the client's own
 * state, in some tests once more after a restart and a new login. WhileAway is the shared way to
 * cut the connection, let something happen, and wait until the client's data is there again.
 */
namespace Tests.Weather;

using System.Text.Json.Nodes;
using GameClient;
using LocalServer;
using LocalServer.Game;
using NorPlugin.Pack.Socket;

/// <summary>What happens while an answer or the connection is away.</summary>
[Collection("client")]
public sealed class CatchUpTests : IDisposable
{
    private readonly GameHost game = new();

    public CatchUpTests()
    {
        game.Begin(40, Population.None);
        game.Login();
        game.ExpectLosses();
    }

    private long Now => game.Time.GetUtcNow().ToUnixTimeSeconds();

    [Theory]
    [InlineData(Fault.Delay, -2, 0)]
    [InlineData(Fault.Drop, -2, 0)]
    [InlineData(Fault.Close, -2, 0)]
    [InlineData(Fault.None, 0, 1)]
    public void A_use_counts_for_the_day_on_which_it_was_made(Fault fault, int secondsIntoTheDay, int usesOfTheNewDay)
    {
        game.Step(Calendar.Next(Now, Client.System.DaytimeLineHour) - Now - 10);
        game.WaitForAnswers();
        // An answer may come when he has asked again.
        if (fault == Fault.Delay) game.Expect("Pack with ID");
        // With -2 the request goes out two seconds before the day changes, so an answer ten
        // seconds late comes about eight seconds into the new day.
        game.Server.GameFaults.DelayBy = TimeSpan.FromSeconds(10);
        // Armed after WaitForAnswers, so that the shake meets the fault and not an earlier
        // request.
        game.Server.GameFaults.Next(fault);
        // As on a device that has slept: no timer has run since.
        game.Time.Advance(TimeSpan.FromSeconds(Calendar.Next(Now, Client.System.DaytimeLineHour) - Now + secondsIntoTheDay));
        bool? done = null;
        Client.MoneyTree.ShakeMoneyTreeFree(1, success => done = success);
        game.Until(() => done is not null || GameHost.IsShown("重试"), step: 0.1f);
        if (done is null) game.Tap("重试");
        game.Play(5, step: 0.1f);
        Assert.True(done);

        // The tree's own counter and the daily statistic must both move to the new day; a
        // statistic that is missing counts as 0.
        static (int, long) Believed() => (Client.MoneyTree.Info.AlreadyFreeCount, Client.Task.DailyStatValue.GetValueOrDefault("UseMoneyTree"));
        Assert.Equal((usesOfTheNewDay, usesOfTheNewDay), Believed());
        game.Restart();
        game.Login();
        Assert.Equal((usesOfTheNewDay, usesOfTheNewDay), Believed());
    }

    [Fact]
    public void The_clock_is_not_set_by_an_answer_that_was_given_long_ago()
    {
        game.Server.GameFaults.Next(Fault.Drop);
        bool? done = null;
        Client.System.SyncTime(success => done = success);
        game.Until(() => done is true, step: 0.5f);
        AssertClock();

        game.Restart();
        game.LoginAccount();
        done = null;
        Client.Network.DoLoginGameServer(success => done = success);
        game.Until(() => WebSocketPack.Ins.IsSending);
        // One long step lets the login answer grow ten seconds old. A clock set from it without a
        // correction would lag by about ten seconds, far outside the one second that AssertClock
        // grants.
        game.Step(10);
        game.Until(() => done is true);
        game.WaitForAnswers();
        AssertClock();
    }

    /// <summary>
    /// The client's clock may lag by up to one second, but may not run ahead.
    /// </summary>
    private void AssertClock() => Assert.InRange(Now - Client.System.NowTimeStamp, 0, 1);

    [Fact]
    public void What_was_said_while_he_was_away_is_there_once()
    {
        static JsonObject Line(string text) => new() { ["Msg"] = text, ["AttachInfo"] = new JsonObject() };
        var other = game.Join(30);
        // Said before the cut, so the reload could double it.
        other.Ask("PrivateChat.Send", game.PlayerId, Line("在吗"));
        WhileAway(() =>
        {
            other.Ask("PublicChat.Send", Line("有人吗"));
            other.Ask("PrivateChat.Send", game.PlayerId, Line("回话"));
            game.OnServer(me => me.SendMail("家书", "速归"));
        });
        Assert.Equal(["有人吗"], Client.Chat.PublicChat.MsgList.Select(line => line.Msg));
        Assert.Equal(["在吗", "回话"], Client.Chat.PrivateChat.SessionList[other.Id].MsgList.Select(line => line.Msg));
        Assert.True(Client.Chat.NotifyMark.IsNotify && Client.Mailbox.NotifyMark.IsNotify);
    }

    [Fact]
    public void A_title_that_was_robbed_while_he_was_away_is_gone_and_he_is_told_once()
    {
        int title = Client.System.GetMiscValue<int>("Player.LevelTitleRob_1"), told = 0;
        Client.EventMgr.AddListener(EventEnum.Player_TitleRobed, (_, _) => told++);
        Client.Leaderboard.TitleRob(TitleRobType.Level, 1, null);
        game.Until(() => Client.Bag.Item(title) is not null);
        var rival = game.Join(70);
        WhileAway(() => rival.Ask("Player.TitleRob", (int)TitleRobType.Level, 1));
        Assert.Null(Client.Bag.Item(title));
        // A second absence in which nothing happens: loading everything again must not repeat the
        // news.
        WhileAway(() => { });
        Assert.Equal(1, told);
    }

    private void WhileAway(Action happen)
    {
        game.WaitForAnswers();
        game.Server.GameFaults.Next(Fault.Close);
        // Serves as the request that meets the armed fault.
        Client.System.SyncTime();
        game.Until(() => !Client.DataPack.Inited);
        happen();
        // What happens may take game time; this makes sure that the client hasn't come back before
        // it was over.
        Assert.False(Client.DataPack.Inited);
        game.Until(() => Client.DataPack.Inited, step: 0.1f);
        game.WaitForAnswers();
    }

    public void Dispose() => game.Dispose();
}
