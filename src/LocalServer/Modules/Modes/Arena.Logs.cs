namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal sealed partial class Arena
{
    private const int LogsKept = 10;

    /// <param name="Heros">Whole heroes as they were then, each with his damage.</param>
    private sealed record ArenaLog(string Enemy, bool Win, int Change, JsonArray Heros, JsonArray Enemys)
    {
        /// <summary>No two of a player's logs have the same, since it names them.</summary>
        public long Time { get; set; }
        public bool Watched { get; set; }
    }

    /// <summary>A record of its own: with all those heroes it is larger than the player himself, and his standing is read at every request.</summary>
    private sealed class ArenaHistory
    {
        public List<ArenaLog> Logs { get; set; } = [];
    }

    /// <summary>Older versions have the logs in the standing, also when they are played again in between.</summary>
    public override void OnLogin(Player me)
    {
        var standing = me.Part<ArenaStanding>();
        if (standing.Logs.Count == 0) return;
        var history = me.Part<ArenaHistory>();
        history.Logs = [.. history.Logs.Concat(standing.Logs).OrderByDescending(log => log.Time).Take(LogsKept)];
        standing.Logs = [];
    }

    public JsonArray GetBattleLog(Player me) => [me.Part<ArenaHistory>().Logs.ToJson(log =>
    {
        var row = World.Card(log.Enemy)!.ToJson();
        row["Time"] = log.Time;
        row["Win"] = log.Win;
        row["RankingChange"] = log.Change;
        row["Watched"] = log.Watched;
        return row;
    })];

    public JsonArray GetFullBattleLog(Player me, long time)
    {
        var log = LogOf(me, time);
        if (!log.Watched) me.Require("Arena.Log");
        return [Watch(log)];
    }

    public JsonArray PayFullBattleLog(Player me, long time)
    {
        var log = LogOf(me, time);
        return [log.Watched ? me.Amount(ItemType.Gem) : Pay(me, "Arena.LogPay"), Watch(log)];
    }

    private static ArenaLog LogOf(Player me, long time) => me.Part<ArenaHistory>().Logs.Find(log => log.Time == time) ?? throw new Refusal("战报已过期！");

    private static JsonObject Watch(ArenaLog log)
    {
        log.Watched = true;
        return new() { ["Heros"] = log.Heros.Copy(), ["Enemys"] = log.Enemys.Copy() };
    }

    private void AddLog(Player player, ArenaLog log)
    {
        if (player.IsResident) return;
        var history = player.Part<ArenaHistory>();
        log.Time = Math.Max(Now, (history.Logs.FirstOrDefault()?.Time ?? 0) + 1);
        history.Logs = [log, .. history.Logs.Take(LogsKept - 1)];
    }

    /// <summary>What the client has reported, of those heroes that the player really has.</summary>
    private static JsonArray Damages(Player owner, JsonArray reported) => reported.Objects().Take(Player.TeamSize)
        .Select(line => (Hero: owner.Heroes.FirstOrDefault(hero => hero.Long("ID") == line.Long("Hero")), Damage: line["Damage"].AsNumber() ?? 0))
        .Where(line => line.Hero is not null).ToJson(line => Line(line.Hero!, line.Damage));

    /// <summary>For a fight that no client plays: each hero deals about his strength.</summary>
    private JsonArray Blows(Player owner) =>
        owner.AsOpponent("Arena").Array("Team").Objects().ToJson(hero => Line(hero, Strength.Full(hero, Tables) * (0.7 + 0.6 * Dice.NextDouble())));

    private static JsonObject Line(JsonObject hero, double damage) => new() { ["Hero"] = hero.Copy(), ["Damage"] = (long)Math.Clamp(damage, 0, int.MaxValue) };
}
