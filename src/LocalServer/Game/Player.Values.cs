namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>
/// The values that grow by themselves. The client computes them by the same formula and in the same single precision, so both always agree.
/// </summary>
internal sealed partial class Player
{
    private const int Minute = Calendar.Minute;
    private const long MaxGold = 100_000_000;

    public long Gold => Balance("Gold");
    public long Exp => Balance("Exp");

    /// <summary>
    /// Gold, Exp or Stamina now: the stored value and the idle level's income of every full minute since. One that was
    /// full has no end, and grows again when something has been taken from it.
    /// </summary>
    public long Balance(string name, int secondsAhead = 0)
    {
        var stored = State.Object("Restore").Object(name);
        long value = stored.Long("Value"), end = stored.Long("End"), now = World.Now + secondsAhead;
        // Residents don't grow: the player climbs past them.
        if (end == 0 || name == "Exp" && IsResident) return value;
        var minutes = Math.Max(0, now - stored.Long("Start")) / Minute;
        return now >= end ? Limit(name) : Math.Min(Limit(name), value + minutes * Income(name));
    }

    /// <summary>Adds to a growing value, or takes from it; refused when there isn't enough.</summary>
    public void Change(string name, long amount)
    {
        if (name == "Exp" && IsResident) return;
        long sum = Balance(name) + amount, limit = Limit(name);
        Check.That(sum >= 0, name == "Stamina" ? "活力不足！" : "金币不足！");
        var stored = State.Object("Restore").Object(name);
        var start = stored.Long("Start");
        stored["Value"] = sum = name == "Exp" ? Math.Min(sum, limit) : sum;
        // The minute that is running keeps counting.
        stored["Start"] = sum >= limit ? 0 : start == 0 ? World.Now : World.Now - Math.Max(0, World.Now - start) % Minute;
        stored["End"] = sum >= limit ? 0 : stored.Long("Start") + (limit - sum) * Minute;
    }

    /// <summary>Value and start of a growing value, brought up to now, as replies carry them.</summary>
    public (long Value, long Start) Settle(string name)
    {
        Change(name, 0);
        var stored = State.Object("Restore").Object(name);
        return (stored.Long("Value"), stored.Long("Start"));
    }

    /// <summary>The same for spreading into a reply: <c>[level, .. me.Settled("Gold", "Stamina")]</c>.</summary>
    public JsonNode[] Settled(params string[] names) => [.. names.Select(Settle).SelectMany(growing => new JsonNode[] { growing.Value, growing.Start })];

    /// <summary>The exploration energy, which boss fights spend: one unit comes back every few minutes.</summary>
    public (int Value, long Start) Energy(int change = 0)
    {
        // A new VIP level counts from the next login on, as the client has it.
        var vip = RowOf(Private.Int("EnergyVip"));
        var max = vip.Int("MaxAdventureValue");
        var period = Math.Max(1, (int)(vip.Float("AdvRestoreRate", 1) * Tables.Misc.Int("AdventureValue.RestoreTime")));
        var holder = State.Object("AutoRestore");
        if (holder["AdventureValue"] is not JsonObject stored)
            holder["AdventureValue"] = stored = new JsonObject { ["Value"] = max, ["RestoreStart"] = World.Now };
        int value = stored.Int("Value");
        var start = stored.Long("RestoreStart", World.Now);
        if (value < max)
        {
            var units = (World.Now - start) / period;
            value = (int)Math.Min(max, value + units);
            start += units * period;
        }
        if (value >= max)
            start = World.Now;
        Check.That(value + change >= 0, "探索次数不足！");
        value += change;
        stored["Value"] = value;
        stored["RestoreStart"] = start;
        return (value, start);
    }

    public int MaxSkillPoints => VipRow.Int("SkillPointMax");

    /// <summary>What heroes' skills are raised with. The client keeps the same pair, and both count from it with the VIP level of the moment.</summary>
    public (int Value, long Start) SkillPoints(int change = 0)
    {
        var max = MaxSkillPoints;
        var period = Math.Max(1, (int)(VipRow.Float("SpRestoreRate", 1) * Tables.Misc.Int("Hero.SpRestoreTime")));
        if (State["SkillPoint"] is not JsonObject stored)
            State["SkillPoint"] = stored = new JsonObject { ["Value"] = max };
        var value = stored.Int("Value");
        var start = stored.Long("RestoreStart");
        if (start != 0 && value < max)
        {
            var won = (World.Now - start) / period;
            value = (int)Math.Min(max, value + won);
            start += won * period;
        }
        value += change;
        Check.That(value >= 0, "技能点不足！");
        stored["Value"] = value = Math.Min(max, value);
        stored["RestoreStart"] = start = value == max ? 0 : start == 0 ? World.Now : start;
        return (value, start);
    }

    /// <summary>The level that the experience has reached. Each row of the table holds the total at which its level ends.</summary>
    public int Level => LevelOf(Exp);

    /// <summary>The same for a client whose clock runs up to a second ahead.</summary>
    public int LevelSoon => LevelOf(Balance("Exp", secondsAhead: 1));

    private int LevelOf(long exp)
    {
        var levels = Tables["Player"];
        return Math.Min(levels.Length, 1 + levels.Count(l => exp >= l.Long("Exp")));
    }

    public Row VipRow => RowOf(VipLevel);

    private Row RowOf(int vip) => Tables.Find("VIP", "VipLevel", vip) ?? Tables["VIP"][^1];

    /// <summary>The level on which the team fights while nobody looks; its rates are the player's income.</summary>
    public Row? IdleLevel
    {
        get
        {
            var chosen = State.Object("Campaign").Int("NowHook");
            return Tables.Find("Campaign", chosen != 0 ? chosen : Tables.Misc.Int("Campaign.DefalutHookLevel"));
        }
    }

    private long Income(string name) => IdleLevel?.Int(name switch
    {
        "Gold" => "GoldPerMinute",
        "Exp" => "PlayerExpPerMinute",
        _ => "StaminaPerMinute",
    }) ?? 0;

    private long Limit(string name)
    {
        var levels = Tables["Player"];
        return name switch
        {
            "Gold" => MaxGold,
            "Exp" => levels[^1].Long("Exp"),
            _ => (long)((Tables.Find("Player", "Level", Level)?.Int("MaxStamina") ?? 0) * VipRow.Float("MaxStamina", 1)),
        };
    }
}
