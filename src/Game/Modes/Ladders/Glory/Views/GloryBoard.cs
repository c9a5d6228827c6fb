namespace GameUI;

using Engine;
using GameClient;
using static UIData;

/// <summary>The season's menu: grade, chests, board and logs.</summary>
public class GloryBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Glory/GloryBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Glory,
        ["UI/Dialog/Common/MenuBackgroundNoClick", "UI/Dialog/MainUI/TopBoard", UIItemName.DIALOG_MAIN_BOTTOM, ITEM_NAME], 0);

    public Image imgGrade;
    public Text txtHistoryScore, txtWinCount, txtIntegral, txtLastNum, txtScoreTip, txtLastTime, txtMyRanking;
    public GloryChestBox[] shows;
    public LoopListContent loopListRanking, loopListLog;
    public GloryPrepareDialog prepareDialog;

    private static ModGlory Glory => Client.Glory;

    public static void Show()
    {
        if (Glory.GetFunc().CheckUnlocked()) Glory.RefreshInfo(Completion.OnSuccess(() =>
        {
            if (CheckOpen("赛季未开启")) UI.Dialog.ShowUI<GloryBoard>(ThisInfo);
        }));
    }

    private static bool CheckOpen(string refusal = "赛季还未开启")
    {
        if (!Glory.IsOpen) TextTip.Show(refusal);
        return Glory.IsOpen;
    }

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_OverDay);

    public override void SetData()
    {
        UpdateInfo();
        if (Glory.GetFunc() is not { Unlocked: true }) return;
        Glory.RefreshInfo(_ => UpdateInfo());
        OnRefreshRanking(true);
    }

    public void UpdateInfo()
    {
        if (!this.Exists()) return;
        txtHistoryScore.Value = $"最高积分：{InDarkGreen(Glory.HistoryScore)}";
        txtWinCount.Value = $"胜场：{InDarkGreen(Glory.WinCount)}";
        txtIntegral.Value = $"积分：{Glory.Score}";
        txtLastNum.Value = $"今日剩余次数：{Glory.RemainPlayTimes}/{Glory.PlayLimit}";
        txtScoreTip.Value = Glory.ScoreTip < 1 ? "当前已是最高段位" : $"（距离下一段位还差{Glory.ScoreTip}分）";
        imgGrade.Show(Glory.CurrentGloryData.Icon);
        foreach (var (slot, box) in shows.Index()) box.UpdateInfo(Glory.GloryChests.ElementAtOrDefault(slot));
        txtLastTime.CountDown(() => Glory.IsOpen ? Glory.TimeBoforeClose : Glory.TimeBeforeOpen, left =>
            $"第{CommonUtil.GetChineseNum(Glory.season)}赛季（{(Glory.IsOpen ? "距结束还有" : "距下一场开始还有")}{CommonUtil.GetDayOrTime(left)}）");
    }

    public void BtnEnterGlory()
    {
        if (Client.Campaign.IsBusyWithBoss) TextTip.Show("等挑战大妖结束再来挑战吧！");
        else if (!CheckOpen()) return;
        else if (Glory.Team?.Leader is null) TextTip.Show("请先设置出战队伍哦！");
        else if (Glory.GetGloryEnterState() == GloryEnterState.Limited) NoticeTip.Show(new("挑战次数已用完，是否购买门票？", BuyTicketLimitedDesc));
        else if (Glory.RemainPlayTimes == 0) NoticeTip.Show(new("挑战次数已用完，是否查看VIP？", () => DiamondDialog.Show(true, 0)));
        else
        {
            AudioController.Instance.PlayUISfx(AudioName.Audio_Start_Fight);
            prepareDialog.Host.Active = true;
        }
    }

    public void BuyTicketLimitedDesc()
    {
        if (!CheckOpen() || !Glory.GetBuyTicketFunc().CheckUnlocked()) return;
        NoticeTip.Show(new($"这是您今天第{Glory.TodayBuyTicket + 1}次购买门票。\n是否要支付 {Glory.BuyTicketGemCost} 元宝购买门票，增加{Glory.PlayLimit}次挑战机会？", () =>
        {
            if (Glory.RemainPlayTimes > 0) TextTip.Show("挑战次数有剩余，无需购买门票");
            else if (Glory.TodayBuyTicket >= Glory.LimitBuyTicket) TextTip.Show("达到购买次数上限");
            else if (UI.Interface.CheckGems(Glory.BuyTicketGemCost)) Glory.BuyTicket(Completion.OnSuccess(() =>
            {
                UpdateInfo();
                TextTip.Show("封神台门票购买成功");
            }));
        }));
    }

    public void BtnChangeDefence()
    {
        if (CheckOpen("赛季未开启")) FightPrepareBoard.Show(FightPrepareClass.Glory);
    }

    public void BtnShowRule() => GloryRuleDialog.Show();
    public void BtnShowLog() => GloryLogDialog.Show();
    public void BtnShowStore() => StoreBoard.Show(ShopType.Glory, false);

    public void OnRefreshRanking(bool isOn)
    {
        if (isOn) Glory.GetLeaderBoard(loopListRanking.Filling<GloryEnemy>() + ((_, _) =>
        {
            if (this.Exists()) txtMyRanking.Value = $"我的排名：{InDarkGreen(Glory.Ranking < 1 ? "未上榜" : Glory.Ranking)}";
        }));
    }

    public void OnRefreshLog(bool isOn)
    {
        if (isOn) Glory.GetBattleLog(loopListLog.Filling<LadderLog>());
    }
}

