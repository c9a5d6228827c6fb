namespace GameUI;

using GameClient;

/// <summary>The entry that leads back to the main screen.</summary>
public class MainMenuName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => null;
    public override NotifyMark? GetNotifyMark() => Client.System.NotifyMarkMain;

    /// <summary>Behind the main screen the team fights on its idle level; that is started first when something else is loaded.</summary>
    public void Show()
    {
        if (Client.Game.Mode == GameMode.Campaign) Open(true);
        else Client.Campaign.EnterDefaultHook(Open);
    }

    private static void Open(bool success)
    {
        if (success && UI.Dialog.CurrentMenu != UIType.Dialog_MainMenu_Main) MainUI.Show();
    }
}
