/*
 * Runs a festival whose days are counted from midnight of the day the account was created: tasks
 * are open on days 1 to 7, the main reward on days 8 to 14. SetTaskStat fills the counters of a
 * day, and GetTaskReward and Exchange both pass through OpenTask before they write a claim under
 * "day|tab|task". GetMainReward then pays by the number of claims. Counters and claims live in the
 * player's private "Carnival" object, under "Stat" and "Reward".
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The festival of each account's first days. Afterwards it stays in sight for a while, for its main reward.</summary>
internal sealed class Carnival : Module
{
    private const int Id = 1, Days = 7, DaysShown = 14, TaskMode = 5, MainReward = 18007;

    /// <summary>
    /// The pair in held is the id and version the client has. If both match, an empty object
    /// replaces the description, but the player's book is sent regardless.
    /// </summary>
    public JsonArray GetCarnival(Player me, JsonArray held)
    {
        if (DayOf(me) > DaysShown) return [new JsonObject(), new JsonObject(), false];
        var record = Describe(Calendar.Midnight(me.CreateAt));
        var isKnown = held.Count > 1 && held[0].AsLong() == Id && held[1].AsLong() == record.Int("Version");
        return [isKnown ? new JsonObject() : record, Book(me).Copy(), true];
    }

    public void SetTaskStat(Player me, int id, int day, string key, long value)
    {
        // An unknown id, day or key is refused, while a valid report for a day that is not open is
        // dropped without an error.
        Check.That(id == Id && day is >= 1 and <= Days && Activity.IsReported(key));
        if (IsOpen(me, day)) Counters(me, day).SetStat(key, value);
    }

    [Needs("Carnival")]
    public JsonArray GetTaskReward(Player me, int id, int day, int tab, int taskId)
    {
        var task = OpenTask(me, id, day, tab, taskId);
        // Trades must go through Exchange, which counts them and can allow several before the task
        // is closed.
        Check.That(task.Text("TaskType") != Activity.Trade);
        Check.That(Goal.Of(task).IsMet(me, Counters(me, day)), "任务尚未完成！");
        Claims(me)[$"{day}|{tab}|{taskId}"] = true;
        return [new Receipt(me).Give(task.Pairs()).Amounts()];
    }

    /// <summary>A trade that has reached its limit counts as a claimed task.</summary>
    [Needs("Carnival")]
    public JsonArray Exchange(Player me, int id, int day, int tab, int taskId)
    {
        var task = OpenTask(me, id, day, tab, taskId);
        Check.That(task.Text("TaskType") == Activity.Trade);
        var count = Counters(me, day).Increase(Activity.SalesKey(task), 1);
        // With a TaskGoal of 3, the first two trades leave the task open, the third writes the
        // claim, and OpenTask refuses a fourth.
        if (count >= task.Int("TaskGoal")) Claims(me)[$"{day}|{tab}|{taskId}"] = true;
        return Activity.MakeTrade(me, task, count);
    }

    public JsonArray GetMainReward(Player me, int id)
    {
        var claims = Claims(me);
        Check.That(id == Id && DayOf(me) is > Days and <= DaysShown && claims.Count > 0, "当前无奖励可以领取");
        Check.That(!claims.Bool("Main"), "奖励已领取！");
        // The count must be read before "Main" is set, because that mark sits in the same object
        // and would add one. Twelve claimed tasks give twelve of the item.
        var receipt = new Receipt(me).Give(MainReward, claims.Count);
        claims["Main"] = true;
        return [receipt.Amounts()];
    }

    /// <summary>The task that a request names; refused unless its day has come and it has something left to give.</summary>
    private Row OpenTask(Player me, int id, int day, int tab, int taskId)
    {
        var task = Tables.Get("CarnivalTask", taskId);
        // Day and tab must agree with the tables, since they choose the counters and form the
        // claim key. Otherwise one task could be claimed under several keys.
        Check.That(id == Id && task.Int("Tab") == tab && Tables.Get("CarnivalTab", tab).Int("Day") == day);
        Check.That(IsOpen(me, day), "活动未开启");
        Check.That(!Claims(me).Bool($"{day}|{tab}|{taskId}"), "奖励已领取！");
        return task;
    }

    /// <summary>
    /// Whole days since that midnight, plus one: 34 hours after it is day 2.
    /// </summary>
    private long DayOf(Player me) => (Now - Calendar.Midnight(me.CreateAt)) / Calendar.Day + 1;
    /// <summary>
    /// A day stays open until the festival ends, so day 3 can be played on days 3 to 7.
    /// </summary>
    private bool IsOpen(Player me, int day) => DayOf(me) >= day && DayOf(me) <= Days;
    private static JsonObject Book(Player me) => me.Private.Object("Carnival");
    private static JsonObject Claims(Player me) => Book(me).Object("Reward");
    private static JsonObject Counters(Player me, int day) => Book(me).Object("Stat").Object($"{day}");

    private JsonObject Describe(long start)
    {
        JsonObject json = new()
        {
            ["ID"] = Id,
            ["Title"] = "嘉年华",
            ["ShortDesc"] = "七日狂欢 天天有礼",
            ["AdvURL"] = Offer.Poster("banner-lanterns"),
            ["ItemID"] = MainReward,
        };
        json["ShowTimeBegin"] = start;
        json["StartTime"] = start;
        json["EndTime"] = start + Days * Calendar.Day;
        json["ShowTimeEnd"] = start + DaysShown * Calendar.Day;
        foreach (var row in Tables["CarnivalTab"])
        {
            // Tabs with the same "Day" land in one entry of the list.
            var day = json.Object("List").Object(row.Text("Day"));
            day["ListID"] = row.Int("Day");
            day["ListName"] = $"第{row.Int("Day")}天";
            var tab = day.Object("Task").Object(row.Text("ID"));
            tab["ID"] = row.Id;
            tab["Name"] = row.Text("Name");
            foreach (var task in Tables.Where("CarnivalTask", "Tab", row.Id))
                tab.Object("TaskList")[task.Text("ID")] = Activity.Describe(task, TaskMode);
        }
        // Computed last, so that it covers all the content above. GetCarnival compares it with the
        // client's.
        json["Version"] = Offer.VersionOf(json);
        return json;
    }
}
