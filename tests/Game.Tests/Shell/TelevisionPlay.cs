/*
 * Sets up and drives a client in television mode for the tests that derive from it. The
 * constructor makes the screen landscape, logs in and shows the main screen; a test then places
 * the focus with MoveTo, sends keys with Press and reads Focused. Dispose puts the portrait size
 * back, because the size is static and would outlast the test.
 */
namespace Tests.Shell;

using Engine;
using GameUI;
using LocalServer;
using NorPlugin.Focus;

/// <summary>A player on the main screen of a television, with a remote control in his hand.</summary>
public abstract class TelevisionPlay : IDisposable
{
    protected readonly GameHost game = new(settings => settings["TVMode"] = true);

    protected TelevisionPlay(int level)
    {
        Screen.SetSize(1920, 1080);
        game.Begin(level, Population.None);
        game.Login();
        MainUI.Show();
        game.Play(3);
    }

    /// <summary>The text of the focused element.</summary>
    protected static string? Focused =>
        FocusManager.Ins.CurrentFocusItem is { } item && item.Exists() ? item.Host.AllBelow<Text>().FirstOrDefault()?.Value : null;

    protected static void MoveTo(string name) =>
        FocusManager.Ins.Focus(ShownElements.Find(name).Select(o => o.GetAbove<FocusItem>()).First(item => item is not null));

    protected void Press(Key key, float pause = 0.8f)
    {
        // Down for one step and up for the next, so that the game meets both changes; the pause
        // lets their effects play out.
        Input.FeedKey(key, true);
        game.Step();
        Input.FeedKey(key, false);
        game.Step();
        game.Play(pause);
    }

    public void Dispose()
    {
        game.Dispose();
        Screen.SetSize(1080, 1920);
    }
}
