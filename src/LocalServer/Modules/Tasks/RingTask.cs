/*
 * Runs a weekly series of rings, in each of which the player picks one errand from an offer.
 * RefreshInfo shows or redraws the offer, StartTask begins an errand, and DevoteItem or FinishNow
 * marks it done where reports alone don't. GetReward then pays, moves to the next ring and draws a
 * new offer. QuestOf is the way to the quest, as it also turns the week; Choosing and Running
 * build on it to demand that no errand, or just the named one, is running.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The ring quest: an offer of errands, of which one at a time is run.</summary>
internal sealed class RingTask : Module
{
    private const int Offered = 4, Doing = 1, Completed = 2;

    private sealed class Quest
    {
        public int Week { get; set; }

        /// <summary>The week's number of the ring that runs or is offered.</summary>
        public int Ring { get; set; }

        /// <summary>Each task with what it pays.</summary>
        public Dictionary<string, List<Pair>> Offer { get; set; } = [];
        /// <summary>
        /// Null while the player is choosing. The offer is kept during a run, because GetReward
        /// pays from it.
        /// </summary>
        public Errand? Running { get; set; }
    }

    private sealed class Errand
    {
        public string Id { get; set; } = "";
        public long Start { get; set; }

        /// <summary>Its goods were handed in, or gems paid instead.</summary>
        public bool IsDone { get; set; }
        /// <summary>
        /// Belongs to this errand alone, so counts from an earlier run don't carry over.
        /// </summary>
        public JsonObject Stat { get; set; } = [];
    }

    [Needs("RingTask")]
    public JsonArray RefreshInfo(Player me, bool wantsAnother)
    {
        var quest = Choosing(me);
        // The refresh is counted before drawing. An empty offer is filled without counting one.
        if (wantsAnother) me.CountToday("RingTask_Refreshed", me.VipRow.Int("RingTaskRefreshTimes"));
        if (wantsAnother || quest.Offer.Count == 0) Draw(me, quest);
        return [Ids(quest), quest.Ring, Promises(quest)];
    }

    [Needs("RingTask")]
    public JsonArray ResetRefresh(Player me)
    {
        // The price is multiplied by the day's count of resets, so it rises with each.
        new Receipt(me).Take(ItemType.Gem, Misc.Int("RingTask.RefreshCost") * me.Today.Increase("RingTask_Reset", 1));
        me.Today["RingTask_Refreshed"] = 0;
        return [me.Amount(ItemType.Gem)];
    }

    public JsonArray StartTask(Player me, string id)
    {
        var quest = Choosing(me);
        Check.That(quest.Offer.ContainsKey(id), "任务不存在！");
        // The day's count holds finished rings, hence "<", while Ring is the number of the one
        // about to start, hence "<=".
        Check.That(me.Today.Int("RingTodayCount") < Misc.Int("RingTask.MaxDailyCount"), "今日环任务次数已达上限");
        Check.That(quest.Ring <= Misc.Int("RingTask.MaxWeekCount"), "本周环任务次数已达上限");
        me.Change("Gold", -RowOf(id).Int("GoldCost"));
        quest.Running = new Errand { Id = id, Start = Now };
        return [.. me.Settled("Gold"), Now];
    }

    /// <summary>A report may come after its task has ended.</summary>
    public void SetTaskStat(Player me, string id, string key, long value)
    {
        if (QuestOf(me).Running is { } errand && errand.Id == id) errand.Stat.SetStat(key, value);
    }

    public JsonArray DevoteItem(Player me, string id, int item)
    {
        var errand = Running(me, id);
        var goal = Goal.Of(RowOf(id));
        // Only the item that the goal names is taken, and only once.
        Check.That(goal.Kind == "DevoteItem" && goal.Parameter == $"{item}" && !errand.IsDone);
        Check.That(HasArrived(errand), "尚未到达目的地！");
        new Receipt(me).Take(item, goal.Amount);
        errand.IsDone = true;
        return Tables.Item(item).Is(ItemType.Gold) ? [.. me.Settled("Gold")] : [me.Amount(item)];
    }

    public JsonArray FinishNow(Player me, string id)
    {
        var errand = Running(me, id);
        Check.That(!errand.IsDone, "任务已经完成！");
        // 150 seconds at 2 gems a minute make 2.5 * 2 = 5, on top of the task's own GemCost.
        var forMinutes = (int)MathF.Ceiling(SecondsLeft(errand) / 60f * Misc.Int("RingTask.FinishNowCost"));
        new Receipt(me).Take(ItemType.Gem, RowOf(id).Int("GemCost") + forMinutes);
        errand.IsDone = true;
        return [me.Amount(ItemType.Gem)];
    }

    public JsonArray GetReward(Player me, string id)
    {
        var (quest, errand, goal) = (QuestOf(me), Running(me, id), Goal.Of(RowOf(id)));
        // "&&" binds before "||": a done errand needs nothing more, goods must have been handed in
        // or bought off, and any other kind needs both arrival and its goal.
        Check.That(errand.IsDone || goal.Kind != "DevoteItem" && HasArrived(errand) && goal.IsMet(me, errand.Stat), "任务未完成！");
        // The order matters: the reward is read from the old offer, and Ring must rise before
        // Draw, which sets the new rewards by it.
        var receipt = new Receipt(me, Overflow.Refuse).Give(quest.Offer[id]);
        quest.Running = null;
        quest.Ring++;
        Draw(me, quest);
        return [me.Today.Increase("RingTodayCount", 1), quest.Ring, receipt.Amounts(), Ids(quest), Promises(quest)];
    }

    public override void AddToSnapshot(Player me, JsonObject snapshot)
    {
        // Going through QuestOf lets a new week take effect before the snapshot is made.
        var quest = QuestOf(me);
        JsonObject json = new() { ["List"] = Ids(quest), ["WeekCount"] = quest.Ring, ["Reward"] = Promises(quest) };
        if (quest.Running is { } errand)
        {
            json["Info"] = new JsonObject { ["ID"] = errand.Id, ["StartTime"] = errand.Start, ["State"] = errand.IsDone ? Completed : Doing };
            json["Stat"] = errand.Stat.Copy();
        }
        snapshot["RingTask"] = json;
    }

    /// <summary>Monday's day change begins the count anew, and ends an offer that was priced for a later ring.</summary>
    private Quest QuestOf(Player me)
    {
        var quest = me.Part<Quest>();
        // Day 0 was a Thursday.
        var week = (World.Today + 3) / 7;
        // Day 3, a Sunday, gives 6 / 7 = 0 and day 4 gives 7 / 7 = 1, so the number changes on
        // Monday.
        if (quest.Week == week) return quest;
        quest.Week = week;
        quest.Ring = 1;
        // A running errand keeps its old offer and reward, and counts as the new week's first
        // ring.
        if (quest.Running is null && quest.Offer.Count > 0) Draw(me, quest);
        return quest;
    }

    private Quest Choosing(Player me) => QuestOf(me) is { Running: null } quest ? quest : throw new Refusal("请先完成当前的环任务！");
    private Errand Running(Player me, string id) => QuestOf(me).Running is { } errand && errand.Id == id ? errand : throw new Refusal("任务不存在！");
    private Row RowOf(string id) => Tables["RingTask"].First(row => row.Text("ID") == id);
    private long SecondsLeft(Errand errand) => Math.Max(0, errand.Start + RowOf(errand.Id).Int("Time") - Now);

    /// <summary>The client's clock may be a second ahead.</summary>
    private bool HasArrived(Errand errand) => SecondsLeft(errand) <= 1;

    private void Draw(Player me, Quest quest)
    {
        // A task without a required function is open to everyone.
        var open = Tables["RingTask"].Where(row => row.Text("RequireFunc") is var function && function == "" || me.IsOpen(function));
        // The reward is the last row of the grade whose Ring has been reached: with rows for 1, 10
        // and 20, ring 15 gets that of 10. This needs the rows in rising order and one for the
        // first ring.
        quest.Offer = Dice.Some(open, Offered).OrderBy(row => row.Int("Grade")).ToDictionary(row => row.Text("ID"),
            row => Tables.Where("RingTaskReward", "Grade", row.Int("Grade")).Last(reward => reward.Int("Ring") <= quest.Ring).Pairs());
    }

    private static JsonArray Ids(Quest quest) => quest.Offer.Keys.ToJson(id => id);

    private static JsonArray Promises(Quest quest) => quest.Offer.ToJson(task => new JsonObject
    {
        ["TaskID"] = task.Key,
        ["Rewards"] = task.Value.ToJson(line => new JsonObject { ["ID"] = line.Id, ["Amount"] = line.Amount }),
    });
}
