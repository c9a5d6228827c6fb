namespace GameClient;

using Engine;

/// <summary>
/// Announces what happened, at once and in the caller's frame. System listeners stay for the whole run; the others are
/// dropped at logout.
/// </summary>
public class ModEventManager : ClientModule
{
    // A multicast delegate is exactly the list that is wanted: in order of adding, fixed once taken, removal takes the
    // last equal entry, and an exception skips the rest.
    private readonly Action<EventEnum, object?[]>?[] systemListener = new Action<EventEnum, object?[]>?[Size];
    private readonly Action<EventEnum, object?[]>?[] normalListener = new Action<EventEnum, object?[]>?[Size];
    private static readonly int Size = (int)Enum.GetValues<EventEnum>().Max() + 1;

    /// <summary>Raised when the player is shown a reward that grants a hero.</summary>
    public Action<BaseHeroData, ItemAmount?>? OnGetNewHero;

    public void AddSysListener(EventEnum type, Action<EventEnum, object?[]> listener) => systemListener[(int)type] += listener;
    public void RemoveSysListener(EventEnum type, Action<EventEnum, object?[]> listener) => systemListener[(int)type] -= listener;
    public void AddListener(EventEnum type, Action<EventEnum, object?[]> listener) => normalListener[(int)type] += listener;
    public void RemoveListener(EventEnum type, Action<EventEnum, object?[]> listener) => normalListener[(int)type] -= listener;

    public void SendEvent(EventEnum type, params object?[]? args)
    {
        if (type <= EventEnum.AllEvent) return;
        args ??= [];
        InvokeListener(systemListener, type, type, args);
        InvokeListener(systemListener, EventEnum.AllEvent, type, args);
        InvokeListener(normalListener, type, type, args);
        InvokeListener(normalListener, EventEnum.AllEvent, type, args);
    }

    private static void InvokeListener(Action<EventEnum, object?[]>?[] table, EventEnum key, EventEnum type, object?[] args)
    {
        try
        {
            table[(int)key]?.Invoke(type, args);
        }
        catch (Exception e)
        {
            Log.Exception(e, type);
        }
    }

    public override void ResetData()
    {
        Array.Clear(normalListener);
        OnGetNewHero = null;
    }
}
