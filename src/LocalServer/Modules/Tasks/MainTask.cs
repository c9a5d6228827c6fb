namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The story: the step at which the player stands, and the branches that he has claimed. The last row only marks the end.</summary>
internal sealed class MainTask : Module
{
    private Row[] Rows => Tables["MainTask"];

    public override void OnLogin(Player me) => State(me)["TaskId"] = Current(me).Text("ID");

    /// <summary>He stands at the first level or fight that is still ahead of him, with only that chapter's branches left.</summary>
    public override void Furnish(Player me)
    {
        if (me.IsResident || me.Level == 1) return;
        var step = Rows.FirstOrDefault(row => Goal.Of(row) is { Kind: "TaskCampaign" or "PlayerLevel" } goal && !goal.IsMet(me, [])) ?? Rows[^1];
        State(me)["TaskId"] = step.Text("ID");
        foreach (var branch in Rows.Where(row => !IsStep(row) && Place(row.Text("ParentID")).Chapter < Place(step.Text("ID")).Chapter))
            State(me).Object("Reward")[branch.Text("ID")] = true;
    }

    /// <summary>Above any goal once the story has come as far as the parameter.</summary>
    public override long? Measure(Player me, string kind, string parameter) =>
        kind != "TaskComplete" ? null : Place(Current(me).Text("ID")).CompareTo(Place(parameter)) >= 0 ? int.MaxValue : 0;

    /// <summary>A report that comes just after its task was claimed is no fault, and is dropped.</summary>
    public void SetTaskStat(Player me, string id, string key, long value)
    {
        if (IsOpen(me, Row(id)))
            Counters(me, id).SetStat(key, value);
    }

    /// <returns>The new amounts, and the step at which he stands now.</returns>
    public JsonArray GetTaskReward(Player me, string id)
    {
        var task = Row(id);
        Check.That(IsOpen(me, task), "任务尚未开启或已领取！");
        Check.That(Goal.Of(task).IsMet(me, Counters(me, id)), "任务尚未完成！");
        State(me).Object("Stat").Remove(id);
        if (IsStep(task))
            State(me)["TaskId"] = Rows.SkipWhile(row => row != task).Skip(1).First(IsStep).Text("ID");
        else
            State(me).Object("Reward")[id] = true;
        return [new Receipt(me).Give(task.Pairs()).Amounts(), Current(me).Text("ID")];
    }

    /// <summary>The story holds the campaign back until the player has reached a level.</summary>
    internal bool WaitsForLevel(Player me) => Goal.Of(Current(me)) is { Kind: "PlayerLevel" } goal && !goal.IsMet(me, []);

    private bool IsOpen(Player me, Row task)
    {
        var current = Current(me);
        if (IsStep(task)) return task == current && task != Rows[^1];
        var (at, parent) = (Place(current.Text("ID")), Place(task.Text("ParentID")));
        return at.Chapter >= parent.Chapter && at.Step >= parent.Step && !State(me).Object("Reward").Bool(task.Text("ID"));
    }

    private Row Current(Player me) => Tables.Find("MainTask", "ID", State(me).Text("TaskId")) ?? Rows[0];
    private Row Row(string id) => Tables.Find("MainTask", "ID", id) ?? throw new Refusal("任务不存在！");

    private static JsonObject State(Player me) => me.State.Object("MainTask");
    private static JsonObject Counters(Player me, string id) => State(me).Object("Stat").Object(id);
    private static bool IsStep(Row task) => task.Text("ParentID") == "";

    private static (int Chapter, int Step) Place(string id)
    {
        var parts = id.Split('-');
        return (int.Parse(parts[0]), int.Parse(parts[1]));
    }
}
