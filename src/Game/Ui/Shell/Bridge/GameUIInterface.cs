namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// The way from the game's rules to everything that depends on screens: scenes, the boards of a fight and its end, the way
/// back, shortages, payments and new heroes.
/// </summary>
public partial class GameUIInterface : Component
{
    [State] private bool isShowGetHero = true;

    /// <summary>A fight is on the screen.</summary>
    public static bool IsInGameSight =>
        UI.Ins.Exists() && UI.Dialog.Exists()
        && UI.Dialog.CurrentMenu is UIType.Menu_AdventurePlay or UIType.Menu_ArenaPlay or UIType.Menu_TrialsPlay or UIType.Menu_FightBoss;

    /// <summary>Replaces the scene once its resources are there.</summary>
    public void LoadSceneAsync(string sceneName, Action? onLoaded = null) =>
        UResources.ReqSceneAsync(sceneName, success => ChangeScene(sceneName, success, onLoaded));

    public void LoadScene(string sceneName) => ChangeScene(sceneName, UResources.ReqScene(sceneName));

    private static void ChangeScene(string sceneName, bool success, Action? onLoaded = null)
    {
        if (success)
        {
            Scenes.Load(sceneName, onLoaded);
            return;
        }
        // Nothing else will tell the loading bar to end.
        Log.Error($"Load Scence:{sceneName} Fail!");
        TextTip.Show("场景加载失败！");
        LoadingBar.IsLoaded = true;
    }

    /// <summary>Whether new heroes are revealed when they come.</summary>
    public void SetShowGetHero(bool isShow) => isShowGetHero = isShow;

    public void GetNewHero(BaseHeroData _hero, ItemAmount? _item)
    {
        if (isShowGetHero) GetHeroBoard.Show(_hero, _item);
    }

    private static void ShowLoading() => LoadingBar.Show(Client.Guide.GetTip(), null);
}
