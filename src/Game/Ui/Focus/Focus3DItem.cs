namespace NorPlugin.Focus;

/// <summary>A building that a remote control can choose.</summary>
public class Focus3DItem : FocusItem;
