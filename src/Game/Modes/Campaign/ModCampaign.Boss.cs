namespace GameClient;

using Engine;
using Game;
using GameUI;

/// <summary>The wait before an unbeaten boss, and the automatic run that goes from boss to boss and shows what it has won at its end.</summary>
public partial class ModCampaign
{
    /// <summary>A run lets the team fight so long on each level before its boss.</summary>
    private const int SecondsBetweenBosses = 8;

    private long nextBossAt;

    /// <summary>Seconds of game time until the boss of the idle level can be fought.</summary>
    [State] public float MazeCountTime { get; set; }

    public int VipAutoFightBosssLeftTimes { get; private set; }
    public int VipAutoFightBossTotalTimes => Client.Me.VIPLevel.Data.AutoFightLevel;
    public bool IsVipAutoFightBoss => VipAutoFightBosssLeftTimes > 0;
    public bool IsRemindAutoFight { get; set; } = true;

    /// <summary>What the run has won so far.</summary>
    public List<RewardItemInfo> AutoFightBossRewards { get; } = [];
    public List<EquipInfo> AutoFightBossEquips { get; } = [];
    public int AutoFightBossGolds { get; private set; }
    public int AutoFightBossExps { get; private set; }

    /// <summary>The team is on its way to the boss, or at him.</summary>
    public bool IsFightBoss => GameModeCampaign.Ins is { IsFightingBoss: true };

    /// <summary>The same from the first request to the last answer.</summary>
    public bool IsBossUnderWay => AwaitsBossAnswer || IsFightBoss;

    /// <summary>Neither level nor team can be changed, nor another fight begun.</summary>
    public bool IsBusyWithBoss => IsBossUnderWay || IsVipAutoFightBoss;
    internal bool AwaitsBossAnswer { get; set; }

    private void InitBoss()
    {
        ResetMazeTime();
        Listen(PlanNextBoss, EventEnum.Game_Campaign_Start);
        Listen(GoOnAfterWin, EventEnum.Game_Campaign_Win);
        Listen(() => StopAutoFightBoss(isFailed: true), EventEnum.Game_Campaign_Fail);
    }

    private void ResetBoss()
    {
        this.CancelDelay();
        VipAutoFightBosssLeftTimes = 0;
        MazeCountTime = 0;
        AwaitsBossAnswer = false;
        IsRemindAutoFight = true;
        ResetAutoFightBossInfo(false);
    }

    protected override void OnFrame() => MazeCountTime = MathF.Max(0, MazeCountTime - Clock.Delta);

    public void ResetMazeTime() => MazeCountTime = GetNowHookCampaign() is { IsKillBoss: false } level ? level.Data.FightBossCdTime : 0;

    /// <summary>Makes the boss fight that begins next the first of a run.</summary>
    public void StartAutoFightBoss()
    {
        ResetAutoFightBossInfo(false);
        VipAutoFightBosssLeftTimes = VipAutoFightBossTotalTimes;
        nextBossAt = 0;
    }

    /// <param name="isFailed">What was won is kept for the board of the defeat.</param>
    public void StopAutoFightBoss(bool isFailed)
    {
        if (!IsVipAutoFightBoss) return;
        VipAutoFightBosssLeftTimes = 0;
        IsRemindAutoFight = true;
        Clock.TimeScale = 1;
        ResetAutoFightBossInfo(isFailed);
    }

    /// <summary>Ends a run, if one is on, and shows what it has won.</summary>
    public void FinishAutoFight()
    {
        if (!IsVipAutoFightBoss) return;
        VipAutoFightBosssLeftTimes = 0;
        IsRemindAutoFight = true;
        // The boards answer a win by opening and closing; the dialog comes over what is left.
        this.Delay(ShowWinnings, 0);
    }

    private void ShowWinnings()
    {
        var hasWon = AutoFightBossGolds + AutoFightBossExps + AutoFightBossRewards.Count + AutoFightBossEquips.Count > 0;
        if (hasWon && Client.Game.Mode == GameMode.Campaign) UI.Interface.ShowAutoFightVictory();
        ResetAutoFightBossInfo(false);
    }

    public void ResetAutoFightBossInfo(bool isFailed)
    {
        AutoFightBossGolds = AutoFightBossExps = 0;
        if (isFailed) return;
        AutoFightBossRewards.Clear();
        AutoFightBossEquips.Clear();
    }

    /// <param name="firstWin">The level, unless it was beaten before.</param>
    public void GetAutoFightBossRewards(List<RewardItemInfo> rewards, List<EquipInfo> equips, CampaignData? firstWin)
    {
        AddUp(AutoFightBossRewards, rewards);
        AutoFightBossEquips.AddRange(equips);
        AutoFightBossGolds += firstWin?.FirstGold ?? 0;
        AutoFightBossExps += firstWin?.FirstPlayerExp ?? 0;
    }

    private void GoOnAfterWin()
    {
        if (!IsVipAutoFightBoss) return;
        if (VipAutoFightBosssLeftTimes == 1 || Client.Game.Mode != GameMode.Campaign || GetNowHookCampaign()?.NextCampaign is not { } next)
        {
            FinishAutoFight();
            return;
        }
        VipAutoFightBosssLeftTimes--;
        next.StartGame(success =>
        {
            if (!success) FinishAutoFight();
        });
    }

    private void PlanNextBoss()
    {
        if (!IsVipAutoFightBoss) return;
        var time = nextBossAt = Client.System.NowTimeStamp + SecondsBetweenBosses;
        Client.Timer.AddTimer(time, () =>
        {
            if (time != nextBossAt || !IsVipAutoFightBoss || IsBossUnderWay) return;
            if (Client.Game.MapInfo is CampaignInfo level) level.FightBoss();
            else FinishAutoFight();
        });
    }
}