/// <summary>Covers the board while an opponent is looked for, and starts the fight.</summary>
public class GloryPrepareDialog : Component
{
    public Text Time;
    [State] private float time, lastTime;

    protected override void OnEnabled() => (time, lastTime) = (1, Dice.Range(2, 6));

    protected override void OnFrame()
    {
        if (time >= lastTime) return;
        Time.Value = CommonUtil.GetSimpleFormatTime(time += Clock.Delta);
        if (time >= lastTime) Client.Glory.RefreshEnemy(isFound =>
        {
            if (isFound && this.Exists()) Client.Glory.GloryInfo.StartGame(_ => Hide());
            else Hide();
        });
    }

    private void Hide()
    {
        if (this.Exists()) Host.Active = false;
    }
}

/// <summary>A slot for a chest of the grade.</summary>
public class GloryChestBox : Component
{
    public Image imgChest;
    public SceneObject goLock, goReady;
    [State] private GloryChestInfo? info;

    public void UpdateInfo(GloryChestInfo? chest)
    {
        info = chest;
        imgChest.Host.Active = chest is not null;
        goLock.Active = chest is null or { State: GloryChestState.Locked };
        goReady.Active = chest?.State == GloryChestState.UnLocked;
        if (chest is not null) imgChest.Sprite = Sprites.Find(chest.Data.Prefab + (chest.State == GloryChestState.Rewarded ? "-open" : ""));
    }

    public void Open()
    {
        if (info is null) TextTip.Show("达到指定段位后解锁");
        else if (info.State != GloryChestState.UnLocked) TextTip.Show(info.State == GloryChestState.Locked ? "当前宝箱未解锁" : "当前奖励已领取");
        else info.GetReward(Completion.OnSuccess<List<RewardItemInfo>>(lines =>
        {
            if (this.Exists()) UpdateInfo(info);
            GetItemDialog.Show("恭喜获得", lines);
        }));
    }
}

public class GloryRankingItem : BaseRankingItem
{
    public Text txtWinCount, txtScore;
    public Image grade;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        var row = (GloryEnemy)data;
        SetItemData(row, row.Ranking);
        (txtWinCount.Value, txtScore.Value) = ($"胜场：{InDarkGreen(row.WinCount)}", $"积分：{InDarkGreen(row.Score)}");
        grade.Show(Client.Glory.GloryList[Client.Glory.GetGrade(row.Score) - 1].Icon);
    }
}
