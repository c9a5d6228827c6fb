namespace GameUI;

using Engine;
using GameClient;

/// <summary>The ground of every screen of the login stage: the game's name, the account and the version. Answers the back key.</summary>
public class HomePage : BaseItem, IPointerClick
{
    /// <summary>The game's name, large in the middle or small above a form.</summary>
    public SceneObject? goCenterTitle, goCornerTitle;
    public Text txtInfo;
    [State] private bool isShowQuit;

    protected override void OnCreated()
    {
        this.ListenAcrossLogouts(OnAccountChanged, EventEnum.System_Login, EventEnum.System_Logout);
        UI.Input.OnBack += Quit;
    }

    protected override void OnDestroyed()
    {
        if (UI.Ins.Exists()) UI.Input.OnBack -= Quit;
    }

    private void OnAccountChanged(EventEnum type, object?[] args) => UpdateInfo();

    public override void ShowItem(Action? onDone = null)
    {
        base.ShowItem(onDone);
        var isForm = UI.Load.CurrentLoad is UIType.Load_Login or UIType.Load_Register or UIType.Load_GameNotice;
        goCenterTitle.SetShown(!isForm);
        goCornerTitle.SetShown(isForm);
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        var config = Client.Config;
        var version = $"版本：{Client.Update.CurrentVersion} ({config.Channel},{config.Platform},{World.Version})";
        var user = Client.Login.Info.UserID;
        txtInfo.Value = user == 0 ? version : $"账号：{user} ({config.Environment})\n{version}";
    }

    /// <summary>The back key of a remote control clicks the page itself. Fingers hit only what lies on it.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (e.Hit == Host) Quit();
    }

    /// <summary>The back key. Where the player is in the middle of something it does nothing.</summary>
    public void Quit()
    {
        if (!Host.ActiveInTree
            || UI.Load.CurrentLoad is not (UIType.Load_EnterServer or UIType.Load_Login or UIType.Load_OrvanePass or UIType.Load_SDKLogin)) return;
        Client.Login.Quit(isHandled =>
        {
            if (isHandled || isShowQuit) return;
            isShowQuit = true;
            NoticeTip.Show(new NoticeTipData
            {
                Content = "是否确认退出游戏？",
                OkText = "退出",
                OkAction = World.Quit,
                NoAction = () => isShowQuit = false,
            });
        });
    }
}

/// <summary>A tap takes the player to the device's home screen.</summary>
public class MenuHomeButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => Client.Login.Home();
}
