using Engine;
using GameClient;
using Vesk;

/// <summary>The places of the boss's room.</summary>
public class WorldBossRoadLine : Singleton<WorldBossRoadLine>
{
    public SceneObject BossSpawnPoint, CameraTarget;
    public WorldBossPlayerSpawns PlayerSpawnPoint;

    public FakeWorldBoss CreateBoss(EnemyDef enemyDef) => FakeWorldBoss.Create(BossSpawnPoint.Position, BossSpawnPoint.Rotation, enemyDef);
}

/// <summary>Where the player's team comes in, and those of the others.</summary>
public class WorldBossPlayerSpawns : Component
{
    /// <summary>At least three. The second or the third stays empty.</summary>
    public SceneObject[] spawns;
    public SceneObject MineSpawnTran;

    /// <summary>The places up to <see cref="otherIndex"/> are taken.</summary>
    [State] private SceneObject[] othersSpawns = [];
    [State] private int otherIndex = -1;

    protected override void OnCreated()
    {
        int unused = Dice.Range(1, 3);
        othersSpawns = [.. spawns.Where((_, index) => index != unused)];
        othersSpawns.Unset();
    }

    public SceneObject GetMinePosition() => MineSpawnTran;

    public SceneObject? GetNextPosition(bool isMine)
    {
        if (isMine) return MineSpawnTran;
        if (otherIndex + 1 < othersSpawns.Length) return othersSpawns[++otherIndex];
        Log.Info("没有多余位置");
        return null;
    }

    public void ReleasePosition(SceneObject point)
    {
        int place = Array.IndexOf(othersSpawns, point);
        if (place < 0 || place > otherIndex) return;
        othersSpawns[place] = othersSpawns[otherIndex];
        othersSpawns[otherIndex] = point;
        otherIndex--;
    }
}
