/*
 * Tests the conditions that tasks wait for. A TaskChecker listens to events while it is enabled,
 * keeps its count in an ITaskStat and reports completion or failure through events. SoldChecker
 * and Counters are small stand-alone versions of the two, while combined checkers and the lookup
 * by name are tried with the game's own classes.
 */
namespace Tests.Core;

using GameClient;

[Collection("client")]
public class ConditionTests
{
    /// <summary>Counts sold items.</summary>
    private class SoldChecker : TaskChecker
    {
        public override EventEnum[] EventEnums => [EventEnum.Item_Sell];
        public override int TaskProgress => GetStat<int>("Sold");

        public override void OnEvent(EventEnum type, object?[] args)
        {
            // The new count is stored before the base class handles the event, so that whatever it
            // does there works with the raised number.
            SetStat("Sold", TaskProgress + 1);
            base.OnEvent(type, args);
        }
    }

    /// <summary>
    /// Keeps the counts in memory, where a test can read or change them directly. An unknown key
    /// gives null, not 0.
    /// </summary>
    private class Counters : ITaskStat
    {
        public Dictionary<string, long> Root { get; } = [];
        public void SetStat(string key, long value) => Root[key] = value;
        public long? GetStat(string key) => Root.TryGetValue(key, out var value) ? value : null;
    }

    [Fact]
    public void A_condition_counts_until_its_goal_and_can_be_lost_again()
    {
        using var game = new GameHost();
        var counters = new Counters();
        var checker = TaskChecker.CreateChecker<SoldChecker>("", 2, counters);
        var told = new List<string>();
        checker.OnTaskComplete += () => told.Add("complete");
        checker.OnTaskFail += () => told.Add("fail");
        checker.Enabled = true;
        // The goal is 2, so the second sale completes the checker, which also switches it off. The
        // third is no longer heard and the count stays at 2.
        for (int i = 0; i < 3; i++) Client.EventMgr.SendEvent(EventEnum.Item_Sell);
        Assert.Equal((true, false, 2L, "2/2"), (checker.Completed, checker.Enabled, counters.Root["Sold"], checker.ProgressStr));
        // Takes one sale back without an event; Check then notices that the goal is missed and
        // reports failure. The checker must be enabled again to hear the next sale, which brings
        // it from 1 to 2.
        counters.SetStat("Sold", 1);
        checker.Check();
        checker.Enabled = true;
        Client.EventMgr.SendEvent(EventEnum.Item_Sell);
        Assert.Equal(["complete", "fail", "complete"], told);
    }

    [Fact]
    public void Combinations_follow_their_parts()
    {
        using var game = new GameHost();
        // "met" is the number of fulfilled parts: 0 adds no parts, 1 adds one fulfilled and one
        // unfulfilled, 2 adds two fulfilled. Without parts, "and" holds and "or" does not.
        foreach (var (all, met, expected) in new[] { (true, 0, true), (false, 0, false), (true, 1, false), (false, 1, true), (true, 2, true) })
        {
            ComboChecker combo = all ? TaskChecker.CreateChecker<ComboAndChecker>("", 0, null) : TaskChecker.CreateChecker<ComboOrChecker>("", 0, null);
            if (met > 0)
            {
                combo.Add(TaskChecker.CreateDefaultChecker());
                combo.Add(met > 1 ? TaskChecker.CreateDefaultChecker() : TaskChecker.CreateChecker("NotOpen", null, 1, null));
            }
            combo.Enabled = true;
            Assert.Equal(expected, combo.Completed);
        }
    }

    [Fact]
    public void Kinds_are_found_by_name_and_an_unknown_one_is_never_met()
    {
        using var game = new GameHost();
        Assert.IsType<NotOpenChecker>(TaskChecker.CreateChecker("NotOpen", "", 1, null));
        Assert.Empty(game.Log);
        // A name is the class name without "Checker", yet "Combo" and "Task" do not give the
        // general classes. An unknown name still yields a checker, one that is never completed,
        // and a warning in the log.
        foreach (var name in new[] { "", null, "Combo", "Task", "NoSuchThing", "../x" })
        {
            var checker = TaskChecker.CreateChecker(name, "", 1, null);
            checker.Enabled = true;
            Assert.False(checker.Completed);
            Assert.Equal($"Warning: TaskChecker {name} not found!", game.Log[^1]);
        }
        TaskChecker.RegisterCheckerClass<SoldChecker>();
        // A registered maker goes before the built-in class of that name, until clearing the
        // registrations brings the built-in one back.
        TaskChecker.RegisterChecker("NotOpen", TaskChecker.CreateDefaultChecker);
        Assert.IsType<SoldChecker>(TaskChecker.CreateChecker("Sold", "", 1, null));
        Assert.IsType<DefaultTaskChecker>(TaskChecker.CreateChecker("NotOpen", "", 1, null));
        TaskChecker.ClearRegistedChecker();
        Assert.IsType<NotOpenChecker>(TaskChecker.CreateChecker("NotOpen", "", 1, null));
    }
}
