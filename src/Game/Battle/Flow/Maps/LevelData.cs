namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What the player fights on a map, wave by wave.</summary>
public class LevelData() : IToJson
{
    public int RoadLine;
    public EnemyGroup[] EnemyGroups { get; set; } = [];

    /// <summary>The enemies of all groups.</summary>
    public IEnumerable<EnemyDef> Enemies => EnemyGroups.SelectMany(group => group.Enemys);

    public LevelData(JObject json) : this() => EnemyGroups = json["EnemyGroups"].OptArray().ToArray(group => new EnemyGroup(group.AsObject()));

    public LevelData(LevelData other) : this()
    {
        RoadLine = other.RoadLine;
        EnemyGroups = Array.ConvertAll(other.EnemyGroups, group => new EnemyGroup(group));
    }

    public JObject ToJson() => new() { ["EnemyGroups"] = JArray.From(EnemyGroups) };

    /// <summary>Forgets what was made for one battle, so that the layout can serve the next.</summary>
    public void Release()
    {
        foreach (var enemy in Enemies)
        {
            enemy.HeroInfo = null;
            enemy.Rewards = null;
        }
        foreach (var group in EnemyGroups) group.Team = null;
    }
}

/// <summary>The enemies of one wave or duel.</summary>
public class EnemyGroup() : IToJson
{
    /// <summary>The camera's heading for this fight, in degrees.</summary>
    public float Camera;
    public EnemyDef[] Enemys { get; set; } = [];

    /// <summary>The same by the batch in which they appear.</summary>
    public List<List<EnemyDef>> EnemyList { get; } = [];

    /// <summary>Where the enemies are another player's heroes.</summary>
    public TeamInfo? Team { get; set; }

    public EnemyGroup(JObject json) : this()
    {
        Enemys = json["Enemys"].OptArray().ToArray(enemy => new EnemyDef(enemy.AsObject()));
        SetBatch(Enemys);
    }

    public EnemyGroup(EnemyGroup other) : this()
    {
        Team = other.Team;
        Enemys = Array.ConvertAll(other.Enemys, enemy => new EnemyDef(enemy));
        SetBatch(Enemys);
    }

    /// <summary>Another player's team as enemies.</summary>
    public EnemyGroup(TeamInfo team) : this()
    {
        Team = team;
        Enemys = [.. team.Members.Select(hero => new EnemyDef(hero))];
        SetBatch(Enemys);
    }

    public void SetBatch(EnemyDef[] enemies)
    {
        EnemyList.Clear();
        foreach (var enemy in enemies)
        {
            while (EnemyList.Count <= enemy.AppearBatch) EnemyList.Add([]);
            EnemyList[enemy.AppearBatch].Add(enemy);
        }
    }

    public JObject ToJson() => new() { ["Enemys"] = JArray.From(Enemys) };
}
