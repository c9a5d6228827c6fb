/*
 * Throws random deeds at a fight, several within one second, and checks that the player still gets
 * home without unexpected errors. Each round goes to a fight, plays 30 frames in which a deed may
 * happen, and then goes home. All rounds share one visit, so whatever an earlier round leaves
 * behind is carried into the next.
 */
namespace Tests.Modes;

using Engine;
using GameClient;
using GameUI;

/// <summary>A player who does everything at once.</summary>
[Collection("client")]
public class HasteTests
{
    private const int Rounds = 6, FramesOfASecond = 30;

    [Theory]
    [InlineData(GameMode.Trial)]
    [InlineData(GameMode.Maze)]
    [InlineData(GameMode.Conquest)]
    [InlineData(GameMode.WorldBoss)]
    public void Whatever_falls_into_one_second_of_a_fight_he_gets_home(GameMode mode)
    {
        using var visit = new ModeVisit(mode);
        // The fixed seed repeats the same draws in each run, as long as the fight goes the same
        // way.
        var chance = new Random(1);
        for (int round = 0; round < Rounds; round++)
        {
            List<string> done = [];
            visit.GoTo(Moment.Fight);
            (string, Action)[] deeds =
            [
                ("lead", () => Press("btnLead")), ("pause", () => Press("btnPause")), ("go on", () => Press("继续战斗")),
                ("quit", () => Press("btnQuit", "Quit", "认输", "退出战斗")), ("confirm", () => Press("butOK")),
                ("shop", Shop), ("back", () => Press("btnBack")), ("turn away", World.RaiseFocusLost), ("minimise", () => World.RaisePaused(true)),
                ("return", () => World.RaisePaused(false)), ("end", visit.EndFightAtOnce),
            ];
            try
            {
                for (int frame = 0; frame < FramesOfASecond; frame++)
                {
                    var (name, deed) = deeds[chance.Next(deeds.Length)];
                    // Deeds need a fight of this very mode that is past its loading bar. One frame
                    // in three then gets one, at most about ten a round.
                    if (!LoadingBar.IsShowing && global::Game.GameManager.ins is { } fight && fight.GameMode == mode && chance.Next(3) == 0)
                    {
                        // Noted before it is done, so that a deed that throws is the last name in
                        // the failure message.
                        done.Add(name);
                        deed();
                    }
                    visit.Game.Step(1f / FramesOfASecond);
                }
                visit.GoHome();
                visit.AssertAtHome();
                Assert.Empty(visit.Game.UnexpectedErrors);
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException($"Round {round}: {string.Join(", ", done)}", failure);
            }
        }

        // Only in the boss's room does anything lead there.
        void Shop()
        {
            if (mode == GameMode.WorldBoss) StoreBoard.Show();
        }

        void Press(params string[] names)
        {
            // Taps the first of the names that can be reached and does nothing if there is none,
            // so a deed that doesn't fit the moment is harmless.
            if (names.FirstOrDefault(name => ShownElements.Reach(name) is not null) is { } found) visit.Game.Tap(found);
        }
    }
}
