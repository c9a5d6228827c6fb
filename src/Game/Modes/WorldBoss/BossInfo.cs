namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>A field in which many fight one boss, and how the player stands there. There is no win or loss, only damage.</summary>
public abstract class BossInfo(BossData data) : MapInfo(data)
{
    public new BossData Data => data;
    public int ID { get; protected init; }

    /// <summary>Seconds since Monday midnight.</summary>
    public long OpenTime { get; protected set; }
    public long CloseTime { get; protected set; }

    /// <summary>The server sends him the field's news.</summary>
    public bool IsEnter { get; protected set; }

    /// <summary>All players' damage, and his own, as the server has last told.</summary>
    public long TotalDamage { get; set; }
    public long MyDamage { get; set; }

    /// <summary>When his team fell; 0 while it stands.</summary>
    public long DeadTime { get; protected set; }
    public int PlayedTimes { get; protected set; }
    public int GemReviveTimes { get; protected set; }

    /// <summary>0 for none.</summary>
    public int Ranking { get; set; }
    public List<BossLeaderPlayer> Leader { get; protected set; } = [];
    public List<BossBuff> ActiveBuffList { get; protected set; } = [];

    /// <summary>The stamp of the server's list of leaders, and that of the list held here.</summary>
    public long LeaderUpdated { get; protected set; }
    public long _LeaderUpdated { get; protected set; }

    public override bool CanBoostFight => false;

    /// <summary>The floor that is being fought for, from 1.</summary>
    public int CurrentDamageLevel => (int)(TotalDamage / Data.Life) + 1;
    public long DamageSinceThisLevel => TotalDamage % Data.Life;
    public long DamageToNextLevel => Data.Life - DamageSinceThisLevel;
    public int CurrentBossLevel => Data.GetLevelByDamage(TotalDamage);

    public abstract bool IsOpening { get; }

    /// <summary>Negative once it has closed this week.</summary>
    public abstract int TimeBeforeOpen { get; }
    public abstract int TimeSinceOpen { get; }
    public abstract int TimeBeforeClose { get; }

    /// <summary>Seconds until the fallen team may fight again.</summary>
    public abstract int TeamReviveCD { get; }
    public abstract int GemReviveCost { get; }

    public BossReward? GetNowReward() => Ranking < 1 ? null : Data.RewardList.Find(reward => reward.Ranking >= Ranking);

    /// <summary>The fight is automatic, whatever he has chosen for others.</summary>
    public override void OnGameReady()
    {
        base.OnGameReady();
        UIInterface.ToggleAutoAttack(true);
    }

    public override void GameWin(Action<bool>? onDone) => onDone?.Invoke(true);
    public override void GameFail(Action<bool>? onDone) => onDone?.Invoke(true);
    public override GameReward OnKillEnemy(EnemyDef enemyDef) => new();

    /// <summary>To the boss's board, as from the pause.</summary>
    public override void OnResultLost() => UI.Interface.ExitGame(UIBackType.Main);

    public abstract void Enter(Action<bool>? onDone);
    public abstract void Leave(Action<bool>? onDone);

    /// <summary>Begins a life of the team.</summary>
    public abstract void Start(Action<bool>? onDone);

    /// <summary>Ends it, with the damage that hasn't been reported yet.</summary>
    public abstract void BattleOver(long thisDamage, Action<bool>? onDone);
    public abstract void GemRevive(Action<bool>? onDone);
    public abstract void UpdateLeader(Action<bool>? onDone);
    public abstract void UpdateLeaderDamage(Action<bool>? onDone);
    public abstract void OnDamageChange(JArray args);
    public abstract void OnRankingChange(JArray args);
    public abstract void OnLeaderChange(JArray args);
}
