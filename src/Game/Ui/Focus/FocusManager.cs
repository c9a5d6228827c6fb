namespace NorPlugin.Focus;

using Engine;

/// <summary>Drives the interface by remote control, gamepad or keyboard: one element at a time has the focus.</summary>
public sealed class FocusManager : Component
{
    private static FocusManager? ins;

    public static FocusManager Ins => ins.Exists() ? ins : ins = AutoObject.Create<FocusManager>();

    /// <summary>On when the player has no touch screen.</summary>
    public bool Enable { get; set; }

    /// <summary>Whether the confirm key clicks.</summary>
    public bool ClickEnable { get; set; } = true;

    /// <summary>Whether the back key is answered.</summary>
    public bool BackEnable { get; set; } = true;

    public void Focus(FocusItem item) { }

    /// <summary>Whether a change of the elements may move the focus.</summary>
    public bool CanUpdate { get; set; } = true;
}
