namespace GameUI;

using Engine;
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
    private const float FillTime = 0.2f;

    public ModLoad() => SiblingIndex = 2;

    public UIType CurrentLoad => Current;

    private protected override void OnShown(UIType type)
    {
        ChooseFocus();
        // Lists fill over some frames.
        this.CancelDelay(nameof(ChooseFocus));
        this.Delay(ChooseFocus, FillTime);
        SendEnterDialog(type);
    }

    public override void CloseUI()
    {
        base.CloseUI();
        this.CancelDelay(nameof(ChooseFocus));
        ChooseFocus();
    }

    /// <summary>
    /// Nothing below such a screen can be reached, so a remote control follows it, also when it comes by itself with an answer.
    /// </summary>
    private static void ChooseFocus() => FocusManager.Ins.CanUpdate = FocusManager.Ins.NeedUpdate = true;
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
