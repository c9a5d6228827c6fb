namespace Game;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The place that a team holds, facing where its enemies come from.</summary>
public class DefenseRoadLine : Component
{
    private const float DegreesApart = 14;

    /// <summary>How far off a wave appears.</summary>
    public float spawnRadius = 10;

    /// <summary>The wave in play.</summary>
    [State] public int CurrentArea = -1;

    /// <summary>Goes on to the next wave, which appears on an arc ahead and attacks at once.</summary>
    public List<Enemy> SpawnWave(EnemyGroup[] groups)
    {
        var defs = groups[++CurrentArea].Enemys;
        List<Enemy> wave = [];
        foreach (var (i, def) in defs.Index())
        {
            float bearing = Host.Angles.Y + (i - (defs.Length - 1) / 2f) * DegreesApart;
            var place = Host.Position + Vector3.Transform(Vector3.UnitZ * spawnRadius, Angles3.ToRotation(Vector3.UnitY * bearing));
            if (Enemy.CreateEnemy(place, Angles3.ToRotation(Vector3.UnitY * (bearing + 180)), def) is not { } enemy) continue;
            enemy.Host.Position = place;
            enemy.ActiveSelf();
            enemy.characterAi.AutoFindPath = true;
            wave.Add(enemy);
        }
        return wave;
    }
}

public class DefenseRoadLineManager : Singleton<DefenseRoadLineManager>
{
    public List<DefenseRoadLine> RoadLines = [];
    [State] public int CurrentRoadLineIndex;

    public DefenseRoadLine CurrentRoadLine => RoadLines[CurrentRoadLineIndex];

    public DefenseRoadLine ChooseRoadLine(int lineIndex)
    {
        CurrentRoadLineIndex = lineIndex;
        CurrentRoadLine.Host.Active = true;
        return CurrentRoadLine;
    }
}
