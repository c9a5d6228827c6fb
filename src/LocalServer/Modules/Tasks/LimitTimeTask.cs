namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>A chain of goals, each open for some hours after the one before it.</summary>
internal sealed class LimitTimeTask : Module
{
    public JsonArray UpdateInfo(Player me)
    {
        var state = me.State.Object("LimitTimeTask");
        if (state.Long("StartTime") == 0)
            state["StartTime"] = Now;
        JsonArray tasks = [];
        foreach (var row in Tables["LimitTime"])
            tasks.Add(Refresh(me, row).DeepClone());
        return [tasks, state.Long("StartTime")];
    }

    public void SetLimitTimeTaskStat(Player me, string task, string key, long value) =>
        me.State.Object("LimitTimeTask").Object("Stat").Object(Row(task).Text("ID")).SetStat(key, value);

    public JsonArray GetReward(Player me, string id)
    {
        var task = Refresh(me, Row(id));
        if (task.Long("EndTime") == 0 || task.Bool("Rewarded"))
            throw new Refusal("现在不能领取！");
        task["Rewarded"] = true;
        me.State.Object("LimitTimeTask").Object("Reward")[id] = true;
        return [new Receipt(me).Give(Row(id).Int("Reward1_ID"), Row(id).Int("Reward1_Amount")).Amounts()];
    }

    private Row Row(string id) => Tables["LimitTime"].FirstOrDefault(r => r.Text("ID") == id) ?? throw new Refusal("任务不存在！");

    /// <summary>The goal is a campaign level, so the server sees for itself when it is reached.</summary>
    private JsonObject Refresh(Player me, Row row)
    {
        var task = me.State.Object("LimitTimeTask").Object("Task").Object(row.Text("ID"));
        task["ID"] = row.Text("ID");
        if (task.Long("EndTime") == 0 && row.Int("TaskParam") > 0 && me.State.Object("Campaign").Int("ClearLevel") >= row.Int("TaskParam"))
            task["EndTime"] = Now;
        return task;
    }
}
