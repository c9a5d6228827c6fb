namespace GameClient;

/// <summary>A map on which the enemies are another player's heroes. Nothing drops there.</summary>
public abstract class DuelMapInfo(MapData data) : MapInfo(data)
{
    /// <summary>Whom the running or last fight is against.</summary>
    public abstract Opponent? Opponent { get; }

    public override bool CanAutoFight => false;

    public override void InitEnemy()
    {
        var team = Opponent?.Team ?? new TeamInfo();
        team.MakeExtraEffect();
        var layout = Data.LevelData ??= new LevelData();
        layout.EnemyGroups = [new EnemyGroup(team) { Camera = layout.EnemyGroups.FirstOrDefault()?.Camera ?? 0 }];
    }

    public override void InitDrop() { }
    public override int GetKillGoldReward(EnemyDef enemyDef) => 0;
    public override List<ItemData> GetKillDropItems(EnemyDef enemyDef) => [];

    /// <summary>The victory board has shown all its parts.</summary>
    public virtual void OnVictoryShown() { }
}
