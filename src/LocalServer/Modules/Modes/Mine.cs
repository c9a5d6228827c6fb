namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Spots that pile up goods by the minute. A player holds one at most; residents hold about half of them, and renew theirs.</summary>
internal sealed class Mine : Module
{
    private const int LogsKept = 30;

    private enum Operation { Get = 1, Occupy, Attack, Defend }

    private sealed class MineSpot
    {
        public string? Owner { get; set; }
        public long StartTime { get; set; }
        public long EndTime { get; set; }
        public long LastRewardTime { get; set; }
        public long ProtectTime { get; set; }
        public int ProtectCount { get; set; }
        public int RobCount { get; set; }

        /// <summary>Who began a fight for it last, and when.</summary>
        public string? LockedBy { get; set; }
        public long LockTime { get; set; }
    }

    private sealed class MineStanding
    {
        /// <summary>0 for none.</summary>
        public int Spot { get; set; }
        public List<JsonObject> Logs { get; set; } = [];
    }

    private sealed record MineFight(int Spot, bool IsOccupying, string? Owner);

    private Row KindOf(int id) => Tables.Get("Mine", Tables.Get("MineMap", id).Int("MineID"));
    private bool IsSafe(int id, MineSpot spot) => Now < Math.Max(spot.ProtectTime, spot.StartTime + KindOf(id).Int("SafeTime"));
    private bool IsLockedFor(Player me, MineSpot spot) => spot.LockedBy is { } other && other != me.Id && Now - spot.LockTime <= Misc.Int("Game.TimeLimit");

    private bool IsInBand(int level, int id) => Tables.Get("MineMap", id).Int("Page0") is var band
        && level >= Misc.Int($"Mine.RequireLevelMin_{band}") && level <= Misc.Int($"Mine.RequireLevelMax_{band}");

    private MineSpot SpotOf(int id)
    {
        var length = KindOf(id).Int("OwnTime");
        var spot = World.Change<MineSpot>(id.ToString());
        if (spot.Owner is null || spot.EndTime >= Now || !World.Card(spot.Owner)!.IsResident) return spot;
        spot.StartTime += (Now - spot.StartTime) / length * length;
        (spot.EndTime, spot.RobCount) = (spot.StartTime + length, 0);
        return spot;
    }

    private MineSpot OwnSpot(Player me, int id)
    {
        Check.That(id > 0 && me.Part<MineStanding>().Spot == id, "未占领任何资源位");
        return SpotOf(id);
    }

    private JsonObject Describe(Player me, int id, bool withTeam = false)
    {
        if (id == 0) return [];
        var spot = SpotOf(id);
        JsonObject json = new()
        {
            ["ID"] = id, ["MineID"] = KindOf(id).Int("MineID"), ["StartTime"] = spot.StartTime, ["EndTime"] = spot.EndTime,
            ["LastRewardTime"] = spot.LastRewardTime, ["ProtectTime"] = spot.ProtectTime, ["ProtectCount"] = spot.ProtectCount,
            ["RobCount"] = spot.RobCount, ["LockTime"] = IsLockedFor(me, spot) ? spot.LockTime : 0,
        };
        if (spot.Owner is { } owner) json["Player"] = withTeam ? World.Look(owner)!.AsOpponent("Mine") : World.Card(owner)!.ToJson();
        return json;
    }

    [Needs("Mine")]
    public JsonArray InitInfo(Player me, int[] ids)
    {
        Check.Range(ids.Length, 0, 40);
        JsonObject spots = [];
        foreach (var id in ids) spots[id.ToString()] = Describe(me, id);
        return [spots, Describe(me, me.Part<MineStanding>().Spot)];
    }

    [Needs("Mine")]
    public JsonArray GetDetailInfo(Player me, int id) => [Describe(me, id, withTeam: true)];

    public JsonArray GetMyMine(Player me) => [Describe(me, me.Part<MineStanding>().Spot)];
    public JsonArray GetTeam(Player me) => [me.TeamOf("Mine")];
    public JsonArray GetLog(Player me) => [me.Part<MineStanding>().Logs.ToJson(log => log.Copy())];

