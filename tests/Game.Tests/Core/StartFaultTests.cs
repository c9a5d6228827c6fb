/*
 * Takes the client's start through failures and checks that each one is reported and that a later
 * try succeeds. Each test runs in its own GameHost, announces the errors it expects, then provokes
 * them with an altered database, an altered login snapshot or altered settings. Recovery goes
 * through the retry button, or through Client.Reset and a new login.
 */
namespace Tests.Core;

using Engine;
using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

[Collection("client")]
public class StartFaultTests
{
    private const string Box = "客户端初始化异常！";

    [Fact]
    public void A_database_that_does_not_open_is_told_and_can_be_tried_again()
    {
        using var game = new GameHost(adjust: client => client.DbFileName = "Other");
        game.Expect("The configuration database cannot be opened", "InvalidDataException");
        var bytes = Resources.Load<TextAsset>("GameData")!.Bytes.ToArray();
        bytes[0] ^= 1; // The salt: to the cipher it is another password.
        // The altered copy is served under the name set in DbFileName above, so the real GameData
        // stays intact for the second try.
        Resources.AddSource(new Extra("Other.bytes", bytes));
        game.LoginAccount();
        bool? done = null;
        Client.Network.DoLoginGameServer(success => done = success);
        game.Until(() => GameHost.IsShown(Box));
        Assert.False(Client.Inited);
        Assert.Contains(game.Errors, line => line.Contains("configuration database"));
        Assert.False(File.Exists(Path.Combine(Storage.DataFolder, ".Other.tmp")));

        // The name must point back to the intact database before the tap, as the retry opens
        // whatever is named then. A callback with false during the first failure would already
        // have filled done and fail the last assertion.
        Client.Ins.DbFileName = "GameData";
        game.Tap("重试");
        game.Until(() => done is not null);
        Assert.True(done);
    }

    [Fact]
    public void A_module_that_raises_stops_the_stages_and_the_next_try_starts_clean()
    {
        using var game = new GameHost();
        var snapshot = "";
        var inited = 0;
        Client.EventMgr.AddSysListener(EventEnum.System_ClientInited, (_, _) => inited++);
        // Kept as text, so that each later Parse yields a tree of its own that can be altered
        // freely.
        Client.EventMgr.AddSysListener(EventEnum.System_PackOnResponse, (_, args) =>
        {
            if (args[0] is PackItem { M: "System", A: "Login", Success: true } pack) snapshot = pack.Msg![0].ToString();
        });
        game.Login();
        Client.Reset();
        game.LoginAccount();

        Exception? failure = null;
        var damaged = JObject.Parse(snapshot)!;
        damaged["Player"] = "damaged";
        Client.SetInfoJson(damaged);
        Client.StartInit(e => failure = e);
        game.Until(() => failure is not null);
        // The count stays at 1 from the first login: a start that fails must not raise
        // System_ClientInited.
        Assert.Equal((1, false), (inited, Client.Inited));
        Client.Reset();
        game.Login();
        Assert.Equal((2, true), (inited, Client.Inited));

        // Once initialised, a new snapshot is taken over at once, and a second start does nothing.
        var (now, again) = (Client.System.NowTimeStamp, JObject.Parse(snapshot)!);
        again["Today"] = new JObject { ["Home"] = 7 };
        game.ExpectDifference("today's Home");
        Client.StartInit(_ => Assert.Fail("The client is initialised already"));
        Client.SetInfoJson(again);
        Assert.Equal(7, Client.System.DailyValue["Home"].AsInt());
        // The snapshot dates from an earlier login, yet taking it over must not move the clock.
        Assert.Equal(now, Client.System.NowTimeStamp);
        game.Play(1);
    }

    [Theory]
    [InlineData("TVMode", null, "AsBool() on None token! (name=\"TVMode\")")]
    [InlineData("Environment", "beta", "AsObject() on None token! (name=\"beta\")")]
    public void A_damaged_configuration_is_told_and_can_be_read_again(string member, string? value, string message)
    {
        using var game = new GameHost(settings =>
        {
            // A null value leaves the member missing; otherwise it is replaced by a text that
            // leads to no entry.
            settings.Remove(member);
            if (value is not null) settings[member] = value;
        });
        game.Expect("The game cannot start");
        game.Step();
        Assert.Contains(message, Assert.Single(game.Errors));
        game.Configure(null);
        game.Tap("重试");
        game.Login();
        Assert.Single(game.Errors);
    }

    private sealed class Extra(string file, byte[] bytes) : AssetSource
    {
        public override byte[]? Read(string name) => name == file ? bytes : null;
        public override IEnumerable<string> Files => [file];
    }
}
