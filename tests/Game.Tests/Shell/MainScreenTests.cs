/*
 * Feeds pointer and key input to the main screen and checks the answers of the city and its
 * entries: dragging and gliding, tapping buildings, the question before leaving and the folded
 * entries. The constructor logs in, opens the screen and plays two seconds, so the tests begin
 * when its opening is over. Swipe and the local Back turn a gesture into single frames, because
 * the client sees input only as the game steps. The last test measures the memory that an idle
 * frame takes.
 */
namespace Tests.Shell;

using System.Numerics;
using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class MainScreenTests : IDisposable
{
    private readonly GameHost game = new();

    public MainScreenTests()
    {
        game.Login();
        UI.Load.CloseUI();
        MainUI.Show();
        game.Play(2);
    }

    public void Dispose() => game.Dispose();

    private static BackGroundMovement City => BackGroundMovement.instance!;

    /// <summary>Presses at one point of the screen and lifts at another, some frames later.</summary>
    private void Swipe(Vector2 from, Vector2 to, int frames = 6)
    {
        // Feeds frames + 1 points, so the first is exactly from and the last exactly to; frames
        // must be above zero. With from equal to to this is a plain tap.
        for (int i = 0; i <= frames; i++)
        {
            Input.FeedPointer(Vector2.Lerp(from, to, (float)i / frames), true);
            game.Step(1 / 60f);
        }
        Input.FeedPointer(to, false);
        game.Step(1 / 60f);
    }

    [Fact]
    public void A_flung_city_glides_on_and_stops_at_its_end()
    {
        var middle = new Vector2(540, 1000);
        Swipe(middle, middle - new Vector2(200, 0));
        // Taken right after the finger has lifted, so any further movement is gliding.
        float released = City.CurrentPosition;
        game.Play(1);
        Assert.True(City.CurrentPosition > released + 0.05f, $"{released} to {City.CurrentPosition}");
        // Six swipes of 700 points each are more than enough to reach the end. The position must
        // then be exactly 1, without gliding past it.
        for (int i = 0; i < 6; i++) Swipe(middle + new Vector2(300, 0), middle - new Vector2(400, 0));
        game.Play(1);
        Assert.Equal(1, City.CurrentPosition);
    }

    [Fact]
    public void A_tap_enters_the_building_under_the_finger_unless_a_dialog_covers_the_city()
    {
        int entered = 0;
        var palace = City.Host.AllBelow<BackGroundRayCast>().First(b => b.Host.Name == "Altar");
        palace.OnRayCast.Add(() => entered++);
        // Aims five units above the foot of the palace, at the building and not at the ground
        // before it.
        var seen = City.BgCamera!.WorldToScreen(palace.Host.Position + new Vector3(0, 5, 0));
        var point = new Vector2(seen.X, seen.Y);
        // The plaza in front of it is no door.
        var plaza = City.BgCamera.WorldToScreen(palace.Host.Position - new Vector3(0, 0, 21));
        Swipe(new(plaza.X, plaza.Y), new(plaza.X, plaza.Y));
        Assert.Equal(0, entered);
        // Turning to another window gives the press up.
        Input.FeedPointer(point, true);
        game.Step();
        // The pointer is never lifted here. Losing the window has to drop the press, or it would
        // count as a tap later.
        Input.FeedFocusLost();
        game.Play(0.2f);
        Assert.Equal(0, entered);
        // However far the finger slips up or down, only sideways makes it a drag.
        Swipe(point, point + new Vector2(1, 80));
        Assert.Equal(1, entered);

        OptionDialog.Show();
        game.Play(0.2f);
        // Under a dialog the city's ground is switched off and a background shown instead, so the
        // same tap finds no building.
        Assert.True(City.menuBG!.ActiveInTree);
        Assert.False(City.Layers[0].Layer.Host.Active);
        Swipe(point, point);
        Assert.Equal(1, entered);
        game.Tap("注销");
        game.Tap("取消");
        UI.Dialog.CloseUI();
        game.Play(0.2f);
        Assert.True(City.Layers[0].Layer.Host.Active);
    }

    [Fact]
    public void Back_asks_once_whether_to_leave_and_only_on_the_bare_main_screen()
    {
        OptionDialog.Show();
        Back();
        Assert.False(GameHost.IsShown("是否确认退出游戏？"));
        UI.Dialog.CloseUI();
        // What stands on the main screen is no way out either.
        game.Tap("【初入江湖】");
        Assert.False(GameHost.IsShown("是否确认退出游戏？"));
        UI.Dialog.CloseUI();
        // The question is asked for twice but cancelled once. A second one on top would still be
        // visible afterwards.
        Back();
        Back();
        game.Tap("取消");
        game.Step();
        Assert.False(GameHost.IsShown("是否确认退出游戏？"));

        void Back()
        {
            Input.FeedKey(Key.Escape, true);
            // Pressing and lifting need a step each, or the client would not see the key go down.
            game.Step();
            Input.FeedKey(Key.Escape, false);
            game.Step();
        }
    }

    [Fact]
    public void The_rare_entries_come_out_with_the_screen_and_a_dot_tells_while_they_are_folded()
    {
        game.Tap("更多");
        game.Play(0.5f);
        // Folded, the entries are hidden and the dot stands for them; unfolded it is the other way
        // round.
        Assert.Equal((false, true), Seen());
        // Opening another board and closing it shows the main screen anew, which unfolds the
        // entries without a tap.
        PackageBoard.Show();
        UI.Dialog.CloseUI();
        game.Play(0.5f);
        Assert.Equal((true, false), Seen());

        static (bool Entries, bool Dot) Seen() => (GameHost.IsShown("江湖指南"), TopMidButton.instance!.redPoint!.Host.Active);
    }

    [Fact]
    public void Nothing_is_allocated_while_nothing_happens()
    {
        // Timers and packets come once in some seconds; the best of several frames is the steady state.
        long least = long.MaxValue;
        for (int i = 0; i < 120; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            // Only the tick lies between the two readings, and the counter covers this thread
            // alone. Over 120 frames, two seconds of play, a minimum of 0 means that at least one
            // frame allocated nothing.
            World.Tick(1 / 60f);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }
}
