namespace GameClient;

/// <summary>Met as soon as it is switched on.</summary>
public class DefaultTaskChecker : TaskChecker
{
    public override int TaskProgress => 1;
    public override int TaskGoal => 1;
}

/// <summary>Never met; stands in for a kind that doesn't exist.</summary>
public class NullTaskChecker : TaskChecker
{
    public override int TaskProgress => 0;
    public override int TaskGoal => 1;
}

/// <summary>Never met: the feature isn't open.</summary>
public class NotOpenChecker : TaskChecker
{
    public override int TaskProgress => 0;
    public override int TaskGoal => 1;
}
