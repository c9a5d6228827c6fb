/*
 * Tests the checkers that measure the progress of a task, mostly without playing the task itself.
 * TaskChecker.CreateChecker makes one from a kind, a parameter, a goal and a store; events then
 * reach it directly through OnEvent or, once it is Enabled, through the client's event manager.
 * Counts live in the store, so two checkers on one LocalCounters share them. The client's progress
 * is also compared with the server's Goal, and the tables are searched for goals that no event
 * could move.
 */
namespace Tests.Tasks;

using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using GameClient;
using LocalServer.Modules;
using NorPlugin.Data.Json;
using static GameClient.EventEnum;
using static TaskPlay;

[Collection("client")]
public sealed class KindTests : IDisposable
{
    /// <summary>
    /// Far lies beyond every sum in the cases, so a progress equal to it means that the checker
    /// jumped to its goal, as TaskOperate does, instead of counting up.
    /// </summary>
    private const int Gems = 102, Far = 1_000_000;

    private readonly GameHost game = LoggedIn(level: 50);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Unlike the bare checkers of the first test, this one is Enabled and so hears the events sent
    /// through the client. Pass a store to go on from its counts; without one the count starts from
    /// nothing.
    /// </summary>
    private static TaskChecker Listening(string kind, string param = "", int goal = Far, ITaskStat? store = null)
    {
        var checker = TaskChecker.CreateChecker(kind, param, goal, store ?? new LocalCounters());
        checker.Enabled = true;
        return checker;
    }

