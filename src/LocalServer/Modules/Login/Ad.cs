/*
 * Hands out one reward per watched video. EndWatch checks the interval, counts the video for the
 * day and sets the AdReward flag; GetRewards and GetAdCoin both spend that flag through UseUp, so
 * a video pays for one of them, not both.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Rewards for watched videos: one for each, and not more often than videos are on offer.</summary>
internal sealed class Ad : Module
{
    private const int MostVideos = 5;

    public void EndWatch(Player me)
    {
        Check.That(Now >= me.Private.Long("LastAd") + Misc.Int("Ad.HookShowInterval"), "请稍后再试！");
        me.CountToday("AdVideos", MostVideos);
        me.Private["LastAd"] = Now;
        me.Private["AdReward"] = true;
    }

    public void UpdateWatchAdTimes(Player me) => me.Today.Increase("WatchAd", 1);

    public JsonArray GetRewards(Player me, int id, int amount)
    {
        UseUp(me);
        Check.That(Misc.Ints("Ad.Items").Contains(id), "奖励不存在！");
        return [new Receipt(me).Give(id, Misc.Int("Ad.Rewards")).Amounts()];
    }

    public JsonArray GetAdCoin(Player me)
    {
        UseUp(me);
        new Receipt(me).Give(ItemType.CashTicket, 1);
        return [1, me.Amount(ItemType.CashTicket)];
    }

    /// <summary>
    /// Remove tells whether the flag was there and clears it in the same step, so a second claim is
    /// refused.
    /// </summary>
    private static void UseUp(Player me) => Check.That(me.Private.Remove("AdReward"), "没有可以领取的奖励！");
}
