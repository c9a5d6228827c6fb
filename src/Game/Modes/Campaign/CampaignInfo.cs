/*
 * Holds a player's progress on one level and asks the server to start it, to fight its boss and to
 * record the result. StartGame makes it the idle level; FightBoss then sends the running fight to
 * the boss, and GameWin or GameFail reports how that ended. These three boss requests go through
 * AskAboutBoss, which keeps the flag AwaitsBossAnswer on the shared Client.Campaign. Progress over
 * the whole campaign, such as ClearLevel, NowHook and TotalRank, lives there too, so one level's
 * win can change what another answers for Unlocked.
 */
namespace GameClient;

using Game;
using NorPlugin.Data.Json;

/// <summary>Whether a level of the campaign or a trial may be entered.</summary>
public enum CampaignEnterState { Locked, RequireLevel, NoGem, Limited, CanEnter, NotToday, OnOntherHook, RequireBattlePoint, NeedGetRewards }

/// <summary>A level as this player knows it, and the map of its idle fight and its boss fight.</summary>
public partial class CampaignInfo(CampaignData data) : MapInfo(data)
{
    public const int BestRank = 3;

    /// <summary>A loss here is a step of the story.</summary>
    private const int LevelOfFirstLoss = 1003;

    public new CampaignData Data { get; } = data;

    /// <summary>The most stars won; 0 while it is unbeaten.</summary>
    public int ClearRank { get; private set; }
    public CampaignWaveInfo WaveInfo => field ??= new CampaignWaveInfo(this);

    /// <summary>What the last win by hand brought.</summary>
    public List<EquipInfo> GameWinEquips { get; private set; } = [];
    public bool WasFirstWin { get; private set; }

    private static ModCampaign Campaign => Client.Campaign;

    /// <summary>
    /// A level at Index 0 finds nothing at -1 and takes the last level of the chapter before; null
    /// means the road starts here.
    /// </summary>
    public CampaignInfo? PrevCampaign => Data.Chapter?.Campaigns.GetValueOrDefault(Data.Index - 1) ?? Data.Chapter?.PrevChapter?.LastCampaign;
    public CampaignInfo? NextCampaign => Data.Chapter?.Campaigns.GetValueOrDefault(Data.Index + 1) ?? Data.Chapter?.NextChapter?.FirstCampaign;
    /// <summary>
    /// Goes on recursively past levels that can't be entered, and gives null where the road ends.
    /// </summary>
    public CampaignInfo? NextCanEnterCampaign => NextCampaign is { CanEnter: false } next ? next.NextCanEnterCampaign : NextCampaign;

    /// <summary>
    /// Relies on level numbers rising by one: with ClearLevel 1003, levels up to 1004 are open. The
    /// first level has no predecessor and is open whatever ClearLevel holds.
    /// </summary>
    public bool Unlocked => Data.MapID <= Campaign.ClearLevel + 1 || PrevCampaign is null;
    public bool IsKillBoss => Campaign.ClearLevel >= Data.MapID;
    public bool IsNewLevel => Unlocked && !IsKillBoss;
    public bool IsOnHook => Campaign.NowHook != 0 && Campaign.NowHook == Data.MapID;
    public bool CanEnter => GetEnterState() == CampaignEnterState.CanEnter;

    /// <summary>Both from 0 to 1.</summary>
    public float WinRate => Data.BattlePoint <= 0 ? 1 : Math.Min(1, (float)Campaign.Team.TotalBattlePoint / Data.BattlePoint);
    public float Progress => (float)ClearRank / BestRank;

    public void Init(JObject json) => ClearRank = json["ClearRank"].OptInt();

    public void Reset()
    {
        ClearRank = 0;
        GameWinRewards = [];
        GameWinEquips = [];
    }

    /// <summary>
    /// The first reason that applies is returned, so a locked level is never reported as lacking
    /// battle points. Waiting boxes block entry only outside a running script and an automatic boss
    /// run.
    /// </summary>
    public CampaignEnterState GetEnterState() =>
        !Unlocked ? CampaignEnterState.Locked
        : Campaign.Team.TotalBattlePoint < Data.BattlePoint ? CampaignEnterState.RequireBattlePoint
        : Campaign.BoxCount > 0 && !Client.Script.IsScriptRunning && !Campaign.IsVipAutoFightBoss ? CampaignEnterState.NeedGetRewards
        : CampaignEnterState.CanEnter;

    /// <summary>Makes this the idle level, and loads its fight.</summary>
    public override void StartGame(Action<bool>? onDone = null)
    {
        // It is the idle level already: only the scene is loaded, with no request to the server
        // and no change to the income rates.
        if (IsOnHook)
        {
            LoadGameScene();
            onDone?.Invoke(true);
            return;
        }
        JArray args = [Data.MapID];
        if (Client.MainTask.CurTaskInfo?.mTaskData is { } task) args.Add(task.ID);
        Client.DataPack.Request("Campaign", "Start", args, reply =>
        {
            Campaign.NowHook = Data.MapID;
            Campaign.HookTime = reply[0].AsLong();
            Campaign.OnlineStartTime = reply[1].AsLong();
            // Until the server changed the level, the one before it paid.
            foreach (var income in (HookRestoreValue[])[Client.Me.Gold, Client.Me.Level, Client.Me.Stamina]) income.Settle(Campaign.HookTime);
            Client.Me.Gold.SetRestoreValue(Data.GoldPerMinute);
            Client.Me.Level.SetRestoreValue(Data.PlayerExpPerMinute);
            Client.Me.Stamina.SetRestoreValue(Data.StaminaPerMinute);
            Campaign.ResetMazeTime();
            LoadGameScene();
        }, onDone);
    }