    /// <summary>
    /// Each case feeds one event to its checker with several sets of arguments and names the
    /// progress expected at the end. Some deeds mustn't count, such as another ID or a value that
    /// falls, and some carry fewer arguments than usual, which a checker has to bear without
    /// throwing.
    /// </summary>
    [Fact]
    public void Each_kind_counts_what_concerns_it_and_nothing_else()
    {
        var hero = Client.Campaign.Team.Heros[0]!.Data.ID;
        // The case with hero|0 passes just the campaign's ID and no number of kills, so the
        // checker must arrive at this sum over all waves by itself.
        var enemies = Client.Campaign.Item(1001)!.LevelData!.EnemyGroups.Sum(wave => wave.Enemys.Count());
        List<int> one = [1], three = [1, 2, 3];
        // Orders 11 and 81 are a month card for 30 and gems for 6.
        (string Kind, string Param, EventEnum Event, object?[][] Deeds, int Progress)[] cases =
        [
            ("PayAmount", "", System_OrderPaied, [[11], [81], []], 36),
            ("SinglePayAmount", "", System_OrderPaied, [[11], [81]], 30),
            ("PaySpecial", "6", System_OrderPaied, [[11], [81]], 1),
            ("BuyItemFromShop", "3", Shop_BuyItem, [[2, 3], [3, 7]], 1),
            ("UseMoneyTree", "", MoneyTree_Shake, [[10, 2], []], 10),
            ("FinishTask", "Carnival", Activity_GetTaskReward, [[1, 1, ActivityType.Carnival], [1, 1, 12], [1, 1, ActivityType.Normal], [1]], 2),
            ("TaskOperate", "13", Hero_ResetTalent, [[]], Far),
            ("TaskOperate", "11", Hero_ResetTalent, [[]], 0),
            ("FinishCampaign", "1001", Game_Campaign_Win, [[1001], [1002], [1001]], 2),
            ("UseHeroWinCampaign", $"{hero}|1001", Game_Campaign_Win, [[1001, 0, 3, false, false], [1002, 0, 3, false, false], [1001, 0, 0, false, false]], 1),
            ("UseHeroKillEnemy", $"{hero}|0", Game_Campaign_Win, [[1001]], enemies),
            ("UseHeroKillEnemy", $"{hero}|5", Game_Campaign_Win, [[1001]], 0),
            ("UseHeroKillEnemy", "5|0", Game_Campaign_Win, [[1001]], 0),
            ("UseSpeedUp", "", Game_SpeedUp, [[1001, 4]], 4),
            ("PlayTrial", "", Game_Trial_Enter, [[1, TrialType.Supply], []], 1),
            ("TrialsTheFirstThree", "", Game_Trial_Sweep, [[1, TrialType.Supply, 3], [1, TrialType.Equipment, 5]], 3),
            ("TrialsEnter", "2", Game_Trial_Sweep, [[1, TrialType.Supply, 3], [2, TrialType.Supply, 5]], 5),
            ("GuildDevote", "", Guild_Devote, [[3]], 3),
            ("DevoteItem", "0", Item_DevoteItem, [[501, 2], [502, 3], [501]], 5),
            ("DevoteItem", "501", Item_DevoteItem, [[501, 2], [502, 3]], 2),
            ("GetImmortalHonour", "", Player_HonourChange, [[120, 150], [150, 100]], 30),
            ("UpgradeHero", "", Hero_UpgradeLevel, [[hero, 10, 15], [hero, 15, 15], [hero, 15, 1]], 5),
            ("UpgradeMantra", "", Hero_UpgradeMantra, [[hero, 1, 2, 5]], 3),
            ("UseTalentLock", "", Hero_ResetTalent, [[null, hero, hero, 2, 40]], 2),
            ("UseSoulStuff", "", Hero_ResetTalent, [[null, hero, hero, 2, 40]], 40),
            ("ArtifactBreach", "0", Artifact_Breach, [[1, 0, true], [1, 0, false], [1, 0]], 1),
            ("BuildEquip", "1", Equip_BuildEquip, [[1, one], [1, null], [1, new List<int>()]], 1),
            ("BuildEquip", "", Equip_BuildEquip, [[1, one], [1, null], [1, new List<int>()]], 2),
            ("DefuseEquip", "", Equip_DefuseEquip, [[three], [one]], 4),
            ("DefuseAllEquip", "", Equip_DefuseEquip, [[three], [one]], 1),
            ("IntensifyEquip", "10", Equip_IntensifyEquip, [[1, 1, false, 10, 10], [1, 1, true, 8, 9]], 1),
            ("IntensifyEquipFail", "", Equip_IntensifyEquip, [[1, 1, false, 10, 10], [1, 1, true, 8, 9]], 1),
            ("UseGem", "", Item_AmountChange, [[Gems, 100, 50], [Gems, 50, 90], [30401, 9, 1], [-1, 9, 1]], 50),
            ("UseGemTimes", "", Item_AmountChange, [[Gems, 100, 50], [Gems, 50, 90]], 1),
            ("AltarCallID", "2", Altar_Call_10, [[2, 10], [1, 10]], 10),
            ("ChestIDOpen", "2", Chest_OpenNow, [[2, 7], [1, 7], [2]], 1),
            ("SendChatMsg", "0", Chat_SendMsg, [[0], [1], []], 1),
        ];
        // Some cases traced: PayAmount adds 30 and 6 to 36, while SinglePayAmount keeps the
        // larger, 30. UpgradeHero gains 5 from level 10 to 15, and nothing from 15 to 15 or down
        // to 1. UseGem counts 50 when 100 falls to 50; the rise to 90 and the other items add
        // nothing. DevoteItem takes any item for the parameter 0, which makes 2 + 3 = 5, but for
        // 501 only the first 2.
        Assert.All(cases, test =>
        {
            var checker = TaskChecker.CreateChecker(test.Kind, test.Param, Far, new LocalCounters());
            // OnEvent is called by hand below, which would hide a checker that never asked for the
            // event.
            Assert.Contains(test.Event, checker.EventEnums);
            foreach (var args in test.Deeds) checker.OnEvent(test.Event, args);
            Assert.Equal(test.Progress, checker.TaskProgress);
        });
    }

