namespace GameUI;

/// <summary>The lowest layer: bars and numbers of a fight, put there by the fight itself.</summary>
public sealed class ModHUD : UIModule
{
    /// <summary>Shows the layer while a fight is on the screen.</summary>
    public void ShowUI()
    {
        if (UI.Dialog.CurrentMenu is UIType.Menu_AdventurePlay or UIType.Menu_ArenaPlay or UIType.Menu_TrialsPlay or UIType.Menu_FightBoss
            or UIType.Menu_ConquestPlay or UIType.Menu_MazePlay or UIType.Menu_WorldBossPlay)
            Host.Active = true;
    }

    /// <summary>The first fight runs behind the city, unseen.</summary>
    public override void InitUI()
    {
        base.InitUI();
        CloseUI();
    }

    public override void CloseUI() => Host.Active = false;
}
