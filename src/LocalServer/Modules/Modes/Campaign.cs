namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The idle level, its boss, and what it pays while nobody looks.</summary>
internal sealed partial class Campaign : Module
{
    private const int MaxIdleHours = 24;

    /// <summary>When the wait for an unbeaten boss began: on entering his level, and after each defeat.</summary>
    private const string BossWait = "BossWait";

    private sealed record BossFight(int Map);

    /// <summary>He has won the levels whose enemies are below his own.</summary>
    public override void Furnish(Player me)
    {
        var won = Tables["Campaign"].Take(me.Level - 1).ToList();
        if (won.Count == 0) return;
        var state = State(me);
        foreach (var level in won)
            state.Object("Info")[level.Text("ID")] = new JsonObject { ["ClearRank"] = 3 };
        state["ClearLevel"] = won[^1].Id;
        state["NowHook"] = won[^1].Id;
        state["HookTime"] = Now;
        state["TotalRank"] = 3 * won.Count;
    }

    /// <summary>Those who have beaten nobody yet are on no board.</summary>
    public override void AddToCard(Player me, Card card) => card.Scores["Campaign"] = State(me).Int("ClearLevel");

    public JsonArray GetLeaderBoard(Player me) => [null, World.Board(card => card.Score("Campaign"), "Campaign.ClearLevel")];

    public void SetTeam(Player me, JsonArray team)
    {
        me.Fighters(team);
        State(me)["Team"] = me.OwnTeam(team);
    }

    /// <summary>Makes a level the idle level.</summary>
    public JsonArray Start(Player me, int map, string task = "")
    {
        CheckOpen(me, map);
        Check.That(IsBeaten(me, map) || !World.Get<MainTask>().WaitsForLevel(me), "去完成主线任务再来挑战下一关吧");
        // The level before has paid until now.
        me.Settled("Exp", "Gold", "Stamina");
        var state = State(me);
        state["NowHook"] = map;
        state["HookTime"] = Now;
        me.Private[BossWait] = Now;
        if (state.Long("OnlineStartTime") == 0)
            state["OnlineStartTime"] = Now;
        return [Now, state.Long("OnlineStartTime")];
    }

    /// <summary>Pays for the time since the last payment. Gold, experience and stamina have grown by themselves.</summary>
    public JsonArray HookReward(Player me, int map)
    {
        var state = State(me);
        Check.That(map == state.Int("NowHook") && state.Long("HookTime") != 0, "当前没有挂机奖励！");
        var seconds = Now - state.Long("HookTime");
        state["HookTime"] = Now;
        Receipt receipt = new(me);
        GiveDrops(receipt, map, Hours(seconds), isBoss: false);
        foreach (var type in (ItemType[])[ItemType.Gold, ItemType.PlayerExp, ItemType.Stamina])
            receipt.Note(Tables.Item(type));
        return [receipt.Lines, receipt.Amounts(), null, false, new JsonArray(), new JsonArray(), seconds];
    }

    /// <summary>Uses scrolls that each stand for some idle time.</summary>
    public JsonArray SpeedUp(Player me, int map, int amount)
    {
        if (amount < 1 || map != State(me).Int("NowHook") || me.IdleLevel is not { } level)
            throw Refusal.BadRequest;
        me.CountToday("CampaignSpeedUp_Used", me.VipRow.Int("CampaignSpeedUpTimes"), amount);
        var scroll = Tables.Item(ItemType.SweepTicket);
        var left = me.ChangeStack(scroll, -amount);
        var seconds = scroll.Long("ItemParam") * amount;
        me.Change("Exp", level.Long("PlayerExpPerMinute") * seconds / Calendar.Minute);
        me.Change("Gold", level.Long("GoldPerMinute") * seconds / Calendar.Minute);
        me.Change("Stamina", level.Long("StaminaPerMinute") * seconds / Calendar.Minute);
        Receipt receipt = new(me);
        GiveDrops(receipt, map, Hours(seconds), isBoss: false);
        return [left, .. me.Settled("Exp", "Gold", "Stamina"), receipt.Lines, receipt.Amounts(), null, new JsonArray(), new JsonArray()];
    }

