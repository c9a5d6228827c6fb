namespace GameUI;

using Engine;

/// <summary>The way from the game's rules to screens that depend on a fight or on a shortage.</summary>
public partial class GameUIInterface : Component
{
    public void UIBackTo(UIStack stack) => UI.Dialog.UIBackTo(stack);
}
