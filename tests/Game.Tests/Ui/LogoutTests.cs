/*
 * Checks that a logout leaves nothing of one player behind for the next. The tests log in on a
 * GameHost, leave something open or pending, call Client.Login.Logout and look at screens, static
 * lists and listeners, or at the errors that the host has gathered. Where two players follow each
 * other they share one host, since state that outlives the logout could not show up otherwise.
 */
namespace Tests.Ui;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public class LogoutTests
{
    [Fact]
    public void Nothing_that_one_player_left_unfinished_reaches_the_next()
    {
        using var game = new GameHost();
        for (int player = 1; player <= 2; player++)
        {
            game.Login();
            UI.Load.CloseUI();
            UIInfo.RegisterPlayerUpgrade();
            UI.EventMgr.RegisterListener();
            BackGroundMovement.instance!.IsTweenPlayed = false;
            MainUI.Show();
            game.Play(0.8f);
            // In the second round this fails if the function that the first player never heard of
            // is still in the list.
            Assert.Empty(NewFuncTipDialog.ShowNewFuncList);
            // Handlers that the first player registered and the logout did not remove would push
            // the count above two.
            Assert.Equal(2, Client.Me.OnUpgrade!.GetInvocationList().Length);

            // He waits to be greeted, has a function to hear of, and leaves a fight.
            NewFuncTipDialog.ShowNewFuncList.Add(Client.FuncMgr.GetFunc("Mailbox")!);
            UI.Dialog.BackToMainMenu(new UIStack(UIType.Dialog_MainMenu_Main));
            Client.Login.Logout();
            // Waits until some loading screen other than the bar is up, which is when the logout
            // has come to its end.
            game.Until(() => UI.Load.CurrentLoad is not (UIType.None or UIType.Load_LoadingBar));
            Assert.Equal(UIType.None, UI.Dialog.CurrentMenu);
            Assert.False(UIEventManager.hasShowHookReward);
            Assert.Empty(game.Errors);
        }
    }

    [Fact]
    public void Whoever_follows_a_beginner_enters_on_the_main_screen()
    {
        using var game = new GameHost();
        Enter();
        game.Tap("跳过");
        game.Tap("踏入江湖");
        game.See("挑战大妖");
        Client.Login.Logout();
        // The account is exchanged after the login screen is back, so the first player's session
        // is over by then.
        game.Until(() => Client.Login.IsLogout && UI.Load.CurrentLoad == UIType.Load_Login);

        game.Account = game.Server.SignUp();
        game.Begin(30);
        Enter();
        Assert.Equal(UIType.Dialog_MainMenu_Main, UI.Dialog.CurrentMenu);

        void Enter()
        {
            game.LoginAccount();
            EnterServer.DoEnter();
            // Waits for any menu, not a certain one, so that the caller can check which it is.
            game.Until(() => Client.Inited && !LoadingBar.IsShowing && UI.Dialog.CurrentMenu != UIType.None);
        }
    }

    /// <summary>Looks at the player's state in every frame.</summary>
    public class Clockwork : Page
    {
        public static readonly BaseUIInfo ThisInfo = Describe<Clockwork>(UIType.Dialog_GuildModifyAnn);
        /// <summary>
        /// Reads the player's data in each frame, so one frame too many after the logout would end
        /// up among the errors.
        /// </summary>
        protected override void OnFrame() => Client.System.DailyValue["Arena_Played"].OptInt();
    }

    [Fact]
    public void Screens_are_gone_before_the_next_frame_could_ask_them_for_the_player()
    {
        using var game = new GameHost();
        // The path is the one that Describe derives from the class name, and it must be served
        // before the page is shown.
        Resources.AddSource(new ExtraFiles(("UI/Test/Clockwork.xml", "<Tests.Ui.LogoutTests.Clockwork/>")));
        ComponentTypes.Register(typeof(Clockwork).Assembly);
        game.Login();
        UI.Dialog.ShowUI<Clockwork>(Clockwork.ThisInfo);
        game.Step();
        Client.Login.Logout();
        // The first frame after the logout; the page has to be gone already.
        game.Step();
        Assert.Empty(game.Errors);
    }
}
