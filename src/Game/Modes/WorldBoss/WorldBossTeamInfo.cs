namespace GameClient;

/// <summary>A team of five places that stand in groups of three.</summary>
public class WorldBossTeamInfo : TeamInfo
{
    public const int Places = 5;
    private const int heroLimitPerGroup = 3;

    public WorldBossTeamInfo() { }
    public WorldBossTeamInfo(TeamInfo other) : base(other) => HerosLimit = Places;

    /// <summary>Each group by itself, by career; within the first career the strongest leads, within the others the shortest reach.</summary>
    public override void SortHeros()
    {
        if (!AutoArrange) return;
        for (int i = 0; i < Heros.Count; i++)
            for (int j = i + 1; j < Heros.Count && j / heroLimitPerGroup == i / heroLimitPerGroup; j++)
                if (Heros[i] is { } ahead && Heros[j] is { } behind && Sides.LineRank(behind).CompareTo(Sides.LineRank(ahead)) < 0) SwapHeroPos(i, j);
    }
}
