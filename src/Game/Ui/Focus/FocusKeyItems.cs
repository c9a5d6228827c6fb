namespace NorPlugin.Focus;

using Engine;

/// <summary>A button that a key of its own clicks.</summary>
public abstract class FocusKeyItem : Component
{
    public void Click() => UiInput.Click(Host);
}

/// <summary>Clicked by the back key.</summary>
public class FocusCancelItem : FocusKeyItem
{
    /// <summary>Its group; the nearest one above unless the template names another. A common background moves from dialog to dialog.</summary>
    public FocusRoot? Root;

    public FocusRoot? Group => Root.Exists() ? Root : this.GetAbove<FocusRoot>();

    protected override void OnEnabled() => FocusManager.Ins.CancelItems.Add(this);
    protected override void OnDisabled() => FocusManager.Ins.CancelItems.Remove(this);
}

/// <summary>While one is there, the back key closes only what has the focus.</summary>
public class FocusShieldCancelItem : Component
{
    protected override void OnEnabled() => FocusManager.Ins.ShieldCancelItems.Add(this);
    protected override void OnDisabled() => FocusManager.Ins.ShieldCancelItems.Remove(this);
}

/// <summary>Clicked by the menu key.</summary>
public class FocusMenuItem : FocusKeyItem
{
    protected override void OnEnabled() => FocusManager.Ins.MenuItems.Add(this);
    protected override void OnDisabled() => FocusManager.Ins.MenuItems.Remove(this);
}

/// <summary>Clicked by the home key.</summary>
public class FocusHomeItem : FocusKeyItem
{
    protected override void OnEnabled() => FocusManager.Ins.HomeItems.Add(this);
    protected override void OnDisabled() => FocusManager.Ins.HomeItems.Remove(this);
}
