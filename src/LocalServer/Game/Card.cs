namespace LocalServer.Game;

using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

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

    /// <summary>A guess, to be compared with <see cref="Strength.OfBestTeam"/>: <see cref="Power"/> is that of all his heroes together.</summary>
    [JsonIgnore]
    public double TeamPower => Power * Math.Min(1, (double)Player.TeamSize / Roster.SizeAt(Level));

    public long Score(string name) => Scores.GetValueOrDefault(name);

    /// <summary>A copy of the player object for a reply, to which more may be added.</summary>
    public JsonObject ToJson() => Shown.Copy();
}
