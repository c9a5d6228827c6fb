namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A spot that piles up goods for its owner, and the map of a fight for it.</summary>
public class MineInfo : DuelMapInfo
{
    public int ID { get; }
    public long StartTime { get; private set; }
    public long EndTime { get; private set; }
    public long LastRewardTime { get; internal set; }

    /// <summary>The end of the shield that signs have bought, and how many were used.</summary>
    public long ProtectTime { get; private set; }
    public int ProtectCount { get; private set; }

    /// <summary>When another player began to fight for it.</summary>
    public long LockTime { get; private set; }
    public int RobCount { get; internal set; }
    public MineEnemy? CurrentOwner { get; private set; }

    /// <summary>What the next fight is for.</summary>
    public MineOperationType OperationType { get; set; }

    /// <param name="isOwn">The player's own spot may come without its owner.</param>
    public MineInfo(JToken json, bool isOwn = false) : base(Client.Mine.MineDatas[json["MineID"].OptInt(1)])
    {
        ID = json["ID"].AsInt();
        ReadTimes(json);
        ProtectCount = json["ProtectCount"].OptInt();
        LockTime = json["LockTime"].OptLong();
        CurrentOwner = json["Player"].IsObject ? PlayerInfo.Read<MineEnemy>(json["Player"]) : isOwn ? MineEnemy.OfMe(Client.Mine.Team) : null;
    }

    private static long Now => Client.System.NowTimeStamp;

    public new MineData Data => (MineData)base.Data;
    public override Opponent? Opponent => CurrentOwner;
    public bool IsOccupied => CurrentOwner is not null;
    public bool IsMyMine => CurrentOwner is { IsMe: true };
    public bool IsLocked => LockTime > 0 && Now - LockTime <= Client.Game.DefaultTimeLimit;
    public bool IsOutDate => EndTime != 0 && EndTime < Now;
    public long RemainSafeTime => Math.Max(0, (Now < ProtectTime ? ProtectTime : StartTime + Data.SafeTime) - Now);
    public bool InSafeTime => IsOccupied && RemainSafeTime > 0;
    public long OwnTime => IsOccupied ? Math.Min(Now, EndTime != 0 ? EndTime : StartTime + Data.OwnTime) - StartTime : 0;
    public int RemainUseProtectCount => Math.Max(0, Math.Min(Client.Mine.ProtectSign.NowAmount, Client.Mine.MaxUseProtectCount - ProtectCount));

    /// <summary>How long it has yielded since the last collection.</summary>
    public int Minutes => IsOccupied ? (int)Math.Max(0, ((IsOutDate ? EndTime : Now) - (LastRewardTime != 0 ? LastRewardTime : StartTime)) / 60) : 0;
    public bool HaveResource => Minutes > 0;
    public List<ItemAmount> NowResourceCount => OfPile(pile => pile);
    public List<ItemAmount> ExpectNowLoss => OfPile(Loss);
    public List<ItemAmount> ExpectRobProfit => OfPile(pile => (int)(Data.Attack * (pile - Loss(pile))));

    private int Loss(int pile) => (int)(pile - pile * MathF.Pow(1 - Data.Attack, RobCount));
    private List<ItemAmount> OfPile(Func<int, int> part) => Data.OutPutItems.ConvertAll(output => new ItemAmount(output.Data, part(output.Amount * Minutes)));

    private void ReadTimes(JToken json)
    {
        StartTime = json["StartTime"].OptLong();
        EndTime = json["EndTime"].OptLong();
        LastRewardTime = json["LastRewardTime"].OptLong();
        ProtectTime = json["ProtectTime"].OptLong();
        RobCount = json["RobCount"].OptInt();
    }

    /// <summary>The owner's team, and the pile as it is now.</summary>
    /// <param name="onDone">False also when the spot has changed hands since its page came.</param>
    public void GetTeam(Action<bool>? onDone) => Client.DataPack.RequestValue("Mine", "GetDetailInfo", [ID], reply =>
    {
        if (reply[0] is not JObject detail) return true;
        if (detail["StartTime"].OptLong(StartTime) != StartTime) return false;
        (CurrentOwner ??= new MineEnemy()).InitTeamInfo(detail);
        ReadTimes(detail);
        return true;
    }, (_, isCurrent) => onDone?.Invoke(isCurrent));

    /// <summary>The player's occupation begins now, guarded by those who have taken the spot.</summary>
    public void SetToMe()
    {
        CurrentOwner = MineEnemy.OfMe(Client.Mine.BattleTeam);
        StartTime = Now;
        EndTime = Now + Data.OwnTime;
        LastRewardTime = 0;
        ProtectTime = 0;
        ProtectCount = 0;
        RobCount = 0;
        Client.Mine.MyMine = this;
    }

    /// <summary>A free spot is taken without a fight.</summary>
    public override void StartGame(Action<bool>? onDone = null)
    {
        bool isOccupying = OperationType == MineOperationType.Occupy, isFree = !IsOccupied;
        Client.DataPack.Request("Mine", "Start", [ID, isOccupying], reply =>
        {
            Client.System.DailyValue[isOccupying ? "MineOccupyTimes" : "MineAttackTimes"] = reply[0].AsInt();
            if (isFree) return;
            InitEnemy();
            Client.EventMgr.SendEvent(EventEnum.Game_Mine_Start);
            Enter(GameMode.Mine, Client.Mine.BattleTeam, Client.Arena.TimeLimit);
            if (!isOccupying) Client.Mine.SyncInfo(Client.Mine.BattleTeam);
        }, isStarted =>
        {
            if (isStarted && isFree) Occupy(onDone);
            else onDone?.Invoke(isStarted);
        });
    }

    private void Occupy(Action<bool>? onDone) => Client.DataPack.Request("Mine", "Occupy", [ID], _ =>
    {
        SetToMe();
        Client.EventMgr.SendEvent(EventEnum.Game_Mine_Start);
    }, onDone);

    public override void GameWin(Action<bool>? onDone) => Client.DataPack.Request("Mine", "Win", [ID, (int)OperationType], reply =>
    {
        if (OperationType == MineOperationType.Attack) Client.Bag.ApplyItemAmount(reply[0].GetArray());
        Client.EventMgr.SendEvent(EventEnum.Game_Mine_End, true, OperationType);
    }, onDone);

    /// <summary>Until now the victory board has needed the beaten owner.</summary>
    public override void OnVictoryShown()
    {
        if (OperationType == MineOperationType.Occupy) SetToMe();
    }

    /// <summary>A loss changes nothing, so the server isn't told.</summary>
    public override void GameFail(Action<bool>? onDone)
    {
        onDone?.Invoke(true);
        Client.EventMgr.SendEvent(EventEnum.Game_Mine_End, false, OperationType);
    }

    /// <summary>Gives the own spot up; its pile is paid.</summary>
    public void Abandon(Action<bool>? onDone)
    {
        if (!IsMyMine) return;
        Client.DataPack.Request("Mine", "Abandon", [ID], reply =>
        {
            Client.Mine.MyMine = null;
            CurrentOwner = null;
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
        }, onDone);
    }

    public void UseProtect(int count, Action<bool>? onDone)
    {
        if (!IsMyMine) return;
        Client.DataPack.Request("Mine", "UseProtect", [ID, count], reply =>
        {
            Client.Bag.FindItemByType(ItemType.ProtectSign)?.SetAmount(reply[0].AsInt(), null);
            ProtectCount = reply[1].AsInt();
            ProtectTime = reply[2].AsLong();
        }, onDone);
    }
}
