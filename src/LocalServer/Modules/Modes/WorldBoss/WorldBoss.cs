namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The boss whom everybody fights. The fights run on the clients; here their damage is added up, ranked and paid for.</summary>
internal sealed partial class WorldBoss : Module
{
    /// <summary>Who has entered a field hears its news.</summary>
    public const string Room = "WorldBoss";
    private const int LeadersShown = 10, BoardLength = 50, Companions = 2, MostPillsBought = 99;

    /// <summary>For each second of the round, point of his team's strength and level of his: three times what good teams deal.</summary>
    private const double MostDamage = 0.02;

    /// <summary>He has the fight before his eyes.</summary>
    private sealed class Presence { public bool IsInRoom { get; set; } }

    /// <summary>The connected players whose client shows the fight.</summary>
    internal List<string> Watching => World.InRoom(Room).FindAll(id => World.Read<Presence>(id) is { IsInRoom: true });

    public override void OnLogin(Player me)
    {
        if (World.Read<Presence>(me.Id) is not null) World.Remove<Presence>(me.Id);
    }

    public override void Furnish(Player me) => me.SetTeam("WorldBoss", me.IdleTeam);

    public override long? Measure(Player me, string kind, string parameter) =>
        kind != "WorldBossFloor" ? null : CurrentRound() is { } round ? round.FloorAt(Ranking(round).Total) : 0;

    public JsonArray GetTeam(Player me) => [me.TeamOf("WorldBoss")];

    [Needs("WorldBoss")]
    public void SetTeam(Player me, JsonArray heroes) => me.SetTeam("WorldBoss", me.TeamAtHome(heroes));

    public JsonArray GetTotalDamage(Player me, int field) => [Ranking(RoundOf(field)).Total];

    /// <summary>Also of a closed field: clients never leave, and enter again with each new connection.</summary>
    [Needs("WorldBoss")]
    public JsonArray Enter(Player me, int field)
    {
        var round = RoundOf(field);
        var (ranking, own) = (Ranking(round), StandingOf(me, round));
        World.EnterRoom(me, Room);
        JsonObject standing = new()
        {
            ["TotalDamage"] = own.Damage, ["DeadCD"] = own.FellAt, ["PlayedTimes"] = own.Plays,
            ["GemRevive"] = own.Revivals, ["Ranking"] = ranking.PlaceOf(me.Id),
        };
        return [ranking.Total, Read(round).LeaderStamp, standing];
    }

    public void Leave(Player me, int field) => World.LeaveRoom(me, Room);

    [Needs("WorldBoss")]
    public JsonArray Start(Player me, int field, int[] pills)
    {
        var round = RoundOf(field);
        Check.That(round.IsOpenAt(Now), "太古邪神已被封印！");
        Check.That(me.TeamAtHome(me.TeamOf("WorldBoss")).Any(hero => hero is not null), "队伍未设置，请先设置队伍。");

        var own = Join(me, round);
        // His countdown may end a moment before ours.
        Check.That(SecondsToWait(own) <= 1, "队伍尚未复活！");
        own.IsFighting = true;
        own.MostPerSecond = Math.Max(own.MostPerSecond, MostDamage * Strength.FullOfBestTeam(me) * me.Level);
        own.FellAt = 0;
        own.Plays += 1;
        var receipt = new Receipt(me);
        foreach (int pill in Check.Distinct(pills)) receipt.Take(Tables.Get("WorldBossBuff", pill).Id, 1);
        return [receipt.Amounts()];
    }

    public void ReportDamage(Player me, int field, long amount) => Count(me, RoundOf(field), amount);

    /// <summary>The team has fallen, or he has left: both begin the wait. Said again, it only adds its damage.</summary>
    public JsonArray BattleOver(Player me, int field, long amount)
    {
        var round = RoundOf(field);
        // A room that is left long after its field has closed has nothing more to tell.
        var own = amount == 0 && StandingOf(me, round).Plays == 0 ? new Standing() : Count(me, round, amount);
        if (own.IsFighting)
        {
            own.IsFighting = false;
            own.FellAt = Now;
        }
        return [Ranking(round).Total, own.Damage, own.FellAt, own.Plays];
    }

    private Standing Count(Player me, Round round, long amount)
    {
        Check.That(amount >= 0);
        Check.That(StandingOf(me, round).Plays > 0, "挑战已结束！");
        var own = Join(me, round);
        if (amount > 0)
        {
            Check.That(amount <= own.MostPerSecond * (Now - round.Opens) - own.Damage, "伤害超出了队伍的实力，无法确认！");
            own.Damage += amount;
            own.ReachedAt = Now;
        }
        Announce(round);
        return own;
    }

