namespace NorPlugin.Focus;

using System.Collections;
using System.Numerics;
using Engine;
using GameUI;

/// <summary>The elements that can take the focus, by groups, and which of them takes it.</summary>
public sealed partial class FocusManager
{
    /// <summary>One for each root with elements, in order of first registration.</summary>
    public List<FocusContainer> Containers { get; } = [];

    /// <summary>Nothing asked for the element that has the focus, and no key has met it yet: it gives way to a better one that comes late.</summary>
    [State] private bool isMakeshift;

    /// <summary>The screen of the focused element that was hidden, and where it stood.</summary>
    [State] private (BaseUI? Screen, Vector3 Place) vanished;

    public void Register(FocusRoot? root, FocusItem? item, Action? onDone = null)
    {
        if (!Enable) return;
        var container = Containers.Find(c => c.Root == root);
        if (container is null)
        {
            container = new FocusContainer(root);
            Containers.Add(container);
        }
        if (item is not null && !container.Items.Contains(item)) container.Items.Add(item);
        onDone?.Invoke();
        this.StartRoutine(UpdateList());
    }

    public void UnRegister(FocusRoot? root, FocusItem item)
    {
        if (!Enable) return;
        if (item == CurrentFocusItem && !isMakeshift) Leave(item);
        if (Containers.Find(c => c.Root == root) is { } container)
        {
            container.Items.Remove(item);
            if (container.Items.Count == 0)
            {
                Containers.Remove(container);
                root?.Left = null;
            }
        }
        this.StartRoutine(UpdateList());
    }

    private void Leave(FocusItem item) => vanished = (item.GetAbove<BaseUI>(), item.GetFocusPos(ignorePos: true));

    /// <summary>After screens have moved to other canvases without being hidden in between.</summary>
    public void Regroup()
    {
        if (!Enable) return;
        foreach (var item in Containers.SelectMany(static container => container.Items).ToArray())
            if (item.Exists() && item.FindRoot()) Register(item.Root, item);
    }

    private IEnumerator UpdateList()
    {
        yield return null;
        OnUpdateList();
    }

    public void OnUpdateList()
    {
        if (CanUpdate || isMakeshift || CurrentFocusItem is not { } held || !held.Exists() || !held.IsActive || IsCovered(held)) NeedUpdate = true;
    }

    private bool IsCovered(FocusItem item) => LastFocusContainer?.PriorityLevel > (item.Root?.PriorityLevel ?? 0);

    /// <summary>The group that receives the focus: the one of the highest priority and, among equals, the newest.</summary>
    public FocusContainer? LastFocusContainer => Containers.OrderBy(static container => container.PriorityLevel).LastOrDefault();

    /// <summary>The elements among which the focus is chosen.</summary>
    public List<FocusItem>? LastFocusItems => LastFocusContainer is null ? null : [.. LastGroup.SelectMany(static container => container.Items)];

    private FocusContainer[] LastGroup =>
        LastFocusContainer is not { } top ? []
        : top.RootLayer == 0 || top.PriorityLevel > 0 ? [top]
        : [.. Containers.Where(c => c.RootLayer == top.RootLayer)];

    /// <summary>The elements that arrows can reach from the current one.</summary>
    public List<FocusItem>? CurrentFocusItems =>
        CurrentFocusItem is not { } current ? null
        : current.Root is { RootLayer: not 0 } root ? ItemsOf(root.RootLayer)
        : [.. Containers.Where(c => c.Root == current.Root).SelectMany(c => c.Items)];

    private List<FocusItem> ItemsOf(int layer) => [.. Containers.Where(c => c.RootLayer == layer).SelectMany(c => c.Items)];

    private void ChooseFocus()
    {
        var items = LastFocusItems?.FindAll(i => !i.IsForArrows || i == CurrentFocusItem) ?? [];
        // After a question or a reward the focus comes back beside what would pay once more.
        if (Array.Find(LastGroup, static container => container.Root?.Left?.IsForArrows == true)?.Root is { } root) root.Left = Beside(root.Left!, items);
        var wanted = Wanted(items);
        var target = wanted ?? Makeshift(items);
        if (target is not null) target.UseLerpEffect = false;
        if (wanted is not null)
            foreach (var container in LastGroup) container.Root?.Left = null;
        if (!isMakeshift && CurrentFocusItem.Exists() && target?.Root != CurrentFocusItem.Root) CurrentFocusItem.Root?.Left = CurrentFocusItem;
        if (wanted is null) isMakeshift = true;
        else Settle();
        Give(target);
    }

