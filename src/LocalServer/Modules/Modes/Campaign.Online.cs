namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>What the player gets for being there: gifts by the clock, boxes, and drops to pick up.</summary>
internal sealed partial class Campaign
{
    private const int DropsPerBox = 3;

    /// <summary>The last drop by the road: when its first box was claimed, its item, and how much of it he has taken.</summary>
    private const string RoadDrop = "RoadDrop";

    /// <summary>Gifts for time online wait while the player is away.</summary>
    public override void OnLogin(Player me)
    {
        if (State(me).Long("OnlineStartTime") is > 0 and var start)
            State(me)["OnlineStartTime"] = start + Math.Max(0, Now - Math.Max(start, me.Private.Long("Seen")));
        me.Private["Seen"] = Now;
    }

    public JsonArray RefreshOnlineReward(Player me)
    {
        var taken = me.Private.Array("OnlineGifts");
        var gifts = Tables["OnlineReward"];
        if (State(me).Long("OnlineStartTime") == 0 || gifts.Length > 0 && taken.Count >= gifts.Length)
        {
            taken.Clear();
            State(me)["OnlineStartTime"] = Now;
        }
        JsonArray list = [];
        foreach (var gift in gifts)
        {
            var (item, amount) = Gift(gift);
            list.Add(new JsonObject
            {
                ["BoxID"] = gift.Int("ID"),
                ["ID"] = item,
                ["Amount"] = amount,
                ["Rewarded"] = IsTaken(taken, gift.Int("ID")),
            });
        }
        return [list, State(me).Long("OnlineStartTime")];
    }

    public JsonArray OnlineReward(Player me, int id)
    {
        var gift = Tables.Find("OnlineReward", id) ?? throw new Refusal("奖励不存在！");
        var taken = me.Private.Array("OnlineGifts");
        var start = State(me).Long("OnlineStartTime");
        if (start == 0 || Now < start + gift.Int("Time") || IsTaken(taken, id))
            throw new Refusal("现在不能领取！");
        taken.Add(id);
        var (item, amount) = Gift(gift);
        var receipt = new Receipt(me).Give(item, amount);
        return [start, receipt.Lines, receipt.Amounts()];
    }

    /// <summary>The client fills the bar; a box can't come sooner than its time and the most that fights add allow.</summary>
    public void SaveOnlineProgress(Player me, int boxes, double time, double kills)
    {
        var state = State(me);
        me.Private["Seen"] = Now;
        var shortest = Math.Max(1, Misc.Int("Campaign.BoxProgress") - Misc.Int("Campaign.EnemyProgressLimit"));
        var since = me.Private.Long("BoxesSince", state.Long("HookTime", Now));
        me.Private["BoxesSince"] = since;
        state["BoxCount"] = (int)Math.Clamp(boxes, 0, 1 + (Now - since) / shortest);
        state["CumulativeOnlineTimeProgress"] = (int)Math.Clamp(time, 0, Misc.Int("Campaign.BoxProgress"));
        state["KillEnemyProgress"] = (int)Math.Clamp(kills, 0, Misc.Int("Campaign.BoxProgress"));
    }

    public JsonArray UseOnlineProgressBox(Player me)
    {
        var state = State(me);
        var boxes = state.Int("BoxCount");
        if (boxes < 1)
            throw new Refusal("没有可以打开的宝箱！");
        state["BoxCount"] = 0;
        me.Private["BoxesSince"] = Now;
        Receipt receipt = new(me);
        GiveDrops(receipt, state.Int("NowHook"), boxes * DropsPerBox, isBoss: false);
        return [receipt.Lines, receipt.Amounts(), null, new JsonArray(), new JsonArray()];
    }

    /// <summary>
    /// Things that fell on the way. They must be able to fall here, and not more often than the clock allows. A large drop lies in
    /// several boxes, which are claimed one by one and count together.
    /// </summary>
    public JsonArray GetDropReward(Player me, long time, Pair[] items)
    {
        Check.Range(items.Length, 1, 1);
        var (item, amount) = items[0];
        if (Now - me.Private.Object(RoadDrop).Long("Time") >= Misc.Int("Campaign.RandomDropTime") / 4)
            me.Private[RoadDrop] = new JsonObject { ["Time"] = Now, ["Item"] = item };
        var drop = me.Private.Object(RoadDrop);
        Check.That(drop.Int("Item") == item, "现在不能领取！");
        Check.That(MayHaveFallen(me, item, drop.Long("Amount") + amount), "这里没有这样的掉落！");
        drop.Increase("Amount", amount);
        var receipt = new Receipt(me).Give(item, amount);
        return [receipt.Lines, receipt.Amounts()];
    }

    /// <summary>A box stays where it lies while the team moves on, so the levels behind him count too.</summary>
    private bool MayHaveFallen(Player me, int item, long amount) =>
        Tables["Campaign"].Select(level => level.Id).Where(map => map <= State(me).Int("NowHook")).Reverse().SelectMany(Drops).Any(drop =>
            drop.Int("ID") == item && !drop.Bool("IsBossDrop") && amount <= drop.Int("Max") * Misc.Number("Campaign.RandomDropMult"));

    private static bool IsTaken(JsonArray taken, int id) => taken.Any(t => t.AsLong() == id);

    private static Pair Gift(Row gift) => gift.Pairs("Reward")[0];
}
