namespace GameClient;

/// <summary>Has a red dot looked at again whenever something changes that it depends on.</summary>
public sealed class NotifyWatch(Action check) : IDisposable
{
    private readonly List<Action> ends = [];

    public void Amount(ItemData? item)
    {
        if (item is null) return;
        item.OnAmountChange += check;
        ends.Add(() => item.OnAmountChange -= check);
    }

    /// <summary>Until the login ends nobody knows what is open.</summary>
    public void Opening(SystemFunc? func)
    {
        Events(EventEnum.System_ClientInited);
        if (func?.Checker is not { } unlock) return;
        unlock.OnTaskComplete += check;
        ends.Add(() => unlock.OnTaskComplete -= check);
    }

    public void Events(params ReadOnlySpan<EventEnum> types)
    {
        foreach (var type in types) Event(type, OnEvent);
    }

    public void Event(EventEnum type, Action<EventEnum, object?[]> listener)
    {
        Client.EventMgr.AddListener(type, listener);
        ends.Add(() => Client.EventMgr.RemoveListener(type, listener));
    }

    /// <summary>Undoes something else when the dot goes.</summary>
    public void Until(Action end) => ends.Add(end);

    public void Dispose() => ends.ForEach(end => end());

    private void OnEvent(EventEnum type, object?[] args) => check();
}
