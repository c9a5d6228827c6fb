namespace GameUI;

using Engine;

/// <summary>The way from the game's rules to screens that depend on a fight or on a shortage.</summary>
public partial class GameUIInterface : Component
{
    /// <summary>Replaces the scene; it is loaded behind whatever is on the screen.</summary>
    public void LoadSceneAsync(string sceneName) => Scenes.Load(sceneName);

    public void UIBackTo(UIStack stack) => UI.Dialog.UIBackTo(stack);
}