    /// <summary>The nearest in the same panel, or else on the same screen.</summary>
    private static FocusItem? Beside(FocusItem one, List<FocusItem> items)
    {
        var place = one.GetFocusPos(ignorePos: true);
        for (var panel = one.Host.Parent; panel is not null; panel = panel.Parent)
            if (items.FindAll(i => i.IsActive && i.Host.IsWithin(panel)).MinBy(i => Vector3.DistanceSquared(i.GetFocusPos(ignorePos: true), place)) is { } near)
                return near;
        return null;
    }

    private FocusItem? Wanted(List<FocusItem> items)
    {
        if (items.Find(i => i.ForceFirstFocus && i.IsActive) is { } forced) return forced;
        if (!isMakeshift && CurrentFocusItem.Exists() && items.Contains(CurrentFocusItem) && !CurrentFocusItem.IsUnseen && CanWait(CurrentFocusItem))
            return CurrentFocusItem;
        var left = LastGroup.Select(static container => container.Root?.Left);
        var near = Neighbours(items) ?? items;
        return items.Find(i => i.IsActive && left.Contains(i))
            ?? near.Find(i => i.IsActive && ContainsFirstFocus(i.EncodeString))
            ?? OpenTab(near.Find(static i => i.IsActive && i.FirstFocus), items);
    }

    /// <summary>The nearest to what has vanished, or else the screen's first; its bars, its way out and its (i) come last.</summary>
    private FocusItem? Makeshift(List<FocusItem> items) =>
        Neighbours(items)?.MinBy(i => Vector3.DistanceSquared(i.GetFocusPos(ignorePos: true), vanished.Place))
        ?? OpenTab(items.Find(i => i.IsActive && !i.IsAside), items)
        ?? items.Find(i => i.IsActive && i.GetAbove<BaseUI>() is not null)
        ?? items.Find(i => i.IsActive)
        // On a screen that still fades in.
        ?? items.Find(CanWait);

    /// <summary>What is left on the screen of the element that has vanished; null when that screen has gone with it, or is covered.</summary>
    private List<FocusItem>? Neighbours(List<FocusItem> items) =>
        vanished.Screen.Exists() && items.FindAll(i => i.IsActive && !i.IsAside && i.GetAbove<BaseUI>() == vanished.Screen) is { Count: > 0 } left
            ? left
            : null;

    /// <summary>Where the focus would begin on a row of tabs, it begins on the open one.</summary>
    private static FocusItem? OpenTab(FocusItem? item, List<FocusItem> items) =>
        item?.Get<Toggle>()?.group?.Active?.Get<FocusItem>() is { IsActive: true } open && items.Contains(open) ? open : item;

    /// <summary>A button that can't be pressed now may soon be; a hidden building and a needless backdrop stay as they are.</summary>
    private static bool CanWait(FocusItem item) => item is not (Focus3DItem or FocusBackdrop) || item.IsActive;
}

/// <summary>The elements below one root.</summary>
public sealed class FocusContainer(FocusRoot? root)
{
    public FocusRoot? Root { get; } = root;
    public List<FocusItem> Items { get; } = [];

    internal int PriorityLevel => Root?.PriorityLevel ?? 0;
    internal int RootLayer => Root?.RootLayer ?? 0;
}

/// <summary>Makes one group of all elements below it. Every canvas of the interface has one.</summary>
public class FocusRoot : Component
{
    /// <summary>The group with the highest one receives the focus.</summary>
    public int PriorityLevel;

    /// <summary>Groups with the same number are one for the arrows; 0 stands alone.</summary>
    public int RootLayer;

    /// <summary>What had the focus when another group took it, a question for instance; there it returns.</summary>
    [State] internal FocusItem? Left { get; set; }
}
