namespace Engine;

/// <summary>Elements below are seen and hit only inside this rectangle.</summary>
[UiElement]
public sealed class Mask : Component;
