namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// A layer of the interface. It loads the parts of its screens from templates, keeps them by path and its screens by
/// type, and shows, pauses, hides and releases them.
/// </summary>
public abstract partial class UIModule : Component
{
    private readonly Dictionary<UIType, BaseUI> baseUIList = [];
    private readonly Dictionary<string, BaseItem> baseItemList = [];
    private readonly Dictionary<string, List<Action<BaseItem?>>> loadingList = [];

    /// <summary>The screens shown and not released.</summary>
    public IReadOnlyDictionary<UIType, BaseUI> BaseUIList => baseUIList;

    /// <summary>The live parts by the path of their template.</summary>
    public IReadOnlyDictionary<string, BaseItem> BaseItemList => baseItemList;

    /// <summary>Place among the layers: a higher one is drawn over a lower one.</summary>
    public int SiblingIndex;

    protected override void OnCreated() => Host.SiblingIndex = SiblingIndex;

    /// <summary>Hides what the layer shows now.</summary>
    public abstract void CloseUI();

    /// <summary>Forgets who is current, at logout.</summary>
    public virtual void ResetData() { }

    /// <summary>Forgets every screen and destroys every part at once.</summary>
    public virtual void InitUI()
    {
        loadingList.Clear();
        baseUIList.Clear();
        foreach (var item in baseItemList.Values)
            if (item.Exists()) item.Host.DestroyNow();
        baseItemList.Clear();
    }

    /// <summary>Forgets every screen and releases every part, also those that outlive their screens.</summary>
    public virtual void ClearUI()
    {
        loadingList.Clear();
        baseUIList.Clear();
        var items = baseItemList.Values.ToArray();
        baseItemList.Clear();
        foreach (var item in items)
        {
            if (!item.Exists()) continue;
            // Hidden at once: until the frame ends, nobody may ask it for a player who has left.
            item.Host.Active = false;
            item.RemoveItem();
        }
    }

    /// <summary>Forgets one screen and releases the parts that may go.</summary>
    public virtual void ClearUI(BaseUIInfo info)
    {
        if (baseUIList.Remove(info.Type)) ClearItem(info.ItemNames);
    }

    public virtual void ClearItem(IReadOnlyList<string> names)
    {
        foreach (var name in names)
        {
            if (GetBaseItem(name) is not { CanDestroy: true } item) continue;
            baseItemList.Remove(name);
            item.RemoveItem();
        }
    }

    public BaseItem? GetBaseItem(string name) => baseItemList.TryGetValue(name, out var item) && item.Exists() ? item : null;

    public BaseUI? GetBaseUI(UIType type) => GetBaseUI<BaseUI>(type);

    public T? GetBaseUI<T>(UIType type) where T : BaseUI
    {
        if (!baseUIList.TryGetValue(type, out var screen)) return null;
        if (screen.Exists()) return screen as T;
        baseUIList.Remove(type);
        return null;
    }

    public virtual void ShowItem(IReadOnlyList<string> names) => ForEach(names, "Show", static (item, _) => item.ShowItem());
    public virtual void PauseItem(IReadOnlyList<string> names) => ForEach(names, "Pause", static (item, _) => item.PauseItem());
    public virtual void ResumeItem(IReadOnlyList<string> names) => ForEach(names, "Resume", static (item, _) => item.ResumItem());

    /// <summary>Parts that aren't there are left out, not loaded.</summary>
    public virtual void HideItem(IReadOnlyList<string> names)
    {
        foreach (var name in names) GetBaseItem(name)?.HideItem();
    }

    /// <summary>Does something with each part, in order, loading those that were released.</summary>
    private protected void ForEach(IReadOnlyList<string> names, string operation, Action<BaseItem, int> action)
    {
        for (int i = 0; i < names.Count; i++)
        {
            int index = i;
            CheckItem<BaseItem>(names[i], false, item =>
            {
                if (item is null) Log.Error($"{operation} Item is Null!");
                else action(item, index);
            });
        }
    }

    /// <summary>Tells everybody that a screen is up.</summary>
    private protected static void SendEnterDialog(UIType type) => Client.EventMgr.SendEvent(EventEnum.UI_EnterDialog, type);
}