    [Needs("Mine")]
    public void SetTeam(Player me, JsonArray ids, int power = 0) => me.SetLedTeam("Mine", ids);

    [Needs("Mine")]
    public JsonArray Start(Player me, int id, bool isOccupying)
    {
        var spot = SpotOf(id);
        Check.That(IsInBand(me.Level, id), "当前等级无法进入该区域");
        Check.That(spot.Owner != me.Id && (isOccupying || spot.Owner is not null), "资源位已易主！");
        Check.That(!IsLockedFor(me, spot), "资源位正在被攻打");
        Check.That(!IsSafe(id, spot), "资源位处于保护时间");
        Check.That(!isOccupying || me.Part<MineStanding>().Spot == 0, "请先丢弃现有的资源位！");
        (spot.LockedBy, spot.LockTime) = (me.Id, Now);
        me.BeginFight(new MineFight(id, isOccupying, spot.Owner));
        var counter = isOccupying ? "MineOccupyTimes" : "MineAttackTimes";
        return [me.CountToday(counter, me.VipRow.Int(counter))];
    }

    /// <summary>The fight is his and for this spot, and nobody has come between.</summary>
    private MineSpot End(Player me, int id, bool isOccupying)
    {
        var spot = SpotOf(id);
        Check.That(me.EndFight<MineFight>() == new MineFight(id, isOccupying, spot.Owner) && spot.LockedBy == me.Id, "资源位已易主！");
        spot.LockedBy = null;
        return spot;
    }

    public JsonArray Occupy(Player me, int id)
    {
        Check.That(End(me, id, isOccupying: true).Owner is null, "资源位已易主！");
        HandTo(me, id);
        AddLog(me, Operation.Get, id, null, isWon: true, []);
        return [Describe(me, id)];
    }

    public JsonArray Win(Player me, int id, int operation)
    {
        var isOccupying = operation == (int)Operation.Occupy;
        var spot = End(me, id, isOccupying);
        var owner = World.Find(spot.Owner ?? throw new Refusal("资源位已易主！"))!;
        if (!isOccupying) return [new Receipt(me).Give(Rob(me, owner, id)).Amounts()];
        var left = Left(id, spot);
        if (!owner.IsResident) owner.SendMail("矿场失守", $"侠士的资源位已被{World.Card(me.Id)!.Name}占领，尚未收取的产出随信奉还。", [.. left]);
        owner.Part<MineStanding>().Spot = 0;
        HandTo(me, id);
        AddLog(me, Operation.Occupy, id, owner, isWon: true, []);
        AddLog(owner, Operation.Defend, id, me, isWon: false, []);
        return [new JsonArray()];
    }

    private void HandTo(Player me, int id)
    {
        Check.That(me.Part<MineStanding>().Spot == 0, "请先丢弃现有的资源位！");
        me.Part<MineStanding>().Spot = id;
        World.Put(id.ToString(), new MineSpot { Owner = me.Id, StartTime = Now, EndTime = Now + KindOf(id).Int("OwnTime") });
    }

    private List<Pair> Rob(Player robber, Player owner, int id)
    {
        var spot = SpotOf(id);
        List<Pair> loot = [.. Left(id, spot).Select(goods => goods with { Amount = (int)(Share(id) * goods.Amount) }).Where(goods => goods.Amount > 0)];
        spot.RobCount++;
        AddLog(robber, Operation.Attack, id, owner, isWon: true, loot);
        AddLog(owner, Operation.Defend, id, robber, isWon: false, loot);
        return loot;
    }

    private float Share(int id) => float.Parse(KindOf(id).Text("Attack"), System.Globalization.CultureInfo.InvariantCulture);
    private int Minutes(MineSpot spot) => (int)((Math.Min(Now, spot.EndTime) - Math.Max(spot.LastRewardTime, spot.StartTime)) / Calendar.Minute);

    /// <summary>The pile without what robbers have taken, in the single precision in which the client shows it.</summary>
    private List<Pair> Left(int id, MineSpot spot) =>
    [
        .. from output in KindOf(id).Pairs("Item")
           let pile = output.Amount * Minutes(spot)
           where pile > 0
           select output with { Amount = pile - (int)(pile - pile * MathF.Pow(1 - Share(id), spot.RobCount)) },
    ];

