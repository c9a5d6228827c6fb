namespace GameClient;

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

    public override void OnEnable()
    {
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
    public override int TaskProgress => CheckerList.TrueForAll(checker => checker.Completed) ? 1 : 0;
}

public class ComboOrChecker : ComboChecker
{
    public override int TaskProgress => CheckerList.Exists(checker => checker.Completed) ? 1 : 0;
}
