/*
 * Turns a finished video into one claim. EndWatch sets the AdReward mark in the player's private
 * data, and GetRewards or GetAdCoin spends it through UseUp, so one video pays by one of the two
 * routes. Claims don't add up: a second EndWatch before a claim still leaves a single mark.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Rewards for watched videos: one for each, and not more often than videos are on offer.</summary>
internal sealed class Ad : Module
{
    public void EndWatch(Player me)
    {
        if (World.Now < me.Private.Long("LastAd") + World.Tables.Misc("Ad.HookShowInterval", 0))
            throw new Refusal("请稍后再试！");
        me.Private["LastAd"] = World.Now;
        me.Private["AdReward"] = true;
    }

    public void UpdateWatchAdTimes(Player me) => me.Today.Increase("WatchAd", 1);

    public JsonArray GetRewards(Player me, int id, int amount)
    {
        UseUp(me);
        if (!World.Tables.Misc("Ad.Items").Split('|').Contains(id.ToString()))
            throw new Refusal("奖励不存在！");
        return [new Receipt(me).Give(id, World.Tables.Misc("Ad.Rewards", 0)).Amounts()];
    }

    public JsonArray GetAdCoin(Player me)
    {
        UseUp(me);
        new Receipt(me).Give(ItemType.CashTicket, 1);
        return [1, me.Amount(World.Tables.FirstItem(ItemType.CashTicket)?.Int("ID") ?? 0)];
    }

    private static void UseUp(Player me)
    {
        // Remove tells whether the mark was there, so testing and spending it are one step.
        if (!me.Private.Remove("AdReward"))
            throw new Refusal("没有可以领取的奖励！");
    }
}
