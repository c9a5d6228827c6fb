namespace Desktop;

using System.Collections;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Login;

/// <summary>
/// Opens one screen by the name of its class, as a step back would: by its descriptor and without arguments. Screens of the
/// game itself come after the device's own account has entered the first server.
/// </summary>
internal sealed class ScreenOpener : Component
{
    private BaseUIInfo info = null!;
    private Type screen = null!;
    private bool hasHeroes;

    /// <summary>Done, or failed with a line in the log.</summary>
    public bool IsDone { get; private set; }

    /// <param name="hasHeroes">The account is past the first choice, so it can enter as a player does, with everything running.</param>
    /// <exception cref="FormatException">When no screen has the name.</exception>
    public static ScreenOpener Open(string name, bool hasHeroes)
    {
        var screen = BaseUIInfo.ScreenClasses.FirstOrDefault(t => t.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (screen is null || BaseUIInfo.Of(screen) is not { } info)
        {
            var names = BaseUIInfo.ScreenClasses.Select(static t => t.Name).Order(StringComparer.Ordinal);
            throw new FormatException($"No screen is called {name}. There are {string.Join(", ", names)}");
        }
        var opener = new SceneObject("ScreenOpener") { SurvivesScenes = true }.Add<ScreenOpener>();
        opener.info = info;
        opener.screen = screen;
        opener.hasHeroes = hasHeroes;
        World.Enter(opener.Host);
        return opener;
    }

    protected override void OnStarted() => this.StartRoutine(Run());

    private IEnumerator Run()
    {
        // The start shows screens of its own.
        while (UI.Load.CurrentLoad is UIType.None or UIType.Load_Update) yield return null;
        if (!screen.IsAssignableTo(typeof(LoadUI)))
        {
            yield return Login();
            yield return hasHeroes ? EnterAsPlayer() : EnterQuietly();
            if (!Client.Inited)
            {
                Log.Error("The local account can't enter the game");
                IsDone = true;
                yield break;
            }
            // Nothing else takes the bar away that showed the way in.
            UI.Load.CloseUI();
        }
        var layer = UI.LayerOf(screen);
        // Play always begins on the main screen, so there is something to go back to.
        bool isOnMain = UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main;
        if (layer == UI.Dialog && screen != typeof(MainUI) && !isOnMain) MainUI.Show();
        if (screen != typeof(MainUI) || !isOnMain) layer.ShowUI<BaseUI>(info);
        IsDone = true;
    }

    /// <summary>The account that this computer remembers, else its visitor, gets as far as the server where it played last.</summary>
    private static IEnumerator Login()
    {
        while (UI.Load.CurrentLoad != UIType.Load_Login) yield return null;
        if (Client.Login.Info.Account.Length == 0) LoginManager.Ins.QuickLogin();
        while (UI.Load.CurrentLoad is not (UIType.Load_UserAgreement or UIType.Load_GameNotice or UIType.Load_EnterServer)) yield return null;
    }

    /// <summary>All the way to the main screen, but for the dialogs that greet a player there.</summary>
    private static IEnumerator EnterAsPlayer()
    {
        const float Patience = 60;
        EnterServer.DoEnter();
        for (var end = Clock.RealTime + Patience; Clock.RealTime < end;)
        {
            yield return null;
            UIEventManager.SkipGreetings();
            if (UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main && UI.Load.CurrentLoad == UIType.None) break;
        }
    }

    private static IEnumerator EnterQuietly()
    {
        bool isOver = false;
        Client.Network.DoLoginGameServer(_ => isOver = true);
        while (!isOver) yield return null;
        UI.Load.CloseUI();
    }
}