    /// <summary>Kinds that need a parameter; a new one that does fails the test below until it is named here.</summary>
    private static string ParameterOf(string kind) => kind switch
    {
        "AtDate" => "5,14",
        "DailyTime" => "5|12|14",
        "FuncConfig" => "Absent|true",
        "FinishTask" => "Carnival",
        "TaskComplete" => "2-1",
        "UseHeroKillEnemy" or "UseHeroWinCampaign" or "HeroUpgradeMeridian" => "8001001|2",
        "WinCampaign" or "TaskCampaign" or "FinishCampaign" => "1005",
        "GatherItem" => "30300",
        "HeroLevelCount" or "HeroRankCount" or "HeroRatingCount" or "UnlockChapter" or "TotalDay" or "DaySinceEnter" or "TaskOperate" or "PaySpecial"
            or "BuyItemFromShop" or "TrialsEnter" or "TrialsChapterEnter" or "ArtifactBreach" or "ArtifactResetTalent" or "ChestIDOpen"
            or "OfficeActiveStamp" or "MineAttack" => "2",
        _ => "",
    };

    /// <summary>Those of the task engine, and all that a table names.</summary>
    private static IEnumerable<string> Kinds =>
        Directory.GetFiles(Path.Combine(GameHost.Content, "../../src/Game/Tasks/Engine/Kinds"))
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), @"public class (\w+)Checker\b"))
            .Select(match => match.Groups[1].Value)
            .Concat(typeof(TaskChecker).Assembly.GetTypes().Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(TaskChecker))
                && type.Name.StartsWith("Hero", StringComparison.Ordinal)).Select(type => type.Name[..^"Checker".Length]))
            .Concat(Client.Task.Tasks.Select(task => task.Data.TaskType)).Concat(Client.MainTask.GetAllTaskData().Select(task => task.GoalType))
            .Distinct().Where(kind => kind != "LuaTask");

    /// <summary>
    /// Kinds is drawn from the source text, the assembly and the tables, so a new checker class
    /// there joins this test by itself. LuaTask is left out because without a script it yields a
    /// NullTaskChecker, which the test refuses.
    /// </summary>
    [Fact]
    public void The_server_judges_every_kind_as_the_client_does() => Assert.All(Kinds, kind =>
    {
        var store = new LocalCounters();
        var checker = TaskChecker.CreateChecker(kind, ParameterOf(kind), 1, store);
        Assert.IsNotType<NullTaskChecker>(checker);
        Assert.True(checker.FuncName is null || Client.FuncMgr.GetFunc(checker.FuncName) is not null);
        // A count other than zero, so that client and server can't agree merely because neither
        // has counted anything.
        if (checker is CountChecker counted) store.SetStat(counted.Key, 110);
        long client = checker.TaskProgress, server = 0;
        var counters = new JsonObject(store.Root.Select(counter => KeyValuePair.Create(counter.Key, (JsonNode?)counter.Value)));
        // Goal.Progress throws NotSupportedException for a kind that it can't measure; that is
        // noted here and judged after the call.
        bool isMeasured = true;
        game.OnServer(me =>
        {
            try
            {
                server = new Goal(kind, ParameterOf(kind), 1).Progress(me, counters);
            }
            catch (NotSupportedException)
            {
                isMeasured = false;
            }
        });
        // What no module measures must be out of the client's reach, too; the tower begins on its first floor.
        if (!isMeasured) Assert.InRange(client, 0, kind.Contains("MazeTower") ? 1 : 0);
        else if (kind is "TaskComplete" or "AtBattlePoint") Assert.Equal(client >= 1, server >= 1);
        else Assert.Equal(client, server);
    });

    [Fact]
    public void No_row_of_a_table_counts_an_event_that_the_game_never_raises()
    {
        // Any mention of EventEnum outside the checkers and the analytics counts as raising the
        // event, except on lines with Listen, which only receive it. An event raised in a file
        // whose path contains "Checker" would therefore be missed.
        var raised = Directory.GetFiles(Path.Combine(GameHost.Content, "../../src/Game"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Contains("Checker") && !file.Contains("Analytics")).SelectMany(File.ReadLines).Where(line => !line.Contains("Listen"))
            .SelectMany(line => Regex.Matches(line, @"EventEnum\.(\w+)")).Select(match => match.Groups[1].Value).ToHashSet();
        List<Goal> goals = [];
        game.OnServer(me => goals.AddRange(
            from table in new[] { "Task", "MainTask", "RingTask", "LimitTime", "ActivityTask", "CarnivalTask" }
            from row in me.World.Tables[table]
            select Goal.Of(row)));
        Assert.All(goals.Distinct(), goal => Assert.True(CanMove(goal), $"{goal}"));
        // Two goals that must fail, to prove that CanMove can say no at all.
        Assert.False(CanMove(new Goal("GuildPray", "", 1)) || CanMove(new Goal("TaskOperate", "11", 1)));

        // A checker that isn't a CountChecker passes at once; a CountChecker needs at least one
        // event that is raised. For TaskOperate hearing isn't enough, so each heard event is
        // tried, and one of them must complete the goal.
        bool CanMove(Goal goal)
        {
            var checker = TaskChecker.CreateChecker(goal.Kind, goal.Parameter, goal.Amount, new LocalCounters());
            var heard = Array.FindAll(checker.EventEnums, type => raised.Contains($"{type}"));
            if (checker is not TaskOperateChecker) return checker is not CountChecker || heard.Length > 0;
            // It hears of all operations, and counts one.
            foreach (var type in heard) checker.OnEvent(type, []);
            return checker.Completed;
        }
    }

    [Fact]
    public void Artifacts_that_came_before_anybody_counted_are_counted_once()
    {
        var store = new LocalCounters();
        // A sword, and scrap for feeding swords.
        foreach (var id in new[] { 3001, 3007 })
            Client.Artifact.AddInfo(new ArtifactInfo(new JObject { ["ID"] = id, ["Level"] = 0, ["Exp"] = 0, ["MainSkill"] = 0 }, 0));
        // The second checker shares the store of the first, so it finds the sword already counted
        // and mustn't add it again; the scrap is in neither count.
        foreach (var _ in new[] { 1, 2 }) Assert.Equal(1, Listening("OwnArtifact", store: store).TaskProgress);
    }

    [Fact]
    public void Gold_is_gathered_when_it_rises_and_never_turns_negative()
    {
        var store = new LocalCounters();
        var gold = Listening("GatherGold", goal: int.MaxValue, store: store);
        gold.OnEvent(System_ClientInited, []);
        game.ExpectDifference("gold");
        Client.Me.Gold.ChangeValue(500);
        Client.Me.Gold.ChangeValue(-200);
        // 500 came in and 200 went out: spending isn't subtracted, so the progress is 500.
        gold.OnEvent(System_OnlineTime, []);
        Assert.Equal(500, gold.TaskProgress);

        long before = Client.Me.Gold.NowValue;
        game.Time.Advance(TimeSpan.FromMinutes(30));
        gold.OnEvent(System_OnlineTime, []);
        // Gold that only makes good the 200 spent doesn't count again: an income of 1,000 brings
        // 500 + 1,000 - 200 = 1,300.
        Assert.Equal(500 + Client.Me.Gold.NowValue - before - 200, gold.TaskProgress);

        // More than an int can hold: cut down to 32 bits it would be 705,032,704 and miss the goal
        // of int.MaxValue, so the count must stay a long up to the comparison.
        store.SetStat("GatherGold", 5_000_000_000);
        Assert.True(gold.Check());
    }

    private sealed class DayTask : TaskInfo
    {
        public DayTask(int day, ITaskStat store) : base(new TaskData(new JObject
        {
            ["ID"] = day, ["Name"] = "签到", ["TaskMode"] = 3, ["TaskType"] = "DaySinceEnter", ["TaskParam"] = $"{day}", ["TaskGoal"] = 1,
        }))
        {
            // Stat isn't set yet while the base constructor runs, so the checker is created here,
            // after the store is in place.
            Stat = store;
            CreateChecker();
            TaskChecker.OnInitTaskInfo(this, Data.ToJson());
            Enable();
        }

        protected override ITaskStat Stat { get; }
    }

    [Fact]
    public void A_day_since_entering_is_met_on_that_day_and_fails_after_it()
    {
        var store = new LocalCounters();
        DayTask[] days = [new(1, store), new(2, store), new(3, store), new(4, store)];
        // It is noon: 36 hours on is the midnight that begins the third day.
        game.Time.Advance(TimeSpan.FromHours(36));
        // Day 1 was met before the clock moved and stays completed. Day 2 went by without a check
        // and fails, day 3 has just begun and is met, and day 4 is still open.
        foreach (var day in days) day.CheckState();
        Assert.Equal([TaskState.Completed, TaskState.Fail, TaskState.Completed, TaskState.Doing], days.Select(day => day.State));
        Assert.Equal(2, Listening("TotalDay", "7", store: store).TaskProgress);
    }

    [Fact]
    public void A_script_supplies_a_kind()
    {
        Assert.True(LuaApp.Ins.DoString("""
            local EventEnum = import 'GameClient.EventEnum'
            return {
                SetTaskParam = function(self, param) self.seen = tonumber(param) end,
                get_EventEnums = function(self) return { EventEnum.Guild_Pray } end,
                get_TaskProgress = function(self) return self.seen end,
                OnEvent = function(self, type, args) self.seen = self.seen + args[0] end,
            }
            """, "kind", out var script));
        // The factory wraps the same table each time, so checkers of this kind would share its
        // field seen, and SetTaskParam of a later one would overwrite it.
        TaskChecker.RegisterChecker("Prayers", () => new LuaTaskChecker((LuaTable)script!));
        var prayers = Listening("Prayers", "2", goal: 9);
        Raise(Guild_Pray, 3);
        // The parameter set seen to 2 and the event added 3.
        Assert.Equal("5/9", prayers.ProgressStr);
        Assert.IsType<NullTaskChecker>(TaskChecker.CreateChecker("LuaTask", "", 1, null));
    }

    [Fact]
    public void An_event_that_concerns_no_task_allocates_nothing_while_every_kind_listens()
    {
        (EventEnum Type, object?[] Args)[] events = [(Item_AmountChange, [30401, 5, 4]), (Chat_SendMsg, [2]), (Item_Sell, [new List<int>()])];
        Assert.Equal(0, Allocated((GameScene_KillEnemy, [])));
        // Others listen, too, such as the analytics.
        var others = events.Select(Allocated).ToList();
        // ToList has already measured the other listeners; left lazy, the query would run after
        // these checkers listen and compare them with themselves.
        foreach (var kind in Kinds) Listening(kind, ParameterOf(kind));
        Assert.Equal(0, Allocated((GameScene_KillEnemy, [])));
        Assert.All(events.Zip(others), pair => Assert.InRange(Allocated(pair.First), 0, pair.Second));

        // The least of some turns: a list that grows now and then doesn't count.
        static long Allocated((EventEnum Type, object?[] Args) raised) => Enumerable.Range(0, 20).Min(_ =>
        {
            // Counts this thread only, so it covers the listeners that run within SendEvent. The
            // arguments exist beforehand, so their boxing isn't counted.
            long before = GC.GetAllocatedBytesForCurrentThread();
            Client.EventMgr.SendEvent(raised.Type, raised.Args);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
    }

    [Fact]
    public void Goals_whose_state_comes_after_the_login_are_reached_again()
    {
        game.Join(30).Ask("Friend.Request", game.PlayerId);
        Client.Friend.RequestList[0].Accept(null);
        Client.SignIn.SignIn((_, _, _) => { });
        // Friends and sign-ins reach the client after the login, so the checkers see none at first
        // and must be asked again when the data comes.
        game.LoginAgain();

        var achievements = Client.Task.GetTask(GameClient.TaskMode.AchieveTask).Select(task => task.TaskChecker).ToList();
        Assert.True(achievements.OfType<FriendOwnChecker>().First().Completed);
        Assert.True(achievements.OfType<SignInCountChecker>().First().Completed);
    }
}