    public JsonArray ResetAdventureValue(Player me)
    {
        var (value, start) = me.Energy();
        return [value, start];
    }

    /// <summary>A boss fight costs energy when it begins; only one that began can be won.</summary>
    /// <param name="isAutomatic">One of a run, which waits for no boss.</param>
    public JsonArray FightBoss(Player me, int map, bool isAutomatic = false)
    {
        Check.That(map == State(me).Int("NowHook"), "请先进入该关卡！");
        if (isAutomatic) Check.That(me.VipRow.Int("AutoFightLevel") > 0, "提升VIP等级可以开启连续挑战");
        else Check.That(IsBeaten(me, map) || HasWaited(me, map), "等待挑战CD结束再来挑战吧！");
        var (value, start) = me.Energy(-Misc.Int("AdventureValue.FightBossCost"));
        me.BeginFight(new BossFight(map));
        return [value, start];
    }

    public JsonArray GameWin(Player me, int map, int rank, bool isAutomatic = false)
    {
        Check.That(me.EndFight<BossFight>().Map == map, "战斗尚未开始！");
        var level = Tables.Get("Campaign", map);
        Strength.CheckWin(me, level.Int("BattlePoint"));
        var state = State(me);
        var record = state.Object("Info").Object(map.ToString());
        var isFirst = record.Int("ClearRank") == 0;
        var gain = Math.Max(0, Check.Range(rank, 1, 3) - record.Int("ClearRank"));
        record.Increase("ClearRank", gain);
        state.Increase("TotalRank", gain);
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
        return [receipt.Lines, receipt.Amounts(), null, .. me.Settled("Exp", "Gold"), energy, restore, new JsonArray(), new JsonArray()];
    }

    public void GameFail(Player me, int map)
    {
        if (me.RunningFight<BossFight>() is null) return;
        Check.That(me.EndFight<BossFight>().Map == map, "战斗尚未开始！");
        me.Private[BossWait] = Now;
    }

    private static JsonObject State(Player me) => me.State.Object("Campaign");
    private static bool IsBeaten(Player me, int map) => map <= State(me).Int("ClearLevel");

    /// <summary>The client counts the wait in game time, which may run at the speed of a hurried fight, and by a clock that may be a second ahead.</summary>
    private bool HasWaited(Player me, int map) =>
        Now + 1 - me.Private.Long(BossWait) >= Tables.Get("Campaign", map).Int("CDTime") / Misc.Number("Game.BoostTimeScale");

    /// <summary>A part of an hour counts as one with that chance.</summary>
    private int Hours(long seconds) => (int)Math.Min(MaxIdleHours, (seconds + Dice.Next(Calendar.Hour)) / Calendar.Hour);

    /// <summary>Levels open one after the other; their numbers rise by one along the line.</summary>
    private void CheckOpen(Player me, int map)
    {
        Check.That(Tables.Find("Campaign", map) is not null, "关卡不存在！");
        Check.That(map <= State(me).Int("ClearLevel") + 1 || map == Tables["Campaign"].Min(level => level.Id), "关卡尚未解锁！");
    }

    private IEnumerable<JsonObject> Drops(int map) =>
        Tables.Get("Campaign", map).Text("DropItems") is { Length: > 0 } text ? JsonNode.Parse(text)!.AsArray().OfType<JsonObject>() : [];

    /// <summary>Rolls every row of a level's drop table the given number of times.</summary>
    private void GiveDrops(Receipt receipt, int map, int times, bool isBoss)
    {
        foreach (var drop in Drops(map).Where(d => d.Bool("IsBossDrop") == isBoss))
        {
            var amount = 0;
            for (int i = 0; i < times; i++)
                if (Dice.Next(1, 101) <= drop.Int("Probability"))
                    amount += Dice.Next(drop.Int("Min"), drop.Int("Max") + 1);
            receipt.Give(drop.Int("ID"), amount);
        }
    }
}
