namespace GameUI;

using System.Collections;
using Engine;
using NorPlugin.Pack;

/// <summary>
/// The layer of menus and the dialogs over them, with the way back. Each entry of the stack is one state of the screen:
/// opening pushes an entry, closing pops it and restores the one below. Every depth of an entry has a canvas of its own,
/// so that a dialog is always drawn over the menu and over the dialogs below it.
/// </summary>
public sealed partial class ModDialog : UIModule
{
    private readonly Stack<UIStack> dialogStack = new();
    private readonly List<SceneObject> dialogLaysers = [];

    /// <summary>After a screen was opened: the entry before and the entry now.</summary>
    public Action<UIStack, UIStack>? OnShow;

    /// <summary>After a way back: the entry that was left and the entry that is up again.</summary>
    public Action<UIStack, UIStack>? OnBack;

    public ModDialog() => SiblingIndex = 1;

    /// <summary>The back stack, the current entry first.</summary>
    public IReadOnlyCollection<UIStack> DialogStack => dialogStack;

    public UIStack CurrentStack
    {
        get
        {
            if (dialogStack.Count == 0) dialogStack.Push(new UIStack());
            return dialogStack.Peek();
        }
    }

    public UIType CurrentMenu => CurrentStack.Menu;

    /// <summary>The dialog on top, or none.</summary>
    public UIType CurrentDialog => CurrentStack.Dialog;

    /// <summary>Whether the screen is the top dialog, or the menu with no dialog over it.</summary>
    public bool IsOnTop(UIType type) => type == (CurrentDialog == UIType.None ? CurrentMenu : CurrentDialog);

    /// <summary>Whether a menu is the current one or, with <paramref name="isCurrent"/> off, lies somewhere below it.</summary>
    public bool HasMenuType(UIType type, bool isCurrent) =>
        isCurrent ? CurrentMenu == type : CurrentMenu != type && dialogStack.Any(entry => entry.Menu == type);

    public override void ShowUI<T>(BaseUIInfo info, Action<T>? onDone = null) => Open(info, onDone, isRemembered: false);

    /// <summary>
    /// Opens a screen with arguments that it gets again when a step back has to make it anew. <paramref name="setArguments"/> may
    /// therefore run more than once, and does nothing but set fields.
    /// </summary>
    public void ShowWith<T>(BaseUIInfo info, Action<T> setArguments) where T : BaseUI => Open(info, setArguments, isRemembered: true);

    private void Open<T>(BaseUIInfo info, Action<T>? onDone, bool isRemembered) where T : BaseUI
    {
        if (!CanShow<T>(info)) return;
        if (info.Turn > NewsTurn.Result && (Waits(info, () => Open(info, onDone, isRemembered)) || Joins(info, onDone, isRemembered))) return;
        using var change = BeginChange();
        var last = CurrentStack;
        var now = ShowStack(last, info);
        if (isRemembered) now.Arguments[info.Type] = screen => onDone!((T)screen);
        int depth = now.DialogList.Count;
        HideAll(last.GetDiffStack(now).GetTypeList());
        base.ShowUI<T>(info, shown =>
        {
            onDone?.Invoke(shown);
            shown.Host.SetParentAndResetArgs(GetLayer(depth));
            foreach (var type in now.GetTypeList().SkipLast(1))
                if (GetBaseUI<DialogUI>(type) is { } below && below != shown) below.PauseUI();
            OnShow?.Invoke(last, now);
        });
        // The answer to a request that the player waited for opens a screen as his key would have.
        if (PackItem.NowInvokingPack is { id: >= 0, NotShowWating: false }) UI.Focus.SetUpdateEnable(true);
        SendEnterDialog(info.Type);
    }

