/*
 * Runs the screen of the limited hero's event. Show queries the event and opens the board only if
 * the query succeeds and the event can be shown. SetData draws what is known at once, then asks
 * for the chests and the ranking; each answer leads to ShowStanding, which draws rank, score and
 * chests from the same LimitHeroInfo. Both draw buttons pass CheckDraw first and hand their result
 * to ShowDrawn. LimitHeroName is the entry to the board.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The hero who can be won for a few days, with the draws, the chests for their score and the first of the ranking.</summary>
public class LimitHeroBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_LimitHero, "UI/Dialog/LimitHero/LimitHeroBoard");

    public CharacterRotate characterRotate;
    public ChestBar Reward;
    public LoopListContent listRankItems;
    public Text txtTitle, txtLeftTime, txtActivityTime, txtMyRank, txtMyScore, txtOnceCost, txtTenCost, txtTenCostTip, txtOneCostTip;

    /// <summary>
    /// Read anew at each use, so the board holds no event object that could be out of date.
    /// </summary>
    private static LimitHeroActivity? Event => Client.LimitHero.LimitHeroInfo;
    private static string Title => Client.LimitHero.GetFunc()?.DisplayName ?? "";

    public static void Show() => Client.LimitHero.QueryLimitHero(Completion.OnSuccess(() =>
    {
        if (Client.LimitHero.CanShow) UI.Dialog.ShowUI<LimitHeroBoard>(ThisInfo, null);
        else TextTip.Show($"未获取到{Title}信息");
    }));

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_ActivityInited);

    public override void SetData()
    {
        if (Event is not { } info) return;
        txtTitle.Value = Title;
        txtOnceCost.Value = $"{info.OnceCost}";
        txtTenCost.Value = $"{info.TenCost}";
        txtTenCostTip.Value = info.TenCostTip;
        txtActivityTime.Value = $"活动时间：{info.GetTimeDesc(ActivityTimeType.Normal)}";
        txtLeftTime.CountDown(() => info.EndTime - Client.System.NowTimeStamp,
            left => "距结束还剩：" + (info.EndTime == 0 ? "永久活动" : DrawBoard.GetLeftTime(left)));
        if (Client.Hero.GetBaseData(info.HeroID) is { } hero) characterRotate.ShowSingleHero(hero);
        ShowStanding();
        info.GetPackageRewardState(_ => ShowStanding());
        info.GetLimitHeroRank((_, rows) =>
        {
            // The answer may come after the board has closed. Without rows the list keeps what it
            // showed.
            if (rows is null || !this.Exists()) return;
            listRankItems.setData([.. rows]);
            ShowStanding();
        });
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void BtnBuyOne()
    {
        if (Event is { } info && CheckDraw(info, info.OnceCost)) info.Call_1(ShowDrawn);
    }

    public void BtnBuyTen()
    {
        if (Event is { } info && CheckDraw(info, info.TenCost)) info.Call_10(ShowDrawn);
    }

    public void BtnShowRankRewardDialog() => LimitRankRewardDialog.Show();

    public void ShowRule()
    {
        // The event's own rule text comes first; a missing or empty one gives way to the rule of
        // the function.
        if (Event is { Desc.Length: > 0 } info) CommonRuleDialog.Show(Title + "规则", info.Desc);
        else CommonRuleDialog.Show(Client.LimitHero.GetFunc()!);
    }

    /// <summary>
    /// Counterpart of ShowSingleHero in SetData: the model is put away whenever the board is
    /// disabled.
    /// </summary>
    protected override void OnDisabled() => characterRotate.HidHero();

    private void ShowStanding()
    {
        if (Event is not { } info || !this.Exists()) return;
        // A rank below 1 means that the player has no place.
        txtMyRank.Value = info.MyRank < 1 ? "未上榜" : $"排名：{UIData.StrColorDarkGreen}{info.MyRank}{UIData.StrColorEnd}";
        txtMyScore.Value = $"积分：{info.MyScore}";
        txtOneCostTip.Value = info.OneCostCount > 0 ? $"累计{info.OneCostCount}次" : "";
        // The tap uses the same info as the drawing, so an index still fits its chest if the event
        // has been replaced since.
        Reward.Show(info.MyScore, info.Items.ConvertAll(chest => (chest.Score, chest.State == RewardState.Rewarded)), index => Open(info.Items[index]));
    }

    private static void Open(PackageRewardItem chest)
    {
        // A chest not yet earned shows its contents, a taken one says so, and any other state is
        // claimed if there is room.
        if (chest.State == RewardState.Doing) TaskRewardListDialog.Show("奖励", chest.RewardItems);
        else if (chest.State == RewardState.Rewarded) TextTip.Show("已领取该奖励");
        else if (UI.Interface.CheckRoom([.. chest.RewardItems]))
            chest.GetReward((success, lines) =>
            {
                if (success) GetItemDialog.Show("奖励物品", lines);
            });
    }

    private static bool CheckDraw(LimitHeroActivity info, int cost)
    {
        if (!info.IsBegin) TextTip.Show("活动开始后才可以购买哦");
        // The gems are checked only once the event has begun, so a player who is too early gets
        // just the one message.
        return info.IsBegin && UI.Interface.CheckGems(cost);
    }

    private static void ShowDrawn(bool success, List<RewardItemInfo>? lines)
    {
        // Goes by the goods, not by the success flag: without a list nothing opens.
        if (lines is not null) CallItemDialog.Show(lines, null);
    }
}

[UiElement]
public class LimitHeroRankItem : BaseLoopListItem<IPlayerLeader>
{
    public Text txtRank, txtName, txtScore;
    public SceneObject imgBG;

    protected override void Draw(IPlayerLeader row)
    {
        txtRank.Value = $"第{row.RankingIndex}名";
        txtName.Value = row.Player.Nickname;
        txtScore.Value = row.RankingText;
        // Shades every other row: ranks 1, 3 and 5 have the background, 2 and 4 don't.
        imgBG.Active = row.RankingIndex % 2 == 1;
    }
}

public class LimitHeroName : ActivityEntry
{
    protected override bool HasContent => Client.LimitHero.CanShow;

    public override SystemFunc? GetSystemFunc() => Client.LimitHero.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.LimitHero.NotifyMark;

    public void Show() => LimitHeroBoard.Show();
}
