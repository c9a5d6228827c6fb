/*
 * Drives the notice dialog through a running client: one test turns its carousel by time and by
 * swipes, the other follows an advert to the activity it opens. Swipe feeds points straight to the
 * pointer input, and Shown reads the index back from the newest dialog.
 */
namespace Tests.Economy;

using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class NoticeTests : Customer
{
    private static int Shown => Newest.Of<NoticeDialog>()!.carousel.ShowIndex;

    [Fact]
    public void Notices_greet_the_player_once_take_turns_and_lead_on()
    {
        Enter();
        UI.EventMgr.ShowAnnouncements();
        Game.See("江湖盛事 每周上新");
        Game.Play(9.5f);
        Assert.Equal((3, false), (Shown, Client.Activity.NoticeNotifyMark.IsNotify));

        Swipe(-150);
        Assert.Equal(0, Shown);
        Swipe(150);
        Assert.Equal(3, Shown);
        // Twenty units, unlike 150, do not turn the page: the sign-in dialog comes up with the
        // index still 3.
        Swipe(20);
        Game.Play(4);
        Assert.Equal((UIType.Dialog_SignIn, 3), (UI.Dialog.CurrentDialog, Shown));
    }

    [Fact]
    public void An_advert_opens_its_activity()
    {
        Enter();
        Tap("招财猫");
        Assert.Equal(ActivityType.LuckyCat, ActivityBoard.instance!.CurrentInfo!.Type);
    }

    private void Swipe(float way)
    {
        var start = ShownElements.Reach("carousel")!.Value;
        foreach (var (point, isDown) in new[] { (start, true), (start with { X = start.X + way }, true), (start with { X = start.X + way }, false) })
        {
            Input.FeedPointer(point, isDown);
            Game.Step();
        }
    }
}
