namespace GameClient;

using Engine;
using Game;
using GameUI;

/// <summary>
/// A place to fight, and a battle's link to its feature: it starts the battle, makes its enemies, pays for kills and tells the
/// server how it ended.
/// </summary>
public abstract class MapInfo(MapData data)
{
    public MapData Data { get; protected set; } = data;

    /// <summary>What the last win has brought, for the dialog of a victory.</summary>
    public List<RewardItemInfo> GameWinRewards { get; protected set; } = [];

    public virtual LevelData? LevelData => Data.LevelData;
    public virtual PrimaryAttr AttrFactor => Data.AttrFactor;
    public virtual bool CanAutoFight => true;
    public virtual bool CanBoostFight => true;

    /// <summary>Asks the server where the feature has to, makes the enemies, and ends in <see cref="Enter"/>.</summary>
    public abstract void StartGame(Action<bool>? onDone = null);

    /// <summary>These two call <paramref name="onDone"/> once, with whether the server took the result.</summary>
    public abstract void GameWin(Action<bool>? onDone);
    public abstract void GameFail(Action<bool>? onDone);

    /// <summary>Rules of the map's own, in place of those of its mode.</summary>
    public virtual GameModeBase? CreateMode() => null;

    /// <summary>Makes this the map being played, and loads its scene.</summary>
    /// <param name="timeLimit">In seconds; 0 for the default.</param>
    protected void Enter(GameMode mode, TeamInfo? team, int timeLimit = 0, string? sceneName = null)
    {
        var game = Client.Game;
        game.MapInfo = this;
        game.Mode = mode;
        game.IsOnline = mode == GameMode.WorldBoss;
        game.GameInfo.Team = team;
        game.TimeLimit = timeLimit;
        game.EnemyArtifact = null;
        game.StartGame(sceneName ?? Data.SceneName);
    }

    public virtual void OnGameReady() => Client.Game.ActivateGame();

    /// <summary>The server hasn't taken the result, and the player has been told why. No result screen will lead him out.</summary>
    public virtual void OnResultLost() => UI.Interface.ExitGame(UIBackType.Back);

    public virtual void CloseGame()
    {
        if (GameManager.ins is { gameIsOver: false }) Client.EventMgr.SendEvent(EventEnum.GameScene_Abort, Client.Game.Mode, Data.MapID, 0);
        LevelData?.EnemyGroups.FirstOrDefault()?.Team?.RemoveExtraEffect();
        LevelData?.Release();
    }

    public virtual void InitEnemy()
    {
        foreach (var enemy in LevelData?.Enemies ?? [])
        {
            var hero = new HeroInfo(enemy.ID, enemy.Rank, enemy.Rating, enemy.Level, enemy.Level, 0, 0, 1, null);
            if (hero.Data is null) continue;
            foreach (var skill in hero.Skills) skill.Level = skill.BaseLevel = Math.Max(1, (int)(Data.SkillFactor * hero.Level));
            hero.CalcProperty();
            enemy.HeroInfo = hero;
        }
    }

    /// <summary>Rolls what drops, and deals it out among the enemies by their weights.</summary>
    public virtual void InitDrop()
    {
        List<ItemData> dropped = [.. Data.DropItems.SelectMany(drop => Enumerable.Repeat(drop.Item, CalcDrop(drop))).OfType<ItemData>()];
        Client.EventMgr.SendEvent(EventEnum.GameScene_CalcDrop, this, dropped);
        List<EnemyDef> enemies = [.. LevelData?.Enemies ?? []];
        foreach (var enemy in enemies) enemy.Rewards = enemy.Drop > 0 ? new GameReward() : null;
        var droppers = enemies.FindAll(enemy => enemy.Drop > 0);
        var total = droppers.Sum(enemy => enemy.Drop);
        foreach (var item in dropped)
        {
            var roll = Dice.Range(0, total);
            var dropper = droppers.Find(enemy =>
            {
                roll -= enemy.Drop;
                return roll < 0;
            });
            dropper?.Rewards!.DroppedItems.Add(item);
        }
    }

    public virtual int CalcDrop(DropItemData data) => Dice.Range(0, 100) < data.Probability ? Dice.Range(data.Min, data.Max + 1) : 0;

    public virtual GameReward OnKillEnemy(EnemyDef enemyDef)
    {
        var reward = new GameReward { GoldReward = GetKillGoldReward(enemyDef) };
        if (enemyDef.Rewards is { } carried) reward.Add(carried);
        Client.EventMgr.SendEvent(EventEnum.GameScene_KillEnemy, this, enemyDef, reward);
        Client.Game.GameInfo.Reward.Add(reward);
        return reward;
    }

    public virtual int GetKillGoldReward(EnemyDef enemyDef)
    {
        var gold = enemyDef.HeroInfo?.KillGoldReward ?? 0;
        return enemyDef.IsBoss ? (int)MathF.Ceiling(gold * Client.System.GetMiscValue<float>("Game.BossGoldBonus")) : gold;
    }

    public virtual List<ItemData> GetKillDropItems(EnemyDef enemyDef) => [.. enemyDef.Rewards?.DroppedItems ?? []];
}

/// <summary>The map of a scripted fight: it tells the server nothing and pays nothing.</summary>
public class HelpMapInfo(MapData data) : MapInfo(data)
{
    public override bool CanAutoFight => false;
    public override bool CanBoostFight => false;

    public override void StartGame(Action<bool>? onDone = null) { }
    public override void GameWin(Action<bool>? onDone) { }
    public override void GameFail(Action<bool>? onDone) { }
    public override GameReward OnKillEnemy(EnemyDef enemyDef) => new();
}
