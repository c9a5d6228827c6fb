namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>
/// The conquest: stages that other players' teams guard. Life carries over from fight to fight on both sides, as the share that each
/// hero has lost, until the player resets it all.
/// </summary>
public class ModConquest : ClientModule
{
    private readonly Dictionary<int, float> herosDamage = [];
    private readonly Dictionary<int, ConquestData> conquestDataList = [];

    /// <summary>The stages that the server has told of since the login.</summary>
    private readonly SortedList<int, ConquestInfo> conquestInfoList = [];

    private TeamInfo? team;
    private bool inited;

    public NotifyMark NotifyMark { get; } = new();
    public TeamInfo Team => team ??= new TeamInfo();
    public int ConquestCount => conquestDataList.Count;

    /// <summary>The share of his life that a potion gives back to a hero.</summary>
    public float HeroRecoverHealthRatio => Client.System.GetMiscValue<float>("Immortality.recover");

    public int HeroRequireLevel => Client.System.GetMiscValue<int>("Conquest.HeroRequireLevel");
    public int ResetLimit => Client.Me.VIPLevel.Data.LimitResetConquest;
    public int RemainResetTimes => ResetLimit - TodayResetTimes;
    public int TodayResetTimes { get => Client.System.DailyValue["ConquestTimes"].OptInt(); set => Client.System.DailyValue["ConquestTimes"] = value; }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Conquest");
    public ConquestData? GetConquestData(int id) => conquestDataList.GetValueOrDefault(id);

    /// <summary>The first stage whose chest isn't taken, or the last. Null while that one hasn't been fetched.</summary>
    public ConquestInfo? GetConquest() => conquestInfoList.Values.FirstOrDefault(stage => stage.State != ConquestState.Rewarded || stage.IsLast);

    public override void InitData(DbAccess db)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        db.Read("Conquest", "ID", conquestDataList, row => new(row));
    }

    public override void ResetInfo()
    {
        inited = false;
        team = null;
        herosDamage.Clear();
        conquestInfoList.Clear();
    }

    public override void ResetData()
    {
        NotifyMark.Reset();
        conquestDataList.Clear();
    }

    public float GetHeroDamage(int heroID) => herosDamage.GetValueOrDefault(heroID);
    public void SetHeroDamage(int heroID, float dam) => herosDamage[heroID] = dam;
    public float GetHeroLife(int heroID) => 1 - GetHeroDamage(heroID);
    public void SetHeroLife(int heroID, float life) => SetHeroDamage(heroID, 1 - life);

    /// <summary>What the guards of the current stage have lost.</summary>
    public float GetEnemyDamage(int heroID) => GetConquest()?.EnemyPlayer.GetDamage(heroID) ?? 0;
    public void SetEnemyDamage(int heroID, float dam) => GetConquest()?.EnemyPlayer.SetDamage(heroID, dam);
    public float GetEnemyLife(int heroID) => 1 - GetEnemyDamage(heroID);
    public void SetEnemyLife(int heroID, float life) => SetEnemyDamage(heroID, 1 - life);

    /// <summary>[hero, lost share] or null for each place of the team.</summary>
    public JArray GetTeamDamage() => JArray.From(Team.Heros, hero => hero is null ? null : new JArray { hero.Data.ID, GetHeroDamage(hero.Data.ID) });

    public List<HeroInfo> GetAvailableHeros(bool isAlive) =>
        Client.Me.GetMyHeros().FindAll(hero => hero.Level >= HeroRequireLevel && (!isAlive || hero.ConquestLife > 0));

    /// <summary>Takes the fallen out of the team, and gives a copy of what is left.</summary>
    public TeamInfo GetBattleTeam()
    {
        Team.SetHeros(Team.Members.Where(hero => hero.ConquestLife > 0));
        return new TeamInfo(Team);
    }

    public void SetTeam(TeamInfo? chosen) => chosen?.ApplyTo(Team);

    /// <summary>Asks only once for each login and reset.</summary>
    public void RefreshInfo(Action<bool>? onDone)
    {
        if (inited)
        {
            onDone?.Invoke(true);
            return;
        }
        Client.DataPack.Request("Conquest", "GetState", null, reply =>
        {
            inited = true;
            foreach (var wound in reply[0].OptArray()) SetHeroDamage(wound[0].AsInt(), wound[1].OptFloat());
            Store(reply[1]);
        }, onDone);
    }

    public void ResetConquest(Action<bool>? onDone) => Client.DataPack.Request("Conquest", "ResetConquest", null, reply =>
    {
        ResetInfo();
        TodayResetTimes = reply[0].AsInt();
        Client.EventMgr.SendEvent(EventEnum.Game_Conquest_ResetCD);
        Store(reply[1]);
    }, onDone);

    /// <summary>The current stage, fetched if the chest before it has been taken meanwhile.</summary>
    public void FetchCurrent(Action<bool, ConquestInfo?> onDone) => RefreshInfo(success =>
    {
        if (!success || GetConquest() is not null) onDone(success, GetConquest());
        else GetNextConquest(conquestInfoList.Keys[^1], onDone);
    });

    public void GetNextConquest(int id, Action<bool, ConquestInfo?> onDone) => GetNeighbour("GetNextConquest", id, id + 1, onDone);
    public void GetPrevConquest(int id, Action<bool, ConquestInfo?> onDone) => GetNeighbour("GetPrevConquest", id, id - 1, onDone);

    private void GetNeighbour(string action, int id, int wanted, Action<bool, ConquestInfo?> onDone)
    {
        if (GetConquestData(wanted) is null) onDone(false, null);
        else if (conquestInfoList.TryGetValue(wanted, out var known)) onDone(true, known);
        else Client.DataPack.RequestValue("Conquest", action, [id], reply => Store(reply[0]), onDone);
    }

    private ConquestInfo Store(JToken json)
    {
        var stage = new ConquestInfo(json.AsObject());
        return conquestInfoList[stage.Data.MapID] = stage;
    }
}