    public void LoadGameScene()
    {
        WaveInfo.InitInfo(false);
        InitEnemy();
        Enter(GameMode.Campaign, Campaign.Team);
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_Start, Data.MapID, false);
    }

    /// <summary>Pays for a fight against the boss; the running idle fight then marches to him.</summary>
    public void FightBoss(Action<bool>? onDone = null) => AskAboutBoss("FightBoss", [Data.MapID, Campaign.IsVipAutoFightBoss], reply =>
    {
        Client.Me.AdventureValue.SetValue(reply[0].AsInt(), reply[1].AsLong());
        // The answer may come after the player has gone to another map or mode; the values are
        // taken in, but no fight is begun.
        if (Client.Game.MapInfo != this || GameModeCampaign.Ins is not { } fight) return;
        // The boss must be drawn first, since the fight marches to the wave that the level holds
        // at that moment.
        WaveInfo.InitInfo(true);
        fight.FightBoss();
        Client.BulletScreen.FightBossTimeStamp = Client.System.NowTimeStamp;
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_FightBoss, Data.MapID);
    }, onDone, showWaiting: true);

    public override void GameWin(Action<bool>? onDone)
    {
        // Read before the request, because the idle fight goes on and both may have changed by the
        // time the answer comes.
        var (rank, isAutomatic) = (Client.Game.GameInfo.ClearRank, Campaign.IsVipAutoFightBoss);
        AskAboutBoss("GameWin", [Data.MapID, Math.Max(1, rank), isAutomatic], reply => TakeWin(reply, rank, isAutomatic), onDone);
    }

    private void TakeWin(Reply reply, int rank, bool isAutomatic)
    {
        var rewards = Client.Bag.TakeIn(reply[0], reply[1]);
        SaveTodayDropCount(Client.Game.GameInfo.Reward.DroppedItems);
        Client.Me.Level.SetValue(reply[3].AsLong(), reply[4].AsLong());
        Client.Me.Gold.SetValue(reply[5].AsLong(), reply[6].AsLong());
        Client.Me.AdventureValue.SetValue(reply[7].AsInt(), reply[8].AsLong());
        var equips = ModCampaign.TakeInEquips(reply[9], reply[10]);
        // IsKillBoss still tells of the time before this win. Once ClearLevel is raised below it
        // is true, and no win would count as the first.
        if (isAutomatic) Campaign.GetAutoFightBossRewards(rewards, equips, IsKillBoss ? null : Data);
        else
        {
            GameWinRewards = rewards;
            GameWinEquips = equips;
            WasFirstWin = !IsKillBoss;
        }

        var oldRank = ClearRank;
        // Max keeps progress from falling back: a win on 1002 with ClearLevel at 1005 leaves 1005.
        Campaign.ClearLevel = Math.Max(Campaign.ClearLevel, Data.MapID);
        SetClearRank(Math.Max(oldRank, rank));
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_Win, Data.MapID, oldRank, ClearRank, false, false);
        Client.EventMgr.SendEvent(EventEnum.Task_Campaign, Data.MapID, rank);
    }

    public override void GameFail(Action<bool>? onDone) => AskAboutBoss("GameFail", [Data.MapID], _ =>
    {
        Campaign.ResetMazeTime();
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_Fail, Data.MapID);
        if (Data.MapID == LevelOfFirstLoss) Client.EventMgr.SendEvent(EventEnum.Task_BattleFail);
    }, onDone);

    /// <summary>The idle fight goes on by itself.</summary>
    public override void OnResultLost() { }

    /// <summary>
    /// Until the answer the boss fight counts as under way. A refusal ends it, and an automatic run with it. Results are sent silently: the idle
    /// fight goes on meanwhile.
    /// </summary>
    private static void AskAboutBoss(string action, JArray args, Action<Reply> apply, Action<bool>? onDone, bool showWaiting = false)
    {
        Campaign.AwaitsBossAnswer = true;
        Client.DataPack.Request("Campaign", action, args, reply =>
        {
            // Cleared before apply, so the code run there no longer sees an answer pending.
            Campaign.AwaitsBossAnswer = false;
            apply(reply);
        }, success =>
        {
            if (!success)
            {
                Campaign.AwaitsBossAnswer = false;
                Campaign.FinishAutoFight();
            }
            onDone?.Invoke(success);
        }, showWaiting);
    }

    public void SetClearRank(int clearRank)
    {
        // Adds just the gain, so it must come before ClearRank is overwritten: going from 1 to 3
        // stars adds 2, and a lower rank takes nothing away.
        Campaign.TotalRank += Math.Max(0, clearRank - ClearRank);
        ClearRank = clearRank;
    }
}
