namespace GameUI;

using Engine;

/// <summary>Opening: from a descriptor to a screen that stands.</summary>
public abstract partial class UIModule
{
    /// <summary>Shows a screen and calls back when it is up, before it fills itself.</summary>
    public virtual void ShowUI<T>(BaseUIInfo info, Action<T>? onDone = null) where T : BaseUI
    {
        var screen = GetBaseUI<T>(info.Type);
        var parts = new BaseItem[info.ItemNames.Count];
        int missing = parts.Length;
        for (int i = 0; i < parts.Length; i++)
        {
            int index = i;
            CheckItem<BaseItem>(info.ItemNames[i], info.IsAsync, part => Deliver(index, part));
            if (missing < 0) return;
        }

        void Deliver(int index, BaseItem? part)
        {
            if (missing < 0) return;
            if (part is null)
            {
                Log.Error($"Show Item {info.ItemNames[index]} is Null!");
                missing = -1;
                return;
            }
            if (screen is null && part.Get<T>() is { } own)
            {
                screen = own;
                own.Info = info;
                baseUIList[info.Type] = own;
            }
            parts[index] = part;
            if (--missing > 0) return;
            if (screen is null) Log.Error($"No part of {info.Type} carries {typeof(T).Name}");
            else screen.OnShow(parts, onDone);
        }
    }

    /// <summary>
    /// Whether a screen will come up. Layers ask before they hide what the player sees, or a missing part would leave
    /// him with an empty page and no way back.
    /// </summary>
    private protected bool CanShow<T>(BaseUIInfo info) where T : BaseUI
    {
        if (info.IsAsync) return true;
        bool hasOwn = false;
        foreach (var name in info.ItemNames)
        {
            var host = (GetBaseItem(name) ?? UResources.Load<SceneObject>(name)?.Get<BaseItem>())?.Host;
            if (host is null)
            {
                Log.Error($"Show Item {name} is Null!");
                return false;
            }
            hasOwn |= host.Get<T>() is not null;
        }
        if (!hasOwn) Log.Error($"No part of {info.Type} carries {typeof(T).Name}");
        return hasOwn;
    }

    /// <summary>The live part of a path, made when there is none yet; null when it cannot be made.</summary>
    public void CheckItem<T>(string path, bool isAsync, Action<T?> onDone) where T : BaseItem
    {
        if (GetBaseItem(path) is { } known) onDone(known as T);
        else
            LoadUIItem<T>(path, isAsync, made =>
            {
                if (made is not null) baseItemList[path] = made;
                onDone(made);
            });
    }

    public void LoadUIItem<T>(string path, bool isAsync, Action<T?> onDone) where T : BaseItem
    {
        if (!isAsync)
        {
            onDone(Make<T>(UResources.Load<SceneObject>(path)));
            return;
        }
        // Screens that wait for the same part share one load and one copy.
        bool isLoading = loadingList.TryGetValue(path, out var known);
        if (!isLoading) loadingList[path] = known = [];
        known!.Add(made => onDone(made as T));
        if (isLoading) return;
        UResources.LoadAsync<SceneObject>(path, template =>
        {
            // The layer was cleared meanwhile: nobody waits any more.
            if (!loadingList.Remove(path, out var waiting)) return;
            var made = GetBaseItem(path) ?? Make<T>(template);
            foreach (var action in waiting) action(made);
        });
    }

    private T? Make<T>(SceneObject? template) where T : BaseItem => template?.Get<T>() is { } own ? InsUIItem(own) : null;

    /// <summary>A live copy, below the layer, of the object that carries a component.</summary>
    public T InsUIItem<T>(T component) where T : Component =>
        Templates.CopyInto(component.Host, Host).Get<T>()!;
}
