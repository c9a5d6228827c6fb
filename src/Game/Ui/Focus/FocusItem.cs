namespace NorPlugin.Focus;

using Engine;

/// <summary>An element that a remote control can choose.</summary>
public class FocusItem : Component;
