/*
 * Lets players draw items and heroes at altars, free, singly, by ten or by a hundred. Each call
 * starts in Approach, which turns away a player for whom the altar is locked. FreeCall and Call_1
 * draw through DrawOne and share its counter in Visits; the larger calls use DrawTen, which places
 * its guarantee inside the batch and leaves that counter alone. Paid calls end in Settle, which
 * takes the price and adds score. Daily marks lie in me.Today, lasting ones in Visits.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// Summoning. Rows of "AltarItem" are drawn by their weight; among each ten calls, single or at once, is one whose "Sure" is 10 or more, and
/// among a hundred one with 100. The very first single call at an altar brings a hero, so that a newcomer soon has a team.
/// </summary>
internal sealed class Altar : Module
{
    /// <summary>
    /// The first two are altar ids. Ten and Hundred serve as the least "Sure" of a guaranteed draw,
    /// and Ten also as the size of a batch.
    /// </summary>
    private const int Ordinary = 1, Top = 3, Ten = 10, Hundred = 100;

    private sealed class Visits
    {
        public long LastFreeTime { get; set; }

        /// <summary>Single calls since the last guaranteed one.</summary>
        public int Calls { get; set; }
        public bool HasCalled { get; set; }
        public bool HasCalledTen { get; set; }
    }

    private sealed class Summoner
    {
        public Dictionary<int, Visits> Altars { get; set; } = [];
    }

    public JsonArray GetFreeState(Player me, int id)
    {
        var visits = VisitsOf(me, Tables.Get("Altar", id));
        // The last three are turned round: true means that the first call, the first ten-call, or
        // today's first ten-call is still to come.
        return [visits.LastFreeTime, me.Today.Int(FreeKey(id)), visits.Calls, !visits.HasCalled, !visits.HasCalledTen, !me.Today.Bool(TenKey(id))];
    }

    public JsonArray FreeCall(Player me, int id)
    {
        var altar = Approach(me, id);
        var visits = VisitsOf(me, altar);
        var (limit, coolDown) = (altar.Int("FreeLimit"), altar.Int("FreeCD"));
        // An altar with neither a limit nor a wait has no free calls, and the ordinary one loses
        // them once its hundred-call opens. A player who never called has time 0, so the wait is
        // over.
        Check.That((limit > 0 || coolDown > 0) && !HasHundred(me, id) && Now >= visits.LastFreeTime + coolDown, "现在不能免费召唤！");
        // With a wait but no limit, calls are still counted for the reply, without a bound.
        var today = me.CountToday(FreeKey(id), limit > 0 ? limit : int.MaxValue);
        visits.LastFreeTime = Now;
        var drawn = DrawOne(me, altar);
        return [Now, today, drawn.ToJson(), new Receipt(me).Give([drawn]).Amounts(), visits.Calls];
    }

    public JsonArray Call_1(Player me, int id)
    {
        var altar = Approach(me, id);
        var drawn = DrawOne(me, altar);
        var amounts = Settle(me, altar, altar.Int("Call_1_Cost"), [drawn]);
        return [me.Balance(altar.Int("CurrencyID")), drawn.ToJson(), amounts, VisitsOf(me, altar).Calls, me.Amount(ItemType.Score)];
    }

    public JsonArray Call_10(Player me, int id)
    {
        var altar = Approach(me, id);
        // Read before the mark is set below, or the day's first price would never apply. Later
        // calls pay tenths: 2800 with a discount of 9 costs 2520, and a missing discount means the
        // full price.
        var price = me.Today.Bool(TenKey(id)) ? altar.Int("Call_10_Cost") * altar.Int("Call_10_Discount", 10) / 10 : altar.Int("DailyFirstCall_10_Cost");
        me.Today[TenKey(id)] = VisitsOf(me, altar).HasCalledTen = true;
        var reply = CallMany(me, altar, price, DrawTen(altar, Ten));
        reply.Add(false);
        return reply;
    }

    public JsonArray Call_100(Player me, int id)
    {
        var altar = Approach(me, id);
        Check.That(HasHundred(me, id), "百连召唤尚未开启！");
        // One batch of ten, picked by chance, has its guaranteed draw raised to 100; the other
        // nine keep theirs at 10.
        var best = Dice.Next(Ten);
        return CallMany(me, altar, altar.Int("Call_100_Cost"), [.. Enumerable.Range(0, Ten).SelectMany(i => DrawTen(altar, i == best ? Hundred : Ten))]);
    }

    private JsonArray CallMany(Player me, Row altar, int price, List<Pair> drawn)
    {
        var amounts = Settle(me, altar, price, drawn);
        return [me.Balance(altar.Int("CurrencyID")), drawn.ToJson(line => line.ToJson()), amounts, me.Amount(ItemType.Score)];
    }

    private static JsonArray Settle(Player me, Row altar, int price, List<Pair> drawn) =>
        new Receipt(me).Take(altar.Int("CurrencyID"), price).Give(drawn).Give(ItemType.Score, altar.Int("Score") * drawn.Count).Amounts();

    private Row Approach(Player me, int id)
    {
        var altar = Tables.Get("Altar", id);
        me.Require($"Altar.{id}");
        // The top altar opens by level or by VIP level; either is enough.
        Check.That(id != Top || me.LevelSoon >= Misc.Int("Altar.TopCallRequireLevel") || me.VipLevel >= Misc.Int("Altar.TopCallRequireVIPLevel"),
            $"{altar.Text("Name")}尚未开启！");
        return altar;
    }

    private Pair DrawOne(Player me, Row altar)
    {
        var visits = VisitsOf(me, altar);
        // Runs from 0 to 9 and back: a step from 9 gives 0, which calls for the guaranteed pool.
        // The first call counts too, so the guarantee falls on the tenth.
        visits.Calls = (visits.Calls + 1) % Ten;
        if (visits.HasCalled) return Draw(Pool(altar, visits.Calls == 0 ? Ten : 0));
        visits.HasCalled = true;
        var heroes = Pool(altar).Where(row => Tables.Item(row.Int("ItemID")).Is(ItemType.Hero)).ToList();
        // A hero's key divided by 1000 is its item id: 1203001 belongs to 1203. Heroes the player
        // owns are left out.
        var strangers = heroes.FindAll(row => !me.State.Object("Hero").Any(hero => int.Parse(hero.Key) / 1000 == row.Int("ItemID")));
        // Nor one whom the story is about to bring.
        var promised = Tables["MainTask"].SelectMany(task => task.Pairs()).Select(reward => reward.Id).ToHashSet();
        strangers.RemoveAll(row => promised.Contains(row.Int("ItemID")));
        // If the player owns or is promised all of them, any hero of the altar may come.
        return Draw(strangers.Count > 0 ? strangers : heroes);
    }

    private List<Pair> DrawTen(Row altar, int sure)
    {
        // The guaranteed draw falls on a random place; the other nine use the whole pool and may
        // be just as good.
        var place = Dice.Next(Ten);
        return [.. Enumerable.Range(0, Ten).Select(i => Draw(Pool(altar, i == place ? sure : 0)))];
    }

    /// <summary>
    /// Weights count within the given pool: weights 1 and 3 mean one in four and three in four, so
    /// a narrower pool changes the odds.
    /// </summary>
    private Pair Draw(IEnumerable<Row> pool) => Dice.Pick(pool, row => row.Int("Weight")).Goods();

    private IEnumerable<Row> Pool(Row altar, int sure = 0) => Tables.Where("AltarItem", "AltarID", altar.Id).Where(row => row.Int("Sure") >= sure);

    private bool HasHundred(Player me, int id) => id == Ordinary && me.Level >= Misc.Int("Altar.HundredRequireLevel");

    private static Visits VisitsOf(Player me, Row altar) => me.Part<Summoner>().Altars.GetOrAdd(altar.Id);

    private static string FreeKey(int altar) => $"Altar_{altar}_FreeCall";
    private static string TenKey(int altar) => $"Altar_{altar}_Call_10";
}
