namespace GameClient;

using GameUI;

public class ModGame : ClientModule
{
    /// <summary>The mode of the battle that is loaded.</summary>
    public GameMode Mode { get; private set; }

    public void CloseGame(string? sceneName = null)
    {
        Mode = GameMode.None;
        UI.Interface.LoadSceneAsync(sceneName ?? UISceneName.SCENE_EMPTY);
    }

    public void OnLoadFinish() { }
}
