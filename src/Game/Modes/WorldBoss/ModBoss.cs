namespace GameClient;

/// <summary>What any mode with a shared boss has: a team, and pills to take into the fight.</summary>
public abstract class ModBoss : ClientModule
{
    protected readonly OrderedDictionary<int, BossBuff> buffList = [];

    /// <summary>Null until it has been fetched or saved.</summary>
    public TeamInfo? Team { get; protected set; }

    /// <summary>The pills of which one each is taken at every start and revival.</summary>
    public OrderedDictionary<int, BossBuff> ChooseBossBuffs { get; } = [];

    /// <summary>All four in seconds.</summary>
    public abstract int HeroReviveCD { get; }
    public abstract int HeroGodTime { get; }
    public abstract int TeamReviveCD { get; }
    public abstract int BossFaintTime { get; }
    public abstract string MatchRule { get; }

    public abstract SystemFunc? GetFunc();
    public abstract void GetTeam(Action<bool>? onDone);
    public abstract void SetTeam(TeamInfo team, Action<bool>? onDone);

    public SystemFunc? GetAutoReviveFunc() => Client.FuncMgr.GetFunc("WorldBoss.AutoRevive");
    public BossBuff? GetBuff(int buffID) => buffList.GetValueOrDefault(buffID);
    public List<BossBuff> GetBuffList() => [.. buffList.Values];

    /// <summary>The chosen pills of which some are left.</summary>
    public List<BossBuff> GetActiveBuffList() => [.. ChooseBossBuffs.Values.Where(buff => buff.CanActivate)];

    public override void ResetData()
    {
        buffList.Clear();
        ChooseBossBuffs.Clear();
    }
}
