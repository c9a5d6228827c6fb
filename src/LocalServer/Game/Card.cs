namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>The small public side of a player as of the last commit that touched him. Lists over everybody read these.</summary>
internal sealed class Card
{
    public string Id { get; init; } = "";
    public string Name { get; init; } = "";
    public int Level { get; init; }
    public int Power { get; init; }
    public bool IsResident { get; init; }

    /// <summary>The player object that the client reads.</summary>
    public JsonObject Shown { get; init; } = [];

    /// <summary>What boards rank by, and searches look for.</summary>
    public Dictionary<string, long> Scores { get; init; } = [];

    public long Score(string name) => Scores.GetValueOrDefault(name);

    /// <summary>A copy of the player object for a reply, to which more may be added.</summary>
    public JsonObject ToJson() => Shown.Copy();
}
