namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>What the player gets for being there: gifts by the clock, boxes, and drops to pick up.</summary>
internal sealed partial class Campaign
{
    private const int DropsPerBox = 3;

    /// <summary>Seconds online that haven't gone into an opened box yet. He begins with those of one box.</summary>
    private const string BoxSeconds = "BoxSeconds";

    /// <summary>
    /// The last drop by the road: when its first box was claimed, its item, how much of it he has taken, and the seconds that were left towards the next.
    /// </summary>
    private const string RoadDrop = "RoadDrop";

    /// <summary>Gifts for time online wait while the player is away.</summary>
    public override void OnLogin(Player me)
    {
        if (State(me).Long("OnlineStartTime") is > 0 and var start)
            State(me)["OnlineStartTime"] = start + Math.Max(0, Now - Math.Max(start, me.Private.Long("Seen")));
        me.Private["Seen"] = Now;
        me.Private[BoxSeconds] ??= ShortestBox;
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
        Check.That(start != 0 && Now >= start + gift.Int("Time") && !IsTaken(taken, id), "现在不能领取！");
        taken.Add(id);
        var (item, amount) = Gift(gift);
        var receipt = new Receipt(me).Give(item, amount);
        return [start, receipt.Lines, receipt.Amounts()];
    }

    /// <summary>What a box takes at least: the rest of its bar is filled by fights.</summary>
    private int ShortestBox => Misc.Int("Campaign.BoxProgress") - Misc.Int("Campaign.EnemyProgressLimit") - Misc.Int("Campaign.OneEnemyProgress");

    /// <summary>The client fills the bar, as fast as the time online allows.</summary>
    public void SaveOnlineProgress(Player me, int boxes, double time, double kills)
    {
        var state = State(me);
        var seconds = me.Private.Increase(BoxSeconds, Math.Max(0, Now - me.Private.Long("Seen", Now)));
        me.Private["Seen"] = Now;
        Check.That(boxes >= 0 && (long)boxes * ShortestBox <= seconds, "宝箱还没有装满！");
        state["BoxCount"] = boxes;
        state["CumulativeOnlineTimeProgress"] = (int)Math.Clamp(time, 0, Misc.Int("Campaign.BoxProgress"));
        state["KillEnemyProgress"] = (int)Math.Clamp(kills, 0, Misc.Int("Campaign.BoxProgress"));
    }

    public JsonArray UseOnlineProgressBox(Player me)
    {
        var state = State(me);
        var boxes = state.Int("BoxCount");
        Check.That(boxes > 0, "没有可以打开的宝箱！");
        state["BoxCount"] = 0;
        me.Private.Increase(BoxSeconds, -boxes * ShortestBox);
        Receipt receipt = new(me);
        GiveDrops(receipt, state.Int("NowHook"), boxes * DropsPerBox, isBoss: false);
        return [receipt.Lines, receipt.Amounts(), null, new JsonArray(), new JsonArray()];
    }

    /// <summary>
    /// Things that fell on the way. They must be able to fall here, and one falls in each period, sooner or later within it. A large drop lies
    /// in several boxes, which are claimed one by one and count together.
    /// </summary>
    public JsonArray GetDropReward(Player me, long time, Pair[] items)
    {
        Check.Range(items.Length, 1, 1);
        var (item, amount) = items[0];
        Check.That(MayHaveFallen(me, item, amount), "这里没有这样的掉落！");
        var drop = me.Private.Object(RoadDrop);
        if (drop.Int("Item") != item || !MayHaveFallen(me, item, drop.Long("Amount") + amount))
        {
            long period = Misc.Int("Campaign.RandomDropTime"), most = period * 7 / 4;
            var waited = Math.Min(most, drop.Long("Left", most) + Now - drop.Long("Time"));
            Check.That(waited >= period, "现在不能领取！");
            drop = new JsonObject { ["Time"] = Now, ["Item"] = item, ["Left"] = waited - period };
            me.Private[RoadDrop] = drop;
        }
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
