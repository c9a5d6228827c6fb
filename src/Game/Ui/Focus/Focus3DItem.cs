namespace NorPlugin.Focus;

using Engine;

/// <summary>A building that a remote control can choose.</summary>
public class Focus3DItem : Component;
