/*
 * Plays the client as a newcomer would, so that a test can find out whether the guide alone leads
 * somewhere. PlayUntil is the loop: while a finger is shown it calls Follow, otherwise it looks
 * for a known button that ends a window, and after each turn half a second of play passes. Follow
 * checks the layout of the tip before it presses, so whoever follows fingers tests their look too.
 * Told is the only state kept here; the screen is read afresh at each step.
 */
namespace Tests.Guide;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Focus;

/// <summary>
/// Somebody who does what a finger shows him, ends the windows that come by themselves, and nothing else. On television he has a remote control.
/// </summary>
internal sealed class Beginner(GameHost game)
{
    private static readonly string[] WaysOn = ["确定", "点击任意位置继续", "点击确认键继续", "跳过", "知道了", "butOK"];

    /// <summary>What he was told.</summary>
    public List<string> Told { get; } = [];

    public static SceneObject? Shown => HelpFingerTip.Ins?.Target;

    public void PlayUntil(Func<bool> holds, float seconds)
    {
        // The condition is asked before the deadline, so a goal reached in the very last step
        // still counts.
        for (double end = Clock.RealTime + seconds; !holds(); game.Play(0.5f))
        {
            if (Clock.RealTime > end)
                Assert.Fail($"He was told:\n{string.Join('\n', Told.TakeLast(20))}\nThe screen says: {string.Join(", ", ShownElements.Texts)}");
            // A finger goes before a window. Without one, the first name in WaysOn that can be
            // reached wins, whatever else is open.
            if (Shown is not null) Follow();
            else if (WaysOn.FirstOrDefault(name => ShownElements.Reach(name) is not null) is { } wayOn) GoOn(wayOn);
        }
    }

    private void GoOn(string name)
    {
        if (Client.Config.IsTVMode) game.Press(Key.Confirm);
        else game.Tap(name);
    }

    /// <summary>Waits for the finger and does what it says.</summary>
    public string Follow()
    {
        game.Until(() => Shown is not null, what: "A finger that shows the way");
        // Lists fill and dialogs open for a moment.
        game.Play(0.5f);
        // The finger may have gone during that half second; then nothing is pressed or noted.
        if (Shown is not { } control) return "";
        var words = HelpFingerTip.Ins!.speaker.txtContent.Value;
        Told.Add($"{words} ({control.Name})");
        // This must come before the press, which can take the tip away.
        AssertClear(control, words);
        if (Client.Config.IsTVMode) game.Press(Key.Confirm);
        else game.TapAt(ShownElements.Middle(control)!.Value);
        return words;
    }

    /// <summary>The hole lies over the control, and the words cover neither that nor the finger.</summary>
    private static void AssertClear(SceneObject control, string words)
    {
        var tip = HelpFingerTip.Ins!;
        var (hole, taken) = (tip.updateHole.darkHole.rect, Box(control));
        var middle = tip.updateHole.Host.PointToLocal(UpdatePosition.PlaceInUi(control));
        // The rectangle holds a corner in X and Y and the size in Z and W: X 10 and Z 40 give a
        // middle of 30.
        Assert.True(Vector2.Distance(new(hole.X + hole.Z / 2, hole.Y + hole.W / 2), middle.AsVector2()) < 3, $"{words}: the hole misses {control.Name}");
        var panel = Box(tip.speaker.Host);
        Assert.False(Touches(panel, taken), $"{words}: the words cover {control.Name}");
        Assert.True(panel.Min.Y >= -1 && panel.Max.Y <= Screen.Height + 1, $"{words}: the words leave the screen");
        if (Client.Config.IsTVMode)
        {
            // With a remote control the focus counts, and the finger's own checks below are
            // skipped.
            Assert.True(FocusManager.Ins.CurrentFocusItem.Exists(), $"{words}: nothing has the focus");
            return;
        }
        var finger = Box(tip.updateFinger.AllBelow<Image>().Last().Host);
        Assert.False(Touches(panel, finger), $"{words}: the words cover the finger");
        Assert.True(finger.Min.Y >= -1 && finger.Max.X <= Screen.Width + 1, $"{words}: the finger leaves the screen");
    }

    private static (Vector2 Min, Vector2 Max) Box(SceneObject element)
    {
        var (middle, size) = (ShownElements.Middle(element)!.Value, ShownElements.SizeOf(element));
        return (middle - size / 2, middle + size / 2);
    }

    /// <summary>
    /// An overlap of one unit is still no touch: if a ends at 100, b may begin at 99 but not at 98.
    /// </summary>
    private static bool Touches((Vector2 Min, Vector2 Max) a, (Vector2 Min, Vector2 Max) b) =>
        a.Min.X < b.Max.X - 1 && b.Min.X < a.Max.X - 1 && a.Min.Y < b.Max.Y - 1 && b.Min.Y < a.Max.Y - 1;
}
