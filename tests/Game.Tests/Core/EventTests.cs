/*
 * Tests the event bus Client.EventMgr, over which the client's modules talk to each other: order
 * of delivery, errors in listeners, removal, reset and cost. One test uses the bus to watch
 * requests and so checks that reading a snapshot repeatedly does not multiply a module's
 * listeners.
 */
namespace Tests.Core;

using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

[Collection("client")]
public class EventTests
{
    [Fact]
    public void Listeners_hear_in_order_and_one_that_raises_silences_only_its_own_list()
    {
        using var game = new GameHost();
        game.Expect("a bad listener");
        var bus = Client.EventMgr;
        var heard = new List<string>();
        Action<EventEnum, object?[]> Listener(string name) => (type, args) => heard.Add($"{name} {type} {string.Join(',', args)}");
        var twice = Listener("twice");

        bus.AddListener(EventEnum.AllEvent, Listener("all"));
        bus.AddListener(EventEnum.Player_LevelUp, twice);
        bus.AddListener(EventEnum.Player_LevelUp, twice);
        bus.AddSysListener(EventEnum.Player_LevelUp, Listener("system"));
        bus.SendEvent(EventEnum.Player_LevelUp, 3, 4);
        // System listeners come first, then those of the event in the order they were added, then
        // those of AllEvent. A listener added twice is called twice.
        Assert.Equal(["system Player_LevelUp 3,4", "twice Player_LevelUp 3,4", "twice Player_LevelUp 3,4", "all Player_LevelUp 3,4"], heard);

        heard.Clear();
        // Removes one of the two registrations, so "twice" is still heard once.
        bus.RemoveListener(EventEnum.Player_LevelUp, twice);
        bus.AddListener(EventEnum.Player_LevelUp, (_, _) => throw new InvalidOperationException("a bad listener"));
        bus.AddListener(EventEnum.Player_LevelUp, Listener("late"));
        bus.SendEvent(EventEnum.Player_LevelUp);
        bus.SendEvent(EventEnum.AllEvent);
        // "late" stands behind the listener that raises and is skipped, while the AllEvent list is
        // still served. Sending AllEvent itself reaches nobody, or a fourth entry would be here.
        Assert.Equal(["system Player_LevelUp ", "twice Player_LevelUp ", "all Player_LevelUp "], heard);
        Assert.Contains("a bad listener", Assert.Single(game.Errors));

        heard.Clear();
        // A reset drops the ordinary listeners and keeps the system ones.
        bus.ResetData();
        bus.SendEvent(EventEnum.Player_LevelUp);
        Assert.Equal(["system Player_LevelUp "], heard);
    }

    [Fact]
    public void A_listener_removed_during_a_send_hears_it_for_the_last_time()
    {
        using var game = new GameHost();
        var bus = Client.EventMgr;
        var heard = 0;
        void Removed(EventEnum type, object?[] args) => heard++;
        // Removes the listener behind it while the event is being sent. That one still hears the
        // current event but not the second, hence a count of 1.
        bus.AddListener(EventEnum.Item_Sell, (_, _) => bus.RemoveListener(EventEnum.Item_Sell, Removed));
        bus.AddListener(EventEnum.Item_Sell, Removed);
        bus.SendEvent(EventEnum.Item_Sell);
        bus.SendEvent(EventEnum.Item_Sell);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_module_that_has_read_several_snapshots_asks_once()
    {
        using var game = new GameHost();
        game.Begin(60);
        var snapshot = "";
        var asked = new List<string>();
        Client.EventMgr.AddSysListener(EventEnum.System_PackOnRequest, (_, args) => asked.Add(((PackItem)args[0]!).M));
        // The first entry of the login reply is the snapshot from which the client fills its
        // modules; it is kept here to be read again.
        Client.EventMgr.AddSysListener(EventEnum.System_PackOnResponse, (_, args) =>
        {
            if (args[0] is PackItem { M: "System", A: "Login", Msg: { } reply }) snapshot = reply[0].ToString();
        });
        game.Login();
        // If a module added its listeners anew with each snapshot, it would now answer one event
        // with several requests.
        for (int i = 0; i < 2; i++) Client.SetInfoJson(JObject.Parse(snapshot)!);
        game.WaitForAnswers();

        // Drops the requests made by the login and the snapshots, so that only those caused by the
        // two events are counted.
        asked.Clear();
        Client.EventMgr.SendEvent(EventEnum.System_WsClientConnected);
        Client.EventMgr.SendEvent(EventEnum.System_OverDay);
        game.WaitForAnswers();
        foreach (var module in new[] { "Mail", "Guild", "Home", "GuildChat", "Campaign" }) Assert.Single(asked, module);
    }

    [Fact]
    public void Sending_allocates_nothing()
    {
        using var game = new GameHost();
        var bus = Client.EventMgr;
        var heard = 0;
        for (int i = 0; i < 10; i++) bus.AddListener(EventEnum.Item_Sell, (_, _) => heard++);
        // The array is made once, because passing loose arguments would allocate one per call. The
        // send before the measurement lets one-time allocations happen first.
        object?[] args = [1];
        bus.SendEvent(EventEnum.Item_Sell, args);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 10_000; i++) bus.SendEvent(EventEnum.Item_Sell, args);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Ten listeners times 10,001 sends, the one before the measurement included.
        Assert.Equal(100_010, heard);
    }
}
