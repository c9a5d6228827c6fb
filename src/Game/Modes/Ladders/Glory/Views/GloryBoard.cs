/*
 * Shows the season's menu and leads from it into a fight. Show loads the state first and opens the
 * board only in an open season. SetData draws what is known, asks the server for more and draws
 * again through UpdateInfo; it runs again when the day changes and shortly after a countdown ends.
 * BtnEnterGlory checks the season, the team and the remaining fights, then either offers a ticket
 * or activates prepareDialog, which finds the opponent. GloryRankingItem draws one row of the
 * ranking.
 */
namespace GameUI;

using Engine;
using GameClient;
using static UIData;

/// <summary>The season's menu: grade, chests, board and logs.</summary>
public class GloryBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Glory/GloryBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Glory, ITEM_NAME);

    /// <summary>The server may end a season as many seconds later.</summary>
    private const float ClocksApart = 2;

    public Image imgGrade;
    public Text txtHistoryScore, txtWinCount, txtIntegral, txtLastNum, txtScoreTip, txtLastTime, txtMyRanking;
    public CommonPlayerIcon myIcon;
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

    /// <summary>
    /// A new day changes the remaining fights and tickets.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_OverDay);

    public override void SetData()
    {
        UpdateInfo();
        if (Glory.GetFunc() is not { Unlocked: true }) return;
        // The result is ignored: after a failure the board is drawn again with the values it has.
        Glory.RefreshInfo(_ => UpdateInfo());
        OnRefreshRanking(true);
    }

    public void UpdateInfo()
    {
        // Replies and delayed calls can arrive after the board is gone.
        if (!this.Exists()) return;
        txtHistoryScore.Value = $"最高积分：{InDarkGreen(Glory.HistoryScore)}";
        txtWinCount.Value = $"胜场：{InDarkGreen(Glory.WinCount)}";
        txtIntegral.Value = $"积分：{Glory.Score}";
        txtLastNum.Value = $"今日剩余次数：{InDarkGreen($"{Glory.RemainPlayTimes}/{Glory.PlayLimit}")}";
        txtScoreTip.Value = Glory.ScoreTip < 1 ? "当前已是最高段位" : $"（距离下一段位还差{Glory.ScoreTip}分）";
        myIcon.SetData(Client.Me);
        imgGrade.Show(Glory.CurrentGloryData.Icon);
        // The slots are matched by index. Before the chests are loaded, and where the grade has
        // none, a box gets null and shows itself locked.
        foreach (var (slot, box) in shows.Index()) box.UpdateInfo(Glory.GloryChests.ElementAtOrDefault(slot));
        // Fixed for the whole countdown. Read anew each time, it would turn false when the season
        // runs out, and the count would jump to the next opening instead of ending.
        bool isOpen = Glory.IsOpen;
        txtLastTime.CountDown(() => isOpen ? Glory.TimeBoforeClose : Glory.TimeBeforeOpen, left =>
            $"第{CommonUtil.GetChineseNum(Glory.season)}赛季（{(isOpen ? "距结束还有" : "距下一场开始还有")}{CommonUtil.GetDayOrTime(left)}）",
            onEnd: () => this.Delay(SetData, ClocksApart));
    }

    public void BtnEnterGlory()
    {
        if (Client.Campaign.IsBusyWithBoss) TextTip.Show("等挑战大妖结束再来挑战吧！");
        else if (CheckOpen()) Challenge();
    }

    private void Challenge()
    {
        // The defence team also attacks, so a fight needs one with a leader.
        if (Glory.Team?.Leader is null)
        {
            TextTip.Show("请先设置出战队伍哦！");
            return;
        }
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Start_Fight);
        var state = Glory.GetGloryEnterState();
        // Limited leads to the purchase of a ticket. Once the tickets are used up too, the player
        // is shown the VIP privileges, which set the ticket limit.
        if (state == GloryEnterState.Limited) NoticeTip.Show(new("挑战次数已用完，是否购买门票？", BuyTicketLimitedDesc));
        else if (state == GloryEnterState.BuyTicketLimited) NoticeTip.Show(new("挑战次数已用完，是否查看VIP？", ShowPrivileges));
        else prepareDialog.Host.Active = true;
    }

    private static void ShowPrivileges()
    {
        if (CheckOpen()) DiamondDialog.Show(true, 0);
    }

    /// <summary>
    /// Runs when the first notice is confirmed and asks a second time, now with the price. The
    /// number shown is that of the ticket about to be bought: after 2 tickets today it says 3.
    /// </summary>
    public void BuyTicketLimitedDesc()
    {
        if (!CheckOpen() || !Glory.GetBuyTicketFunc().CheckUnlocked()) return;
        NoticeTip.Show(new($"这是您今天第{Glory.TodayBuyTicket + 1}次购买门票。\n是否要支付 {Glory.BuyTicketGemCost} 元宝购买门票，增加{Glory.PlayLimit}次挑战机会？", () =>
        {
            // Read on confirmation, not when the notice opens, since the counters may have changed
            // in between. A lack of gems is left to CheckGems.
            var state = Glory.GetBuyTicketState();
            if (state == BuyGloryTicketState.HasRemainPlayTimes) TextTip.Show("挑战次数有剩余，无需购买门票");
            else if (state == BuyGloryTicketState.Limited) TextTip.Show("达到购买次数上限");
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
        // Does nothing when the tab is switched off. The own place is written from the rows that
        // arrive, once they have.
        if (isOn) Glory.GetLeaderBoard(loopListRanking.Filling<GloryEnemy>(ShowOwnPlace, staysOnFailure: true));

        // A place beyond those that are listed isn't on the board.
        void ShowOwnPlace(List<GloryEnemy> rows) =>
            txtMyRanking.Value = $"我的排名：{InDarkGreen(rows.Find(static row => row.IsMe) is { Ranking: > 0 } own ? own.Ranking : "未上榜")}";
    }

    public void OnRefreshLog(bool isOn)
    {
        if (isOn) Glory.GetBattleLog(loopListLog.Filling<GloryBattleLog>(staysOnFailure: true));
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
        txtWinCount.Value = $"胜场：{InDarkGreen(row.WinCount)}";
        txtScore.Value = $"积分：{InDarkGreen(row.Score)}";
        // The grade is worked out from the row's score by the player's own table; the list starts
        // at 0, grades at 1.
        grade.Show(Client.Glory.GloryList[Client.Glory.GetGrade(row.Score) - 1].Icon);
    }
}
