namespace Tests.Routes;

using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;

internal enum Flaw
{
    Negative,
    Huge,

    /// <summary>A list in which something stands twice.</summary>
    Repeated,

    /// <summary>What somebody else owns and he doesn't, or a player whom he has nothing to do with.</summary>
    Foreign,

    /// <summary>Of another form, empty, or just another value. That may be as good as the first, so it only mustn't do harm.</summary>
    Odd,
}

/// <param name="Parameter">The one whose argument is spoiled.</param>
/// <param name="Value">What was put in.</param>
internal sealed record Spoiled(Request Request, string Parameter, Flaw Flaw, JsonNode? Value);

/// <summary>Makes of a valid request all those in which one thing is wrong, so that each gets as far as the check that is meant for it.</summary>
internal sealed class Spoiler(Stage stage, Request valid, string rival, Random dice)
{
    private const int LongestList = 1000;

    private static readonly string[] OddValues = ["null", "0", "1", "0.5", "true", "\"\"", "\"x\"", "\"a|b.c-d\"", "[]", "[null]", "[[]]", "[[1]]", "{}"];

    private readonly JsonNode mine = stage.Stored("Player", valid.Player)!, his = stage.Stored("Player", rival)!;

    public IEnumerable<Spoiled> All() =>
        from argument in valid.Route.Parameters.Index()
        where valid.Arguments[argument.Index] is not null
        from node in Json.Below(valid.Arguments[argument.Index]).Prepend(valid.Arguments[argument.Index]!)
        from wrong in Flawed(node, argument.Item.ParameterType == typeof(Player)).Concat(OddValues.Select(odd => (Flaw: Flaw.Odd, Value: JsonNode.Parse(odd))))
        select new Spoiled(With(node, wrong.Value), argument.Item.Name!, wrong.Flaw, wrong.Value);

    private IEnumerable<(Flaw Flaw, JsonNode? Value)> Flawed(JsonNode node, bool isPlayer)
    {
        if (isPlayer) return Each(Flaw.Foreign, valid.Player, "-1", "899999", stage.World.ResidentCards.MinBy(card => card.Power)!.Id);
        return node.GetValueKind() switch
        {
            JsonValueKind.Number =>
            [
                .. Each(Flaw.Negative, -1, -7, int.MinValue, long.MinValue),
                // The second would be the valid number again, cut to 32 bits; the third, doubled, is negative.
                .. Each(Flaw.Huge, int.MaxValue, (1L << 32) + node.AsLong(), (1 << 30) + 1, long.MaxValue, 1e300),
                .. Each(Flaw.Foreign, [.. Foreign(node)]),
                .. Each(Flaw.Odd, node.AsLong() + 1, node.AsLong() - 1),
                .. Each(Flaw.Odd, [.. OtherItems(node)]),
            ],
            JsonValueKind.String => [.. Each(Flaw.Huge, new string('长', 20_000)), .. Each(Flaw.Foreign, [.. Foreign(node)]), .. Each(Flaw.Odd, "<b>", -1)],
            JsonValueKind.Array when node.AsArray() is [var first, ..] list && node.Parent == valid.Arguments =>
            [
                .. Each(Flaw.Repeated, list.Append(first).ToJson(element => element?.DeepClone())),
                .. Each(Flaw.Repeated, Enumerable.Repeat(first, LongestList).ToJson(element => element?.DeepClone())),
            ],
            _ => [],
        };
    }

    /// <summary>For one of his heroes, pieces, artifacts or orders: the rival's.</summary>
    private IEnumerable<JsonNode?> Foreign(JsonNode node)
    {
        var id = node.AsText()!;
        foreach (var kind in (string[])["Hero", valid.Route.Name.StartsWith("Artifact.") ? "Artifact" : "Equip"])
        {
            var own = Ids(mine, kind);
            if (node.GetValueKind() == JsonValueKind.Number && own.Contains(id) && Ids(his, kind).Except(own).FirstOrDefault() is { } other)
                yield return long.Parse(other);
        }
        if (Orders(valid.Player).Contains(id) && Orders(rival).LastOrDefault() is { } order) yield return order;

        static List<string> Ids(JsonNode player, string kind) =>
        [
            .. Json.Children(player[kind]).Where(entry => entry.AsObject().Count > 0).Select(entry => entry.GetPropertyName()),
            .. Json.Children(player["Hero"]).SelectMany(hero => Json.Children(hero[kind])).Select(worn => worn["ID"].AsText()).OfType<string>(),
        ];
    }

    /// <summary>For an item: one of every kind.</summary>
    private IEnumerable<JsonNode?> OtherItems(JsonNode node) => stage.World.Tables.Find("Item", node.AsLong() ?? 0)?.Bool("InBag") == true
        ? stage.World.Tables["Item"].GroupBy(item => item.Int("ItemType")).Select(kind => (JsonNode?)dice.Pick(kind).Id)
        : [];

    private IEnumerable<string?> Orders(string player) =>
        Json.Children(stage.Stored("Player.OrderBook", player)?["Open"]).Select(order => (string?)order["Number"]);

    private static IEnumerable<(Flaw, JsonNode?)> Each(Flaw flaw, params JsonNode?[] values) => values.Select(value => (flaw, value));

    private Request With(JsonNode node, JsonNode? value)
    {
        return valid with { Arguments = Copy(valid.Arguments)!.AsArray() };

        JsonNode? Copy(JsonNode? from) => from == node ? value?.DeepClone() : from switch
        {
            JsonArray list => list.ToJson(Copy),
            JsonObject members => new JsonObject(members.Select(member => KeyValuePair.Create(member.Key, Copy(member.Value)))),
            _ => from?.DeepClone(),
        };
    }
}
