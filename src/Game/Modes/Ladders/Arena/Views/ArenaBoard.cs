/*
 * Shows the arena's menu and lets the player pick a fight. Show asks the server module for fresh
 * info and opens the board only on success; SetData then draws from Client.Arena, which holds the
 * state, and paid actions end in UpdateBoardData so that the labels follow it. ArenaEnemyItem
 * draws one opponent and leads into fight preparation, leaving him in the static EnemyInfo. That
 * field outlives the board and makes its next SetData reload.
 */
namespace GameUI;

using Engine;
using GameClient;
using static UIData;

/// <summary>The arena's menu: opponents, the ladder and the logs.</summary>
public class ArenaBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Arena/ArenaBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Arena, ITEM_NAME);

    /// <summary>Whom the team is being set up against; the board itself is gone by then.</summary>
    public static ArenaEnemy? EnemyInfo;

    public static ArenaBoard? instance => Newest.Of<ArenaBoard>();

    public Text labBattlePower, labFightTimes, labNextTime, labVIPTip, labResetCost, labChangeCost, labBuyCost;
    public Text[] txtMyRanking;
    public CommonPlayerIcon arenaEnermyIcon, arenaRankingIcon;
    public SceneObject goResetBtn, goChangeBtn, goBuyBtn;
    public LoopListContent loopListGo, loopListRanking, loopListLog;
    public CommonRedPoint redPoint;

    private static ModArena Arena => Client.Arena;

    public static void Show()
    {
        if (Arena.GetFunc().CheckUnlocked()) Arena.RefreshInfo(Completion.OnSuccess(() => UI.Dialog.ShowUI<ArenaBoard>(ThisInfo)));
    }

    /// <summary>
    /// A robbed title or a new day changes what is shown, so both events fetch the info again while
    /// the board is up.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(Reload, EventEnum.Player_TitleRobed, EventEnum.System_OverDay);

    public override void SetData()
    {
        redPoint.SetData(Arena.RankingNotify);
        // Draws at once from what the module already holds; a reload below redraws when its answer
        // arrives.
        UpdateBoardData();
        // After a fight the board comes back without having been asked for.
        if (Arena.EnemyPlayers.Count == 0 || EnemyInfo is not null) Reload();
        // Cleared only after the check above, so that one fight causes one reload and not one at
        // each later SetData.
        EnemyInfo = null;
    }

    private void Reload()
    {
        // The pattern also fails on a null function, so nothing is requested then or while the
        // arena is locked.
        if (Arena.GetFunc() is { Unlocked: true }) Arena.RefreshInfo(Completion.OnSuccess(UpdateBoardData));
    }

    public void UpdateBoardData()
    {
        // This runs as the completion of requests, and the board may have been closed before the
        // answer came.
        if (!this.Exists()) return;
        labBattlePower.Value = $"{Arena.GetDefenceBattlePower()}";
        labFightTimes.Value = $"挑战次数：{InDarkGreen(Arena.RemainPlayTimes)}/{InDarkGreen(Arena.PlayLimit)}";
        labVIPTip.Value = $"VIP{StrColorLightRed}{Arena.NoCDAtVIPLevel}{StrColorEnd}无等待时间";
        ShowOwnPlace();
        loopListGo.setData([.. Arena.EnemyPlayers]);
        UpdateButton();
    }

    /// <summary>
    /// Also run after the leaderboard has filled, so that the own place is redrawn together with
    /// the rows.
    /// </summary>
    private void ShowOwnPlace()
    {
        foreach (var text in txtMyRanking) text.Value = $"我的排名：{InDarkGreen(Arena.Ranking)}";
        arenaEnermyIcon.SetData(Client.Me);
        arenaRankingIcon.SetData(Client.Me);
    }

    private void UpdateButton()
    {
        // The change button and the cooldown pair exclude each other by state, while the buy
        // button depends only on the remaining fights. A player in cooldown with no fights left
        // sees both reset and buy.
        var state = Arena.GetArenaEnterState();
        goChangeBtn.Active = state == ArenaEnterState.CanEnter;
        goResetBtn.Active = labNextTime.Host.Active = state == ArenaEnterState.InCD;
        goBuyBtn.Active = Arena.RemainPlayTimes == 0;
        labChangeCost.Value = $"{Arena.RefreshEnemyCost}";
        labResetCost.Value = $"{Arena.ResetCDGemCost}";
        labBuyCost.Value = $"{Arena.BuyTicketGemCost}";
        // UpdateButton is handed on as the countdown's last callback; when it runs, the state is
        // read anew and the buttons switch.
        if (state == ArenaEnterState.InCD) labNextTime.CountDown(() => Arena.PlayCDTime, left => CommonUtil.GetSimpleFormatTime(left), UpdateButton);
    }

    public void ShowFightPrepare() => FightPrepareBoard.Show(FightPrepareClass.ArenaDefence);
    public void ShowArenaRuleDialog() => ArenaRuleDialog.Show();
    public void ShowChampion() => ArenaChampionDialog.Show();
    public void ShowStore() => StoreBoard.Show(ShopType.Arena, false);

    /// <summary>
    /// The gems are compared first, then the price. At cost 0 even a player with 0 gems passes (0
    /// &lt; 0 is false) and swaps without a question; at cost 10, 5 gems lead to the offer to
    /// recharge and 10 gems to the confirmation.
    /// </summary>
    public void ChangeEnemy()
    {
        int cost = Arena.RefreshEnemyCost;
        if (Client.Me.Gem.Amount < cost) NoticeTip.Show(new($"刷新敌人需花费 {InDarkGreen(cost)} 元宝，您的元宝不足!\n是否充值？", 2, "充值", "取消", DiamondDialog.Show));
        else if (cost < 1) Swap();
        else NoticeTip.Show(new($"是否支付 {InDarkGreen(cost)} 元宝刷新对手", Swap));

        void Swap() => Arena.RefreshEnemy(Completion.OnSuccess(UpdateBoardData));
    }

    public void ResetCD()
    {
        if (!Arena.GetResetCDFunc().CheckUnlocked()) return;
        NoticeTip.Show(new($"是否支付 {InDarkGreen(Arena.ResetCDGemCost)} 元宝重置战斗冷却时间，\n让你的队伍可以立即进入战斗？", () =>
        {
            // The state is read on confirming, not on opening the question, because the cooldown
            // may run out while the question is open. Nothing is paid in that case.
            if (Arena.GetResetCDState() == ResetArenaCDState.NotInCD) TextTip.Show("战斗冷却时间已结束，无需重置");
            else if (UI.Interface.CheckGems(Arena.ResetCDGemCost)) Arena.ResetCD(Telling("战斗冷却时间重置成功"));
        }));
    }

    /// <summary>
    /// Also reached from ArenaEnemyItem when the fights are used up. The count names the coming
    /// purchase: after 2 tickets today it speaks of the 3rd. State and gems are checked only once
    /// the player agrees.
    /// </summary>
    public void BuyTicket() => NoticeTip.Show(new(
        $"这是您今天第 {InDarkGreen(Arena.TodayBuyTicket + 1)} 次购买门票\n"
        + $"是否要支付 {InDarkGreen(Arena.BuyTicketGemCost)} 元宝购买门票，增加 {InDarkGreen(Arena.PlayLimit)} 次挑战机会？", () =>
        {
            var state = Arena.GetBuyTicketState();
            if (state == BuyArenaTicketState.HasRemainPlayTimes) TextTip.Show("挑战次数有剩余，无需购买门票");
            else if (state == BuyArenaTicketState.Limited) TextTip.Show($"达到 VIP{StrColorGreen}{(int)Client.Me.VIPLevel}{StrColorEnd} 购买次数上限");
            else if (UI.Interface.CheckGems(Arena.BuyTicketGemCost)) Arena.BuyTicket(Telling($"{Arena.GetFunc()?.DisplayName}门票购买成功"));
        }));

    /// <summary>
    /// Builds the completion of a paid request: only on success does it show the message and redraw
    /// the board with the new counts and costs.
    /// </summary>
    private Action<bool> Telling(string success) => Completion.OnSuccess(() =>
    {
        TextTip.Show(success);
        UpdateBoardData();
    });

    public void RefreshRanking(bool isOn)
    {
        // Switching off requests nothing. A failed request leaves the old rows standing, and the
        // own place is redrawn only after rows were set.
        if (isOn) Arena.GetLeaderBoard(loopListRanking.Filling<ArenaEnemy>(_ => ShowOwnPlace(), staysOnFailure: true));
    }

    public void RefreshLog(bool isOn)
    {
        // Unlike the ranking, a failed request empties this list.
        if (isOn) Arena.GetBattleLog(loopListLog.Filling<ArenaBattleLog>());
    }
}

