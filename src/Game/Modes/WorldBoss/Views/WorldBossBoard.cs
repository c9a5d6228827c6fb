namespace GameUI;

using Engine;
using GameClient;

/// <summary>The way to the world boss. He stands behind it in a scene of his own, so the idle level rests while it is open.</summary>
public class WorldBossBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossBoard";
    private const string Weekdays = "一二三四五六日";
    private const float refreshTime = 1;
    private const int WeekSeconds = 7 * 86400;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_WorldBoss, [ITEM_NAME], 0);

    private static WorldBossInfo? showWorldBossInfo;

    public Text labName, labTime;
    public Image bossIcon;
    public SceneObject goBan, goFight, goNoLeader;

    /// <summary>Each in a holder of its own.</summary>
    public CommonPlayerIcon[] rankPlayers;

    [State] private WorldBossInfo? info;

    public static WorldBossBoard? Ins => Newest.Of<WorldBossBoard>();

    /// <summary>The field that all screens of the world boss show.</summary>
    public static WorldBossInfo? ShowWorldBossInfo { get => showWorldBossInfo ?? Client.WorldBoss.GetCurrentField(); set => showWorldBossInfo = value; }

    public static void Show() => Show(false);

    public static void Show(bool isAudio)
    {
        if (isAudio) AudioController.Instance?.PlayUISfx(AudioName.Audio_Normal_Button);
        if (Client.Campaign.IsBusyWithBoss)
        {
            TextTip.Show("等挑战大妖结束再来挑战吧！");
            return;
        }
        if (!Client.WorldBoss.GetFunc().CheckUnlocked() || IsInRoom) return;
        WorldBossStage.Load();
        UI.Dialog.ShowUI<WorldBossBoard>(ThisInfo);
    }

    /// <summary>An item's sources lead here from anywhere, also from the fight itself.</summary>
    private static bool IsInRoom => Client.Game.MapInfo is BossInfo;

    protected override void OnEnabled() => this.Repeat(Refresh, refreshTime, refreshTime);
    protected override void OnDisabled() => this.CancelDelay();

    public override void SetData()
    {
        // A step back may lead here after the idle level has come back.
        if (Client.Game.MapInfo is CampaignInfo && !Client.Campaign.IsBusyWithBoss) WorldBossStage.Load();
        FightPrepareBoard.FightClass = FightPrepareClass.WorldBoss;
        info = null;
        Refresh();
    }

    public void SetData(WorldBossInfo field)
    {
        info = ShowWorldBossInfo = field;
        labName.Value = field.Data.Boss.Data.Name;
        bossIcon.Show(field.Data.Boss.Data.Icon.Content);
        goBan.Active = !field.IsOpening;
        goFight.Active = field.IsOpening;
        field.UpdateLeader(success =>
        {
            if (success && this.Exists()) ShowLeaders(field.Leader);
        });
    }

    private void ShowLeaders(List<BossLeaderPlayer> leaders)
    {
        goNoLeader.Active = leaders.Count == 0;
        foreach (var (place, icon) in rankPlayers.Index())
        {
            icon.Host.Parent!.Active = place < leaders.Count;
            if (icon.Host.Parent!.Active) icon.SetData(leaders[place]);
        }
    }

    /// <summary>The seal breaks and closes while he looks on, and then the next field is the one to show.</summary>
    private void Refresh()
    {
        if (Client.WorldBoss.GetCurrentField() is not { } field) return;
        if (field != info || field.IsOpening != goFight.Active) SetData(field);
        labTime.Value = field.IsOpening
            ? "距离封印生效：" + Large(field.TimeBeforeClose)
            : "距离封印失效：" + Large((field.TimeBeforeOpen + WeekSeconds) % WeekSeconds);

        static string Large(int seconds) => $"<size=48><color=#F5D58E>{CommonUtil.GetDayOrTime(seconds)}</color></size>";
    }

    public void EnterWorldBossButton() => Enter(() => FightPrepareBoard.Show(FightPrepareClass.WorldBoss));
    public void ShowInfo() => Enter(WorldBossInfoBoard.Show);

    private void Enter(Action then)
    {
        if (info is null) return;
        if (!info.IsOpening)
        {
            string when = $"{Weekdays[info.OpenDate - 1]}{info.OpenHour:00}:{info.OpenMin:00}";
            NoticeTip.Show(new NoticeTipData { Content = $"太古邪神已被封印，其封印将于周{when}失效，等待侠客们来挑战！", ButtonCount = 1 });
            return;
        }
        info.Enter(Completion.OnSuccess(then));
    }

    public void ShowRankingBoard() => Client.Leaderboard.GetWorldBossLeaderBoard((success, rows) =>
    {
        if (success) CommonRankingDialog.Show("伤害排行", rows!, ListItemName.CommonRankingItem);
    });

    public void ShowRule() => WorldBossRuleDialog.Show();
    public void ShowRewards() => WorldBossRewardTipDialog.Show();
    public void ShowPills() => WorldBossBuffDialog.Show();

    public void BtnQuit()
    {
        Newest.Of<WorldBossStage>()?.Dismiss();
        UI.Interface.ExitGame(UIBackType.Back);
    }
}

/// <summary>The building in the city.</summary>
public class WorldBossName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.WorldBoss.GetFunc();
    public override NotifyMark? GetNotifyMark() => null;

    public void Show() => WorldBossBoard.Show();
}