    /// <summary>Pushes the entry that a newly opened screen makes.</summary>
    public UIStack ShowStack(UIStack last, BaseUIInfo info)
    {
        var entry = info.SortIndex < 0 ? new UIStack(last) { Dialog = info.Type } : new UIStack(info.Type);
        if (info.IsChangeStack && dialogStack.Count > 1) dialogStack.Pop();
        if (info.IsInBottomStack) dialogStack.Clear();
        else if (entry.Menu == info.Type && !info.IsChangeStack && last is { Menu: UIType.None, Dialog: UIType.None })
        {
            // A beginner's first road comes before the main screen, but is left for it like any other menu.
            dialogStack.Pop();
            dialogStack.Push(new UIStack(UIType.Dialog_MainMenu_Main));
        }
        dialogStack.Push(entry);
        return entry;
    }

    /// <summary>One step back. The lowest entry stays.</summary>
    public override void CloseUI()
    {
        if (dialogStack.Count < 2) return;
        using var change = BeginChange();
        var closed = dialogStack.Pop();
        var stays = CurrentStack.GetTypeList();
        foreach (var type in closed.GetDiffStack(CurrentStack).GetTypeList())
        {
            if (stays.Contains(type) || GetBaseUI<DialogUI>(type) is not { } screen) continue;
            screen.HideUI();
            ClearUI(screen.Info);
        }
        // Not the entry found above: a screen may have opened or closed others while it was hidden.
        Restore(closed, CurrentStack, isStep: true);
    }

    /// <summary>Closes a screen after an answer, unless the player or something else has gone on from it meanwhile.</summary>
    public void CloseIfOnTop(UIType type)
    {
        if (IsOnTop(type)) CloseUI();
    }

    /// <summary>
    /// For a menu that is asked for while it is up, as by a source of an item that lies on it: the dialogs over it go, and it shows what is
    /// wanted. With nothing over it, it stays as it is.
    /// </summary>
    /// <param name="setArguments">As for <see cref="ShowWith"/>; null to find the menu as it was left.</param>
    /// <returns>False when another menu is up, so that this one has to be opened.</returns>
    public bool Uncover<T>(BaseUIInfo menu, Action<T>? setArguments = null) where T : BaseUI
    {
        if (CurrentMenu != menu.Type) return false;
        if (CurrentDialog == UIType.None) return true;
        UIBackTo(new UIStack(menu.Type));
        if (setArguments is null || GetBaseUI<T>(menu.Type) is not { } shown) return true;
        if (CurrentStack.Arguments.ContainsKey(menu.Type)) CurrentStack.Arguments[menu.Type] = screen => setArguments((T)screen);
        setArguments(shown);
        shown.SetData();
        return true;
    }

    /// <summary>Goes back to the nearest entry that is like one of those wanted, else to the lowest.</summary>
    public void UIBackTo(params IReadOnlyList<UIStack> stacks)
    {
        using var change = BeginChange();
        var left = CurrentStack;
        var target = GetLikeStack(stacks);
        if (target is { Menu: UIType.None, Dialog: UIType.None } && stacks.Count > 0 && BaseUIInfo.Get(stacks[0].Menu) is { } wanted)
        {
            // Nothing lies below, as after a fight that began before the main screen was ever open.
            ShowUI<BaseUI>(wanted);
            return;
        }
        HideAll(left.GetDiffStack(target).GetTypeList());
        Restore(left, target, isStep: false);
    }

    /// <summary>Drops entries until the top one is like one of those wanted or the last is reached.</summary>
    public UIStack GetLikeStack(IReadOnlyList<UIStack> stacks)
    {
        while (dialogStack.Count > 1 && !stacks.Any(dialogStack.Peek().IsLike)) dialogStack.Pop();
        return CurrentStack;
    }

    /// <summary>Releases every screen now and goes back in the next frame, when the old ones are gone.</summary>
    public void BackToMainMenu(params IReadOnlyList<UIStack> stacks)
    {
        base.ClearUI();
        this.StartRoutine(Later());

        IEnumerator Later()
        {
            yield return null;
            UIBackTo(stacks);
        }
    }

    public override void ClearUI()
    {
        base.ClearUI();
        dialogStack.Clear();
    }

    public override void ResetData()
    {
        base.ResetData();
        // A way back that was to begin in the next frame leads nowhere now.
        this.StopRoutines();
        afterChange.Clear();
        ForgetNews();
        dialogStack.Clear();
        OnBack = null;
        OnShow = null;
    }
}
