namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>So many of something; [id, amount] on the wire.</summary>
internal readonly record struct Pair(int Id, int Amount)
{
    public JsonArray ToJson() => [Id, Amount];
}
