/*
 * Joins several conditions into one whose progress is 0 or 1 against a goal of 1. Add subscribes
 * to each child's completion, which makes the combination check itself again. Subclasses decide
 * whether all children or just one must be completed.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A condition made of others.</summary>
public abstract class ComboChecker : TaskChecker
{
    public List<TaskChecker> CheckerList { get; } = [];

    public override int TaskGoal => 1;

    public void Add(TaskChecker checker)
    {
        CheckerList.Add(checker);
        checker.OnTaskComplete += () => Check();
    }

    /// <summary>Adds the two conditions of a table's row: RequireType_1, RequireParam_1, RequireGoal_1 and the same with 2. A missing one is met.</summary>
    public void AddRequirements(DbReader row)
    {
        for (int slot = 1; slot <= 2; slot++)
            Add(row.GetNullableString($"RequireType_{slot}") is { } kind
                ? CreateChecker(kind, row.GetNullableString($"RequireParam_{slot}"), row.OptValue($"RequireGoal_{slot}", 0), new NormalTaskStat())
                : CreateDefaultChecker());
    }

    public override void OnEnable()
    {
        // The children are switched before the combination itself.
        foreach (var checker in CheckerList) checker.Enabled = true;
        base.OnEnable();
    }

    public override void OnDisable()
    {
        foreach (var checker in CheckerList) checker.Enabled = false;
        base.OnDisable();
    }
}

public class ComboAndChecker : ComboChecker
{
    /// <summary>
    /// An empty list counts as met here, but not in the "or" variant.
    /// </summary>
    public override int TaskProgress => CheckerList.TrueForAll(checker => checker.Completed) ? 1 : 0;
}

public class ComboOrChecker : ComboChecker
{
    public override int TaskProgress => CheckerList.Exists(checker => checker.Completed) ? 1 : 0;
}
