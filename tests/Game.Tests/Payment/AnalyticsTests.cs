/*
 * Checks how game events turn into analytics reports by reading back the journal that the client
 * writes in the player's folder. One test sends a table of events by hand and compares the new
 * journal lines, in order, with those expected. The other makes a real purchase and ends the
 * program, then looks for the payment among the reports.
 */
namespace Tests.Payment;

using System.Text.RegularExpressions;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

[Collection("client")]
public class AnalyticsTests
{
    /// <summary>
    /// Each row holds an event, its arguments and the reports it must cause, which may be none.
    /// Amounts come as old and new: 5 to 255 is a gain of 250, told in the bracket 101-1k, and 50
    /// to 20 is a loss of 30, told as 11-100. The last row gives too few arguments, and the
    /// exception itself becomes a report.
    /// </summary>
    private static readonly (EventEnum Type, object?[] Args, string[] Reports)[] Cases =
    [
        (EventEnum.Item_AmountChange, [30401, 5, 255], ["""Event["道具-30401-小还丹",{"获得-途径":"未知(101-1k)","获得-总数量":250}]"""]),
        (EventEnum.Item_AmountChange, [102, 50, 20], ["""Purchase["未知",1,30.0]""", """Event["元宝",{"消耗-途径":"未知(11-100)","消耗-总数量":30}]"""]),
        (EventEnum.Player_GoldSet, [100L, 100L], ["""Event["金币",{"消耗-途径":"未知(1-3)","消耗-总数量":0}]"""]),
        (EventEnum.Game_Campaign_Fail, [1003], ["""MissionFail["战役_01-03(1003)","打不过"]"""]),
        (EventEnum.Game_Trial_Enter, [3002], ["""Event["试炼",{"进入":"金币洞:金币洞·二"}]"""]),
        (EventEnum.UI_EnterDialog, [UIType.Dialog_Diamond], ["""Event["模块点击(<10级)",{"进入":"充值"}]"""]),
        (EventEnum.UI_EnterDialog, [UIType.Menu_Activity], []),
        (EventEnum.Task_CompleteMainTask, [false, "2-1"], ["""MissionComplete["支线任务_2-1"]"""]),
        (EventEnum.Script_SetValue, ["Guide.Step", 3], ["""MissionStart["Guide.Step_3"]""", """MissionComplete["Guide.Step_3"]"""]),
        (EventEnum.Game_SetTeam, [FightPrepareClass.Mine, null], []),
        (EventEnum.Chest_Open, [1], ["""Event["Syetem_AnalyticsException",{"Exception":"IndexOutOfRangeException","EventType":"Chest_Open"}]"""]),
    ];

    /// <summary>
    /// Joins a report's name and arguments to one string per journal line. Unescape turns escaped
    /// characters of the JSON text back into plain ones, so expectations can be written readably.
    /// </summary>
    private static List<string> Reports(GameHost game) =>
        [.. File.ReadLines(Path.Combine(game.PlayerFolder, AnalyticsJournal.FileName)).Select(line => JObject.OptParse(line))
            .Select(r => r["report"].AsString() + Regex.Unescape($"{r["args"]}"))];

    [Fact]
    public void Events_become_reports()
    {
        using var game = new GameHost();
        game.Expect("Error! Event", "IndexOutOfRangeException");
        game.Login();
        game.Play(31, step: 0.5f);
        // Counted after the login's own reports have been written, so that Skip leaves only those
        // of the table.
        var known = Reports(game).Count;
        foreach (var (type, args, _) in Cases) Client.EventMgr.SendEvent(type, args);
        // While this pack is being invoked, a change of gold must go unreported; the table
        // therefore has no row for it.
        PackItem.NowInvokingPack = new PackItem { M = "System", A = "GM_ResetAll" };
        Client.EventMgr.SendEvent(EventEnum.Player_GoldSet, 1L, 2L);
        // The field is static and would otherwise still mark whatever happens next.
        PackItem.NowInvokingPack = null;
        game.Play(31, step: 0.5f);
        Assert.Equal(Cases.SelectMany(c => c.Reports), Reports(game).Skip(known));
    }

    [Fact]
    public void Gems_that_were_paid_for_are_no_gift()
    {
        using var game = new GameHost();
        Client.EventMgr.SendEvent(EventEnum.System_Login);
        game.Login();
        var isDone = false;
        Client.IAP.Item(2)!.Pay(new NormalPay(), (_, got) => isDone = got);
        game.Until(() => isDone);
        World.Quit();
        var reports = Reports(game);
        Assert.Equal("OnEnd[]", reports[^1]);
        Assert.Contains("""SetAccountID["0"]""", reports);
        Assert.Contains("""Event["元宝",{"获得-途径":"充值-领取奖励(101-1k)","获得-总数量":330}]""", reports);
        Assert.Contains("""Pay["2",30.0,330.0]""", reports);
        // The 330 gems appear as a payment and as a gain, but must not be counted as a reward too.
        Assert.DoesNotContain(reports, report => report.StartsWith("Reward", StringComparison.Ordinal));
    }
}
