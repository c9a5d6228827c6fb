namespace GameUI;

using Engine;

/// <summary>The interface's reactions to what happens in the client.</summary>
public partial class UIEventManager : Component;
