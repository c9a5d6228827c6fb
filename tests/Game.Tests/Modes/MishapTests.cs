/*
 * Brings about each mishap at each moment of a visit to each mode, and checks that the player ends
 * at home without unexpected errors. The theory runs GoTo, BringAbout, GoHome and AssertAtHome in
 * this order for one moment after another. A second test ends a fight while it is being left and
 * watches the requests that go out.
 */
namespace Tests.Modes;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;

/// <summary>Whatever happens, at whichever moment of whichever mode, the player gets home.</summary>
[Collection("client")]
public class MishapTests
{
    public enum Mishap { BackKey, Logout, Quit, LostConnection, DayChange, Refusal }

    private static readonly GameMode[] Modes =
        [GameMode.Arena, GameMode.Glory, GameMode.Mine, GameMode.Maze, GameMode.Trial, GameMode.Conquest, GameMode.WorldBoss];

    /// <summary>
    /// Crosses 7 modes with 6 mishaps, which makes 42 cases; the moments are walked through inside
    /// each case.
    /// </summary>
    public static IEnumerable<object[]> Cases => from mode in Modes from mishap in Enum.GetValues<Mishap>() select new object[] { mode, mishap };

    [Theory, MemberData(nameof(Cases))]
    public void A_visit_ends_at_home_with_the_idle_level_running(GameMode mode, Mishap mishap)
    {
        using var visit = new ModeVisit(mode, isTv: mishap == Mishap.BackKey);
        // One visit serves all moments, so each of them starts from what the mishap before it left
        // behind.
        foreach (var moment in Enum.GetValues<Moment>())
        {
            try
            {
                visit.GoTo(moment);
                BringAbout(mishap, visit);
                visit.GoHome();
                visit.AssertAtHome();
                Assert.Empty(visit.Game.UnexpectedErrors);
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException($"At the moment {moment}", failure);
            }
        }
    }

    [Fact]
    public void A_fight_that_ends_while_it_is_being_left_reports_to_no_other_map()
    {
        using var visit = new ModeVisit(GameMode.WorldBoss);
        List<string> asked = [];
        // Notes the name of each request from here on, so that the last line can tell whether a
        // defeat was reported.
        Client.EventMgr.AddListener(EventEnum.System_PackOnRequest, (_, args) => asked.Add(((PackItem)args[0]!).A!));
        // The time runs out 0 to 6 frames after leaving, to hit the different stages of the way
        // out.
        for (int frames = 0; frames < 7; frames++)
        {
            visit.GoTo(Moment.Fight);
            // Kept before leaving, because ins may no longer give this fight once the exit is
            // under way.
            var fight = global::Game.GameManager.ins;
            UI.Interface.ExitGame(UIBackType.Back);
            for (int frame = 0; frame < frames; frame++) visit.Game.Step();
            fight.AreaTime = 0;
            visit.Game.Play(4, 1 / 30f);
            visit.AssertAtHome();
        }
        Assert.DoesNotContain("GameFail", asked);
    }

    private static void BringAbout(Mishap mishap, ModeVisit visit)
    {
        var game = visit.Game;
        switch (mishap)
        {
            case Mishap.BackKey:
                game.Press(Key.Escape);
                game.Press(Key.Escape);
                break;
            case Mishap.Logout:
                // Logging out cuts the connection, so the losses are announced beforehand and
                // don't count as unexpected errors.
                game.ExpectLosses();
                Client.Login.Logout();
                game.Until(() => !LoadingBar.IsShowing, step: ModeVisit.Frame);
                game.Play(4, ModeVisit.Frame);
                // After the logout no menu or dialog may be left open, and a fight that was paused
                // must not leave the clock standing.
                Assert.Equal((UIType.None, UIType.None, 1), (UI.Dialog.CurrentMenu, UI.Dialog.CurrentDialog, Clock.TimeScale));
                game.Login();
                visit.OpenMain();
                break;
            case Mishap.Quit:
                World.Quit();
                // Quitting ends the whole client, so it is started again and logged in before the
                // visit can go on.
                game.Restart();
                game.Login();
                visit.OpenMain();
                break;
            case Mishap.LostConnection:
                game.ExpectLosses();
                WebSocketPack.Ins.TimeOut = 4;
                game.Server.GameFaults.Next(Fault.Close);
                Client.System.SyncTime();
                // Waits until the client itself has noticed the loss; going home any earlier would
                // not test it.
                game.Until(() => !Client.DataPack.Inited, step: ModeVisit.Frame);
                break;
            case Mishap.DayChange:
                visit.PassADay();
                break;
            case Mishap.Refusal:
                // Removes the fights from the server's state only. What follows from it shows when
                // the client next asks about one.
                game.OnServer(me => me.Private.Remove("Fights"));
                break;
        }
    }
}
