namespace GameClient;

using NorPlugin.Login;

public class ModLogin : ClientModule
{
    public LoginInfo Info { get; private set; } = new();

    public void Logout()
    {
        Client.EventMgr.SendEvent(EventEnum.System_Logout);
        Client.Reset();
        Info = new LoginInfo();
    }

    /// <summary>Reports the role to the platform: 0 entered, 1 created or renamed, 2 level-up, 3 quit.</summary>
    public void LoginServer(int type) { }

    public void OpenUserCenter() { }
    public void ShowFloatView(bool isShow) { }

    /// <summary>The completion hears whether the platform asks the player itself.</summary>
    public void Quit(Action<bool>? next) => next?.Invoke(false);
}
