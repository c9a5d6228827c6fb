namespace Desktop;

using System.Collections;
using System.Reflection;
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

    /// <summary>Done, or failed with a line in the log.</summary>
    public bool IsDone { get; private set; }

    /// <exception cref="FormatException">When no screen has the name.</exception>
    public static ScreenOpener Open(string name)
    {
        var screen = BaseUIInfo.ScreenClasses.FirstOrDefault(t => t.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (screen?.GetField("ThisInfo", BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly)?.GetValue(null) is not BaseUIInfo info)
        {
            var names = BaseUIInfo.ScreenClasses.Select(static t => t.Name).Order(StringComparer.Ordinal);
            throw new FormatException($"No screen is called {name}. There are {string.Join(", ", names)}");
        }
        var opener = new SceneObject("ScreenOpener") { SurvivesScenes = true }.Add<ScreenOpener>();
        (opener.info, opener.screen) = (info, screen);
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
        if (layer == UI.Dialog && screen != typeof(MainUI)) MainUI.Show();
        layer.ShowUI<BaseUI>(info);
        IsDone = true;
    }

    /// <summary>The account that this computer remembers, else its visitor, enters the server where it played last.</summary>
    private static IEnumerator Login()
    {
        while (UI.Load.CurrentLoad != UIType.Load_Login) yield return null;
        if (Client.Login.Info.Account.Length == 0) LoginManager.Ins.QuickLogin();
        while (UI.Load.CurrentLoad is not (UIType.Load_UserAgreement or UIType.Load_GameNotice or UIType.Load_EnterServer)) yield return null;
        bool isOver = false;
        Client.Network.DoLoginGameServer(_ => isOver = true);
        while (!isOver) yield return null;
        UI.Load.CloseUI();
    }
}
