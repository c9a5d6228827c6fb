namespace LocalServer.Game;

using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer.Records;

/// <summary>Heroes, the teams they stand in, and fights: these run on the client, which is believed once for each that began.</summary>
internal sealed partial class Player
{
    public const int TeamSize = 5;

    /// <summary>Looking for them gives a newcomer no roster: by that he is known.</summary>
    public IEnumerable<JsonObject> Heroes => (State["Hero"] as JsonObject ?? []).Select(hero => hero.Value!.AsObject());

    /// <summary>The ids of the team that fights on the idle level, null for an empty place.</summary>
    public JsonArray IdleTeam => State.Object("Campaign").Array("Team");

    /// <summary>One of his heroes; refused when he hasn't that one.</summary>
    public JsonObject Hero(long id) => State.Object("Hero")[id.ToString()] as JsonObject ?? throw new Refusal("英雄不存在！");

    /// <summary>The ids of a team of own heroes; anything else leaves its place empty.</summary>
    public JsonArray OwnTeam(JsonArray ids)
    {
        var heroes = State.Object("Hero");
        HashSet<long> seen = [];
        return [.. ids.Take(TeamSize).Select(id => id.AsLong() is { } hero && heroes.ContainsKey(hero.ToString()) && seen.Add(hero) ? (JsonNode?)hero : null)];
    }

    /// <summary>A team from the wire: refused unless each place is empty or holds another of his heroes, and none is dispatched.</summary>
    public JsonArray TeamAtHome(JsonArray ids)
    {
        var team = OwnTeam(ids);
        Check.That(team.Count(hero => hero is not null) == ids.Count(id => id is not null), "队伍已变化，请重新布阵！");
        foreach (var hero in team.OfType<JsonNode>()) World.Get<Modules.Immortal>().CheckAtHome(this, hero.AsLong()!.Value);
        return team;
    }

    /// <summary>Those of a team who set out for a fight; refused when there is nobody, or one of them is away.</summary>
    public long[] Fighters(JsonArray ids)
    {
        long[] heroes = [.. TeamAtHome(ids).OfType<JsonNode>().Select(hero => hero.AsLong()!.Value)];
        Check.That(heroes.Length > 0, "请至少选择一名英雄！");
        return heroes;
    }

    public void SetTeam(string mode, JsonArray ids) => Private.Object("Teams")[mode] = OwnTeam(ids);

    /// <summary>The ids that he has set for a mode, without heroes who have left since; empty before he has set any.</summary>
    public JsonArray TeamOf(string mode) => Private.Object("Teams")[mode] is JsonArray ids ? OwnTeam(ids) : [];

    /// <summary>A team for others to see: whole heroes in place of the ids that only their owner can look up.</summary>
    public JsonArray Team(JsonArray ids) => [.. ids.Select(id => id is null ? null : State.Object("Hero")[id.ToString()]?.DeepClone())];

    /// <summary>
    /// He as an opponent: the player object with all that strengthens his fighters, and a "Team" of whole heroes without gaps. That is
    /// the one he has set for the mode, else his idle team, else his best heroes.
    /// </summary>
    public JsonObject AsOpponent(string mode)
    {
        JsonArray best = [.. Heroes.OrderByDescending(hero => hero.Int("Level")).Take(TeamSize).Select(hero => (JsonNode)hero.Int("ID"))];
        var ids = new[] { TeamOf(mode), OwnTeam(IdleTeam) }.FirstOrDefault(team => team.Any(id => id is not null)) ?? best;
        var opponent = StrengthenedCard();
        opponent["Team"] = Team(ids.OfType<JsonNode>().ToJson(id => id.DeepClone()));
        opponent["Buff"] = Buffs();
        opponent["ComboSkill"] = OwnCombos().ToJson(combo => combo.Id);
        return opponent;
    }

    /// <summary>His card, with the stamp and the medicines that strengthen his team.</summary>
    public JsonObject StrengthenedCard()
    {
        var card = Card();
        card["TimeBuff"] = State.Array("LimitTimeBuff").Objects().Where(buff => buff.Long("EndTime") > World.Now).ToJson(buff => buff.Copy());
        card["StampID"] = World.Get<Modules.Officer>().ActiveStamp(this);
        return card;
    }

    /// <summary>The battle power that his client reports, as far as it can be true.</summary>
    public int BelievedPower(int reported)
    {
        // The client counts a few percent more than the server.
        const double MostOfEstimate = 1.5;
        return (int)Math.Min(Check.Range(reported, 0, int.MaxValue), MostOfEstimate * Heroes.Sum(hero => Strength.Full(hero, Tables)));
    }

    /// <summary>Notes a fight that has begun, in the place of an unfinished one of its type.</summary>
    /// <param name="fight">A record of whatever its end must know.</param>
    public void BeginFight<T>(T fight) where T : class => Fights[Transaction.KindOf(typeof(T))] = JsonSerializer.SerializeToNode(fight, Transaction.Format);

    public T? RunningFight<T>() where T : class => Fights[Transaction.KindOf(typeof(T))]?.Deserialize<T>(Transaction.Format);

    /// <summary>The fight that a report is about. It is over now; a second report is refused.</summary>
    public T EndFight<T>() where T : class
    {
        var fight = RunningFight<T>() ?? throw new Refusal("战斗尚未开始！");
        DropFight<T>();
        return fight;
    }

    /// <summary>Forgets an unfinished fight, so that no report about it is taken.</summary>
    public void DropFight<T>() where T : class => Fights.Remove(Transaction.KindOf(typeof(T)));

    private JsonObject Fights => Private.Object("Fights");

    /// <summary>The combos for which owning the heroes is enough.</summary>
    private IEnumerable<Row> OwnCombos()
    {
        const int ByOwning = 1;
        if (!IsOpen("Hero.ComboSkill")) return [];
        var kinds = Heroes.Select(hero => hero.Int("ID") / 1000).Append(0).ToHashSet();
        return Tables.Where("ComboSkill", "ComboType", ByOwning).Where(combo => Enumerable.Range(1, 5).All(i => kinds.Contains(combo.Int($"Hero{i}_ID"))));
    }
}
