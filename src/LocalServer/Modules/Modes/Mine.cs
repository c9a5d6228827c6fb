/*
 * Keeps the spots and settles what they yield. A spot is stored in the World under its number on
 * MineMap, and a player who holds it has that number in his MineStanding; both sides change
 * together when he takes or gives up a spot. Goods aren't added up as time passes: Minutes, Pile,
 * Loss and Left work them out from the spot's times and robberies when asked. Spots are read
 * through SpotOf, which renews a resident's spot whose term is over. A player's expired spot stays
 * his until he collects, abandons it or loses it.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Spots that pile up goods by the minute. A player holds one at most; residents hold about half of them, and renew theirs.</summary>
internal sealed partial class Mine : Module
{
    private const int LogsKept = 30;
    private const string ChangedHands = "资源位已易主！";

    /// <summary>
    /// Win receives these numbers as its argument and the logs store them, so they must not shift.
    /// Win's range check also needs Occupy and Attack side by side.
    /// </summary>
    private enum Operation { Get = 1, Occupy, Attack, Defend }

    private sealed class MineSpot
    {
        public string? Owner { get; set; }
        public long StartTime { get; set; }
        public long EndTime { get; set; }
        /// <summary>
        /// 0 until the first collection; Minutes then counts from StartTime.
        /// </summary>
        public long LastRewardTime { get; set; }
        public long ProtectTime { get; set; }
        public int ProtectCount { get; set; }
        /// <summary>
        /// Robberies since the last collection or renewal. Loss uses it as the power of the share
        /// that robbers leave.
        /// </summary>
        public int RobCount { get; set; }

        /// <summary>Who began a fight for it last, and when.</summary>
        public string? LockedBy { get; set; }
        public long LockTime { get; set; }
    }

    private sealed class MineStanding
    {
        /// <summary>0 for none.</summary>
        public int Spot { get; set; }

        /// <summary>The strength of his defence, as his client has worked it out.</summary>
        public int Power { get; set; }
        public List<JsonObject> Logs { get; set; } = [];
    }

    private Row KindOf(int id) => Tables.Get("Mine", Tables.Get("MineMap", id).Int("MineID"));
    private bool IsSafe(int id, MineSpot spot) => Now < Math.Max(spot.ProtectTime, spot.StartTime + KindOf(id).Int("SafeTime"));
    /// <summary>
    /// His own lock doesn't stop him, and one older than the time limit counts for nothing, even if
    /// it was never taken off.
    /// </summary>
    private bool IsLockedFor(Player me, MineSpot spot) => spot.LockedBy is { } other && other != me.Id && Now - spot.LockTime <= Misc.Int("Game.TimeLimit");

    private bool IsInBand(int level, int id) => Tables.Get("MineMap", id).Int("Page0") is var band
        && level >= Misc.Int($"Mine.RequireLevelMin_{band}") && level <= Misc.Int($"Mine.RequireLevelMax_{band}");

    private MineSpot SpotOf(int id)
    {
        var length = KindOf(id).Int("OwnTime");
        var spot = World.Change<MineSpot>(id.ToString());
        if (spot.Owner is null || spot.EndTime >= Now || !World.Card(spot.Owner)!.IsResident) return spot;
        // Only whole terms are added. With a length of 100, a start at 1000 and Now at 1250, the
        // new term runs from 1200 to 1300. The division must come first, as it drops the
        // remainder.
        spot.StartTime += (Now - spot.StartTime) / length * length;
        spot.EndTime = spot.StartTime + length;
        spot.RobCount = 0;
        return spot;
    }

    private MineSpot OwnSpot(Player me, int id)
    {
        // Without id > 0, a player who holds nothing would pass with id 0.
        Check.That(id > 0 && me.Part<MineStanding>().Spot == id, "未占领任何资源位");
        return SpotOf(id);
    }

    private JsonObject Describe(Player me, int id)
    {
        if (id == 0) return [];
        var spot = SpotOf(id);
        JsonObject json = new()
        {
            ["ID"] = id, ["MineID"] = KindOf(id).Int("MineID"), ["StartTime"] = spot.StartTime, ["EndTime"] = spot.EndTime,
            ["LastRewardTime"] = spot.LastRewardTime, ["ProtectTime"] = spot.ProtectTime, ["ProtectCount"] = spot.ProtectCount,
            ["RobCount"] = spot.RobCount, ["LockTime"] = IsLockedFor(me, spot) ? spot.LockTime : 0,
        };
        if (spot.Owner is { } owner) json["Player"] = World.Look(owner)!.StrengthenedCard();
        return json;
    }

    [Needs("Mine")]
    public JsonArray InitInfo(Player me, int[] ids)
    {
        Check.Range(Check.Distinct(ids).Length, 0, 40);
        // Who looks at the valley isn't fighting.
        Concede(me);
        JsonObject spots = [];
        foreach (var id in ids) spots[id.ToString()] = Describe(me, id);
        return [spots, Describe(me, me.Part<MineStanding>().Spot), me.Part<MineStanding>().Power];
    }

    [Needs("Mine")]
    public JsonArray GetDetailInfo(Player me, int id)
    {
        var spot = SpotOf(id);
        var owner = World.Look(spot.Owner ?? throw new Refusal(ChangedHands))!.AsOpponent("Mine");
        JsonObject detail = new()
        {
            ["StartTime"] = spot.StartTime, ["EndTime"] = spot.EndTime, ["LastRewardTime"] = spot.LastRewardTime, ["ProtectTime"] = spot.ProtectTime,
            ["RobCount"] = spot.RobCount,
        };
        // A JsonNode can have only one parent, so the parts are cloned before they go into the
        // reply.
        foreach (var key in (string[])["Team", "Buff", "ComboSkill"]) detail[key] = owner[key]!.DeepClone();
        return [detail];
    }

    public JsonArray GetMyMine(Player me) => [Describe(me, me.Part<MineStanding>().Spot)];
    public JsonArray GetTeam(Player me) => [me.TeamOf("Mine")];
    public JsonArray GetLog(Player me) => [me.Part<MineStanding>().Logs.ToJson(log => log.Copy())];

    [Needs("Mine")]
    public void SetTeam(Player me, JsonArray ids, int power = 0) => me.SetLedTeam("Mine", ids);

    /// <summary>Comes for attackers as well, whose power is of no use here.</summary>
    public void SyncInfo(Player me, JsonArray ids, int power)
    {
        // Sorted and without nulls, so two teams match whatever the order of their members.
        static IEnumerable<long> Members(JsonArray team) => team.Select(id => id.AsLong()).OfType<long>().Order();
        if (Members(ids).SequenceEqual(Members(me.TeamOf("Mine")))) me.Part<MineStanding>().Power = me.BelievedPower(power);
    }

    private float Share(int id) => float.Parse(KindOf(id).Text("Attack"), System.Globalization.CultureInfo.InvariantCulture);
    /// <summary>
    /// Full minutes from the later of start and last collection, and none after EndTime. Two and a
    /// half minutes count as 2.
    /// </summary>
    private int Minutes(MineSpot spot) => (int)((Math.Min(Now, spot.EndTime) - Math.Max(spot.LastRewardTime, spot.StartTime)) / Calendar.Minute);

    private IEnumerable<Pair> Pile(int id, MineSpot spot) =>
        KindOf(id).Pairs("Item").Select(output => output with { Amount = output.Amount * Minutes(spot) }).Where(pile => pile.Amount > 0);

    /// <summary>What robbers have taken, in the single precision in which the client shows it.</summary>
    private int Loss(int id, MineSpot spot, Pair pile) => (int)(pile.Amount - pile.Amount * MathF.Pow(1 - Share(id), spot.RobCount));

    /// <summary>
    /// With a pile of 100 and a share of 0.25, two robberies leave 100 * 0.75 * 0.75 = 56.25. The
    /// loss of 43.75 is cut to 43, so 57 remain.
    /// </summary>
    private List<Pair> Left(int id, MineSpot spot) =>
        [.. Pile(id, spot).Select(pile => pile with { Amount = pile.Amount - Loss(id, spot, pile) }).Where(left => left.Amount > 0)];

    public JsonArray GetOccupyReward(Player me)
    {
        var id = me.Part<MineStanding>().Spot;
        var spot = OwnSpot(me, id);
        var receipt = new Receipt(me).Give(Left(id, spot));
        // Has to be worked out before LastRewardTime and RobCount change below, as it depends on
        // both.
        var lost = Pile(id, spot).Select(pile => pile with { Amount = Loss(id, spot, pile) }).Where(loss => loss.Amount > 0).ToJson(loss => loss.ToJson());
        // Moves on by the minutes paid and not to Now, so a part of a minute counts towards the
        // next collection.
        spot.LastRewardTime = Math.Max(spot.LastRewardTime, spot.StartTime) + Minutes(spot) * Calendar.Minute;
        spot.RobCount = 0;
        if (spot.EndTime < Now) Release(me, id);
        return [receipt.Amounts(), spot.LastRewardTime, 0, receipt.Lines, lost];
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
        // The new spot has neither owner nor lock, so a fight that somebody still has running for
        // it fails in End.
        World.Put(id.ToString(), new MineSpot());
    }

    public JsonArray UseProtect(Player me, int id, int count)
    {
        var (spot, sign) = (OwnSpot(me, id), Tables.Item(ItemType.ProtectSign));
        Check.That(Now <= spot.EndTime, "资源位已过期");
        // ProtectCount adds up for as long as one holder has the spot; only a new MineSpot sets it
        // back to 0.
        Check.That(count > 0 && count <= Misc.Int("Mine.MaxUseProtectCount") - spot.ProtectCount, "使用次数达到上限");
        new Receipt(me).Take(sign.Id, count);
        // New protection follows on what is still running. Two signs of 60 minutes, used 30
        // minutes before the safe time ends, reach 150 minutes from now, or EndTime if that is
        // sooner.
        var from = Math.Max(Now, Math.Max(spot.ProtectTime, spot.StartTime + KindOf(id).Int("SafeTime")));
        spot.ProtectTime = Math.Min(spot.EndTime, from + count * sign.Int("ItemParam") * Calendar.Minute);
        spot.ProtectCount += count;
        return [me.Amount(ItemType.ProtectSign), spot.ProtectCount, spot.ProtectTime];
    }

    private void AddLog(Player player, Operation type, int id, Player? other, bool isWon, List<Pair> goods)
    {
        if (player.IsResident) return;
        JsonObject log = new()
        {
            ["Type"] = (int)type, ["Win"] = isWon, ["Time"] = Now, ["Level"] = KindOf(id).Int("MineID"),
            ["Nickname"] = other is null ? "" : World.Card(other.Id)!.Name, ["Count"] = goods.ToJson(pair => pair.ToJson()),
        };
        // Newest first; what goes beyond LogsKept falls off the end.
        player.Part<MineStanding>().Logs = [log, .. player.Part<MineStanding>().Logs.Take(LogsKept - 1)];
    }

    /// <summary>Half of each area, its best spots among them, past their safe time; a resident may hold several.</summary>
    public override void Populate()
    {
        foreach (var band in Tables["MineMap"].Where(place => place.Id % 8 is 0 or 1 or 3 or 5).GroupBy(place => place.Int("Page0")))
        {
            var miners = World.ResidentCards.Where(card => IsInBand(card.Level, band.First().Id)).OrderByDescending(card => card.Level).Take(20).ToList();
            if (miners.Count == 0) continue;
            foreach (var (index, place) in band.Index())
            {
                // Counts from the end of the list, so the lowest level comes first. With 20
                // miners, index 0 takes the last, index 19 the first, and index 20 the last again.
                var (kind, owner) = (KindOf(place.Id), miners[^(index % miners.Count + 1)]);
                // The start lies back by no more than half the term, so there is a pile to rob and
                // time left to run.
                var start = Now - Dice.Next(kind.Int("SafeTime"), kind.Int("OwnTime") / 2);
                World.Put(place.Id.ToString(), new MineSpot { Owner = owner.Id, StartTime = start, EndTime = start + kind.Int("OwnTime") });
            }
        }
    }
}
