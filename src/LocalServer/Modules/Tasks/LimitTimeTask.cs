namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>A chain of goals, each open for some hours after the one before it. It begins when the client asks and the player can see it.</summary>
internal sealed class LimitTimeTask : Module
{
    /// <summary>Seconds that the report of a win in the last moment may take to arrive.</summary>
    private const int Grace = 30;

    public JsonArray UpdateInfo(Player me)
    {
        if (State(me).Long("StartTime") == 0 && me.IsOpen("LimitTimeTask"))
            State(me)["StartTime"] = Now;
        NoteEnds(me);
        return [Tables["LimitTime"].ToJson(row => Task(me, row).Copy()), State(me).Long("StartTime")];
    }

    /// <summary>The client reports at once when a goal is reached, which is what ends the task.</summary>
    public void SetLimitTimeTaskStat(Player me, string id, string key, long value)
    {
        var row = Row(id);
        if (!IsOpen(me, row)) return;
        Counters(me, row).SetStat(key, value);
        NoteEnds(me);
    }

    public JsonArray GetReward(Player me, string id)
    {
        var row = Row(id);
        NoteEnds(me);
        var task = Task(me, row);
        Check.That(!task.Bool("Rewarded"), "奖励已领取！");
        Check.That(task.Long("EndTime") != 0, IsOpen(me, row) ? "任务未完成！" : "任务已超时！");
        task["Rewarded"] = true;
        State(me).Object("Reward")[id] = true;
        return [new Receipt(me).Give(row.Pairs()).Amounts()];
    }

    private void NoteEnds(Player me)
    {
        foreach (var row in Tables["LimitTime"])
            if (IsOpen(me, row) && Goal.Of(row).IsMet(me, Counters(me, row)))
                Task(me, row)["EndTime"] = Now;
    }

    private bool IsOpen(Player me, Row row) => EndOf(me, row) == 0 && Now <= CloseOf(me, row) + Grace;

    /// <summary>A window opens when the task before it has ended, or when that one's time is over.</summary>
    private long CloseOf(Player me, Row row)
    {
        var before = Tables["LimitTime"].TakeWhile(other => other != row).LastOrDefault();
        var open = before is null ? State(me).Long("StartTime") : EndOf(me, before) is not 0 and var end ? end : CloseOf(me, before);
        return open + row.Long("Time") * Calendar.Hour;
    }

    private Row Row(string id) => Tables.Find("LimitTime", "ID", id) ?? throw new Refusal("任务不存在！");

    private static JsonObject State(Player me) => me.State.Object("LimitTimeTask");
    private static long EndOf(Player me, Row row) => (State(me)["Task"]?[row.Text("ID")] as JsonObject)?.Long("EndTime") ?? 0;
    private static JsonObject Counters(Player me, Row row) => State(me).Object("Stat").Object(row.Text("ID"));

    private static JsonObject Task(Player me, Row row)
    {
        var task = State(me).Object("Task").Object(row.Text("ID"));
        task["ID"] = row.Text("ID");
        return task;
    }
}
