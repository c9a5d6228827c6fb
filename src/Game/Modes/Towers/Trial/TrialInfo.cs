namespace GameClient;

using Game;
using NorPlugin.Data.Json;

/// <summary>A chest that a run of a trial fills. Every answer of the server replaces it, so keep its <see cref="Index"/> only.</summary>
/// <param name="WaveCount">The wave from which it can be opened.</param>
public record TrialBoxInfo(int Index, int WaveCount, List<ItemAmount> Items, bool Opened)
{
    public TrialBoxInfo(int index, JObject json)
        : this(index, json["WaveCount"].AsInt(), json["Items"].OptArray().ToList(item => new ItemAmount(item.AsArray())), json["Opended"].OptBool()) { }
}

/// <summary>A level of a trial as this player knows it, and the map of its fight.</summary>
public class TrialInfo(TrialData data) : MapInfo(data)
{
    public new TrialData Data { get; } = data;
    public List<TrialBoxInfo> Rewards { get; private set; } = [];

    /// <summary>It has been won at least once.</summary>
    public bool IsWin { get; private set; }

    public int GotReward { get; private set; }

    /// <summary>The wave of the last chest: clearing it wins.</summary>
    public int MaxWave { get; private set; }

    public TeamInfo Team => Client.Trial.GetTeam();
    public TrialInfo? PrevInfo => Data.Chapter.Trials.GetValueOrDefault(Data.Index - 1);
    public bool Unlocked => PrevInfo?.IsWin ?? true;
    public int TodayPlayedTimes => Data.Chapter.TodayPlayedTimes;
    public int RemainPlayTimes => Data.Chapter.RemainPlayTimes;
    public float TrailDropProbPer => Data.Chapter.TrailDropProb / 100f;
    public bool CanEnter => GetEnterState() == CampaignEnterState.CanEnter;
    public int SweepGemCost => Client.System.GetMiscValue<int>("Trial.GemSweepCost");

    private static int CurrentWave => GameModeTrial.Ins?.CurrentWave ?? 0;

    public void Init(JObject levelState)
    {
        GotReward = levelState["GotReward"].OptInt();
        IsWin = levelState["IsWin"].OptBool();
        Rewards = [.. levelState["Boxs"].OptArray().Select((box, index) => new TrialBoxInfo(index, box.AsObject()))];
        MaxWave = Rewards.Select(box => box.WaveCount).DefaultIfEmpty().Max();
    }

    /// <summary>The weekday is no part of it: the server judges that.</summary>
    public CampaignEnterState GetEnterState() =>
        !Unlocked ? CampaignEnterState.Locked
        : Client.Me.Level.NowLevel < Data.EnterLevel ? CampaignEnterState.RequireLevel
        : RemainPlayTimes == 0 ? CampaignEnterState.Limited
        : CampaignEnterState.CanEnter;

    public CampaignEnterState GetSweepState(int count, bool useGem) =>
        !CanEnter ? GetEnterState()
        : count < 1 || Data.Chapter.PlayLimit > 0 && RemainPlayTimes < count ? CampaignEnterState.Limited
        : useGem && Client.Me.Gem.Amount < count * SweepGemCost ? CampaignEnterState.NoGem
        : Data.Chapter.TodayCanEnter ? CampaignEnterState.CanEnter
        : CampaignEnterState.NotToday;

    public bool CanSweep(int count, bool useGem) => GetSweepState(count, useGem) == CampaignEnterState.CanEnter;

    public List<HeroInfo> GetAvailableHeros() =>
        Client.Me.GetMyHeros().FindAll(hero => ((int)hero.Data.Data.HeroType & Data.Chapter.HeroType) == Data.Chapter.HeroType);

    public void SaveTeam(TeamInfo team, Action<bool>? onDone) =>
        Client.DataPack.Request("Trial", "SetTeam", [team.ToIDArray()], _ => team.ApplyTo(Team), onDone);

    public void RefreshInfo(Action<bool>? onDone) => Client.DataPack.Request("Trial", "Refresh", [Data.MapID], reply => Init(reply[0].AsObject()), onDone);

    public override void StartGame(Action<bool>? onDone = null)
    {
        if (!CanEnter) onDone?.Invoke(false);
        else Client.DataPack.Request("Trial", "Start", [Data.MapID], Begin, onDone);
    }

    private void Begin(Reply reply)
    {
        InitEnemy();
        Client.EventMgr.SendEvent(EventEnum.Game_Trial_Enter, Data.MapID, Data.Chapter.TrialType);
        Data.Chapter.TodayPlayedTimes++;
        Init(reply[0].AsObject());
        Enter(GameMode.Trial, Team);
    }

    /// <summary>Won or lost, a trial ends with <see cref="EndGame"/>.</summary>
    public override void GameWin(Action<bool>? onDone) { }
    public override void GameFail(Action<bool>? onDone) { }

    /// <summary>Brings what is in the chests that were reached and not opened.</summary>
    public void EndGame(int waveCount, Action<bool, List<RewardItemInfo>?>? onDone) =>
        Client.DataPack.RequestValue("Trial", "End", [Data.MapID, waveCount], reply =>
        {
            Team.RemoveExtraEffect();
            Team.Reset();
            return TakeIn(reply);
        }, onDone);

    /// <summary>For a chest that can't be opened nothing happens, not even <paramref name="onDone"/>.</summary>
    public void GetReward(int index, Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (Rewards.ElementAtOrDefault(index) is not { Opened: false } box || box.WaveCount > CurrentWave) return;
        Client.DataPack.RequestValue("Trial", "GetReward", [Data.MapID, index, CurrentWave], reply =>
        {
            var lines = TakeIn(reply);
            Client.EventMgr.SendEvent(EventEnum.Game_Trial_GetReward, Data.MapID, index, index >= Rewards.Count);
            return lines;
        }, onDone);
    }

    public void Sweep(int times, Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (times < 1 || !CanEnter || !IsWin)
        {
            onDone?.Invoke(false, null);
            return;
        }
        Client.DataPack.RequestValue("Trial", "Sweep", [Data.MapID, times], reply =>
        {
            var lines = TakeIn(reply);
            Client.Me.Gem.SetAmount(reply[3].AsInt(), null);
            Data.Chapter.TodayPlayedTimes += times;
            Client.EventMgr.SendEvent(EventEnum.Game_Trial_Sweep, Data.MapID, Data.Chapter.TrialType, times);
            return lines;
        }, onDone);
    }

    private List<RewardItemInfo> TakeIn(Reply reply)
    {
        Init(reply[0].AsObject());
        return Client.Bag.TakeIn(reply[1], reply[2]);
    }
}
