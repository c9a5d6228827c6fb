/*
 * Plays rewarded videos against a scripted device. The device handlers answer through the same
 * callback that a real advertisement would use, and the tests then check what the client credits.
 * One test runs three videos in a row, two watched and one broken; the other lets a video's
 * success arrive only after the player has logged out and in again.
 */
namespace Tests.Payment;

using GameClient;
using GameUI;
using NorPlugin.Native;

[Collection("client")]
public class AdTests
{
    private const int Potion = 30401;

    [Fact]
    public void A_watched_video_is_paid_and_a_broken_one_is_not()
    {
        var result = AdResultCode.ShowAdVideoSuccess;
        // The handler reads result when a video is asked for, so assigning it later decides how
        // the next video ends.
        using var game = new GameHost(adjust: new TestDevice().Support("ShowAdVideo").On("IsAdVideoReady", _ => true).On("ShowAdVideo", _ =>
        {
            Tell(AdResultCode.ShowAdVideoStart);
            Tell(result);
            return null;
        }).Connect);
        game.Login();
        var watched = 0;
        Client.EventMgr.AddListener(EventEnum.WatchAd, (_, _) => watched++);
        Tell(AdResultCode.AdVideoReady);
        game.Until(() => Client.Ad.NotifyMark);

        var before = Client.Item.Item(Potion)!.NowAmount;
        Client.Ad.GetRewards(Potion, Client.Ad.WatchAdRewardAmount, null);
        game.Until(() => Client.Item.Item(Potion)!.NowAmount == before + 20);
        Assert.False(Client.Ad.NotifyMark);

        // Time has to pass between two videos, so a whole AdInterval is played before the next one
        // is requested.
        game.Play(Client.Ad.AdInterval, step: 5);
        (bool, int)? coins = null;
        Client.Ad.GetCoin((ok, gained) => coins = (ok, gained));
        game.Until(() => coins is not null);
        Assert.Equal((true, 1), coins);
        Assert.Equal("我的代金券：（1）", Client.Ad.AdCoinStr);

        result = AdResultCode.ShowAdVideoFailed;
        Client.Ad.GetCoin((_, _) => Assert.Fail("Nobody may be called back."));
        game.See("广告加载失败，请稍后重试");
        // Three videos were started but only the two successes raised WatchAd.
        Assert.Equal(2, watched);

        static void Tell(AdResultCode code) => DesktopDevice.Answer(() => ("SDKAd", "_AdCallback"), $$"""{"code":{{(int)code}}}""");
    }

    [Fact]
    public void A_video_that_ends_after_a_logout_pays_nobody()
    {
        using var game = new GameHost(adjust: new TestDevice().Support("ShowAdVideo").On("IsAdVideoReady", _ => true).On("ShowAdVideo", _ => null).Connect);
        game.Login();
        Client.Ad.GetCoin(null);
        game.Logout();
        game.Login();
        // The request belonged to the earlier login, so this success must leave the coins of the
        // new one at 0.
        DesktopDevice.Answer(() => ("SDKAd", "_AdCallback"), $$"""{"code":{{(int)AdResultCode.ShowAdVideoSuccess}}}""");
        game.Play(3);
        Assert.Equal(0, Client.Ad.AdCoinAmount);
    }
}
