/*
 * Opens the board of each mode, or a page behind it, and checks that its texts are complete one
 * frame after the last answer has come in. ModeVisit supplies the running game and opens the
 * board; Said takes the visible texts, once right after that frame and once two seconds later.
 */
namespace Tests.Modes;

using System.Text.RegularExpressions;
using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public partial class BoardFillTests
{
    /// <param name="button">Leads on from the mode's board to the page that is looked at.</param>
    [Theory]
    [InlineData(GameMode.Arena)]
    [InlineData(GameMode.Arena, "排行榜")]
    [InlineData(GameMode.Glory)]
    [InlineData(GameMode.Mine)]
    [InlineData(GameMode.Maze)]
    [InlineData(GameMode.Trial)]
    [InlineData(GameMode.Conquest)]
    [InlineData(GameMode.WorldBoss)]
    [InlineData(GameMode.WorldBoss, "战况")]
    public void A_board_is_filled_one_frame_after_its_last_answer(GameMode mode, string? button = null)
    {
        using var visit = new ModeVisit(mode);
        var game = visit.Game;
        game.Play(180, step: 60);
        game.WaitForAnswers();
        visit.OpenBoard();
        if (button is not null)
        {
            game.Play(3);
            game.Tap(button);
        }
        game.WaitForAnswers();
        game.Step();
        var early = Said();
        // An empty page would never gain a text and so pass the last check; this rules it out.
        Assert.True(early.Count > 10, "Nothing is shown");
        game.Play(2);
        // Only texts that are new count; one that has vanished since is no failure.
        Assert.Empty(Said().Except(early));
    }

    /// <summary>The texts of the menus and dialogs, but for clocks.</summary>
    private static List<string> Said() =>
        [.. UI.Dialog.Host.AllBelow<Text>().Where(text => text.Host.ActiveInTree).Select(text => Time().Replace(text.Value, ""))];

    /// <summary>
    /// Matches times such as 12:05 and 1:02:03. Said cuts them out, since a running clock would
    /// otherwise look like a new text.
    /// </summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?")]
    private static partial Regex Time();
}