    public JsonArray GemRevive(Player me, int field)
    {
        var round = RoundOf(field);
        Check.That(round.IsOpenAt(Now), "太古邪神已被封印！");
        var own = Join(me, round);
        Check.That(SecondsToWait(own) > 0, "队伍无需复活！");
        new Receipt(me).Take(ItemType.Gem, Misc.Int("WorldBoss.TeamReviveGemCost_a") + Misc.Int("WorldBoss.TeamReviveGemCost_b") * own.Revivals);
        own.FellAt = 0;
        own.Revivals += 1;
        return [me.Amount(ItemType.Gem), own.Revivals];
    }

    private long SecondsToWait(Standing own) => own.FellAt + Misc.Int("WorldBoss.TeamReviveCD") - Now;

    [Needs("WorldBoss")]
    public JsonArray BuyBuff(Player me, int pill, int count)
    {
        var offer = Tables.Get("WorldBossBuff", pill);
        new Receipt(me, Overflow.Refuse).Take(offer.Int("CurrencyID"), offer.Int("CurrencyAmount") * Check.Range(count, 1, MostPillsBought)).Give(pill, count);
        return [me.Amount(pill), me.Amount(offer.Int("CurrencyID"))];
    }

    /// <summary>Until a field opens, those of the round before. Rooms ask every few seconds, which is when they hear what the residents have dealt.</summary>
    public JsonArray GetLeader(Player me, int field)
    {
        var round = RoundOf(field);
        if (round.IsOpenAt(Now)) Announce(round);
        return [Rows(Ranking(round.Opens <= Now ? round : LatestRound() ?? round), LeadersShown), Read(round).LeaderStamp];
    }

    public JsonArray GetLeaderDamage(Player me, int field, string[] players)
    {
        Check.Range(players.Length, 0, BoardLength);
        var ranking = Ranking(RoundOf(field));
        return [players.ToJson(id => new JsonArray(id, ranking.DamageOf(id)))];
    }

    /// <summary>The ranking of the open field, or else of the last that was.</summary>
    public JsonArray GetLeaderBoard(Player me)
    {
        var round = LatestRound() ?? throw new Refusal("太古邪神尚未现身！");
        var ranking = Ranking(round);
        return [round.Field.Id, round.FloorAt(ranking.Total), ranking.Total, ranking.DamageOf(me.Id), ranking.PlaceOf(me.Id), Rows(ranking, BoardLength)];
    }

    private JsonArray Rows(Places ranking, int count) => ranking.Take(count).Index().ToJson(entry =>
    {
        var row = World.Card(entry.Item.Player)!.ToJson();
        row["Ranking"] = entry.Index + 1;
        row["TotalDamage"] = entry.Item.Damage;
        return row;
    });

    /// <summary>Whose teams stand beside his: real players of this round first, then residents near his level. His own team is known here.</summary>
    public JsonArray EnterRoom(Player me, int field)
    {
        var round = RoundOf(field);
        me.Part<Presence>().IsInRoom = true;
        var others = Read(round).Standings.Keys.Concat(ResidentsOf(round).Select(card => card.Id)).Where(id => id != me.Id).Select(id => World.Card(id)!);
        return [others.OrderBy(card => card.IsResident).ThenBy(card => Math.Abs(card.Level - me.Level)).Take(Companions).ToJson(Companion)];
    }

    private JsonObject Companion(Card card)
    {
        var heroes = World.Look(card.Id)!.AsOpponent("WorldBoss").Array("Team").Objects().ToList();
        return new()
        {
            ["PlayerID"] = card.Id, ["PlayerName"] = card.Name, ["HeroInfo"] = heroes.MaxBy(hero => hero.Int("Level"))?.Copy(),
            ["Team"] = Enumerable.Range(0, Player.TeamSize).ToJson(slot => heroes.ElementAtOrDefault(slot)?.Int("ID")),
        };
    }

    public void LeaveRoom(Player me, int field) => me.Part<Presence>().IsInRoom = false;

    /// <summary>After the answer: a client that hears the total before it would count its own report twice.</summary>
    private void Announce(Round round)
    {
        var (ranking, tally, listeners) = (Ranking(round), Change(round), World.InRoom(Room));
        World.PushAfter(listeners, "WorldBoss.OnDamage", round.Field.Id, ranking.Total);
        foreach (string id in listeners)
            if (tally.Standings.GetValueOrDefault(id) is { } standing && standing.ToldPlace != ranking.PlaceOf(id))
            {
                standing.ToldPlace = ranking.PlaceOf(id);
                World.PushAfter([id], "WorldBoss.OnRankingChange", round.Field.Id, standing.ToldPlace);
            }

        List<string> leaders = [.. ranking.Take(LeadersShown).Select(entry => entry.Player)];
        if (leaders.SequenceEqual(tally.Leaders)) return;
        tally.Leaders = leaders;
        World.PushAfter(listeners, "WorldBoss.OnLeaderChange", round.Field.Id, ++tally.LeaderStamp);
    }
}
