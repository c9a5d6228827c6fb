namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>Everybody's points in one round of an activity.</summary>
internal sealed class RoundScores
{
    private const int Rivals = 12;

    public Dictionary<string, long> Points { get; set; } = [];

    public long Of(string player) => Points.GetValueOrDefault(player);
    public long Add(Player me, long points) => Points[me.Id] = Of(me.Id) + points;

    /// <summary>A round begins with some residents on its board, each with a multiple of <paramref name="step"/>.</summary>
    /// <param name="onBegin">Runs once for each round.</param>
    public static RoundScores Open(World world, string kind, Offer round, int step, int mostSteps, Action? onBegin = null)
    {
        var id = $"{kind}.{round.Id}";
        if (world.Read<RoundScores>(id) is not null) return world.Change<RoundScores>(id);
        var scores = world.Change<RoundScores>(id);
        foreach (var card in world.Dice.Some(world.ResidentCards.Where(card => card.Level >= 20), Rivals))
            scores.Points[card.Id] = step * world.Dice.Next(1, mostSteps);
        onBegin?.Invoke();
        return scores;
    }
}