    public JsonArray GetOccupyReward(Player me)
    {
        var id = me.Part<MineStanding>().Spot;
        var spot = OwnSpot(me, id);
        var receipt = new Receipt(me).Give(Left(id, spot));
        (spot.LastRewardTime, spot.RobCount) = (Math.Max(spot.LastRewardTime, spot.StartTime) + Minutes(spot) * Calendar.Minute, 0);
        if (spot.EndTime < Now) Release(me, id);
        return [receipt.Amounts(), spot.LastRewardTime, 0, receipt.Lines];
    }

    public JsonArray Abandon(Player me, int id)
    {
        var receipt = new Receipt(me).Give(Left(id, OwnSpot(me, id)));
        Release(me, id);
        return [receipt.Amounts()];
    }

    private void Release(Player me, int id)
    {
        me.Part<MineStanding>().Spot = 0;
        World.Put(id.ToString(), new MineSpot());
    }

    public JsonArray UseProtect(Player me, int id, int count)
    {
        var (spot, sign) = (OwnSpot(me, id), Tables.Item(ItemType.ProtectSign));
        Check.That(Now <= spot.EndTime, "资源位已过期");
        Check.That(count > 0 && count <= Misc.Int("Mine.MaxUseProtectCount") - spot.ProtectCount, "使用次数达到上限");
        new Receipt(me).Take(sign.Id, count);
        var from = Math.Max(Now, Math.Max(spot.ProtectTime, spot.StartTime + KindOf(id).Int("SafeTime")));
        spot.ProtectTime = Math.Min(spot.EndTime, from + count * sign.Int("ItemParam") * Calendar.Minute);
        return [me.Amount(ItemType.ProtectSign), spot.ProtectCount += count, spot.ProtectTime];
    }

    private void AddLog(Player player, Operation type, int id, Player? other, bool isWon, List<Pair> goods)
    {
        if (player.IsResident) return;
        JsonObject log = new()
        {
            ["Type"] = (int)type, ["Win"] = isWon, ["Time"] = Now, ["Level"] = KindOf(id).Int("MineID"),
            ["Nickname"] = other is null ? "" : World.Card(other.Id)!.Name, ["Count"] = goods.ToJson(pair => pair.ToJson()),
        };
        player.Part<MineStanding>().Logs = [log, .. player.Part<MineStanding>().Logs.Take(LogsKept - 1)];
    }

    /// <summary>Every other spot, past its safe time; a resident may hold several.</summary>
    public override void Populate()
    {
        foreach (var band in Tables["MineMap"].Where(place => place.Id % 2 == 1).GroupBy(place => place.Int("Page0")))
        {
            var miners = World.ResidentCards.Where(card => IsInBand(card.Level, band.First().Id)).OrderByDescending(card => card.Level).Take(20).ToList();
            if (miners.Count == 0) continue;
            foreach (var (index, place) in band.Index())
            {
                var (kind, owner) = (KindOf(place.Id), miners[^(index % miners.Count + 1)]);
                var start = Now - Dice.Next(kind.Int("SafeTime"), kind.Int("OwnTime") / 2);
                World.Put(place.Id.ToString(), new MineSpot { Owner = owner.Id, StartTime = start, EndTime = start + kind.Int("OwnTime") });
            }
        }
    }

    public override void Plan(Agenda agenda) => agenda.Habit(Calendar.Hour, BeRaided);

    /// <summary>A resident of the band goes for the player's pile, and gets his share if he is the stronger.</summary>
    private void BeRaided(Player me)
    {
        var id = me.Part<MineStanding>().Spot;
        if (id == 0 || IsSafe(id, SpotOf(id)) || World.ResidentCards.Where(card => IsInBand(card.Level, id)).ToList() is not [_, ..] near) return;
        var raider = Dice.Pick(near);
        if (raider.Power > World.Card(me.Id)!.Power) Rob(World.Look(raider.Id)!, me, id);
        else AddLog(me, Operation.Defend, id, World.Look(raider.Id), isWon: true, []);
    }
}
