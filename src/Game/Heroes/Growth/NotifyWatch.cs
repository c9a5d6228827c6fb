namespace GameClient;

/// <summary>Has a red dot looked at again whenever an item's amount changes, a function opens, or a login ends.</summary>
internal sealed class NotifyWatch : IDisposable
{
    private readonly ItemData? item;
    private readonly TaskChecker? unlock;
    private readonly Action check;

    public NotifyWatch(ItemData? item, SystemFunc? func, Action check)
    {
        this.item = item;
        unlock = func?.Checker;
        this.check = check;
        item?.OnAmountChange += check;
        unlock?.OnTaskComplete += check;
        Client.EventMgr.AddListener(EventEnum.System_ClientInited, OnClientInited);
    }

    public void Dispose()
    {
        item?.OnAmountChange -= check;
        unlock?.OnTaskComplete -= check;
        Client.EventMgr.RemoveListener(EventEnum.System_ClientInited, OnClientInited);
    }

    private void OnClientInited(EventEnum type, object?[] args) => check();
}
