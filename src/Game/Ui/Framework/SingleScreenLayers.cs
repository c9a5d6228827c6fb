namespace GameUI;

using NorPlugin.Focus;

/// <summary>A layer that shows one screen at a time. The old one goes when the new one stands.</summary>
public abstract class SingleScreenModule : UIModule
{
    /// <summary>The type of the screen that is up, or none.</summary>
    private protected UIType Current { get; set; }

    public override void ShowUI<T>(BaseUIInfo info, Action<T>? onDone = null)
    {
        if (!CanShow<T>(info)) return;
        var last = Current;
        Current = info.Type;
        base.ShowUI<T>(info, shown =>
        {
            onDone?.Invoke(shown);
            // Shown again with other arguments, a screen has nobody to make room for.
            if (last != info.Type) GetBaseUI<SingleUI>(last)?.HideUI(shown);
        });
        OnShown(info.Type);
    }

    private protected virtual void OnShown(UIType type) { }

    public override void CloseUI()
    {
        var last = Current;
        Current = UIType.None;
        GetBaseUI<SingleUI>(last)?.HideUI();
    }

    public override void ResetData()
    {
        base.ResetData();
        Current = UIType.None;
    }
}

/// <summary>The layer of the update, login, server and loading screens.</summary>
public sealed class ModLoad : SingleScreenModule
{
    public ModLoad() => SiblingIndex = 2;

    public UIType CurrentLoad => Current;

    private protected override void OnShown(UIType type)
    {
        MoveFocus();
        SendEnterDialog(type);
    }

    public override void CloseUI()
    {
        base.CloseUI();
        MoveFocus();
    }

    /// <summary>
    /// Nothing below such a screen can be reached, so a remote control follows it, also when it comes by itself with an answer.
    /// </summary>
    private static void MoveFocus() => FocusManager.Ins.CanUpdate = FocusManager.Ins.NeedUpdate = true;
}

/// <summary>The layer of the guide and story overlays.</summary>
public sealed class ModHelp : SingleScreenModule
{
    public ModHelp() => SiblingIndex = 4;

    public UIType CurrentHelp => Current;

    public override void ClearUI()
    {
        CloseUI();
        base.ClearUI();
    }
}
