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

    public MineInfo(JToken json) : base(Client.Mine.MineDatas[json["MineID"].OptInt(1)])
    {
        ID = json["ID"].AsInt();
        Read(json);
    }

    private static long Now => Client.System.NowTimeStamp;

    public new MineData Data => (MineData)base.Data;
    public override Opponent? Opponent => CurrentOwner;
    public bool IsOccupied => CurrentOwner is not null;
    public bool IsMyMine => CurrentOwner is { IsMe: true };
    public bool IsLocked => LockTime > 0 && Now - LockTime <= Client.Game.DefaultTimeLimit;
    public bool IsOutDate => EndTime != 0 && EndTime < Now;
    public long RemainSafeTime => Math.Max(0, Math.Max(ProtectTime, StartTime + Data.SafeTime) - Now);
    public bool InSafeTime => IsOccupied && RemainSafeTime > 0;
    public long OwnTime => IsOccupied ? Math.Min(Now, EndTime) - StartTime : 0;
    public int RemainUseProtectCount => Math.Max(0, Math.Min(Client.Mine.ProtectSign.NowAmount, Client.Mine.MaxUseProtectCount - ProtectCount));

    /// <summary>Since the last collection.</summary>
    public int Minutes => IsOccupied ? (int)Math.Max(0, (Math.Min(Now, EndTime) - Math.Max(LastRewardTime, StartTime)) / 60) : 0;
    public bool HaveResource => Minutes > 0;
    public List<ItemAmount> NowResourceCount => OfPile(pile => pile);
    public List<ItemAmount> ExpectNowLoss => OfPile(Loss);
    public List<ItemAmount> ExpectRobProfit => OfPile(pile => (int)(Data.Attack * (pile - Loss(pile))));

    private int Loss(int pile) => (int)(pile - pile * MathF.Pow(1 - Data.Attack, RobCount));
    private List<ItemAmount> OfPile(Func<int, int> part) => Data.OutPutItems.ConvertAll(output => new ItemAmount(output.Data, part(output.Amount * Minutes)));

    private void Read(JToken json)
    {
        (StartTime, EndTime, LastRewardTime) = (json["StartTime"].OptLong(), json["EndTime"].OptLong(), json["LastRewardTime"].OptLong());
        (ProtectTime, ProtectCount) = (json["ProtectTime"].OptLong(), json["ProtectCount"].OptInt());
        (LockTime, RobCount) = (json["LockTime"].OptLong(), json["RobCount"].OptInt());
        CurrentOwner = json["Player"].IsObject ? PlayerInfo.Read<MineEnemy>(json["Player"]) : null;
    }

    /// <summary>The spot as it is now, with its owner's team.</summary>
    public void GetTeam(Action<bool>? onDone) => Client.DataPack.Request("Mine", "GetDetailInfo", [ID], reply => Read(reply[0]), onDone);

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
        }, isStarted =>
        {
            if (isStarted && isFree) Occupy(onDone);
            else onDone?.Invoke(isStarted);
        });
    }

    private void Occupy(Action<bool>? onDone) => Client.DataPack.Request("Mine", "Occupy", [ID], reply =>
    {
        Read(reply[0]);
        Client.Mine.MyMine = this;
        Client.EventMgr.SendEvent(EventEnum.Game_Mine_Start);
    }, onDone);

    /// <summary>The beaten owner stays for the victory board; whose the spot is now comes with the next page.</summary>
    public override void GameWin(Action<bool>? onDone) => Client.DataPack.Request("Mine", "Win", [ID, (int)OperationType], reply =>
    {
        Client.Bag.ApplyItemAmount(reply[0].AsArray());
        Client.EventMgr.SendEvent(EventEnum.Game_Mine_End, true, OperationType);
    }, onDone);

    /// <summary>A loss changes nothing, so the server isn't told.</summary>
    public override void GameFail(Action<bool>? onDone)
    {
        onDone?.Invoke(true);
        Client.EventMgr.SendEvent(EventEnum.Game_Mine_End, false, OperationType);
    }

    /// <summary>Gives the own spot up; its pile is paid.</summary>
    public void Abandon(Action<bool>? onDone) => Client.DataPack.Request("Mine", "Abandon", [ID], reply =>
    {
        (Client.Mine.MyMine, CurrentOwner) = (null, null);
        Client.Bag.ApplyItemAmount(reply[0].AsArray());
    }, onDone);

    public void UseProtect(int count, Action<bool>? onDone) => Client.DataPack.Request("Mine", "UseProtect", [ID, count], reply =>
    {
        Client.Bag.FindItemByType(ItemType.ProtectSign)?.SetAmount(reply[0].AsInt(), null);
        (ProtectCount, ProtectTime) = (reply[1].AsInt(), reply[2].AsLong());
    }, onDone);
}
