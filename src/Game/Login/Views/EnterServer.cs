/*
 * Shows the chosen server and leads the player into the game. DoEnter asks Client.Network to enter
 * and OnEntered receives the result. On success OpenShell starts the interface and sends a player
 * without heroes to the choice of one, others to the idle level and then to OpenMain. On failure
 * the player gets a retry or the login, unless the server has been forgotten.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The door of the game: the chosen server, and everything that can be looked at before one enters.</summary>
public class EnterServer : LoadUI
{
    public const string ITEM_NAME = "UI/Load/EnterServer";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_EnterServer, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public Text txtCurrentServer;

    /// <summary>Its frame goes with it.</summary>
    public Text txtTag;
    public Image imgStateTag;
    public SceneObject goAgreement;

    /// <summary>Whoever reviews the game for a store goes straight in.</summary>
    public static void Show()
    {
        if (Client.Config.IsInReview) DoEnter();
        else UI.Load.ShowUI<EnterServer>(ThisInfo);
    }

    public override void SetData()
    {
        var server = Client.Network.NowServer;
        // Compared as exact text, so a value such as "True" or "1" hides the agreement.
        goAgreement.Active = Client.Config.GetValue("ShowAgreement", "true") == "true";
        imgStateTag.Host.Active = server is not null;
        txtTag.Host.Parent!.Active = server is { HasTag: true };
        txtCurrentServer.Value = server?.Name ?? "暂无服务器";
        // Without a server the placeholder name and the hidden tags are all there is to show; the
        // lines below read the server's fields.
        if (server is null) return;
        txtTag.Value = server.ShownTag;
        imgStateTag.Sprite = AtlasManager.GetSprite(UIData.GetServerStateTag(server.State), true);
    }

    public void ChangeServer() => ServerList.Show();
    public void ShowGameNotice() => GameNotice.Show(true);
    public void ShowUserAgreement() => UserAgreement.Show(null);
    public void ChangeUser() => Client.Login.ChangeUser();
    public void EnterCurrentServer() => DoEnter();

    public static void DoEnter() => Client.Network.DoEnterGame(OnEntered);

    private static void OnEntered(bool isSuccess)
    {
        if (isSuccess)
        {
            OpenShell();
            return;
        }
        // A logout has forgotten the server and leads to the login by itself.
        if (Client.Network.NowServer is null) return;
        // In review Show has skipped the entry screen, so the retry has to call DoEnter itself.
        if (Client.Config is { IsInReview: true, IsThirdLogin: false })
            NoticeTip.Show(new("登录失败，请重新尝试登录！", 1, "重试", DoEnter));
        else Client.Login.ShowLogin();
    }

    private static void OpenShell()
    {
        LoadingBar.Show(Client.Guide.GetTip(), null);
        Client.Update.DoCheckResDownload(null);
        UIInfo.RegisterPlayerUpgrade();
        // Comes before System_EnterGame is sent, so that what is registered here can hear that
        // event.
        UI.EventMgr.RegisterListener();
        Client.EventMgr.SendEvent(EventEnum.System_EnterGame);
        if (Client.Me.GetMyHeros().Count < 1)
        {
            UI.Interface.LoadSceneAsync(UISceneName.SCENE_CHOOSE_CHARACTER);
            UIInfo.IsFirstStart = true;
            ChooseHeroBoard.Show(false);
            return;
        }
        GameUIInterface.EnterIdleLevel(OpenMain);
    }

    private static void OpenMain()
    {
        // The online time starts counting here and not in OpenShell, so this timer does not run
        // while a newcomer is still choosing his first hero.
        Client.Timer.AddUpdateTimer(Client.System.OnlineTimeInterval, Client.System.CumulativeOnline);
        if (BackGroundMovement.instance.Exists()) BackGroundMovement.instance.IsTweenPlayed = false;
        // A player in the first guide goes to the adventure board, and IsFirstEnterMain is left
        // untouched for him.
        if (UIInfo.IsFirstGuide)
        {
            AdventurePlayBoard.Show();
            return;
        }
        UIInfo.IsFirstEnterMain = true;
        MainUI.Show();
    }
}
