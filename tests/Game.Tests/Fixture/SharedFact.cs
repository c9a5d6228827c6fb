/*
 * Compares the state in the client's static tables with the state the server holds for the same
 * player, and gives one record per compared value. Both sides are turned into text, so agreement
 * is plain string equality and a failure can print the two as they are. The collections are walked
 * over the union of both sides' keys, so that an entry which only one side has is compared as
 * well. Stored pieces and heroes are first read into the client's own classes, then written out by
 * the same code as the client's.
 */
namespace Tests;

using System.Text.Json.Nodes;
using GameClient;
using LocalServer;
using NorPlugin.Data.Json;
using ServerPlayer = LocalServer.Game.Player;

/// <summary>
/// Something that client and server both keep of the player, as each of them has it. What only one of them keeps is no such fact: the
/// server's own counters, a team that the client hasn't asked for yet, and what the client's tables have lost.
/// </summary>
internal sealed record SharedFact(string Name, string Believed, string Held)
{
    public bool IsAgreed => Believed == Held;

    public override string ToString() => $"{Name}: the client believes {Believed}, the server holds {Held}";

    /// <summary>All are agreed whenever no request waits for its answer.</summary>
    public static List<SharedFact> All(ServerPlayer me) =>
    [
        Growing("gold", Client.Me.Gold, me, "Gold"),
        Growing("experience", Client.Me.Level, me, "Exp"),
        Growing("stamina", Client.Me.Stamina, me, "Stamina"),
        Of("honour", Client.Me.Honour, me.Profile.Int("Honour")),
        Of("furthest level", Client.Campaign.ClearLevel, me.State.Object("Campaign").Int("ClearLevel")),
        Of("idle level", Client.Campaign.NowHook, me.State.Object("Campaign").Int("NowHook")),
        .. Counters(me.Today),
        .. Stacks(me.State.Object("Bag")),
        .. Pieces(me.State.Object("Equip")),
        .. Heroes(me.State.Object("Hero")),
        .. Teams(me),
    ];

    /// <summary>
    /// Null becomes an empty text here, so callers put in a word or a zero of their own where
    /// something may be missing.
    /// </summary>
    private static SharedFact Of<T>(string name, T believed, T held) => new(name, $"{believed}", $"{held}");

    /// <summary>The two clocks may be a second apart, in which a minute's income can come.</summary>
    private static SharedFact Growing(string name, HookRestoreValue value, ServerPlayer me, string serverName)
    {
        var believed = value.NowValue;
        // Tries the shifts -1, 0 and 1. If the server's balances there are 100, 100 and 110 and
        // the client believes 110, the last one matches and 110 is put on both sides. Without a
        // match the unshifted balance is shown as held.
        var isClose = Enumerable.Range(-1, 3).Any(second => me.Balance(serverName, second) == believed);
        return Of(name, believed, isClose ? believed : me.Balance(serverName));
    }

    /// <summary>Whatever the client's code names, it counts too. The rest is the server's, and the client only knows it from the login.</summary>
    private static IEnumerable<SharedFact> Counters(JsonObject held)
    {
        var believed = Client.System.DailyValue;
        // Names come from both sides, so a counter that only one of them has is still compared.
        // Nested objects are left out, whichever side has them, since Plain compares single values
        // only.
        return from name in held.Select(counter => counter.Key).Union(believed.Select(counter => counter.Name!)).Where(ClientTexts.Name)
            where name != "LoginTime" && !believed[name].IsObject && held[name] is not JsonObject
            select Of($"today's {name}", Plain(believed[name].GetValue()), Plain(held[name]));

        // Missing, empty and false all become "0", so a counter that one side hasn't created yet
        // agrees with an unused one on the other. Lower case makes a .NET "True" equal to a JSON
        // "true".
        static string Plain(object? count) => $"{count}".ToLowerInvariant() is var text and not ("" or "false") ? text : "0";
    }

    /// <summary>
    /// Compares amounts by item number. A stack that is missing counts as 0, so it agrees with an
    /// empty stack on the other side. Items that the client's table doesn't know are skipped.
    /// </summary>
    private static IEnumerable<SharedFact> Stacks(JsonObject held)
    {
        List<int> believed = [];
        foreach (var stack in Client.Bag) believed.Add(stack.Data!.ID);
        return from item in held.Select(stack => int.Parse(stack.Key)).Union(believed)
            where Client.Item.Item(item) is not null
            select Of($"item {item} {Client.Item.Item(item)!.Name}", Client.Bag.Item(item)?.Amount ?? 0, (held[$"{item}"] as JsonObject)?.Int("Amount") ?? 0);
    }

