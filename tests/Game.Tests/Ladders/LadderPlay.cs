/*
 * Gives ladder tests a game host of their own and the steps they share: entering, opening a menu,
 * fighting, skipping time and reading mail. A test calls Enter, or Begin and Login separately when
 * it must change server state in between, and the other helpers work on the running client after
 * that. Dispose ends the host with the test.
 */
namespace Tests.Ladders;

using Game;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Data.Json;

/// <summary>What the tests of the three ladders do alike.</summary>
public abstract class LadderPlay : IDisposable
{
    protected const string NoFight = "战斗尚未开始！";

    protected readonly GameHost game = new();

    protected static int Gems => Client.Me.Gem.Amount;

    /// <summary>What achievements have counted of a kind of deed.</summary>
    protected static long Counted(string deed) => Client.Task.AchieveStatValue.GetValueOrDefault(deed);

    protected void Enter(int level = 60, Population population = Population.Quiet)
    {
        game.Begin(level, population);
        game.Login();
    }

    protected void Open(Action show, UIType menu)
    {
        show();
        Await(menu);
    }

    protected void Await(UIType menu)
    {
        game.Until(() => UI.Dialog.CurrentMenu == menu);
        game.Play(1);
    }

    /// <summary>Until both sides have begun to strike.</summary>
    protected GameManager Clash()
    {
        game.Until(() => GameManager.ins is { NotInBattle: false, gameIsOver: false, gameModeBase: GameModeDuel });
        // A duel can be running before a blow has landed, so damage is awaited separately.
        game.Until(() => UIInterface.MineDamageStatis.Exists(record => record.Damage > 0));
        return GameManager.ins!;
    }

    protected void Win()
    {
        // Ends the running fight as won, so the result does not depend on how strong the teams
        // are.
        Clash().GameWin(null);
        game.See("伤害统计");
        game.Play(1);
    }

    protected void Surrender()
    {
        Clash();
        game.Tap("认输");
        game.Tap("butOK");
        game.Until(() => !UI.Dialog.IsOnTop(UIType.Menu_ArenaPlay));
    }

    protected void LeaveFight(UIType menu)
    {
        UI.Interface.ExitGame(UIBackType.Back);
        Await(menu);
    }

    /// <summary>Time passes on the server's clock and the client's, without being played.</summary>
    protected void Skip(TimeSpan span)
    {
        // Dialogs that came up during the jump are closed afterwards, so the next taps reach the
        // menu a test opens.
        game.Step((float)span.TotalSeconds);
        game.Play(1);
        while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
    }

    /// <summary>What each mail of that title brings.</summary>
    protected List<string> Mailed(string title)
    {
        List<string> goods = [];
        // The list is filled inside the callback, so it has to have run when OnServer returns.
        // Each mail gives one entry, which lets a double payment show up.
        game.OnServer(me => goods = [.. me.Mails.Where(mail => (string)mail!["Title"]! == title).Select(mail => mail!["Attachment"]!.ToJsonString())]);
        return goods;
    }

    /// <summary>
    /// Gives the same text form as Mailed, so expected and received goods can be compared as
    /// strings.
    /// </summary>
    protected static string Lines(IEnumerable<ItemAmount> goods) => JArray.From(goods, line => line.ToArray()).ToString();

    public void Dispose() => game.Dispose();
}
