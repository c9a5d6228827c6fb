namespace GameClient;

using Engine;
using Vesk;

/// <summary>The enemies that wait at every stop of a level's road, until they are drawn anew: a handful of its common ones, or one boss.</summary>
public class CampaignWaveInfo(CampaignInfo campaignInfo)
{
    private const int Fewest = 3, Most = 5;

    public bool IsFightBoss { get; private set; }
    public List<EnemyDef> WaveEnemyDefs { get; } = [];

    public void InitInfo(bool isFightBoss)
    {
        IsFightBoss = isFightBoss;
        SetWaveEnemy();
    }

    public void SetWaveEnemy()
    {
        var level = campaignInfo.Data;
        var candidates = level.GetEnemyList(IsFightBoss);
        var count = IsFightBoss || level is { Index: 0, Chapter.Index: 0 } ? 1 : Dice.Range(Fewest, Most + 1);
        WaveEnemyDefs.Clear();
        for (int i = 0; i < count && candidates.Count > 0; i++) WaveEnemyDefs.Add(candidates.Random()!);
    }
}
