namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>The highest layer: the mark on the element that a remote control has chosen.</summary>
public sealed class ModFocus : SingleScreenModule
{
    public ModFocus() => SiblingIndex = 5;

    public UIType CurrentFocus => Current;

    // Before any screen stands, so that all of them can be used with a remote control.
    protected override void OnCreated()
    {
        base.OnCreated();
        var manager = FocusManager.Ins;
        manager.Enable = Client.Config.IsTVMode;
        if (!manager.Enable) return;
        manager.OnLoseFocus += CloseUI;
        manager.OnGetFocus += Mark;
    }

    private void Mark(FocusItem item)
    {
        if (item.IsShowEffect && FocusManager.Ins.ClickEnable) FocusFingerTip.Show(item);
        else CloseUI();
    }

    /// <summary>Whether the confirm key may click the focused element.</summary>
    public void SetClickEnable(bool enable)
    {
        if (!FocusManager.Ins.Enable) return;
        FocusManager.Ins.ClickEnable = enable;
        // It may have got the focus while it couldn't be clicked.
        if (enable && FocusManager.Ins.CurrentFocusItem is { } item && item.Exists()) Mark(item);
    }

    /// <summary>Whether keys move the focus.</summary>
    public void SetUpdateEnable(bool enable)
    {
        if (FocusManager.Ins.Enable) FocusManager.Ins.CanUpdate = enable;
    }

    /// <summary>On television the focus goes to this element of a screen that has just been filled.</summary>
    public void LeadTo(SceneObject element)
    {
        if (FocusManager.Ins.Enable) FocusManager.Ins.FocusDelayed(element.Get<FocusItem>());
    }

    public override void ClearUI()
    {
        CloseUI();
        base.ClearUI();
    }

    public override void ResetData()
    {
        base.ResetData();
        SetClickEnable(true);
    }
}