    /// <summary>Those that nobody wears.</summary>
    private static IEnumerable<SharedFact> Pieces(JsonObject held)
    {
        // Both dictionaries are keyed by ReadID and hold the piece's whole array as text, so any
        // differing element shows. ToDictionary throws if two pieces share a ReadID.
        var believed = Client.Equip.GetInfo().ToDictionary(piece => piece.ReadID, piece => $"{piece.ToArray()}");
        // The server nests its pieces: the outer key is the kind, which must be in the client's
        // table, and the inner key is the number of the single piece, passed on to EquipInfo.
        var stored = held.Where(kind => Client.Equip.Item(int.Parse(kind.Key)) is not null).SelectMany(kind => kind.Value!.AsObject())
            .Select(piece => new EquipInfo(Read(piece.Value!), int.Parse(piece.Key))).ToDictionary(piece => piece.ReadID, piece => $"{piece.ToArray()}");
        // A piece that only one side has is set against "nothing", which makes it a disagreement.
        return stored.Keys.Union(believed.Keys)
            .Select(piece => Of($"piece {piece}", believed.GetValueOrDefault(piece, "nothing"), stored.GetValueOrDefault(piece, "nothing")));
    }

    private static IEnumerable<SharedFact> Heroes(JsonObject held)
    {
        // The client's numbers are turned into text to match the JSON keys; otherwise the union
        // couldn't merge the two.
        foreach (var id in held.Select(hero => hero.Key).Union(Client.Me.UnSortMyHeros.Select(hero => $"{hero.Data.ID}")))
        {
            if (Client.Hero.Item(int.Parse(id)) is null) continue;
            var believed = Client.Me.GetMyHero(int.Parse(id));
            var stored = held[id] is { } hero ? new HeroInfo(Read(hero)) : null;
            // Presence is a fact of its own, and it comes first: the details below need both
            // heroes, and a hero missing on one side is reported once instead of once per detail.
            yield return Of($"hero {id}", believed is null ? "nobody" : "one", stored is null ? "nobody" : "one");
            if (believed is null || stored is null) continue;
            // Zip pairs by position, which works because both lists come from Growth with the same
            // rows in the same order.
            foreach (var (ours, theirs) in Growth(believed).Zip(Growth(stored))) yield return Of($"hero {id}, {ours.Name}", ours.Value, theirs.Value);
        }
    }

    /// <summary>
    /// Each row is one fact per hero, so a failure names the part that differs. Rows must not
    /// depend on the hero: leaving one out for some heroes would shift the pairs in the caller's
    /// Zip.
    /// </summary>
    private static IEnumerable<(string Name, string Value)> Growth(HeroInfo hero) =>
    [
        ("level", $"{hero.Level.Level} and {hero.Level.Exp} experience"),
        ("rank", $"{(int)hero.Rank}"),
        ("rating", $"{(int)hero.Rating} and stones {JArray.From(hero.SpiritStones, stone => stone.Equiped)}"),
        ("skills", $"{JArray.From(hero.Skills, skill => new JArray { skill.Data!.ID, skill.Rating, skill.BaseLevel, skill.Unlocked })}"),
        ("talents", $"{JArray.From(hero.Talents, talent => talent.toArray())}"),
        ("pieces", $"{JArray.From(hero.Equips, piece => piece?.ToArray())}"),
        ("chapters", $"{JArray.From(hero.Historys, chapter => chapter?.Equiped)}"),
        ("meridians", $"{hero.Meridian?.MeridianRank}, {hero.Meridian?.MeridianLevel} and {hero.Meridian?.StoneInNextLevel} stones"),
        ("mantras", $"{JArray.From(hero.Mantras.Values, mantra => mantra.toJson())}"),
    ];

    /// <summary>
    /// A team that is null in the client gives no fact. The others are compared as hero numbers in
    /// order, with empty places dropped on both sides: 8001, null, 8003 reads "8001 8003".
    /// </summary>
    private static IEnumerable<SharedFact> Teams(ServerPlayer me) =>
        from team in new (string Name, TeamInfo? Believed, JsonArray Held)[]
        {
            ("idle", Client.Campaign.Team, me.IdleTeam),
            ("trial", Client.Trial.GetTeam(), me.State.Object("Trial").Array("Team")),
            ("maze", Client.Maze.Team, me.State.Object("Maze").Array("Team")),
            ("arena", Client.Arena.DefenceTeam, me.TeamOf("Arena")),
            ("mine", Client.Mine.Team, me.TeamOf("Mine")),
            ("glory", Client.Glory.Team, me.TeamOf("Glory")),
            ("world boss", Client.WorldBoss.Team, me.TeamOf("WorldBoss")),
        }
        where team.Believed is not null
        select Of($"{team.Name} team", string.Join(' ', team.Believed.GetIDList().OfType<int>()), string.Join(' ', team.Held.OfType<JsonNode>()));

    /// <summary>The client reads what the server has stored, so that both are told in the same words.</summary>
    private static JObject Read(JsonNode stored) => JObject.Parse(stored.ToJsonString())!;
}
