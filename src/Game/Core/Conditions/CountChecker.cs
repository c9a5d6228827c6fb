namespace GameClient;

/// <summary>Counts how often something was done. The counter has the name of the kind and outlives the condition.</summary>
public abstract class CountChecker(string key, EventEnum type) : TaskChecker
{
    public override int TaskProgress => GetStat<int>(key);
    public override EventEnum[] EventEnums => [type];

    public override void OnEvent(EventEnum type, object?[] args)
    {
        SetStat(key, TaskProgress + 1);
        base.OnEvent(type, args);
    }
}
