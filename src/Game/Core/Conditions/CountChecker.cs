namespace GameClient;

/// <summary>
/// Counts what was done. The counter outlives the condition and is shared by all conditions of its store with the same key, each of
/// which adds to it while it is on.
/// </summary>
public abstract class CountChecker(string key, params EventEnum[] types) : TaskChecker
{
    /// <summary>The name of the counter, by which the server judges the claim.</summary>
    public string Key { get; protected set; } = key;

    public override int TaskProgress => GetStat<int>(Key);
    public override EventEnum[] EventEnums => types;

    /// <summary>What an event adds; 0 or less when it doesn't count.</summary>
    protected virtual long Count(EventEnum type, object?[] args) => 1;

    protected static int Once(bool counts) => counts ? 1 : 0;

    public override void OnEvent(EventEnum type, object?[] args)
    {
        if (Count(type, args) is > 0 and var count) SetStat(Key, GetStat<long>(Key) + count);
        base.OnEvent(type, args);
    }
}

/// <summary>Counts what concerns one number, the parameter, under "Kind_number". Without a parameter the number is 0.</summary>
public abstract class NumberCountChecker(string kind, params EventEnum[] types) : CountChecker("", types)
{
    public int Wanted { get; private set; }

    public override void SetTaskParam(string? paramStr)
    {
        Wanted = string.IsNullOrEmpty(paramStr) ? 0 : Number(paramStr);
        Key = $"{kind}_{Wanted}";
    }

    /// <summary>Events whose first argument is the number count once.</summary>
    protected override long Count(EventEnum type, object?[] args) => Once(args is [int first, ..] && first == Wanted);
}
