/*
 * Keeps a world-wide ladder, a list of player ids with the best first, and each player's own
 * standing beside it. Enrol puts a player on the ladder, GetEnemy offers opponents drawn by
 * DrawEnemies, and Start accepts one of them and remembers the fight. Win or Fail then closes that
 * fight through End, and Settle swaps places and writes both logs. BeChallenged reaches Settle
 * directly, for fights that residents begin. Worship, the leaderboard and the nightly mail only
 * read the order of places, apart from enrolling whoever asks.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>One ladder for the world. Who beats a better place swaps with its holder; every night the places are paid by mail.</summary>
internal sealed partial class Arena : Module
{
    private const int Offered = 5, Listed = 50, Worshipped = 3, PayHour = 21, PowerPerWin = 150;

    private sealed class Ladder
    {
        /// <summary>
        /// An id may stand here only once, because a place is found by the first match.
        /// </summary>
        public List<string> Places { get; set; } = [];
    }

    private sealed class ArenaStanding
    {
        /// <summary>His account began at a level, so he enters among his equals and not at the foot.</summary>
        public bool IsSeeded { get; set; }
        public bool HasFought { get; set; }
        /// <summary>
        /// The smallest place number reached by a win; 0 until the first one.
        /// </summary>
        public int Best { get; set; }
        public int Wins { get; set; }
        /// <summary>
        /// How often he has taken the first place by a swap; Populate starts the first champion at
        /// 1.
        /// </summary>
        public int Hold { get; set; }

        /// <summary>Gold from the worship of others that he hasn't collected.</summary>
        public int Praise { get; set; }
        /// <summary>
        /// Start of the last fight, for the waiting time. 0 means that there is nothing to wait
        /// for.
        /// </summary>
        public long LastTime { get; set; }

        /// <summary>The opponents on offer, and the place for which they were drawn.</summary>
        public List<string> Enemies { get; set; } = [];
        /// <summary>
        /// Compared with the present place to tell whether the offer is stale. 0 is no place and so
        /// forces a new draw.
        /// </summary>
        public int DrawnAt { get; set; }
        public List<ArenaLog> Logs { get; set; } = [];
    }

    private sealed record ArenaFight(string Enemy);

    /// <summary>
    /// For reading only: without a ladder this is a fresh empty list that nobody keeps. Changes go
    /// through World.Change.
    /// </summary>
    private List<string> Places => World.Read<Ladder>()?.Places ?? [];

    /// <summary>
    /// Counted from 1. An id that isn't on the ladder gives -1 + 1 = 0, which callers take as
    /// having no place.
    /// </summary>
    private int PlaceOf(Player player) => Places.IndexOf(player.Id) + 1;
    private bool WaitsBetweenFights(Player me) => me.VipLevel < Misc.Int("Arena.NoCDAtVIPLevel");
    private bool IsCoolingDown(Player me) => WaitsBetweenFights(me) && Now < me.Part<ArenaStanding>().LastTime + Misc.Int("Arena.PlayInterval");

    /// <summary>Takes the gems of a tunable, and tells how many are left.</summary>
    private long Pay(Player me, string price)
    {
        new Receipt(me).Take(ItemType.Gem, Misc.Int(price));
        return me.Amount(ItemType.Gem);
    }

    [Needs("Arena")]
    public JsonArray GetArenaState(Player me)
    {
        var standing = me.Part<ArenaStanding>();
        return [Enrol(me), standing.Best, me.Today.Int("Arena_Played"), standing.LastTime, 0, !standing.HasFought];
    }

    /// <summary>
    /// Returns the present place, or finds one for a newcomer. A seeded player of power 1000 goes
    /// in front of the first entry below 800, but not above place 6; with nobody that weak, or if
    /// he isn't seeded, he goes to the end. Math.Min keeps the index valid on a ladder shorter than
    /// five.
    /// </summary>
    private int Enrol(Player me)
    {
        if (PlaceOf(me) is > 0 and var place) return place;
        Check.That(me.Heroes.Any(), "请先选择英雄！");
        var places = World.Change<Ladder>().Places;
        var power = World.Card(me.Id)!.Power;
        var index = me.Part<ArenaStanding>().IsSeeded ? places.FindIndex(id => World.Card(id)!.Power < power * 0.8) : -1;
        index = index < 0 ? places.Count : Math.Min(places.Count, Math.Max(index, Offered));
        places.Insert(index, me.Id);
        if (me.TeamOf("Arena").Count == 0) me.SetTeam("Arena", me.IdleTeam);
        return index + 1;
    }

    public JsonArray GetTeam(Player me) => [me.TeamOf("Arena")];

    [Needs("Arena")]
    public void SetTeam(Player me, JsonArray ids, int power = 0) => me.SetLedTeam("Arena", ids);

    public void SyncDefencePower(Player me, int power)
    {
        if (power > 0) me.Private["DefencePower"] = me.BelievedPower(power);
    }

    [Needs("Arena")]
    public JsonArray GetEnemy(Player me)
    {
        var standing = me.Part<ArenaStanding>();
        // Enrol must run before DrawEnemies, which needs a place to draw from. An offer is kept
        // until the place changes or it holds fewer than five.
        if (standing.DrawnAt != Enrol(me) || standing.Enemies.Count < Offered) DrawEnemies(me);
        var places = Places;
        // The opponents may have moved since they were drawn, so order and ranking come from the
        // ladder as it is now.
        return [standing.Enemies.OrderBy(id => places.IndexOf(id)).ToJson(id => Describe(World.Look(id)!, places.IndexOf(id) + 1, withTeam: true))];
    }

    [Needs("Arena")]
    public JsonArray RefreshEnemy(Player me)
    {
        var gems = Pay(me, "Arena.RefreshEnemyCost");
        me.Part<ArenaStanding>().DrawnAt = 0;
        // The node already belongs to GetEnemy's array, and a JsonNode can have only one parent,
        // hence the clone.
        return [GetEnemy(me)[0]!.DeepClone(), gems];
    }

    /// <summary>From the places a little above, one of each stretch, so that some are within reach; near the top, from those below as well.</summary>
    private void DrawEnemies(Player me)
    {
        var (places, standing) = (Places, me.Part<ArenaStanding>());
        standing.DrawnAt = PlaceOf(me);
        // At place 100 the pool is the 20 places from 80 to 99, since a fifth of the place exceeds
        // the minimum of ten.
        var above = places.Take(standing.DrawnAt - 1).TakeLast(Math.Max(2 * Offered, standing.DrawnAt / 5)).ToList();
        // Those 20 fall into five stretches of four, with one pick from each. At place 3 only two
        // are above, so two stretches result and places 4 to 6 fill the rest. At place 1 there is
        // nothing to group, and the division by the count never runs.
        var drawn = above.Index().GroupBy(place => place.Index * Offered / above.Count, place => place.Item).Select(stretch => Dice.Pick(stretch));
        standing.Enemies = [.. drawn.Concat(places.Skip(standing.DrawnAt)).Take(Offered)];
    }

    private static JsonObject Describe(Player player, int place, bool withTeam)
    {
        var (row, standing) = (withTeam ? player.AsOpponent("Arena") : player.Card(), player.Part<ArenaStanding>());
        row["Ranking"] = place;
        row["WinCount"] = WinsOf(player);
        row["Hold"] = Math.Max(standing.Hold, place == 1 ? 1 : 0);
        row["DefencePower"] = player.Private.Int("DefencePower");
        return row;
    }

    [Needs("Arena.ResetCD")]
    public JsonArray ResetCD(Player me)
    {
        // Must precede the reset, which would end the waiting and make this check fail.
        Check.That(IsCoolingDown(me), "战斗冷却时间已结束，无需重置");
        me.Part<ArenaStanding>().LastTime = 0;
        return [Pay(me, "Arena.ResetCDGemCost"), me.Today.Increase("Arena_ResetCD", 1)];
    }

    [Needs("Arena.BuyTicket")]
    public JsonArray BuyTicket(Player me)
    {
        // A bought ticket also ends the waiting time, so it can be used at once.
        me.Part<ArenaStanding>().LastTime = 0;
        return me.BuyLadderTicket("Arena_Played", Misc.Int("Arena.PlayLimit"),
            "Arena_BuyTicket", me.VipRow.Int("LimitBuyArenaTicket"), Misc.Int("Arena.BuyTicketGemCost"));
    }

    /// <summary>The own place, the best places, and what admirers have left: nothing, since worship pays who worships.</summary>
    public JsonArray GetLeaderBoard(Player me, int power = 0)
    {
        var (places, own) = (Places, PlaceOf(me));
        return [own, places.Take(Listed).Index().ToJson(entry =>
        {
            var card = World.Card(entry.Item)!;
            var row = card.ToJson();
            row["Ranking"] = entry.Index + 1;
            row["WinCount"] = card.Score("ArenaWins");
            row["IsWorship"] = MayWorship(me, own, card.Id, entry.Index + 1);
            return row;
        }), me.Part<ArenaStanding>().Praise];
    }

    [Needs("Arena")]
    public JsonArray GetTopOneInfo(Player me)
    {
        if (Places is not [var first, ..]) return [null];
        var champion = Describe(World.Look(first)!, 1, withTeam: true);
        champion["IsWorship"] = MayWorship(me, PlaceOf(me), first, 1);
        return [champion];
    }

    public JsonArray GetPlayerDetail(Player me, Player other) => [other.AsOpponent("Arena")["Team"]!.DeepClone()];

    /// <summary>
    /// Only the first three places, only from below, and once a day for each of them. A player
    /// without a place has own = 0, which no place is below, so he may worship nobody.
    /// </summary>
    private static bool MayWorship(Player me, int own, string id, int place) =>
        place is > 0 and <= Worshipped && place < own && !me.Today.Bool("Arena_Worship_" + id);

    [Needs("Arena")]
    public JsonArray Worship(Player me, Player other)
    {
        Check.That(MayWorship(me, Enrol(me), other.Id, PlaceOf(other)), "现在不能膜拜该侠士！");
        me.Today["Arena_Worship_" + other.Id] = true;
        new Receipt(me).Give(ItemType.Gold, Misc.Int("Arena.WorshipReward"));
        // The worshipped player is credited with the same sum, but it waits in Praise until he
        // collects it with BeWorshipGetMoney.
        other.Part<ArenaStanding>().Praise += Misc.Int("Arena.WorshipReward");
        return [.. me.Settled("Gold")];
    }

    [Needs("Arena")]
    public JsonArray BeWorshipGetMoney(Player me)
    {
        var standing = me.Part<ArenaStanding>();
        int praise = standing.Praise;
        standing.Praise = 0;
        if (praise > 0) new Receipt(me).Give(ItemType.Gold, praise);
        return [.. me.Settled("Gold"), praise];
    }

    [Needs("Arena")]
    public void Start(Player me, Player enemy)
    {
        var standing = me.Part<ArenaStanding>();
        // Only an opponent from the stored offer can be fought, which ties the challenge to what
        // DrawEnemies chose.
        Check.That(standing.Enemies.Contains(enemy.Id), "对手已变化，请刷新！");
        Check.That(!IsCoolingDown(me), "战斗CD未结束，您当前不能参加挑战");
        me.CountToday("Arena_Played", Misc.Int("Arena.PlayLimit"));
        me.Today.Increase("Arena_TotalPlayed", 1);
        standing.LastTime = WaitsBetweenFights(me) ? Now : 0;
        standing.HasFought = true;
        // End compares the reported opponent with this record, so a result needs a matching start.
        me.BeginFight(new ArenaFight(enemy.Id));
    }

    /// <summary>Each place that is better than any before brings a gem.</summary>
    public JsonArray Win(Player me, Player enemy, JsonArray dealt, JsonArray taken)
    {
        // The place has to be read before End, which may swap it.
        var (standing, before) = (me.Part<ArenaStanding>(), PlaceOf(me));
        Strength.CheckWin(me, Strength.OfTeam(enemy.AsOpponent("Arena"), Tables));
        End(me, enemy, isWon: true, dealt, taken);
        var place = PlaceOf(me);
        // Counted against the best place so far: with a best of 40, winning place 35 brings 5 gems
        // and winning place 45 none. The first win counts from the place before the fight, so
        // moving from 60 to 52 brings 8.
        var gems = Math.Max(0, (standing.Best > 0 ? standing.Best : before) - place);
        standing.Best = standing.Best > 0 ? Math.Min(standing.Best, place) : place;
        if (gems > 0) new Receipt(me).Give(ItemType.Gem, gems);
        return [place, standing.Best, gems, me.Amount(ItemType.Gem)];
    }

    public void Fail(Player me, Player enemy, JsonArray dealt, JsonArray taken) => End(me, enemy, isWon: false, dealt, taken);

    private void End(Player me, Player enemy, bool isWon, JsonArray dealt, JsonArray taken)
    {
        Check.That(me.EndFight<ArenaFight>().Enemy == enemy.Id, "战斗尚未开始！");
        // Each list of damages is matched with the heroes of the side that dealt it: dealt with
        // the player's, taken with the enemy's.
        Settle(me, enemy, isWon, Damages(me, dealt), Damages(enemy, taken));
    }

    /// <summary>By the places as they are now, which may have moved during the fight.</summary>
    private void Settle(Player attacker, Player defender, bool isWon, JsonArray dealt, JsonArray taken)
    {
        var (from, to) = (PlaceOf(attacker), PlaceOf(defender));
        // A smaller number is better, so an attacker at 12 who beats place 8 gains 4. Beating
        // somebody below him gains 0 and moves nobody, though it still counts as a win.
        var gained = isWon ? Math.Max(0, from - to) : 0;
        if (isWon) attacker.Part<ArenaStanding>().Wins++;
        if (gained > 0)
        {
            var places = World.Change<Ladder>().Places;
            places[from - 1] = defender.Id;
            places[to - 1] = attacker.Id;
            if (to == 1) attacker.Part<ArenaStanding>().Hold++;
        }
        AddLog(attacker, new ArenaLog(defender.Id, isWon, gained, dealt, taken));
        // The defender gets the mirror image: result and change are reversed, and the two damage
        // lists trade places.
        AddLog(defender, new ArenaLog(attacker.Id, !isWon, -gained, taken, dealt));
    }

    /// <summary>Residents have won before the first player came: the stronger, the more.</summary>
    private static int WinsOf(Player player) => player.Part<ArenaStanding>().Wins + (player.IsResident ? player.Power / PowerPerWin : 0);

    public override void AddToCard(Player me, Card card)
    {
        card.Scores["ArenaWins"] = WinsOf(me);
        // Turned round so that a better place is a higher score. Whoever isn't on the ladder gets
        // no such score here.
        if (PlaceOf(me) is > 0 and var place) card.Scores["Arena"] = int.MaxValue - place;
    }

    public override void Furnish(Player me)
    {
        if (!me.IsResident) me.Part<ArenaStanding>().IsSeeded = true;
    }

    public override void Populate()
    {
        // Replaces the whole ladder with the residents, strongest first, which is the order that
        // Enrol's search by power builds on.
        var places = World.Change<Ladder>().Places = [.. World.ResidentCards.OrderByDescending(card => card.Power).Select(card => card.Id)];
        // The champion's card must tell his place, or the first player on the ladder could claim his title.
        if (places is [var first, ..]) World.Find(first)!.Part<ArenaStanding>().Hold = 1;
    }

    public override void Plan(Agenda agenda)
    {
        agenda.Daily(PayHour, PayPlaces);
        agenda.Habit(Calendar.Hour / 2, BeChallenged);
    }

    private void PayPlaces()
    {
        foreach (var (index, id) in Places.Index())
        {
            // The index is one less than the place, so a row covers places up to and including its
            // Ranking: place 10 still fits a row of 10, place 11 needs the next. The first match
            // wins, so rows must ascend by Ranking. Residents and places beyond the last row get
            // no mail.
            if (World.Card(id)!.IsResident || Tables["ArenaReward"].FirstOrDefault(row => row.Int("Ranking") > index) is not { } tier) continue;
            World.Find(id)!.SendMail("练武台排名奖励", $"侠士今日在练武台位列第{index + 1}名，特此奉上奖励。",
            [
                new Pair(Tables.Item(ItemType.Gem).Id, tier.Int("Gem")), new Pair(Tables.Item(ItemType.Gold).Id, tier.Int("Gold")),
                new Pair(Tables.Item(ItemType.ArenaCoin).Id, tier.Int("ArenaCoin")), .. tier.Pairs("Item"),
            ]);
        }
    }

    /// <summary>A resident from a little below tries his luck, and the stronger wins.</summary>
    private void BeChallenged(Player me)
    {
        var below = Places.Skip(PlaceOf(me)).Take(Offered).Where(id => World.Card(id)!.IsResident).ToList();
        // For a player without a place, Skip(0) has looked at the top of the ladder, so he must be
        // turned away before an opponent is picked.
        if (PlaceOf(me) == 0 || below.Count == 0) return;
        var resident = World.Find(Dice.Pick(below))!;
        var (dealt, taken) = (Blows(resident), Blows(me));
        // The resident is the attacker here and must deal more in total; a tie leaves the player
        // his place.
        Settle(resident, me, dealt.Objects().Sum(line => line.Long("Damage")) > taken.Objects().Sum(line => line.Long("Damage")), dealt, taken);
    }
}