/// <summary>An opponent on offer. A tap shows his team.</summary>
public class ArenaEnemyItem : BaseLoopListItem<ArenaEnemy>, IPointerClick
{
    public Text labRanking, labBattlePower;
    public CommonPlayerIcon icon;
    public CommonHeroIconBase[] heros;

    protected override void Draw(ArenaEnemy enemy)
    {
        icon.SetData(enemy);
        labRanking.Value = $"排名：{InDarkGreen(enemy.Ranking)}";
        // Without a team the label is empty, since the null runs through the interpolation.
        labBattlePower.Value = $"{enemy.Team?.TotalBattlePoint}";
        TeamLine.ShowHeros(heros, enemy.Team);
    }

    public void OnPointerClick(PointerEvent e) => TeamInfoDialog.Show(info);

    /// <summary>
    /// Refusals come first, and a running boss fight outranks every arena state. BuyTicketLimited
    /// ends with a message, whereas Limited still offers a ticket through the open board. Any state
    /// not named here goes on to the preparation.
    /// </summary>
    public void FightPrepare()
    {
        var state = Client.Arena.GetArenaEnterState();
        if (Client.Campaign.IsBusyWithBoss) TextTip.Show("等大妖挑战结束再来练武台挑战吧");
        else if (state == ArenaEnterState.BuyTicketLimited) TextTip.Show("挑战次数已达上限");
        else if (state == ArenaEnterState.InCD) TextTip.Show("战斗CD未结束，您当前不能参加挑战");
        else if (state == ArenaEnterState.Limited)
            NoticeTip.Show(new($"挑战次数已经用完,是否购买{Client.Arena.GetFunc()?.DisplayName}门票？", () => ArenaBoard.instance?.BuyTicket()));
        else
        {
            ArenaBoard.EnemyInfo = info;
            FightPrepareBoard.Show(FightPrepareClass.ArenaBattle);
        }
    }
}
