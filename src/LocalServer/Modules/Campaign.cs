/*
 * Keeps the idle level, its payment clock and the ranks won under "Campaign" in the player's
 * state. Start sets NowHook and HookTime; HookReward pays for the time since and restarts the
 * clock, while SpeedUp trades scrolls for the same kind of drops and leaves the clock alone.
 * FightBoss puts a mark in me.Private that GameWin demands and removes. A win raises ClearLevel,
 * from which CheckOpen decides how far the player may go.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The idle level, its boss, and what it pays while nobody looks.</summary>
internal sealed partial class Campaign : Module
{
    private const int MaxIdleHours = 24;

    public void SetTeam(Player me, JsonArray team) => State(me)["Team"] = me.OwnTeam(team);

    /// <summary>Makes a level the idle level.</summary>
    public JsonArray Start(Player me, int map, string task = "")
    {
        CheckOpen(me, map);
        var state = State(me);
        state["NowHook"] = map;
        // The clock starts anew here, so HookReward counts from this moment; OnlineStartTime below
        // is set once and kept by later starts.
        state["HookTime"] = World.Now;
        if (state.Long("OnlineStartTime") == 0)
            state["OnlineStartTime"] = World.Now;
        return [World.Now, state.Long("OnlineStartTime")];
    }

    /// <summary>Pays for the time since the last payment. Gold, experience and stamina have grown by themselves.</summary>
    public JsonArray HookReward(Player me, int map)
    {
        var state = State(me);
        if (map != state.Int("NowHook") || state.Long("HookTime") == 0)
            throw new Refusal("当前没有挂机奖励！");
        var seconds = World.Now - state.Long("HookTime");
        // The clock moves to now although drops are paid in whole hours: 5400 seconds give one
        // round of rolls, and the other 1800 aren't carried over.
        state["HookTime"] = World.Now;
        Receipt receipt = new(me);
        GiveDrops(receipt, map, Hours(seconds), isBoss: false);
        // These are put on the receipt so that the reply shows their amounts; this method adds
        // nothing to them.
        foreach (var type in (ItemType[])[ItemType.Gold, ItemType.PlayerExp, ItemType.Stamina])
            if (World.Tables.FirstItem(type) is { } item)
                receipt.Note(item);
        return [receipt.Lines, receipt.Amounts(), null, false, new JsonArray(), new JsonArray(), seconds];
    }

    /// <summary>Uses scrolls that each stand for some idle time.</summary>
    public JsonArray SpeedUp(Player me, int map, int amount)
    {
        if (amount < 1 || map != State(me).Int("NowHook") || me.IdleLevel is not { } level)
            throw new Refusal("请求参数错误！");
        // Counted one by one, so the daily limit applies to each scroll and not to each request.
        for (var i = 0; i < amount; i++)
            me.CountToday("CampaignSpeedUp_Used", me.VipRow?.Int("CampaignSpeedUpTimes") ?? 0);
        var scroll = World.Tables.FirstItem(ItemType.SweepTicket) ?? throw new Refusal("物品不存在！");
        var left = me.ChangeStack(scroll, -amount);
        var seconds = scroll.Long("ItemParam") * amount;
        // Multiplying before dividing keeps part minutes: 7 a minute for 90 seconds gives 630 / 60
        // = 10, where whole minutes would give 7.
        me.Change("Exp", level.Long("PlayerExpPerMinute") * seconds / 60);
        me.Change("Gold", level.Long("GoldPerMinute") * seconds / 60);
        me.Change("Stamina", level.Long("StaminaPerMinute") * seconds / 60);
        Receipt receipt = new(me);
        GiveDrops(receipt, map, Hours(seconds), isBoss: false);
        return [left, .. Grown(me, "Exp", "Gold", "Stamina"), receipt.Lines, receipt.Amounts(), null, new JsonArray(), new JsonArray()];
    }

    public JsonArray ResetAdventureValue(Player me)
    {
        var (value, start) = me.Energy();
        return [value, start];
    }

    /// <summary>A boss fight costs energy when it begins; only one that began can be won.</summary>
    public JsonArray FightBoss(Player me, int map, bool isAutomatic = false)
    {
        CheckOpen(me, map);
        var (value, start) = me.Energy(-World.Tables.Misc("AdventureValue.FightBossCost", 1));
        // There is room for one fight: beginning another replaces the mark, and the earlier one
        // can no longer be won.
        me.Private["Boss"] = map;
        return [value, start];
    }

    public JsonArray GameWin(Player me, int map, int rank, bool isAutomatic = false)
    {
        if (me.Private.Int("Boss") != map || World.Tables.Find("Campaign", map) is not { } level)
            throw new Refusal("战斗尚未开始！");
        // Removing the mark makes each begun fight pay once.
        me.Private.Remove("Boss");
        var state = State(me);
        var record = state.Object("Info").Object(map.ToString());
        // Must be read before the rank is increased below, since a rank of 0 is what tells a first
        // win.
        var isFirst = record.Int("ClearRank") == 0;
        // Only an improvement counts: rank 3 after 2 gains 1, rank 1 after 2 gains 0. TotalRank
        // thus stays the sum of the best ranks.
        var gain = Math.Max(0, Math.Clamp(rank, 1, 3) - record.Int("ClearRank"));
        record.Increase("ClearRank", gain);
        state.Increase("TotalRank", gain);
        // Winning an old level again must not lock later ones, hence the maximum.
        state["ClearLevel"] = Math.Max(state.Int("ClearLevel"), map);

        Receipt receipt = new(me);
        if (isFirst)
        {
            me.Change("Exp", level.Int("FirstPlayerExp"));
            me.Change("Gold", level.Int("FirstGold"));
            foreach (var drop in Drops(map))
                receipt.Give(drop.Int("ID"), drop.Int("FirstDrop"));
        }
        GiveDrops(receipt, map, 1, isBoss: true);
        var (energy, restore) = me.Energy();
        return [receipt.Lines, receipt.Amounts(), null, .. Grown(me, "Exp", "Gold"), energy, restore, new JsonArray(), new JsonArray()];
    }

    /// <summary>
    /// Clears the mark whatever map is named, and gives no energy back.
    /// </summary>
    public void GameFail(Player me, int map) => me.Private.Remove("Boss");

    private static JsonObject State(Player me) => me.State.Object("Campaign");

    /// <summary>
    /// Rounds down and stops at 24: 7199 seconds are 1 hour, 30 hours are 24.
    /// </summary>
    private static int Hours(long seconds) => (int)Math.Min(MaxIdleHours, seconds / 3600);

    private static IEnumerable<JsonNode?> Grown(Player me, params string[] names)
    {
        // Runs only while the reply is being built, so the pairs of value and start time include
        // changes made before that.
        foreach (var name in names)
        {
            var (value, start) = me.Settle(name);
            yield return value;
            yield return start;
        }
    }

    /// <summary>Levels open one after the other; their numbers rise by one along the line.</summary>
    private void CheckOpen(Player me, int map)
    {
        var levels = World.Tables["Campaign"];
        if (levels.Length == 0)
            return;
        if (World.Tables.Find("Campaign", map) is null)
            throw new Refusal("关卡不存在！");
        // With ClearLevel 12, levels up to 13 pass. The lowest id always passes, so a new player
        // with ClearLevel 0 can begin even if the ids start at 101.
        if (map > State(me).Int("ClearLevel") + 1 && map != levels.Min(l => l.Int("ID")))
            throw new Refusal("关卡尚未解锁！");
    }

    private IEnumerable<JsonObject> Drops(int map)
    {
        var text = World.Tables.Find("Campaign", map)?.Text("DropItems");
        return string.IsNullOrEmpty(text) ? [] : JsonNode.Parse(text)!.AsArray().OfType<JsonObject>();
    }

    /// <summary>Rolls every row of a level's drop table the given number of times.</summary>
    private void GiveDrops(Receipt receipt, int map, int times, bool isBoss)
    {
        foreach (var drop in Drops(map).Where(d => d.Bool("IsBossDrop") == isBoss))
        {
            var amount = 0;
            // Each round rolls by itself: Next gives 1 to 100, so a Probability of 30 hits on 30
            // of 100 values. The + 1 makes Max a possible amount.
            for (var i = 0; i < times; i++)
                if (World.Dice.Next(1, 101) <= drop.Int("Probability"))
                    amount += World.Dice.Next(drop.Int("Min"), drop.Int("Max") + 1);
            receipt.Give(drop.Int("ID"), amount);
        }
    }
}
