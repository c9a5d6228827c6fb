namespace Tests.Routes;

using System.Text.Json.Nodes;

internal static class Json
{
    public static IEnumerable<JsonNode> Children(JsonNode? node) =>
        (node is JsonObject members ? members.Select(member => member.Value) : node as JsonArray ?? []).OfType<JsonNode>();

    /// <summary>Everything below a node.</summary>
    public static IEnumerable<JsonNode> Below(JsonNode? node) => Children(node).SelectMany(child => Below(child).Prepend(child));

    /// <summary>The plain values of a tree that another one hasn't in the same place. Nothing counts as no, nought and the empty text.</summary>
    public static IEnumerable<JsonNode> Unlike(JsonNode? tree, JsonNode? other) => tree switch
    {
        JsonObject members => members.SelectMany(member => Unlike(member.Value, (other as JsonObject)?[member.Key])),
        JsonArray list => list.SelectMany((element, index) => Unlike(element, (other as JsonArray)?.ElementAtOrDefault(index))),
        null => [],
        _ => JsonNode.DeepEquals(tree, other) || other is null && tree.ToString() is "false" or "0" or "" ? [] : [tree],
    };
}
