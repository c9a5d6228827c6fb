namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>A round is one field in one week: its times, who has dealt what, and the mails at its end.</summary>
internal sealed partial class WorldBoss
{
    /// <summary>So long after the close reports still count, since the last one is sent at the close. Then the round is paid.</summary>
    private const int Grace = Calendar.Minute;

    /// <summary>Residents drop in during the first seconds of a round.</summary>
    private const int LatestArrival = 240;

    private sealed record Round(Row Field, Row Boss, long Opens, long Closes)
    {
        public long Life => Boss.Long("Life");

        public bool IsOpenAt(long time) => time >= Opens && time < Closes;
        public int FloorAt(long damage) => (int)(damage / Life) + 1;
    }

    /// <summary>Stored for each field, and begun anew with its next round.</summary>
    private sealed class Tally
    {
        public long Opens { get; set; }
        public Dictionary<string, Standing> Standings { get; set; } = [];
        public List<string> Leaders { get; set; } = [];
        public long LeaderStamp { get; set; }
    }

    private sealed class Standing
    {
        public long Damage { get; set; }

        /// <summary>What he could deal by the strongest team with which he has come.</summary>
        public double MostPerSecond { get; set; }

        /// <summary>Of two with equal damage, he who had it first is ahead.</summary>
        public long ReachedAt { get; set; }
        public bool IsFighting { get; set; }
        public long FellAt { get; set; }
        public int Plays { get; set; }
        public int Revivals { get; set; }
        public int ToldPlace { get; set; }
    }

    /// <summary>Everybody who has dealt something, the best first.</summary>
    private sealed class Places(IEnumerable<(string Player, long Damage)> entries) : List<(string Player, long Damage)>(entries)
    {
        public long Total => this.Sum(entry => entry.Damage);

        public int PlaceOf(string player) => FindIndex(entry => entry.Player == player) + 1;
        public long DamageOf(string player) => Find(entry => entry.Player == player).Damage;
    }

    private Round RoundOf(int field) => RoundOf(Tables.Get("WorldBossField", field), Now - Grace);

    /// <summary>The first round of a field that hasn't closed by a time.</summary>
    private Round RoundOf(Row field, long time)
    {
        long day = Calendar.Monday(time) + (field.Int("OpenDate") - 1) * Calendar.Day;
        if (day + Seconds("CloseTime") <= time) day += Calendar.Week;
        return new(field, Tables.Get("WorldBoss", field.Int("BossID")), day + Seconds("OpenTime"), day + Seconds("CloseTime"));

        int Seconds(string column) => field.Text(column).Split(':').Aggregate(0, (minutes, part) => minutes * 60 + int.Parse(part)) * Calendar.Minute;
    }

    /// <summary>The open one, or else the next.</summary>
    private Round? CurrentRound() => Tables["WorldBossField"].Select(field => RoundOf(field, Now)).MinBy(round => round.Opens);

    /// <summary>The open one, or else the last.</summary>
    private Round? LatestRound() => Tables["WorldBossField"].SelectMany(field => new[] { RoundOf(field, Now), RoundOf(field, Now - Calendar.Week) })
        .Where(round => round.Opens <= Now).MaxBy(round => round.Opens);

    private Tally Read(Round round) => World.Read<Tally>(round.Field.Text("ID")) is { } tally && tally.Opens == round.Opens ? tally : new Tally();

    private Tally Change(Round round)
    {
        string id = round.Field.Text("ID");
        if (World.Change<Tally>(id) is var tally && tally.Opens == round.Opens) return tally;
        World.Agenda.At(round.Closes + Grace, Pay, round.Field.Id, round.Opens);
        return World.Put(id, new Tally { Opens = round.Opens });
    }

    private Standing StandingOf(Player me, Round round) => Read(round).Standings.GetValueOrDefault(me.Id) ?? new Standing();

    private Standing Join(Player me, Round round)
    {
        var standings = Change(round).Standings;
        standings.TryAdd(me.Id, new Standing());
        return standings[me.Id];
    }

    private Places Ranking(Round round) => new(Read(round).Standings.OrderBy(entry => entry.Value.ReachedAt)
        .Select(entry => (Player: entry.Key, entry.Value.Damage))
        .Concat(ResidentsOf(round).Select(card => (Player: card.Id, Damage: DamageOf(card, round))))
        .Where(entry => entry.Damage > 0).OrderByDescending(entry => entry.Damage));

    /// <summary>About half of those who may, and others in each round.</summary>
    private IEnumerable<Card> ResidentsOf(Round round)
    {
        int least = Tables.Find("SystemFunc", "FuncName", "WorldBoss")!.Int("RequireGoal_1");
        return World.ResidentCards.Where(card => card.Level >= least && Luck(card, round, 0) < 0.5).OrderBy(card => card.Id, StringComparer.Ordinal);
    }

    /// <summary>
    /// It follows from his strength, his zeal and the clock, so nothing is played or stored for him. The keenest deal about what a team like
    /// theirs does in the room, its waits included.
    /// </summary>
    private long DamageOf(Card resident, Round round)
    {
        double seconds = Math.Min(Now, round.Closes) - round.Opens - LatestArrival * Math.Pow(Luck(resident, round, 1), 3);
        double zeal = 0.2 + 0.8 * Luck(resident, round, 2);
        return (long)(Math.Max(0, seconds) * zeal * resident.Power * resident.Level * Misc.Number("WorldBoss.ResidentDamage"));
    }

    /// <summary>From 0 to 1, and always the same for a resident, a round and a question.</summary>
    private static double Luck(Card resident, Round round, int question)
    {
        ulong bits = (ulong)(long.Parse(resident.Id) * 3 + question + (round.Opens << 24));
        for (int turn = 0; turn < 3; turn++) bits = (bits ^ bits >> 31) * 0x9E3779B97F4A7C15;
        return (bits >> 11) / (double)(1UL << 53);
    }

    private void Pay(int field, long opens)
    {
        var round = RoundOf(Tables.Get("WorldBossField", field), opens);
        var ranking = Ranking(round);
        int floor = round.FloorAt(ranking.Total);
        foreach (var (id, standing) in Read(round).Standings.Where(entry => entry.Value.Damage > 0))
        {
            int place = ranking.PlaceOf(id);
            if (Tables.Where("WorldBossReward", "ID", round.Boss.Id).FirstOrDefault(row => row.Int("Ranking") >= place) is not { } reward) continue;
            var goods = Enumerable.Range(1, 5).Select(slot => $"Reward{slot}").Where(slot => reward.Int(slot + "_ID") != 0)
                .Select(slot => new Pair(reward.Int(slot + "_ID"), reward.Int(slot + "_Amount") + (int)(reward.Float(slot + "_Extra") * (floor - 1))));
            World.Find(id)!.SendMail("太古邪神讨伐奖励", $"众侠士合力将太古邪神击至{floor}级。你造成了{standing.Damage}点伤害，位列第{place}名，特此奉上奖励。", goods);
        }
    }
}
